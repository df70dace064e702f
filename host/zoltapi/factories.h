// How a plug-in gets objects of the host: by a number, through a creator.
//
//   if (const auto progress = create<IHostProgress>(hostHandle)) progress->reportProgress(...);
#pragma once

#include <memory>

#include "host/zoltapi/export.h"
#include "host/zoltapi/file_system.h"
#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/logger.h"
#include "host/zoltapi/progress.h"
#include "host/zoltapi/public_key_checker.h"
#include "host/zoltapi/settings.h"

namespace zolt::plugin2::iface {

// Some creator; its true type stands with the interface that it makes, in Factory.
using UntypedCreator = void (*)();

// Null for a number that this host does not serve. A creator stays valid for the life of the process.
ZOLT_API UntypedCreator getFactoryFuncById(int id);

// Number and creator of each interface that the host offers. What comes as a plain pointer stays the host's.
template <class Interface>
struct Factory;

template <>
struct Factory<ISettingsReader> {
  static constexpr int kId = 1;
  using Creator = ISettingsReader* (*)(const IHostHandle*);
};
template <>
struct Factory<IFileSystemObject> {
  static constexpr int kId = 3;
  using Creator = std::unique_ptr<IFileSystemObject> (*)(const IHostHandle*);
};
template <>
struct Factory<IHostProgress> {
  static constexpr int kId = 4;
  using Creator = std::unique_ptr<IHostProgress> (*)(const IHostHandle*);
};
template <>
struct Factory<IPublicKeyChecker> {
  static constexpr int kId = 6;
  using Creator = std::unique_ptr<IPublicKeyChecker> (*)(const IHostHandle*);
};
template <>
struct Factory<IHostLogger> {
  static constexpr int kId = 8;
  using Creator = IHostLogger* (*)();
};

// The creator itself, or null.
template <class Interface>
typename Factory<Interface>::Creator getCreator() {
  return reinterpret_cast<typename Factory<Interface>::Creator>(getFactoryFuncById(Factory<Interface>::kId));
}

// The object, or null when the host has no creator for it or the creator makes none.
// `handle`: the caller's host handle; the logger takes no argument.
template <class Interface, class... Handle>
auto create(Handle... handle) -> decltype(typename Factory<Interface>::Creator()(handle...)) {
  const auto creator = getCreator<Interface>();
  return creator ? creator(handle...) : nullptr;
}

}  // namespace zolt::plugin2::iface
