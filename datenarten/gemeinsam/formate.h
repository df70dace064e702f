// Formats that the forms of several Datenarten share.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "rules/base/meta_keys.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0::datenarten {

// $Feld$ is a placeholder for the field at fault, so that one text serves many fields.
inline constexpr std::string_view nurZiffern = "Das Feld '$Feld$' darf nur Ziffern enthalten.";
inline constexpr std::string_view ungueltigerWert = "Das Feld '$Feld$' enthält einen ungültigen Wert.";
inline constexpr std::string_view ungueltigesLand = "Das Feld '$Feld$' enthält kein gültiges Länderkürzel.";

// The limit goes into both lengths, while the lower bounds differ: zeichenkette(25) gives
// formatLaenge {-1, 25} and feldLaenge {1, 25}. muster and fehlertext are views, so pass literals
// or other constants that outlive the record.
constexpr FormatRecord zeichenkette(std::int32_t hoechstens, std::string_view muster = {},
                                    std::string_view fehlertext = {}) {
  return StringFormatRecord{.formatLaenge = {-1, hoechstens},
                            .feldLaenge = {1, hoechstens},
                            .muster = muster,
                            .fehlertext = fehlertext};
}

// A text that may have several lines.
constexpr FormatRecord mehrzeilig(std::int32_t hoechstens) {
  // The same lengths as zeichenkette, but with line breaks allowed and no pattern.
  return StringFormatRecord{.formatLaenge = {-1, hoechstens},
                            .feldLaenge = {1, hoechstens},
                            .zeilenumbruchErlaubt = true};
}

// A closed list of values; `kategorien` names the columns of its table.
constexpr FormatRecord auswahl(std::span<const EnumerationWert> werte,
                               std::string_view fehlertext = ungueltigerWert,
                               std::string_view kategorien = {}) {
  // werte is a view of the caller's array, not a copy. The tables passed to it here are constants
  // at namespace scope and so live as long as the records.
  return EnumerationFormatRecord{.werte = werte, .fehlertext = fehlertext, .kategorien = kategorien};
}

// These two expect digits. A form that writes "true" and "false" needs a record of its own, as
// RueckmeldungGewuenscht in anhaenge.h has.
inline constexpr FormatRecord ja = JaFormatRecord{.wertWahr = "1"};
inline constexpr FormatRecord jaNein = JaNeinFormatRecord{.wertWahr = "1", .wertFalsch = "2"};

inline constexpr FormatRecord tagesdatum =
    DatumFormatRecord{.datumsformat = "dd.MM.yyyy", .zusatzPruefung = true};

// A year checked as a date. vierstelligesJahr below takes a year as a plain number of exactly four
// digits instead, without a date format.
inline constexpr FormatRecord kalenderjahr =
    DatumFormatRecord{.datumsformat = "yyyy", .zusatzPruefung = true};

inline constexpr FormatRecord vierstelligesJahr =
    ZahlFormatRecord{.formatLaenge = {4, 4}, .feldLaenge = {4, 4}};

// Equal bounds fix the length: 13 digits here, of which bundesland() in bundeslaender.h reads the
// first two.
inline constexpr FormatRecord steuernummer =
    VordefiniertFormatRecord{.typ = feldtyp::Steuernummer, .feldLaenge = {13, 13}};
inline constexpr FormatRecord identifikationsnummer =
    VordefiniertFormatRecord{.typ = feldtyp::IDNr, .feldLaenge = {11, 11}};
inline constexpr FormatRecord wirtschaftsIdNr =
    VordefiniertFormatRecord{.typ = feldtyp::WirtschaftsIdentifikationsnummerU, .feldLaenge = {17, 17}};
inline constexpr FormatRecord bundesfinanzamtsnummer =
    VordefiniertFormatRecord{.typ = feldtyp::Bundesfinanzamtsnummer, .feldLaenge = {4, 4}};
inline constexpr FormatRecord iban = VordefiniertFormatRecord{.typ = feldtyp::IBAN, .feldLaenge = {5, 34}};

// The limit is left to the form: 128 for the answer on attachments, 999 in kontakt.
constexpr FormatRecord email(std::int32_t hoechstens) {
  return VordefiniertFormatRecord{.typ = feldtyp::EMail, .feldLaenge = {-1, hoechstens}};
}

// A text and not a number, so that a leading zero counts as one of the five characters: "01067"
// fits. The pattern lets "00123" through as well; deutschePostleitzahl does not.
inline constexpr FormatRecord postleitzahl = StringFormatRecord{.formatLaenge = {5, 5},
                                                                .feldLaenge = {5, 5},
                                                                .muster = "\\d{5}",
                                                                .fehlertext = nurZiffern};
// Takes the same five digits as postleitzahl, but has -1 as the lower bound of formatLaenge and a
// text that also tells the length.
inline constexpr FormatRecord fuenfstelligePostleitzahl =
    StringFormatRecord{.formatLaenge = {-1, 5},
                       .feldLaenge = {5, 5},
                       .muster = "\\d{5}",
                       .fehlertext =
                           "Das Feld '$Feld$' muss eine fünfstellige Zahl sein. Es sind nur die Ziffern (0-9) erlaubt."};
// One that may exist: none begins with 00.
inline constexpr FormatRecord deutschePostleitzahl =
    StringFormatRecord{.formatLaenge = {5, 5},
                       .feldLaenge = {5, 5},
                       .muster = "([0]{1}[1-9]{1}[0-9]{3})|([1-9]{1}[0-9]{4})",
                       .fehlertext =
                           "Das Feld '$Feld$' muss eine gültige fünfstellige deutsche Postleitzahl sein. Es sind nur die Ziffern (0-9) für die einzelnen Stellen der Postleitzahl erlaubt."};
// \D* refuses a digit anywhere in the name, so "Halle 4" fails.
inline constexpr FormatRecord deutscherOrt =
    zeichenkette(72, "\\D*", "Der inländische Ortsname darf keine Ziffern enthalten.");
// Digits only: "12a" fails, and the "a" belongs in the separate field for the addition. The
// variant with five digits below is a number record, without a pattern or a text of its own.
inline constexpr FormatRecord vierstelligeHausnummer = zeichenkette(4, "[0-9]+", nurZiffern);
inline constexpr FormatRecord fuenfstelligeHausnummer =
    ZahlFormatRecord{.formatLaenge = {-1, 5}, .feldLaenge = {1, 5}, .nummer = true};
inline constexpr FormatRecord postfach = zeichenkette(6, "[0-9]+", nurZiffern);

// The hyphen stands last in the brackets and so means itself. "+49/351-123" passes, while a blank,
// a comma or a dot fails.
inline constexpr FormatRecord telefon =
    zeichenkette(20, "[0-9+/-]+",
                 "Das Feld '$Feld$' darf nur Ziffern sowie die Zeichen '+', '-' und '/' enthalten.");
// As most forms have it. Their schemas write the characters as a range, so that ',' and '.' pass, too.
constexpr FormatRecord telefonnummer(std::string_view muster = "[0-9+-/]+") {
  // A form that passes its own muster still keeps the limit of 20 characters and this text.
  return zeichenkette(20, muster,
                      "Das Feld \"$Feld$\" darf nur Ziffern sowie die Zeichen \"+\", \"-\" und \"/\" enthalten.");
}

inline constexpr EnumerationWert anreden[] = {{"Herrn"}, {"Frau"}};
inline constexpr EnumerationWert anredenMitFirma[] = {{"Herrn"}, {"Frau"}, {"Firma"}};
// The text spells out the allowed values by hand. Whoever changes the table anreden must change
// it, too; the same goes for anredeMitFirma.
inline constexpr FormatRecord anrede =
    auswahl(anreden,
            "Bitte wählen Sie im Feld '$Feld$' einen zulässigen Wert aus. Es sind die Werte \"Frau und Herrn\" erlaubt.");
inline constexpr FormatRecord anredeMitFirma =
    auswahl(anredenMitFirma,
            "Bitte wählen Sie im Feld '$Feld$' einen zulässigen Wert aus. Es sind die Werte \"Herrn, Frau und Firma\" erlaubt.");

// Each entry pairs the value in the message with its wording in plain German. SteuerpflichtigerTyp
// in gruppen.h chooses from these.
inline constexpr EnumerationWert personentypen[] = {{"NatPerson", "natürliche Person"},
                                                    {"NichtNatPerson", "nicht natürliche Person"}};

}  // namespace ostralrules_54_0::datenarten
