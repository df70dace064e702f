// What a rule reads of the payload, written so that it can be compared with the form.
//
// Places stand in the order in which the rule names them, each once. Those in the group of the field that its
// findings name, and in the same occurrence of it, go by their path from there, the group itself by "."; all
// others by their whole path. Behind a group that can repeat stands which occurrences are read:
//
//   /Verein/Konto/Bank          the one that the rule is checking
//   /Verein/Konto[*]/Bank       all
//   /Verein/Konto[West]/Bank    the one with this key
//   /Verein/Konto[*]/Bank mit (Betrag, hier Kasse)
//                               those that a condition keeps: it reads Betrag in the group of Bank, and Kasse
//                               as the rule itself does
//   Art->Beitrag                the entry in a column of the value table
#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "rules/rulebook/ausdruck.h"
#include "rules/rulebook/datenart.h"

namespace ostralrules_54_0::rulebook {

class ReadPlaces {
 public:
  // `gruppe`: that short paths begin in. Within a filter `around` holds the places of the rule.
  ReadPlaces(const Datenart& datenart, std::string gruppe, const ReadPlaces* around = nullptr)
      : datenart_(datenart), gruppe_(std::move(gruppe)), around_(around) {}

  // `filter` is null for a reference without one.
  void add(const FieldReference& reference, const Bound<ValidationResult>* filter);
  // A value that all occurrences of the group at a position of its address are searched for.
  void addRepetition(const FieldReference& reference, std::size_t position);

  std::string text() const;  // divided by ", "

 private:
  std::string show(const FieldReference& reference, std::size_t repetition) const;
  void add(std::string place);

  const Datenart& datenart_;
  const std::string gruppe_;
  const ReadPlaces* const around_;
  std::vector<std::string> places_;
};

}  // namespace ostralrules_54_0::rulebook
