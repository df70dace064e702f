/*
 * Builds the conditions on texts and value sets, joins conditions with && and ||, and makes the
 * references they start from. Nothing is read when a rule is written: a condition keeps a lambda
 * in its tree, and the lambda asks the runtime once the bound tree is evaluated. Values to compare
 * with are copied into the lambda, so a condition doesn't depend on the caller's views. The
 * reference functions copy a Verweis, change one member and wrap the copy, which leaves shared
 * references untouched.
 */
#include "rules/rulebook/bedingung.h"

#include <functional>
#include <set>
#include <utility>

#include "rules/base/pattern.h"
#include "rules/rulebook/nodes.h"

namespace ostralrules_54_0::rulebook {

template <class T>
Handle<T>::Handle(std::shared_ptr<const T> target) noexcept : target_(std::move(target)) {}
template <class T>
Handle<T>::Handle(const Handle&) noexcept = default;
template <class T>
Handle<T>& Handle<T>::operator=(const Handle&) noexcept = default;
template <class T>
Handle<T>::~Handle() = default;

// The Handle members above are defined only here, so other sources link against these
// instantiations. A Handle of a further type needs a line here too.
template class Handle<Ausdruck<ValidationResult>>;
template class Handle<Ausdruck<OVRDate>>;
template class Handle<Ausdruck<OVRRationalNumber>>;
template class Handle<Verweis>;

namespace {

// --- Values of fields

// The text that a reference denotes; `cut` keeps the part of a text when only some characters are wanted.
// Without value it is empty, and no comparison of texts holds for an empty one.
std::string_view readText(const Situation& at, const FieldReference& reference,
                          const std::optional<Zeichenbereich>& zeichen, std::string& cut) {
  if (!zeichen) return at.controller.getText(at.state, reference);
  // The view returned here points into `cut`, so the caller's string has to outlive it. Without a
  // range the view comes straight from the runtime and `cut` stays unused.
  cut = at.controller.getSubstring(at.state, reference, zeichen->from, zeichen->to).text();
  return cut;
}

// What the rule compares a text with must be something that it can be.
Erwartung expect(const Text& text, std::vector<std::string> werte) {
  // The range goes along with the values: "11" may stand for characters 0 and 1 of a longer text,
  // not for the whole of it.
  return {std::move(werte), text.zeichen, Erwartung::Anzahl::eines};
}

Bedingung compare(Vergleichsoperator op, const Text& a, std::string_view wert) {
  return lookup<ValidationResult>(
      {a.feld.verweis()},
      [op, zeichen = a.zeichen, wert = std::string(wert)](const Situation& at, const References& references) {
        std::string cut;
        return RuntimeController::compareTexts(op, readText(at, references[0], zeichen, cut), wert);
      },
      expect(a, {std::string(wert)}));
}

Bedingung compare(Vergleichsoperator op, const Text& a, const Text& b) {
  return lookup<ValidationResult>(
      {a.feld.verweis(), b.feld.verweis()},
      [op, first = a.zeichen, second = b.zeichen](const Situation& at, const References& references) {
        // Each side has its own buffer. With one for both, cutting the left text would overwrite
        // the characters that `right` still points to.
        std::string firstCut;
        std::string secondCut;
        const std::string_view right = readText(at, references[1], second, secondCut);
        return RuntimeController::compareTexts(op, readText(at, references[0], first, firstCut), right);
      },
      {.anzahl = Erwartung::Anzahl::eines});
}

std::vector<std::string> textsOf(Werte werte) { return {werte.begin(), werte.end()}; }

// With std::less<> the set can be searched by string_view, without building a string for each
// evaluation.
std::set<std::string, std::less<>> setOf(Werte werte) { return {werte.begin(), werte.end()}; }

// Whether a text, if there is one, is or isn't among some values.
Bedingung isAmong(const Text& text, Werte werte, bool wanted) {
  return lookup<ValidationResult>(
      {text.feld.verweis()},
      [zeichen = text.zeichen, set = setOf(werte), wanted](const Situation& at,
                                                           const References& references) {
        std::string cut;
        const std::string_view found = readText(at, references[0], zeichen, cut);
        // == binds tighter than &&, so an empty text fails whichever answer is wanted. With the
        // values "11" and "22", the text "33" isn't found: istKeines gives `holds`, istEines
        // `fails`.
        return !found.empty() && set.contains(found) == wanted ? ValidationResult::holds
                                                               : ValidationResult::fails;
      },
      expect(text, textsOf(werte)));
}

using ConstantPredicate = ValidationResult (RuntimeController::*)(const IterationState&, const References&,
                                                                  const ConstantSet&) const;

// The set is built once, when the condition is written. `predicate` is a member of the controller
// and is called on the one that comes with the situation.
Bedingung lookupInSet(ConstantPredicate predicate, const Bezug& felder, Werte werte) {
  return lookup<ValidationResult>(
      {felder.verweis()},
      [predicate, set = ConstantSet(setOf(werte))](const Situation& at, const References& references) {
        return (at.controller.*predicate)(at.state, references, set);
      },
      {.werte = textsOf(werte), .zahlenNachWert = true});
}

}  // namespace

// --- References

Bezug::Bezug(const char* name) : Bezug(std::string(name)) {}
Bezug::Bezug(const std::string& name) : Bezug(Verweis{.name = name}) {}
Bezug::Bezug(Verweis verweis) : verweis_(std::make_shared<const Verweis>(std::move(verweis))) {}

Bezug Bezug::spalte(std::string_view name) const {
  Verweis verweis = *verweis_;
  verweis.spalte = name;
  return Bezug(std::move(verweis));
}

// A second mit() on the same reference replaces the first condition; to ask both, join them with
// &&.
Bezug Bezug::mit(const Bedingung& bedingung) const {
  Verweis verweis = *verweis_;
  verweis.filter = bedingung;
  return Bezug(std::move(verweis));
}

Bezug alle(const Bezug& bezug) {
  Verweis verweis = bezug.verweis();
  verweis.alle = true;
  return Bezug(std::move(verweis));
}

Bezug hier(const Bezug& bezug) {
  Verweis verweis = bezug.verweis();
  verweis.hier = true;
  return Bezug(std::move(verweis));
}

Bezug mitSchluessel(const Bezug& bezug, std::string_view schluessel) {
  Verweis verweis = bezug.verweis();
  verweis.schluessel = schluessel;
  return Bezug(std::move(verweis));
}

// --- Values

Bedingung istEines(const Text& text, Werte werte) { return isAmong(text, werte, true); }
Bedingung istKeines(const Text& text, Werte werte) { return isAmong(text, werte, false); }
Bedingung istEines(const Bezug& feld, Werte werte) { return istEines(text(feld), werte); }
Bedingung istKeines(const Bezug& feld, Werte werte) { return istKeines(text(feld), werte); }
Bedingung einWertAus(const Bezug& felder, Werte werte) {
  return lookupInSet(&RuntimeController::anyValueInSet, felder, werte);
}
Bedingung einWertAusser(const Bezug& felder, Werte werte) {
  return lookupInSet(&RuntimeController::anyValueNotInSet, felder, werte);
}
Bedingung keinWertAus(const Bezug& felder, Werte werte) {
  return lookupInSet(&RuntimeController::noValueInSet, felder, werte);
}

Bedingung passtNicht(const Bezug& feld, const std::string& muster) {
  // The pattern is built once, with the condition, and not for each state.
  return lookupValue<ValidationResult>(
      feld, [pattern = Pattern(muster)](const Situation& at, const FieldReference& reference) {
        const std::string_view text = at.controller.getText(at.state, reference);
        // An empty text gives the same answer as a matching one, so this condition alone reports
        // no missing value.
        return text.empty() || pattern.matches(text) ? ValidationResult::fails : ValidationResult::holds;
      });
}

// An overloaded && evaluates both operands, but these are only trees. Stopping early happens
// inside the lambda, which gets both bound trees unevaluated. If the first doesn't fail, the
// second's result stands as it is.
Bedingung operator&&(const Bedingung& a, const Bedingung& b) {
  return combine<ValidationResult>(
      [](const Situation& at, const Bound<ValidationResult>& first, const Bound<ValidationResult>& second) {
        return first.evaluate(at) == ValidationResult::fails ? ValidationResult::fails : second.evaluate(at);
      },
      a, b);
}

Bedingung operator||(const Bedingung& a, const Bedingung& b) {
  return combine<ValidationResult>(
      [](const Situation& at, const Bound<ValidationResult>& first, const Bound<ValidationResult>& second) {
        const ValidationResult result = first.evaluate(at);
        // Any result but `fails` ends the evaluation and is passed on unchanged; the second tree
        // isn't asked then.
        return result != ValidationResult::fails ? result : second.evaluate(at);
      },
      a, b);
}

Text text(const Bezug& feld) { return {feld}; }
Text spalte(const Bezug& feld, std::string_view name) { return {feld.spalte(name)}; }
Text zeichen(const Bezug& feld, std::int32_t von, std::int32_t bis) {
  return {feld, Zeichenbereich{von, bis}};
}

Bedingung operator==(const Text& a, std::string_view wert) {
  return compare(Vergleichsoperator::equal, a, wert);
}
Bedingung operator!=(const Text& a, std::string_view wert) {
  return compare(Vergleichsoperator::notEqual, a, wert);
}
Bedingung operator==(const Text& a, const Text& b) { return compare(Vergleichsoperator::equal, a, b); }
Bedingung operator!=(const Text& a, const Text& b) { return compare(Vergleichsoperator::notEqual, a, b); }

}  // namespace ostralrules_54_0::rulebook
