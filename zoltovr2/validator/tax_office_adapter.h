// What the host knows about tax offices and tax numbers, as the rules runtime asks for it.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/process_context.h"
#include "rules/base/tax_office_data.h"

namespace zolt::ovr2 {

// Holds the format record by value, so the runtime can read it after the host's own record is
// deleted. Strings leave as copies and survive a later assignment to this object.
class FormatierungImpl final : public ostralrules_54_0::IFormatierung {
 public:
  // The default argument lets DefdatenSteuernummerImpl have such a member before the host has been
  // asked anything.
  explicit FormatierungImpl(plugin2::iface::SteuernummerFormat format = {}) : format_(std::move(format)) {}

  std::uint32_t getLaengeGruppe2() const override { return format_.laengeGruppe2; }
  std::uint32_t getLaengeGruppe1() const override { return format_.laengeGruppe1; }
  std::uint32_t getZahl3() const override { return format_.zahl3; }
  std::uint32_t getLaengeGruppe3() const override { return format_.laengeGruppe3; }
  std::string getTextVorGruppe1() const override { return format_.textVorGruppe1; }
  std::string getTextVorGruppe2() const override { return format_.textVorGruppe2; }
  std::string getTextVorGruppe3() const override { return format_.textVorGruppe3; }
  std::string getTextVorPruefziffer() const override { return format_.textVorPruefziffer; }

 private:
  plugin2::iface::SteuernummerFormat format_;
};

// Holds the procedure record the same way, but hands out both lists by reference: they are valid
// only as long as this object lives and is not assigned anew.
class PruefziffernverfahrenDefinitionImpl final : public ostralrules_54_0::IPruefziffernverfahrenDefinition {
 public:
  explicit PruefziffernverfahrenDefinitionImpl(plugin2::iface::Pruefziffernverfahren verfahren = {})
      : verfahren_(std::move(verfahren)) {}

  std::string getName() const override { return verfahren_.name; }
  const std::vector<std::int32_t>& getFaktoren() const override { return verfahren_.faktoren; }
  const std::vector<std::int32_t>& getSummanden() const override { return verfahren_.summanden; }

 private:
  plugin2::iface::Pruefziffernverfahren verfahren_;
};

// Asks the host anew for each question. For a Land that the host does not know, format and procedure are
// empty.
class DefdatenSteuernummerImpl final : public ostralrules_54_0::IDefdatenSteuernummer {
 public:
  explicit DefdatenSteuernummerImpl(plugin2::iface::IProcessContext& host) : host_(host) {}

  // The reference leads to a member that the next call overwrites: after asking for Land 5 and
  // then Land 9, both references show the format of Land 9. Copy what is needed longer.
  const ostralrules_54_0::IFormatierung& getSteuernummerDefinition(std::int32_t land) override;
  bool checkBundesfinanzamtsnummer(std::int32_t finanzamt) override;
  const ostralrules_54_0::IPruefziffernverfahrenDefinition& getPruefziffernverfahren(
      std::int32_t land, std::int32_t finanzamt, std::int32_t bezirk) override;
  std::string getLandZuFinanzamt(std::int32_t praefix) override;
  const std::vector<std::pair<std::string, std::string>>& getSteuernummerMuster(std::int32_t land) override;
  bool checkLaenderkuerzel(const std::string& kuerzel) override;
  bool checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserviert) override;

 private:
  // Not owned; must outlive this object.
  plugin2::iface::IProcessContext& host_;
  // This and the next two members keep the last answer of their kind, since the interface returns
  // references. Asking for a procedure therefore leaves a format untouched.
  std::vector<std::pair<std::string, std::string>> muster_;
  FormatierungImpl formatierung_;
  PruefziffernverfahrenDefinitionImpl pruefziffernverfahren_;
};

}  // namespace zolt::ovr2
