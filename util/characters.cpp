/*
 * Changes the case of UTF-8 texts and finds the first place where a text holds something that is
 * not accepted. Case and the check by table go through lookupCharacter(), which reaches the table
 * entry by way of an index over the code points. The other check runs an automaton over the bytes,
 * built once from the same table and the list of letters with marks. Both checks give a byte
 * position, or npos for a text that fits, and checkAllowedCharacters() chooses between them.
 */
#include "util/characters.h"

#include <iterator>
#include <vector>

#include "util/text.h"

namespace zolt::util {

namespace {

constexpr std::size_t kNone = std::string_view::npos;
constexpr std::string_view kCombiningCaron = "\u030C";
// Its capital is no character of its own, but "J" with the mark.
constexpr char16_t kSmallJWithCaron = u'\u01F0';

using Class = CharacterClass;
using Category = CharacterCategory;
constexpr CharacterEntry kCharacters[] = {
#include "util/character_table.inc"
};
// Not allowed and without a partner, so a character outside the table fails the check by table and
// passes the case functions unchanged.
constexpr CharacterEntry kUnknown = {kNoCodePoint, Class::kNone, Category::kNone, 0, false, 0, {}};

// For each code point its place in the table, counted from 1; 0 for one that is not there.
constexpr auto kPlaces = [] {
  // As long as the code point of the last entry needs, so that one must be the largest. A larger
  // one before it would be written outside the array, which does not compile in a constant.
  std::array<std::uint16_t, kCharacters[std::size(kCharacters) - 1].codePoint + 1> places{};
  std::uint16_t place = 0;
  for (const CharacterEntry& entry : kCharacters) places[entry.codePoint] = ++place;
  return places;
}();

// Gives the start of the character, not the position behind it, to which nextCodePoint() has moved
// on.
std::size_t firstDisallowed(std::string_view text, bool allowTabsAndLineEnds) {
  for (std::size_t position = 0; position < text.size();) {
    const std::size_t start = position;
    const char16_t codePoint = nextCodePoint(position, text);
    const bool isTabOrLineEnd = codePoint == u'\t' || codePoint == u'\r' || codePoint == u'\n';
    if (!lookupCharacter(codePoint).allowed && !(allowTabsAndLineEnds && isTabOrLineEnd)) return start;
  }
  return kNone;
}

// Each of the letters may carry each of the marks. A pair of marks stands behind its first one.
struct MarkedLetters {
  std::string_view letters;
  std::string_view marks;
};
constexpr MarkedLetters kMarkedLetters[] = {
    {"A a", "\u030B"},
    {"C c", "\u0300 \u0304 \u0306 \u0308 \u0315 \u0323 \u0326"},
    {"D d", "\u0302"},
    {"F f", "\u0300 \u0304"},
    {"G g", "\u0300"},
    {"H", "\u0304 \u0326 \u0331"},
    {"h", "\u0304 \u0326"},
    {"J", "\u0301 \u030C"},
    {"j ÿ Ī ī", "\u0301"},
    {"K k", "\u0300 \u0302 \u0304 \u0307 \u0315 \u031B \u0326"},
    {"L l", "\u0302 \u0325 \u0325\u0304 \u0326"},
    {"M m", "\u0300 \u0302 \u0306 \u0310"},
    {"N n", "\u0302 \u0304 \u0306 \u0326"},
    {"P p", "\u0300 \u0304 \u0315 \u0323"},
    {"R r", "\u0306 \u0325 \u0325\u0304"},
    {"S s", "\u0300 \u0304 \u0331"},
    {"T", "\u0300 \u0304 \u0308 \u0315 \u031B"},
    {"t", "\u0300 \u0304 \u0315 \u031B"},
    {"U u", "\u0307"},
    {"Z z", "\u0300 \u0304 \u0306 \u0308 \u0327"},
    {"Ç ç", "\u0306"},
    {"Û û Ḳ ḳ Ṣ ṣ Ṭ ṭ", "\u0304"},
    {"Č č", "\u0315 \u0323"},
    {"ē ō", "\u030D"},
    {"Ž ž", "\u0326 \u0327"},
    {"Ạ ạ Ọ ọ", "\u0308"},
    {"Ụ ụ", "\u0304 \u0308"},
};

// Reads a text byte by byte and knows after each whether what was read can still become an accepted text.
class CharacterAutomaton {
 public:
  CharacterAutomaton() {
    addState(false);
    for (const CharacterEntry& entry : kCharacters) {
      // A mark is no character by itself; it is accepted behind the letters listed above.
      if (entry.characterClass == Class::kMark) continue;
      std::string character;
      appendUtf8(character, entry.codePoint);
      accept(character);
    }
    for (const auto& [letters, marks] : kMarkedLetters) {
      for (const std::string& letter : splitAtAny(letters, " ")) {
        for (const std::string& mark : splitAtAny(marks, " ")) accept(letter + mark);
      }
    }
    // Where a character may end, any other may begin.
    for (State& state : states_) {
      // The entry for the blank doubles as the sign that a character may end here. It is a true
      // transition as well, since a blank is a whole character and leads back to the start.
      if (state[' '] != kStart) continue;
      for (std::size_t byte = 0; byte < state.size(); ++byte) {
        // Fills the free bytes only, so a mark that continues the letter keeps its own way. After
        // "C" the byte 0xCC leads on to a mark, while "D" begins the next character.
        if (state[byte] == kRejected) state[byte] = states_[kStart][byte];
      }
    }
  }

  // Where the first byte stands that no accepted text has there, or the end of a text that breaks off. npos
  // for an accepted text.
  std::size_t run(std::string_view text) const {
    std::uint8_t state = kStart;
    for (std::size_t position = 0; position < text.size(); ++position) {
      state = states_[state][static_cast<unsigned char>(text[position])];
      if (state == kRejected) return position;
    }
    // A text that ends within a character of several bytes is in a state without that sign, and
    // its length is the answer.
    return states_[state][' '] == kStart ? kNone : text.size();
  }

 private:
  // The next state for each byte. There are about 150 states.
  using State = std::array<std::uint8_t, 256>;
  static constexpr std::uint8_t kStart = 0;
  // Also the limit for the number of states: their numbers are bytes and must stay below this one.
  static constexpr std::uint8_t kRejected = 255;

  // A character must come after those that are its beginning.
  void accept(std::string_view character) {
    std::uint8_t state = kStart;
    for (const char byte : character.substr(0, character.size() - 1)) {
      const auto index = static_cast<unsigned char>(byte);
      // kStart means that a shorter character ends with this byte. The new state then keeps that
      // end possible: once "C" is accepted, adding "C" with a mark must not lose the plain "C".
      if (states_[state][index] == kStart || states_[state][index] == kRejected) {
        const std::uint8_t added = addState(states_[state][index] == kStart);
        // Looks the state up again, because addState() may have moved the vector's memory.
        states_[state][index] = added;
      }
      state = states_[state][index];
    }
    // Overwrites what was there, which would cut off longer characters with this beginning. Hence
    // the order that accept() asks for.
    states_[state][static_cast<unsigned char>(character.back())] = kStart;
  }

  std::uint8_t addState(bool mayEndHere) {
    states_.emplace_back().fill(kRejected);
    if (mayEndHere) states_.back()[' '] = kStart;
    return static_cast<std::uint8_t>(states_.size() - 1);
  }

  std::vector<State> states_;
};

}  // namespace

const CharacterEntry& lookupCharacter(char16_t codePoint) {
  const std::size_t place = codePoint < kPlaces.size() ? kPlaces[codePoint] : 0;
  return place == 0 ? kUnknown : kCharacters[place - 1];
}

std::string toLowerUtf8(std::string_view text) {
  std::string lower;
  lower.reserve(text.size());
  for (std::size_t position = 0; position < text.size();) {
    const std::size_t start = position;
    const CharacterEntry& entry = lookupCharacter(nextCodePoint(position, text));
    const std::string_view character = text.substr(start, position - start);
    // A "J" before the mark is already "j" in the output, so both "J" and "j" with the mark become
    // the one character U+01F0.
    if (character == kCombiningCaron && lower.ends_with('j')) {
      lower.pop_back();
      appendUtf8(lower, kSmallJWithCaron);
    } else if (entry.category == Category::kUpperCaseLetter && entry.casePartner != 0) {
      appendUtf8(lower, entry.casePartner);
    } else {
      lower += character;
    }
  }
  return lower;
}

std::string toUpperUtf8(std::string_view text) {
  std::string upper;
  upper.reserve(text.size());
  for (std::size_t position = 0; position < text.size();) {
    const std::size_t start = position;
    const CharacterEntry& entry = lookupCharacter(nextCodePoint(position, text));
    if (entry.codePoint == kSmallJWithCaron) {
      // The way back from toLowerUtf8(): one character of two bytes becomes a letter and a mark,
      // three bytes in all.
      upper.append("J").append(kCombiningCaron);
    } else if (entry.category == Category::kLowerCaseLetter && entry.casePartner != 0) {
      appendUtf8(upper, entry.casePartner);
    } else {
      upper += text.substr(start, position - start);
    }
  }
  return upper;
}

int compareIgnoreCase(std::string_view a, std::string_view b) {
  // Compares bytes and not by a language's order: "Zebra" comes before "ärger", since the first
  // byte of "ä" is greater than "z".
  return toLowerUtf8(a).compare(toLowerUtf8(b));
}

bool checkAllowedCharacters(std::string_view text, bool byTable, std::size_t* rejectedAt) {
  const std::size_t rejected = byTable ? firstDisallowed(text, false) : runAllowedCharacterAutomaton(text);
  if (rejectedAt) *rejectedAt = rejected;
  return rejected == kNone;
}

std::size_t endOfFirstDisallowed(std::string_view text, bool allowTabsAndLineEnds) {
  const std::size_t start = firstDisallowed(text, allowTabsAndLineEnds);
  return start == kNone ? kNone : start + utf8Left(text.substr(start), 1).size();
}

std::size_t runAllowedCharacterAutomaton(std::string_view text) {
  // Built at the first call and kept, since it goes through the whole table.
  static const CharacterAutomaton automaton;
  // Takes one zero byte away, not several. Positions stay right because it stood at the end.
  if (text.ends_with('\0')) text.remove_suffix(1);
  return automaton.run(text);
}

}  // namespace zolt::util
