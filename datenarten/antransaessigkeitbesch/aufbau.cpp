// What an AntrAnsaessigkeitBesch holds: who applies, and the income for which relief is sought.
#include "datenarten/antransaessigkeitbesch/antransaessigkeitbesch.h"
#include "datenarten/antransaessigkeitbesch/regeln.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::antransaessigkeitbesch {
namespace {

using rulebook::Zeile;

// The first text is the key, the second what is shown for it. The rest of the table refers to
// neither, so a language can be added here alone.
constexpr EnumerationWert sprachen[] = {{"1", "1 - Englisch"},
                                        {"2", "2 - Russisch"},
                                        {"3", "3 - Französisch"},
                                        {"4", "4 - Italienisch"},
                                        {"5", "5 - Spanisch"}};
// A closed choice with a message of its own for keys that are not in the list.
constexpr FormatRecord sprache =
    auswahl(sprachen, "Die angegebene Sprache für die Ansässigkeitsbescheingung wird nicht unterstützt.");

// The order is not that of the keys: 2 comes first. The position in the list therefore says
// nothing about the key.
constexpr EnumerationWert anreden[] = {{"2", "Frau"}, {"1", "Herr"}, {"3", "Keine Anrede"}};
// No message is given here, in contrast to sprache and vermoegensart.
constexpr FormatRecord anrede = auswahl(anreden, {});
// The key 5 does not occur among the forms of address for people above, so the two lists cannot be
// confused although both are used for a field called AnredeId.
constexpr EnumerationWert firma[] = {{"5", "Firma"}};
// sWert repeats the only key in firma; the two have to be changed together.
constexpr FormatRecord firmenanrede = EnumerationFormatRecord{.werte = firma, .sWert = "5"};

// The keys are spelled with oe, only the shown texts have the umlaut. Comparisons have to use the
// key.
constexpr EnumerationWert vermoegensarten[] = {{"Betriebsvermoegen", "Betriebsvermögen"},
                                               {"Privatvermoegen", "Privatvermögen"}};
constexpr FormatRecord vermoegensart =
    auswahl(vermoegensarten,
            "Bei der Vermögensart kann nur Betriebsvermögen oder Privatvermögen angegeben werden.");

// Here one text is both key and display, so umlauts, spaces and the slash belong to the value.
constexpr EnumerationWert einkunftsarten[] = {{"Dividenden"},         {"Zinsen"},
                                              {"Lizenzgebühren"},     {"Vortragshonorare"},
                                              {"Inländisches Depot"}, {"Diverse / andere"}};
// Kinds of income outside the list are accepted as text, hence the generous maxLaenge;
// vermoegensart, in contrast, is closed.
constexpr FormatRecord einkunftsart =
    OffeneEnumerationFormatRecord{.werte = einkunftsarten, .maxLaenge = 99999};

// A path opens a group, and the fields up to the next path belong to it. AnredeId, W_IdNr and
// Firmenname occur in several groups, and their format and meaning depend on the place: in
// NatPers, AnredeId takes a form of address for people, elsewhere only the one for firms. Lines
// with strAdr or auslAdr take over a shared set of address fields; 5 and 99 limit the repetitions.
// steuername marks only the names of the applicant, in NatPers and NNatPers, and not those of the
// partnership or the debtor.
constexpr Zeile aufbau[] = {
    {"/AntrAnsaessigkeitBesch"},
    {"Vertragsstaat", auswahl(auslandsstaaten, ungueltigesLand)},
    {"Bundesfinanzamtsnummer", bundesfinanzamtsnummer},
    {"SpracheAnsaessigkeitsBes", sprache},

    {"/AntrAnsaessigkeitBesch/Person"},
    {"StNr", steuernummer, {.steuernummer = true}},
    {"/AntrAnsaessigkeitBesch/Person/Inlandsadresse", strAdr},

    {"/AntrAnsaessigkeitBesch/Person/WohnstaetteAusl"},
    {"AuslStaendigeWohnstaette", jaNein},
    {"MittelpunktInteressen", jaNein},
    {"/AntrAnsaessigkeitBesch/Person/WohnstaetteAusl/AdresseAuslStaendigeWohnstaette", 5, auslAdr},

    {"/AntrAnsaessigkeitBesch/Person/AngabenZuGesellschafterPersG"},
    {"AnsaessigkeitsBesAlsGesellschafterPersG", ja},
    {"W_IdNr", wirtschaftsIdNr},
    {"AnredeId", firmenanrede},
    {"Firmenname", zeichenkette(120)},
    {"/AntrAnsaessigkeitBesch/Person/AngabenZuGesellschafterPersG/AdressePersG"},
    {"/AntrAnsaessigkeitBesch/Person/AngabenZuGesellschafterPersG/AdressePersG/StrAdr", strAdr},
    {"/AntrAnsaessigkeitBesch/Person/AngabenZuGesellschafterPersG/AdressePersG/AuslAdr", auslAdr},

    {"/AntrAnsaessigkeitBesch/Person/NatPers"},
    {"IdNr", identifikationsnummer},
    {"AnredeId", anrede},
    {"Vorname", zeichenkette(72), {.steuername = true}},
    {"Name", zeichenkette(72), {.steuername = true}},
    {"Vorsatz", zeichenkette(25)},
    {"Zusatz", zeichenkette(60)},
    {"Titel", zeichenkette(30)},
    {"GebDat", tagesdatum},

    {"/AntrAnsaessigkeitBesch/Person/NNatPers"},
    {"W_IdNr", wirtschaftsIdNr},
    {"AnredeId", firmenanrede},
    {"Firmenname", zeichenkette(120), {.steuername = true}},
    {"/AntrAnsaessigkeitBesch/Person/NNatPers/AngabenZuOrtGeschaeftsleitung"},
    {"OrtGeschaeftsleitungInBRD", jaNein},

    {"/AntrAnsaessigkeitBesch/Einkuenfte"},
    {"/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung", 99},
    {"Vermoegensart", vermoegensart},
    {"Einkunftsart", einkunftsart, {.benennt = true}},
    {"Zuflusszeitpunkt", tagesdatum},
    {"Zuflussjahr", kalenderjahr},
    {"/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Schuldner"},
    {"Schuldner_Depot_Inland", ja},
    {"AnredeId", firmenanrede},
    {"Firmenname", zeichenkette(120)},
    {"/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Schuldner/Adresse", auslAdr},
    {"/AntrAnsaessigkeitBesch/Einkuenfte/Detailaufstellung/Depot"},
    {"Depotname", zeichenkette(1000)},
    {"Depotnummer", zeichenkette(256)},
};

}  // namespace

// Ties the table to the rules declared in this type's own regeln.h. The characters allowed are
// erlaubteZeichen, not the erweiterteZeichen that AntragUStVerguetung4a uses, so a text accepted
// there need not pass here. The header declares the constant extern, which gives it external
// linkage despite const.
const rulebook::Datenartversion
    version1{.descriptor = {.datenart = "AntrAnsaessigkeitBesch",
                            .appVersion = "1",
                            .version = "3.0",
                            .rootElementName = "AntrAnsaessigkeitBesch",
                            .dvlNamespace =
                                ZOLT_NAMENSRAUM("/ostral/ostralnachricht/antransaessigkeitbesch/v1"),
                            .anhaengeVersion = "1",
                            .anhaengeNamespace = namensraum::kAnhaenge1},
             .aufbau = aufbau,
             .zeichen = erlaubteZeichen,
             .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::antransaessigkeitbesch
