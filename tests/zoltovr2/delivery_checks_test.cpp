/*
 * Runs steps that look at a delivery as a whole: its compressed size, the number of blocks, their
 * tickets and write access for the PDF files. Each test prepares a CheckedDelivery, runs a step
 * and compares the code, in places also the log. For write access a fixture supplies a temporary
 * folder and two blocks, and the tests also look at what the step does to the folder.
 */
#include "zoltovr2/steps/delivery_checks.h"

#include <gtest/gtest.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <utility>

#include "tests/temporary_folder.h"
#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ovr2 {
namespace {

using Lines = std::vector<std::string>;

// Nothing can make random bytes smaller; of four equal halves only one remains.
TEST(CheckCompressedSize, CountsWhatIsSent) {
  // The fixed seed gives the same bytes in each run.
  std::mt19937 random(1);
  std::string text(10'000, '\0');
  for (char& byte : text) byte = static_cast<char>(random());
  // The right side is put together from the old text before it is appended, so 10,000 bytes become
  // 40,000.
  text += text + text + text;
  CheckedDelivery delivery(text);
  // The range lies in the XML that the input holds; text only supplies the length, here that of
  // the whole XML.
  delivery.input.setDatenTeil(delivery.input.getTransferXml().data(), text.size());

  // The exact size depends on the compression library: 10,000 bytes and little more, as Base64 in lines.
  CheckCompressedSize tooStrict(13'000);
  // An assertion, because the code below takes the size from this log line.
  ASSERT_EQ(delivery.run(tooStrict), 610001026);
  ASSERT_EQ(delivery.log.lines.size(), 1U);
  const std::string& line = delivery.log.lines.front();
  const std::string begin = "4 Die berechnete Groesse des komprimierten Datenteils ist zu gross: ";
  ASSERT_EQ(line.substr(0, begin.size()), begin);
  EXPECT_EQ(line.substr(line.find(", ")), ", erlaubt: 13000");
  const std::uint64_t size = std::stoull(line.substr(begin.size()));
  // 10,000 bytes make 13,336 Base64 characters, and line breaks and the overhead of compression
  // come on top. Without compression the 40,000 bytes would need 53,336 characters, far above the
  // upper bound.
  EXPECT_GT(size, 13'700U);
  EXPECT_LT(size, 14'500U);

  // The limit itself is still permitted; one less is refused.
  CheckCompressedSize exact(size);
  EXPECT_EQ(delivery.run(exact), 0);
  CheckCompressedSize oneLess(size - 1);
  EXPECT_EQ(delivery.run(oneLess), 610001026);
}

TEST(CheckMaxNumSammeldaten, AllowsAsManyBlocksAsTheDatenart) {
  // Without allowMultipleData one block is the limit, and a second gives another code than
  // exceeding a stated number. No block at all is an error too.
  const struct {
    InfoList info;
    std::size_t blocks;
    std::int32_t code;
  } cases[] = {{{}, 1, 0},
               {{}, 2, 610301110},
               {{{"allowMultipleData", "3"}}, 3, 0},
               {{{"allowMultipleData", "3"}}, 4, 610301115},
               {{{"allowMultipleData", "3"}}, 0, 610001032}};
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    for (std::size_t i = 0; i < c.blocks; ++i) delivery.addBlock();
    CheckMaxNumSammeldaten step{DataProcessingInfo(c.info)};
    EXPECT_EQ(delivery.run(step), c.code) << c.blocks;
  }
}

TEST(CheckNutzdatenTickets, WantsDifferentFileNames) {
  // A lone ticket may hold a slash, but with two blocks each must do as a file name. That check
  // comes before the one for duplicates: "a:b" twice gives the code for the name. A leading dot is
  // fine, "." and ".." are not.
  const struct {
    std::vector<std::string> tickets;
    std::int32_t code;
  } cases[] = {{{"A", "B", "a b.c", "Ä", ".x"}, 0},
               {{"A", "B", "A"}, 610001865},
               {{"", ""}, 610001865},
               {{"a/b"}, 0},
               {{"a/b", "c"}, 610301107},
               {{"a:b", "a:b"}, 610301107},
               {{"a", ".."}, 610301107},
               {{"a", "."}, 610301107},
               {{"a", "b\nc"}, 610301107},
               {{}, 610001032}};
  CheckNutzdatenTickets step;
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    for (const std::string& ticket : c.tickets) delivery.addBlock(ticket);
    EXPECT_EQ(delivery.run(step), c.code) << testing::PrintToString(c.tickets);
  }
}

class CheckPrintWriteAccessTest : public testing::Test {
 protected:
  // With two blocks the ticket goes into the name: a.pdf becomes a_T1.pdf and a_T2.pdf.
  void SetUp() override {
    parameters.printRequested = true;
    parameters.pdfName = folder + "/a.pdf";
    delivery.addBlock("T1");
    delivery.addBlock("T2");
  }

  const TemporaryFolder temporary{};
  const std::string folder = temporary.path;
  CheckedDelivery delivery;
  // Refers into delivery and so must be declared after it, since members are made in order of
  // declaration.
  host::DeliveryParameters& parameters = *delivery.input.getParameters();
  CheckPrintWriteAccess step;
};

TEST_F(CheckPrintWriteAccessTest, LeavesTheFolderAsItWas) {
  // The temporary stream closes at the end of this statement, so the three bytes are on disk
  // before the step runs.
  std::ofstream(folder + "/a_T1.pdf") << "old";
  EXPECT_EQ(delivery.run(step), 0);
  EXPECT_EQ(std::filesystem::file_size(folder + "/a_T1.pdf"), 3U);
  EXPECT_FALSE(std::filesystem::exists(folder + "/a_T2.pdf"));
}

// The process may end at any time, and what stands under a final name passes for a PDF.
TEST_F(CheckPrintWriteAccessTest, CreatesNothingUnderAFinalName) {
  // The watch must exist before the step runs. Without blocking, read returns at once even if
  // there was no event.
  const int events = inotify_init1(IN_NONBLOCK);
  inotify_add_watch(events, folder.c_str(), IN_CREATE);
  EXPECT_EQ(delivery.run(step), 0);
  char buffer[4096];
  const ssize_t size = read(events, buffer, sizeof buffer);
  close(events);
  // Something must have been created, or the search below would pass without proving anything.
  ASSERT_GT(size, 0);
  // The events carry file names as plain bytes, so searching the whole buffer covers each of them.
  EXPECT_EQ(std::string(buffer, size).find(".pdf"), std::string::npos);
}

TEST_F(CheckPrintWriteAccessTest, RefusesPathsThatCantBeWritten) {
  // 300 characters exceed the 255 bytes that common Linux file systems allow for a name. The
  // exchange keeps the old name for the cases below.
  const std::string pdfName = std::exchange(parameters.pdfName, folder + "/" + std::string(300, 'a'));
  EXPECT_EQ(delivery.run(step), 610501004);
  parameters.pdfName = pdfName;

  // A folder occupies the name of the second PDF, so the path exists but can't be opened for
  // writing. The first PDF passes, and the log names only the second.
  std::filesystem::create_directory(folder + "/a_T2.pdf");
  EXPECT_EQ(delivery.run(step), 610501004);
  EXPECT_EQ(delivery.log.lines,
            Lines{"4 PDF-Datei fuer Ausdruck kann nicht beschrieben werden: " + folder + "/a_T2.pdf"});

  // %t is replaced by the ticket, so no suffix is added. The step doesn't create the missing
  // folder.
  parameters.pdfName = folder + "/missing/%t.pdf";
  EXPECT_EQ(delivery.run(step), 610501004);
  EXPECT_EQ(delivery.log.lines,
            Lines{"4 PDF-Datei fuer Ausdruck kann nicht angelegt werden: " + folder + "/missing/T1.pdf"});
}

TEST_F(CheckPrintWriteAccessTest, LooksOnlyForFilesThatPrintingWillWrite) {
  // The folder doesn't exist, so the step would fail if it looked. Either setting alone is enough
  // to skip the check: PDFs by ticket, or no printing.
  parameters.pdfName = folder + "/missing/a.pdf";
  parameters.pdfByTicket = true;
  EXPECT_EQ(delivery.run(step), 0);
  parameters.pdfByTicket = false;
  parameters.printRequested = false;
  EXPECT_EQ(delivery.run(step), 0);
}

TEST(DeliveryChecks, RefuseADeliveryThatWasNotRead) {
  CheckedDelivery delivery;
  delivery.input.setNutzdaten(nullptr);
  // Without this the access step would have nothing to check and would accept the delivery.
  delivery.input.getParameters()->printRequested = true;
  CheckMaxNumSammeldaten number{DataProcessingInfo({})};
  CheckNutzdatenTickets tickets;
  CheckPrintWriteAccess access;
  for (IProcessingStep* step : std::initializer_list<IProcessingStep*>{&number, &tickets, &access})
    EXPECT_EQ(delivery.run(*step), 610001017);
}

}  // namespace
}  // namespace zolt::ovr2
