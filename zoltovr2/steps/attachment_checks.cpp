/*
 * Checks a block's attachments: the version of their format against the one allowed, and the
 * public key meant for the answer through a checker that the host creates. The key goes from the
 * payload value through the Base64 decoding to that checker, whose code is the answer of the step.
 * A block that names no version, or has no key, passes. Reasons for a refusal go to the log, with
 * the path of the element or the version in question.
 */
#include "zoltovr2/steps/attachment_checks.h"

#include <exception>
#include <stdexcept>

#include "host/zoltapi/factories.h"
#include "util/base64.h"
#include "util/text.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

std::string decodeKey(const std::string& text) {
  std::string key;
  // Blanks around the text must go first, as XML may put line breaks there. The exception does not
  // leave the step: checkSchluessel() catches it and puts its text into the log.
  if (!util::base64DecodeAppend(util::trimCharacterSet(text), key))
    throw std::runtime_error("Invalid source, character outside the alphabet");
  return key;
}

std::int32_t checkSchluessel(const std::string& wert, const std::string& pfad,
                             const plugin2::iface::IHostHandle* host) {
  const auto checker = plugin2::iface::create<plugin2::iface::IPublicKeyChecker>(host);
  // Without a checker nothing is known about the key, so the answer is an internal error and not
  // the code for an invalid key.
  if (!checker)
    return fail(
        util::ZOLT_GLOBAL_INTERNER_FEHLER,
        "Das Element " + pfad + " kann mit der vorliegenden Version des Zolt-Kerns nicht geprueft werden");
  try {
    // Decoding stands inside the try block because decodeKey() reports bad Base64 by throwing.
    const std::int32_t code = checker->checkPublicKey(decodeKey(wert));
    if (code != util::ZOLT_OK)
      logError("Das Element " + pfad + " enthaelt keinen gueltigen oeffentlichen Schluessel");
    // The checker's own code is passed on unchanged.
    return code;
  } catch (const std::exception& error) {
    return fail(util::ZOLT_GLOBAL_OEFFENTLICHER_SCHLUESSEL_UNGUELTIG,
                "Der Inhalt des Elements " + pfad +
                    " liegt nicht in einer gueltigen Base64-Kodierung vor: " + error.what());
  }
}

}  // namespace

std::int32_t CheckAnhaengeVersion::process(IDeliveryParameters&, OVRDaten& block, const StepContext&,
                                           IResultList&) {
  const std::string& version = block.getAnhaengeVersion();
  // The comparison is exact: with "2" allowed, "2.0" is refused.
  if (version.empty() || version == erlaubt_) return util::ZOLT_OK;
  return fail(util::ZOLT_IO_READER_SCHEMA_VALIDIERUNGSFEHLER, "Es sind nur Anhaenge der Version " + erlaubt_ +
                                                                  " zulaessig. Die angegebene Version \"" +
                                                                  version + "\" ist nicht erlaubt.");
}

std::int32_t CheckAnhaengeSchluesselRueckmeldung::process(IDeliveryParameters&, OVRDaten& block,
                                                          const StepContext& context, IResultList&) {
  for (const auto& [identifier, wert] : block.getWerte()) {
    // Names carry no indices, so they can be compared with a fixed path; the log gets the path
    // with indices.
    if (identifier.getName() != "/Anhaenge/Anhaenge/Rueckmeldung/SchluesselRueckmeldung") continue;
    return wert.empty() ? util::ZOLT_OK : checkSchluessel(wert, getIndexPfad(identifier), context.host);
  }
  return util::ZOLT_OK;
}

}  // namespace zolt::ovr2
