// Tells which values a field with an open list of values may take.
#pragma once

#include <memory>
#include <string>

#include "host/zoltapi/services.h"
#include "zoltovr2/service_base.h"

namespace ostralrules_54_0 {
class IMetaDatenartVZApp;
}

namespace zolt::ovr2 {

class SelectListService final : public BasePluginService<plugin2::iface::ISelectListService> {
 public:
  // Refers to the model.
  SelectListService(const ostralrules_54_0::IMetaDatenartVZApp& meta,
                    std::unique_ptr<plugin2::iface::IHostHandle> host)
      : BasePluginService(std::move(host)), meta_(meta) {}

  int getSelectList(const std::string& feld, std::string& xml) override;

 private:
  const ostralrules_54_0::IMetaDatenartVZApp& meta_;
};

}  // namespace zolt::ovr2
