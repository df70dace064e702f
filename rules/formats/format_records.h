// What a Datenart says of the values of its fields: one record per format, shared by all fields that have it.
//
// Records are written as constant data:
//
//   constexpr EnumerationWert anreden[] = {{"Herrn"}, {"Frau"}, {"Firma"}};
//   constexpr FormatRecord anrede = EnumerationFormatRecord{.werte = anreden};
//
// or put together when the model is built. A format copies its record, but not the texts and lists that the
// record points to: whoever makes those keeps them as long as the model lives.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <variant>

namespace ostralrules_54_0 {

struct Laengen {  // both ends included; -1: no limit
  std::int32_t min = -1;
  std::int32_t max = -1;
};

// `formatLaenge` is what the check enforces (texts: characters, numbers: bytes with sign and separator),
// `feldLaenge` what the field answers for KEY_MinLaenge and KEY_MaxLaenge.

struct ZahlFormatRecord {
  bool vorzeichenErlaubt = false;  // a minus sign; a plus sign never is
  bool nullErlaubt = false;
  bool fuehrendeNullenErlaubt = false;
  std::int32_t vorkommastellen = -1;  // at most; -1: no limit
  std::int32_t nachkommastellen = 0;  // exactly; -1: any number
  // When larger: from `nachkommastellen` to this; from 0 also means without separator.
  std::int32_t nachkommastellenBis = 0;
  Laengen formatLaenge = {};
  Laengen feldLaenge = {};
  bool geldbetrag = false;
  bool nummer = false;  // names something and counts nothing, as a house number: printed as 1234, not 1.234
  std::string_view minWert = {};  // decimal; empty: no limit
  std::string_view maxWert = {};
};

struct StringFormatRecord {
  Laengen formatLaenge = {};
  Laengen feldLaenge = {};
  std::string_view muster = {};      // regular expression for the whole value; empty: none
  std::string_view fehlertext = {};  // when the value does not match; empty: the catalogue's text
  bool zeilenumbruchErlaubt = false;
  bool ohneFormalpruefung = false;  // the value is neither checked nor converted
};

// Which parts of a date may be unknown, that is, given as zeros.
enum class ArtDerTeilbekanntheit : std::int32_t {
  Bekannt = 0,
  TagOptional = 1,    // 00.05.2023
  MonatOptional = 2,  // also 00.00.2023
  JahrOptional = 3,   // also 00.00.0000
};

struct DatumFormatRecord {
  std::string_view datumsformat;  // a date pattern (date_pattern.h)
  bool zusatzPruefung = false;    // refuses years before 1900
  ArtDerTeilbekanntheit teilbekanntheit = ArtDerTeilbekanntheit::Bekannt;
};

// Where a range over the turn of the year belongs when its dates name no year: 01.12-31.01.
enum class Jahresueberlauf : std::uint32_t {
  keiner = 0,  // no such range is valid
  endeImFolgejahr = 1,
  anfangImVorjahr = 2,
};

struct DatumBereichFormatRecord {
  std::string_view datumsformat;   // of both dates
  bool zusatzPruefung = false;     // refuses ranges that begin before 1900
  std::string_view trenner = "-";  // between the dates, one character
  Jahresueberlauf jahresueberlauf = Jahresueberlauf::keiner;
};

struct JaFormatRecord {
  std::string_view wertWahr;  // the only value; a "no" is an absent field
};

struct JaNeinFormatRecord {
  std::string_view wertWahr;
  std::string_view wertFalsch;
};

struct VordefiniertFormatRecord {
  std::string_view typ;     // one of feldtyp that has a verifier
  Laengen feldLaenge = {};  // enforced for e-mail addresses only
};

// A value of an enumeration, with the text that users see for it and its entries in the enumeration's
// columns, separated by "|".
struct EnumerationWert {
  std::string_view wert;
  std::string_view oberflaechenwert = {};  // empty: as it is stored
  std::string_view kategorien = {};
};

struct EnumerationFormatRecord {
  std::span<const EnumerationWert> werte;  // in the order in which values compare
  std::string_view fehlertext = {};        // for any other value; empty: the catalogue's text
  std::string_view kategorien = {};        // names of the columns, separated by "|"
  std::string_view sWert = {};             // KEY_SValue
  // Answers texts for users even when all of them equal the values.
  bool mitOberflaechenwerten = false;
};

// The values are proposals, any other is as good.
struct OffeneEnumerationFormatRecord {
  std::span<const EnumerationWert> werte = {};  // without texts for users and columns
  std::int32_t maxLaenge = -1;
};

// The values stand in a table of the Datenart (table_cache.h). A column named like the key column with
// "_Display" behind it holds the texts for users.
struct TabellenEnumerationFormatRecord {
  std::string_view tabelle;
  std::string_view schluesselspalte;
  std::string_view kategoriespalten = {};  // separated by "|"
  std::string_view fehlertext = {};
};

using FormatRecord =
    std::variant<ZahlFormatRecord, StringFormatRecord, DatumFormatRecord, DatumBereichFormatRecord,
                 JaFormatRecord, JaNeinFormatRecord, VordefiniertFormatRecord, EnumerationFormatRecord,
                 OffeneEnumerationFormatRecord, TabellenEnumerationFormatRecord>;

}  // namespace ostralrules_54_0
