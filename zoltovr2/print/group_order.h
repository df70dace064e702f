// The order in which repeated groups are printed whose occurrences have a key, such as the attachments with
// their names.
#pragma once

#include <utility>

#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

// Numbers the occurrences of such groups anew, in the order of their keys: those of an enumeration in its
// order, numbers by value, texts bytewise. An occurrence takes along all its values and ReferenzIds.
//
// A key of an enumeration always gives the same number, so numbers may be missing. A key that comes again
// takes the next free number, one that the enumeration lacks comes last. An occurrence without a key gets the
// default of its field, if there is one.
//
// Throws boost::bad_lexical_cast when keys should be whole numbers and are not.
void orderIndexedGroups(OVRDaten& block, const ostralrules_54_0::IMetaDatenartVZApp& meta);

// Gives a block its values back as they are now, when it goes out of scope: a check that follows must not see
// how they were ordered to be printed. Copies no texts, since attachments have megabytes.
class ValueKeeper {
 public:
  explicit ValueKeeper(OVRDaten& block)
      : block_(block), addresses_(block.getWerte().getAddresses()), rabeDaten_(block.getRabeDaten()) {}
  ValueKeeper(const ValueKeeper&) = delete;
  ValueKeeper& operator=(const ValueKeeper&) = delete;
  ~ValueKeeper() {
    block_.getWerte().restore(std::move(addresses_));
    block_.setRabeDaten(std::move(rabeDaten_));
  }

 private:
  OVRDaten& block_;
  OVRDaten::Werte::Addresses addresses_;
  OVRRabeDaten rabeDaten_;
};

}  // namespace zolt::ovr2
