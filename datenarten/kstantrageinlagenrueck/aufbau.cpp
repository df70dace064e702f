// What a KStAntragEinlagenrueck holds: the application, and an Anlage AE for each shareholder in Germany.
#include <algorithm>
#include <array>
#include <iterator>

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/kstantrageinlagenrueck/kstantrageinlagenrueck.h"
#include "datenarten/kstantrageinlagenrueck/regeln.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck {
namespace {

using rulebook::Zeile;

// The names text and zahl are also functions in rulebook. Only Zeile is brought in from there, so
// they can be used for formats here. 99999 leaves the length practically open.
constexpr FormatRecord text = zeichenkette(99999);
constexpr FormatRecord zahl = ZahlFormatRecord{.nullErlaubt = true, .feldLaenge = {1, 15}};
// Has the limits of zahl but is marked as a number that identifies something: it serves for
// Hausnummer and PLZ, not for quantities.
constexpr FormatRecord nummer = ZahlFormatRecord{.nullErlaubt = true, .feldLaenge = {1, 15}, .nummer = true};
// Both limits are 12, so an amount of 12 digits fills the field. Whoever raises one of them has to
// raise the other, or the lower one still applies.
constexpr FormatRecord betrag =
    ZahlFormatRecord{.nullErlaubt = true, .vorkommastellen = 12, .feldLaenge = {1, 12}, .geldbetrag = true};
// The pattern takes any number of digits, so the length has to fix them at four: "2023" passes,
// "23" is too short, "202a" fails the pattern.
constexpr FormatRecord jahreszahl = StringFormatRecord{.formatLaenge = {4, 4},
                                                       .feldLaenge = {4, 4},
                                                       .muster = "[0-9]+",
                                                       .fehlertext = nurZiffern};

// "S": the applicant has a tax number, "O": it has none.
constexpr FormatRecord ordnungsnummer =
    zeichenkette(1, "S|O",
                 "Bitte wählen Sie im Feld '$Feld$' einen zulässigen Wert aus. Es sind die Werte \"O\" und \"S\" erlaubt.");

// Applicants come from abroad.
constexpr auto staaten = [] {
  // Has as many places as staatsnamen: leaving out Deutschland frees one, which the entry for
  // unlisted states takes. This works out only as long as staatsnamen has Deutschland exactly
  // once. Without it, the last state would be overwritten; with two of them, a place before the
  // end would stay empty.
  std::array<EnumerationWert, std::size(staatsnamen)> namen;
  std::ranges::copy(ohne(staatsnamen, {"Deutschland"}), namen.begin());
  // Must come after the copy. The entry has no code with a text beside it as the lists below do;
  // the whole wording is its first member.
  namen.back() = {"* nicht in Liste / Unterlagen werden eingereicht *"};
  return namen;
}();
constexpr FormatRecord staat = auswahl(staaten);

constexpr EnumerationWert aenderungsarten[] = {{"1", "Zugang"}, {"2", "Abgang"}};
constexpr FormatRecord aenderungsart = auswahl(aenderungsarten, {});

// Whether papers come along or later, or why there are none.
constexpr EnumerationWert eineUnterlage[] = {
    {"1", "ist beigefügt."},
    {"2", "wird innerhalb von zwei Monaten nachgereicht/übermittelt."},
};
// The same codes as in eineUnterlage, only in the plural, since the text completes a sentence
// about the papers. A rule can thus compare "1" and "2" without knowing which of the lists a field
// uses.
constexpr EnumerationWert mehrereUnterlagen[] = {
    {"1", "sind beigefügt."},
    {"2", "werden innerhalb von zwei Monaten nachgereicht/übermittelt."},
};
// Adds "3" to the two plural answers, with a reason that differs from list to list. `grund` is
// only a view, so pass a literal, as the three calls below do; the text has to live as long as the
// list.
constexpr std::array<EnumerationWert, 3> oderEntfallene(std::string_view grund) {
  return {{mehrereUnterlagen[0], mehrereUnterlagen[1], {"3", grund}}};
}
constexpr auto zuBareinlagen = oderEntfallene("sind mangels Bareinlagen/Barleistungen nicht erforderlich.");
constexpr auto zuSacheinlagen =
    oderEntfallene("sind mangels Sacheinlagen/Sachleistungen nicht erforderlich.");
constexpr auto zuUmwandlungen = oderEntfallene("sind mangels Umwandlungen nicht erforderlich.");
// Without a "3": where this or the next format is used, the form offers no way to say that the
// papers are not needed.
constexpr FormatRecord nachweis = auswahl(eineUnterlage, {});
constexpr FormatRecord nachweise = auswahl(mehrereUnterlagen, {});
// This and the next two accept "3" as well, each with its own reason: the first for Nachweis_Bar,
// the second for Nachweis_Sach and Nachweis_Hoehe_Sach, the third for Nachweis_Umwandlung.
constexpr FormatRecord barnachweise = auswahl(zuBareinlagen, {});
constexpr FormatRecord sachnachweise = auswahl(zuSacheinlagen, {});
constexpr FormatRecord umwandlungsnachweise = auswahl(zuUmwandlungen, {});

// Both versions of the form use this list and the two below, so a change here affects both. The
// lines of the Anlage AE count from "1" again, apart from those of the main form. The 5 is the
// number of rows and has to grow with them.
constexpr Felder<5> anteilseigner{{{"AE_Id", identifikationsnummer, {.vordruckzeile = "1"}},
                                   {"AE_Steuernummer", steuernummer, {.vordruckzeile = "1"}},
                                   {"AE_Name", text, {.vordruckzeile = "2", .benennt = true}},
                                   {"AE_Strasse", text, strassenzeile("3")},
                                   {"AE_PLZ_Ort", text, ortszeile("4")}}};

// Given once for a shareholder, as the starting point for the changes in the next list.
constexpr Felder<2> beteiligungZuBeginn{
    {{"Anfang", zahl, {.vordruckzeile = "10"}}, {"Anfang_Gesamt", zahl, {.vordruckzeile = "11"}}}};

// One change of the holding. The group Aend that uses it can occur up to 99 times for each
// shareholder.
constexpr Felder<5> aenderung{{{"Art", aenderungsart, {.vordruckzeile = "20"}},
                               {"Dauer_Datum", tagesdatum, {.vordruckzeile = "21"}},
                               {"Anteil", zahl, {.vordruckzeile = "22"}},
                               {"Gesamt", zahl, {.vordruckzeile = "23"}},
                               {"Prozent", zahl, {.vordruckzeile = "24"}}}};

// A row that starts with "/" opens a group by its full path, and the rows after it are its fields
// until the next such row. Moving a field past a group row therefore gives it another parent. That
// is also why Name can occur twice, in Allgemein and in Anfertigung. A number after the path lets
// the group repeat, as with 99 for Leistung, and a list such as anteilseigner supplies the fields
// from elsewhere. /AE stands beside /KSt1F_27_8, not within it.
constexpr Zeile aufbau1[] = {
    {"/KSt1F_27_8"},
    {"BeginnWj", tagesdatum},
    {"EndeWj", tagesdatum},
    {"/KSt1F_27_8/Allgemein"},
    {"Bundesfinanzamtsnummer", bundesfinanzamtsnummer, {.eingefuegtKennzeichen = "J"}},
    {"OrdNrArt", ordnungsnummer, {.eingefuegtKennzeichen = "E"}},
    {"Steuernummer", steuernummer, {.vordruckzeile = "1", .steuernummer = true}},
    {"Name", text, {.vordruckzeile = "1a", .steuername = true}},
    {"Strasse", text, strassenzeile("2")},
    {"Hausnummer", nummer, strassenzeile("2")},
    {"Hausnummerzusatz", text, strassenzeile("2")},
    {"PLZ", nummer, ortszeile("3")},
    {"Ort", text, ortszeile("3")},
    {"Ausland", text, ortszeile("4")},
    {"Staat", staat, staatszeile("5")},
    {"GL", text, {.vordruckzeile = "6"}},
    {"Sitz", text, {.vordruckzeile = "7"}},
    {"Waehrung", text, {.vordruckzeile = "8"}},
    {"/KSt1F_27_8/Allgemein/Empfangsvollmacht"},
    {"Empfang_Name", text, {.vordruckzeile = "9"}},
    {"Empfang_Strasse", text, strassenzeile("10")},
    {"Empfang_PLZ", text, ortszeile("11")},
    {"/KSt1F_27_8/Vorhergehend"},
    {"Vorher_Keine", ja, {.vordruckzeile = "15"}},
    {"/KSt1F_27_8/Vorhergehend/ELK"},
    {"ELK_Datum", tagesdatum, {.vordruckzeile = "16"}},
    {"ELK_Steuernummer", steuernummer, {.vordruckzeile = "17"}},
    {"/KSt1F_27_8/Vorhergehend/ELKRueVorjahr"},
    {"Rue_DatumWJ", tagesdatum, {.vordruckzeile = "18"}},
    {"Rue_DatumVZ", jahreszahl, {.vordruckzeile = "18a"}},
    {"Rue_Aktenzeichen_BZSt", text, {.vordruckzeile = "19"}},
    {"Rue_Steuernummer", steuernummer, {.vordruckzeile = "20"}},
    {"/KSt1F_27_8/Fest"},
    {"ELKRuek", betrag, {.vordruckzeile = "21"}},
    {"/KSt1F_27_8/Leistungen"},
    {"/KSt1F_27_8/Leistungen/Leistung", 99},
    {"Leistung_Bezeichnung", text, {.vordruckzeile = "30"}},
    {"Leistung_Beschluss", tagesdatum, {.vordruckzeile = "31"}},
    {"Leistung_Abfluss", tagesdatum, {.vordruckzeile = "32"}},
    {"Leistung_Betrag", betrag, {.vordruckzeile = "33"}},
    {"Leistung_ELKRueck", betrag, {.vordruckzeile = "34"}},
    {"/KSt1F_27_8/Nachweis"},
    {"Nachweis_ausl_Stpfl", text, {.vordruckzeile = "35"}},
    {"/KSt1F_27_8/Uebermittlung"},
    {"Uebermittlung_Anlage", text, {.vordruckzeile = "36"}},
    {"/KSt1F_27_8/Anfertigung"},
    {"Name", text, {.vordruckzeile = "100"}},
    {"Vorname", text, {.vordruckzeile = "100"}},
    {"Strasse_Haus", text, strassenzeile("100a")},
    {"PLZ_Ort", text, ortszeile("100b")},
    {"Telefon", text, {.vordruckzeile = "101"}},
    {"Zusatz", text, {.vordruckzeile = "101"}},
    {"/KSt1F_27_8/Unterschrift"},

    {"/AE", 99},
    {"/AE/Allgemein", anteilseigner},
    {"/AE/Besitzdauern"},
    {"/AE/Besitzdauern/BetBeginn", beteiligungZuBeginn},
    {"/AE/Besitzdauern/Aend", 99, aenderung},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Differs from aufbau1 in more than new fields. AZ_BZSt and Ausl_RF are added, the latter as the
// only field marked pflicht; Rue_DatumVZ is gone. Leistung_Betrag gives way to Leistung_P27 and
// Leistung_P28. The group Nachweis and the free text Uebermittlung_Anlage are replaced by one
// choice for each kind of paper. Lines of the form have moved too: Strasse is on "4" here and on
// "2" there, so rows cannot be copied from one table to the other unchanged.
constexpr Zeile aufbau2[] = {
    {"/KSt1F_27_8"},
    {"BeginnWj", tagesdatum},
    {"EndeWj", tagesdatum},
    {"/KSt1F_27_8/Allgemein"},
    {"Bundesfinanzamtsnummer", bundesfinanzamtsnummer, {.eingefuegtKennzeichen = "J"}},
    {"OrdNrArt", ordnungsnummer, {.eingefuegtKennzeichen = "E"}},
    {"AZ_BZSt", text},
    {"Steuernummer", steuernummer, {.vordruckzeile = "1", .steuernummer = true}},
    {"Name", text, {.vordruckzeile = "2", .steuername = true}},
    {"Ausl_RF", text, {.pflicht = true, .vordruckzeile = "3"}},
    {"Strasse", text, strassenzeile("4")},
    {"Hausnummer", nummer, strassenzeile("4")},
    {"Hausnummerzusatz", text, strassenzeile("4")},
    {"PLZ", nummer, ortszeile("5")},
    {"Ort", text, ortszeile("5")},
    {"Ausland", text, ortszeile("6")},
    {"Staat", staat, staatszeile("7")},
    {"GL", text, {.vordruckzeile = "8"}},
    {"Sitz", text, {.vordruckzeile = "9"}},
    {"Waehrung", text, {.vordruckzeile = "10"}},
    {"/KSt1F_27_8/Allgemein/Empfangsvollmacht"},
    {"Empfang_Name", text, {.vordruckzeile = "11"}},
    {"Empfang_Strasse", text, strassenzeile("12")},
    {"Empfang_PLZ", text, ortszeile("13")},
    {"/KSt1F_27_8/Vorhergehend"},
    {"Vorher_Keine", ja, {.vordruckzeile = "15"}},
    {"/KSt1F_27_8/Vorhergehend/ELK"},
    {"ELK_Datum", tagesdatum, {.vordruckzeile = "16"}},
    {"ELK_Steuernummer", steuernummer, {.vordruckzeile = "17"}},
    {"/KSt1F_27_8/Vorhergehend/ELKRueVorjahr"},
    {"Rue_DatumWJ", tagesdatum, {.vordruckzeile = "18"}},
    {"Rue_Aktenzeichen_BZSt", text, {.vordruckzeile = "19"}},
    {"Rue_Steuernummer", steuernummer, {.vordruckzeile = "20"}},
    {"/KSt1F_27_8/Fest"},
    {"ELKRuek", betrag, {.vordruckzeile = "21"}},
    {"/KSt1F_27_8/Leistungen"},
    {"/KSt1F_27_8/Leistungen/Leistung", 99},
    {"Leistung_Bezeichnung", text, {.vordruckzeile = "30"}},
    {"Leistung_Beschluss", tagesdatum, {.vordruckzeile = "31"}},
    {"Leistung_Abfluss", tagesdatum, {.vordruckzeile = "32"}},
    {"Leistung_P27", betrag, {.vordruckzeile = "33"}},
    {"Leistung_P28", betrag, {.vordruckzeile = "34"}},
    {"Leistung_ELKRueck", betrag, {.vordruckzeile = "35"}},
    {"/KSt1F_27_8/Uebermittlung"},
    {"HR", nachweis, {.vordruckzeile = "40"}},
    {"Firmenuebersicht", nachweis, {.vordruckzeile = "41"}},
    {"Vertrag", nachweis, {.vordruckzeile = "42"}},
    {"Nachweis_Bar", barnachweise, {.vordruckzeile = "43"}},
    {"Nachweis_Sach", sachnachweise, {.vordruckzeile = "44"}},
    {"Nachweis_Hoehe_Sach", sachnachweise, {.vordruckzeile = "45"}},
    {"/KSt1F_27_8/Uebermittlung/Uebermittlung_NK"},
    {"NK_Entwicklung", nachweis, {.vordruckzeile = "46"}},
    {"Nachweis_EinlageNK", nachweise, {.vordruckzeile = "47"}},
    {"Nachweis_NKRueck", nachweise, {.vordruckzeile = "48"}},
    {"Nachweis_NKVeraenderung", nachweise, {.vordruckzeile = "49"}},
    {"/KSt1F_27_8/Uebermittlung/Uebermittlung_Andere"},
    {"Nachweis_BestandEK", nachweis, {.vordruckzeile = "50"}},
    {"Nachweis_Ermittlung_ER", nachweis, {.vordruckzeile = "51"}},
    {"Nachweis_JUE", nachweise, {.vordruckzeile = "52"}},
    {"Nachweis_Einlage_A", nachweise, {.vordruckzeile = "53"}},
    {"Nachweis_Leistung", nachweise, {.vordruckzeile = "54"}},
    {"Nachweis_VeraenderungNK", nachweise, {.vordruckzeile = "55"}},
    {"Nachweis_Umwandlung", umwandlungsnachweise, {.vordruckzeile = "56"}},
    {"/KSt1F_27_8/Anfertigung"},
    {"Name", text, {.vordruckzeile = "100"}},
    {"Vorname", text, {.vordruckzeile = "100"}},
    {"Strasse_Haus", text, strassenzeile("101")},
    {"PLZ_Ort", text, ortszeile("102")},
    {"Telefon", text, {.vordruckzeile = "103"}},
    {"Zusatz", text, {.vordruckzeile = "103"}},
    {"/KSt1F_27_8/Unterschrift"},

    {"/AE", 99},
    {"/AE/Allgemein", anteilseigner},
    {"/AE/Besitzdauern"},
    {"/AE/Besitzdauern/BetBeginn", beteiligungZuBeginn},
    {"/AE/Besitzdauern/Aend", 99, aenderung},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Holds what the two versions share, so that they differ only in the three arguments. The version
// of the Anhaenge and their namespace belong together: a change to one needs the other, and it
// applies to both versions of the form.
constexpr DatenartDescriptor descriptor(std::string_view appVersion, std::string_view version,
                                        std::string_view dvlNamespace) {
  return {.datenart = "KStAntragEinlagenrueck",
          .appVersion = appVersion,
          .version = version,
          .rootElementName = "KStAntragEinlagenrueck",
          .dvlNamespace = dvlNamespace,
          .anhaengeVersion = "3",
          .anhaengeNamespace = namensraum::kAnhaenge3};
}

}  // namespace

// Ties a layout to its descriptor. The "1", the v1 at the end of the namespace and aufbau1 go
// together.
const rulebook::Datenartversion
    version1{.descriptor =
                 descriptor("1", "3.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/kstantrageinlagenrueck/v1")),
             .aufbau = aufbau1,
             .zeichen = erlaubteZeichen,
             .regeln = regeln};

// The "2.9" is below the "3.0" of version1, so the order of the two shows in appVersion and not in
// version. Both use the same `regeln`, although some fields exist in one layout only, such as
// Leistung_Betrag in the first and Leistung_P27 in the second. Whoever changes a rule has to
// consider both layouts.
const rulebook::Datenartversion
    version2{.descriptor =
                 descriptor("2", "2.9", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/kstantrageinlagenrueck/v2")),
             .aufbau = aufbau2,
             .zeichen = erlaubteZeichen,
             .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck
