// Names with ":" and "." for Datenarten whose model writes them as "__co" and "__pt" (annotation
// "_Cpp_point_colon_instead_substitute"). The run works with the names of the model; data, findings and the
// model itself show the names of the payload to everybody else.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/data_interfaces.h"
#include "rules/base/meta_interfaces.h"

namespace ostralrules_54_0 {

std::string toInternalName(std::string_view name);  // "a:b.c" becomes "a__cob__ptc"
std::string toExternalName(std::string_view name);

// The identifier of one field under its name in the model; remembers the one in the payload.
class EBilanzIdentifier final : public IIdentifier {
 public:
  explicit EBilanzIdentifier(const IIdentifier& identifier);

  const std::string& getName() const override { return internalName_; }
  const IndexVector& getIndices() const override { return external_.getIndices(); }
  Index getId() const override { return external_.getId(); }
  std::unique_ptr<IIdentifier> clone() const override { return std::make_unique<EBilanzIdentifier>(*this); }

  const RtExternalIdentifier& external() const { return external_; }

 private:
  std::string internalName_;
  RtExternalIdentifier external_;
};

// Translates the identifiers of one run, each once. References stay valid as long as the map.
class EBilanzIdentifierMap {
 public:
  // For an EBilanzIdentifier the argument itself.
  const EBilanzIdentifier& translate(const IIdentifier& identifier);

 private:
  std::map<RtExternalIdentifier, EBilanzIdentifier> identifiers_;
};

// The caller's data for the run. Cannot be written: addWert throws std::runtime_error.
class EBilanzDaten final : public IDaten {
 public:
  EBilanzDaten(const IDaten& daten, EBilanzIdentifierMap& identifiers)
      : daten_(daten), identifiers_(identifiers) {}

  std::string getWert(const IIdentifier& identifier) const override;
  std::string getFeldPfad(const IIdentifier& identifier) const override;
  std::unique_ptr<IDatenIterator> createIterator() const override;
  void addWert(const IIdentifier& identifier, std::string wert) override;

 private:
  const IDaten& daten_;
  EBilanzIdentifierMap& identifiers_;
};

// The run's findings for the caller.
class EBilanzErgebnis final : public IErgebnis {
 public:
  EBilanzErgebnis(IErgebnis& ergebnis, EBilanzIdentifierMap& identifiers)
      : ergebnis_(ergebnis), identifiers_(identifiers) {}

  void addInfo(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
               const std::string& text) override;
  void addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                  const IIdentifier& identifier, const std::string& text) override;
  void addFehler(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
                 const std::string& text) override;
  std::uint32_t getFehlerAnzahl() const override { return ergebnis_.getFehlerAnzahl(); }

 private:
  IErgebnis& ergebnis_;
  EBilanzIdentifierMap& identifiers_;
};

// The model for everybody outside the run. Owns the groups and fields that it hands out, all made with it;
// the wrapped model must outlive it. Groups refuse the key "IndexFields" with std::runtime_error unless it is
// empty.
class EBilanzMetaDatenartVZApp final : public IMetaDatenartVZApp {
 public:
  explicit EBilanzMetaDatenartVZApp(const IMetaDatenartVZApp& meta);
  ~EBilanzMetaDatenartVZApp() override;

  const std::set<std::string, std::less<>>& attributes() const override { return meta_.attributes(); }
  const std::string& getName() const override { return meta_.getName(); }
  const boost::any& getWert(std::string_view key) const override;
  // Throws std::runtime_error when a field or group is asked for with other than one name.
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override;

 private:
  struct Entities;  // the translated groups and fields, by the ones that they wrap

  const IMetaDatenartVZApp& meta_;
  std::unique_ptr<const Entities> entities_;
};

}  // namespace ostralrules_54_0
