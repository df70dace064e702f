// What services ask of the validator of a Datenart, and what a validation run asks of its rules.
#pragma once

#include <boost/any.hpp>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "rules/base/data_interfaces.h"
#include "rules/base/date_time.h"
#include "rules/formats/display_settings.h"

namespace ostralrules_54_0 {

class IDefdatenSteuernummer;
class IMetaDatenartVZApp;
class MainValidatorController;

using IdentifierSet = std::set<RtExternalIdentifier>;

// A question that a rule puts to the calling application, by name.
class IApplikationsBed {
 public:
  // `identifier` names the field that the rule looks at, `formalUngueltig` every field with a formal error.
  // `weitere` is always empty.
  virtual bool evaluate(const IDaten& daten, const IIdentifier& identifier, const IdentifierSet& weitere,
                        const IdentifierSet& formalUngueltig, ILogger& logger) = 0;
  virtual ~IApplikationsBed() = default;
};

// By name; none is null.
using ApplikationsBedingungen = std::map<std::string, IApplikationsBed*>;

enum class CheckMode : std::uint32_t {
  formalCheckOnly = 0,
  rulesUnlessFormalErrors = 1,
  always = 2,  // and every other value
};

// Which plausibility rules run. Formal errors are reported with `fehler` and `alle` only. A value that is
// none of these makes the run fail after the formal check.
enum class Regelart : std::int32_t { fehler = 0, hinweise = 1, keine = 2, alle = 3 };

// How a caller wants a payload checked.
struct CheckSettings {
  IDefdatenSteuernummer* defdatenSteuernummer = nullptr;  // without it tax numbers cannot be checked
  DarstellungsInformation darstellungsInformation;
  CheckMode checkMode = CheckMode::always;
  Regelart regelart = Regelart::alle;
  DateTime referenceTime = currentGermanTime();  // what rules take for now
};

// The validator of one Datenart. One object serves any number of threads, each with arguments of its own.
class IOVValidator {
 public:
  virtual ~IOVValidator() = default;
  // Checks one Nutzdatenblock. Findings reach `ergebnis` while the check goes on; those made before a failure
  // stay there. Throws what ended the run, after a line to the logger.
  virtual void checkAll(const IDaten& daten, const ApplikationsBedingungen& bedingungen, IErgebnis& ergebnis,
                        const CheckSettings& settings, ILogger& logger) const = 0;
  virtual const IMetaDatenartVZApp& getMeta() const = 0;
  // "Datenart", "AppVersion" and the like, without building the model. Throws std::runtime_error for a key
  // that it does not know.
  virtual boost::any getProperty(std::string_view key) const = 0;
};

// The rules of one Datenart, as a run calls them: occurrence rules first, then the plausibility rules that
// the settings ask for. Shared by all runs.
class IValidatorIntern {
 public:
  virtual ~IValidatorIntern() = default;
  virtual void checkVorkommen(MainValidatorController& controller) const = 0;
  // Throws std::runtime_error "Regelart <n> wird nicht unterstuetzt." for an unknown one.
  virtual void checkRegeln(MainValidatorController& controller, const CheckSettings& settings) const = 0;
};

}  // namespace ostralrules_54_0
