#include "util/return_codes.h"

#include <algorithm>
#include <iterator>
#include <ostream>

namespace zolt::util {

namespace {

struct Row {
  std::int32_t code;
  const char* name;
};

constexpr Row kRows[] = {
#define RETURN_CODE(code, name) {code, #name},
#include "util/return_codes.inc"
#undef RETURN_CODE
};

static_assert(std::ranges::is_sorted(kRows, {}, &Row::code));

}  // namespace

const char* returnCodeName(std::int32_t code) {
  const Row* row = std::ranges::lower_bound(kRows, code, {}, &Row::code);
  return row != std::end(kRows) && row->code == code ? row->name : "UNKNOWN_ERROR_CODE";
}

void writeReturnCodeName(std::ostream& out, std::int32_t code) { out << returnCodeName(code); }

}  // namespace zolt::util
