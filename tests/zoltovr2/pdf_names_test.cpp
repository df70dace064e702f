/*
 * Checks how the caller's PDF name, the number of blocks and the ticket of a block are combined
 * into a file name, and how such a name is converted to the code page of the file functions.
 */
#include "zoltovr2/pdf_names.h"

#include <gtest/gtest.h>

#include "host/zoltapi/delivery_data.h"
#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {
namespace {

TEST(PdfNames, FollowTheWishesOfTheCaller) {
  // With several blocks the ticket goes before the extension, which is sought after the last
  // separator, so /a.b/c becomes /a.b/c_T1. A %t in the file name is replaced instead, but not one
  // in a folder such as 100%tig, and a %t that comes from the ticket is not replaced again.
  const struct {
    const char* pdfName;
    std::size_t blocks;
    bool byTicket;
    const char* ticket;
    const char* name;
  } cases[] = {
      {"out/a.pdf", 1, false, "T1", "out/a.pdf"},
      {"out/a.pdf", 2, false, "T1", "out/a_T1.pdf"},
      {"/a.b/c", 2, false, "T1", "/a.b/c_T1"},
      {"out/", 2, false, "T1", "out/_T1"},
      {"C:a.pdf", 2, false, "T1", "C:a_T1.pdf"},
      {"out/%t-%t.pdf", 2, false, "%t1", "out/%t1-%t1.pdf"},
      {"", 1, false, "T1", ""},
      {"", 2, false, "T1", ""},
      {"out/a.pdf", 2, true, "T1", "T1"},
      {"out/a.pdf", 1, true, "", "Uebertragungsprotokoll"},
      // Nothing is lost, so that two tickets stay two names.
      {"a.pdf", 2, false, "Ł1", "a_Ł1.pdf"},
      // No ticket leads elsewhere.
      {"out/a.pdf", 1, true, "../../x", ".._.._x"},
      {"out/a.pdf", 1, true, "..", "__"},
      {"100%tig/a.pdf", 2, false, "T1", "100%tig/a_T1.pdf"},
      {"100%tig/%t.pdf", 2, false, "..", "100%tig/__.pdf"},
      {"out/a.pdf", 2, false, "x/../../b\n", "out/a_x_.._.._b_.pdf"},
  };
  // The names must not depend on the version in the header.
  for (const char* version : {"11", "12"}) {
    for (const auto& c : cases) {
      host::DeliveryParameters parameters;
      parameters.header.version = version;
      parameters.pdfName = c.pdfName;
      parameters.pdfByTicket = c.byTicket;
      EXPECT_EQ(createPdfIdentifier(parameters, c.blocks)->getPdfName(c.ticket), c.name);
    }
  }
}

TEST(PdfNames, FitTheCodePageOfTheFileFunctions) {
  using util::platform::CodePage;
  // A character missing from the code page becomes an underscore with a warning. The lone byte FC
  // is not valid UTF-8 and is passed through unchanged, also with a warning.
  const struct {
    const char* text;
    CodePage codePage;
    const char* converted;
    std::size_t warnings;
  } cases[] = {{"Müller", CodePage::kWindows1252, "M\xFCller", 0},
               {"Ł1", CodePage::kWindows1252, "_1", 1},
               {"\xFC", CodePage::kWindows1252, "\xFC", 1},
               {"Ł1", CodePage::kUtf8, "Ł1", 0}};
  for (const auto& c : cases) {
    const CapturedLog log;
    EXPECT_EQ(convertUtf8ToAnsi(c.text, c.codePage), c.converted);
    EXPECT_EQ(log.lines.size(), c.warnings) << c.text;
  }
}

}  // namespace
}  // namespace zolt::ovr2
