// The trees behind bedingung.h: first as they are written, then as a rule evaluates them.
//
// A written tree (Ausdruck) holds names and never changes, so several rules may share it. Each rule binds it
// to its place in the Datenart (binding.h) and gets a tree of its own (Bound), in which all names are
// addresses. That one never changes either: any number of threads may evaluate it.
#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "rules/engine/runtime_controller.h"
#include "rules/rulebook/bedingung.h"

namespace ostralrules_54_0::rulebook {

class Binding;
class ReadPlaces;

// A name and what is meant by it.
struct Verweis {
  std::string name;
  std::string spalte = {};
  std::optional<std::string> schluessel = {};
  bool alle = false;
  bool hier = false;
  std::optional<Bedingung> filter = {};
};

// What the parts of a tree keep from one state to the next while a rule visits its states.
class CallMemory {
 public:
  class Entry {
   public:
    virtual ~Entry() = default;
  };

  explicit CallMemory(std::size_t size) : entries_(size) {}

  // The entry at a place that Binding::reserveMemory gave out; `make` makes it when it is first asked for.
  template <class T, class Make>
  T& get(std::size_t place, Make make) {
    if (!entries_[place]) entries_[place] = make();
    return static_cast<T&>(*entries_[place]);
  }

 private:
  std::vector<std::unique_ptr<Entry>> entries_;
};

// Where a tree is evaluated.
struct Situation {
  const RuntimeController& controller;
  const IterationState& state;
  CallMemory& memory;
};

template <class T>
class Bound {
 public:
  virtual ~Bound() = default;
  virtual T evaluate(const Situation& at) const = 0;
  virtual void addReadPlaces(ReadPlaces& places) const = 0;
};

template <class T>
class Ausdruck {
 public:
  virtual ~Ausdruck() = default;
  // Adds everything that the tree refers to, without what stands in filters.
  virtual void collect(std::vector<const Verweis*>& verweise) const = 0;
  virtual std::unique_ptr<const Bound<T>> bind(Binding& binding) const = 0;
};

// A list of bound references. Those with a filter are completed for each call of the rule, since a filter
// asks the payload.
class BoundReferences {
 public:
  using Filter = std::unique_ptr<const Bound<ValidationResult>>;  // null: keeps all

  // `filters` is empty, or has an element for each reference.
  BoundReferences(RuntimeController::References references, std::vector<Filter> filters,
                  std::size_t memoryPlace)
      : references_(std::move(references)), filters_(std::move(filters)), memoryPlace_(memoryPlace) {}

  const RuntimeController::References& at(const Situation& situation) const {
    return filters_.empty() ? references_ : filtered(situation);
  }
  void addReadPlaces(ReadPlaces& places) const;

 private:
  const RuntimeController::References& filtered(const Situation& situation) const;

  RuntimeController::References references_;
  std::vector<Filter> filters_;
  std::size_t memoryPlace_;
};

}  // namespace ostralrules_54_0::rulebook
