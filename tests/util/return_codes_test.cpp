/*
 * Looks up the names of numeric return codes and writes one of them to a stream; a number without
 * a code, even one in a gap between known codes, gives a fixed text instead of null.
 */
#include "util/return_codes.h"

#include <gtest/gtest.h>

#include <sstream>

namespace zolt::util {
namespace {

TEST(ReturnCodes, HaveTheirHostNames) {
  const struct {
    std::int32_t code;
    const char* name;
  } cases[] = {
      {0, "ZOLT_OK"},
      {610001002, "ZOLT_GLOBAL_PRUEF_FEHLER"},
      {610001869, "ZOLT_GLOBAL_NUTZDATENHEADER_EMPFAENGER_NICHT_KORREKT"},
      {610101200, "ZOLT_TRANSFER_COM_ERROR"},
      {610501015, "ZOLT_PRINT_PDFCALLBACK"},  // the last one
      {-1, "UNKNOWN_ERROR_CODE"},
      {1, "UNKNOWN_ERROR_CODE"},
      {610001004, "UNKNOWN_ERROR_CODE"},  // a gap inside a family
      {610501016, "UNKNOWN_ERROR_CODE"},
  };
  // EXPECT_STREQ compares the characters, where EXPECT_EQ would compare the two pointers.
  for (const auto& c : cases) EXPECT_STREQ(returnCodeName(c.code), c.name) << c.code;
}

TEST(ReturnCodes, AppendOnlyTheNameToAStream) {
  std::ostringstream out;
  out << "Rueckgabe: ";
  writeReturnCodeName(out, ZOLT_GLOBAL_HINWEISE);
  EXPECT_EQ(out.str(), "Rueckgabe: ZOLT_GLOBAL_HINWEISE");
}

}  // namespace
}  // namespace zolt::util
