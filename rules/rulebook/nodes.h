// The nodes of the trees in ausdruck.h: a Lookup reads from the payload, a Combination computes with what
// other nodes give. For the sources behind bedingung.h.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "rules/rulebook/ausdruck.h"
#include "rules/rulebook/binding.h"

namespace ostralrules_54_0::rulebook {

using References = RuntimeController::References;
using Verweise = std::vector<Verweis>;

// For questions about several fields: one name means them only with alle().
inline void requireSeveral(const Verweise& verweise) {
  // A single name without alle() denotes one value; two names or more are several by themselves.
  if (verweise.size() == 1 && !verweise.front().alle)
    throw std::logic_error("fragt nach mehreren Werten, aber " + verweise.front().name +
                           " steht ohne alle()");
}

// --- "Lookup" asks the runtime about what some references denote

template <class T, class Ask>
class BoundLookup final : public Bound<T> {
 public:
  BoundLookup(BoundReferences references, Ask ask)
      : references_(std::move(references)), ask_(std::move(ask)) {}
  // Nothing is kept between calls: the references are worked out for this situation and handed to
  // ask_ at once.
  T evaluate(const Situation& at) const override { return ask_(at, references_.at(at)); }
  void addReadPlaces(ReadPlaces& places) const override { references_.addReadPlaces(places); }

 private:
  BoundReferences references_;
  Ask ask_;
};

// The unbound form, which holds names only. bind checks them against what the question expects and
// turns them into a BoundLookup.
template <class T, class Ask>
class Lookup final : public Ausdruck<T> {
 public:
  Lookup(Verweise verweise, Ask ask, Erwartung erwartung)
      : verweise_(std::move(verweise)), ask_(std::move(ask)), erwartung_(std::move(erwartung)) {}

  // Hands out pointers into this node, valid only while it lives.
  void collect(std::vector<const Verweis*>& verweise) const override {
    for (const Verweis& verweis : verweise_) verweise.push_back(&verweis);
  }
  std::unique_ptr<const Bound<T>> bind(Binding& binding) const override {
    // The checks come before the references are made, so a misuse surfaces while the rule is bound
    // and not when it runs.
    if (erwartung_.anzahl == Erwartung::Anzahl::mehrere) requireSeveral(verweise_);
    for (const Verweis& verweis : verweise_) binding.require(verweis, erwartung_);
    // ask_ is copied, not moved: the node stays usable and can be bound again.
    return std::make_unique<BoundLookup<T, Ask>>(binding.references(verweise_), ask_);
  }

 private:
  Verweise verweise_;
  Ask ask_;
  Erwartung erwartung_;
};

template <class T, class Ask>
Handle<Ausdruck<T>> lookup(Verweise verweise, Ask ask, Erwartung erwartung = {}) {
  return Handle<Ausdruck<T>>(
      std::make_shared<Lookup<T, Ask>>(std::move(verweise), std::move(ask), std::move(erwartung)));
}

inline Verweise verweiseOf(Bezuege bezuege) {
  Verweise verweise;
  for (const Bezug& bezug : bezuege) verweise.push_back(bezug.verweis());
  return verweise;
}

// Reads the value of one field.
template <class T, class Ask>
Handle<Ausdruck<T>> lookupValue(const Bezug& bezug, Ask ask,
                                Erwartung erwartung = {.anzahl = Erwartung::Anzahl::eines}) {
  // The list holds a single name, so ask gets just the first reference. An erwartung passed by the
  // caller replaces the default as a whole, its anzahl included.
  return lookup<T>(
      {bezug.verweis()},
      [ask](const Situation& at, const References& references) { return ask(at, references[0]); },
      std::move(erwartung));
}

// --- "Combination" computes with its operands, or passes over them

template <class T, class Compute, class... Operand>
class BoundCombination final : public Bound<T> {
 public:
  BoundCombination(Compute compute, std::unique_ptr<const Bound<Operand>>... operands)
      : compute_(std::move(compute)), operands_(std::move(operands)...) {}
  // compute_ gets the operands themselves, not their values. It decides which of them to evaluate
  // and when, so it can leave one out whose value no longer matters.
  T evaluate(const Situation& at) const override {
    return std::apply([&](const auto&... operands) { return compute_(at, *operands...); }, operands_);
  }
  // Visits also the operands that compute_ may pass over: this tells what can be read, not what
  // one run reads.
  void addReadPlaces(ReadPlaces& places) const override {
    std::apply([&](const auto&... operands) { (operands->addReadPlaces(places), ...); }, operands_);
  }

 private:
  Compute compute_;
  std::tuple<std::unique_ptr<const Bound<Operand>>...> operands_;
};

template <class T, class Compute, class... Operand>
class Combination final : public Ausdruck<T> {
 public:
  explicit Combination(Compute compute, const Handle<Ausdruck<Operand>>&... operands)
      : compute_(std::move(compute)), operands_(operands...) {}

  void collect(std::vector<const Verweis*>& verweise) const override {
    std::apply([&](const auto&... operands) { (operands->collect(verweise), ...); }, operands_);
  }
  std::unique_ptr<const Bound<T>> bind(Binding& binding) const override {
    return std::apply(
        [&](const auto&... operands) {
          // The operands are bound as arguments of one call, so C++ leaves open which is bound
          // first. collect, being a comma fold, does go from left to right.
          return std::make_unique<BoundCombination<T, Compute, Operand...>>(compute_,
                                                                            operands->bind(binding)...);
        },
        operands_);
  }

 private:
  Compute compute_;
  std::tuple<Handle<Ausdruck<Operand>>...> operands_;
};

// T is given by the caller, the other types are deduced. compute must accept the situation and
// then one Bound for each operand, in the order of the handles.
template <class T, class Compute, class... Operand>
Handle<Ausdruck<T>> combine(Compute compute, const Handle<Ausdruck<Operand>>&... operands) {
  return Handle<Ausdruck<T>>(std::make_shared<Combination<T, Compute, Operand...>>(compute, operands...));
}

// An operation on values. The last operand is read first: it decides which exception is reported when several
// cannot be read.
template <class T, class Operand, class Compute>
Handle<Ausdruck<T>> calculate(Compute compute, const Handle<Ausdruck<Operand>>& a,
                              const Handle<Ausdruck<Operand>>& b) {
  return combine<T>(
      [compute](const Situation& at, const Bound<Operand>& left, const Bound<Operand>& right) {
        // The local variable forces the order; with both calls as arguments C++ would leave it
        // open. The operands keep their places: for 7 and 2 this reads 2, then 7, and calls
        // compute(7, 2).
        const Operand second = right.evaluate(at);
        return compute(left.evaluate(at), second);
      },
      a, b);
}

template <class T, class Operand, class Compute>
Handle<Ausdruck<T>> calculate(Compute compute, const Handle<Ausdruck<Operand>>& a) {
  // Here compute sees a plain value and not the situation.
  return combine<T>(
      [compute](const Situation& at, const Bound<Operand>& operand) { return compute(operand.evaluate(at)); },
      a);
}

}  // namespace ostralrules_54_0::rulebook
