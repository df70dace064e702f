/*
 * Turns a field's name or path into a BlockField for its first occurrence. The service only
 * borrows the block's data, and without a block each lookup fails.
 */
#include "host/zoltapi/print/data_set_service.h"

#include <memory>

#include "host/zoltapi/print/block_field.h"
#include "host/zoltapi/print_view.h"

namespace zolt::print2 {

const std::string& DataSetServiceZoltDataImpl::getDataSetServiceName() {
  static const std::string name = "DataSetServiceZoltData";
  return name;
}

DataSetServiceZoltDataImpl::DataSetServiceZoltDataImpl(plugin2::iface::IPrintDaten* printDaten)
    : printDaten_(printDaten) {}

DataSetServiceZoltDataImpl::~DataSetServiceZoltDataImpl() = default;

bool DataSetServiceZoltDataImpl::getDataField(const std::string& feldId,
                                              BaseIntrusivePtr<DataField>& field) const {
  std::string pfad;
  std::shared_ptr<plugin2::iface::IPrintDatenIterator> values;
  // The tests run in this order because each needs the one before: the pointer before its use, the
  // path before an iterator can be opened on it.
  if (!printDaten_ || feldId.empty() || !printDaten_->getPfadName(feldId, pfad)) return false;
  if (!printDaten_->createIterator(pfad, values)) return false;
  std::string wert = values->getWert();
  if (wert.empty()) return false;
  // The field keeps a reference to the identifier after `values` is released; this relies on the
  // identifier belonging to the block and not to the iterator.
  field = new BlockField(*printDaten_, values->getIdentifier(), std::move(wert));
  return true;
}

}  // namespace zolt::print2
