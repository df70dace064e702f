// The formal errors that a value can have, and their German texts.
//
// Texts are templates: "<fieldName>" and the other names in angle brackets, "$Feld$" and "$Feld.Wert$" are
// filled by the check that reports the error. They are looked up in one catalogue per process, which the
// first look-up loads; a load that fails throws std::runtime_error and is tried again by the next look-up.
// Callable from any thread.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

// What the runtime itself finds wrong. Several may stand for one error key, since the text tells what the
// field wants: "Negativ" at the end marks the one for fields that admit negative values.
enum class RuntimeFormalErrorEnum : std::int32_t {
  keiner = 0,

  // Numbers
  zahlNichtGanz = 1,
  zahlNachkommastellen = 2,
  zahlNachkommastellenNegativ = 3,
  zahlNachkommastellenVonBis = 4,
  zahlKeineZahl = 5,
  stelligkeitZuLang = 6,
  zahlMitVorzeichen = 7,
  zahlMitPlusNegativ = 8,
  zahlHatDezimalTrenner = 9,
  zahlNullEnthaeltVorzeichen = 10,
  zahlZuvieleVorkommastellen = 11,
  zahlZuvieleVorkommastellenNegativ = 12,
  zahlZuvieleStellen = 13,
  zahlZuvieleStellenNegativ = 14,
  zahlIstNull = 15,
  zahlIstNullNegativ = 16,
  zahlHatFuehrendeNullen = 17,
  zahlZuKurz = 18,
  zahlZuLang = 19,
  zahlZuKlein = 20,
  zahlZuGross = 21,

  // Amounts without cents
  ohneCentFalscheForm = 22,
  ohneCentFalscheFormNegativ = 23,
  ohneCentMitVorzeichen = 24,
  ohneCentMitPlusNegativ = 25,
  ohneCentNullEnthaeltVorzeichen = 26,
  ohneCentZuvieleStellen = 27,
  ohneCentZuvieleStellenNegativ = 28,
  ohneCentHatFuehrendeNullen = 29,
  ohneCentZuKurz = 30,
  ohneCentZuLang = 31,
  ohneCentZuKlein = 32,
  ohneCentZuGross = 33,

  // Amounts with cents
  mitCentFalscheForm = 34,
  mitCentFalscheFormNegativ = 35,
  mitCentMitVorzeichen = 36,
  mitCentMitPlusNegativ = 37,
  mitCentNullEnthaeltVorzeichen = 38,
  mitCentZuvieleVorkommastellen = 39,
  mitCentZuvieleVorkommastellenNegativ = 40,
  mitCentHatFuehrendeNullen = 41,
  mitCentZuKurz = 42,
  mitCentZuLang = 43,
  mitCentZuKlein = 44,
  mitCentZuGross = 45,

  // Texts, yes and no
  stringZuKurz = 46,
  stringZuLang = 47,
  stringMitNewline = 48,
  feldJaNeinFalsch = 49,
  feldJaFalsch = 50,

  // Dates
  datumFalscheForm = 51,
  datumVor1583 = 52,
  datumVor1900 = 53,
  datumTagGibtEsNicht = 54,
  datumMonatGibtEsNicht = 55,
  datumKeinSchaltjahr = 56,
  datumMonat00StattMonat = 57,  // "00" where the month must be known; likewise the next nine
  datumMonat0StattMonat = 58,
  datumJahr0000StattJahr = 59,
  datumMonat00OhneTag00 = 60,
  datumMonat0 = 61,
  datumJahr0000OhneMonat00UndTag00 = 62,
  datumMonat0StattMonatOder00 = 63,
  datumTag0StattTagOder00 = 64,
  datumTag0Statt00 = 65,
  datumMonat0Statt00 = 66,

  // Ranges of dates
  datumBereichFalscheForm = 67,
  datumBereichEndeVorAnfang = 68,
  datumBereichVor1583 = 69,
  datumBereichVor1900 = 70,
  datumBereichAnfangTagGibtEsNicht = 71,
  datumBereichAnfangMonatGibtEsNicht = 72,
  datumBereichAnfangKeinSchaltjahr = 73,
  datumBereichEndeTagGibtEsNicht = 74,
  datumBereichEndeMonatGibtEsNicht = 75,
  datumBereichEndeKeinSchaltjahr = 76,

  // The address of a field, and its raw value
  zuKleineLfdNummer = 77,
  zuGrosseLfdNummer = 78,
  zuKleineZeile = 79,
  zuGrosseZeile = 80,
  zuKleinerUsb = 81,
  zuGrosserUsb = 82,
  keinUsbAngegeben = 83,
  usbAngegebenBeiMaxUsbNull = 84,
  feldLeer = 85,
  wertZuLang = 86,
  fuehrendesBlank = 87,
  nachfolgendesBlank = 88,
  feldUnbekannt = 89,
  zeichenNichtImZeichensatz = 90,
  falscheAnzahlIndices = 91,
  zuKleineKontextnummer = 92,
  zuGrosseKontextnummer = 93,

  // What a message must hold, or hold once
  mandatoryField = 94,
  uniqueIndex = 95,
  solitaryIndex = 96,

  enumerationFalscherWert = 97,
};

// What a verifier of a predefined field type objects to, in hundreds per type.
enum class FehlerId : std::int32_t {
  ERRORKEY_VERWENDET_KEINE_FEHLERIDS = -1,  // in the catalogue only: one text serves all ids of an error key
  keiner = 0,                               // the value is valid

  bicForm = 101,
  bicLand = 102,  // not among the countries that are supported

  finanzamtForm = 201,
  finanzamtUnbekannt = 202,

  bundessteuernummer = 301,
  datum = 401,
  email = 501,

  ibanForm = 601,
  ibanLand = 602,
  ibanFormDesLandes = 603,
  ibanPruefziffer = 604,

  idNrZeichen = 701,
  idNrWiederholung = 702,
  idNrLaenge = 703,
  idNrPruefziffer = 704,
  idNrTest = 705,  // right, but only for test cases

  laenderkuerzel = 801,

  ustIdNrForm = 901,
  ustIdNrLaengeDeutsch = 902,
  ustIdNrZuKurz = 903,
  ustIdNrZuLang = 904,
  ustIdNrUngueltig = 905,

  steuernummerForm = 1001,
  steuernummerFinanzamt = 1002,
  steuernummerBezirk = 1003,
  steuernummerMuster = 1004,  // a form that the Land never issues
  steuernummerPruefziffer = 1005,

  deutscheUStIdNrLaenge = 1101,
  deutscheUStIdNrForm = 1102,
  deutscheUStIdNrUngueltig = 1103,

  ewAzForm = 1601,
  ewAzFinanzamt = 1602,
  ewAzPruefziffer = 1603,
  ewAzKennziffer = 1606,

  wIdNrForm = 1701,
  wIdNrUngueltig = 1702,

  strafAzForm = 1801,
  strafAzPruefziffer = 1802,
  strafAzFinanzamt = 1803,

  wIdNrUForm = 1901,
  wIdNrUUngueltig = 1902,

  ibanInternationalForm = 2001,
  ibanInternationalFormDesLandes = 2002,
  ibanInternationalPruefziffer = 2003,
};

// Both answer the empty text for `keiner` and throw std::runtime_error for what the catalogue lacks.
std::string lookupFormalErrorText(RuntimeFormalErrorEnum error);
std::string lookupFieldtypeErrorText(std::string_view errorKey, FehlerId fehlerId);

// The same look-ups as an object without state.
class DefaultFehlerLookup {
 public:
  virtual ~DefaultFehlerLookup() = default;
  virtual std::string getFehlertext(std::string_view errorKey, FehlerId fehlerId) const;
  virtual std::string getFormalFehlertext(RuntimeFormalErrorEnum error) const;
};

// For messages that stand outside a finding: texts without the head "Feld ...:" that names the field.
class UtilFehlerLookup final : public DefaultFehlerLookup {
 public:
  std::string getFehlertext(std::string_view errorKey, FehlerId fehlerId) const override;
};

}  // namespace ostralrules_54_0
