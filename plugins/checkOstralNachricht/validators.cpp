#include "plugins/checkOstralNachricht/validators.h"

#include <string_view>

#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"

namespace zolt::ostralnachricht {

using ostralrules_54_0::IOVValidator;

namespace {

template <class Validator>
const IOVValidator* getShared() {
  static const Validator validator;
  return &validator;
}

// clang-format off
#define VALIDATOR(suffix) {#suffix, &getShared<zolt_##suffix::OVValidator_zolt_##suffix>}
// clang-format on

constexpr struct {
  std::string_view exportSuffix;
  const IOVValidator* (*get)();
} kValidators[] = {
    VALIDATOR(aenderungadresse_20),
    VALIDATOR(aenderungbankverbindung_20),
};

#undef VALIDATOR

}  // namespace

const IOVValidator* findValidator(const Datenart& datenart) {
  for (const auto& validator : kValidators)
    if (validator.exportSuffix == datenart.exportSuffix) return validator.get();
  return nullptr;
}

}  // namespace zolt::ostralnachricht
