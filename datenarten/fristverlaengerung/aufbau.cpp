// What a Fristverlaengerung holds: the request for more time, and who makes it.
#include <algorithm>
#include <string_view>

#include "datenarten/fristverlaengerung/fristverlaengerung.h"
#include "datenarten/fristverlaengerung/regeln.h"
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/gemeinsam/zeitraeume.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::fristverlaengerung {
namespace {

using rulebook::Zeile;

// The first text is the value in the message, the second its wording. The hint eEing_244 compares
// with "personell", so the value and that rule must change together.
constexpr EnumerationWert bearbeitungsarten[] = {
    {"maschinell", "maschinell - Ich stimme der maschinellen Prüfung des Antrags zu."},
    {"personell", "personell - Ich wünsche eine personelle Bearbeitung des Antrags."},
};

// Built at compile time as a list of its own; zeitraeume keeps its "19". It serves the field
// Zeitraum, which exists from version 22 on.
constexpr auto voranmeldungszeitraeume = ohne(zeitraeume, {"19"});

// The columns tell which kinds exclude each other, and which need a year and a period.
constexpr EnumerationWert steuerarten[] = {
    {"2160", "Bilanz", "Sonstige|ja|nein"},
    {"0030", "Einkommensteuererklärung", "ESt|ja|nein"},
    {"2150", "Einnahmenüberschussrechnung", "Sonstige|ja|nein"},
    {"1810", "Erklärung zur gesonderten Feststellung der Einkünfte", "FEIN|ja|nein"},
    {"1811", "Erklärung zur gesonderten und einheitlichen Feststellung der Einkünfte", "FEIN|ja|nein"},
    {"0611", "Erklärung zur Zerlegung der Körperschaftsteuer", "KSt|ja|nein"},
    {"1812", "Gesonderte Feststellung von Besteuerungsgrundlagen nach § 18 AStG", "Sonstige|ja|nein"},
    {"1813", "Gesonderte und einheitliche Feststellung von Besteuerungsgrundlagen nach § 18 AStG",
     "Sonstige|ja|nein"},
    {"1840", "Gewerbesteuererklärung", "Sonstige|ja|nein"},
    {"2190",
     "Grundsteuererklärung/Erklärung zur Feststellung des Grundsteuerwerts/Grundsteuer-Änderungsanzeige",
     "Sonstige|ja|nein"},
    {"1940",
     "Körperschaftsteuer für steuerbefreite Körperschaften (insbesondere gemeinnützige, kirchliche und mildtätige Körperschaften)",
     "KSt|ja|nein"},
    {"0610", "Körperschaftsteuererklärung", "KSt|ja|nein"},
    {"200", "Umsatzsteuer-Voranmeldung", "Anmeldung|ja|ja"},
    {"0200", "Umsatzsteuerjahreserklärung", "Sonstige|ja|nein"},
};

// Version 21 lists them by their codes and knows only their groups.
constexpr auto steuerarten21 = [] {
  // "200" is the one entry of the group Anmeldung and the one that needs a period. Without it
  // version 21 has no such group, which is why its rule on excluding kinds does not mention it.
  // The changes below touch this copy, not steuerarten.
  auto werte = ohne(steuerarten, {"200"});
  // Keeps what stands before the first bar: in "ESt|ja|nein" find() gives 3, so "ESt" remains. A
  // text without a bar would stay whole, as find() then gives npos. The loop variable must be a
  // reference, or the shortened text would be lost.
  for (EnumerationWert& wert : werte) wert.kategorien = wert.kategorien.substr(0, wert.kategorien.find('|'));
  // steuerarten is ordered by title, this list by code: "0030" comes first, "2190" last. The
  // remaining codes have four digits, so their order as text is also their order as numbers.
  std::ranges::sort(werte, {}, &EnumerationWert::wert);
  return werte;
}();

// One table serves both versions. A row that starts with a slash opens a section, and the field
// rows after it belong there, so their place matters. Where the versions differ, a field has two
// rows whose .bis = 21 and .ab = 22 meet without gap or overlap: Begruendung takes 5000 in version
// 21 and 15000 from 22 on. The column titles of Steuerart must match the parts of kategorien in
// number and order: "Anmeldung|ja|ja" reads as Gruppe, Jahr_Pflicht, Zeitraum_Pflicht. The rules
// look up "Gruppe" by that title.
constexpr Zeile aufbau[] = {
    {"/Fristverlaengerung"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},
    {"Aktenzeichen", aktenzeichen},
    {"Begruendung", mehrzeilig(5000), {.bis = 21}},
    {"Begruendung", mehrzeilig(15000), {.ab = 22}},
    {"Bearbeitungsart", auswahl(bearbeitungsarten)},

    {"/Fristverlaengerung/Steuerpflichtiger", steuerpflichtiger},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Fristverlaengerung/Steuerpflichtiger/Adresse"},
    {"/Fristverlaengerung/Steuerpflichtiger/Adresse/StrAdrInl", strAdrInl},
    {"/Fristverlaengerung/Steuerpflichtiger/Adresse/StrAdrAusl", strAdrAusl},
    {"/Fristverlaengerung/Steuerpflichtiger/Adresse/PostfAdrInl", postfAdrInl},
    {"/Fristverlaengerung/Steuerpflichtiger/Adresse/GKAdrInl", gkAdrInl},

    {"/Fristverlaengerung/Ehegatte", ehegatte},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Fristverlaengerung/Ehegatte/Adresse"},
    {"/Fristverlaengerung/Ehegatte/Adresse/StrAdrInl", strAdrInl},
    {"/Fristverlaengerung/Ehegatte/Adresse/StrAdrAusl", strAdrAusl},
    {"/Fristverlaengerung/Ehegatte/Adresse/PostfAdrInl", postfAdrInl},
    {"/Fristverlaengerung/Ehegatte/Adresse/GKAdrInl", gkAdrInl},

    {"/Fristverlaengerung/Uebermittler", uebermittler},
    {"Telefon", telefonnummer()},
    {"Email", email(128)},
    {"/Fristverlaengerung/Uebermittler/Adresse"},
    {"/Fristverlaengerung/Uebermittler/Adresse/StrAdrInl", strAdrInl},
    {"/Fristverlaengerung/Uebermittler/Adresse/StrAdrAusl", strAdrAusl},
    {"/Fristverlaengerung/Uebermittler/Adresse/PostfAdrInl", postfAdrInl},
    {"/Fristverlaengerung/Uebermittler/Adresse/GKAdrInl", gkAdrInl},

    {"/Fristverlaengerung/AntragFuerVZ"},
    {"Jahr", vierstelligesJahr, {.sonderdruck = "JJJJ"}},
    {"Zeitraum", auswahl(voranmeldungszeitraeume, ungueltigerZeitraum), {.ab = 22}},
    {"Fristbis", tagesdatum},
    {"/Fristverlaengerung/AntragFuerVZ/Steuerarten", 10},
    {"Steuerart", auswahl(steuerarten21, ungueltigerWert, "Gruppe"), {.bis = 21}},
    {"Steuerart", auswahl(steuerarten, ungueltigerWert, "Gruppe|Jahr_Pflicht|Zeitraum_Pflicht"), {.ab = 22}},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Fills in what the versions share and takes the three texts in which they differ. Table,
// characters and rules are the same for both, so a difference in content has to be expressed by
// .ab and .bis in the table or by w.version() in the rules.
constexpr rulebook::Datenartversion version(std::string_view appVersion, std::string_view version,
                                            std::string_view dvlNamespace) {
  // The root element is also the first step of the paths in the table and in the rules, so it
  // cannot be renamed here alone. Version and namespace of the attachments both stand for 3 and
  // have to move together.
  return {.descriptor = {.datenart = "Eing_Fristverl",
                         .appVersion = appVersion,
                         .version = version,
                         .rootElementName = "Fristverlaengerung",
                         .rootGroupLevelAsRoot = true,
                         .dvlNamespace = dvlNamespace,
                         .anhaengeVersion = "3",
                         .anhaengeNamespace = namensraum::kAnhaenge3},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = regeln};
}

}  // namespace

// The first number is the one that .ab, .bis and w.version() go by, not the "11.0" after it. The
// object lies outside the unnamed namespace and is declared extern in the header; a const object
// would otherwise be local to this file.
const rulebook::Datenartversion version21 =
    version("21", "11.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/fristverlaengerung/v21"));
// Here too "22" decides which rows and rules apply, while "2.0" goes into the descriptor.
const rulebook::Datenartversion version22 =
    version("22", "2.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/fristverlaengerung/v22"));

}  // namespace ostralrules_54_0::datenarten::fristverlaengerung
