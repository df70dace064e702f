/*
 * Checks three things in a block apart from its values' meaning: the beginning of its Zusatz/Info
 * texts, its recipient, and fields that the sender may not fill. The recipient is first held
 * against the kind that the Datenart expects and then looked up at the host. For the fields, the
 * walk over the block's values asks the meta information of the Datenart for their marks. Reasons
 * go to the log, and the code to the caller.
 */
#include "zoltovr2/steps/header_checks.h"

#include <boost/any.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "util/number_text.h"
#include "zoltovr2/steps/empfaenger.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

using ostralrules_54_0::IMetaDatenartVZApp;
using ostralrules_54_0::IMetaFeld;

std::int32_t checkLand(const Empfaenger& empfaenger, plugin2::iface::IProcessContext& context) {
  // The kind comes first, as the text can only be read as a Land or as a number once it is known.
  if (empfaenger.id != "L")
    return fail(util::ZOLT_GLOBAL_NUTZDATENHEADER_EMPFAENGER_NICHT_KORREKT,
                "Als Empfaenger id im NutzdatenHeader ist der Wert 'L' (fuer Landeskuerzel) anzugeben");
  if (context.checkLaenderkuerzel(empfaenger.text)) return util::ZOLT_OK;
  return fail(util::ZOLT_GLOBAL_EWAZ_LANDESKUERZEL_UNBEKANNT,
              "Der Empfaenger im NutzdatenHeader enthaelt ein ungueltiges Landeskuerzel");
}

std::int32_t checkFinanzamt(const Empfaenger& empfaenger, plugin2::iface::IProcessContext& context) {
  if (!empfaenger.isFinanzamt())
    return fail(util::ZOLT_GLOBAL_NUTZDATENHEADER_EMPFAENGER_NICHT_KORREKT,
                "Als Empfaenger id im NutzdatenHeader ist der Wert 'F' (fuer Finanzamtsnummer) anzugeben");
  // Stands for a text that is no number. "9198" is looked up at the host, "91a8" becomes -1 and is
  // refused without asking.
  constexpr std::int32_t kKeineNummer = -1;
  const std::int32_t nummer = util::toIntOrDefault(empfaenger.text, kKeineNummer);
  if (nummer != kKeineNummer && context.checkBundesfinanzamtsnummer(nummer)) return util::ZOLT_OK;
  return fail(util::ZOLT_GLOBAL_BUFANR_UNBEKANNT,
              "Empfaenger im NutzdatenHeader enthaelt ungueltige Bundesfinanzamtnummer");
}

// Other marks than these two do not concern the sender.
bool mustBeLeftOut(const IMetaFeld& feld) {
  // Refers to the text instead of copying it, as this runs for each value of the sender that has a
  // known field.
  const auto& kennzeichen =
      boost::any_cast<const std::string&>(feld.getWert(ostralrules_54_0::KEY_EingefuegtKennzeichen));
  return kennzeichen == "J" || kennzeichen == "P";
}

}  // namespace

std::int32_t CheckNdhZusatzInfo::process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext&,
                                         IResultList&) {
  if (parameters.getTransferHeaderConst()->getVersion() == "12") return util::ZOLT_OK;
  for (const std::string& info : block.getZusatzInfos()) {
    // Just the first two characters count: "#!x" is refused, "x#!" passes.
    if (info.starts_with("#!"))
      return fail(util::ZOLT_IO_PARSE_FEHLER,
                  "In einem NutzdatenHeader beginnt der Inhalt eines Zusatz/Info-Elements mit der "
                  "Zeichenfolge \"#!\".");
  }
  return util::ZOLT_OK;
}

std::int32_t CheckEmpfaenger::process(IDeliveryParameters&, OVRDaten& block, const StepContext& context,
                                      IResultList&) {
  // Uses the same reading as the comparison of blocks and the transfer header, without blanks and
  // without zeros in front of a tax office's number, so all of them judge the same text.
  const Empfaenger empfaenger = getEmpfaenger(block);
  // Whatever is not 'L' is treated as a demand for a tax office.
  return expected_ == 'L' ? checkLand(empfaenger, *context.processContext)
                          : checkFinanzamt(empfaenger, *context.processContext);
}

std::int32_t CheckEingefuegtKennzeichen::process(IDeliveryParameters&, OVRDaten& block, const StepContext&,
                                                 IResultList&) {
  // A forbidden field does not end the walk, so the log names all of them in one go. They share
  // one code, so it does not matter which one was last.
  std::int32_t result = util::ZOLT_OK;
  // The name that `feld` belongs to. Repeated fields follow one another, so the meta information
  // is asked once for a run of equal names. The view points into the block's own identifier and
  // owns nothing.
  std::string_view asked;  // values come name by name
  const IMetaFeld* feld = nullptr;
  for (const auto& [identifier, wert] : block.getWerte()) {
    // Values that the plug-in added itself may well carry the mark; the check is about those of
    // the sender.
    if (block.isEigenerWert(identifier)) continue;
    const std::string name = "\"" + identifier.getName() + "\"";
    try {
      if (identifier.getName() != asked) {
        feld = boost::any_cast<const IMetaFeld*>(
            meta_.getWertParams(ostralrules_54_0::KEY_MetaFeld, {identifier.getName()}));
        asked = identifier.getName();
      }
      // An unknown field gives a warning and leaves the result as it is. Null is remembered like a
      // hit, so further values of that name do not ask again.
      if (!feld) {
        log(LogLevel::kWarning,
            "Unbekanntes Feld " + name +
                " - Meta-Informationen nicht gefunden, evtl. ist der XML-Datensatz nicht korrekt "
                "aufgebaut.");
      } else if (mustBeLeftOut(*feld)) {
        result =
            fail(util::ZOLT_IO_READER_UNERWARTETE_ELEMENTE,
                 "Nutzdaten enthalten das Feld " + name + " mit dem Eingefuegt-Kennzeichen \"J\" oder \"P\"");
      }
    } catch (const std::runtime_error& error) {
      // Ends the walk at once, and takes precedence over forbidden fields found before.
      return fail(
          util::ZOLT_GLOBAL_INTERNER_FEHLER,
          "Unerwarteter Fehler beim Zugriff auf die Meta-Informationen zu " + name + " : " + error.what());
    }
  }
  return result;
}

}  // namespace zolt::ovr2
