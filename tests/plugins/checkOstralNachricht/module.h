// The built module, loaded as a host loads it.
#pragma once

#include <dlfcn.h>

#include <stdexcept>
#include <string>

// An exported function by its name; `Function` is its type from host/zoltapi/registration.h.
template <class Function>
Function exported(const std::string& name) {
  static void* const module = dlopen(ZOLT_PLUGIN_FILE, RTLD_NOW | RTLD_LOCAL);
  if (!module) throw std::runtime_error(dlerror());
  void* const function = dlsym(module, name.c_str());
  if (!function) throw std::runtime_error(name + " is not exported");
  return reinterpret_cast<Function>(function);
}
