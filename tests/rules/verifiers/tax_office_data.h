// The tax-office data of the stand-in host, as verifiers ask for them.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/tax_offices.h"
#include "rules/base/tax_office_data.h"

namespace ostralrules_54_0 {

class TaxOfficeData final : public IDefdatenSteuernummer {
 public:
  using Verfahren = zolt::plugin2::iface::Pruefziffernverfahren;

  // What a test wants the host to answer instead.
  std::vector<std::pair<std::string, std::string>> muster;
  std::optional<Verfahren> verfahren;
  // The last tax office that the host was asked for.
  std::int32_t asked = 0;

  const IFormatierung& getSteuernummerDefinition(std::int32_t land) override {
    // The host gives up ownership of the format. It is freed on return, which is why its content
    // is copied into formatierung_ first.
    const std::unique_ptr<zolt::plugin2::iface::SteuernummerFormat> format(
        host_.getSteuernummerDefinition(land));
    // A null pointer is the host's answer for a Land it does not know.
    if (!format) throw std::runtime_error("unknown Land");
    formatierung_.format = *format;
    return formatierung_;
  }
  // Shares asked with checkFinanzamt, so a test sees only the later of the two calls.
  bool checkBundesfinanzamtsnummer(std::int32_t finanzamt) override {
    asked = finanzamt;
    return host_.checkBundesfinanzamtsnummer(finanzamt);
  }
  const IPruefziffernverfahrenDefinition& getPruefziffernverfahren(std::int32_t land, std::int32_t finanzamt,
                                                                   std::int32_t bezirk) override {
    const std::unique_ptr<Verfahren> found(host_.getPruefziffernverfahren(land, finanzamt, bezirk));
    // value_or evaluates its argument in any case, so the host has to know a procedure for the
    // number even when a test supplies its own.
    definition_.verfahren = verfahren.value_or(*found);
    return definition_;
  }
  std::string getLandZuFinanzamt(std::int32_t praefix) override { return host_.getLandZuFinanzamt(praefix); }
  // The Land is ignored: the same patterns apply to every number, and by default there are none.
  const std::vector<std::pair<std::string, std::string>>& getSteuernummerMuster(std::int32_t) override {
    return muster;
  }
  bool checkLaenderkuerzel(const std::string& kuerzel) override { return host_.checkLaenderkuerzel(kuerzel); }
  bool checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserviert) override {
    // Recorded before the host answers, so that a refused office is seen as well.
    asked = static_cast<std::int32_t>(finanzamt);
    return host_.checkFinanzamt(finanzamt, reserviert);
  }

 private:
  // Presents the host's plain struct through the getters of the interface. The content is that of
  // the last getSteuernummerDefinition call.
  struct Formatierung final : IFormatierung {
    std::uint32_t getLaengeGruppe2() const override { return format.laengeGruppe2; }
    std::uint32_t getLaengeGruppe1() const override { return format.laengeGruppe1; }
    std::uint32_t getZahl3() const override { return format.zahl3; }
    std::uint32_t getLaengeGruppe3() const override { return format.laengeGruppe3; }
    std::string getTextVorGruppe1() const override { return format.textVorGruppe1; }
    std::string getTextVorGruppe2() const override { return format.textVorGruppe2; }
    std::string getTextVorGruppe3() const override { return format.textVorGruppe3; }
    std::string getTextVorPruefziffer() const override { return format.textVorPruefziffer; }
    zolt::plugin2::iface::SteuernummerFormat format;
  };
  // The two lists are returned by reference into verfahren and change with the next
  // getPruefziffernverfahren call.
  struct Definition final : IPruefziffernverfahrenDefinition {
    std::string getName() const override { return verfahren.name; }
    const std::vector<std::int32_t>& getFaktoren() const override { return verfahren.faktoren; }
    const std::vector<std::int32_t>& getSummanden() const override { return verfahren.summanden; }
    Verfahren verfahren;
  };

  zolt::host::ProcessContext host_;
  Formatierung formatierung_;
  Definition definition_;
};

}  // namespace ostralrules_54_0
