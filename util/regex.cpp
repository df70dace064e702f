#include "util/regex.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include <new>
#include <stdexcept>
#include <tuple>
#include <vector>

namespace zolt::util {

struct Regex::Code {
  explicit Code(pcre2_code* compiled) : code(compiled) {
    std::uint32_t options = 0;
    pcre2_pattern_info(code, PCRE2_INFO_ALLOPTIONS, &options);
    utf = (options & PCRE2_UTF) != 0;
  }
  Code(const Code&) = delete;
  Code& operator=(const Code&) = delete;
  ~Code() { pcre2_code_free(code); }

  pcre2_code* code;
  bool utf;
};

Regex::Regex(const std::string& pattern, bool utf, std::uint32_t options) {
  int error = 0;
  std::size_t errorOffset = 0;
  pcre2_code* code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                                   options | (utf ? PCRE2_UTF : 0), &error, &errorOffset, nullptr);
  if (!code) throw std::runtime_error("Pattern " + pattern + " nicht valide");
  code_ = std::make_unique<const Code>(code);
}

Regex::~Regex() = default;

// PCRE2 writes to its own offsets also when it finds nothing, so those of the current match are kept apart.
struct RegexMatchIterator::MatchData {
  explicit MatchData(const pcre2_code* code) : data(pcre2_match_data_create_from_pattern(code, nullptr)) {
    if (!data) throw std::bad_alloc();
    groups.resize(pcre2_get_ovector_count(data));
  }
  MatchData(const MatchData&) = delete;
  MatchData& operator=(const MatchData&) = delete;
  ~MatchData() { pcre2_match_data_free(data); }

  void keepGroups() {
    const std::size_t* offset = pcre2_get_ovector_pointer(data);
    for (auto& [start, end] : groups) {
      start = *offset++;
      end = *offset++;
      if (start == PCRE2_UNSET) start = end = 0;
    }
  }

  pcre2_match_data* data;
  std::vector<std::pair<std::size_t, std::size_t>> groups;
};

RegexMatchIterator::RegexMatchIterator(const Regex& regex, const std::string& subject)
    : regex_(regex), subject_(subject), matchData_(std::make_unique<MatchData>(regex.code_->code)) {}

RegexMatchIterator::~RegexMatchIterator() = default;

bool RegexMatchIterator::next() {
  // The search from the start has checked the whole text. Checking the rest of it again for each match would
  // take quadratic time.
  const std::uint32_t options = position_ == 0 ? 0 : PCRE2_NO_UTF_CHECK;
  const int result = pcre2_match(regex_.code_->code, reinterpret_cast<PCRE2_SPTR>(subject_.data()),
                                 subject_.size(), position_, options, matchData_->data, nullptr);
  if (result < 1) return false;
  matchData_->keepGroups();
  prefixStart_ = position_ == 0 ? 0 : matchEnd_;
  std::tie(matchStart_, matchEnd_) = matchData_->groups[0];
  position_ = matchEnd_;
  if (matchStart_ == matchEnd_) {
    // Behind an empty match the search goes on one character later, else it would find the same again.
    ++position_;
    while (regex_.code_->utf && position_ < subject_.size() && (subject_[position_] & 0xC0) == 0x80)
      ++position_;
  }
  return true;
}

bool RegexMatchIterator::first() {
  position_ = 0;
  return next();
}

bool RegexMatchIterator::matchesWhole() {
  return first() && matchStart_ == 0 && matchEnd_ == subject_.size();
}

std::string RegexMatchIterator::group(std::size_t number) const {
  const auto [start, end] = groupRange(number);
  return subject_.substr(start, end - start);
}

std::pair<std::size_t, std::size_t> RegexMatchIterator::groupRange(std::size_t number) const {
  return number < groupCount() ? matchData_->groups[number] : std::pair<std::size_t, std::size_t>();
}

std::size_t RegexMatchIterator::groupCount() const { return matchData_->groups.size(); }

std::string RegexMatchIterator::prefix() const {
  return subject_.substr(prefixStart_, matchStart_ - prefixStart_);
}

std::string RegexMatchIterator::suffix() const { return subject_.substr(matchEnd_); }

std::string getUnicodeVersion() {
  const int size = pcre2_config(PCRE2_CONFIG_UNICODE_VERSION, nullptr);
  if (size < 0) throw std::runtime_error("getUnicodeVersion: Buffersize nicht korrekt");
  std::string version(size, '\0');
  if (pcre2_config(PCRE2_CONFIG_UNICODE_VERSION, version.data()) < 1) {
    throw std::runtime_error("getUnicodeVersion: Fehler in Funktionsaufruf");
  }
  version.pop_back();  // the zero byte at its end
  return version;
}

}  // namespace zolt::util
