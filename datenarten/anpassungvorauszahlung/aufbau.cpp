// What an AnpassungVorauszahlung holds: the persons, the reason, and a line for each tax whose advance
// payments are to change.
#include "datenarten/anpassungvorauszahlung/anpassungvorauszahlung.h"
#include "datenarten/anpassungvorauszahlung/regeln.h"
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::anpassungvorauszahlung {
namespace {

using rulebook::Zeile;

// The rules compare these codes as text, so the leading zeros count: "30" would not equal "0030".
// A code added here also has to be sorted into one of the two rules on Quartal in regeln.cpp,
// which between them name all six; otherwise the quarter would be neither required nor forbidden
// for it.
constexpr EnumerationWert steuerarten[] = {{"0030", "Einkommensteuer"},
                                           {"0031", "Besteuerungsgrundlagen zur Einkommensteuer"},
                                           {"0500", "Kirchensteuer"},
                                           {"0610", "Körperschaftsteuer"},
                                           {"1840", "Gewerbesteuer"},
                                           {"1841", "Gewerbesteuermessbetrag"}};

// "nVz" is a choice beside the four quarters, so a late advance payment also counts as a filled
// Quartal. The rules ask only whether the field is filled, not which of these values it holds.
constexpr EnumerationWert quartale[] = {{"Q1", "ab 1. Quartal"},
                                        {"Q2", "ab 2. Quartal"},
                                        {"Q3", "ab 3. Quartal"},
                                        {"Q4", "ab 4. Quartal"},
                                        {"nVz", "nachträgliche Vorauszahlung"}};

// Up to version 21 neither ',' nor '.' passes.
constexpr FormatRecord telefon21 = telefonnummer("[0-9+/-]+");

// One table serves both versions. A row with .bis = 21 holds up to version 21 and one with .ab =
// 22 from version 22 on, so Begruendung may have 10000 characters in version 21 and 15000 in
// version 22. Such pairs have to meet without gap or overlap, so that each version finds exactly
// one row for the field. Field rows belong to the last row that starts with a slash, which is why
// Telefon and Email follow each person's row directly, before the Adresse group opens.
constexpr Zeile aufbau[] = {
    {"/Vorauszahlung"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},
    {"Begruendung", mehrzeilig(10000), {.bis = 21}},
    {"Begruendung", mehrzeilig(15000), {.ab = 22}},

    {"/Vorauszahlung/Steuerpflichtiger", steuerpflichtiger},
    {"Telefon", telefon21, {.bis = 21}},
    {"Telefon", telefonnummer(), {.ab = 22}},
    {"Email", email(128)},
    {"/Vorauszahlung/Steuerpflichtiger/Adresse"},
    {"/Vorauszahlung/Steuerpflichtiger/Adresse/StrAdrInl", strAdrInl},
    {"/Vorauszahlung/Steuerpflichtiger/Adresse/StrAdrAusl", strAdrAusl},
    {"/Vorauszahlung/Steuerpflichtiger/Adresse/PostfAdrInl", postfAdrInl},
    {"/Vorauszahlung/Steuerpflichtiger/Adresse/GKAdrInl", gkAdrInl},

    {"/Vorauszahlung/Ehegatte", ehegatte},
    {"Telefon", telefon21, {.bis = 21}},
    {"Telefon", telefonnummer(), {.ab = 22}},
    {"Email", email(128)},
    {"/Vorauszahlung/Ehegatte/Adresse"},
    {"/Vorauszahlung/Ehegatte/Adresse/StrAdrInl", strAdrInl},
    {"/Vorauszahlung/Ehegatte/Adresse/StrAdrAusl", strAdrAusl},
    {"/Vorauszahlung/Ehegatte/Adresse/PostfAdrInl", postfAdrInl},
    {"/Vorauszahlung/Ehegatte/Adresse/GKAdrInl", gkAdrInl},

    {"/Vorauszahlung/Uebermittler", uebermittler},
    {"Telefon", telefon21, {.bis = 21}},
    {"Telefon", telefonnummer(), {.ab = 22}},
    {"Email", email(128)},
    {"/Vorauszahlung/Uebermittler/Adresse"},
    {"/Vorauszahlung/Uebermittler/Adresse/StrAdrInl", strAdrInl},
    {"/Vorauszahlung/Uebermittler/Adresse/StrAdrAusl", strAdrAusl},
    {"/Vorauszahlung/Uebermittler/Adresse/PostfAdrInl", postfAdrInl},
    {"/Vorauszahlung/Uebermittler/Adresse/GKAdrInl", gkAdrInl},

    {"/Vorauszahlung/AntragFuerSteuerartZeitraum", 10},
    {"Steuerart", auswahl(steuerarten)},
    {"Quartal", auswahl(quartale)},
    {"Jahr", vierstelligesJahr, {.sonderdruck = "JJJJ"}},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Holds what both versions have in common, so that they can differ only in the three arguments;
// differences in fields and rules are settled by the version number within aufbau and regeln.
constexpr rulebook::Datenartversion version(std::string_view appVersion, std::string_view version,
                                            std::string_view dvlNamespace) {
  // Inside this function the name version means the parameter, which hides the function of the
  // same name; .version therefore receives the text that was passed. The datenart and the name of
  // the root element differ here, so neither can be derived from the other.
  return {.descriptor = {.datenart = "Eing_Vorauszlg",
                         .appVersion = appVersion,
                         .version = version,
                         .rootElementName = "Vorauszahlung",
                         .rootGroupLevelAsRoot = true,
                         .dvlNamespace = dvlNamespace,
                         .anhaengeVersion = "3",
                         .anhaengeNamespace = namensraum::kAnhaenge3},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = regeln};
}

}  // namespace

// The first argument is the version that the .bis and .ab limits in the table refer to; the second
// is only stored in the descriptor.
const rulebook::Datenartversion version21 =
    version("21", "5.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/anpassungvorauszahlung/v21"));
// Takes the same table as version21, but with the longer Begruendung and the wider pattern for
// Telefon.
const rulebook::Datenartversion version22 =
    version("22", "1.2", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/anpassungvorauszahlung/v22"));

}  // namespace ostralrules_54_0::datenarten::anpassungvorauszahlung
