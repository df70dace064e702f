// What a BZSt2 holds: who reports, the businesses and companies abroad with their participants, the
// companies in third countries, and attachments.
#include "datenarten/bzst2/bzst2.h"
#include "datenarten/bzst2/regeln.h"
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::bzst2 {
namespace {

using rulebook::Zeile;

// The occurrence limit of groups that may repeat freely. It stands after the path in five rows of
// aufbau: the businesses abroad, their company names and their participants, the companies in
// third countries and the names of those. It is still a bound, so a count of 100000 would exceed
// it.
constexpr std::uint32_t beliebigOft = 99999;

// Must be passed by name, because leaving the argument out makes auswahl() take ungueltigerWert.
// Four lists use it: artBetrieb, firmenzweck, beteiligungsart and artIdNrStNr. Lists that differ
// in this way report a wrong value with a different text, so dropping the argument changes what
// users read.
constexpr std::string_view fehlertextDesKatalogs = {};

// Every list of this form has texts for users.
constexpr FormatRecord auswahl(std::span<const EnumerationWert> werte,
                               std::string_view fehlertext = ungueltigerWert) {
  // A span refers to the entries without owning them, so the list handed in must live as long as
  // the record. The constexpr arrays below do, being at namespace scope; a list local to a
  // function would not.
  return EnumerationFormatRecord{.werte = werte, .fehlertext = fehlertext, .mitOberflaechenwerten = true};
}

// An amount with at most two decimals, such as 25000.50; zero is a valid entry. The currency is
// not part of the value and has a field of its own, AuslGesBWaehrung, in the same group.
constexpr FormatRecord kapital =
    ZahlFormatRecord{.nullErlaubt = true, .nachkommastellenBis = 2, .feldLaenge = {1, 16}};
// Shares need finer steps than amounts: one third can be given as 33.33333, where kapital would
// stop at 33.33. It serves the participants' share as well as the reporter's share in a company in
// a third country, so a change affects both.
constexpr FormatRecord prozent =
    ZahlFormatRecord{.nullErlaubt = true, .nachkommastellenBis = 5, .feldLaenge = {1, 16}};

// Those of participants differ from all others.
constexpr FormatRecord hausnummerMitKommastellen =
    ZahlFormatRecord{.nachkommastellenBis = 5, .formatLaenge = {-1, 5}, .feldLaenge = {1, 5}, .nummer = true};
// Unlike the record above, this one accepts zero and sets no decimals. It is meant for
// AuslBeteiligteHausnummer, the participant's address abroad, while the one above serves the
// participant's home address. The reporter and the companies use fuenfstelligeHausnummer, so the
// three must not be merged.
constexpr FormatRecord hausnummerAuchNull =
    ZahlFormatRecord{.nullErlaubt = true, .formatLaenge = {-1, 5}, .feldLaenge = {1, 5}, .nummer = true};

// Digits only, up to twelve: 0012 passes and keeps its leading zeros because it is text, while "PO
// 12" fails the pattern. Only SitzAuslGesBPostfach uses it; the other post boxes of companies
// abroad take plain text of up to twelve characters.
constexpr FormatRecord postfachAusZiffern = zeichenkette(12, "[0-9]+", nurZiffern);
// One record for the country fields of reporter, companies and participants, with an error text of
// its own in place of the general one for lists.
constexpr FormatRecord staat = auswahl(laender, ungueltigesLand);

// Offered for the reporter in ArtPerson and for participants in BeteiligteArtPerson, so a new
// entry becomes valid in both places.
constexpr EnumerationWert personenarten[] = {{"Person"}, {"Firma"}};
constexpr FormatRecord artPerson = auswahl(personenarten);

// The preprocessor pastes the included file between the braces, so it may hold nothing but list
// entries with their commas. It cannot be moved up to the other includes, and a declaration in it
// would not compile.
constexpr EnumerationWert rechtsformen[] = {
#include "datenarten/bzst2/rechtsformen.inc"
};
// Shared by the reporter, the company abroad, the participant and the company in a third country.
// In each of these groups a free text field of 72 characters for other legal forms follows it.
constexpr FormatRecord rechtsform = auswahl(rechtsformen);

// Filled in the same way as rechtsformen: the included text consists of entries that become
// elements of this array, and its size follows from their number.
constexpr EnumerationWert waehrungen[] = {
#include "datenarten/bzst2/waehrungen.inc"
};
// Used for AuslGesBWaehrung, which gives the currency of the nominal capital named in the row
// before it.
constexpr FormatRecord waehrung = auswahl(waehrungen);

// The list for the reporter and the participants. Both may be people, so it offers Wohnsitz, which
// the two company lists below leave out.
constexpr EnumerationWert adressarten[] = {{"Rechtssitz"},
                                           {"Betriebsstätte"},
                                           {"Geschäftsadresse"},
                                           {"Wohnsitz"},
                                           {"Ort der Geschäftsleitung"}};
// Stands behind ArtAdresse and BeteiligteArtAdresse. The kind of address is a field beside the
// address groups, so the choice here does not by itself say whether a street, post box or foreign
// address follows.
constexpr FormatRecord artAdresse = auswahl(adressarten);

// For companies abroad: no Wohnsitz, but a c/o address. The name of the person or firm in whose
// care the post is sent goes into AuslGesBCOGeberName, the field right after this choice.
constexpr EnumerationWert firmenadressarten[] = {{"Rechtssitz"},
                                                 {"Betriebsstätte"},
                                                 {"Geschäftsadresse"},
                                                 {"Ort der Geschäftsleitung"},
                                                 {"c/o-Adresse"}};
constexpr FormatRecord artFirmenadresse = auswahl(firmenadressarten);

// "Geschäftsadress" is what messages may hold that are written with the texts for users.
constexpr EnumerationWert drittstaatAdressarten[] = {{"Rechtssitz"},
                                                     {"Betriebsstätte"},
                                                     {"Geschäftsadresse", "Geschäftsadress"},
                                                     {"Ort der Geschäftsleitung"},
                                                     {"c/o-Adresse"}};
// The same five kinds as firmenadressarten; the two lists differ solely in the second text of
// Geschäftsadresse. Replacing this list with the other would therefore turn away messages that
// hold that second form.
constexpr FormatRecord artDrittstaatAdresse = auswahl(drittstaatAdressarten);

// Here the first string is a short key and the second the text for users, unlike the lists above
// whose entries mostly have one string for both. Changing a text alters what is shown, while
// changing a key alters which messages are valid.
constexpr EnumerationWert mitteilungsarten[] = {
    {"GruendungErwerbAuslBetriebstaette", "Gründung und Erwerb von Betrieben und Betriebsstätten im Ausland"},
    {"BeteiligungAuslPersGes",
     "Erwerb, die Aufgabe oder die Veränderung einer Beteiligung an ausländischen Personengesellschaften"},
    {"BeteiligungAuslKGVermPerver",
     "Erwerb oder die Veräußerung von Beteiligungen an einer Körperschaft, Personenvereinigung oder Vermögensmasse mit Sitz und Geschäftsleitung im Ausland"},
};
// Chosen once for each occurrence of AuslGesellschaftBetrieb, so one message can report a new
// business and a changed holding side by side as two occurrences.
constexpr FormatRecord artMitteilung = auswahl(mitteilungsarten);

// Tells a permanent establishment from a whole business. It sits beside ArtMitteilung, whose first
// entry covers the founding or purchase of either, so that entry alone does not say which one is
// meant.
constexpr EnumerationWert betriebsarten[] = {{"AuslBetriebsstaette", "Ausländische Betriebsstätte"},
                                             {"AuslBetrieb", "Ausländischer Betrieb"}};
constexpr FormatRecord artBetrieb = auswahl(betriebsarten, fehlertextDesKatalogs);

// "Sonstige Dienstleistungen" and "Sonstiges" are separate purposes and must stay distinct. Beside
// the choice, each company group has a text field of 200 characters for a purpose in the user's
// own words.
constexpr EnumerationWert firmenzwecke[] = {{"Land- und Forstwirtschaft"},
                                            {"Gewerbliche Herstellung und Verarbeitung"},
                                            {"Kreditinstitut oder Versicherungsunternehmen"},
                                            {"Handel"},
                                            {"Überlassung von Rechten, Plänen, Mustern"},
                                            {"Vermietung und Verpachtung von Grundstücken"},
                                            {"Vermietung und Verpachtung von beweglichen Sachen"},
                                            {"Verwaltung"},
                                            {"Kapitalanlage"},
                                            {"Finanzierung"},
                                            {"Sonstige Dienstleistungen"},
                                            {"Holding"},
                                            {"Sonstiges"}};
// Serves both AuslGesBFirmenzweck and DrittstaatGesFirmenzweck. An entry added or removed above
// thus applies to companies abroad and to those in third countries at once.
constexpr FormatRecord firmenzweck = auswahl(firmenzwecke, fehlertextDesKatalogs);

constexpr EnumerationWert beteiligungsarten[] = {{"unmittelbar"}, {"mittelbar"}};
// Belongs to one occurrence of Beteiligte, so direct and indirect participants of the same company
// are given as separate occurrences.
constexpr FormatRecord beteiligungsart = auswahl(beteiligungsarten, fehlertextDesKatalogs);

// Two kinds of company, again with a key for the message and a longer text for users. There is no
// entry for a permanent establishment, since those are reported under AuslGesellschaftBetrieb.
constexpr EnumerationWert drittstaatGesellschaften[] = {
    {"DrittstaatGesAuslPersGes", "Ausländische Personengesellschaft"},
    {"DrittstaatGesAuslKGVermPersver",
     "Ausländische Kapitalgesellschaft, Vermögensmasse, Personenvereinigung"},
};
constexpr FormatRecord artDrittstaatGesellschaft = auswahl(drittstaatGesellschaften);

// Messages hold these texts, misspelt ones included.
constexpr EnumerationWert nummernarten[] = {{"Handelsregisternummer"},
                                            {"Wirtschafts-Identifikationsnummer"},
                                            {"Steuerliche Identifikationsnummer"},
                                            {"Umsatzsteuer-Identifikationsnummer"},
                                            {"Steuernummer Einkommensteuer"},
                                            {"Steuernummer Feststellung"},
                                            {"Steuernummer Gesonderte und einheitliche Festsstellung"},
                                            {"Steuernummer Gewerbesteuer"},
                                            {"Steuernummer Körperschaftssteuer"},
                                            {"Steuernummer Umsatzsteuer"},
                                            {"ausländische Stnr."},
                                            {"sonstige Registernummer"},
                                            {"Ersatzmerkmal"}};
// Says which of thirteen kinds of number stands in DrittstaatGesIdNrStNr. Because that one field
// takes register numbers, tax numbers and foreign numbers alike, it is plain text of up to 72
// characters and not checked with the steuernummer format.
constexpr FormatRecord artIdNrStNr = auswahl(nummernarten, fehlertextDesKatalogs);

// A row with a path opens a group, and the fields below it belong to that group until the next
// path, so order carries meaning. Fields such as Name and Vorname occur in more than one group and
// are told apart by the path alone. Numbers given as text, such as "22", are lines of the printed
// form and repeat across groups. The mark .steuernummer is set on the reporter's three tax numbers
// but not on those of companies and participants; .benennt is set on names in or below repeated
// groups.
constexpr Zeile aufbau[] = {
    {"/BZSt2"},
    {"Finanzamt", bundesfinanzamtsnummer},
    {"Jahr", kalenderjahr},
    {"IdNr", identifikationsnummer},
    {"StNrEinkommensteuer", steuernummer, {.steuernummer = true}},
    {"StNrFeststellung", steuernummer, {.steuernummer = true}},
    {"StNrKoerperschaftsteuer", steuernummer, {.steuernummer = true}},
    {"WIdNr", wirtschaftsIdNr},

    {"/BZSt2/AllgemeineAngaben"},
    {"ArtPerson", artPerson},
    {"Name", zeichenkette(72), {.steuername = true}},
    {"Vorname", zeichenkette(72), {.steuername = true}},
    {"Titel", zeichenkette(30)},
    {"Rechtsform", rechtsform},
    {"SonstigeRechtsform", zeichenkette(72)},
    {"Geburtsdatum", tagesdatum},
    {"ArtAdresse", artAdresse},
    {"PGMeldung", jaNein},

    {"/BZSt2/AllgemeineAngaben/Adresse"},
    {"/BZSt2/AllgemeineAngaben/Adresse/StrAdr"},
    {"Strasse", zeichenkette(72), strassenzeile("15")},
    {"Hausnummer", fuenfstelligeHausnummer, strassenzeile("16")},
    {"Hausnummerzusatz", zeichenkette(20), strassenzeile("16")},
    {"Adresszusatz", zeichenkette(46), zusatzzeile("16")},
    {"Plz", deutschePostleitzahl, ortszeile("17")},
    {"Ort", zeichenkette(72), ortszeile("17")},

    {"/BZSt2/AllgemeineAngaben/Adresse/PostfAdr"},
    {"Postfach", postfach, postfachzeile("19")},
    {"PostfachPlz", deutschePostleitzahl, ortszeile("19")},
    {"PostfachOrt", zeichenkette(72), ortszeile("19")},

    {"/BZSt2/AllgemeineAngaben/Adresse/AuslAdr"},
    {"AuslStrasse", zeichenkette(72), strassenzeile("22")},
    {"AuslHausnummer", fuenfstelligeHausnummer, strassenzeile("22")},
    {"AuslHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"AuslAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"AuslPLZ", zeichenkette(12), ortszeile("19")},
    {"AuslOrt", zeichenkette(72), ortszeile("22")},
    {"AuslStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen"},
    {"KeinErwerbGruendungBeteiligung", jaNein},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb", beliebigOft},
    {"ArtMitteilung", artMitteilung},
    {"ArtAuslBetrieb", artBetrieb},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben"},
    {"AuslGesBRechtsform", rechtsform},
    {"AuslGesBSonstigeRechtsform", zeichenkette(72)},
    {"AuslGesBArtAdresse", artFirmenadresse},
    {"AuslGesBCOGeberName", zeichenkette(72)},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/Adresse"},
    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/Adresse/AuslAdr"},
    {"AuslGesBStrasse", zeichenkette(72), strassenzeile("22")},
    {"AuslGesBHausnummer", fuenfstelligeHausnummer, strassenzeile("22")},
    {"AuslGesBHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"AuslGesBAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"AuslGesBPLZ", zeichenkette(12), ortszeile("19")},
    {"AuslGesBOrt", zeichenkette(72), ortszeile("22")},
    {"AuslGesBStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/Adresse/PostfAdr"},
    {"AuslGesBPostfach", zeichenkette(12), postfachzeile("19")},
    {"AuslGesBPostfachPLZ", zeichenkette(12), ortszeile("19")},
    {"AuslGesBPostfachOrt", zeichenkette(72), ortszeile("19")},
    {"AuslGesBPostfachStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/SitzAuslGesB"},
    {"SitzAuslGesBCOGeberName", zeichenkette(25)},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/SitzAuslGesB/AuslAdr"},
    {"SitzAuslGesBStrasse", zeichenkette(72), strassenzeile("22")},
    {"SitzAuslGesBHausnummer", fuenfstelligeHausnummer, strassenzeile("22")},
    {"SitzAuslGesBHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"SitzAuslGesBAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"SitzAuslGesBPLZ", zeichenkette(12), ortszeile("22")},
    {"SitzAuslGesBOrt", zeichenkette(72), ortszeile("22")},
    {"SitzAuslGesBStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/SitzAuslGesB/AuslPostfAdr"},
    {"SitzAuslGesBPostfach", postfachAusZiffern, postfachzeile("19")},
    {"SitzAuslGesBPostfachPLZ", zeichenkette(12), ortszeile("19")},
    {"SitzAuslGesBPostfachOrt", zeichenkette(72), ortszeile("19")},
    {"SitzAuslGesBPostfachStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AuslGesBFirmennamen", beliebigOft},
    {"AuslGesBFirmenname", zeichenkette(72), {.benennt = true}},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/WeitereAngaben"},
    {"AuslGesBNominalKapital", kapital},
    {"AuslGesBWaehrung", waehrung},
    {"AuslGesBGruendungDatum", tagesdatum},
    {"AuslGesBFirmenzweck", firmenzweck},
    {"AuslGesBInlandsFA", bundesfinanzamtsnummer},
    {"AuslGesBStNrEinkommensteuer", steuernummer},
    {"AuslGesBStNrFeststellung", steuernummer},
    {"AuslGesBStNrKoepererschaftsteuer", steuernummer},
    {"AuslGesBAuslIdNrStNr", zeichenkette(72)},
    {"AusGesBFirmenzweckSonstiges", zeichenkette(200)},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte", beliebigOft},
    {"Beteiligungsart", beteiligungsart},
    {"BeteiligterIstMeldender", jaNein},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben"},
    {"BeteiligteArtPerson", artPerson},
    {"BeteiligteName", zeichenkette(72), {.benennt = true}},
    {"BeteiligteVorname", zeichenkette(72)},
    {"BeteiligteTitel", zeichenkette(30)},
    {"BeteiligteRechtsform", rechtsform},
    {"BeteiligteSonstigeRechtsform", zeichenkette(72)},
    {"BeteiligteArtAdresse", artAdresse},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben/StrAdr"},
    {"BeteiligteStrasse", zeichenkette(72), strassenzeile("15")},
    {"BeteiligteHausnummer", hausnummerMitKommastellen, strassenzeile("16")},
    {"BeteiligteHausnummerzusatz", zeichenkette(20), strassenzeile("16")},
    {"BeteiligteAdresszusatz", zeichenkette(46), zusatzzeile("16")},
    {"BeteiligtePLZ", deutschePostleitzahl, ortszeile("17")},
    {"BeteiligteOrt", zeichenkette(72), ortszeile("17")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben/PostfAdr"},
    {"BeteiligtePostfach", postfach, postfachzeile("19")},
    {"BeteiligtePostfachPLZ", deutschePostleitzahl, ortszeile("19")},
    {"BeteiligtePostfachOrt", zeichenkette(72), ortszeile("19")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben/AuslAdr"},
    {"AuslBeteiligteStrasse", zeichenkette(72), strassenzeile("22")},
    {"AuslBeteiligteHausnummer", hausnummerAuchNull, strassenzeile("22")},
    {"AuslBeteiligteHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"AuslBeteiligteAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"AuslBeteiligtePLZ", zeichenkette(12), ortszeile("22")},
    {"AuslBeteiligteOrt", zeichenkette(72), ortszeile("22")},
    {"AuslBeteiligteStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/WeitereAngaben"},
    {"BeteiligteKapitalAnteil", prozent},
    {"BeteiligteBeteiligungSeit", tagesdatum},
    {"BeteiligungGeaendert", ja},
    {"BeteiligungAufgegeben", ja},
    {"BeteiligungVeraeussert", ja},
    {"BeteiligungDatum", tagesdatum},
    {"BeteiligteInlandsFA", bundesfinanzamtsnummer},
    {"BeteiligteIdNr", identifikationsnummer},
    {"BeteiligteStNrEinkommensteuer", steuernummer},
    {"BeteiligteStNrFeststellung", steuernummer},
    {"BeteiligteStNrKoepererschaftsteuer", steuernummer},
    {"BeteiligteAuslIdNrStNr", zeichenkette(72)},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft", beliebigOft},
    {"ArtDrittstaatGesellschaft", artDrittstaatGesellschaft},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben"},
    {"DrittstaatGesRechtsform", rechtsform},
    {"DrittstaatGesSonstigeRechtsform", zeichenkette(72)},
    {"DrittstaatGesArtAdresse", artDrittstaatAdresse},
    {"DrittstaatGesCOGeberName", zeichenkette(72)},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/DrittstaatGesFirmennamen", beliebigOft},
    {"DrittstaatGesFirmenname", zeichenkette(72), {.benennt = true}},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/Adresse"},
    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/Adresse/AuslAdr"},
    {"DrittstaatGesStrasse", zeichenkette(72), strassenzeile("22")},
    {"DrittstaatGesHausnummer", fuenfstelligeHausnummer, strassenzeile("22")},
    {"DrittstaatGesHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"DrittstaatGesAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"DrittstaatGesPLZ", zeichenkette(12), ortszeile("22")},
    {"DrittstaatGesOrt", zeichenkette(72), ortszeile("22")},
    {"DrittstaatGesStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/Adresse/PostfAdr"},
    {"DrittstaatGesPostfach", zeichenkette(12), postfachzeile("19")},
    {"DrittstaatGesPostfachPLZ", zeichenkette(12), ortszeile("19")},
    {"DrittstaatGesPostfachOrt", zeichenkette(72), ortszeile("19")},
    {"DrittstaatGesPostfachStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/SitzAuslGesB"},
    {"SitzAuslGesBCOGeberName", zeichenkette(72)},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/SitzAuslGesB/AuslAdr"},
    {"SitzDrittstaatGesStaatStrasse", zeichenkette(72), strassenzeile("22")},
    {"SitzDrittstaatGesStaatHausnummer", fuenfstelligeHausnummer, strassenzeile("22")},
    {"SitzDrittstaatGesStaatHausnummerzusatz", zeichenkette(20), strassenzeile("22")},
    {"SitzDrittstaatGesStaatAdresszusatz", zeichenkette(46), zusatzzeile("22")},
    {"SitzDrittstaatGesStaatPLZ", zeichenkette(12), ortszeile("22")},
    {"SitzDrittstaatGesStaatOrt", zeichenkette(72), ortszeile("22")},
    {"SitzDrittstaatGesStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben/SitzAuslGesB/PostfAdr"},
    {"SitzDrittstaatGesStaatPostfach", zeichenkette(12), postfachzeile("19")},
    {"SitzDrittstaatGesStaatPostfachPLZ", zeichenkette(12), ortszeile("19")},
    {"SitzDrittstaatGesStaatPostfachOrt", zeichenkette(72), ortszeile("19")},
    {"SitzDrittstaatGesPostfachStaat", staat, staatszeile("22")},

    {"/BZSt2/Mitteilungen/DrittstaatGesellschaft/WeitereAngaben"},
    {"DrittstaatGesGruendungDatum", tagesdatum},
    {"DrittstaatGesFirmenzweck", firmenzweck},
    {"DrittstaatGesInlandsFA", bundesfinanzamtsnummer},
    {"DrittstaatGesArtIdNrStNr", artIdNrStNr},
    {"DrittstaatGesIdNrStNr", zeichenkette(72)},
    {"BeteiligungAnDrittstaatGes", jaNein},
    {"AnteilAnDrittstaatGes", prozent},
    {"AnteilAnDrittstaatGesSeit", tagesdatum},
    {"DrittstaatGesFirmenzweckSonstiges", zeichenkette(200)},

    {"/BZSt2/Mitwirkung"},
    {"MitSteuerberater", ja, {.vordruckzeile = "30"}},
    {"Name", zeichenkette(72), {.vordruckzeile = "30"}},
    {"Vorname", zeichenkette(72), {.vordruckzeile = "30"}},
    {"Anschrift", zeichenkette(72), strassenzeile("30")},
    {"Wohnort", zeichenkette(72), ortszeile("30")},
    {"TelefonNr", zeichenkette(55), {.vordruckzeile = "30"}},
    {"BearbeiterKz", zeichenkette(55), {.vordruckzeile = "30"}},
    {"MandantNr", zeichenkette(60), {.vordruckzeile = "30"}},
    {"ZusAngaben", zeichenkette(72), {.vordruckzeile = "30"}},
    {"MandantNrDatenabholung", zeichenkette(60), {.vordruckzeile = "30"}},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

}  // namespace

// BZSt2 has this one version, so no row of aufbau needs .ab or .bis; a second version sharing the
// table would have to add them where the two differ. The table itself is local to this file and is
// reached from outside through this object. Designated initializers must keep the order in which
// the members are declared, so new entries cannot be put just anywhere. Attachment version and
// namespace have to be changed together.
const rulebook::Datenartversion version24{.descriptor = {.datenart = "BZSt2",
                                                         .appVersion = "24",
                                                         .version = "1.9",
                                                         .rootElementName = "BZSt2",
                                                         .dvlNamespace = ZOLT_NAMENSRAUM(
                                                             "/ostral/ostralnachricht/bzst2/v24"),
                                                         .anhaengeVersion = "3",
                                                         .anhaengeNamespace = namensraum::kAnhaenge3},
                                          .aufbau = aufbau,
                                          .zeichen = erlaubteZeichen,
                                          .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::bzst2
