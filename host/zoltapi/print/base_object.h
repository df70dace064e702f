// The base of everything that a print template can name or refer to.
#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <boost/smart_ptr/intrusive_ref_counter.hpp>

#include "host/zoltapi/export.h"

namespace zolt::print2 {

// Counts its references and deletes itself with the last one. Used by the one thread that prints.
class ZOLT_API BaseObject : public boost::intrusive_ref_counter<BaseObject, boost::thread_unsafe_counter> {
 public:
  virtual ~BaseObject();
  virtual void dump() const;  // describes the object in the host's log
};

template <class T>
using BaseIntrusivePtr = boost::intrusive_ptr<T>;

}  // namespace zolt::print2
