#include "rules/base/pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include <algorithm>
#include <mutex>
#include <new>
#include <stdexcept>
#include <unordered_map>
#include <utility>

namespace ostralrules_54_0 {

namespace {

// The one copy of all threads. Nothing is kept of an expression that does not compile.
const Pattern& getSharedPattern(const std::string& expression) {
  static std::mutex mutex;
  static std::unordered_map<std::string, Pattern> patterns;
  const std::lock_guard lock(mutex);
  return patterns.try_emplace(expression, expression).first->second;
}

}  // namespace

struct Pattern::Code {
  explicit Code(pcre2_code* compiled) : code(compiled) {
    std::uint32_t captures = 0;
    pcre2_pattern_info(code, PCRE2_INFO_CAPTURECOUNT, &captures);
    groupCount = captures + 1;
    // Machine code is twice as fast. Where the system forbids it, PCRE2 goes on with its interpreter.
    pcre2_jit_compile(code, PCRE2_JIT_COMPLETE);
  }
  Code(const Code&) = delete;
  Code& operator=(const Code&) = delete;
  ~Code() { pcre2_code_free(code); }

  pcre2_code* code;
  std::uint32_t groupCount;  // with the whole match
};

Pattern::Pattern(const std::string& expression, std::uint32_t options) {
  int error = 0;
  std::size_t errorOffset = 0;
  pcre2_code* code =
      pcre2_compile(reinterpret_cast<PCRE2_SPTR>(expression.data()), expression.size(),
                    options | PCRE2_ANCHORED | PCRE2_ENDANCHORED | PCRE2_UTF, &error, &errorOffset, nullptr);
  if (!code) throw std::runtime_error("Pattern " + expression + " nicht valide");
  code_ = std::make_shared<const Code>(code);
}

bool Pattern::matches(std::string_view value) const { return Matcher(*this, value).matches(); }

// Where PCRE2 writes the offsets of a match. Each thread keeps one for its next matcher, so that matching
// allocates nothing.
struct Matcher::MatchData {
  explicit MatchData(std::uint32_t groupCount)
      : room(std::max(groupCount, 16u)), data(pcre2_match_data_create(room, nullptr)) {
    if (!data) throw std::bad_alloc();
  }
  MatchData(const MatchData&) = delete;
  MatchData& operator=(const MatchData&) = delete;
  ~MatchData() { pcre2_match_data_free(data); }

  static std::unique_ptr<MatchData>& spare() {
    thread_local std::unique_ptr<MatchData> spare;
    return spare;
  }

  const std::size_t* offsets() const { return pcre2_get_ovector_pointer(data); }

  std::uint32_t room;  // for so many groups
  pcre2_match_data* data;
  std::size_t position = 0;  // where the next search begins
  bool hasMatch = false;
};

Matcher::Matcher(const Pattern& pattern, std::string_view value)
    : pattern_(pattern), value_(value), data_(std::move(MatchData::spare())) {
  const std::uint32_t groupCount = pattern.code_->groupCount;
  if (!data_ || data_->room < groupCount) data_ = std::make_unique<MatchData>(groupCount);
  data_->position = 0;
  data_->hasMatch = false;
}

Matcher::~Matcher() {
  // With the match data the interpreter keeps its stack, which grows with the value.
  if (value_.size() < 4096) MatchData::spare() = std::move(data_);
}

bool Matcher::matches() {
  data_->position = 0;
  data_->hasMatch = false;
  return find() && data_->offsets()[0] == 0 && data_->offsets()[1] == value_.size();
}

bool Matcher::find() {
  // Every match ends with the value, so behind an empty one there is only the same again.
  const bool isExhausted = data_->hasMatch && data_->offsets()[0] == data_->offsets()[1];
  data_->hasMatch = false;
  if (isExhausted) return false;

  const auto search = [&](std::uint32_t options) {
    return pcre2_match(pattern_.code_->code, reinterpret_cast<PCRE2_SPTR>(value_.data()), value_.size(),
                       data_->position, options, data_->data, nullptr);
  };
  int result = search(0);
  if (result == PCRE2_ERROR_JIT_STACKLIMIT) result = search(PCRE2_NO_JIT);  // takes its stack from the heap
  data_->hasMatch = result > 0;
  if (data_->hasMatch) data_->position = data_->offsets()[1];
  return data_->hasMatch;
}

std::string_view Matcher::group(std::size_t number) const {
  if (!data_->hasMatch || number >= groupCount()) return {};
  const std::size_t begin = data_->offsets()[2 * number];
  const std::size_t end = data_->offsets()[2 * number + 1];
  return begin == PCRE2_UNSET ? std::string_view() : value_.substr(begin, end - begin);
}

std::size_t Matcher::groupCount() const { return pattern_.code_->groupCount; }

const Pattern& getCachedPattern(const std::string& expression) {
  // What a thread asked for once it finds again without a lock.
  thread_local std::unordered_map<std::string, const Pattern*> known;
  const Pattern*& pattern = known[expression];
  if (!pattern) pattern = &getSharedPattern(expression);
  return *pattern;
}

}  // namespace ostralrules_54_0
