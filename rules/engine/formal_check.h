// The walk of the formal check over the stored values.
#pragma once

#include <memory>
#include <string>

#include "rules/base/data_interfaces.h"

namespace ostralrules_54_0 {

// An iterator that traces its steps and refuses to be read past its end. Refers to the logger.
class FeldWerteIteratorWrapper {
 public:
  FeldWerteIteratorWrapper(ILogger& logger, std::unique_ptr<IDatenIterator> iterator);

  bool hasNext() const { return iterator_->hasNext(); }
  // Throws std::runtime_error at the end.
  const IIdentifier& current() const;
  std::string getWert() const { return iterator_->getWert(); }  // of the current entry
  void advance();

 private:
  ILogger& logger_;
  std::unique_ptr<IDatenIterator> iterator_;
  bool isTracing_;
};

}  // namespace ostralrules_54_0
