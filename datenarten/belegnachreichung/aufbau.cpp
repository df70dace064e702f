// What a Belegnachreichung holds: whose receipts are handed in, for which year and taxes, and the receipts.
#include "datenarten/belegnachreichung/belegnachreichung.h"
#include "datenarten/belegnachreichung/regeln.h"
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/gruppen.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/gemeinsam/zeitraeume.h"
#include "rules/base/namespaces.h"

namespace ostralrules_54_0::datenarten::belegnachreichung {
namespace {

using rulebook::Zeile;

// Both lengths are pinned to four, so 2023 fits and 23 is too short. Zero is allowed at this level
// because the record judges the form alone; which years are accepted is decided by the rule
// Unterstuetzte_Belegjahre in regeln.cpp.
constexpr FormatRecord jahr =
    ZahlFormatRecord{.nullErlaubt = true, .formatLaenge = {4, 4}, .feldLaenge = {4, 4}};

// The maximum goes into both lengths so that they cannot drift apart, and the minimum of one means
// that hoechstens must be at least 1. Line breaks are allowed because the result is used for the
// free text of the receipts, with 1000 characters up to version 23 and 15000 from version 24.
constexpr FormatRecord text(std::int32_t hoechstens) {
  return StringFormatRecord{.formatLaenge = {1, hoechstens},
                            .feldLaenge = {1, hoechstens},
                            .zeilenumbruchErlaubt = true};
}

// Used up to version 23. These entries have no third string, so a rule that reads the column
// Gruppe cannot work on them; belege() in regeln.cpp therefore returns before such rules when the
// version is below 24.
constexpr EnumerationWert steuerarten23[] = {
    {"2160", "E-Bilanz"},
    {"0030", "Einkommensteuererklärung"},
    {"2150", "Einnahmenüberschussrechnung"},
    {"1810", "Erklärung zur gesonderten Feststellung der Einkünfte"},
    {"1811", "Erklärung zur gesonderten und einheitlichen Feststellung der Einkünfte"},
    {"1840", "Gewerbesteuererklärung"},
    {"0610", "Körperschaftsteuererklärung"},
    {"0200", "Umsatzsteuerjahreserklärung"},
    {"2190", "Grundsteuererklärung/Erklärung zur Feststellung des Grundsteuerwerts"},
    {"2180", "Gewinnermittlung nach § 13a EStG"},
    {"1380", "OSS/IOSS"},
};

// Used from version 24. The third string holds the columns that the Steuerart row names as
// Gruppe|Jahr_Pflicht|Zeitraum_Pflicht, in that order: "Anmeldung|ja|ja" for 0010 gives Gruppe =
// Anmeldung and ja for both others. The rules compare the group by its exact spelling. Keys are
// strings, so "200" and "0200" are two different taxes, and padding the first with a zero would
// make them collide.
constexpr EnumerationWert steuerarten24[] = {
    {"0011", "Antrag auf Lohnsteuer-Ermäßigung", "Sonstige|ja|nein"},
    {"2160", "E-Bilanz", "Sonstige|ja|nein"},
    {"0030", "Einkommensteuererklärung", "Jahreserklärung|ja|nein"},
    {"2150", "Einnahmenüberschussrechnung", "Sonstige|ja|nein"},
    {"1810", "Erklärung zur gesonderten Feststellung der Einkünfte", "Jahreserklärung|ja|nein"},
    {"1811", "Erklärung zur gesonderten und einheitlichen Feststellung der Einkünfte",
     "Jahreserklärung|ja|nein"},
    {"1840", "Gewerbesteuererklärung", "Jahreserklärung|ja|nein"},
    {"2180", "Gewinnermittlung nach § 13a EStG", "Sonstige|ja|nein"},
    {"2190", "Grundsteuererklärung/Erklärung zur Feststellung des Grundsteuerwerts", "Sonstige|ja|nein"},
    {"1280", "Kapitalertragsteuer-Anmeldung", "Sonstige|ja|nein"},
    {"0610", "Körperschaftsteuererklärung", "Jahreserklärung|ja|nein"},
    {"0010", "Lohnsteuer-Anmeldung", "Anmeldung|ja|ja"},
    {"1380", "OSS/IOSS", "Sonstige|ja|nein"},
    {"200", "Umsatzsteuer-Voranmeldung", "Anmeldung|ja|ja"},
    {"0200", "Umsatzsteuerjahreserklärung", "Jahreserklärung|ja|nein"},
};

constexpr auto inland = inlandsadresse("Hausnummerzusatz");
constexpr auto ausland = auslandsadresse("Hausnummerzusatz");

// A row that starts with a slash opens a group by its full path, and the rows after it are fields
// of that group until the next such row, so moving a field past a path moves it to another group.
// One table serves both versions: .ab and .bis give the first and last version of a row. That is
// why Text and Steuerart appear twice, with ranges that must not overlap. The 8 after the path of
// Steuerarten limits how often that group may occur.
constexpr Zeile aufbau[] = {
    {"/Belegnachreichung"},
    {"/Belegnachreichung/Ordnungsbegriff"},
    {"Steuernummer", steuernummer, {.steuernummer = true}},
    {"Aktenzeichen", aktenzeichen},

    {"/Belegnachreichung/Persoenliche_Daten"},
    {"/Belegnachreichung/Persoenliche_Daten/Person_A"},
    {"SteuerpflichtigerTyp", auswahl(personentypen)},
    {"Bezeichnung", zeichenkette(50)},
    {"Titel", zeichenkette(30)},
    {"Vorname", zeichenkette(72)},
    {"Namensvorsatz", zeichenkette(25)},
    {"Name", zeichenkette(72)},
    {"Namenszusatz", zeichenkette(60)},
    {"Identifikationsnummer", identifikationsnummer},
    {"Geburtsdatum", tagesdatum},

    {"/Belegnachreichung/Persoenliche_Daten/Person_B", namensangaben},
    {"Identifikationsnummer", identifikationsnummer},
    {"Geburtsdatum", tagesdatum},

    {"/Belegnachreichung/Abweichender_Absender", namensangaben},
    {"/Belegnachreichung/Abweichender_Absender/Strassenadresse_Inland", inland},
    {"/Belegnachreichung/Abweichender_Absender/Postfachadresse_Inland", postfAdrInl},
    {"/Belegnachreichung/Abweichender_Absender/Grosskundenadresse_Inland", gkAdrInl},
    {"/Belegnachreichung/Abweichender_Absender/Strassenadresse_Ausland", ausland},
    {"/Belegnachreichung/Abweichender_Absender/Kontakt"},
    {"Email", email(128)},
    {"Telefon", telefonnummer()},

    {"/Belegnachreichung/Belege"},
    {"Jahr", jahr, {.sonderdruck = "JJJJ"}},
    {"Zeitraum", auswahl(zeitraeume, ungueltigerZeitraum), {.ab = 24}},
    {"Text", text(1000), {.bis = 23}},
    {"Text", text(15000), {.ab = 24}},

    {"/Belegnachreichung/Belege/Steuerarten", 8},
    {"Steuerart", auswahl(steuerarten23), {.bis = 23}},
    {"Steuerart", auswahl(steuerarten24, ungueltigerWert, "Gruppe|Jahr_Pflicht|Zeitraum_Pflicht"), {.ab = 24}},

    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", anhaengeJeNachricht, anhang},
};

// Takes just the three values in which the versions differ. The attachment version and its
// namespace belong together and are fixed here for both, so a version with other attachments would
// need them as parameters.
constexpr DatenartDescriptor descriptor(const char* appVersion, const char* version,
                                        const char* dvlNamespace) {
  return {.datenart = "Belegnachreichung",
          .appVersion = appVersion,
          .version = version,
          .rootElementName = "Belegnachreichung",
          .rootGroupLevelAsRoot = true,
          .dvlNamespace = dvlNamespace,
          .anhaengeVersion = "3",
          .anhaengeNamespace = namensraum::kAnhaenge3};
}

}  // namespace

// A const object at namespace scope is local to its file unless an extern declaration comes first,
// so belegnachreichung.h must stay included above for other files to link to it.
const rulebook::Datenartversion
    version23{.descriptor =
                  descriptor("23", "1.0", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/belegnachreichung/v23")),
              .aufbau = aufbau,
              .zeichen = erlaubteZeichen,
              .regeln = regeln};

// Shares table, characters and rules with version23. What differs for users comes from .ab and
// .bis in aufbau and from w.version() in the rules, so a change to either affects both versions
// unless it is bound to one.
const rulebook::Datenartversion
    version24{.descriptor =
                  descriptor("24", "1.5", ZOLT_NAMENSRAUM("/ostral/ostralnachricht/belegnachreichung/v24")),
              .aufbau = aufbau,
              .zeichen = erlaubteZeichen,
              .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::belegnachreichung
