// Error keys of formal findings, each named as its text.
#pragma once

#include <string_view>

namespace ostralrules_54_0 {

namespace errorkey {

// Any field: the checks of its address and its raw value.
inline constexpr std::string_view falscheAnzahlIndices = "falscheAnzahlIndices";
// lookupFieldtypeErrorText searches the catalogue by the text of the key, not by the name of the
// constant. A key whose text differs from the catalogue by one letter finds no entry, and the
// look-up throws std::runtime_error unless the id is FehlerId::keiner.
inline constexpr std::string_view feldLeer = "feldLeer";
// The views point at string literals, which live as long as the program, so a finding may keep
// such a view without copying its text.
inline constexpr std::string_view feldUnbekannt = "feldUnbekannt";
inline constexpr std::string_view fuehrendesBlank = "fuehrendesBlank";
inline constexpr std::string_view keinUsbAngegeben = "keinUsbAngegeben";
inline constexpr std::string_view zuGrosseKontextnummer = "zuGrosseKontextnummer";
inline constexpr std::string_view zuKleineKontextnummer = "zuKleineKontextnummer";
inline constexpr std::string_view zuGrosseLfdNummer = "zuGrosseLfdNummer";
inline constexpr std::string_view zuKleineLfdNummer = "zuKleineLfdNummer";
inline constexpr std::string_view nachfolgendesBlank = "nachfolgendesBlank";
inline constexpr std::string_view usbAngegebenBeiMaxUsbNull = "usbAngegebenBeiMaxUsbNull";
inline constexpr std::string_view zuGrosserUsb = "zuGrosserUsb";
inline constexpr std::string_view zuKleinerUsb = "zuKleinerUsb";
inline constexpr std::string_view wertZuLang = "wertZuLang";
inline constexpr std::string_view zuGrosseZeile = "zuGrosseZeile";
inline constexpr std::string_view zuKleineZeile = "zuKleineZeile";
// The only key here that begins with a capital letter. The enumerator in RuntimeFormalErrorEnum is
// written zeichenNichtImZeichensatz, so neither spelling can be made from the other by copying,
// and a comparison of the two texts fails.
inline constexpr std::string_view ZeichenNichtImZeichensatz = "ZeichenNichtImZeichensatz";

// Fields and groups that a message must hold, or hold once.
inline constexpr std::string_view uniqueIndex = "uniqueIndex";
inline constexpr std::string_view mandatoryField = "mandatoryField";

// Numbers and amounts.
inline constexpr std::string_view zahlNullEnthaeltVorzeichen = "zahlNullEnthaeltVorzeichen";
// RuntimeFormalErrorEnum has no enumerator of this name, only forms such as zahlMitPlusNegativ and
// ohneCentMitPlusNegativ. A key is therefore not the name of an enumerator in general, and the two
// must be mapped explicitly.
inline constexpr std::string_view zahlMitPlus = "zahlMitPlus";
inline constexpr std::string_view zahlMitVorzeichen = "zahlMitVorzeichen";
// The enumeration splits this subject into zahlNachkommastellen, zahlNachkommastellenNegativ and
// zahlNachkommastellenVonBis, because the text has to tell what the field admits. The key carries
// no such detail.
inline constexpr std::string_view zahlFalscheAnzahlNachkommastellen = "zahlFalscheAnzahlNachkommastellen";
inline constexpr std::string_view zahlHatDezimalTrenner = "zahlHatDezimalTrenner";
inline constexpr std::string_view zahlHatFuehrendeNullen = "zahlHatFuehrendeNullen";
inline constexpr std::string_view zahlIstNull = "zahlIstNull";
inline constexpr std::string_view zahlHatUngueltigeZeichen = "zahlHatUngueltigeZeichen";
inline constexpr std::string_view zahlOhneDezimalTrenner = "zahlOhneDezimalTrenner";
inline constexpr std::string_view zahlZuvieleVorkommastellen = "zahlZuvieleVorkommastellen";
inline constexpr std::string_view zahlZuGross = "zahlZuGross";
inline constexpr std::string_view zahlZuKlein = "zahlZuKlein";
inline constexpr std::string_view zahlZuKurz = "zahlZuKurz";
inline constexpr std::string_view zahlZuLang = "zahlZuLang";
inline constexpr std::string_view stelligkeitZuLang = "stelligkeitZuLang";

// Texts and enumerations.
inline constexpr std::string_view stringFalschesMuster = "stringFalschesMuster";
inline constexpr std::string_view stringMitNewline = "stringMitNewline";
inline constexpr std::string_view stringZuKurz = "stringZuKurz";
inline constexpr std::string_view stringZuLang = "stringZuLang";

// Yes and no.
inline constexpr std::string_view feldJaFalsch = "feldJaFalsch";
inline constexpr std::string_view feldJaNeinFalsch = "feldJaNeinFalsch";

// Dates and ranges of dates.
inline constexpr std::string_view datumFalsch = "datumFalsch";
inline constexpr std::string_view datumFormatFalsch = "datumFormatFalsch";
inline constexpr std::string_view datumBereichDatumFalsch = "datumBereichDatumFalsch";
inline constexpr std::string_view datumBereichNichtGueltig = "datumBereichNichtGueltig";
inline constexpr std::string_view datumBereichTrennerFehlt = "datumBereichTrennerFehlt";
inline constexpr std::string_view datumBereichFormatFalsch = "datumBereichFormatFalsch";

// Predefined field types. testIDNummer marks a value that only test cases may hold.
inline constexpr std::string_view testIDNummer = "testIDNummer";
inline constexpr std::string_view ungueltigesDatumMMJJ = "ungueltigesDatumMMJJ";
// FehlerId has a single id that speaks of a date, datum (401), so the key has to tell this type
// from the one with month and year only.
inline constexpr std::string_view ungueltigesDatumTTMMJJ = "ungueltigesDatumTTMMJJ";
// Goes with the ids 1601, 1602, 1603 and 1606. The conversions of EWAzVerifier look up its text
// with ewAzForm alone, whatever made the conversion fail.
inline constexpr std::string_view ungueltigesEinheitswertAktenzeichen = "ungueltigesEinheitswertAktenzeichen";
inline constexpr std::string_view ungueltigesLaenderkuerzel = "ungueltigesLaenderkuerzel";
// Goes with the ids 1801 to 1803, which StrafAzVerifier::check answers.
inline constexpr std::string_view ungueltigesStrafAktenzeichen = "ungueltigesStrafAktenzeichen";
inline constexpr std::string_view ungueltigeBIC = "ungueltigeBIC";
inline constexpr std::string_view ungueltigeBundesfinanzamtsnummer = "ungueltigeBundesfinanzamtsnummer";
// BundessteuernummerVerifier folds each failure into the one id 301, so this key needs no text per
// cause.
inline constexpr std::string_view ungueltigeBundessteuernummer = "ungueltigeBundessteuernummer";
inline constexpr std::string_view ungueltigeDeutscheUStIDNr = "ungueltigeDeutscheUStIDNr";
inline constexpr std::string_view ungueltigeEmail = "ungueltigeEmail";
inline constexpr std::string_view ungueltigeIBAN = "ungueltigeIBAN";
// Begins with the whole text of the key before it. Keys must be compared in full, since a test for
// the beginning would take this one for ungueltigeIBAN. The ids differ as well: 601 to 604 there,
// 2001 to 2003 here.
inline constexpr std::string_view ungueltigeIBANinternational = "ungueltigeIBANinternational";
inline constexpr std::string_view ungueltigeIDNummer = "ungueltigeIDNummer";
// Goes with the ids 1001 to 1005. SteuernummerVerifier::convertFromDisplay uses it with
// steuernummerForm only.
inline constexpr std::string_view ungueltigeSteuernummer = "ungueltigeSteuernummer";
inline constexpr std::string_view ungueltigeUStIDNr = "ungueltigeUStIDNr";
inline constexpr std::string_view ungueltigeWirtschaftsIdentifikationsnummer =
    "ungueltigeWirtschaftsIdentifikationsnummer";
// Differs from the key before it by the last letter alone, and has its own ids, 1901 and 1902
// instead of 1701 and 1702.
inline constexpr std::string_view ungueltigeWirtschaftsIdentifikationsnummerU =
    "ungueltigeWirtschaftsIdentifikationsnummerU";

// Known to readers of findings; no check reports them.
inline constexpr std::string_view datumBereichAnfangVor1960 = "datumBereichAnfangVor1960";
inline constexpr std::string_view datumBereichEndeNachVZPlusEins = "datumBereichEndeNachVZPlusEins";
// The same name exists in RuntimeFormalErrorEnum as 68. That enumerator reaches its text without
// this key.
inline constexpr std::string_view datumBereichEndeVorAnfang = "datumBereichEndeVorAnfang";
inline constexpr std::string_view datumBereichUmfasstMehrAlsEinJahr = "datumBereichUmfasstMehrAlsEinJahr";
inline constexpr std::string_view solitaryIndex = "solitaryIndex";
inline constexpr std::string_view pflichtFeldNichtVorhanden = "pflichtFeldNichtVorhanden";
inline constexpr std::string_view pflichtFeldPruefung = "pflichtFeldPruefung";
inline constexpr std::string_view wertNurLeerzeichen = "wertNurLeerzeichen";

}  // namespace errorkey

// The rule name under which every formal finding is reported.
inline constexpr std::string_view kFormalePruefung = "formalePruefung";

}  // namespace ostralrules_54_0
