// References from a block's fields to receipts that are kept elsewhere.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "rules/base/data_interfaces.h"
#include "zoltovr2/payload/identifier.h"

namespace zolt::ovr2 {

class OVRRabeDaten final : public ostralrules_54_0::IRabeDaten {
 public:
  std::string getReferenzId(const IIdentifier& identifier) const override;
  std::string getReferenzId(const IIdentifier* identifier) const {  // null: empty
    return identifier ? getReferenzId(*identifier) : std::string();
  }
  void setReferenzId(const IIdentifier& identifier, const std::string& referenzId) override;
  std::string getRabeId() const override { return rabeId_; }
  void setRabeId(const std::string& rabeId) override { rabeId_ = rabeId; }
  std::string getVerifikationsId() const override { return verifikationsId_; }
  void setVerifikationsId(const std::string& verifikationsId) override { verifikationsId_ = verifikationsId; }
  // In the order of the identifiers. The iterator does not outlive the data.
  std::unique_ptr<ostralrules_54_0::IRabeDatenIterator> createIterator() const override;

  void clearReferenzIds() { referenzIds_.clear(); }
  std::size_t countReferenzIds() const { return referenzIds_.size(); }
  bool isLeer() const { return rabeId_.empty() && verifikationsId_.empty() && referenzIds_.empty(); }

 private:
  std::string rabeId_;
  std::string verifikationsId_;
  std::map<OVRIdentifier, std::string, IdentifierLess> referenzIds_;
};

}  // namespace zolt::ovr2
