/*
 * Decides whether the rules on release dates run in a check. The runtime gets true, and so applies
 * them, unless the parameters ask to leave them out; where these also demand a privileged
 * producer, the number from the transfer header must be in the comma-separated list.
 */
#include "zoltovr2/validator/release_date_condition.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "util/text.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {

std::string_view getPrivilegedProducers() { return ZOLT_PRIVILEGED_PRODUCERS; }

bool CheckFreigabedatumPruefen::evaluate(const ostralrules_54_0::IDaten&,
                                         const ostralrules_54_0::IIdentifier&,
                                         const ostralrules_54_0::IdentifierSet&,
                                         const ostralrules_54_0::IdentifierSet&, ostralrules_54_0::ILogger&) {
  if (!parameters_.isReleaseDateCheckOffRequested()) return true;
  if (parameters_.requiresPrivilegedProducer() && !isProducerPrivileged()) {
    log(LogLevel::kWarning, "Pruefungen zum Freigabedatum werden nicht deaktiviert");
    return true;
  }
  log(LogLevel::kProgress, "Pruefungen zum Freigabedatum werden deaktiviert");
  return false;
}

bool CheckFreigabedatumPruefen::isProducerPrivileged() const {
  const std::string herstellerId = parameters_.getTransferHeaderConst()->getHerstellerId();
  int id = 0;
  try {
    // Text without a leading number and numbers beyond int both throw a std::logic_error, which
    // leaves the rules on.
    id = std::stoi(herstellerId);
  } catch (const std::logic_error&) {
    logError("Die Hersteller-ID " + herstellerId + " ist nicht numerisch");
    return false;
  }
  const auto privileged = util::splitAtAny(privilegedProducers_, ",");
  // Compares numbers, so "012345" matches 12345; empty pieces are skipped because std::stoi throws
  // on them.
  return std::ranges::any_of(
      privileged, [id](const std::string& text) { return !text.empty() && std::stoi(text) == id; });
}

}  // namespace zolt::ovr2
