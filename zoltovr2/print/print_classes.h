// The classes of this plug-in that a print template can name.
#pragma once

#include "host/zoltapi/print/object_factory.h"

namespace zolt::ovr2 {

enum class PrintTarget {
  kFile,
  kDatenTeil,  // goes to the tax office, so "Bedingung_nichtFuerFABestimmt" never holds
};

// The print engine constructs them without arguments. What they need to know of the block and its delivery,
// they ask the DataSetServiceZoltDataImpl in their FormatState.
void registerPrintClasses(print2::ObjectFactory& factory, PrintTarget target);

}  // namespace zolt::ovr2
