// The service through which print classes reach the data of the block being printed.
#pragma once

#include <string>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/data_field.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::plugin2::iface {
class IPrintDaten;
}  // namespace zolt::plugin2::iface

namespace zolt::print2 {

class ZOLT_API DataSetServiceZoltDataImpl : public util::AbstractService {
 public:
  // The name under which the FormatState holds the service.
  static const std::string& getDataSetServiceName();

  explicit DataSetServiceZoltDataImpl(plugin2::iface::IPrintDaten* printDaten);
  ~DataSetServiceZoltDataImpl() override;

  plugin2::iface::IPrintDaten* getPrintDaten() const { return printDaten_; }  // may be null
  // The first occurrence of a field given by name or path; false, and `field` unchanged, when it has no
  // value.
  bool getDataField(const std::string& feldId, BaseIntrusivePtr<DataField>& field) const;

 private:
  plugin2::iface::IPrintDaten* printDaten_;
};

}  // namespace zolt::print2
