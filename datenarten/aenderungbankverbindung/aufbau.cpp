// What an AenderungBankverbindung holds: the notice of new bank accounts of a taxpayer.
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"
#include "datenarten/aenderungbankverbindung/regeln.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::aenderungbankverbindung {
namespace {

using rulebook::Zeile;

// Melilla and the two parts of the United Kingdom are no countries of their own here.
constexpr auto staaten = ohne(laender, {"XL", "XI", "XU"});

// The first text of each entry is the value that the rules compare with: "Person_B" and
// "Personen_A_B" recur literally in regeln.cpp and have to be changed in both places.
constexpr EnumerationWert kontoinhaber[] = {
    {"Person_A",
     "Steuerpflichtige Person (bei Zusammenveranlagung: Ehemann, Lebenspartner(in) A nach dem LPartG) / Unternehmen"},
    {"Person_B", "Bei Zusammenveranlagung: Ehefrau, Lebenspartner(in) B nach dem LPartG"},
    {"Personen_A_B",
     "Ehemann, Lebenspartner(in) A nach dem LPartG und Ehefrau, Lebenspartner(in) B nach dem LPartG gemeinsam"},
};

// For which taxes an account may be named differs between the Länder: a column for each of them.
constexpr std::string_view bundeslaender = "BB|BE|BW|BY|HB|HE|HH|MV|NI|NW|RP|SH|SL|SN|ST|TH";
// Sixteen entries, one for each Land in the order of bundeslaender. An entry counts by its
// position alone, so a Land added or moved there has to be added or moved in all four of these
// lists.
constexpr std::string_view ueberall = "Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja";
// The single "Ja" is the tenth entry, as NW is the tenth name in bundeslaender.
constexpr std::string_view nurNrw =
    "Nein|Nein|Nein|Nein|Nein|Nein|Nein|Nein|Nein|Ja|Nein|Nein|Nein|Nein|Nein|Nein";
// The exact reverse of nurNrw: "Nein" in the tenth place, "Ja" elsewhere.
constexpr std::string_view ausserNrw = "Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Ja|Nein|Ja|Ja|Ja|Ja|Ja|Ja";
// "Ja" stands in places 2, 5 and 7, which are BE, HB and HH.
constexpr std::string_view nurStadtstaaten =
    "Nein|Ja|Nein|Nein|Ja|Nein|Ja|Nein|Nein|Nein|Nein|Nein|Nein|Nein|Nein|Nein";

// Value, text for display, and the row of Länder that admit the tax. For "Gewerbesteuer" the
// column BE gives "Ja" and BY gives "Nein", so a Bavarian tax number with this tax breaks the rule
// for Bavaria. The rules also compare with the values "Alle (übrigen)", "Einkommensteuer" and
// "Körperschaftsteuer", so their spelling has to agree with regeln.cpp.
constexpr EnumerationWert steuerarten[] = {
    {"Alle (übrigen)", "Alle (übrigen)", ueberall},
    {"Personensteuern", "Personensteuern (nur für NRW)", nurNrw},
    {"Betriebssteuern", "Betriebssteuern (nur für NRW)", nurNrw},
    {"Lohnsteuer", "Lohnsteuer (nicht für NRW)", ausserNrw},
    {"Einkommensteuer", "Einkommensteuer (nicht für NRW)", ausserNrw},
    {"Körperschaftsteuer", "Körperschaftsteuer (nicht für NRW)", ausserNrw},
    {"Gewerbesteuer", "Gewerbesteuer (nur für Hamburg, Bremen und Berlin)", nurStadtstaaten},
    {"Umsatzsteuer", "Umsatzsteuer (nicht für NRW)", ausserNrw},
    {"Umsatzsteuer im Abzugsverfahren", "Umsatzsteuer im Abzugsverfahren (nicht für NRW)", ausserNrw},
    {"Steuerabzug für Bauleistungen", "Steuerabzug für Bauleistungen (nicht für NRW)", ausserNrw},
    {"Schuldner-Kapitalertragsteuer", "Schuldner-Kapitalertragsteuer (nicht für NRW)", ausserNrw},
};
// Passing bundeslaender gives the rows their column names, which is what lets a rule ask for the
// column "NW" of the chosen tax.
constexpr FormatRecord steuerart = auswahl(steuerarten, ungueltigerWert, bundeslaender);

// Person A may also be an undertaking, so the form of address "Firma" has to be among the choices;
// the rules take "Firma" or no form of address as a sign of a non-natural person.
constexpr auto personA = person(anredeMitFirma);
// Person B is the spouse or partner in a joint assessment, so the choices come from the list
// without the added "Firma".
constexpr auto personB = person(anrede);
constexpr auto inland = strassenadresseInland(vierstelligeHausnummer);
// Uses the shortened list of countries, so the three codes taken out above are refused with the
// message for an invalid country.
constexpr auto ausland = strassenadresseAusland(vierstelligeHausnummer, auswahl(staaten, ungueltigesLand));

// A row that starts with a slash opens a group, and the rows without one are fields of the group
// last opened; moving a field row therefore moves the field to another group. A plain number
// limits how often a group may occur: 2 for the accounts, 10 for the taxes of an account. The rule
// for two accounts in regeln.cpp relies on that 2.
constexpr Zeile aufbau[] = {
    {"/AenderungBankverbindung"},
    {"/AenderungBankverbindung/Ordnungsbegriff"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},

    {"/AenderungBankverbindung/Persoenliche_Daten"},
    {"/AenderungBankverbindung/Persoenliche_Daten/Person_A", personA},
    {"/AenderungBankverbindung/Persoenliche_Daten/Person_B", personB},
    {"/AenderungBankverbindung/Abweichender_Absender", namensangaben},
    {"/AenderungBankverbindung/Abweichender_Absender/Strassenadresse_Inland", inland},
    {"/AenderungBankverbindung/Abweichender_Absender/Strassenadresse_Ausland", ausland},
    {"/AenderungBankverbindung/Abweichender_Absender/Postfachadresse_Inland", postfachadresseInland},
    {"/AenderungBankverbindung/Abweichender_Absender/Grosskundenadresse_Inland", grosskundenadresseInland},
    {"/AenderungBankverbindung/Abweichender_Absender/Kontakt", kontakt},

    {"/AenderungBankverbindung/Aenderung_der_Bankverbindung"},
    {"/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen", 2},
    {"/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen/Bankverbindung"},
    {"IBAN", iban},
    {"Kontoinhaber", auswahl(kontoinhaber)},

    {"/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen/Bankverbindung/Steuerarten", 10},
    {"Steuerart", steuerart},
};

}  // namespace

// Ties the layout, the admitted characters and the rules to one version of the notice. The object
// is const, which would make it local to this source file, but the extern declaration in the
// header gives it the linkage that the validator needs.
const rulebook::Datenartversion
    version20{.descriptor = {.datenart = "AenderungBankverbindung",
                             .appVersion = "20",
                             .version = "2.0",
                             .rootElementName = "AenderungBankverbindung",
                             .rootGroupLevelAsRoot = true,
                             .dvlNamespace =
                                 ZOLT_NAMENSRAUM("/ostral/ostralnachricht/aenderungbankverbindung/v20"),
                             .anhaengeVersion = "1",
                             .anhaengeNamespace = namensraum::kAnhaenge1},
              .aufbau = aufbau,
              .zeichen = erlaubteZeichen,
              .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::aenderungbankverbindung
