#include "rules/base/legal_chars.h"

#include "rules/base/utf8.h"

namespace ostralrules_54_0 {

namespace {

// Walks as deep into the trie as the value leads and moves behind that sequence when it is legal.
bool skipLegalSequence(const LegalCharTrie& trie, std::string_view value, std::size_t& position) {
  const LegalCharTrie* node = &trie;
  std::size_t end = position;
  for (std::size_t next = end; node->hasChildren() && next < value.size(); end = next) {
    const auto codePoint = utf8Decode(value, next);
    const LegalCharTrie* child = codePoint ? node->find(*codePoint) : nullptr;
    if (!child) break;
    node = child;
  }
  if (node->isTerminal()) position = end;
  return node->isTerminal();
}

}  // namespace

void LegalCharTrie::insert(std::u32string_view sequence) {
  if (sequence.empty()) return;
  LegalCharTrie* node = this;
  for (const char32_t codePoint : sequence) node = &node->children_[codePoint];
  node->terminal_ = true;
}

const LegalCharTrie* LegalCharTrie::find(char32_t codePoint) const {
  const auto child = children_.find(codePoint);
  return child == children_.end() ? nullptr : &child->second;
}

bool LegalCharTester::test(std::string_view value) const {
  const bool hasSequences = trie_.hasChildren();
  const bool hasSet = hasSequences || !ranges_.empty();
  if (!hasSet && deactivated_) return true;

  std::size_t position = 0;
  while (position < value.size()) {
    if (hasSequences && skipLegalSequence(trie_, value, position)) continue;
    char32_t codePoint = static_cast<unsigned char>(value[position]);
    if (codePoint < 0x80) {  // most text: saves the call
      ++position;
    } else if (const auto decoded = utf8Decode(value, position)) {
      codePoint = *decoded;
    } else {
      return false;
    }
    if (hasSet ? !isInRange(codePoint) : codePoint > 0xFFFF) return false;
  }
  return true;
}

// From the front: there are few ranges, and nearly all text lies in the first of them.
bool LegalCharTester::isInRange(char32_t codePoint) const {
  for (const CodePointRange& range : ranges_) {
    if (codePoint <= range.last) return codePoint >= range.first;
  }
  return false;
}

}  // namespace ostralrules_54_0
