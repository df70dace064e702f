// What an AntragUStVerguetung4a holds: the application and its Anlage, which lists the goods and what is to
// be taken off from earlier refunds.
#include "datenarten/antragustverguetung4a/antragustverguetung4a.h"
#include "datenarten/antragustverguetung4a/regeln.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::antragustverguetung4a {
namespace {

using rulebook::Zeile;

// A closed list, unlike verwendungszweck further down. It is used only in AdrAusl; AdrInl has no
// Land field at all.
constexpr FormatRecord land = auswahl(auslandsstaaten, ungueltigesLand);
// One character is enough for the length check, so the form of the address rests on the type
// EMail.
constexpr FormatRecord emailadresse = VordefiniertFormatRecord{.typ = feldtyp::EMail, .feldLaenge = {1, 290}};
// A BIC has 8 characters, or 11 with a branch code; feldLaenge gives just the outer bounds of the
// two.
constexpr FormatRecord bic = VordefiniertFormatRecord{.typ = feldtyp::BIC, .feldLaenge = {8, 11}};

// "2023-01/2023-06"
constexpr FormatRecord zeitraum =
    DatumBereichFormatRecord{.datumsformat = "yyyy-MM", .zusatzPruefung = true, .trenner = "/"};

// Both lists of the Anlage number their rows with this format. The rules take the smallest and
// largest of these numbers and calculate with them, so the field has to stay numeric.
// LfdNummerAntrag, which points to a row of an earlier application, is free text instead.
constexpr FormatRecord laufendeNummer = ZahlFormatRecord{.feldLaenge = {1, 15}, .nummer = true};

// Amounts in euros and cents. Nobody claims a refund of nothing, but more may be taken off than is claimed.
constexpr FormatRecord verguetungsbetrag =
    ZahlFormatRecord{.vorkommastellen = 12, .nachkommastellen = 2, .feldLaenge = {4, 15}, .geldbetrag = true};
// The lengths follow from the digits: 12 before the separator, the separator and 2 after it make
// 15, and the shortest amount, 0 with two decimals, takes 4. Whoever changes the number of digits
// must change feldLaenge with it.
constexpr FormatRecord betrag = ZahlFormatRecord{.nullErlaubt = true,
                                                 .vorkommastellen = 12,
                                                 .nachkommastellen = 2,
                                                 .feldLaenge = {4, 15},
                                                 .geldbetrag = true};
constexpr FormatRecord gesamtbetrag = ZahlFormatRecord{.vorzeichenErlaubt = true,
                                                       .nullErlaubt = true,
                                                       .vorkommastellen = 12,
                                                       .nachkommastellen = 2,
                                                       .feldLaenge = {4, 16},
                                                       .geldbetrag = true};

// These texts are themselves the values; there is no separate key beside them as in enumerations
// with two entries per value. Changing a letter therefore changes the value, not just its display.
constexpr EnumerationWert zwecke[] = {
    {"Ausschließlich und unmittelbare gemeinnützige Zwecke"},
    {"Ausschließlich und unmittelbare mildtätige Zwecke"},
    {"Ausschließlich und unmittelbare kirchliche Zwecke"},
};
// The list is open: the purposes above are the given choices, and maxLaenge limits text that is
// not among them.
constexpr FormatRecord verwendungszweck = OffeneEnumerationFormatRecord{.werte = zwecke, .maxLaenge = 150};

// A line that starts with "/" opens a group, and the fields below belong to it until the next such
// line, so moving a field moves it to another group. Names recur (Strasse, LfdNummer,
// Einzelaufstellung) and get their meaning from the group alone. A number after the path, such as
// 99, limits how often the group may occur. The rules in regeln.cpp refer to groups and fields by
// these names as plain strings, so a rename has to be made in both places.
constexpr Zeile aufbau[] = {
    {"/AntragUStVerguetung4a"},
    {"Steuernummer", steuernummer, {.vordruckzeile = "1", .steuernummer = true}},
    {"/AntragUStVerguetung4a/Antragsteller"},
    {"Name", zeichenkette(120), {.vordruckzeile = "2", .steuername = true}},
    {"AufgabeZweck", zeichenkette(120), {.vordruckzeile = "3"}},
    {"/AntragUStVerguetung4a/Antragsteller/Adresse"},
    {"/AntragUStVerguetung4a/Antragsteller/Adresse/AdrInl"},
    {"Strasse", zeichenkette(72), strassenzeile("4")},
    {"Hausnummer", vierstelligeHausnummer, strassenzeile("4")},
    {"Hausnummernzusatz", zeichenkette(20), strassenzeile("4")},
    {"Adressergaenzung", zeichenkette(46), zusatzzeile("4")},
    {"Postleitzahl", deutschePostleitzahl, ortszeile("4")},
    {"Ort", zeichenkette(72), ortszeile("4")},
    {"/AntragUStVerguetung4a/Antragsteller/Adresse/AdrAusl"},
    {"Strasse", zeichenkette(72), strassenzeile("4")},
    {"Hausnummer", vierstelligeHausnummer, strassenzeile("4")},
    {"Hausnummernzusatz", zeichenkette(20), strassenzeile("4")},
    {"Adressergaenzung", zeichenkette(42), zusatzzeile("4")},
    {"Postleitzahl", zeichenkette(12), ortszeile("4")},
    {"Ort", zeichenkette(72), ortszeile("4")},
    {"Land", land, staatszeile("4")},
    {"/AntragUStVerguetung4a/Antragsteller/AngabenAntragsteller"},
    {"Telefon", zeichenkette(99999), {.vordruckzeile = "5"}},
    {"Email", emailadresse, {.vordruckzeile = "5"}},
    {"Geldinstitut", zeichenkette(120), {.vordruckzeile = "6"}},
    {"IBANInland", iban, {.vordruckzeile = "7"}},
    {"IBANAusland", iban, {.vordruckzeile = "7"}},
    {"BIC", bic, {.vordruckzeile = "7"}},
    {"Kontoinhaber", zeichenkette(1000), {.vordruckzeile = "8"}},
    {"/AntragUStVerguetung4a/Antrag"},
    {"VerguetungszeitraumVonBis", zeitraum, {.vordruckzeile = "9"}},
    {"GesamtbetragUStVerguetung", gesamtbetrag, {.vordruckzeile = "9"}},
    {"/AntragUStVerguetung4a/AntragZustimmung"},
    {"Zustimmung", ja, {.vordruckzeile = "9a"}},
    {"/AntragUStVerguetung4a/Unterschrift"},
    {"/AntragUStVerguetung4a/Papierseite"},

    {"/AnlageUStVerguetung4a"},
    {"/AnlageUStVerguetung4a/AufstellungVerguetungsbetraege"},
    {"/AnlageUStVerguetung4a/AufstellungVerguetungsbetraege/Einzelaufstellung", 99},
    {"LfdNummer", laufendeNummer, {.vordruckzeile = "3"}},
    {"TagAusfuhr", tagesdatum, {.vordruckzeile = "3"}},
    {"ArtGegenstand", zeichenkette(150), {.vordruckzeile = "3"}},
    {"Verwendungszweck", verwendungszweck, {.vordruckzeile = "3"}},
    {"DatumDerEingangsrechnung", tagesdatum, {.vordruckzeile = "3"}},
    {"NummerDerEingangsrechnung", zeichenkette(20), {.vordruckzeile = "3"}},
    {"DatumDerBezahlung", tagesdatum, {.vordruckzeile = "3"}},
    {"BMG", betrag, {.vordruckzeile = "3"}},
    {"Steuer", betrag, {.vordruckzeile = "3"}},
    {"Verguetungsbetrag", verguetungsbetrag, {.vordruckzeile = "3"}},
    {"/AnlageUStVerguetung4a/AufstellungVerguetungsbetraege/Sum"},
    {"SummeVerguetungsbetraege",
     verguetungsbetrag,
     {.vordruckzeile = "23", .summiert = "Einzelaufstellung/Verguetungsbetrag"}},
    {"/AnlageUStVerguetung4a/AbzusetzendeBetraege"},
    {"/AnlageUStVerguetung4a/AbzusetzendeBetraege/Einzelaufstellung", 99},
    {"LfdNummer", laufendeNummer, {.vordruckzeile = "24"}},
    {"AntragUStVerguetung", tagesdatum, {.vordruckzeile = "24"}},
    {"LfdNummerAntrag", zeichenkette(120), {.vordruckzeile = "24"}},
    {"BetragNachtrEntgeltsminderung", betrag, {.vordruckzeile = "24"}},
    {"BetragMinderungSteuer", betrag, {.vordruckzeile = "24"}},
    {"BetragMinderungVerguetungsanspruch", betrag, {.vordruckzeile = "24"}},
    {"/AnlageUStVerguetung4a/AbzusetzendeBetraege/Sum"},
    {"GesamtbetragVerguetungsminderungen",
     betrag,
     {.vordruckzeile = "28", .summiert = "Einzelaufstellung/BetragMinderungVerguetungsanspruch"}},
    {"/AnlageUStVerguetung4a/Gesamtbetrag"},
    {"GesamtbetragVerguetung", gesamtbetrag, {.vordruckzeile = "29"}},
};

}  // namespace

// The declaration in the header is extern, and that is what makes this constant visible elsewhere;
// without it, a const at namespace scope would stay local to this file. The table aufbau has
// static storage, so it may be referred to for as long as the program runs. regeln is handed over
// as a function and not called here.
const rulebook::Datenartversion
    version1{.descriptor = {.datenart = "AntragUStVerguetung4a",
                            .appVersion = "1",
                            .version = "10.0",
                            .rootElementName = "AntragUStVerguetung4a",
                            .dvlNamespace =
                                ZOLT_NAMENSRAUM("/ostral/ostralnachricht/antragustverguetung4a/v1"),
                            .anhaengeVersion = "1",
                            .anhaengeNamespace = namensraum::kAnhaenge1},
             .aufbau = aufbau,
             .zeichen = erweiterteZeichen,
             .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::antragustverguetung4a
