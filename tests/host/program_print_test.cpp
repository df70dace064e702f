// The command "print" of the built program.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <string>

#include "tests/host/program_run.h"
#include "util/text.h"

namespace zolt {
namespace {

class ProgramPrint : public ProgramRun {
 protected:
  // The path of the example is quoted here, but the options are plain shell text: a test can pass
  // several in one string and must quote its own file names where they need it.
  Result print(const std::string& example, const std::string& options) {
    return run("print '" + (examples_ / example).string() + "' " + options);
  }
};

TEST_F(ProgramPrint, WritesAPdfForEachBlock) {
  const Result result = print("AenderungAdresse_20-zwei-bloecke-fehler.xml", "-o .");
  // Status 1 tells of errors in the delivery. They do not keep the PDFs from being written, one
  // for each block, named after the delivery and the ticket of the block.
  EXPECT_EQ(result.status, 1) << result.err;
  for (const std::string ticket : {"R-1", "R-2"}) {
    const std::string pdf = "AenderungAdresse_20-zwei-bloecke-fehler_" + ticket + ".pdf";
    EXPECT_TRUE(util::contains(result.out, pdf)) << result.out;
    const std::string page = shell("pdftotext -layout " + pdf + " -").out;
    EXPECT_TRUE(util::contains(page, ticket)) << page;
    EXPECT_TRUE(util::contains(page, "Vorschau")) << "nothing was sent";
  }
}

TEST_F(ProgramPrint, KeepsAFileNameThatLooksLikeAPlaceholder) {
  std::filesystem::copy_file(examples_ / "AenderungAdresse_20-zwei-bloecke-fehler.xml",
                             folder_ / "100%tig.xml");
  const Result result = run("print 100%tig.xml -o .");
  // The name of the delivery contains "%t". An underscore after the percent sign parts the two, so
  // 100%tig becomes 100%_tig, and the ticket still follows at the end.
  EXPECT_TRUE(util::contains(result.out, "100%_tig_R-2.pdf")) << result.out << result.err;
}

TEST_F(ProgramPrint, TellsThatAFileMayNotGrow) {
  const std::string delivery = (examples_ / "AenderungAdresse_20.xml").string();
  for (const std::string options : {"-o pdf", "--embed pdf/a.xml"}) {
    // In the second round the folder is already there, which create_directory accepts without an
    // error. It is empty again because the first round has checked that nothing was left in it.
    std::filesystem::create_directory(folder_ / "pdf");
    // The limit of ulimit -f passes on to the program, whose writes fail once a file would grow
    // beyond 20 blocks. The parentheses put both commands under the redirection that shell()
    // appends.
    const Result result = shell("(ulimit -f 20 && '" ZOLT_PROGRAM_FILE "' print --format tsv '" + delivery +
                                "' " + options + ")");
    EXPECT_EQ(result.status, 2) << options;
    EXPECT_TRUE(result.out.starts_with("Datei\t" + delivery + "\nErgebnis\t61"))
        << result.out << "programs must not take it for done";
    EXPECT_TRUE(util::contains(result.err, "So große Dateien sind nicht erlaubt")) << result.err;
    // is_empty also counts hidden files, so a half-written file fails the test even under a
    // temporary name.
    EXPECT_TRUE(std::filesystem::is_empty(folder_ / "pdf")) << options;
  }
}

TEST_F(ProgramPrint, ShowsNothingToWhomTheDeliveryIsClosed) {
  using std::filesystem::perms;
  // Read and write for the owner, nothing for group and others. The PDF and the embedded copy hold
  // the same data as the delivery, so they must not be open to more people than the delivery is.
  const perms closed = perms::owner_read | perms::owner_write;
  std::filesystem::copy_file(examples_ / "AenderungBankverbindung_20.xml", folder_ / "a.xml");
  std::filesystem::permissions(folder_ / "a.xml", closed);
  EXPECT_EQ(run("print a.xml -o . --embed b.xml").status, 0);
  for (const char* const file : {"a.pdf", "b.xml"})
    EXPECT_EQ(std::filesystem::status(folder_ / file).permissions(), closed) << file;
}

TEST_F(ProgramPrint, NamesItsFilesToPrograms) {
  const Result result =
      print("AenderungBankverbindung_20.xml", "-o . --embed 'M\xFCller\t2.xml' --format tsv");
  // Tabs separate the columns of this format, so the tab in the file name is printed as a blank,
  // or a reader would see one column too many. The byte \xFC, which is no valid UTF-8 here, passes
  // through as it is.
  EXPECT_TRUE(result.out.ends_with(
      ".xml\nPDF\t./AenderungBankverbindung_20.pdf\nLieferung\tM\xFCller 2.xml\nErgebnis\t0\tZOLT_OK\n"))
      << result.out;
}

TEST_F(ProgramPrint, NeverReplacesTheDeliveryItself) {
  std::filesystem::copy_file(examples_ / "AenderungBankverbindung_20.xml", folder_ / "a.xml");
  std::filesystem::create_symlink("a.xml", folder_ / "link.xml");
  // The same file is named directly, through a link as the target, and through a link as the
  // source. In the last two the names differ, so comparing them as text would not be enough.
  for (const std::string options :
       {"a.xml --embed a.xml", "a.xml --embed ./link.xml", "link.xml --embed a.xml"}) {
    const Result result = run("print -o . " + options);
    EXPECT_EQ(result.status, 2) << options;
    EXPECT_TRUE(util::contains(result.err, "würde überschrieben")) << result.err;
  }
  // The option "-o ." was given as well, so a missing a.pdf shows that the refusal comes before
  // the first output is written.
  EXPECT_FALSE(std::filesystem::exists(folder_ / "a.pdf"));
  // read() joins its argument to folder_, and joining an absolute path yields that path alone.
  // This is how it reaches files among the examples too.
  EXPECT_EQ(read("a.xml"), read((examples_ / "AenderungBankverbindung_20.xml").c_str()));
}

// The first lines tell whose message it is, and who gets it.
TEST_F(ProgramPrint, NamesTheTaxpayerAndTheRecipient) {
  // The heads differ by Datenart: two taxpayers are joined by "und", and some messages put a
  // Bezeichnung or a Steuernummer beside the name. Where a row ends in "Empfänger ", the test
  // leaves open who the recipient is.
  const struct {
    const char* example;
    const char* head;
  } cases[] = {
      {"AenderungAdresse_20.xml",
       "Name Sommerfeld Hannah und Sommerfeld Paul Empfänger Hessen Finanzamt 2645 "},
      {"AnpassungVorauszahlung_22.xml",
       "Name Sommerfeld Hannah und Sommerfeld Paul Bezeichnung Praxis am Markt Empfänger "},
      {"AntrAnsaessigkeitBesch_1.xml", "Name Sommerfeld Hannah Empfänger Hessen Ticket der Nachricht "},
      {"AntragUStVerguetung4a_1.xml", "Name Brunnen für alle e. V. Empfänger "},
      {"Aufzeichnung146a_1.xml", "Name Ohm Ines Empfänger "},
      {"BZSt2_24.xml", "Name Sommerfeld Hannah "},
      {"KStAntragEinlagenrueck_2.xml", "Name Meuse Logistics SA Empfänger "},
      {"KStZerlegungVZ_2.xml", "Steuernummer 143/156/07346 Name Stadtwerke Brückenweg AG Empfänger Bayern "},
  };
  for (const auto& c : cases) {
    const Result result = print(c.example, "-o .");
    EXPECT_EQ(result.err, "") << c.example;
    const std::string pdf = std::filesystem::path(c.example).replace_extension("pdf").string();
    // tr turns the line ends into blanks, so that a head of several lines can be compared as one
    // string. This is also why the expected texts have a blank between label and value.
    const std::string head = shell("pdftotext -raw " + pdf + " - | head -12 | tr '\\n' ' '").out;
    EXPECT_TRUE(util::contains(head, c.head)) << head;
  }
}

TEST_F(ProgramPrint, TellsWhoseAnAnnexIs) {
  EXPECT_EQ(print("KStAntragEinlagenrueck_2.xml", "-o .").status, 0);
  const std::string pages = shell("pdftotext -raw KStAntragEinlagenrueck_2.pdf -").out;
  // The head of this example names the company that applies. The annex is about one of its
  // shareholders, so it has to name that person itself.
  EXPECT_TRUE(util::contains(pages, "(Anteilseigner: Paul Sommerfeld)")) << pages;
}

// A taxpayer may have several.
TEST_F(ProgramPrint, LaterPagesTellWhichPropertyIsMeant) {
  std::string delivery = read((examples_ / "Fristverlaengerung_22.xml").c_str());
  delivery = util::replaceAllText(delivery, "<Steuernummer>9143015607346</Steuernummer>",
                                  "<Aktenzeichen>9102412345678901233</Aktenzeichen>");
  // The long reason pushes the text onto a second page, without which there would be no later page
  // to look at.
  delivery = util::replaceAllText(delivery, "<Begruendung>", "<Begruendung>" + std::string(10'000, 'x'));
  std::ofstream(folder_ / "a.xml") << delivery;
  // The fixed day keeps the outcome independent of when the test runs, as some rules ask for the
  // date.
  const Result result = run("print a.xml -o . --date 2026-12-23");
  EXPECT_EQ(result.status, 0) << result.out << result.err;
  const std::string head = shell("pdftotext -f 2 -raw a.pdf - | head -3").out;
  // The number is grouped as on paper: 9102412345678901233 splits into 9, 102, 4, 123, 4567, 890,
  // 123 and 3, and is printed without the leading 9 and without the 4.
  EXPECT_TRUE(util::contains(head, "Aktenzeichen 102/123/4567/890/123/3, Name Brückenweg")) << head;
}

TEST_F(ProgramPrint, EmbeddedPdfsReadBackWithTheDelivery) {
  const Result result = print("AenderungBankverbindung_20.xml", "--embed gedruckt.xml");
  EXPECT_EQ(result.status, 0) << result.err;
  EXPECT_TRUE(result.out.ends_with("\n  gedruckt.xml\n")) << result.out;
  const Result again = run("check gedruckt.xml");
  EXPECT_EQ(again.status, 0) << again.out << again.err;

  // The PDF stands in the delivery as Base64 text between the two tags. The unnamed stream is
  // closed at the end of this statement, so the file is complete before the shell decodes it.
  std::ofstream(folder_ / "pdf") << util::textBefore(util::textAfter(read("gedruckt.xml"), "<Pdf>"),
                                                     "</Pdf>");
  const std::string page = shell("base64 -d pdf | pdftotext -layout - -").out;
  EXPECT_TRUE(util::contains(page, "IBAN")) << page;
  // Pages written with -o carry the word "Vorschau", but an embedded PDF is part of what gets
  // sent.
  EXPECT_FALSE(util::contains(page, "Vorschau")) << "it goes to the tax office";
}

// As libraries write it that declare all prefixes at the root.
std::string withPrefixes(const std::string& xml) {
  // Tags whose names begin with a capital get the prefix: <Name> becomes <n:Name> and </Name>
  // becomes </n:Name>. The lookahead leaves the letter itself in place, and <? and <! do not
  // match.
  const std::string prefixed = std::regex_replace(xml, std::regex("<(/?)(?=[A-Z])"), "<$1n:");
  // Binds the prefix at the root in place of the default namespace. The search text needs xmlns to
  // be the first attribute of Ostral; otherwise n would stay undeclared.
  return util::replaceAllText(prefixed, "<n:Ostral xmlns=", "<n:Ostral xmlns:n=");
}

TEST_F(ProgramPrint, PrefixesPlayNoPart) {
  for (const auto& file : std::filesystem::directory_iterator(examples_))
    std::ofstream(folder_ / file.path().filename()) << withPrefixes(read(file.path().c_str()));
  // Changing into the folder lets the pattern yield bare file names. The output repeats these
  // names, so with full paths the two runs could never be equal.
  const auto checkIn = [&](const std::filesystem::path& folder) {
    return shell("(cd '" + folder.string() +
                 "' && '" ZOLT_PROGRAM_FILE "' check --format tsv --date 2026-12-23 *.xml)");
  };
  const Result result = checkIn(folder_);
  EXPECT_EQ(result.out, checkIn(examples_).out);
  EXPECT_EQ(result.err, "");

  const Result embedded = run("print AenderungBankverbindung_20.xml --embed gedruckt.xml");
  EXPECT_EQ(embedded.status, 0) << embedded.err;
  const std::string printed = read("gedruckt.xml");
  // The namespace is declared once more right before the blocks. withPrefixes turns just the
  // declaration at the root, so nochmal.xml has prefixed elements and keeps this inner default
  // declaration, and must still pass.
  EXPECT_TRUE(
      util::contains(printed, " xmlns=\"http://ostral.example/ostral/umschlag/v11\"><Nutzdatenblock>"));
  std::ofstream(folder_ / "nochmal.xml") << withPrefixes(printed);
  const Result again = run("check gedruckt.xml nochmal.xml");
  EXPECT_EQ(again.status, 0) << again.out << again.err;
}

TEST_F(ProgramPrint, RemovesWhatAKilledRunLeft) {
  for (const std::string options : {"-o .", "--embed gedruckt.xml"}) {
    // Laid out by hand under the name of an unfinished file. The next run has to clear it away
    // whether it writes PDFs or an embedded delivery.
    std::ofstream(folder_ / ".zolt-neu-4294967295") << "%PDF";
    EXPECT_EQ(print("AenderungBankverbindung_20.xml", options).status, 0);
    EXPECT_FALSE(std::filesystem::exists(folder_ / ".zolt-neu-4294967295")) << options;
  }
}

TEST_F(ProgramPrint, LeavesNothingBehindWhenItFails) {
  const Result noFolder = print("AenderungAdresse_20.xml", "-o fehlt");
  EXPECT_EQ(noFolder.status, 2);
  EXPECT_TRUE(util::contains(noFolder.err, "Den Ordner 'fehlt' gibt es nicht")) << noFolder.err;
  EXPECT_FALSE(std::filesystem::exists(folder_ / "fehlt"));
  const Result unwritable = print("AenderungAdresse_20.xml", "--embed fehlt/a.xml");
  EXPECT_EQ(unwritable.status, 2);
  EXPECT_TRUE(util::contains(unwritable.err, "'fehlt/a.xml' kann nicht geschrieben werden"))
      << unwritable.err;

  // With "hints" the errors are not asked for, yet they must still prevent the embedding: a
  // delivery with errors is not to be written as one ready to send.
  for (const std::string rules : {"all", "hints"}) {
    const Result wrong = print("AenderungAdresse_20-fehler.xml", "--embed fehler.xml --rules " + rules);
    EXPECT_EQ(wrong.status, 2);
    EXPECT_TRUE(util::contains(wrong.err, "Wegen der Fehler")) << wrong.err;
    EXPECT_FALSE(std::filesystem::exists(folder_ / "fehler.xml"));
  }

  const Result nowhere = print("AenderungAdresse_20.xml", "");
  // 64 stands for a wrong command line, here one without any target for the PDF, while the
  // failures above end with 2.
  EXPECT_EQ(nowhere.status, 64);
  EXPECT_TRUE(util::contains(nowhere.err, "--embed")) << nowhere.err;
}

}  // namespace
}  // namespace zolt
