/*
 * Finds the validator of a Datenart by name in a constant table with one row per DATENART entry of
 * datenarten.inc. A row holds a getter instead of an object, so findValidator makes a validator
 * only when its row matches.
 */
#include "plugins/checkOstralNachricht/validators.h"

#include <string_view>

#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"
#include "datenarten/anpassungvorauszahlung/anpassungvorauszahlung.h"
#include "datenarten/antragustverguetung4a/antragustverguetung4a.h"
#include "datenarten/antransaessigkeitbesch/antransaessigkeitbesch.h"
#include "datenarten/aufzeichnung146a/aufzeichnung146a.h"
#include "datenarten/belegnachreichung/belegnachreichung.h"
#include "datenarten/bzst2/bzst2.h"
#include "datenarten/fristverlaengerung/fristverlaengerung.h"
#include "datenarten/kstantrageinlagenrueck/kstantrageinlagenrueck.h"
#include "datenarten/kstzerlegungvz/kstzerlegungvz.h"
#include "datenarten/sonstigenachrichten/sonstigenachrichten.h"
#include "datenarten/stundungantrag/stundungantrag.h"

namespace zolt::ostralnachricht {

using ostralrules_54_0::IOVValidator;

namespace {

template <class Validator>
const IOVValidator* getShared() {
  // Made on the first call, which the language guards against threads that arrive together. Rows
  // that name the same validator class share one object.
  static const Validator validator;
  return &validator;
}

constexpr struct {
  std::string_view datenart;
  const IOVValidator* (*get)();
} kValidators[] = {
#define DATENART(name, suffix, validator, ...) \
  {#name, &getShared<zolt_##validator::OVValidator_zolt_##validator>},
#include "plugins/checkOstralNachricht/datenarten.inc"
#undef DATENART
};

}  // namespace

// The first row with exactly this name wins. The object stays owned here, so callers must not
// delete it.
const IOVValidator* findValidator(const Datenart& datenart) {
  for (const auto& validator : kValidators)
    if (validator.datenart == datenart.name) return validator.get();
  return nullptr;
}

}  // namespace zolt::ostralnachricht
