/*
 * Runs createPdfs over a delivery and checks what reaches the engine, what is returned and what is
 * logged. A test first fills the blocks, parameters and settings inherited from PrintedDelivery,
 * then passes job() to createPdfs. Nearly all tests use the fake engine, which notes its calls and
 * can be told to fail; the last one prints with the host's engine and reads the PDFs back through
 * pdftotext.
 */
#include "zoltovr2/print/pdf_loop.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <new>
#include <stdexcept>

#include "host/zoltapi/pdf/engine.h"
#include "host/zoltapi/settings_keys.h"
#include "tests/temporary_folder.h"
#include "tests/zoltovr2/print_support.h"
#include "util/return_codes.h"
#include "util/text.h"
#include "zoltovr2/payload/erklaerung.h"

namespace zolt::ovr2 {
namespace {

namespace fs = std::filesystem;
using plugin2::iface::settings_key::kDruckvorlage;

std::string readText(const fs::path& pdf) {
  // The dash makes pdftotext write to its standard output, and the quotes keep a path with blanks
  // in one piece. A stream from popen has to be closed with pclose, hence the deleter.
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> output(
      popen(("pdftotext -raw '" + pdf.string() + "' -").c_str(), "r"), &pclose);
  std::string text;
  // An int, so that EOF differs from every byte.
  for (int c; (c = std::fgetc(output.get())) != EOF;) text += static_cast<char>(c);
  util::trimRightInPlace(text, "\n\f");  // versions of pdftotext end a page differently
  return text;
}

// GoogleTest builds a new object for each test, so blocks, noted calls and log start out empty.
class PrintLoop : public testing::Test, protected PrintedDelivery {
 protected:
  std::vector<std::string> printedNames() {
    std::vector<std::string> names;
    for (const auto& call : engine.calls) names.push_back(call.pdfName);
    return names;
  }
};

TEST_F(PrintLoop, PrintsEachBlockUnderItsOwnName) {
  // The ticket goes between the name and its extension: out/a.pdf with T1 becomes out/a_T1.pdf.
  delivery.getParameters()->pdfName = "out/a.pdf";
  delivery.getParameters()->datenart = "KStZerlegungVZ_2";
  addBlock("T1");
  addBlock("T2");
  EXPECT_EQ(createPdfs(job()), util::ZOLT_OK);
  EXPECT_EQ(printedNames(), (std::vector<std::string>{"out/a_T1.pdf", "out/a_T2.pdf"}));
  // The index counts from zero, so the second of two blocks has 1.
  EXPECT_EQ(engine.calls[1].blockIndex, 1u);
  EXPECT_EQ(engine.calls[1].blockCount, 2u);
  EXPECT_TRUE(engine.calls[1].severalBlocks);
  EXPECT_TRUE(engine.calls[1].datenartFlag);
  EXPECT_EQ(log.lines.front(), "2 Beginne PDF-Erstellung von 2 Nutzdatenbloecken");
  EXPECT_EQ(log.lines.back(), "2 Beende PDF-Erstellung: Keine Fehler");
}

// Their fields have paths of their own.
TEST_F(PrintLoop, PrintsDeclarationsAsSuch) {
  auto* const declarations = new OVRNutzdatenListe;  // belongs to the delivery
  declarations->add(std::make_unique<OVRErklDaten>());
  // Replaces the list installed by PrintedDelivery. Its addBlock still fills the former list, so
  // blocks for this test must be added to declarations directly.
  delivery.setNutzdaten(declarations);
  delivery.getParameters()->pdfName = "a.pdf";
  const OVRIdentifier lage = parseIdentifier("/Gebaeude/Einheit/Lage");
  std::string pfad;
  engine.answer = [&](const plugin2::iface::IPrintDaten& block) {
    // The path is asked of the block the engine receives, which shows that the declaration arrives
    // there with its own behaviour.
    pfad = block.getFeldPfad(lage);
    return util::ZOLT_OK;
  };
  EXPECT_EQ(createPdfs(job()), util::ZOLT_OK);
  EXPECT_EQ(pfad, declarations->at(0).getFeldPfad(lage));
  // Without this check the test would also pass if both kinds of block had the same paths.
  EXPECT_NE(pfad, OVRDaten().getFeldPfad(lage));
}

TEST_F(PrintLoop, WritesNothingWhenTwoBlocksShareAName) {
  delivery.getParameters()->pdfName = "a.pdf";
  // T/2 and T:2 differ as tickets but lead to the same file name. The names are compared before
  // the first print, so even T1, which clashes with nothing, is not printed.
  for (const char* ticket : {"T1", "T/2", "T:2"}) addBlock(ticket);
  EXPECT_EQ(createPdfs(job()), util::ZOLT_GLOBAL_NUTZDATENTICKETS_NICHT_EINDEUTIG);
  EXPECT_TRUE(engine.calls.empty());
}

TEST_F(PrintLoop, EndsWithTheFirstFailure) {
  delivery.getParameters()->pdfName = "a.pdf";
  for (const char* ticket : {"T1", "T2", "T3"}) addBlock(ticket);
  // A code returned by the engine is passed on unchanged. Exceptions do not leave createPdfs but
  // become codes, and running out of memory has one of its own.
  const struct {
    std::function<int()> fail;
    int code;
    const char* line;
  } cases[] = {
      {[] { return 610501002; }, 610501002,
       "4 Aufruf der PDF-Erstellung ist gescheitert, Fehlercode = ZOLT_PRINT_DRUCKVORLAGE_NICHT_GEFUNDEN"},
      {[]() -> int { throw std::runtime_error("Kein Papier"); }, 610001001,
       "4 Es wurde eine Ausnahme beim Druck erzeugt und gefangen: Kein Papier"},
      {[]() -> int { throw std::bad_alloc(); }, 610001013,
       "4 Der Arbeitsspeicher reicht zum Drucken nicht aus"},
  };
  for (const auto& c : cases) {
    engine.calls.clear();
    // Fails at index 1, the second of three blocks, and succeeds for the others.
    engine.answer = [&](const auto& block) { return block.getBlockIndex() == 1 ? c.fail() : 0; };
    EXPECT_EQ(createPdfs(job()), c.code);
    // The third block is not tried after the failure.
    EXPECT_EQ(engine.calls.size(), 2u);
    // The log grows from case to case, so lines are counted from its end: the cause comes just
    // before the closing line.
    EXPECT_EQ(log.lines.at(log.lines.size() - 2), c.line);
    EXPECT_EQ(log.lines.back(), "2 Beende PDF-Erstellung: Fehler sind aufgetreten");
  }
}

TEST_F(PrintLoop, RefusesADeliveryThatWasNotRead) {
  delivery.setNutzdaten(nullptr);
  EXPECT_EQ(createPdfs(job()), util::ZOLT_GLOBAL_UNKNOWN);
  // The job is turned down before it begins, so neither the opening nor the closing line is
  // logged.
  EXPECT_EQ(log.lines, std::vector<std::string>{"4 Keine Nutzdaten vorhanden"});
}

TEST_F(PrintLoop, TakesTheTemplateFromTheSettingsOrElseItsOwn) {
  const std::string own = "<?xml version=\"1.0\"?><zoltprint/>";
  // compressBound gives the largest size the result can have; compress then sets size to the
  // length really used.
  std::vector<unsigned char> packed(compressBound(own.size()));
  uLongf size = packed.size();
  ASSERT_EQ(compress(packed.data(), &size, reinterpret_cast<const Bytef*>(own.data()), own.size()), Z_OK);
  // Only a view of the packed bytes, so packed must live until the last createPdfs of this test.
  vorlage = {.data = {packed.data(), size}, .unpackedSize = own.size()};

  const TemporaryFolder folder;
  const fs::path file = folder.path / "vorlage.xml";
  // The temporary stream is closed at the end of the statement, so the text is on disk before it
  // is read.
  std::ofstream(file) << "<?xml Datei";
  // The first case ends with the packed template, unpacked again. A setting that starts like XML
  // is the template itself; another one is taken as a path and replaced by the content of the
  // file, or handed on as it is if there is no such file.
  const std::pair<std::string, std::string> cases[] = {
      {"", own},
      {"<?xml Einstellung", "<?xml Einstellung"},
      {file, "<?xml Datei"},
      {"/gibt/es/nicht.xml", "/gibt/es/nicht.xml"},  // the engine refuses it
  };
  addBlock("T1");
  for (const auto& [setting, expected] : cases) {
    settings->set(kDruckvorlage, setting);
    EXPECT_EQ(createPdfs(job()), util::ZOLT_OK);
    EXPECT_EQ(engine.calls.back().vorlage, expected);
  }

  settings->set(kDruckvorlage, "");
  // Five bytes are not a complete stream, so unpacking must fail.
  vorlage.data = vorlage.data.first(5);
  createPdfs(job());
  EXPECT_EQ(engine.calls.back().vorlage, "") << "a broken template must not look like one";
}

// With the host's own engine: what stands on paper.
TEST_F(PrintLoop, MakesPdfsThatCanBeRead) {
  const TemporaryFolder folder;
  // The ticket takes the place of %t, giving T1.pdf and T2.pdf.
  delivery.getParameters()->pdfName = folder.path / "%t.pdf";
  delivery.getParameters()->datenart = "Vermietung_3";
  settings->set(kDruckvorlage, R"(<?xml version="1.0" encoding="UTF-8"?>
<zoltprint ov-datenart="Vermietung">
  <variable bereich="lokal" name="oberflaechenwertDrucken">1</variable>
  <vorbereitung klasse="OstralNachrichtVorbereitung"/>
  <komponente name="PropertyPublisherAttendant" klasse="PropertyPublisherAttendant">
    <variable name="exportModus">MAPPING</variable>
  </komponente>
  <komponente name="MainIteratorAttendant" klasse="BasicIteratorAttendant"/>
  <komponente name="BlockVariableAttendant" klasse="BlockVariableAttendant"/>
  <kopf titel="Vermietung">
    <auswahl>
      <bedingung auswerten="Bedingung_nichtFuerFABestimmt">Kopie</bedingung>
      <bedingung auswerten="Bedingung_istVorschau">Vorschau</bedingung>
    </auswahl>
  </kopf>
  <vordruck name="Gebaeude" kontext="/Gebaeude">
    <block kontext="/Gebaeude/Einheit">
      <textvariable name="block.text">$#/Gebaeude/Einheit$. Einheit</textvariable>
      <feld name="/Gebaeude/Einheit/Lage" label="Lage"/>
      <feld name="/Gebaeude/Einheit/Miete" label="Miete"/>
    </block>
  </vordruck>
</zoltprint>)");
  OVRDaten& block = addBlock("T1");
  // Entered in the order OG1, KG, so that the printed order can only come from the renumbering by
  // key.
  for (const auto& [pfad, wert] : {std::pair{"/Gebaeude/Einheit[1]/Lage", "OG1"},
                                   {"/Gebaeude/Einheit[1]/Miete", "8400.00"},
                                   {"/Gebaeude/Einheit[2]/Lage", "KG"},
                                   {"/Gebaeude/Einheit[2]/Miete", "60.50"}})
    block.addWert(parseIdentifier(pfad), wert);
  addBlock("T2").addWert(parseIdentifier("/Gebaeude/Einheit/Miete"), "1.00");

  host::PdfEngine pdfEngine;
  // Selects Vorschau, the second condition in the heading of the template.
  delivery.getParameters()->preview = true;
  ASSERT_EQ(createPdfs(job(pdfEngine)), util::ZOLT_OK) << testing::PrintToString(log.lines);
  // KG gets number 1 and OG1 number 3, so the 60.50 entered last comes first. The numbers show in
  // the headings and in the Kz, 30 for the first and 32 for the third. The keys appear as Keller
  // and 1. Stock because the template sets oberflaechenwertDrucken.
  EXPECT_EQ(readText(folder.path / "T1.pdf"),
            "Vermietung\nVorschau\n"
            "1. Einheit\nLage\nKeller\nMiete\nKz 30 60,50\n"
            "3. Einheit\nLage\n1. Stock\nMiete\nKz 32 8.400,00\n"
            "Seite 1 von 1");
  // The blank in front and the line end behind keep a longer amount such as 11,00 from matching.
  EXPECT_TRUE(util::contains(readText(folder.path / "T2.pdf"), " 1,00\n"));
}

}  // namespace
}  // namespace zolt::ovr2
