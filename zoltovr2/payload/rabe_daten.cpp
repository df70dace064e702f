/*
 * Keeps reference ids in a map ordered by field address and hands out an iterator over it. Lookups
 * take any IIdentifier without building a key, because IdentifierLess is transparent; storing
 * makes an OVRIdentifier of it.
 */
#include "zoltovr2/payload/rabe_daten.h"

namespace zolt::ovr2 {
namespace {

using ReferenzIds = std::map<OVRIdentifier, std::string, IdentifierLess>;

class OVRRabeDatenIterator final : public ostralrules_54_0::IRabeDatenIterator {
 public:
  explicit OVRRabeDatenIterator(const ReferenzIds& referenzIds)
      : current_(referenzIds.begin()), end_(referenzIds.end()) {}

  bool hasNext() const override { return current_ != end_; }
  // Needs hasNext() to be true first, as do the getters: at the end there is no entry to step over
  // or read.
  void next() override { ++current_; }
  const IIdentifier& getIdentifier() const override { return current_->first; }
  std::string getReferenzId() const override { return current_->second; }

 private:
  ReferenzIds::const_iterator current_;
  ReferenzIds::const_iterator end_;
};

}  // namespace

std::string OVRRabeDaten::getReferenzId(const IIdentifier& identifier) const {
  const auto found = referenzIds_.find(identifier);
  return found == referenzIds_.end() ? std::string() : found->second;
}

void OVRRabeDaten::setReferenzId(const IIdentifier& identifier, const std::string& referenzId) {
  // A second id for the same occurrence replaces the first.
  referenzIds_.insert_or_assign(OVRIdentifier(identifier), referenzId);
}

std::unique_ptr<ostralrules_54_0::IRabeDatenIterator> OVRRabeDaten::createIterator() const {
  return std::make_unique<OVRRabeDatenIterator>(referenzIds_);
}

}  // namespace zolt::ovr2
