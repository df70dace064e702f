// The classes that a print template can name.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/base_object.h"

namespace zolt::print2 {

// Makes objects of one class.
class ZOLT_API ObjectAllocator {
 public:
  virtual ~ObjectAllocator();
  virtual BaseIntrusivePtr<BaseObject> createInstance() const = 0;
};

// The allocator of a class that is constructed without arguments:
//
//   factory.registerAllocator("Vorbereitung", std::make_unique<AllocatorOf<Vorbereitung>>());
template <class T>
class AllocatorOf final : public ObjectAllocator {
 public:
  BaseIntrusivePtr<BaseObject> createInstance() const override { return new T; }
};

// Lives for one print call.
class ZOLT_API ObjectFactory {
 public:
  // A second allocator of the same name replaces the first.
  void registerAllocator(const std::string& name, std::unique_ptr<ObjectAllocator> allocator);
  // A new object, or null for a name that nobody registered.
  BaseIntrusivePtr<BaseObject> create(const std::string& name) const;

 private:
  std::map<std::string, std::unique_ptr<ObjectAllocator>> allocators_;
};

}  // namespace zolt::print2
