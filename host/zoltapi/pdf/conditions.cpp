/*
 * Supplies the conditions that a print template can name. registerConditions() enters an allocator
 * for each under its name in the object factory. Two of them read a global variable, chosen by the
 * parameter "variable", through the shared base class.
 */
#include "host/zoltapi/pdf/conditions.h"

#include <memory>
#include <string>

#include "host/zoltapi/print/condition.h"

namespace zolt::host::pdf {

using namespace print2;

namespace {

class Bedingung : public formatting::finder::FormatConditionalAssignmentPredicate {
 protected:
  // The global variable that the template names; empty when it is missing.
  std::string getVariable(const FormatState& state) const {
    std::string wert;
    BaseIntrusivePtr<FormatStateVariables> variables;
    // A state without global variables leaves `wert` empty, so both cases look alike to the
    // conditions.
    if (state.getVariables(variable_scope_t::kGlobal, variables)) {
      variables->getStringVariable(getParameter("variable"), wert);
    }
    return wert;
  }
};

struct Bedingung_istWahr final : Bedingung {
  bool evaluate(FormatState&) override { return true; }
};

struct Bedingung_istGesetzt final : Bedingung {
  bool evaluate(FormatState& state) override { return !getVariable(state).empty(); }
};

struct Bedingung_variablenWert final : Bedingung {
  // A missing variable reads as empty and therefore equals an empty "wert".
  bool evaluate(FormatState& state) override { return getVariable(state) == getParameter("wert"); }
};

template <class T>
void add(ObjectFactory& factory, const char* name) {
  factory.registerAllocator(name, std::make_unique<AllocatorOf<T>>());
}

}  // namespace

void registerConditions(ObjectFactory& factory) {
  // The string is the key in the factory, so renaming the class alone doesn't change what
  // templates must write.
  add<Bedingung_istWahr>(factory, "Bedingung_istWahr");
  add<Bedingung_istGesetzt>(factory, "Bedingung_istGesetzt");
  add<Bedingung_variablenWert>(factory, "Bedingung_variablenWert");
}

}  // namespace zolt::host::pdf
