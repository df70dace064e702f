// What a KStZerlegungVZ holds: the declaration by which prepayments of corporation tax are divided among the
// Länder, and an annex for each Land in which the corporation has operating sites.
#include <array>
#include <span>

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/kstzerlegungvz/kstzerlegungvz.h"
#include "datenarten/kstzerlegungvz/regeln.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::kstzerlegungvz {
namespace {

using rulebook::Zeile;

constexpr FormatRecord freitext = zeichenkette(99999);
// Lower and upper bound are equal, so a value of 10 or 12 characters does not fit, whatever it
// holds.
constexpr FormatRecord wirtschaftsId =
    VordefiniertFormatRecord{.typ = feldtyp::WirtschaftsIdentifikationsnummer, .feldLaenge = {11, 11}};
// Serves both the weight of a key and the share of a Land. A single value may be 0; what is
// refused is a total of 0 over all annexes, by Summe_Anteile_nicht_0 in regeln.cpp.
constexpr FormatRecord menge =
    ZahlFormatRecord{.nullErlaubt = true, .formatLaenge = {1, 11}, .feldLaenge = {1, 11}};

// Used from version 2 on, where a reason takes the place of the plain yes of version 1. The field
// holds one value, so several reasons at once are declared as "4" and not by repeating it.
constexpr EnumerationWert ergaenzendeAngaben[] = {
    {"1", "konnten steuererhebliche Sachverhalte nicht erklärt werden."},
    {"2", "wird bewusst eine von der Verwaltungsauffassung abweichende Rechtsauffassung vertreten."},
    {"3", "sollen Sachverhalte personell vertieft geprüft werden."},
    {"4", "liegen mehrere der vorgenannten Gründe vor (Mehrfachauswahl)."},
};

// The codes have gaps, and regeln.cpp compares them as literals: "1" rules out keys of its own,
// "2" and "7" prescribe wages and installed capacity, "4" and "5" demand own keys. Renumbering a
// kind here would detach it from its rules without any error from the compiler.
constexpr EnumerationWert zerlegungsarten[] = {
    {"1", "§ 29 Absatz 1 Nummer 1 GewStG (Regelfall)"},
    {"2", "§ 29 Absatz 1 Nummer 2 Buchstabe a GewStG"},
    {"4", "§ 33 Absatz 1 GewStG"},
    {"5", "§ 33 Absatz 2 GewStG"},
    {"7", "§ 29 Absatz 1 Nummer 3 GewStG"},
};
// Version 1 knows the codes 1, 2, 4 and 5 but not 7. What is counted is entries, not codes, so a
// new kind has to go behind these four; placed before them it would be accepted in version 1 and
// push out "5".
constexpr auto zerlegungsartenBis1 = std::span(zerlegungsarten).first(4);

// The columns are what messages call the value, in all cases.
constexpr EnumerationWert zerlegungsmassstaebe[] = {
    {"Zerl1", "1. Zerlegungsmaßstab",
     "Erster Zerlegungsmaßstab|der erste Zerlegungsmaßstab|des ersten Zerlegungsmaßstabs|dem ersten Zerlegungsmaßstab|den ersten Zerlegungsmaßstab"},
    {"Zerl2", "2. Zerlegungsmaßstab",
     "Zweiter Zerlegungsmaßstab|der zweite Zerlegungsmaßstab|des zweiten Zerlegungsmaßstabs|dem zweiten Zerlegungsmaßstab|den zweiten Zerlegungsmaßstab"},
    {"Zerl3", "3. Zerlegungsmaßstab",
     "Dritter Zerlegungsmaßstab|der dritte Zerlegungsmaßstab|des dritten Zerlegungsmaßstabs|dem dritten Zerlegungsmaßstab|den dritten Zerlegungsmaßstab"},
    {"Zerl4", "4. Zerlegungsmaßstab",
     "Vierter Zerlegungsmaßstab|der vierte Zerlegungsmaßstab|des vierten Zerlegungsmaßstabs|dem vierten Zerlegungsmaßstab|den vierten Zerlegungsmaßstab"},
    {"Zerl5", "5. Zerlegungsmaßstab",
     "Fünfter Zerlegungsmaßstab|der fünfte Zerlegungsmaßstab|des fünften Zerlegungsmaßstabs|dem fünften Zerlegungsmaßstab|den fünften Zerlegungsmaßstab"},
};
// Names the five parts of each text above in their order, so both must keep the same number of
// parts between the bars. A message with $Zerl/Zerlegungsmassstab->FT$ gets the first part: for
// Zerl2 it begins with "Zweiter Zerlegungsmaßstab".
constexpr FormatRecord zerlegungsmassstab =
    auswahl(zerlegungsmassstaebe, ungueltigerWert, "FT|FT_Nom|FT_Gen|FT_Dat|FT_Akk");

// The list is open: the field also takes other names of up to 25 characters, which is just the
// length of the longest entry, "Arbeitslöhne (Nicht-Netz)". Rules compare with "Arbeitslöhne" and
// "installierte Leistung", so these two must be spelled the same here and in regeln.cpp.
constexpr EnumerationWert bezeichnungen[] = {{"Abbaufläche"},
                                             {"Abwassermenge"},
                                             {"Anlagewerte"},
                                             {"Anschlusswerte"},
                                             {"Arbeitnehmer"},
                                             {"Arbeitslöhne"},
                                             {"Arbeitlöhne Organges."},
                                             {"Arbeitslöhne (Netz)"},
                                             {"Arbeitslöhne (Nicht-Netz)"},
                                             {"Arbeitsstunden"},
                                             {"Baukosten"},
                                             {"Bausparsummen"},
                                             {"Betriebseinnahmen"},
                                             {"Bilanzsummenanteile"},
                                             {"Familienangehörige"},
                                             {"Gas, Abgabemenge"},
                                             {"Gaseinnahmen"},
                                             {"Gewinn"},
                                             {"Glasfaserkabellänge"},
                                             {"Grundstücksfläche"},
                                             {"Hauptleitungslänge"},
                                             {"Hausanschlüsse"},
                                             {"Kilometer, gefahrene"},
                                             {"Kinder"},
                                             {"Kinder, schulpflichtig"},
                                             {"Meite für Anlagegüter"},
                                             {"nach Vereinbarung"},
                                             {"Prozentsatz"},
                                             {"Rohrnetzlänge"},
                                             {"Sachanlagevermögen"},
                                             {"Sendeminuten"},
                                             {"Spareinlagen"},
                                             {"Strom, Abgabemenge"},
                                             {"Stromeinnahmen"},
                                             {"Umsätze in Euro"},
                                             {"Umsätze (Netz)"},
                                             {"Umspannwerke"},
                                             {"Warenbezüge"},
                                             {"Wasser, Abgabemenge"},
                                             {"Wassereinnahmen"},
                                             {"Wasserförderung"},
                                             {"zeitliche Aufteilung"},
                                             {"installierte Leistung"}};

// A closed list, unlike the names above. arbeitsloehneUndLeistung in regeln.cpp expects "€" and
// "kW", so both must stay in it in this spelling.
constexpr EnumerationWert einheiten[] = {{"%"},   {"€"},   {"Anz"}, {"cbm"}, {"km"},
                                         {"kWh"}, {"Min"}, {"qm"},  {"Std"}, {"kW"}};

// The codes have no leading zero: Schleswig-Holstein is "1", not "01". The 16 entries match the
// limit on annexes in aufbau, since Nicht_selbes_Land refuses a second annex for the same Land.
constexpr EnumerationWert bundeslaender[] = {{"1", "Schleswig-Holstein"},
                                             {"2", "Hamburg"},
                                             {"3", "Niedersachsen"},
                                             {"4", "Bremen"},
                                             {"5", "Nordrhein-Westfalen"},
                                             {"6", "Hessen"},
                                             {"7", "Rheinland-Pfalz"},
                                             {"8", "Baden-Württemberg"},
                                             {"9", "Bayern"},
                                             {"10", "Saarland"},
                                             {"11", "Berlin"},
                                             {"12", "Brandenburg"},
                                             {"13", "Mecklenburg-Vorpommern"},
                                             {"14", "Sachsen"},
                                             {"15", "Sachsen-Anhalt"},
                                             {"16", "Thüringen"}};

constexpr SbKzRecord kzErgaenzendeAngaben[] = {{"86", "500"}};
// Shared by both rows named Zerlegung, so the field keeps the same pair in versions 1 and 2
// although the list of values differs.
constexpr SbKzRecord kzZerlegung[] = {{"39", "10"}};
constexpr SbKzRecord kzZerlegungP30[] = {{"39", "11"}};

// One for each Zerlegungsmassstab.
constexpr std::array<SbKzRecord, 5> jeMassstab(const std::array<std::string_view, 5>& kennzahlen) {
  std::array<SbKzRecord, 5> records;
  // The loop counts from 0 but occurrences count from 1, hence i + 1: in kzBezeichnung, i = 2
  // gives {"39", "32", {3, -1, -1, -1, -1}} for the third key. The places left at -1 are levels of
  // repetition that the path does not have.
  for (Index i = 0; i < 5; ++i) records[i] = {"39", kennzahlen[i], {i + 1, -1, -1, -1, -1}};
  return records;
}
// The position in the list decides which key a number belongs to, so the five must stay in order.
// Their count matches the limit of the group Zerl in aufbau; raising that limit alone would leave
// a sixth key without a record.
constexpr auto kzBezeichnung = jeMassstab({"30", "31", "32", "33", "34"});
constexpr auto kzEinheit = jeMassstab({"40", "41", "42", "43", "44"});
constexpr auto kzGewichtung = jeMassstab({"70", "71", "72", "73", "74"});
// Of the first annex only.
constexpr SbKzRecord kzAnteil[] = {{"37", "70", {1, 1, -1, -1, -1}},
                                   {"37", "71", {1, 2, -1, -1, -1}},
                                   {"37", "72", {1, 3, -1, -1, -1}},
                                   {"37", "73", {1, 4, -1, -1, -1}},
                                   {"37", "74", {1, 5, -1, -1, -1}}};

// A name with a leading slash opens a group, and the plain names after it are its fields until the
// next such row, so moving a row can put it into another group. A number behind a path limits how
// often the group may occur: five keys, 16 annexes, five shares in each. ab and bis restrict a row
// to versions, which lets Zerlegung stand twice with different lists. The rules name groups and
// fields by strings, so a renamed row must be renamed in regeln.cpp too.
constexpr Zeile aufbau[] = {
    {"/KStZerl2Vorausz"},
    {"Steuernummer", steuernummer, {.pflicht = true, .vordruckzeile = "2", .steuernummer = true}},
    {"/KStZerl2Vorausz/Allgemein"},
    {"WID", wirtschaftsId, {.vordruckzeile = "2a"}},
    {"VZ", kalenderjahr, {.vordruckzeile = "3"}},
    {"Bezeichnung", freitext, {.vordruckzeile = "4", .steuername = true}},
    {"/KStZerl2Vorausz/Erg_Ang"},
    {"Angaben", ja, {.vordruckzeile = "6", .bis = 1}},
    {"Angaben_Erg",
     auswahl(ergaenzendeAngaben, {}),
     {.vordruckzeile = "6", .sbKz = kzErgaenzendeAngaben, .ab = 2}},
    {"Angaben_Frei", freitext, {.vordruckzeile = "6"}},

    {"/KStZerl2Vorausz/Ang_Zerl"},
    {"/KStZerl2Vorausz/Ang_Zerl/Art"},
    {"Zerlegung", auswahl(zerlegungsartenBis1, {}), {.vordruckzeile = "7", .sbKz = kzZerlegung, .bis = 1}},
    {"Zerlegung", auswahl(zerlegungsarten, {}), {.vordruckzeile = "7", .sbKz = kzZerlegung, .ab = 2}},
    {"Zerlegung_P30", ja, {.vordruckzeile = "8", .sbKz = kzZerlegungP30}},
    {"/KStZerl2Vorausz/Ang_Zerl/Abweichung"},
    {"/KStZerl2Vorausz/Ang_Zerl/Abweichung/Zerl", 5},
    {"Zerlegungsmassstab",
     zerlegungsmassstab,
     {.pflicht = true, .schluessel = true, .eingefuegtKennzeichen = "E"}},
    {"Bezeichnung",
     OffeneEnumerationFormatRecord{.werte = bezeichnungen, .maxLaenge = 25},
     {.vordruckzeile = "11", .sbKz = kzBezeichnung}},
    {"Einheit", auswahl(einheiten, {}), {.vordruckzeile = "11", .sbKz = kzEinheit}},
    {"Gewichtung", menge, {.vordruckzeile = "12", .sbKz = kzGewichtung}},

    {"/KStZerl2Vorausz/Steuerberater"},
    {"/KStZerl2Vorausz/Steuerberater/Mitwirkung"},
    {"Mitwirk", ja, {.vordruckzeile = "100"}},
    {"/KStZerl2Vorausz/Steuerberater/Anfertigung"},
    {"Name", freitext, {.vordruckzeile = "101"}},
    {"Vorname", freitext, {.vordruckzeile = "102"}},
    {"Strasse_Haus", freitext, strassenzeile("103")},
    {"PLZ_Ort", freitext, ortszeile("104")},
    {"Telefon", freitext, {.vordruckzeile = "105"}},
    {"Zusatz", freitext, {.vordruckzeile = "106"}},
    {"Mandant", freitext, {.vordruckzeile = "107"}},
    {"Bearbeiter", freitext, {.vordruckzeile = "108"}},

    {"/KStZerl2VorauszBS", 16},
    {"/KStZerl2VorauszBS/BS"},
    {"Land", auswahl(bundeslaender, {}), {.vordruckzeile = "2", .benennt = true}},
    {"/KStZerl2VorauszBS/Zerl"},
    {"/KStZerl2VorauszBS/Zerl/Anteil", 5},
    {"Zerlegungsmassstab",
     zerlegungsmassstab,
     {.pflicht = true, .schluessel = true, .eingefuegtKennzeichen = "E"}},
    {"Anteil_Zerl", menge, {.vordruckzeile = "3", .sbKz = kzAnteil}},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Both versions share one table and one rule function. They are told apart by ab and bis in the
// rows and by w.version() in the rules, so a change reaches both versions unless it is limited
// there.
constexpr rulebook::Datenartversion datenartversion(std::string_view appVersion, std::string_view version,
                                                    std::string_view dvlNamespace) {
  // Designated initializers must follow the order in which the members are declared, so these
  // lines cannot be sorted freely.
  return {.descriptor = {.datenart = "KStZerlegungVZ",
                         .appVersion = appVersion,
                         .version = version,
                         .rootElementName = "KStZerlegungVZ",
                         .dvlNamespace = dvlNamespace,
                         .anhaengeVersion = "3",
                         .anhaengeNamespace = namensraum::kAnhaenge3},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = regeln};
}

}  // namespace

// The extern declaration in kstzerlegungvz.h gives this constant external linkage. A const object
// at namespace scope would otherwise be local to this source file and could not be named from
// others.
const rulebook::Datenartversion version1 =
    datenartversion("1", "5.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/kstzerlegungvz/v1"));
// Its version string "2.0" is lower than the "5.0" of version1, so the two cannot be put in order
// by that string.
const rulebook::Datenartversion version2 =
    datenartversion("2", "2.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/kstzerlegungvz/v2"));

}  // namespace ostralrules_54_0::datenarten::kstzerlegungvz
