/*
 * Logs the class name of an object at trace level; typeid on *this yields the most derived class,
 * so a subclass without its own dump() still shows up under its own name.
 */
#include "host/zoltapi/print/base_object.h"

#include <boost/core/demangle.hpp>
#include <typeinfo>

#include "host/zoltapi/log_output.h"

namespace zolt::print2 {

BaseObject::~BaseObject() = default;

void BaseObject::dump() const {
  host::Logger::instance().log(plugin2::iface::LogLevel::kTrace, boost::core::demangle(typeid(*this).name()));
}

}  // namespace zolt::print2
