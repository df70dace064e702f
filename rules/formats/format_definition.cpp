/*
 * Holds what formats share unless they override it: a short list of properties, a null value that
 * is empty and a conversion that changes nothing.
 */
#include "rules/formats/format_definition.h"

#include <algorithm>
#include <utility>

namespace ostralrules_54_0 {

const boost::any& IFormatDefinition::getProperty(std::string_view key) const {
  // Unknown keys get a reference to this one empty value, so it has to outlive the call.
  static const boost::any none;
  const auto found = std::ranges::find(properties_, key, &std::pair<std::string_view, boost::any>::first);
  return found == properties_.end() ? none : found->second;
}

void IFormatDefinition::setProperty(std::string_view key, boost::any value) {
  // Without this the older entry would stay in front and getProperty would keep finding it.
  std::erase_if(properties_, [&](const auto& property) { return property.first == key; });
  properties_.emplace_back(key, std::move(value));
}

std::string IFormatDefinition::getNullWert(const IMetaDataValidierung&,
                                           const DarstellungsInformation&) const {
  return {};
}

std::string IFormatDefinition::convert(const std::string& wert, const DarstellungsEinstellungen&, bool,
                                       IDefdatenSteuernummer*) const {
  return wert;
}

}  // namespace ostralrules_54_0
