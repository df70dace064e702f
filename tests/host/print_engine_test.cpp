/*
 * Prints messages as real PDFs and checks them through the text, word positions, title and fonts
 * that pdftotext, pdfinfo and pdffonts report. A test fills a TestBlock with paths and values,
 * replaces text in kVorlage where it needs another form, and passes both to print, which runs the
 * engine on a file in the test's own folder. readPages and the other readers look at that one
 * file, so they need a print before them and see the latest one. Error messages gather in log_,
 * which the tests of refusals search and others show on failure.
 */
#include "host/zoltapi/pdf/engine.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <iterator>

#include "host/zoltapi/log_output.h"
#include "host/zoltapi/print/print_exception.h"
#include "tests/host/print_support.h"
#include "tests/temporary_folder.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host {
namespace {

namespace fs = std::filesystem;

// Prints into a folder of its own and reads the pages back.
class PrintEngine : public testing::Test {
 protected:
  // The logger is shared by the whole process and the sink holds this, so the destructor has to
  // take the sink away before log_ is gone.
  PrintEngine() {
    Logger::instance().setSink(plugin2::iface::LogLevel::kError,
                               [this](auto, const std::string& line) { log_ += line + '\n'; });
  }
  ~PrintEngine() override { Logger::instance().setSink(plugin2::iface::LogLevel::kError, nullptr); }

  // The name is set only where the test gave none, and it stays in the block: printing a block
  // again replaces its file, and tests use block.pdfName afterwards. parameters_ and
  // severalBlocks_ are read at each call, so a test may change them before it prints.
  int print(TestBlock& block, const std::string& vorlage = kVorlage) {
    if (block.pdfName.empty()) block.pdfName = folder_ / "Ümzug.pdf";
    DeliveryInput delivery("", parameters_);
    return engine_.createPdf(delivery, block, factory_, {}, vorlage, severalBlocks_, nullptr, false);
  }

  // What a program says of the PDF.
  std::string run(const std::string& program, const char* output = "") {
    // The quotes keep the shell from splitting the path. As output, "-" sends the text of
    // pdftotext to standard output; without it the program would write a file beside the PDF,
    // which countFiles would count.
    const std::string command = program + " '" + (folder_ / "Ümzug.pdf").string() + "' " + output;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> pipe(popen(command.c_str(), "r"), &pclose);
    std::string text;
    // c has to be an int, as a char could not tell the byte 0xFF from EOF.
    for (int c; (c = std::fgetc(pipe.get())) != EOF;) text += static_cast<char>(c);
    return text;
  }

  // Lines without the blanks that align them, pages divided by "\f".
  std::string readPages() {
    std::string text;
    // With -layout, what stands side by side stays on one line, so a table row can be compared as
    // one line.
    for (const char c : run("pdftotext -layout", "-")) {
      // Drops a blank at the start of the text or of a line and after another blank. The condition
      // below also drops a line feed after a line feed, so empty lines vanish: "Ort
      // Straße\n\n  Plauen" becomes "Ort Straße\nPlauen".
      const bool blank = c == ' ' && (text.empty() || text.back() == ' ' || text.back() == '\n');
      if (!blank && !(c == '\n' && text.ends_with('\n'))) text += c;
    }
    return text;
  }

  // Between the last text of the first page and its foot, in points.
  double measureBlankAtFoot() {
    // With -bbox each word has a line of its own with its edges, and -l 1 stops after the first
    // page. The foot is taken to start at the first Kanzlei, so the page needs text above it, and
    // that text must not hold this word.
    const std::vector<std::string> words = util::splitAtAny(run("pdftotext -bbox -l 1", "-"), "\n");
    const auto foot =
        std::ranges::find_if(words, [](const auto& word) { return word.ends_with(">Kanzlei</word>"); });
    // stod reads the number and stops at the closing quote of the attribute.
    const auto read = [](const std::string& word, const char* edge) {
      return std::stod(util::textAfter(word, edge));
    };
    // Vertical positions grow downwards, so the top of the foot minus the bottom of the word
    // before it is the free space.
    return read(*foot, "yMin=\"") - read(*(foot - 1), "yMax=\"");
  }

  // Counts folders as well as files, but does not look into them.
  std::size_t countFiles() {
    return static_cast<std::size_t>(std::distance(fs::directory_iterator(folder_), {}));
  }

  const TemporaryFolder temporary_;
  const fs::path& folder_ = temporary_.path;
  PdfEngine engine_;
  // Made anew for each test, so an allocator registered in one test does not reach the next.
  print2::ObjectFactory factory_ = makeTestFactory();
  DeliveryParameters parameters_ = makeTestParameters();
  bool severalBlocks_ = false;
  std::string log_;
};

TEST_F(PrintEngine, TellsWhichBlockItPrints) {
  std::vector<std::uint32_t> reports;
  // Replaces the engine of the fixture by one that reports its progress. The exact comparison
  // below also requires that one print reports just once.
  engine_ = PdfEngine([&](plugin2::iface::ProgressPhase, std::uint32_t current, std::uint32_t total) {
    reports.insert(reports.end(), {current, total});
  });
  TestBlock block{{"/Umzug/Bemerkung", "neu"}};
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  EXPECT_EQ(reports, (std::vector<std::uint32_t>{1, 3}));
}

TEST_F(PrintEngine, PrintsWhatTheMessageHoldsInTheOrderOfTheForm) {
  // The message has another order than the form: address 10 comes before 2 and Strasse before Ort.
  // Printed are 2 before 10 and Ort before Straße, with the numbers of the paths and nothing for
  // the gaps between them. The empty Name leaves no trace, not even its label.
  TestBlock block{{"/Umzug/Adresse[10]/Ort", "Köln"},
                  {"/Umzug/Adresse[2]/Strasse", "Ring 3"},
                  {"/Umzug/Adresse[2]/Bewohner[1]/Name", "Ohm"},
                  {"/Umzug/Adresse[2]/Bewohner[2]/Name", "Ampère"},
                  {"/Umzug/Adresse[2]/Ort", "Plauen"},
                  {"/Umzug/Bemerkung", "Preis: 5 € für Š, Œ und \"ß\"\nŁ fehlt der Schrift"},
                  {"/Umzug/Name", ""},
                  {"/Umzug/Steuernummer", "143/123/45677"}};
  // Brings the line "Block 2 von 3" into the head.
  severalBlocks_ = true;
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  // The line feed inside Bemerkung starts a new line, and a question mark stands for the Ł.
  EXPECT_EQ(readPages(),
            "Mitteilung eines Umzugs\n"
            "Block 2 von 3\n"
            "Steuernummer 143/123/45677\n"
            "Person\n"
            "Zeile 7 Bemerkung\n"
            "Preis: 5 € für Š, Œ und \"ß\"\n"
            "? fehlt der Schrift\n"
            "2. Adresse\n"
            "Ort Straße\n"
            "Plauen Ring 3\n"
            "Bewohner\n"
            "Name des Bewohners\n"
            "Ohm\n"
            "Bewohner\n"
            "Name des Bewohners\n"
            "Ampère\n"
            "10. Adresse\n"
            "Ort\n"
            "Köln\n"
            "Kanzlei Ohm Seite 1 von 1\n"
            "\f");
}

// Text of the message that looks like a variable is printed as it is.
TEST_F(PrintEngine, NeverExpandsValues) {
  // The head prints Steuernummer and the form prints Name, so a value is tried in each place.
  TestBlock block{{"/Umzug/Steuernummer", "${fusstext}"}, {"/Umzug/Name", "${fusstext}"}};
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "Steuernummer ${fusstext}\nPerson\nName\n${fusstext}\n"))
      << readPages();
}

TEST_F(PrintEngine, BreaksLongTextsAndManyGroupsOverPages) {
  TestBlock block{};
  std::string text;
  // Each word takes nine characters with its blank. The loop stops at the first length of at least
  // 15'000, which is 1667 words or 15'003 characters.
  for (int word = 1000; text.size() < 15'000; ++word) text += "Wort" + std::to_string(word) + ' ';
  block.add("/Umzug/Bemerkung", text);
  block.add("/Umzug/Name", std::string(70'000, 'W'));  // no place to break
  for (int i = 1; i <= 1000; ++i) {
    block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Ort", "Ort" + std::to_string(i));
    block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Strasse", "Gasse");
  }
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;

  const std::string pages = readPages();
  const std::size_t count = util::countOccurrences(pages, '\f');
  // No W may get lost or be printed twice at a break. text ends with a blank, so the split yields
  // an empty last piece, which the - 1 takes off.
  EXPECT_EQ(util::countOccurrences(pages, 'W'), 70'000 + util::splitAtAny(text, " ").size() - 1);
  // The later page names the place in the form and then goes on with a whole word.
  EXPECT_TRUE(util::contains(pages, "\fMitteilung eines Umzugs\nFortsetzung: Person › Bemerkung\nWort"));
  std::size_t position = 0;
  for (int i = 1; i <= 1000; ++i) {  // none is torn apart
    const std::string number = std::to_string(i);
    // Searching on from the last hit proves the order, too. The number stands again in Ort, so "1.
    // Adresse" cannot match the end of "11. Adresse".
    position = pages.find(number + ". Adresse\nOrt Straße\nOrt" + number + " Gasse\n", position);
    // An ASSERT, because a search that starts at npos would fail for all the remaining addresses.
    ASSERT_NE(position, std::string::npos) << i;
  }
  EXPECT_GT(count, 20U);
  EXPECT_TRUE(pages.ends_with("Seite " + std::to_string(count) + " von " + std::to_string(count) + "\n\f"));
}

// Where a long text begins low on a page, its beginning stays there.
TEST_F(PrintEngine, FillsPagesAndLeavesNoLineAlone) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block>
      <textvariable name="block.text">Gründe</textvariable>
      <feld name="/Umzug/Grund" label="Begründung"/>
    </block>
  </vordruck>)");
  std::string text;
  for (int line = 1; line <= 20; ++line) text += "Satz" + std::to_string(line) + "\n";
  // Each further address moves the start of the long text down, so the first page ends at a
  // different place in it.
  for (int adressen = 8; adressen < 24; ++adressen) {
    TestBlock block{{"/Umzug/Grund", text.c_str()}};
    for (int i = 1; i <= adressen; ++i) {
      block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Ort", "Ort");
      block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Bewohner/Name", "Ohm");
    }
    ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
    const std::string page = util::textBefore(readPages(), "\nKanzlei Ohm Seite 1");
    const std::string last = page.substr(page.rfind('\n') + 1);
    // A heading or label must not be the last line of the page, nor Satz1, which would be cut off
    // from the rest of its text. Satz19 as the last line would leave Satz20 alone on the next
    // page. Satz11 does not count as Satz1, since only the end of the line is compared.
    for (const char* const alone : {"Adresse", "Bewohner", "Gründe", "Begründung", "Satz1", "Satz19"})
      EXPECT_FALSE(last.ends_with(alone)) << page;
    // The limit is rounded up from 5 / 2.54 * 72 = 141.7 points.
    EXPECT_LT(measureBlankAtFoot(), 142) << page;  // 5 cm
  }
}

TEST_F(PrintEngine, KeepsWordsTogetherThatAreOneName) {
  std::string text = "Rechnungen ";
  for (int number = 101; number <= 160; ++number) text += std::to_string(number) + " ";
  // The filler has 1 to 17 letters, for i = 5 nine of them (25 % 17 = 8). It shifts the phrases,
  // so that the line ends fall at many different places in them.
  for (std::size_t i = 0; i < 300; ++i)
    text +=
        std::string(1 + i * i % 17, 'x') +
        " § 138, 412 m², 1. Quartal, 5,00 EUR, in EUR, Person A, § 27 Absatz 8, Abs. 3, Ziffer 4, Zeile 11,"
        " Folgemonat 1, 12 kg, 200 000 EUR ";
  TestBlock block{{"/Umzug/Bemerkung", text.c_str()}};
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  // Each ending is a part of a phrase that another part has to follow on the same line. The blank
  // before it keeps " 12" from matching 112 or 412.
  for (const std::string& line : util::splitAtAny(readPages(), "\n"))
    for (const char* const end : {" §", " 412", " 1.", " 5,00", " in", " Person", " 27", " Absatz", " Abs.",
                                  " Ziffer", " Zeile", " Folgemonat", " 12", " 200", " 000"})
      EXPECT_FALSE(line.ends_with(end)) << line;
  // The list of numbers must not be taken for one long name: its start stays on the line of
  // Rechnungen.
  EXPECT_TRUE(util::contains(readPages(), "Rechnungen 101 102")) << readPages();
}

// The other blocks of its delivery are printed, too.
TEST_F(PrintEngine, SaysSoWhenTheMessageIsEmpty) {
  // Holds just the root, without a value. The print still succeeds and yields one page that says
  // so.
  TestBlock block{{"/Umzug", ""}};
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  EXPECT_EQ(readPages(),
            "Mitteilung eines Umzugs\nDie Nachricht enthält keine Angaben\nKanzlei Ohm Seite 1 von 1\n\f");
}

TEST_F(PrintEngine, TellsOnEachPageWhatItIs) {
  TestBlock block{{"/Umzug/Steuernummer", "143/123/45677"}};
  for (int i = 1; i <= 100; ++i) block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Ort", "Ort");
  severalBlocks_ = true;
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  const std::string pages = readPages();
  const std::size_t count = util::countOccurrences(pages, '\f');
  EXPECT_GT(count, 2U);
  // countOccurrences takes a single character, so each text is first replaced by "\v", which the
  // pages must not hold otherwise. As many hits as form feeds stand for one on each page.
  for (const char* const text : {"Block 2 von 3\n", "Steuernummer 143/123/45677\n"})
    EXPECT_EQ(util::countOccurrences(util::replaceAllText(pages, text, "\v"), '\v'), count) << pages;
}

TEST_F(PrintEngine, LaterPagesShowWhereANameIsCut) {
  // Returns the first line of the second page, which the 20 addresses bring about. A lambda that
  // returns a value cannot use ASSERT_EQ, hence the EXPECT_EQ.
  const auto readHead = [&](const std::string& name) {
    const std::string vorlage = util::replaceAllText(
        kVorlage, "</vorbereitung>", "<variable name=\"datum\">" + name + "</variable></vorbereitung>");
    TestBlock block{{"/Umzug/Steuernummer", "143/123/45677"}};
    for (int i = 1; i <= 20; ++i) block.add("/Umzug/Adresse[" + std::to_string(i) + "]/Ort", "Ort");
    EXPECT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
    return util::textBefore(util::textAfter(readPages(), "\f"), "\n");
  };
  const std::string begin = "Mitteilung eines Umzugs Steuernummer 143/123/45677, Übermittelt am ";
  EXPECT_EQ(readHead("Ohm Georg"), begin + "Ohm Georg");
  // A name without a blank offers no place to cut at, yet at least ten of its letters have to
  // show.
  EXPECT_TRUE(readHead(std::string(3000, 'W')).starts_with(begin + "WWWWWWWWWW"));
  // The growing first word shifts the place of the cut along the words behind it. It can then fall
  // behind "und", which must not be the last word before the dots.
  for (std::size_t length = 40; length < 48; ++length) {
    const std::string head = readHead(std::string(length, 'n') + " Georg und Ohm Maria Anna");
    EXPECT_TRUE(head.starts_with(begin) && head.ends_with("…")) << head;
    EXPECT_FALSE(head.ends_with("und…")) << head;
  }
}

TEST_F(PrintEngine, LaterPagesSayWhichOccurrenceGoesOn) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block kontext="/Umzug/Betrieb">
      <textvariable name="block.text">Teil III: Angaben zu betrieblichen Umzügen (2. Betrieb)</textvariable>
      <feld name="/Umzug/Betrieb/Name" label="Firma" benennt="ja"/>
      <feld name="/Umzug/Betrieb/Grund" label="Grund des Umzugs"/>
    </block>
  </vordruck>)");
  // Fills more than a page, so the field has to go on below a Fortsetzung line.
  const std::string grund(20'000, 'x');
  const std::string lang = "Druckerei Anker, Lindenthal, Brückenweg und Söhne GmbH";
  // The longer the name, the less stands before it. Ohm leaves room for the whole heading; lang
  // drops everything before "2. Betrieb". With 500 more letters only the beginning is compared,
  // without a line feed, since the name itself may be cut.
  const struct {
    std::string name;
    std::string goesOn;
  } cases[] = {
      {"Ohm", "Teil III: Angaben zu betrieblichen Umzügen (2. Betrieb: Ohm) › Grund des Umzugs\n"},
      {lang, "2. Betrieb: " + lang + " › Grund des Umzugs\n"},
      {lang + std::string(500, 'x'), "2. Betrieb: " + lang + "x"},
  };
  for (const auto& c : cases) {
    TestBlock block{{"/Umzug/Betrieb[2]/Name", c.name.c_str()}, {"/Umzug/Betrieb[2]/Grund", grund.c_str()}};
    ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
    EXPECT_TRUE(util::contains(readPages(), "\nFortsetzung: " + c.goesOn)) << readPages();
  }
}

TEST_F(PrintEngine, ALongHeadGoesOnOnTheNextPage) {
  std::string text;
  for (int word = 1000; word < 2000; ++word) text += "Wort" + std::to_string(word) + ' ';
  TestBlock block{{"/Umzug/Steuernummer", text.c_str()}, {"/Umzug/Name", "Ohm"}};
  ASSERT_EQ(print(block), util::ZOLT_OK) << log_;
  const std::string pages = readPages();
  // All words differ, so a line lost between two pages shows as a missing word.
  for (const std::string& word : util::splitAtAny(text, " "))
    EXPECT_TRUE(util::contains(pages, word)) << word;
  // The form starts directly below the end of the long head.
  EXPECT_TRUE(util::contains(pages, "Wort1999\nPerson\nName\nOhm\n")) << pages;
}

TEST_F(PrintEngine, TheFormLeavesOutOnlyTheValueThatTheHeadPrints) {
  // Puts a field into the form whose value the head prints already, and marks it with imKopf. The
  // first number is then left out of the form, while Steuernummer[2], which the head does not
  // show, stays there under its label.
  const std::string vorlage = util::replaceAllText(
      kVorlage, R"(<feld name="/Umzug/Name" label="Name"/>)",
      R"(<feld name="/Umzug/Steuernummer" label="Steuernummer" imKopf="export.steuernummer"/>)");
  TestBlock block{{"/Umzug/Steuernummer", "143/123/45677"}, {"/Umzug/Steuernummer[2]", "143/156/07346"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  EXPECT_TRUE(
      util::contains(readPages(), "Steuernummer 143/123/45677\nPerson\nSteuernummer\n143/156/07346\n"))
      << readPages();
}

TEST_F(PrintEngine, RefusesATextOfMorePagesThanAPdfHas) {
  // Every line feed asks for a line of its own, 4'500'000 in all. The refusal comes as a return
  // code with a message in the log, not as an exception.
  TestBlock block{{"/Umzug/Bemerkung", std::string(4'500'000, '\n').append("x").c_str()}};
  EXPECT_EQ(print(block), util::ZOLT_PRINT_ABBRUCH_GENERIERUNG);
  EXPECT_TRUE(util::contains(log_, "Die Nachricht ist zu lang für ein PDF")) << log_;
}

TEST_F(PrintEngine, BringsItsFontsAndAReadableTitle) {
  TestBlock block{{"/Umzug/Name", "Weiß"}};
  // The title in pdfinfo has to keep the Ł, a letter that the text of a page replaces by a
  // question mark.
  ASSERT_EQ(print(block, util::replaceAllText(kVorlage, "eines Umzugs", "– 5 € für Łukasz")), util::ZOLT_OK);
  EXPECT_TRUE(util::contains(run("pdfinfo"), "Mitteilung – 5 € für Łukasz\n")) << run("pdfinfo");
  // pdffonts tells in adjacent columns whether a font is embedded and whether it is a subset. The
  // next check looks for fonts with "no" in both.
  EXPECT_TRUE(util::contains(run("pdffonts"), "yes yes")) << run("pdffonts");
  EXPECT_FALSE(util::contains(run("pdffonts"), " no  no")) << run("pdffonts");
}

// The lines of a table, which each page heads anew, with the sum of a block that stands once below them.
TEST_F(PrintEngine, MakesATableOfShortOccurrences) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block>
      <textvariable name="block.text">Kosten</textvariable>
      <block kontext="/Umzug/Posten" tabelle="Einzelne Posten">
        <textvariable name="block.text">#. Posten</textvariable>
        <feld name="/Umzug/Posten/Zweck" label="Zweck"/>
        <feld name="/Umzug/Posten/Mai" label="Mai" einheit="EUR"/>
        <feld name="/Umzug/Posten/Juni" label="Juni" einheit="EUR"/>
      </block>
      <block tabelle="Summe">
        <textvariable name="block.text">Alles zusammen</textvariable>
        <feld name="/Umzug/Summe/Mai" label="Mai" einheit="EUR"/>
        <feld name="/Umzug/Summe/Juni" label="Juni" einheit="EUR"/>
      </block>
    </block>
  </vordruck>)");
  // Posten[2]/Juni comes before the Zweck of the same occurrence, and row 2 still has to hold
  // both.
  TestBlock block{{"/Umzug/Summe/Mai", "900"}, {"/Umzug/Summe/Juni", "0"}, {"/Umzug/Posten[2]/Juni", "7"}};
  for (int i = 1; i <= 100; ++i) block.add("/Umzug/Posten[" + std::to_string(i) + "]/Zweck", "Kiste");
  block.add("/Umzug/Posten[1]/Mai", "900");
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  const std::string pages = readPages();
  // The unit moves from the values into the column headings. As readPages drops the alignment, 900
  // from Mai and 7 from Juni both just follow Kiste.
  EXPECT_TRUE(
      util::contains(pages, "Kosten\nZweck Mai in EUR Juni in EUR\n1 Kiste 900\n2 Kiste 7\n3 Kiste\n"))
      << pages;
  EXPECT_TRUE(util::contains(pages, "Fortsetzung: Kosten\nZweck Mai in EUR Juni in EUR\n")) << pages;
  // "Alles zusammen", the block.text of the sum, stands where the rows above have their number and
  // Zweck.
  EXPECT_TRUE(util::contains(pages, "100 Kiste\nAlles zusammen 900 0\n")) << pages;

  // Line feeds in labels count as blanks.
  const std::string lines =
      util::replaceAllText(vorlage, R"("Zweck")", R"("Was&#10;in&#10;der&#10;Kiste&#10;ist")");
  // The label needs &#10; for its line feeds, as an XML parser turns a plain one inside an
  // attribute into a blank.
  ASSERT_EQ(print(block, lines), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "Was in der Kiste ist Mai in EUR")) << readPages();

  // What is too long for a column has a place of its own.
  block.add("/Umzug/Posten[3]/Juni", std::string(600, 'x') + " y");
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "1. Posten\nZweck Mai\nKiste 900 EUR\n2. Posten\n")) << readPages();
}

// Two blocks beside each other, whose columns are as narrow as amounts usually are.
TEST_F(PrintEngine, ARowThatIsHigherThanAPageGoesOn) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block tabelle="Vorjahr">
      <textvariable name="block.text">Vorjahr</textvariable>
      <feld name="/Umzug/Vorjahr/Kosten" label="Kosten"/>
      <feld name="/Umzug/Vorjahr/Ersatz" label="Ersatz"/>
    </block>
    <block tabelle="Dieses Jahr">
      <textvariable name="block.text">Dieses Jahr</textvariable>
      <feld name="/Umzug/Jahr/Kosten" label="Kosten"/>
      <feld name="/Umzug/Jahr/Ersatz" label="Ersatz"/>
    </block>
  </vordruck>)");
  // 6000 digits without a blank make a single row run past the end of the page.
  TestBlock block{{"/Umzug/Vorjahr/Kosten", std::string(6000, '7').c_str()},
                  {"/Umzug/Jahr/Kosten", "500"},
                  {"/Umzug/Jahr/Ersatz", "300"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  const std::string pages = readPages();
  // Nothing may be lost or repeated where the row goes on. The count needs every other number on
  // the pages to be free of 7, page numbers included.
  EXPECT_EQ(util::countOccurrences(pages, '7'), 6000U) << pages;
  EXPECT_TRUE(util::contains(pages, "\nErsatz 300\n")) << pages;
}

// A table whose columns say what it holds needs a heading only where it would seem to belong to another.
TEST_F(PrintEngine, ATableIsNoPartOfWhatStandsAboveIt) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block kontext="/Umzug/Geld" tabelle="Bargeld">
      <textvariable name="block.text">Bargeld</textvariable>
      <feld name="/Umzug/Geld/Betrag" label="Bargeld am Tag des Umzugs"/>
    </block>
  </vordruck>)");
  TestBlock block{{"/Umzug/Geld/Betrag", "7"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  // With nothing above it the table has no heading. The line feed tells a heading from the column
  // label, where Bargeld is followed by "am Tag".
  EXPECT_FALSE(util::contains(readPages(), "Bargeld\n")) << readPages();
  // Name stands above the table in the form, so the unchanged table now needs its heading.
  block.add("/Umzug/Name", "Ohm");
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "Ohm\nBargeld\nBargeld am Tag des Umzugs\n1 7\n")) << readPages();
}

TEST_F(PrintEngine, ATableSaysWhichOfSeveralLikeGroupsItIs) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block>
      <textvariable name="block.text">Kisten</textvariable>
      <block kontext="/Umzug/Da" tabelle="Angekommen">
        <textvariable name="block.text">#. Kiste</textvariable>
        <feld name="/Umzug/Da/Inhalt" label="Inhalt"/>
        <feld name="/Umzug/Da/Ort" label="Raum"/>
      </block>
      <block kontext="/Umzug/Weg" tabelle="Vermisst">
        <textvariable name="block.text">#. Kiste</textvariable>
        <feld name="/Umzug/Weg/Inhalt" label="Inhalt"/>
      </block>
    </block>
  </vordruck>)");
  // With Inhalt as its only column the table could belong to either group, so its title Vermisst
  // is expected. In the second print Raum occurs in one group only, and the title Angekommen does
  // not show.
  TestBlock missing{{"/Umzug/Weg/Inhalt", "Lampen"}};
  ASSERT_EQ(print(missing, vorlage), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "Kisten\nVermisst\nInhalt\n1 Lampen\n")) << readPages();
  TestBlock arrived{{"/Umzug/Da/Inhalt", "Lampen"}, {"/Umzug/Da/Ort", "Keller"}};
  ASSERT_EQ(print(arrived, vorlage), util::ZOLT_OK) << log_;
  EXPECT_TRUE(util::contains(readPages(), "Kisten\nInhalt Raum\n1 Lampen Keller\n")) << readPages();
}

TEST_F(PrintEngine, WritesAddressesAsOnLettersAndNamesOccurrences) {
  std::string vorlage = util::replaceAllText(kVorlage, R"(label="Name des Bewohners")",
                                             R"(label="Name des Bewohners" benennt="ja")");
  vorlage = util::replaceAllText(vorlage, "</vordruck>", R"(
    <block>
      <textvariable name="block.text">Neue Anschrift</textvariable>
      <feld name="/Umzug/Neu/Strasse" label="Straße" zeile="12" adresszeile="Straße"/>
      <feld name="/Umzug/Neu/Nummer" label="Hausnummer" zeile="12" adresszeile="Straße"/>
      <feld name="/Umzug/Neu/Plz" label="Postleitzahl" zeile="2a" adresszeile="Ort"/>
      <feld name="/Umzug/Neu/Ort" label="Ort" zeile="2a" adresszeile="Ort"/>
    </block>
    <block>
      <textvariable name="block.text">Spedition</textvariable>
      <feld name="/Umzug/Hilfe/Name" label="Firma"/>
      <feld name="/Umzug/Hilfe/Postfach" label="Postfach" adresszeile="Postfach"/>
      <feld name="/Umzug/Hilfe/Ort" label="Sitz" adresszeile="Ort"/>
      <feld name="/Umzug/Hilfe/Telefon" label="Telefon"/>
    </block>
  </vordruck>)");
  TestBlock block{{"/Umzug/Name", "Weiß"},
                  {"/Umzug/Neu/Strasse", "Ring"},
                  {"/Umzug/Neu/Nummer", "3 a"},
                  {"/Umzug/Neu/Plz", "08523"},
                  {"/Umzug/Neu/Ort", "Plauen"},
                  {"/Umzug/Adresse/Bewohner/Name", "Ohm"},
                  {"/Umzug/Adresse/Bewohner/Name[2]", "Ampère"},
                  {"/Umzug/Hilfe/Name", "Pack & Söhne"},
                  {"/Umzug/Hilfe/Postfach", "4711"},
                  {"/Umzug/Hilfe/Ort", "Zwickau"},
                  {"/Umzug/Hilfe/Telefon", "112"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  // Fields with the same adresszeile share a line and lose their labels: Ring and 3 a, 08523 and
  // Plauen. The line numbers are sorted by value and named once each, so 2a comes before 12
  // although the form has 12 first and each of them twice.
  EXPECT_TRUE(util::contains(readPages(), "Zeile 2a, 12 Neue Anschrift\nRing 3 a\n08523 Plauen\n"))
      << readPages();
  // In a table the address is one column, here two lines high. Its first line stands beside the
  // other columns, and Zwickau follows alone below.
  EXPECT_TRUE(util::contains(readPages(), "Firma Adresse Telefon\nPack & Söhne Postfach 4711 112\nZwickau\n"))
      << readPages();
  // Of the two names in this group, the first goes into the heading.
  EXPECT_TRUE(util::contains(readPages(), "Bewohner (Ohm)\n")) << readPages();
}

TEST_F(PrintEngine, SaysNothingTwiceAndCallsSeveralValuesSo) {
  const std::string vorlage = util::replaceAllText(kVorlage, "</vordruck>", R"(
    <block kontext="/Umzug/Betrieb">
      <textvariable name="block.text">Teil II (Betrieb)</textvariable>
      <feld name="/Umzug/Betrieb/Name" label="Firma" benennt="ja"/>
      <feld name="/Umzug/Betrieb/Art" label="Art" labelMehrerer="Arten"/>
    </block>
    <block>
      <textvariable name="block.text">Schlüssel übergeben am</textvariable>
      <feld name="/Umzug/Ende/Tag" label="Schlüssel übergeben am" zeile="9"/>
    </block>
  </vordruck>)");
  TestBlock block{{"/Umzug/Name", "Weiß"},
                  {"/Umzug/Betrieb[1]/Name", "Druckerei"},
                  {"/Umzug/Betrieb[1]/Art", "Handwerk"},
                  {"/Umzug/Betrieb[2]/Art[1]", "Handel"},
                  {"/Umzug/Betrieb[2]/Art[2]", "Verleih"},
                  {"/Umzug/Ende/Tag", "Montag"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  // The name goes into the brackets of the heading. Occurrence 2 has none and keeps the brackets
  // as they are, while its two values of Art bring the label from labelMehrerer. In the last block
  // heading and label are equal, so the text is printed once and only the line number follows it.
  for (const char* const text :
       {"Teil II (Betrieb: Druckerei)\nFirma Art\n", "Teil II (Betrieb)\nArten\nHandel\n",
        "Schlüssel übergeben am\nZeile 9\nMontag\n"})
    EXPECT_TRUE(util::contains(readPages(), text)) << text << readPages();
}

// Tells what it hears. A field's variables hold what the engine set before it.
struct Recorder final : print2::IteratorAttendant {
  // Starts the text anew, so events holds the latest print only. It is static because the test
  // registers an allocator and has no hold of the object itself.
  void beginIteration() override { events = getName() + ":"; }
  void endIteration() override { events += " Ende"; }
  void beginVordruck(print2::FormatState&, const print2::FormatTemplateInstanceAbstract& instance,
                     std::int32_t n) override {
    events += " " + instance.getTemplate().getName() + std::to_string(n) + "{";
  }
  void endVordruck(print2::FormatState&) override { events += " }"; }
  void blockContextCreated(std::int32_t, print2::BaseIntrusivePtr<print2::FormatContext> context) override {
    std::string text;
    context->getStringVariable("kontext", text);
    events += " " + text;
  }
  void beginBlock(print2::FormatState&) override { events += "("; }
  void endBlock(print2::FormatState&) override { events += " )"; }
  // n is the number of the occurrence, such as the 2 in "/Umzug/Adresse(2" for Adresse[2].
  void beginMziBereich(print2::FormatState&, std::int32_t, std::int32_t n) override {
    events += std::to_string(n);
  }
  void processDataField(print2::FormatState& state, std::uint32_t, print2::DataField& field) override {
    print2::BaseIntrusivePtr<print2::FormatStateVariables> local;
    state.getVariables(print2::variable_scope_t::kLocal, local);
    std::string value, kennzahl, ja;
    local->getStringVariable(print2::getPrintOutput_VAR_FIELD_VALUE(), value);
    local->getStringVariable(print2::getPrintOutput_VAR_FIELD_KZ(), kennzahl);
    local->getStringVariable("jaWert", ja);
    // The value and its kennzahl are joined without a divider. "S/true/ha/a/m" is the value S
    // without a kennzahl, the jaWert true and the format ha/a/m.
    events += " " + value + kennzahl + "/" + ja + "/" + field.getZahlFormat();
    // If the engine did not set this variable anew, the next field would be told as "Salt" instead
    // of "S".
    local->setStringVariable(print2::getPrintOutput_VAR_FIELD_KZ(), "alt");
    // Lets a test break off a print that has already begun, by choosing this value.
    if (value == "Abbruch") throw print2::PrintException("Genug", "print_engine_test", 1);
  }

  static inline std::string events;
};

TEST_F(PrintEngine, TellsAttendantsOnlyOfBlocksThatHoldSomething) {
  // kVorlage names the class Attendant, so this registration makes the engine use a Recorder for
  // it.
  factory_.registerAllocator("Attendant", std::make_unique<print2::AllocatorOf<Recorder>>());
  const std::string vorlage =
      util::replaceAllText(kVorlage, "label=\"Ort\"", "label=\"Ort\" jaWert=\"1\" zahlformat=\"JJJJ\"");
  TestBlock block{{"/Umzug/Adresse[2]/Ort", "O"},
                  {"/Umzug/Adresse[2]/Strasse", "S"},
                  {"/Umzug/Adresse[3]/Bewohner/Name", "N"}};
  ASSERT_EQ(print(block, vorlage), util::ZOLT_OK) << log_;
  // Occurrences without values do not appear, so there is no Adresse 1. Adresse 3 has no value of
  // its own and appears because of its Bewohner, whose path has no index and counts as 1. Ort
  // shows the attributes replaced above, the other fields show the defaults.
  EXPECT_EQ(Recorder::events,
            "Attendant: Umzug1{ /Umzug( /Umzug/Adresse(2 O/1/JJJJ S/true/ha/a/m )"
            " /Umzug/Adresse(3 /Umzug/Adresse/Bewohner(1 N/true/ha/a/m ) ) ) } Ende");
}

TEST_F(PrintEngine, RefusesTemplatesThatItCannotUse) {
  // The outer loop runs over the tags, so 20'000 opening tags are followed by as many closing
  // ones. Without a limit on the depth, a recursive walk through them could exhaust the stack.
  std::string deep;
  for (const char* const tag : {"<block>", "</block>"})
    for (int i = 0; i < 20'000; ++i) deep += tag;
  const auto with = [](const char* search, const char* replacement) {
    return util::replaceAllText(kVorlage, search, replacement);
  };
  // All cases share one return code, so only the reason in the log tells that the intended check
  // refused the template. "Zeile 30" depends on the lines of kVorlage and changes when lines are
  // added or removed above that place.
  const struct {
    std::string vorlage;
    const char* reason;
  } cases[] = {
      {"", "leer"},
      {std::string(100, '\0'), "leer"},
      {"/vorlagen/druck.xml", "\"/vorlagen/druck.xml\" ist weder XML"},
      {kVorlage.substr(0, 900), "Kein gültiges XML"},
      {with("Mitteilung", "\xFF"), "Kein gültiges XML"},
      {with("\"UTF-8\"", "\"Klingonisch\""), "Kein gültiges XML"},
      {"<html/>", "\"html\""},
      {with("<zoltprint", "<!DOCTYPE x [<!ENTITY y SYSTEM '/etc/passwd'>]><zoltprint"), "DOCTYPE"},
      {with("</vordruck>", (deep + "</vordruck>").c_str()), "zu tief geschachtelt"},
      {with("\"Umzug\">", "\"AenderungAdresse\">"), "nicht für Umzug_1"},
      {with("<fuss>", "<fuß>x</fuß><fuss>"), "Zeile 30: Unbekanntes Element \"fuß\""},
      {with("label=\"Ort\"", "titel=\"Ort\""), "fehlt das Attribut \"label\""},
      {with("\"/Umzug/Adresse/Ort\"", "\"/Umzug/Ort\""), "\"/Umzug/Ort\" liegt nicht in \"/Umzug/Adresse\""},
      {with("/Umzug", "/Anderes"), "keines ihrer Felder"},
      {with("klasse=\"Attendant\"", "klasse=\"Vorbereitung\""), "\"Vorbereitung\""},
      {with("Bedingung_istGesetzt", "Bedingung_istSchoen"), "\"Bedingung_istSchoen\""},
  };
  TestBlock block{{"/Umzug/Name", "Weiß"}};
  for (const auto& c : cases) {
    // Otherwise the message of an earlier case could satisfy this one.
    log_.clear();
    EXPECT_EQ(print(block, c.vorlage), util::ZOLT_PRINT_DRUCKVORLAGE_NICHT_GEFUNDEN) << c.reason;
    EXPECT_TRUE(util::contains(log_, c.reason)) << log_ << c.reason;
  }
  // A refused template must not even leave an empty or partial PDF.
  EXPECT_EQ(countFiles(), 0U);
}

TEST_F(PrintEngine, AFailedPrintLeavesTheOlderFileAndNothingElse) {
  factory_.registerAllocator("Attendant", std::make_unique<print2::AllocatorOf<Recorder>>());
  TestBlock old{{"/Umzug/Name", "Alt"}};
  ASSERT_EQ(print(old), util::ZOLT_OK);
  const auto onlyOwner = fs::perms::owner_read | fs::perms::owner_write;
  // These are rights that a new file would not usually get, so the check at the end shows that
  // replacing the file keeps them.
  fs::permissions(old.pdfName, onlyOwner);

  // print gives this block the same file name as old. The Recorder throws in the middle of the
  // work, and the exception passes through createPdf to the caller.
  TestBlock thrown{{"/Umzug/Name", "Abbruch"}};
  EXPECT_THROW(print(thrown), print2::PrintException);
  TestBlock longFoot{{"/Umzug/Name", "Neu"}};
  EXPECT_EQ(print(longFoot, util::replaceAllText(kVorlage, "Kanzlei Ohm", std::string(2000, 'x'))),
            util::ZOLT_PRINT_FUSSTEXT_ZU_LANG);
  // A name in a missing folder, a folder in place of a file, and a device.
  for (const fs::path& path : {folder_ / "fehlt" / "x.pdf", folder_, fs::path("/dev/null")}) {
    TestBlock block{{"/Umzug/Name", "Neu"}};
    block.pdfName = path;
    EXPECT_EQ(print(block), util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD) << path;
  }
  // After all the failures the file still has its first text, and no unfinished file lies beside
  // it.
  EXPECT_TRUE(util::contains(readPages(), " Alt\n"));
  EXPECT_EQ(countFiles(), 1U);

  TestBlock next{{"/Umzug/Name", "Neu"}};
  ASSERT_EQ(print(next), util::ZOLT_OK);
  EXPECT_TRUE(util::contains(readPages(), " Neu\n"));
  EXPECT_EQ(fs::status(next.pdfName).permissions(), onlyOwner);
  EXPECT_EQ(countFiles(), 1U);
}

// Tickets come from outside: none leads out of the folder of the delivery's PDF name.
TEST_F(PrintEngine, NamesByTicketStayInTheFolder) {
  // In this mode the block's pdfName is the ticket, and only the folder is taken from the name in
  // parameters_. It has to be set before print, which builds the delivery from it.
  parameters_.pdfByTicket = true;
  parameters_.pdfName = folder_ / "Tickets" / "Umzug.pdf";
  fs::create_directory(folder_ / "Tickets");
  // A slash and a line feed become an underscore, while dots, blanks and umlauts stay, and ".pdf"
  // is added: "../x" gives ".._x.pdf", and ".." gives "...pdf".
  const struct {
    const char* name;
    const char* file;
  } cases[] = {{"T1", "T1.pdf"},         {"Ü 1.2", "Ü 1.2.pdf"}, {"../x", ".._x.pdf"},
               {"/tmp/x", "_tmp_x.pdf"}, {"..", "...pdf"},       {"a\nb", "a_b.pdf"}};
  for (const auto& c : cases) {
    TestBlock block{{"/Umzug/Name", "Weiß"}};
    block.pdfName = c.name;
    EXPECT_EQ(print(block), util::ZOLT_OK) << log_;
    // remove returns true only if the file was there, so this checks the name and clears the
    // folder for the next case.
    EXPECT_TRUE(fs::remove(folder_ / "Tickets" / c.file)) << c.name;
  }
  EXPECT_TRUE(fs::is_empty(folder_ / "Tickets"));
  // The one entry is the folder Tickets itself, so nothing was written beside it.
  EXPECT_EQ(countFiles(), 1U);
}

TEST_F(PrintEngine, AppendsToABuffer) {
  TestBlock block{{"/Umzug/Name", "Weiß"}};
  DeliveryInput delivery("", parameters_);
  // Earlier content, which has to survive in front of the PDF.
  std::vector<char> buffer = {'x'};
  // Called directly, as print would set a file name and pass no buffer.
  ASSERT_EQ(engine_.createPdf(delivery, block, factory_, {}, kVorlage, false, &buffer, false), util::ZOLT_OK);
  EXPECT_TRUE(std::string(buffer.begin(), buffer.end()).starts_with("x%PDF-"));
  EXPECT_EQ(countFiles(), 0U);
}

}  // namespace
}  // namespace zolt::host
