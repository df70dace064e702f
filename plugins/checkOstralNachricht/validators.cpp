#include "plugins/checkOstralNachricht/validators.h"

#include <string>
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
#include "util/characters.h"

namespace zolt::ostralnachricht {

using ostralrules_54_0::IOVValidator;

namespace {

template <class Validator>
const IOVValidator* getShared() {
  static const Validator validator;
  return &validator;
}

// clang-format off
#define VALIDATOR(name) {#name, &getShared<zolt_##name::OVValidator_zolt_##name>}

constexpr struct {
  std::string_view name;  // as the rules call the Datenart, which its exports need not do
  const IOVValidator* (*get)();
} kValidators[] = {
    VALIDATOR(aenderungadresse_20),
    VALIDATOR(aenderungbankverbindung_20),
    VALIDATOR(antragustverguetung4a_1),
    VALIDATOR(antransaessigkeitbesch_1),
    VALIDATOR(aufzeichnung146a_1),
    VALIDATOR(belegnachreichung_23),
    VALIDATOR(belegnachreichung_24),
    VALIDATOR(bzst2_24),
    VALIDATOR(eing_fristverl_21),
    VALIDATOR(eing_fristverl_22),
    VALIDATOR(eing_sonstnachr_21),
    VALIDATOR(eing_sonstnachr_22),
    VALIDATOR(eing_vorauszlg_21),
    VALIDATOR(eing_vorauszlg_22),
    VALIDATOR(kstantrageinlagenrueck_1),
    VALIDATOR(kstantrageinlagenrueck_2),
    VALIDATOR(kstzerlegungvz_1),
    VALIDATOR(kstzerlegungvz_2),
    VALIDATOR(stundungantrag_1),
};
// clang-format on

#undef VALIDATOR

}  // namespace

std::string validatorName(const Datenart& datenart) {
  return util::toLowerUtf8(datenart.runtimeName) + "_" + datenart.version();
}

const IOVValidator* findValidator(const Datenart& datenart) {
  const std::string name = validatorName(datenart);
  for (const auto& validator : kValidators)
    if (validator.name == name) return validator.get();
  return nullptr;
}

}  // namespace zolt::ostralnachricht
