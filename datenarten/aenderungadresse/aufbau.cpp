// What an AenderungAdresse holds: the notice of new addresses of a taxpayer.
#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungadresse/regeln.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/laender.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::aenderungadresse {
namespace {

using rulebook::Zeile;

// Used for addresses at home and abroad alike, so a change of the length, here 1 to 4, affects
// both.
constexpr FormatRecord hausnummer =
    ZahlFormatRecord{.formatLaenge = {-1, 4}, .feldLaenge = {1, 4}, .nummer = true};

// The columns tell who may have such an address, and in which forms it may be given.
constexpr EnumerationWert adresstypen[] = {
    {"Wohnsitz",
     "Wohnsitz (Wohnsitz einer natürlichen Person im Sinne des § 8 AO oder gewöhnlicher Aufenthalt im Sinne des § 9 AO)",
     "natuerliche_Person|Ja|Ja|Nein|Nein"},
    {"vom Wohnsitz abweichende Bekanntgabeadresse",
     "vom Wohnsitz abweichende Bekanntgabeadresse (vom Wohnsitz abweichender Postzustellungsort)",
     "natuerliche_Person|Ja|Ja|Ja|Ja"},
    {"Adresse des Betriebs", "Adresse des Betriebs (Ort der Betriebsstätte im Sinne des § 12 AO)",
     "natuerliche_Person|Ja|Ja|Nein|Nein"},
    {"Bekanntgabeadresse für Betriebssteuerergebnisse",
     "Bekanntgabeadresse für Betriebssteuerergebnisse (Adresse, an die die Betriebssteuerergebnisse übermittelt werden sollen)",
     "natuerliche_Person|Ja|Ja|Ja|Ja"},
    {"Ort der Geschäftsleitung/Sitz",
     "Ort der Geschäftsleitung/Sitz (Mittelpunkt der geschäftlichen Oberleitung im Sinne des § 10 AO oder der Sitz einer nichtnatürlichen Person im Sinne der §§ 11, 12 AO)",
     "nicht_natuerliche_Person|Ja|Ja|Ja|Ja"},
};
// The last argument names the columns of the third text in each entry, separated by "|". Both need
// the same number of parts in the same order. "Wohnsitz" has natuerliche_Person|Ja|Ja|Nein|Nein: a
// natural person may give a street address at home or abroad, but neither a Postfachadresse nor a
// Grosskundenadresse. The four forms bear the names of the groups under Neue_Adresse.
constexpr FormatRecord adresstyp =
    auswahl(adresstypen, ungueltigerWert,
            "Personentyp|Strassenadresse_Inland|Strassenadresse_Ausland|Postfachadresse_Inland|Grosskundenadresse_Inland");

// The two persons differ in the list for their Anrede: only Person_A gets anredeMitFirma.
constexpr auto personA = person(anredeMitFirma);
constexpr auto personB = person(anrede);
// Stands in the layout twice, under Abweichender_Absender and under Neue_Adresse, as does ausland.
// A change made here therefore applies to the sender and to the new address.
constexpr auto inland = strassenadresseInland(hausnummer);
constexpr auto ausland = strassenadresseAusland(hausnummer, auswahl(laender, ungueltigesLand));

// Each path opens a group, and a parent stands before its children. The fields of a group come
// either as a ready set, like personA, or as the rows with plain names that follow it, so
// Steuernummer belongs to Ordnungsbegriff and Adresstyp to Neue_Adresse. Moving such a row under
// another path moves the field. The 4 lets Neue_Adressen occur up to four times; Neue_Adresse has
// no number, so several addresses mean several Neue_Adressen.
constexpr Zeile aufbau[] = {
    {"/AenderungAdresse"},
    {"/AenderungAdresse/Ordnungsbegriff"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},

    {"/AenderungAdresse/Persoenliche_Daten"},
    {"/AenderungAdresse/Persoenliche_Daten/Person_A", personA},
    {"/AenderungAdresse/Persoenliche_Daten/Person_B", personB},
    {"/AenderungAdresse/Abweichender_Absender", namensangaben},
    {"/AenderungAdresse/Abweichender_Absender/Strassenadresse_Inland", inland},
    {"/AenderungAdresse/Abweichender_Absender/Strassenadresse_Ausland", ausland},
    {"/AenderungAdresse/Abweichender_Absender/Postfachadresse_Inland", postfachadresseInland},
    {"/AenderungAdresse/Abweichender_Absender/Grosskundenadresse_Inland", grosskundenadresseInland},
    {"/AenderungAdresse/Abweichender_Absender/Kontakt", kontakt},

    {"/AenderungAdresse/Neue_Adressen", 4},
    {"/AenderungAdresse/Neue_Adressen/Neue_Adresse"},
    {"Adresstyp", adresstyp},

    {"/AenderungAdresse/Neue_Adressen/Neue_Adresse/Strassenadresse_Inland", inland},
    {"/AenderungAdresse/Neue_Adressen/Neue_Adresse/Strassenadresse_Ausland", ausland},
    {"/AenderungAdresse/Neue_Adressen/Neue_Adresse/Postfachadresse_Inland", postfachadresseInland},
    {"/AenderungAdresse/Neue_Adressen/Neue_Adresse/Grosskundenadresse_Inland", grosskundenadresseInland},
};

}  // namespace

// Joins layout, permitted characters and rules into what the validator in the header is made from.
// The header has to be included here: its extern declaration gives this const object external
// linkage, without which other files could not link to it. Version 2.0 appears in several
// spellings, as "20", "2.0" and v20 in the namespace, and they have to agree. The designated
// members must keep the order in which their types declare them.
const rulebook::Datenartversion version20{.descriptor = {.datenart = "AenderungAdresse",
                                                         .appVersion = "20",
                                                         .version = "2.0",
                                                         .rootElementName = "AenderungAdresse",
                                                         .rootGroupLevelAsRoot = true,
                                                         .dvlNamespace = ZOLT_NAMENSRAUM(
                                                             "/ostral/ostralnachricht/aenderungadresse/v20"),
                                                         .anhaengeVersion = "1",
                                                         .anhaengeNamespace = namensraum::kAnhaenge1},
                                          .aufbau = aufbau,
                                          .zeichen = erlaubteZeichen,
                                          .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::aenderungadresse
