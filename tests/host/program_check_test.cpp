// What users and programs get to see of a check, with a service that answers as each test wants it.
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <new>
#include <sstream>
#include <streambuf>
#include <vector>
#include <xercesc/util/OutOfMemoryException.hpp>

#include "host/program/check.h"
#include "host/program/print.h"
#include "host/program/report.h"
#include "host/zoltapi/factories.h"
#include "host/zoltapi/results.h"
#include "tests/temporary_folder.h"
#include "util/text.h"

namespace zolt::program {
namespace {

using namespace plugin2::iface;

struct FakeService final : IOstralDataProcessingService {
  std::function<int()> read = [] { return 0; };
  std::function<int(IResultList&)> check = [](IResultList&) { return 0; };

  int readData(IDeliveryInput*) override { return read(); }
  int reservedOperation() override { return 610001863; }
  int printEmbedded(IDeliveryInput*, print2::IPrintParameters*, print2::IPrintEngine*) override { return 0; }
  int process(IDeliveryInput*, IProcessContext*, IResultList* results) override { return check(*results); }
  int print(IDeliveryInput*, print2::IPrintParameters*, print2::IPrintEngine*) override { return 0; }
  IHostHandle* getHostHandle() override { return nullptr; }
  const IHostHandle* getHostHandleConst() const override { return nullptr; }
};

void addFinding(IResultList& results, bool isError, const std::string& ticket, const std::string& feld,
                const std::string& key, const std::string& text) {
  const std::unique_ptr<IResultEntry> entry(results.createEntry());
  entry->setNutzdatenTicket(ticket);
  entry->setFeldName(feld);
  entry->setRegelName("/Antrag/" + key);
  entry->setFehlerSchluessel(key);
  entry->setText(text);
  isError ? results.addErrorEntry(*entry) : results.addHintEntry(*entry);
}

class CheckTest : public testing::Test {
 protected:
  int check(bool tsv) {
    out.str("");
    err.str("");
    Messages messages(err, false);
    messages.setSubject("a.xml");
    messages.followLog(LogLevel::kError);
    host::DeliveryInput delivery("<Ostral/>");
    CheckOptions options;
    options.tsv = tsv;
    return messages.guard([&] {
      const int result = checkDelivery(service, delivery, title, options, messages, out);
      if (tsv) writeTsvResult(out, result);
      return exitStatusOf(result);
    });
  }

  FakeService service;
  std::string title = "a.xml";
  std::ostringstream out;
  std::ostringstream err;
};

TEST_F(CheckTest, ReportsFindingsInTheirOrder) {
  service.check = [](IResultList& results) {
    addFinding(
        results, false, "T1", "/Antrag[1]/Person[2]/Name[1]", "h1",
        "Kostet 5 $ oder 6 $, siehe '$/Ostral[1]/DatenTeil[1]/Nutzdatenblock[1]/Nutzdaten[1]/Antrag[1]/"
        "Person[2]/Vorname[1]$'.");
    addFinding(results, true, "T1", "/Antrag[1]/Jahr[1]", "e1", "Wert\t'a\r\nb' ist falsch.");
    results.addError(
        "T2", "/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Antrag[1]/Person[1]", "", "1", "", {},
        "", "", "formalePruefung", "kontextLeer",
        "'/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Antrag[1]/Person[1]' ist leer.");
    return 610001002;
  };

  EXPECT_EQ(check(true), kErrorsFound);
  EXPECT_EQ(
      out.str(),
      "Hinweis\th1\t/Antrag[1]/Person[2]/Name[1]\t/Antrag/h1\tKostet 5 $ oder 6 $, siehe "
      "'$/Ostral[1]/DatenTeil[1]/Nutzdatenblock[1]/Nutzdaten[1]/Antrag[1]/Person[2]/Vorname[1]$'.\tT1\n"
      "Fehler\te1\t/Antrag[1]/Jahr[1]\t/Antrag/e1\tWert 'a  b' ist falsch.\tT1\n"
      "Fehler\tkontextLeer\t/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Antrag[1]/Person[1]\t"
      "formalePruefung\t'/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Antrag[1]/Person[1]' ist "
      "leer.\tT2\n"
      "Ergebnis\t610001002\tZOLT_GLOBAL_PRUEF_FEHLER\n");

  EXPECT_EQ(check(false), kErrorsFound);
  EXPECT_EQ(out.str(),
            "a.xml\n"
            "  Nutzdatenblock T1\n"
            "    Hinweis  Name (Antrag, Person 2)\n"
            "      Kostet 5 $ oder 6 $, siehe 'Vorname'. [h1]\n"
            "    Fehler  Jahr (Antrag)\n"
            "      Wert 'a  b' ist falsch. [e1]\n"
            "  Nutzdatenblock T2\n"
            "    Fehler  Person (Antrag)\n"
            "      'Person' ist leer. [kontextLeer]\n"
            "  2 Fehler, 1 Hinweis: ZOLT_GLOBAL_PRUEF_FEHLER (610001002)\n");
  EXPECT_EQ(err.str(), "");
}

// They would forge lines, add columns or steer the terminal.
TEST_F(CheckTest, ShowsNothingThatMisleadsTheReader) {
  const auto outputWith = [&](const std::string& control, bool tsv) {
    const std::string text = "ä" + control + "€" + control;
    title = text;
    service.read = [text] {
      create<IHostLogger>()->log(LogLevel::kError, text);
      return 0;
    };
    service.check = [text](IResultList& results) {
      addFinding(results, true, text, "/Antrag[1]/Jahr[1]", "e1", text);
      return 610001002;
    };
    check(tsv);
    return out.str() + err.str();
  };
  for (const bool tsv : {false, true}) {
    for (const char* const control :
         {"\n", "\r", "\t", "\033", "\x7F", "\u0080", "\u0085", "\u009B", "\u009F", "\u2028", "\u2029",
          "\u061C", "\u200E", "\u200F", "\u202A", "\u202E", "\u2066", "\u2069"})
      EXPECT_EQ(outputWith(control, tsv), outputWith(" ", tsv)) << static_cast<int>(control[0]);
    for (const char* const bytes : {"\xFC", "\xC0", "\xF8"})
      EXPECT_EQ(outputWith(bytes, tsv), outputWith("\uFFFD", tsv)) << bytes;
    for (const char* const shown : {"\u00A0", "\u202F", "\U0001F600"})
      EXPECT_TRUE(util::contains(outputWith(shown, tsv), shown)) << shown;
  }
}

TEST_F(CheckTest, TellsWhereAFindingStandsUnlessInTheMainForm) {
  const struct {
    const char* field;
    const char* place;
  } cases[] = {
      {"/KStZerl2Vorausz[1]/Allgemein[1]/VZ[1]", "Veranlagungszeitraum (Allgemeine Angaben)"},
      {"/KStZerl2VorauszBS[1]/BS[1]/Land[1]", "Bundesland (Anlage Betriebsstätte)"},
      {"/KStZerl2VorauszBS[3]/Zerl[1]/Anteil[2]", "Anteil 2 (Anlage Betriebsstätte 3, Anteile)"},
      {"/Stundungen[0]/Ort[0]", "Ort (Stundungen)"},
      {"/Anhaenge[1]/Anhaenge[1]", "Anhänge"},
      {"/Anhaenge[1]/Anhaenge[1]/Anhang[2]/Dateiname[1]", "Dateiname (Anhänge, Anhang 2)"},
      {"/AenderungBankverbindung[1]/Aenderung_der_Bankverbindung[1]/Bankverbindungen[2]",
       "Bankverbindungen 2 (Änderung der Bankverbindung)"},
  };
  for (const auto& c : cases) {
    service.check = [&](IResultList& results) {
      addFinding(results, true, "T1", c.field, "e1", "Falsch.");
      return 610001002;
    };
    check(false);
    EXPECT_NE(out.str().find("    Fehler  " + std::string(c.place) + "\n"), std::string::npos) << out.str();
  }
}

TEST_F(CheckTest, CallsKeyFieldsAsTheFormDoes) {
  const std::pair<const char*, const char*> cases[] = {{"Zerl2", "2. Zerlegungsmaßstab"},
                                                       {"Zerl[2]", "Zerlegungsmaßstab Zerl[2]"}};
  for (const auto& [value, shown] : cases) {
    service.check = [value = value](IResultList& results) {
      results.addError("T1", "/KStZerl2VorauszBS[1]/Zerl[1]/Anteil[2]/Anteil_Zerl[1]", "", "1", "3",
                       {{"Zerlegungsmassstab", value}}, "", "", "/Anteil", "e1", "Falsch.");
      return 610001002;
    };
    check(false);
    EXPECT_TRUE(util::contains(
        out.str(), std::string("(Anlage Betriebsstätte, Anteile, Anteil, ") + shown + ", Zeile 3)\n"))
        << out.str();
  }
}

// Otherwise one finding says that a field must be given, and another that it may not.
TEST_F(CheckTest, CallsAnUnknownElementAsTheMessageDoes) {
  service.check = [](IResultList& results) {
    addFinding(results, true, "T1", "/BZSt2[0]/Steuerpflichtiger[0]/Identifikationsnummer[0]",
               "feldUnbekannt", "Falsch.");
    return 610001002;
  };
  check(false);
  EXPECT_TRUE(util::contains(out.str(), "    Fehler  <Identifikationsnummer> (Steuerpflichtiger)\n"))
      << out.str();
}

TEST_F(CheckTest, CallsAGroupThatRepeatsTooOftenAsTheFormDoes) {
  service.check = [](IResultList& results) {
    addFinding(results, true, "T1", "/AenderungAdresse[1]/Persoenliche_Daten[2]/Person_A[1]/Name[1]", "e1",
               "Kontext '/AenderungAdresse/Persoenliche_Daten' wurde mit 2 spezifiziert.");
    return 610001002;
  };
  check(false);
  EXPECT_NE(out.str().find("Kontext 'Persönliche Daten' wurde mit 2 spezifiziert."), std::string::npos)
      << out.str();
}

TEST_F(CheckTest, TellsEveryResultByNameAndExitStatus) {
  const struct {
    int code;
    int status;
    const char* name;
  } cases[] = {{0, kNoErrors, "ZOLT_OK"},
               {610001003, kNoErrors, "ZOLT_GLOBAL_HINWEISE"},
               {610001002, kErrorsFound, "ZOLT_GLOBAL_PRUEF_FEHLER"},
               {610301106, kRefused, "ZOLT_IO_READER_UNERWARTETE_ELEMENTE"},
               {-1, kRefused, "UNKNOWN_ERROR_CODE"}};
  for (const auto& c : cases) {
    service.check = [&](IResultList&) { return c.code; };
    for (const bool tsv : {false, true}) {
      EXPECT_EQ(check(tsv), c.status) << c.name;
      EXPECT_NE(out.str().find(c.name), std::string::npos) << out.str();
    }
  }
}

TEST_F(CheckTest, ShowsWhyADeliveryWasNotRead) {
  service.read = [] {
    create<IHostLogger>()->log(LogLevel::kWarning, "nebenbei");
    create<IHostLogger>()->log(LogLevel::kError, "Keinen DatenTeil gefunden");
    return 610301252;
  };
  service.check = [](IResultList&) {
    ADD_FAILURE() << "checked what could not be read";
    return 0;
  };
  EXPECT_EQ(check(true), kRefused);
  EXPECT_EQ(out.str(), "Ergebnis\t610301252\tZOLT_IO_DATENTEILNOTFOUND\n");
  EXPECT_EQ(err.str(), "a.xml: Keinen DatenTeil gefunden\n");
}

// Other processes may write into the same log.
TEST(Messages, WritesEachLineAtOnce) {
  struct : std::streambuf {
    std::vector<std::string> pieces;
    std::streamsize xsputn(const char* text, std::streamsize size) override {
      pieces.emplace_back(text, size);
      return size;
    }
  } log;
  std::ostream out(&log);
  Messages messages(out, false);
  messages.followLog(LogLevel::kError);
  messages.write("eins");
  create<IHostLogger>()->log(LogLevel::kError, "zwei");
  EXPECT_EQ(log.pieces, (std::vector<std::string>{"zolt: eins\n", "zolt: zwei\n"}));
}

TEST_F(CheckTest, SurvivesWhatAServiceThrows) {
  const struct {
    std::function<void()> fail;
    const char* message;
  } cases[] = {{[] { throw std::runtime_error("Tabelle fehlt"); }, "Tabelle fehlt"},
               {[] { throw std::bad_alloc(); }, "Arbeitsspeicher"},
               {[] { throw xercesc::OutOfMemoryException(); }, "Arbeitsspeicher"},
               {[] { throw 1; }, "Unerwarteter Fehler"}};
  for (const auto& c : cases) {
    service.check = [&](IResultList& results) {
      addFinding(results, true, "T1", "/Antrag[1]/Jahr[1]", "e1", "Falsch.");
      c.fail();
      return 0;
    };
    EXPECT_EQ(check(true), kRefused);
    EXPECT_EQ(out.str(), "");
    EXPECT_NE(err.str().find(c.message), std::string::npos) << err.str();
  }
}

TEST_F(CheckTest, WritesNoDeliveryThatIsRefusedWithItsPdfs) {
  const TemporaryFolder folder;
  host::DeliveryInput delivery("<Ostral><DatenTeil></DatenTeil></Ostral>");
  delivery.setDatenTeil(delivery.getTransferXml().data() + delivery.getTransferXml().find("</"), 0);
  service.check = [](IResultList&) { return 610001026; };
  EXPECT_THROW(writeWithPdfs(service, delivery, folder.path / "a.xml"), Refusal);
  EXPECT_TRUE(std::filesystem::is_empty(folder.path));
  service.check = [](IResultList&) { return 610001003; };
  writeWithPdfs(service, delivery, folder.path / "a.xml");
  EXPECT_FALSE(std::filesystem::is_empty(folder.path));
}

}  // namespace
}  // namespace zolt::program
