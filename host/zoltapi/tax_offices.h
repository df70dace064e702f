// The host's side of the tax-office data, over the table of the 16 Länder (tax_office_table.inc).
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/process_context.h"

namespace zolt::host {

// "Bayern" for "BY". Any other text comes back as it is.
std::string getLandName(const std::string& kuerzel);

// Knows every tax office whose number lies in the block of a Land, whether it exists or not.
class ZOLT_API ProcessContext final : public plugin2::iface::IProcessContext {
 public:
  bool checkBundesfinanzamtsnummer(std::int32_t finanzamt) override;
  bool checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserved) override;
  bool checkLaenderkuerzel(const std::string& kuerzel) override;
  std::string getLandZuFinanzamt(std::int32_t praefix) override;
  plugin2::iface::SteuernummerFormat* getSteuernummerDefinition(std::int32_t land) override;
  plugin2::iface::Pruefziffernverfahren* getPruefziffernverfahren(std::int32_t land, std::int32_t finanzamt,
                                                                  std::int32_t bezirk) override;
  std::vector<std::pair<std::string, std::string>> getSteuernummerMuster(std::int32_t land) override;
};

}  // namespace zolt::host
