// Regular expressions of the rules runtime: a pattern always stands for a whole value.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

// A compiled expression (PCRE2, UTF-8). Copies share it, any number of threads may match with it at once.
class Pattern {
 public:
  // Throws std::runtime_error "Pattern <expression> nicht valide". `options` are PCRE2 compile options.
  explicit Pattern(const std::string& expression, std::uint32_t options = 0);

  // True when the whole value matches; false also for a value that is not UTF-8. Cheapest way to ask when no
  // groups are needed.
  bool matches(std::string_view value) const;

 private:
  friend class Matcher;
  struct Code;
  std::shared_ptr<const Code> code_;
};

// One pattern on one value, with the groups of the match. Refers to both, so both must outlive it. For one
// thread.
class Matcher {
 public:
  Matcher(const Pattern& pattern, std::string_view value);
  Matcher(const Pattern&&, std::string_view) = delete;
  Matcher(const Matcher&) = delete;
  Matcher& operator=(const Matcher&) = delete;
  ~Matcher();

  bool matches();
  // Searches on from the end of the last match.
  bool find();
  // Text of a group in the last match, 0 for all of it. Empty without match, for a group that took no part
  // and for a number that the pattern lacks.
  std::string_view group(std::size_t number) const;
  std::size_t groupCount() const;  // capture groups and the whole match

 private:
  struct MatchData;
  const Pattern& pattern_;
  std::string_view value_;
  std::unique_ptr<MatchData> data_;
};

// The pattern for a text, compiled once per process. The reference stays valid; an invalid text throws on
// every call. Callable from any thread.
const Pattern& getCachedPattern(const std::string& expression);

}  // namespace ostralrules_54_0
