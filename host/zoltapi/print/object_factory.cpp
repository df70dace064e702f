/*
 * Maps class names to allocators that it owns; create() asks the allocator for an object on each
 * call, and registering a name again destroys the allocator held before.
 */
#include "host/zoltapi/print/object_factory.h"

#include <utility>

namespace zolt::print2 {

void ObjectFactory::registerAllocator(const std::string& name, std::unique_ptr<ObjectAllocator> allocator) {
  allocators_[name] = std::move(allocator);
}

BaseIntrusivePtr<BaseObject> ObjectFactory::create(const std::string& name) const {
  const auto found = allocators_.find(name);
  return found == allocators_.end() ? nullptr : found->second->createInstance();
}

}  // namespace zolt::print2
