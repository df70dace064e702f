/*
 * Answers the runtime's questions about tax numbers and tax offices from the host's process
 * context. Plain answers pass straight through; formats, procedures and patterns are first stored
 * in members, because the interface hands out references to them.
 */
#include "zoltovr2/validator/tax_office_adapter.h"

#include <memory>

namespace zolt::ovr2 {
namespace {

// Takes over a record that the host allocated: its content is moved out, then the unique_ptr
// deletes it. For a null pointer the answer is a default record.
template <class Record>
Record take(Record* ofHost) {
  const std::unique_ptr<Record> record(ofHost);
  return record ? std::move(*record) : Record();
}

}  // namespace

const ostralrules_54_0::IFormatierung& DefdatenSteuernummerImpl::getSteuernummerDefinition(
    std::int32_t land) {
  formatierung_ = FormatierungImpl(take(host_.getSteuernummerDefinition(land)));
  return formatierung_;
}

bool DefdatenSteuernummerImpl::checkBundesfinanzamtsnummer(std::int32_t finanzamt) {
  return host_.checkBundesfinanzamtsnummer(finanzamt);
}

const ostralrules_54_0::IPruefziffernverfahrenDefinition& DefdatenSteuernummerImpl::getPruefziffernverfahren(
    std::int32_t land, std::int32_t finanzamt, std::int32_t bezirk) {
  pruefziffernverfahren_ =
      PruefziffernverfahrenDefinitionImpl(take(host_.getPruefziffernverfahren(land, finanzamt, bezirk)));
  return pruefziffernverfahren_;
}

std::string DefdatenSteuernummerImpl::getLandZuFinanzamt(std::int32_t praefix) {
  return host_.getLandZuFinanzamt(praefix);
}

const std::vector<std::pair<std::string, std::string>>& DefdatenSteuernummerImpl::getSteuernummerMuster(
    std::int32_t land) {
  // Replaces the former list, so iterators into it end here.
  muster_ = host_.getSteuernummerMuster(land);
  return muster_;
}

bool DefdatenSteuernummerImpl::checkLaenderkuerzel(const std::string& kuerzel) {
  return host_.checkLaenderkuerzel(kuerzel);
}

bool DefdatenSteuernummerImpl::checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserviert) {
  return host_.checkFinanzamt(finanzamt, reserviert);
}

}  // namespace zolt::ovr2
