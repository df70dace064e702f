/*
 * Connects the class names used in printing with allocators for the C++ classes, with one
 * condition chosen by the print target.
 */
#include "zoltovr2/print/print_classes.h"

#include <memory>

#include "zoltovr2/print/block_variables.h"
#include "zoltovr2/print/conditions.h"
#include "zoltovr2/print/iterator_attendant.h"
#include "zoltovr2/print/message_preparation.h"
#include "zoltovr2/print/property_publisher.h"

namespace zolt::ovr2 {
namespace {

template <class T>
void add(print2::ObjectFactory& factory, const char* name) {
  // The factory takes ownership of the allocator. T is fixed here at compile time, while the name
  // is looked up at run time.
  factory.registerAllocator(name, std::make_unique<print2::AllocatorOf<T>>());
}

}  // namespace

void registerPrintClasses(print2::ObjectFactory& factory, PrintTarget target) {
  add<ostralnachricht::OstralNachrichtVorbereitung>(factory, "OstralNachrichtVorbereitung");
  add<print2::BasicIteratorAttendant>(factory, "BasicIteratorAttendant");
  add<print2::PropertyPublisherAttendant>(factory, "PropertyPublisherAttendant");
  add<print2::BlockVariableAttendant>(factory, "BlockVariableAttendant");
  constexpr const char* kNichtFuerFA = "Bedingung_nichtFuerFABestimmt";
  // Both branches register the same name, so whoever asks for the condition need not know the
  // target.
  if (target == PrintTarget::kDatenTeil) {
    add<print2::Bedingung_istFalse>(factory, kNichtFuerFA);
  } else {
    add<print2::Bedingung_nichtFuerFABestimmt>(factory, kNichtFuerFA);
  }
  add<print2::Bedingung_istVorschau>(factory, "Bedingung_istVorschau");
}

}  // namespace zolt::ovr2
