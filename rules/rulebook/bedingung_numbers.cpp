// Numbers and dates: read, computed and compared.
#include <stdexcept>
#include <utility>

#include "rules/rulebook/nodes.h"

namespace ostralrules_54_0::rulebook {
namespace {

using Number = Handle<Ausdruck<OVRRationalNumber>>;
using Aggregate = OVRRationalNumber (RuntimeController::*)(const IterationState&, const References&) const;

// Picks the runtime's member function for a question with a number as its answer. The caller
// stores the pointer in the lambda, so the choice is made once, when the rule is written.
Aggregate aggregateOf(Operation operation) {
  switch (operation) {
    case Operation::sum:
      return &RuntimeController::summe;
    case Operation::count:
      return &RuntimeController::countFilledFields;
    case Operation::minimum:
      return &RuntimeController::minWert;
    case Operation::maximum:
      return &RuntimeController::maxWert;
    default:
      // A Frage<Zahl> can be constructed with any Operation. One that asks for a yes or no ends
      // here, before any message is evaluated.
      throw std::logic_error("keine Frage nach einer Zahl");
  }
}

// Parses the text once and keeps the exact number. As string literals convert to Zahl without a
// cast, a field's name can arrive here by mistake; the error then shows how to write it with
// zahl().
Number constant(const std::string& dezimal) {
  if (!isZahl(dezimal))
    throw std::logic_error("\"" + dezimal + "\" ist keine Zahl; ein Feld liest zahl(\"" + dezimal + "\")");
  return combine<OVRRationalNumber>(
      [number = OVRRationalNumber(dezimal)](const Situation&) { return number; });
}

// `get` is a plain function of the date, so it serves directly as the function of the node,
// without a lambda around it.
Zahl part(OVRRationalNumber (*get)(const OVRDate&), const Datum& datum) {
  return calculate<OVRRationalNumber>(get, datum);
}

Bedingung compare(Vergleichsoperator op, const Zahl& a, const Zahl& b) {
  // Inside the lambda x is the value of `a` and y that of `b`; for an order such as `less`,
  // swapping them would change the question.
  return calculate<ValidationResult>(
      [op](const OVRRationalNumber& x, const OVRRationalNumber& y) {
        return RuntimeController::compareNumbers(op, x, y);
      },
      a.ausdruck(), b.ausdruck());
}

Bedingung compare(Vergleichsoperator op, const Datum& a, const Datum& b) {
  return calculate<ValidationResult>(
      [op](const OVRDate& x, const OVRDate& y) { return RuntimeController::compareDates(op, x, y); }, a, b);
}

}  // namespace

Zahl::Zahl(Handle<Ausdruck<OVRRationalNumber>> ausdruck) : ausdruck_(std::move(ausdruck)) {}
// 28 becomes the text "28" and goes through the same check as a decimal. The temporary string
// lives until the delegated constructor has returned, and constant() keeps only the parsed number.
Zahl::Zahl(int zahl) : Zahl(std::to_string(zahl).c_str()) {}
Zahl::Zahl(const char* dezimal) : Zahl(constant(dezimal)) {}

template <>
Zahl Frage<Zahl>::operator()(Bezuege bezuege) const {
  return lookup<OVRRationalNumber>(
      verweiseOf(bezuege),
      [aggregate = aggregateOf(operation_)](const Situation& at, const References& references) {
        return (at.controller.*aggregate)(at.state, references);
      },
      {.anzahl = Erwartung::Anzahl::mehrere});
}

Zahl anzahlMit(const Bezug& felder, std::string_view wert) {
  // `wert` is copied twice: into the lambda, since evaluation comes later than this call, and into
  // the expectation, as what the fields are compared with.
  return lookup<OVRRationalNumber>(
      {felder.verweis()},
      [wert = std::string(wert)](const Situation& at, const References& references) {
        return at.controller.countValuesEqual(at.state, references, wert);
      },
      {{std::string(wert)}});
}

Zahl zahl(const Bezug& feld) {
  return lookupValue<OVRRationalNumber>(feld, [](const Situation& at, const FieldReference& reference) {
    return at.controller.getNumber(at.state, reference);
  });
}
Zahl ziffern(const Bezug& feld, std::int32_t von, std::int32_t bis) {
  // `von` and `bis` are captured by value, as the lambda outlives this call.
  return lookupValue<OVRRationalNumber>(
      feld, [von, bis](const Situation& at, const FieldReference& reference) {
        return at.controller.getSubstringAsNumber(at.state, reference, von, bis);
      });
}
Zahl laenge(const Bezug& feld) {
  return lookupValue<OVRRationalNumber>(feld, [](const Situation& at, const FieldReference& reference) {
    return at.controller.getLength(at.state, reference);
  });
}
Zahl gerundet(const Zahl& zahl, std::uint32_t nachkommastellen) {
  return calculate<OVRRationalNumber>(
      [nachkommastellen](const OVRRationalNumber& number) {
        return RuntimeController::roundNumber(number, nachkommastellen);
      },
      zahl.ausdruck());
}
Zahl betrag(const Zahl& zahl) {
  return calculate<OVRRationalNumber>(&RuntimeController::absoluteValue, zahl.ausdruck());
}

Zahl operator+(const Zahl& a, const Zahl& b) {
  // Nothing is added yet: the result is a new tree over both operands, which are shared and may
  // stand in other trees as well.
  return calculate<OVRRationalNumber>(
      [](const OVRRationalNumber& x, const OVRRationalNumber& y) { return x.add(y); }, a.ausdruck(),
      b.ausdruck());
}
Zahl operator-(const Zahl& a, const Zahl& b) {
  return calculate<OVRRationalNumber>(
      [](const OVRRationalNumber& x, const OVRRationalNumber& y) { return x.subtract(y); }, a.ausdruck(),
      b.ausdruck());
}
Zahl operator*(const Zahl& a, const Zahl& b) {
  return calculate<OVRRationalNumber>(
      [](const OVRRationalNumber& x, const OVRRationalNumber& y) { return x.multiply(y); }, a.ausdruck(),
      b.ausdruck());
}
Zahl operator/(const Zahl& a, const Zahl& b) {
  return calculate<OVRRationalNumber>(
      [](const OVRRationalNumber& x, const OVRRationalNumber& y) { return x.divide(y); }, a.ausdruck(),
      b.ausdruck());
}

Bedingung operator==(const Zahl& a, const Zahl& b) { return compare(Vergleichsoperator::equal, a, b); }
Bedingung operator!=(const Zahl& a, const Zahl& b) { return compare(Vergleichsoperator::notEqual, a, b); }
// A plain number may stand on one side: in zahl("Alter") < 18 the 18 is turned into a Zahl by way
// of the text "18" and compared as an exact constant.
Bedingung operator<(const Zahl& a, const Zahl& b) { return compare(Vergleichsoperator::less, a, b); }
Bedingung operator>(const Zahl& a, const Zahl& b) { return compare(Vergleichsoperator::greater, a, b); }
Bedingung operator<=(const Zahl& a, const Zahl& b) { return compare(Vergleichsoperator::lessOrEqual, a, b); }
Bedingung operator>=(const Zahl& a, const Zahl& b) {
  return compare(Vergleichsoperator::greaterOrEqual, a, b);
}

// --- Dates

Datum datum(const Bezug& feld) {
  // The expectation says that the reference stands for one value and that this is a date.
  return lookupValue<OVRDate>(feld,
                              [](const Situation& at, const FieldReference& reference) {
                                return at.controller.getDate(at.state, reference);
                              },
                              {.anzahl = Erwartung::Anzahl::eines, .datum = true});
}
Datum datum(const Zahl& tag, const Zahl& monat, const Zahl& jahr) {
  using BoundNumber = Bound<OVRRationalNumber>;
  // combine() hands over the bound operands instead of their values, so the order of evaluation is
  // set here: year, month, then day. As arguments of one call their order would be left to the
  // compiler. For datum(31, 12, 2024) makeDate gets 31, 12 and 2024 in that order.
  return combine<OVRDate>(
      [](const Situation& at, const BoundNumber& day, const BoundNumber& month, const BoundNumber& year) {
        const OVRRationalNumber third = year.evaluate(at);
        const OVRRationalNumber second = month.evaluate(at);
        return RuntimeController::makeDate(day.evaluate(at), second, third);
      },
      tag.ausdruck(), monat.ausdruck(), jahr.ausdruck());
}
Datum heute() {
  // Asked at evaluation and not kept in the tree, so a shared condition follows the day of the
  // controller it is evaluated with.
  return combine<OVRDate>([](const Situation& at) { return at.controller.getCurrentDate(); });
}
Zahl jahr(const Datum& datum) { return part(&RuntimeController::getYear, datum); }
Zahl monat(const Datum& datum) { return part(&RuntimeController::getMonth, datum); }
Zahl tag(const Datum& datum) { return part(&RuntimeController::getDay, datum); }

Bedingung operator==(const Datum& a, const Datum& b) { return compare(Vergleichsoperator::equal, a, b); }
Bedingung operator!=(const Datum& a, const Datum& b) { return compare(Vergleichsoperator::notEqual, a, b); }
Bedingung operator<(const Datum& a, const Datum& b) { return compare(Vergleichsoperator::less, a, b); }
Bedingung operator>(const Datum& a, const Datum& b) { return compare(Vergleichsoperator::greater, a, b); }
Bedingung operator<=(const Datum& a, const Datum& b) {
  return compare(Vergleichsoperator::lessOrEqual, a, b);
}
Bedingung operator>=(const Datum& a, const Datum& b) {
  return compare(Vergleichsoperator::greaterOrEqual, a, b);
}

}  // namespace ostralrules_54_0::rulebook
