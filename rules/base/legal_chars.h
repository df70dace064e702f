// Which characters the values of a Datenart may use.
#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string_view>

namespace ostralrules_54_0 {

struct CodePointRange {  // both ends included
  std::uint32_t first;
  std::uint32_t last;
};

// Sequences of code points that are legal as a whole, beside the ranges of single ones.
class LegalCharTrie {
 public:
  void insert(std::u32string_view sequence);            // an empty sequence changes nothing
  const LegalCharTrie* find(char32_t codePoint) const;  // null: no sequence goes on with it
  bool isTerminal() const { return terminal_; }
  bool hasChildren() const { return !children_.empty(); }

 private:
  std::map<char32_t, LegalCharTrie> children_;
  bool terminal_ = false;
};

// Refers to the ranges (ascending, without overlap) and the trie, which must outlive it. Without both every
// character up to U+FFFF is legal; `deactivated` then lifts that limit, too.
class LegalCharTester {
 public:
  LegalCharTester(std::span<const CodePointRange> ranges, const LegalCharTrie& trie, bool deactivated)
      : ranges_(ranges), trie_(trie), deactivated_(deactivated) {}

  // False for a value that is not UTF-8. The longest known sequence at a place decides about it.
  bool test(std::string_view value) const;

 private:
  bool isInRange(char32_t codePoint) const;

  std::span<const CodePointRange> ranges_;
  const LegalCharTrie& trie_;
  bool deactivated_;
};

}  // namespace ostralrules_54_0
