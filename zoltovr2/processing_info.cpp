/*
 * Reads single settings from a Datenart's list, with defaults for missing keys, and keeps settings
 * for the host in a map. In both, the first value of a key counts.
 */
#include "zoltovr2/processing_info.h"

#include <algorithm>
#include <string_view>

#include "util/number_text.h"

namespace zolt::ovr2 {
namespace {

// The first value of the key; null without one.
const std::string* findValue(const DataProcessingInfo& info, std::string_view key) {
  const InfoList& list = info.getInfoList();
  const auto found =
      std::find_if(list.begin(), list.end(), [&](const auto& entry) { return entry.first == key; });
  return found == list.end() ? nullptr : &found->second;
}

}  // namespace

std::uint32_t getAllowMultipleData(const DataProcessingInfo& info) {
  const std::string* value = findValue(info, "allowMultipleData");
  // The default is for a missing key only; an empty value goes to the conversion.
  return value ? util::lexicalCastUInt(*value) : 1;
}

char getValidReceiver(const DataProcessingInfo& info) {
  const std::string* value = findValue(info, "validReceiver");
  // Here an empty value counts as missing, since front() needs at least one character.
  return value && !value->empty() ? value->front() : 'F';
}

bool ProcessingInfoService::getValue(const std::string& key, std::string& value) const {
  const auto found = values_.find(key);
  if (found == values_.end()) return false;
  value = found->second;
  return true;
}

void ProcessingInfoService::setValue(const std::string& key, const std::string& value) {
  // emplace leaves an existing entry alone, so a second call with the same key changes nothing.
  values_.emplace(key, value);
}

}  // namespace zolt::ovr2
