// The processing information of a Datenart: "allowPrinting", "maxInputSize" and other settings, all as text.
// The host reads it through a service of its own, the plug-in's checks through DataProcessingInfo.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/services.h"
#include "zoltovr2/service_base.h"

namespace zolt::ovr2 {

using InfoList = std::vector<std::pair<std::string, std::string>>;  // keys and values

class DataProcessingInfo {
 public:
  explicit DataProcessingInfo(InfoList list) : list_(std::move(list)) {}
  const InfoList& getInfoList() const { return list_; }

 private:
  InfoList list_;
};

// How many Nutzdatenblöcke a delivery may hold: "allowMultipleData", or 1 without that key. Throws
// boost::bad_lexical_cast when the value is not a number of 32 bits.
std::uint32_t getAllowMultipleData(const DataProcessingInfo& info);

// The kind of recipient that a block may name: the first character of "validReceiver", or 'F' without one.
char getValidReceiver(const DataProcessingInfo& info);

// Empty at first.
class ProcessingInfoService : public BasePluginService<plugin2::iface::IProcessingInfoService> {
 public:
  using BasePluginService::BasePluginService;

  bool getValue(const std::string& key, std::string& value) const override;
  void setValue(const std::string& key, const std::string& value) override;

 private:
  std::map<std::string, std::string> values_;
};

}  // namespace zolt::ovr2
