/*
 * Ties the name of a predefined type to its verifier and to the key its errors are reported under,
 * and builds the field format on top. The constructor resolves the verifier once; validate and
 * convert then work through that reference, while the error key is looked up by name when an error
 * is reported. Validation turns a display form into the stored form first, where the settings ask
 * for it, and hands the stored form to the verifier.
 */
#include "rules/formats/predefined_format.h"

#include <algorithm>
#include <stdexcept>

#include "rules/base/meta_keys.h"
#include "rules/base/text.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/text_values.h"
#include "rules/verifiers/bank_numbers.h"
#include "rules/verifiers/email.h"
#include "rules/verifiers/error_keys.h"
#include "rules/verifiers/file_numbers.h"
#include "rules/verifiers/tax_number.h"
#include "rules/verifiers/vat_verifiers.h"

namespace ostralrules_54_0 {

namespace {

struct Feldtyp {
  std::string_view name;
  std::string_view errorKey;  // under which its errors are reported
  const IFeldtypVordefiniert& verifier;
};

template <typename Verifier>
const IFeldtypVordefiniert& the() {
  // One instance for each verifier type, built at the first call and kept until the program ends.
  // This is what lets Feldtyp and the formats hold plain references.
  static const Verifier verifier{};
  return verifier;
}

const Feldtyp& findFeldtyp(std::string_view name) {
  static const Feldtyp feldtypen[] = {
      {feldtyp::IDNr, errorkey::ungueltigeIDNummer, the<IdNrVerifier>()},
      {feldtyp::Steuernummer, errorkey::ungueltigeSteuernummer, the<SteuernummerVerifier>()},
      {feldtyp::Bundesfinanzamtsnummer, errorkey::ungueltigeBundesfinanzamtsnummer,
       the<BundesfinanzamtsnummerVerifier>()},
      {feldtyp::Laenderkuerzel, errorkey::ungueltigesLaenderkuerzel, the<LaenderkuerzelVerifier>()},
      {feldtyp::UStIdNr, errorkey::ungueltigeUStIDNr, the<UStIdNrVerifier>()},
      {feldtyp::Bundessteuernummer, errorkey::ungueltigeBundessteuernummer,
       the<BundessteuernummerVerifier>()},
      {feldtyp::EMail, errorkey::ungueltigeEmail, the<EMailVerifier>()},
      {feldtyp::IBAN, errorkey::ungueltigeIBAN, the<IBANVerifier>()},
      {feldtyp::BIC, errorkey::ungueltigeBIC, the<BICVerifier>()},
      {feldtyp::DATUM_MMJJ, errorkey::ungueltigesDatumMMJJ, the<DatumMMJJVerifier>()},
      {feldtyp::DATUM_TTMMJJ, errorkey::ungueltigesDatumTTMMJJ, the<DatumTTMMJJVerifier>()},
      {feldtyp::deutscheUStIdNr, errorkey::ungueltigeDeutscheUStIDNr, the<DeutscheUStIdNrVerifier>()},
      {feldtyp::EinheitswertAktenzeichen, errorkey::ungueltigesEinheitswertAktenzeichen, the<EWAzVerifier>()},
      {feldtyp::WirtschaftsIdentifikationsnummer, errorkey::ungueltigeWirtschaftsIdentifikationsnummer,
       the<WIdNrVerifier>()},
      {feldtyp::StrafAktenzeichen, errorkey::ungueltigesStrafAktenzeichen, the<StrafAzVerifier>()},
      {feldtyp::WirtschaftsIdentifikationsnummerU, errorkey::ungueltigeWirtschaftsIdentifikationsnummerU,
       the<WIdNrUVerifier>()},
      {feldtyp::IBANinternational, errorkey::ungueltigeIBANinternational, the<IBANinternationalVerifier>()},
  };
  // Compares the name exactly, upper and lower case included.
  const auto* found = std::ranges::find(feldtypen, name, &Feldtyp::name);
  if (found == std::end(feldtypen)) throw std::runtime_error("Ungueltiger Vordefinierter Typ");
  return *found;
}

}  // namespace

const IFeldtypVordefiniert& getFeldtypVordefiniert(std::string_view typ) { return findFeldtyp(typ).verifier; }

// An unknown type throws here, before a property is set, so no format exists without a verifier.
FormatDefinitionVordefiniert::FormatDefinitionVordefiniert(const VordefiniertFormatRecord& record)
    : record_(record), verifier_(getFeldtypVordefiniert(record.typ)) {
  setProperty(KEY_Feldtyp, std::string(record_.typ));
  // These are the record's limits. Only for EMail does validate enforce them itself.
  setProperty(KEY_MinLaenge, record_.feldLaenge.min);
  setProperty(KEY_MaxLaenge, record_.feldLaenge.max);
}

FormalCheckResult FormatDefinitionVordefiniert::validate(const FormalCheckContext& context,
                                                         const IMetaDataValidierung&) const {
  // Deferred, so that a valid value costs no second search through the types.
  const auto errorKey = [&] { return findFeldtyp(record_.typ).errorKey; };

  // Owns the converted text that `wert` views later. It must live outside the block below, or the
  // verifier would read a destroyed string.
  std::string konvertiert;
  std::string_view wert = context.wert;
  if (context.darstellung.isKonvertiereSteuernummer()) {
    // The verifier takes a tax number without its Land for a mistake of its caller, and throws.
    if (record_.typ == feldtyp::Steuernummer && wert.find('@') == std::string_view::npos)
      return context.reportError(errorKey(),
                                 lookupFieldtypeErrorText(errorKey(), FehlerId::steuernummerForm));
    // A refused conversion comes back as a message in `meldung`, not as a FehlerId, so it is
    // reported as it stands and the check is skipped.
    KonvertierungsErgebnis ergebnis = verifier_.convertFromDisplay(wert, context.steuernummern);
    if (!isNullText(ergebnis.meldung)) return context.reportError(errorKey(), ergebnis.meldung);
    // Assigned from right to left: `wert` ends up viewing `konvertiert`, not `ergebnis`, which
    // dies with this block.
    wert = konvertiert = std::move(ergebnis.wert);
  }

  if (const FehlerId fehler = verifier_.check(wert, context.steuernummern); fehler != FehlerId::keiner) {
    // A test ID number has a key of its own. The other errors share the key of the type.
    const std::string_view key = fehler == FehlerId::idNrTest ? errorkey::testIDNummer : errorKey();
    return context.reportError(key, lookupFieldtypeErrorText(key, fehler));
  }
  // All other types have a length of their own.
  if (record_.typ != feldtyp::EMail) return FormalCheckResult::valid;
  // Measures the value as entered, and only after the verifier has accepted it, so a malformed
  // address is reported as such even when it is also too long.
  return checkLaenge(context, context.wert, record_.feldLaenge);
}

std::string FormatDefinitionVordefiniert::convert(const std::string& wert,
                                                  const DarstellungsEinstellungen& darstellung,
                                                  bool toDisplayForm,
                                                  IDefdatenSteuernummer* steuernummern) const {
  // Without a value or without the setting the verifier is not called, and `steuernummern` is not
  // used.
  if (wert.empty() || !darstellung.isKonvertiereSteuernummer()) return wert;
  return toDisplayForm ? verifier_.convertToDisplay(wert, steuernummern).wert
                       : verifier_.convertFromDisplay(wert, steuernummern).wert;
}

std::weak_ordering FormatDefinitionVordefiniert::compareValues(const std::string& a,
                                                               const std::string& b) const {
  // "de12" and "DE12" are equivalent, for instance. The verifier has no part in the order.
  return compareIgnoringCase(a, b);
}

}  // namespace ostralrules_54_0
