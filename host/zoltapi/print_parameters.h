// The host's side of the tax-office knowledge for printing.
#pragma once

#include <string>

#include "host/zoltapi/print_engine.h"

namespace zolt::host {

// Knows the Land of a tax office, but not the names of the tax offices: 9143 is "Finanzamt 9143 (Bayern)".
class ZOLT_API PrintParameters final : public print2::IPrintParameters {
 public:
  int formatSteuernummer(const std::string& steuernummer, std::string& text) override;
  int convertSteuernummer(const std::string& steuernummer, std::string& text) override;
  int convertToBescheidEWAz(const std::string& ewAz, std::string& text) override;
  int getFinanzamtDaten(const std::string& finanzamt, std::string& name, std::string& name2,
                        std::string& text3, std::string& text4, std::string& text5, bool reserved) override;
};

}  // namespace zolt::host
