// A delivery after it was read: its Nutzdatenblöcke, each with the values of its NutzdatenHeader and all
// payload fields.
//
// Used by one thread at a time.
#pragma once

#include <cstddef>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/nutzdaten.h"
#include "host/zoltapi/print_view.h"
#include "rules/base/data_interfaces.h"
#include "rules/model/field_store.h"
#include "zoltovr2/payload/identifier.h"
#include "zoltovr2/payload/rabe_daten.h"

namespace ostralrules_54_0 {
class IMetaDatenartVZApp;
}

namespace zolt::ovr2 {

// What a print engine keeps beyond the next step of a walk.
using KeptIdentifiers = std::set<OVRIdentifier, IdentifierLess>;

// Walks the values of a block for the print engine. Refers to the block, and to the identifiers, to which it
// adds each that it is asked for.
class OVRDatenIterator final : public plugin2::iface::IPrintDatenIterator {
 public:
  using Position = ostralrules_54_0::FieldStore::Iterator;
  OVRDatenIterator(Position begin, Position end, KeptIdentifiers& identifiers)
      : current_(std::move(begin)), end_(std::move(end)), identifiers_(identifiers) {}

  bool hasNext() const override { return current_ != end_; }
  void next() override { ++current_; }
  const OVRIdentifier& getIdentifier() const override {
    return *identifiers_.emplace(current_.identifier()).first;
  }
  std::string getWert() const override { return current_.wert(); }

 private:
  Position current_;
  Position end_;
  KeptIdentifiers& identifiers_;
};

// One Nutzdatenblock. All texts are empty until set.
class OVRDaten : public ostralrules_54_0::IDaten, public plugin2::iface::INutzdatenblockTh12 {
 public:
  using Werte = ostralrules_54_0::FieldStore;

  // `nutzdatenPfad`: XPath of the block's payload in the transfer XML.
  explicit OVRDaten(std::string nutzdatenPfad = {}) : nutzdatenPfad_(std::move(nutzdatenPfad)) {}

  std::string getWert(const IIdentifier& identifier) const override;
  std::string getFeldPfad(const IIdentifier& identifier) const override;  // XPath of the occurrence
  // Null answers the empty text.
  std::string getWert(const IIdentifier* identifier) const {
    return identifier ? getWert(*identifier) : std::string();
  }
  std::string getFeldPfad(const IIdentifier* identifier) const {
    return identifier ? getFeldPfad(*identifier) : std::string();
  }
  std::unique_ptr<ostralrules_54_0::IDatenIterator> createIterator() const override;
  void addWert(const IIdentifier& identifier, std::string wert) override;  // replaces
  virtual std::unique_ptr<plugin2::iface::IPrintDatenIterator> createPrintIterator(
      KeptIdentifiers& identifiers) const;
  virtual void dump() const;  // names the fields, not their values, in the host's log
  virtual const std::vector<std::string>& getZusatzInfos() const { return zusatzInfos_; }
  virtual void addZusatzInfo(const std::string& text) { zusatzInfos_.push_back(text); }
  // Stores only under an identifier that has no value yet, and tells whether it did.
  bool insertWert(const IIdentifier& identifier, std::string wert);

  // A value that a check of ours adds to the message, not the sender. It counts as a value like any other,
  // but a later check of the same delivery can tell it apart. Only for fields that the sender must leave out:
  // they are remembered by name, so that it makes no difference when printing reorders their occurrences.
  void addEigenenWert(const IIdentifier& identifier, std::string wert);
  bool isEigenerWert(const IIdentifier& identifier) const {
    return eigeneFelder_.contains(identifier.getName());
  }

  const std::string& getNutzdatenTicket() const override { return nutzdatenTicket_; }
  // Only for a NutzdatenHeader of version 12: others throw ZoltException 610001863.
  const std::string& getTh12Text() const override;
  void setTh12Text(const std::string& text) override;

  const Werte& getWerte() const { return werte_; }
  Werte& getWerte() { return werte_; }
  void setWerte(Werte werte) { werte_ = std::move(werte); }

  void setNutzdatenTicket(std::string text) { nutzdatenTicket_ = std::move(text); }
  const std::string& getNutzdatenHeaderVersion() const { return nutzdatenHeaderVersion_; }
  void setNutzdatenHeaderVersion(std::string text) { nutzdatenHeaderVersion_ = std::move(text); }
  const std::string& getEmpfaenger() const { return empfaenger_; }
  void setEmpfaenger(std::string text) { empfaenger_ = std::move(text); }
  const std::string& getEmpfaengerId() const { return empfaengerId_; }
  void setEmpfaengerId(std::string text) { empfaengerId_ = std::move(text); }
  const std::string& getProduktName() const { return produktName_; }
  void setProduktName(std::string text) { produktName_ = std::move(text); }
  const std::string& getProduktVersion() const { return produktVersion_; }
  void setProduktVersion(std::string text) { produktVersion_ = std::move(text); }
  const std::string& getDatenLieferant() const { return datenLieferant_; }
  void setDatenLieferant(std::string text) { datenLieferant_ = std::move(text); }
  const std::string& getVersion() const { return version_; }  // of the payload's root, as the next
  void setVersion(std::string text) { version_ = std::move(text); }
  const std::string& getArt() const { return art_; }
  void setArt(std::string text) { art_ = std::move(text); }
  const std::string& getAnhaengeVersion() const { return anhaengeVersion_; }
  void setAnhaengeVersion(std::string text) { anhaengeVersion_ = std::move(text); }
  const OVRRabeDaten& getRabeDaten() const { return rabeDaten_; }
  OVRRabeDaten& getRabeDaten() { return rabeDaten_; }
  void setRabeDaten(OVRRabeDaten daten) { rabeDaten_ = std::move(daten); }

 private:
  std::string nutzdatenPfad_;
  std::string nutzdatenTicket_;
  std::string nutzdatenHeaderVersion_;
  std::string version_;
  std::string art_;
  std::string empfaengerId_;
  std::string empfaenger_;
  std::string produktName_;
  std::string produktVersion_;
  std::string datenLieferant_;
  std::vector<std::string> zusatzInfos_;
  std::string anhaengeVersion_;
  std::string th12Text_;
  Werte werte_;
  std::set<std::string> eigeneFelder_;
  OVRRabeDaten rabeDaten_;
};

// All blocks of a delivery in document order.
class OVRNutzdatenListe final : public plugin2::iface::INutzdaten {
 public:
  void dump() const override;
  void add(std::unique_ptr<OVRDaten> block) { blocks_.push_back(std::move(block)); }
  std::size_t size() const { return blocks_.size(); }
  // Throws std::out_of_range "invalid vector subscript" behind the last one.
  OVRDaten& at(std::size_t index) const;

 private:
  std::vector<std::unique_ptr<OVRDaten>> blocks_;
};

class OvrSteuerungsInformation final : public ostralrules_54_0::ISteuerungsInformation {
 public:
  std::string getArt() const override { return art_; }
  std::string getVersion() const override { return version_; }
  void setArt(const std::string& art) override { art_ = art; }
  void setVersion(const std::string& version) override { version_ = version; }
  const std::string& getAnhaengeVersion() const override { return anhaengeVersion_; }
  void setAnhaengeVersion(const std::string& version) override { anhaengeVersion_ = version; }

 private:
  std::string art_;
  std::string version_;
  std::string anhaengeVersion_;
};

// The path of a field given by name or path. Throws std::runtime_error for a field that the Datenart lacks.
std::string getMetaPfadName(const std::string& feldName, const ostralrules_54_0::IMetaDatenartVZApp& meta);

}  // namespace zolt::ovr2
