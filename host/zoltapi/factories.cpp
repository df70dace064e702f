/*
 * Maps an interface's number to the function that makes or finds its object. The creators that
 * take a handle first cast it to the host's own type and then let it do the work, while the logger
 * is the same for all callers. They travel as one untyped function pointer, which getCreator()
 * turns back with the type from Factory.
 */
#include "host/zoltapi/factories.h"

#include "host/zoltapi/log_output.h"
#include "host/zoltapi/service_environment.h"

namespace zolt::plugin2::iface {

namespace {

// Null for a handle that is not the host's own.
const host::HostHandle* own(const IHostHandle* handle) {
  // A null handle also gives null here, so the creators below need no check of their own.
  return dynamic_cast<const host::HostHandle*>(handle);
}

ISettingsReader* getSettings(const IHostHandle* handle) {
  return own(handle) ? own(handle)->getSettings() : nullptr;
}

std::unique_ptr<IFileSystemObject> createFileSystemObject(const IHostHandle* handle) {
  return own(handle) ? own(handle)->createFileSystemObject() : nullptr;
}

std::unique_ptr<IHostProgress> createProgress(const IHostHandle* handle) {
  return own(handle) ? own(handle)->createProgress() : nullptr;
}

std::unique_ptr<IPublicKeyChecker> createPublicKeyChecker(const IHostHandle* handle) {
  return own(handle) ? own(handle)->createPublicKeyChecker() : nullptr;
}

IHostLogger* getLogger() { return &host::Logger::instance(); }

template <class Interface>
UntypedCreator untyped(typename Factory<Interface>::Creator creator) {
  // A function pointer may be cast to another type and back, but calling it is defined only with
  // its true type. The parameter type makes the compiler check that the creator fits its Factory
  // entry.
  return reinterpret_cast<UntypedCreator>(creator);
}

}  // namespace

UntypedCreator getFactoryFuncById(int id) {
  // Two interfaces with the same kId would not compile here, as duplicate case labels.
  switch (id) {
    case Factory<ISettingsReader>::kId:
      return untyped<ISettingsReader>(getSettings);
    case Factory<IFileSystemObject>::kId:
      return untyped<IFileSystemObject>(createFileSystemObject);
    case Factory<IHostProgress>::kId:
      return untyped<IHostProgress>(createProgress);
    case Factory<IPublicKeyChecker>::kId:
      return untyped<IPublicKeyChecker>(createPublicKeyChecker);
    case Factory<IHostLogger>::kId:
      return untyped<IHostLogger>(getLogger);
    default:
      return nullptr;
  }
}

}  // namespace zolt::plugin2::iface
