// Regular expressions that are searched in a text, match after match.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

namespace zolt::util {

// A compiled pattern. Any number of threads may search with it at once.
class Regex {
 public:
  // `utf` makes pattern and subjects UTF-8; `options` are PCRE2 compile options. Throws std::runtime_error
  // "Pattern <pattern> nicht valide".
  explicit Regex(const std::string& pattern, bool utf, std::uint32_t options = 0);
  ~Regex();
  Regex(const Regex&) = delete;
  Regex& operator=(const Regex&) = delete;

 private:
  friend class RegexMatchIterator;
  struct Code;
  std::unique_ptr<const Code> code_;
};

// Walks over the matches of one pattern in one text. For one thread.
//
// Refers to both, so both must outlive it. When the text changes, what was found in it is lost; only first()
// may follow, which searches the new text.
class RegexMatchIterator {
 public:
  RegexMatchIterator(const Regex& regex, const std::string& subject);
  RegexMatchIterator(const Regex&&, const std::string&) = delete;
  RegexMatchIterator(const Regex&, const std::string&&) = delete;
  ~RegexMatchIterator();
  RegexMatchIterator(const RegexMatchIterator&) = delete;
  RegexMatchIterator& operator=(const RegexMatchIterator&) = delete;

  // The next match, or the first one. False when there is none, also for a subject that is not UTF-8 where it
  // should be; the iterator then still stands on the match before.
  bool next();
  bool first();
  // Whether the first match, as found from the left, is the whole text: "a|ab" finds only the "a" of "ab".
  bool matchesWhole();

  // The current match: its groups (0 is all of it), the text since the match before it and the text behind
  // it. A group that took no part or does not exist is empty and has the range 0, 0, as everything before the
  // first match.
  std::string group(std::size_t number) const;
  std::pair<std::size_t, std::size_t> groupRange(std::size_t number) const;  // start and end
  std::size_t groupCount() const;                                            // group 0 included
  std::string prefix() const;
  std::string suffix() const;

 private:
  struct MatchData;

  const Regex& regex_;
  const std::string& subject_;
  std::unique_ptr<MatchData> matchData_;
  std::size_t position_ = 0;  // where the next search starts
  std::size_t prefixStart_ = 0;
  std::size_t matchStart_ = 0;
  std::size_t matchEnd_ = 0;
};

// The Unicode version that the patterns know, such as "14.0.0".
std::string getUnicodeVersion();

}  // namespace zolt::util
