// Where values stand on paper: the same fields of all occurrences at the same place.
#include <gtest/gtest.h>

#include <cstdio>
#include <memory>
#include <regex>

#include "host/zoltapi/log_output.h"
#include "tests/host/print_support.h"
#include "tests/temporary_folder.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host {
namespace {

// An A4 page is 595.28 points wide; less a margin of 48, the text has to end at 547.28.
constexpr float kRightMargin = 595.28F - 48;

// Positions are in points from the upper left corner of the page, so a greater top is further
// down. Tops of words on different pages say nothing about their order; for that there is page,
// which counts from 1.
struct Word {
  int page;
  float left;
  float top;
  float right;
  std::string text;
};

// A test builds a block and the XML of its form, calls print and then asks find for positions.
// words_ and pages_ hold the result of the latest print only, so a test that prints in a loop has
// to check within the loop.
class PrintGrid : public testing::Test {
 protected:
  // Puts the blocks into the form, prints it and reads its words.
  void print(const TestBlock& block, const std::string& bloecke) {
    const std::string pdf = (temporary_.path / "Umzug.pdf").string();
    // The caller keeps its block and may add fields and print it again, so the file name goes into
    // a copy. Repeated prints within a test write to the same path.
    TestBlock copy(block);
    copy.pdfName = pdf;
    DeliveryInput delivery("", parameters_);
    ASSERT_EQ(PdfEngine().createPdf(delivery, copy, factory_, {},
                                    util::replaceAllText(kVorlage, "</vordruck>", bloecke + "</vordruck>"),
                                    false, nullptr, false),
              util::ZOLT_OK);
    // The dash sends the output of pdftotext to the pipe instead of a file. The stream comes from
    // popen, so it has to be closed with pclose, which also waits for the process to end.
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> pipe(
        popen(("pdftotext -bbox '" + pdf + "' -").c_str(), "r"), &pclose);
    std::string html;
    // c is an int because EOF lies outside the range of a byte; stored in a char, the byte 0xFF
    // could be taken for the end.
    for (int c; (c = std::fgetc(pipe.get())) != EOF;) html += static_cast<char>(c);
    // Matches either the start of a page, which fills no group, or a word with its left, top,
    // right and text. An unmatched first group therefore means a new page. Since one pattern finds
    // both, the matches come in the order of the output, and a word belongs to the page counted
    // last.
    const std::regex pattern(
        R"re(<page |<word xMin="([^"]+)" yMin="([^"]+)" xMax="([^"]+)"[^>]*>([^<]*)<)re");
    words_.clear();
    pages_ = 0;
    for (std::sregex_iterator match(html.begin(), html.end(), pattern), end; match != end; ++match) {
      if (!(*match)[1].matched) {
        ++pages_;
      } else {
        words_.push_back(
            {pages_, std::stof((*match)[1]), std::stof((*match)[2]), std::stof((*match)[3]), (*match)[4]});
      }
    }
  }

  // The only word with this text.
  Word find(const std::string& text) const {
    // ASSERT would need a function that returns nothing, so a wrong count is only noted. The
    // caller then goes on with a Word of zeros if there is none, or with the first if there are
    // several.
    const auto count = std::ranges::count(words_, text, &Word::text);
    EXPECT_EQ(count, 1) << text;
    return count == 0 ? Word() : *std::ranges::find(words_, text, &Word::text);
  }

  const TemporaryFolder temporary_{};
  print2::ObjectFactory factory_ = makeTestFactory();
  DeliveryParameters parameters_ = makeTestParameters();
  std::vector<Word> words_;
  int pages_ = 0;
};

// The labels are single words because pdftotext splits at spaces and the tests look up a label as
// one word. They are long so that the seven fields do not fit side by side on one line.
constexpr const char* kKisten = R"(
  <block kontext="/Umzug/Kiste" tabelle="Kisten">
    <textvariable name="block.text">#. Kiste</textvariable>
    <feld name="/Umzug/Kiste/Nummer" label="Kistennummernangabe" zeile="3"/>
    <feld name="/Umzug/Kiste/Inhalt" label="Inhaltsverzeichnis" zeile="3"/>
    <feld name="/Umzug/Kiste/Herkunft" label="Herkunftsbezeichnung" zeile="3"/>
    <feld name="/Umzug/Kiste/Ziel" label="Bestimmungsbahnhof" zeile="3"/>
    <feld name="/Umzug/Kiste/Gewicht" label="Gesamtgewichtsangabe" zeile="3"/>
    <feld name="/Umzug/Kiste/Wert" label="Versicherungswert" zeile="3" einheit="EUR"/>
    <feld name="/Umzug/Kiste/Kosten" label="Transportkosten" zeile="3" einheit="EUR"/>
  </block>
  <block>
    <feld name="/Umzug/Summe/Wert" label="Gesamtwert" zeile="9" einheit="EUR" summiert="/Umzug/Kiste/Wert"/>
  </block>)";

TEST_F(PrintGrid, WideOccurrencesAreRowsOfSeveralLines) {
  TestBlock block{{"/Umzug/Summe/Wert", "4711"}};
  // The names of amounts have no index, whereas the paths in the block do: one entry stands for
  // the field in all forty occurrences.
  block.amounts = {"/Umzug/Kiste/Wert", "/Umzug/Kiste/Kosten", "/Umzug/Summe/Wert"};
  for (int i = 1; i <= 40; ++i) {
    const std::string kiste = "/Umzug/Kiste[" + std::to_string(i) + "]/";
    const std::string number = std::to_string(i);
    // Occurrence 7 lacks its first and its fifth field, and the odd ones lack Herkunft. These gaps
    // must not move the values that follow them.
    if (i != 7) block.add(kiste + "Nummer", "N" + number);
    block.add(kiste + "Inhalt", "I" + number + " mit viel Geschirr und zwei Lampen");
    if (i % 2 == 0) block.add(kiste + "Herkunft", "H" + number + " im Erzgebirge");
    block.add(kiste + "Ziel", "Z" + number + " an der Weißen Elster");
    if (i != 7) block.add(kiste + "Gewicht", "G" + number);
    // The prefixes keep the numbers apart: Wert runs from 101 to 1040 and Kosten from 201 to 2040,
    // so find meets each of them once.
    block.add(kiste + "Wert", "10" + number);
    block.add(kiste + "Kosten", "20" + number);
  }
  print(block, kKisten);
  // With a single page, the counts below would not show that the head of the table is repeated.
  EXPECT_GT(pages_, 1);
  for (const char* const label : {"Kistennummernangabe", "Bestimmungsbahnhof", "Versicherungswert"})
    EXPECT_EQ(std::ranges::count(words_, label, &Word::text), pages_) << label;
  EXPECT_EQ(std::ranges::count(words_, "Zeile", &Word::text), pages_ + 1);  // and that of the sum

  // Each value stands where it does in the first row, whatever its own row lacks.
  EXPECT_GT(find("G1").top, find("N1").top);
  for (int i = 2; i <= 40; ++i) {
    const std::string number = std::to_string(i);
    // Herkunft is not compared, since the first row is odd and has none to measure against.
    for (const std::string column : {"I", "Z", "G"}) {
      if (i == 7 && column == "G") continue;
      EXPECT_EQ(find(column + number).left, find(column + "1").left) << column << i;
    }
    // The row takes several lines, with the amount below the text. As tops start anew on each
    // page, this also relies on the row staying on one page.
    EXPECT_GT(find("10" + number).top, find("I" + number).top);
    // Amounts are flush right: 101 and 1040 differ in width and so in their left edge, but end at
    // the same place. The tolerance takes up rounding in the positions.
    EXPECT_NEAR(find("10" + number).right, find("101").right, 0.1) << i;
  }
  EXPECT_NEAR(find("4711").right, find("101").right, 0.1);
  EXPECT_EQ(find("4711").top, find("Gesamtwert").top);
}

TEST_F(PrintGrid, AmountsGetSmallerBeforeTheirRowBreaks) {
  TestBlock block{{"/Umzug/Plan/Zweck", "Miete"}};
  std::string monate;
  for (const std::string monat : {"1", "2", "3", "4", "5", "6"}) {
    const std::string feld = "/Umzug/Plan/Monat" + monat;
    monate += "<feld name=\"" + feld + "\" label=\"Monat\" einheit=\"EUR\"/>";
    block.amounts.insert(feld);
    // The last digit is the number of the month, which makes each amount a different word for
    // find.
    block.add(feld, "-99999999999999" + monat);
  }
  print(block, R"(
    <block kontext="/Umzug/Plan" tabelle="Plan">
      <textvariable name="block.text">#. Posten</textvariable>
      <feld name="/Umzug/Plan/Zweck" label="Zweck"/>)" +
                   monate + "</block>");
  // If the row had broken, the sixth amount would stand lower than the first. Equal tops with the
  // text in front of them show that all are on one line.
  EXPECT_EQ(find("Miete").top, find("-999999999999991").top);
  EXPECT_EQ(find("Miete").top, find("-999999999999996").top);
}

TEST_F(PrintGrid, ALoneWideOccurrenceIsAnEntry) {
  print({{"/Umzug/Kiste/Nummer", "N1"},
         {"/Umzug/Kiste/Inhalt", "Geschirr, Bücher und zwei Lampen"},
         {"/Umzug/Kiste/Herkunft", "Annaberg im Erzgebirge"},
         {"/Umzug/Kiste/Ziel", "Z1 an der Weißen Elster"},
         {"/Umzug/Kiste/Gewicht", "G1"},
         {"/Umzug/Kiste/Wert", "W1"},
         {"/Umzug/Kiste/Kosten", "K1"}},
        kKisten);
  const std::pair<const char*, const char*> entries[] = {
      {"Kistennummernangabe", "N1"}, {"Bestimmungsbahnhof", "Z1"}, {"Gesamtgewichtsangabe", "G1"}};
  // A value starts less than 15 points below its label, beside it or right beneath it. Checking
  // fields from the start, middle and end of the list shows that each label stays with its own
  // value.
  for (const auto& [label, text] : entries) EXPECT_LT(find(text).top - find(label).top, 15) << label;
}

// Texts that no column can hold have their labels beside them, but still one place in all occurrences.
TEST_F(PrintGrid, OtherOccurrencesShareTheirPlaces) {
  TestBlock block{{"/Umzug/Kiste[1]/Nummer", "N1"}, {"/Umzug/Kiste[1]/Ziel", "Z1"},
                  {"/Umzug/Kiste[2]/Ziel", "Z2"},   {"/Umzug/Kiste[2]/Wert", "102"},
                  {"/Umzug/Kiste[3]/Wert", "103"},  {"/Umzug/Kiste[3]/Nummer", "eine recht lange Nummer"},
                  {"/Umzug/Summe/Wert", "4711"}};
  // A thousand characters without a space are more than any column can hold, so this one text
  // decides the layout of all three occurrences.
  block.add("/Umzug/Kiste[3]/Inhalt", std::string(1000, 'x'));
  print(block, kKisten);
  // Two occurrences have a Ziel and each prints the label itself; the head of a table would show
  // it once.
  EXPECT_EQ(std::ranges::count(words_, "Bestimmungsbahnhof", &Word::text), 2);
  EXPECT_EQ(find("Z1").left, find("Z2").left);
  EXPECT_NEAR(find("102").right, find("103").right, 0.1);
  // The third occurrence has no Ziel, yet its Wert stays to the right of where Ziel stands in the
  // second. The place is left empty instead of being closed up.
  EXPECT_GT(find("103").left, find("Z2").right);
}

TEST_F(PrintGrid, FieldsThatExcludeEachOtherStandAtOnePlace) {
  const std::string adressen = R"(
    <block kontext="/Umzug/Neu">
      <textvariable name="block.text">#. Adresse</textvariable>
      <feld name="/Umzug/Neu/Art" label="Art"/>
      <feld name="/Umzug/Neu/Postfach" label="Postfach"/>
      <feld name="/Umzug/Neu/Strasse" label="Straße"/>
      <feld name="/Umzug/Neu/Ort" label="Ort"/>
    </block>)";
  // No occurrence has both Postfach and Strasse, and the third has neither. Ort must still start
  // at the same left edge in all three.
  print({{"/Umzug/Neu[1]/Art", "A1"},
         {"/Umzug/Neu[1]/Postfach", "4711"},
         {"/Umzug/Neu[1]/Ort", "Ulm"},
         {"/Umzug/Neu[2]/Strasse", "Ringstraße"},
         {"/Umzug/Neu[2]/Ort", "Plauen"},
         {"/Umzug/Neu[3]/Art", "A3"},
         {"/Umzug/Neu[3]/Ort", "Gera"}},
        adressen);
  EXPECT_EQ(find("4711").left, find("Ringstraße").left);
  EXPECT_EQ(find("Ulm").left, find("Plauen").left);
  EXPECT_EQ(find("Ulm").left, find("Gera").left);
  // Art and Strasse do not occur together either, but Strasse shares the place of Postfach. That
  // place lies to the right of Art, although the second occurrence has no Art.
  EXPECT_GT(find("4711").left, find("A1").right);
}

TEST_F(PrintGrid, SeveralAddressesStandSideBySide) {
  const std::string adressen = R"(
    <block kontext="/Umzug/Neu">
      <textvariable name="block.text">#. Adresse</textvariable>
      <feld name="/Umzug/Neu/Ort" label="Ort" adresszeile="Ort"/>
    </block>)";
  TestBlock block{};
  for (int i = 1; i <= 9; ++i)
    block.add("/Umzug/Neu[" + std::to_string(i) + "]/Ort", "Rosenthal-Bielatal" + std::to_string(i));
  print(block, adressen);
  // Four addresses fit in a line: 1 to 4 share a top, 5 starts the next line below 1, and 6 stands
  // below 2.
  EXPECT_EQ(find("Rosenthal-Bielatal1").top, find("Rosenthal-Bielatal4").top);
  EXPECT_EQ(find("Rosenthal-Bielatal1").left, find("Rosenthal-Bielatal5").left);
  EXPECT_EQ(find("Rosenthal-Bielatal2").left, find("Rosenthal-Bielatal6").left);
}

TEST_F(PrintGrid, BlocksOfOneShapeShareTheirColumns) {
  const std::string posten = R"(
    <block kontext="/Umzug/Ein" tabelle="Einnahmen">
      <textvariable name="block.text">#. Einnahme</textvariable>
      <feld name="/Umzug/Ein/Zweck" label="Zweck"/>
      <feld name="/Umzug/Ein/Betrag" label="Betrag" einheit="EUR"/>
    </block>
    <block kontext="/Umzug/Aus" tabelle="Ausgaben">
      <textvariable name="block.text">#. Ausgabe</textvariable>
      <feld name="/Umzug/Aus/Zweck" label="Verwendungszweck"/>
      <feld name="/Umzug/Aus/Betrag" label="Bezahlter Betrag" einheit="EUR"/>
    </block>)";
  // The texts and labels of the second table are much longer. With widths worked out for each
  // table alone, 99 would end somewhere else than 1234.
  TestBlock block{{"/Umzug/Ein/Zweck", "Beihilfe"},
                  {"/Umzug/Ein/Betrag", "1234"},
                  {"/Umzug/Aus/Zweck", "Lastwagen mit Fahrer für den ganzen Tag"},
                  {"/Umzug/Aus/Betrag", "99"}};
  block.amounts = {"/Umzug/Ein/Betrag", "/Umzug/Aus/Betrag"};
  print(block, posten);
  EXPECT_NEAR(find("1234").right, find("99").right, 0.1);
}

TEST_F(PrintGrid, ATotalEndsBelowTheTables) {
  const std::string posten = R"(
    <block>
      <textvariable name="block.text">Kosten</textvariable>
      <block kontext="/Umzug/Posten" tabelle="Posten">
        <textvariable name="block.text">#. Posten</textvariable>
        <feld name="/Umzug/Posten/Zweck" label="Zweck"/>
        <feld name="/Umzug/Posten/Betrag" label="Betrag" einheit="EUR"/>
      </block>
      <block>
        <textvariable name="block.text">Eigenanteil</textvariable>
        <feld name="/Umzug/Anteil" label="Eigenanteil" einheit="EUR"/>
      </block>
    </block>)";
  TestBlock block{
      {"/Umzug/Posten/Zweck", "Lastwagen"}, {"/Umzug/Posten/Betrag", "1234"}, {"/Umzug/Anteil", "99"}};
  block.amounts = {"/Umzug/Posten/Betrag", "/Umzug/Anteil"};
  print(block, posten);
  EXPECT_NEAR(find("99").right, find("1234").right, 0.1);
  // Eigenanteil is both the heading of the inner block and the label of its field. find expects
  // the word once, so it must not be printed twice.
  EXPECT_EQ(find("99").top, find("Eigenanteil").top);

  // Wherever the page ends, one of them stands above it.
  for (int i = 2; i <= 50; ++i) {
    // The block grows by one row at a time and is printed at each length from 40 to 50. This moves
    // the end of the table down line by line, and the total has to share a page with the last row
    // each time.
    const std::string zweck = "Kiste" + std::to_string(i);
    block.add("/Umzug/Posten[" + std::to_string(i) + "]/Zweck", zweck);
    if (i < 40) continue;
    print(block, posten);
    EXPECT_EQ(find("99").page, find(zweck).page) << i;
  }
  // The longest table must have reached a second page, or the loop would have compared words on a
  // single page only.
  EXPECT_EQ(pages_, 2);
}

// Too many fields for a line: each year is a column.
TEST_F(PrintGrid, BlocksThatStandOnceAreCompared) {
  std::string jahre;
  TestBlock block{};
  for (const std::string jahr : {"Vorjahr", "Jahr"}) {
    jahre += "<block tabelle=\"\"><textvariable name=\"block.text\">" + jahr + "</textvariable>";
    // Vorjahr comes first but starts at field 2, so it has 202 to 209 while Jahr has 101 to 109.
    // The rows therefore cannot follow from the first block alone.
    for (int i = jahr == "Jahr" ? 1 : 2; i <= 9; ++i) {
      const std::string path = "/Umzug/" + jahr + "/Betrag" + std::to_string(i);
      jahre += "<feld name=\"" + path + "\" label=\"Betriebseinnahmen" + std::to_string(i) + "\"/>";
      block.add(path, (jahr == "Jahr" ? "10" : "20") + std::to_string(i));
      block.amounts.insert(path);
    }
    jahre += "</block>";
  }
  print(block, jahre);
  // Both years stand on the line of their common label, which is printed once; a label for each
  // year would make find fail.
  for (const std::string i : {"2", "9"}) {
    EXPECT_EQ(find("10" + i).top, find("20" + i).top);
    EXPECT_EQ(find("10" + i).top, find("Betriebseinnahmen" + i).top);
    EXPECT_NEAR(find("10" + i).right, find("101").right, 0.1);
  }
  // The row that only Jahr has comes before the others, in the order of the labels, instead of
  // being added at the end.
  EXPECT_LT(find("101").top, find("202").top);
}

TEST_F(PrintGrid, NoTextBreaksSoThatColumnsStandBelowEachOther) {
  TestBlock block{{"/Umzug/Haus[1]/Eigner", "beide Ehegatten/Person A und B"},
                  {"/Umzug/Haus[1]/Name", "Haushaltsausgaben"},
                  {"/Umzug/Haus[1]/Lage", "Werkstraße 4, 60314 Frankfurt am Main, Hinterhaus"},
                  {"/Umzug/Haus[1]/Flur", "640 m²"},
                  {"/Umzug/Haus[1]/Nutzung", "selbst bewohnt"},
                  {"/Umzug/Haus[1]/Wert", "385000"},
                  {"/Umzug/Haus[1]/Last", "290000"},
                  {"/Umzug/Haus[1]/Rest", "241500"},
                  {"/Umzug/Haus[1]/Pfand", "12 Steinfeld Musterhausen"}};
  block.amounts = {"/Umzug/Haus/Wert", "/Umzug/Haus/Last", "/Umzug/Haus/Rest"};
  print(block, R"(
    <block kontext="/Umzug/Haus" tabelle="Häuser">
      <textvariable name="block.text">#. Haus</textvariable>
      <feld name="/Umzug/Haus/Eigner" label="Eigentümer"/>
      <feld name="/Umzug/Haus/Name" label="Bezeichnung"/>
      <feld name="/Umzug/Haus/Lage" label="Lage des Grundstücks"/>
      <feld name="/Umzug/Haus/Flur" label="Größe"/>
      <feld name="/Umzug/Haus/Nutzung" label="Nutzungsart"/>
      <feld name="/Umzug/Haus/Wert" label="geschätzter Verkehrswert" einheit="EUR"/>
      <feld name="/Umzug/Haus/Last" label="im Grundbuch eingetragene Belastungen" einheit="EUR"/>
      <feld name="/Umzug/Haus/Rest" label="davon sind noch zu tilgen" einheit="EUR"/>
      <feld name="/Umzug/Haus/Pfand" label="Abgetreten, sicherungsübereignet, ver- oder gepfändet?"/>
    </block>)");
  // The first and the last word of a text have the same top only if the text was not broken. The
  // nine fields are too wide for one line, so the row itself breaks, between fields: selbst stands
  // below beide.
  EXPECT_EQ(find("beide").top, find("B").top);
  EXPECT_EQ(find("Werkstraße").top, find("Hinterhaus").top);
  EXPECT_LT(find("beide").top, find("selbst").top);
}

TEST_F(PrintGrid, LongTextsLeaveRoomForTheHeadOfATable) {
  // The same text fills two columns, so its words occur twice and find can only look for the
  // labels.
  const char* const text = "Verspätungszuschlag zur Feststellung der Einkünfte";
  print(
      {{"/Umzug/Abgabe[1]/Art", text}, {"/Umzug/Abgabe[1]/Grund", text}, {"/Umzug/Abgabe[1]/Betrag", "4711"}},
      R"(
    <block kontext="/Umzug/Abgabe" tabelle="Abgaben">
      <textvariable name="block.text">#. Abgabe</textvariable>
      <feld name="/Umzug/Abgabe/Art" label="Abgabeart"/>
      <feld name="/Umzug/Abgabe/Grund" label="Grund"/>
      <feld name="/Umzug/Abgabe/Betrag" label="Laufende Nummer aus der Anlage zum Antrag"/>
    </block>)");
  EXPECT_LT(find("Abgabeart").top - find("Laufende").top, 20);  // three lines
  EXPECT_EQ(find("Abgabeart").top, find("Grund").top);
}

TEST_F(PrintGrid, LabelsBreakOnlyWhereOthersNeedTheRoom) {
  const char* const label =
      "Diese Frage ist so lang, dass sie nur auf einer ganzen Zeile Platz hat, nicht auf halber";
  const std::string frage = "<feld name=\"/Umzug/Frage\" label=\"" + std::string(label) + "\"/>";
  // The field is alone in its block, so no neighbour needs room and the label keeps the whole
  // line. Its first and last word then have the same top.
  print({{"/Umzug/Frage", "ja"}}, "<block>" + frage + "</block>");
  EXPECT_EQ(find("Diese").top, find("halber").top);
}

TEST_F(PrintGrid, EachValueOfAListBeginsAtTheMargin) {
  const std::string goesOn(95, 'x');
  // The joined string is a temporary that lives until the end of this statement, so its pointer
  // stays valid during the whole print.
  print({{"/Umzug/Pfand[1]/Art", ("Erstens " + goesOn).c_str()}, {"/Umzug/Pfand[2]/Art", "Zweitens"}},
        "<block><feld name=\"/Umzug/Pfand/Art\" label=\"Pfand\" labelMehrerer=\"Pfänder\"/></block>");
  // The long word stands further right than the start of its value, while the second value starts
  // exactly where the first does. Thus a reader can tell a new value from the rest of an earlier
  // one.
  EXPECT_GT(find(goesOn).left, find("Erstens").left);
  EXPECT_EQ(find("Zweitens").left, find("Erstens").left);
}

TEST_F(PrintGrid, NoPageBeginsWithAnEmptyLine) {
  std::string text;
  // Two of three sentences are followed by an empty line, so the 200 sentences take about 330
  // lines and the page breaks meet both kinds of line.
  for (int i = 0; i < 200; ++i) text += i % 3 == 0 ? "Satz\n" : "Satz\n\n";
  print({{"/Umzug/Grund", text.c_str()}},
        "<block><feld name=\"/Umzug/Grund\" label=\"Begründung\"/></block>");
  EXPECT_GT(pages_, 4);
  for (int page = 2; page <= pages_; ++page) {
    const auto topOf = [&](const char* word) {
      // Words keep the order of the output, so this is the first such word on the page. Each page
      // from the second on must contain both words, as the result is used without a check.
      return std::ranges::find_if(words_, [&](const Word& w) { return w.page == page && w.text == word; })
          ->top;
    };
    EXPECT_LT(topOf("Satz") - topOf("Fortsetzung:"), 20) << page;
  }
}

// Wherever the page ends. The place below a higher one is filled.
TEST_F(PrintGrid, NoPageEndsWithinAShortOccurrence) {
  const std::string betriebe = R"(
    <block><feld name="/Umzug/Grund" label="Grund"/></block>
    <block kontext="/Umzug/Betrieb">
      <textvariable name="block.text">#. Betrieb</textvariable>
      <feld name="/Umzug/Betrieb/Ort" label="Ort"/>
      <block kontext="/Umzug/Betrieb/Anteil" tabelle="Anteile">
        <textvariable name="block.text">#. Anteil</textvariable>
        <feld name="/Umzug/Betrieb/Anteil/Art" label="Art"/>
        <feld name="/Umzug/Betrieb/Anteil/Zahl" label="Zahl"/>
      </block>
    </block>)";
  // Prints nine occurrences below a text of the given number of lines and counts those whose first
  // field and last Anteil are on different pages. One more line of text moves everything after it
  // down, and with it the place where the page ends.
  const auto countTorn = [&](int lines, int anteile) {
    std::string grund = "Grund";
    for (int i = 1; i < lines; ++i) grund += "\nGrund";
    TestBlock block{{"/Umzug/Grund", grund.c_str()}};
    for (int i = 1; i <= 9; ++i) {
      const std::string betrieb = "/Umzug/Betrieb[" + std::to_string(i) + "]/";
      block.add(betrieb + "Ort", "Ort" + std::to_string(i));
      for (int k = 1; k <= anteile; ++k) {
        // An Anteil is known by its Zahl, such as 2-3 for the third one of the second Betrieb;
        // Lohn is the same everywhere and cannot be looked up with find.
        const std::string anteil = betrieb + "Anteil[" + std::to_string(k) + "]/";
        block.add(anteil + "Art", "Lohn");
        block.add(anteil + "Zahl", std::to_string(i) + "-" + std::to_string(k));
      }
    }
    print(block, betriebe);
    int torn = 0;
    for (int i = 1; i <= 9; ++i) {
      const std::string number = std::to_string(i);
      torn += find("Ort" + number).page != find(number + "-" + std::to_string(anteile)).page;
    }
    return torn;
  };
  int tornHigher = 0;
  for (int lines = 1; lines <= 12; ++lines) {
    EXPECT_EQ(countTorn(lines, 3), 0) << lines;
    // Occurrences with twelve rows may be torn, to fill the page. The sum over all twelve starting
    // points is checked because a single one may happen to tear none.
    tornHigher += countTorn(lines, 12);
  }
  EXPECT_GT(tornHigher, 0);
}

TEST_F(PrintGrid, ALongHeadingEndsWithinTheMargin) {
  std::string heading;
  for (int i = 0; i < 60; ++i) heading += "Überschrift ";
  print({{"/Umzug/Frage", "ja"}, {"/Umzug/Antwort", "ja"}},
        "<block><textvariable name=\"block.text\">" + heading +
            "</textvariable><feld name=\"/Umzug/Frage\" label=\"a\"/>"
            "<feld name=\"/Umzug/Antwort\" label=\"b\"/></block>");
  // Sixty words do not fit on the line, so the heading is cut and ends in an ellipsis. As find
  // looks for the ellipsis as a word of its own, the cut has to come after a space.
  EXPECT_LE(find("…").right, kRightMargin);
}

}  // namespace
}  // namespace zolt::host
