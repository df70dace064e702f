// What an Aufzeichnung146a holds: the taxpayer, one business premises and its cash systems.
#include "datenarten/aufzeichnung146a/aufzeichnung146a.h"
#include "datenarten/aufzeichnung146a/regeln.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::aufzeichnung146a {
namespace {

using rulebook::Zeile;

// Describes the data type as constant tables. Formats and value lists come first, the table aufbau
// then lays out groups and fields with them, and version1 joins that table with the descriptor,
// the permitted characters and the rules. The rules address fields by the names written in aufbau
// and compare the keys of the value lists, so a change to a name or key here has to be carried
// over to the rules.
constexpr FormatRecord text = zeichenkette(1000);
// Zero must be allowed, because the rules count the systems still in use: three systems that are
// all taken out of service leave 3 - 3 = 0.
constexpr FormatRecord anzahl =
    ZahlFormatRecord{.nullErlaubt = true, .formatLaenge = {-1, 5}, .feldLaenge = {1, 5}};

constexpr FormatRecord umsatzsteuerIdNr =
    VordefiniertFormatRecord{.typ = feldtyp::UStIdNr, .feldLaenge = {7, 14}};

constexpr EnumerationWert anreden[] = {{"1", "Herr"}, {"2", "Frau"}, {"3", "Divers"}};

// The entries are included as text inside the braces, so the included file must expand to nothing
// but initialisers for this array.
constexpr EnumerationWert rechtsformen[] = {
#include "datenarten/aufzeichnung146a/rechtsformen.inc"
};
constexpr FormatRecord rechtsform =
    auswahl(rechtsformen,
            "Im Feld '$Feld$' wurde ein ungültiger Wert für die Rechtsform des Unternehmens eingetragen.");

// The rules test the keys, not the labels: "4" and "5" call for a vehicle registration in
// Bemerkungen. Renumbering the list would silently move that demand to other kinds of system.
constexpr EnumerationWert arten[] = {
    {"1", "Computergestützte/PC-Kassensysteme"},
    {"2", "Tablet-/App-Kassen-Systeme"},
    {"3", "Elektronische Registrierkassen"},
    {"4", "Taxameter"},
    {"5", "Wegstreckenzähler"},
    {"6", "Sonstiges"},
};
// Key "6" is still part of the list, but rule Aufz146a_069 accepts "1" to "5". It is therefore
// that rule which turns the value down.
constexpr FormatRecord art =
    auswahl(arten, "Wählen Sie die Art des verwendeten elektronischen Aufzeichnungssystems aus.");

// The security device (technische Sicherheitseinrichtung, TSE) of a cash system.
constexpr EnumerationWert artenTSE[] = {{"1", "SD-Karte"},
                                        {"2", "USB-Stick"},
                                        {"3", "Cloud"},
                                        {"4", "Sonstiges"}};
// As with art, the list is wider than the rules: "4" is listed here and rejected by Aufz146a_070.
constexpr FormatRecord artTSE = auswahl(artenTSE, "Wählen Sie die Art der Sicherheitseinrichtung (TSE) aus.");
// The pattern limits the characters and would match any length, even none. It is the field length
// of exactly 64 that makes a shortened number fail.
constexpr FormatRecord seriennummerTSE =
    StringFormatRecord{.formatLaenge = {64, 64},
                       .feldLaenge = {64, 64},
                       .muster = "[a-fA-F0-9]*",
                       .fehlertext =
                           "Ihre Eingabe entspricht nicht dem vorgegebenen Format. Die TSE-Seriennummer ist im Hexadezimalformat einzugeben. Es sind nur Zahlen von 0-9 und Buchstaben von a-f / A-F erlaubt."};
// Four digits, a hyphen and four digits make the nine characters of the field length, as in
// 0362-2019. The prefix BSI-K-TR- is not entered. The rules read the year from a fixed position
// and so depend on this shape.
constexpr FormatRecord zertifikat =
    StringFormatRecord{.formatLaenge = {-1, 99999},
                       .feldLaenge = {9, 9},
                       .muster = "\\d{4}-\\d{4}",
                       .fehlertext =
                           "Geben Sie die BSI-Zertifizierungs-ID an. Der Aufbau ist wie folgt: \"BSI-K-TR-NNNN-YYYY\". Eine Eingabe muss nur im Format \"NNNN-YYYY\" erfasst werden. Die BSI-Zertifizierungs-ID der TSE ist auf der Webseite des BSI zu finden."};

// Shared by the taxpayer's German address and the address of the premises, so a change affects
// both. The number in Felder<6> must be kept in step with the entries. The foreign address is
// written out in aufbau, since it has a freer postcode and a Land.
constexpr Felder<6> inlandsadresse{{{"Strasse", zeichenkette(72), strassenzeile()},
                                    {"Hausnummer", vierstelligeHausnummer, strassenzeile()},
                                    {"Hausnummernzusatz", zeichenkette(20), strassenzeile()},
                                    {"Anschriftenzusatz", zeichenkette(46), zusatzzeile()},
                                    {"Postleitzahl", deutschePostleitzahl, ortszeile()},
                                    {"Ort", zeichenkette(72), ortszeile()}}};

// Used for WIdNr. The rules demand StNr and forbid WIdNr beside it, so a form with WIdNr filled
// runs into one of the two.
constexpr AnnotationRecord ohneEingabe[] = {{"K7_TDG_UNFILLABLE_OK", ""}};

// Order carries meaning: a row whose name starts with "/" opens a group, and the plain names after
// it belong to that group. Bemerkungen occurs twice, once for the premises and once for a system,
// and its position alone tells them apart. A group row can also take a ready list of fields, as
// the two German addresses do.
constexpr Zeile aufbau[] = {
    {"/Aufzeichnung146a"},
    {"Bundesfinanzamtsnummer", bundesfinanzamtsnummer, {.nurIntern = true, .eingefuegtKennzeichen = "J"}},
    {"StNr", steuernummer, {.steuernummer = true}},
    {"UStIdNr", umsatzsteuerIdNr},
    {"WIdNr", wirtschaftsIdNr, {.eingefuegtKennzeichen = "J", .annotationen = ohneEingabe}},

    {"/Aufzeichnung146a/AllgAngaben"},
    {"/Aufzeichnung146a/AllgAngaben/NatuerlichePerson"},
    {"IdNr", identifikationsnummer},
    {"Anrede", auswahl(anreden, {})},
    {"Name", zeichenkette(72), {.steuername = true}},
    {"Vorname", zeichenkette(72), {.steuername = true}},
    {"Namensvorsatz", zeichenkette(30)},
    {"Namenszusatz", zeichenkette(25)},
    {"Titel", zeichenkette(30)},
    {"Geburtsdatum", tagesdatum},
    {"/Aufzeichnung146a/AllgAngaben/NichtNatuerlichePerson"},
    {"Firmenname", zeichenkette(120), {.steuername = true}},
    {"Rechtsform", rechtsform},
    {"/Aufzeichnung146a/AllgAngaben/Adresse"},
    {"/Aufzeichnung146a/AllgAngaben/Adresse/AdresseInternet"},
    {"InternetAdresse", text},
    {"/Aufzeichnung146a/AllgAngaben/Adresse/AdrInl", inlandsadresse},
    {"/Aufzeichnung146a/AllgAngaben/Adresse/AdrAusl"},
    {"Strasse", zeichenkette(72), strassenzeile()},
    {"Hausnummer", vierstelligeHausnummer, strassenzeile()},
    {"Hausnummernzusatz", zeichenkette(20), strassenzeile()},
    {"Anschriftenzusatz", zeichenkette(46), zusatzzeile()},
    {"Postleitzahl", zeichenkette(12), ortszeile()},
    {"Ort", zeichenkette(72), ortszeile()},
    {"Land", auswahl(auslandsstaaten, ungueltigesLand), staatszeile()},

    {"/Aufzeichnung146a/AngabenZuBetriebsstaette"},
    {"BezeichnungBetriebsstaette", zeichenkette(200)},
    {"AnzahlAufzeichnungssysteme", anzahl},
    {"Bemerkungen", text},
    {"AusserbetriebnahmeBetrieb", tagesdatum},
    {"/Aufzeichnung146a/AngabenZuBetriebsstaette/Adresse", inlandsadresse},

    {"/Aufzeichnung146a/AngabenAufzeichnungssystem", 40000},
    {"Art", art, {.benennt = true}},
    {"Software", text},
    {"SoftwareVersion", text},
    {"SeriennummerAS", text},
    {"Hersteller", text},
    {"Modell", text},
    {"SeriennummerTSE", seriennummerTSE},
    {"ArtTSE", artTSE},
    {"InbetriebnahmeTSE", tagesdatum},
    {"BSIID", zertifikat},
    {"AnschaffungAS", tagesdatum},
    {"InbetriebnahmeAS", tagesdatum},
    {"AusserbetriebnahmeAS", tagesdatum},
    {"GrundAusserbetriebnahme", text},
    {"Bemerkungen", text},
};

}  // namespace

// The header included above declares this object extern. Without that declaration a const at
// namespace scope would have internal linkage, and the validator registered in the header could
// not be linked to it.
const rulebook::Datenartversion version1{.descriptor = {.datenart = "Aufzeichnung146a",
                                                        .appVersion = "1",
                                                        .version = "13.0",
                                                        .rootElementName = "Aufzeichnung146a",
                                                        .dvlNamespace = ZOLT_NAMENSRAUM(
                                                            "/ostral/ostralnachricht/aufzeichnung146a/v1"),
                                                        .anhaengeVersion = "1",
                                                        .anhaengeNamespace = namensraum::kAnhaenge1},
                                         .aufbau = aufbau,
                                         .zeichen = erweiterteZeichen,
                                         .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::aufzeichnung146a
