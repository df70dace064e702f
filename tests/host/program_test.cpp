// The commands of the built program.
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <string>

#include "tests/host/program_run.h"
#include "util/text.h"

namespace {

namespace fs = std::filesystem;

class ProgramTest : public zolt::ProgramRun {
 protected:
  // Each file gets one step further than the one before: no XML at all, XML without an envelope,
  // an envelope without a DatenArt, and a DatenArt that the program does not know. The folder
  // belongs to the base class and therefore exists before this body runs. The unnamed streams
  // close after each statement, so the files are complete when a test starts the program.
  ProgramTest() {
    std::ofstream(folder_ / "text.xml") << "Hallo";
    std::ofstream(folder_ / "fremd.xml") << "<html/>";
    std::ofstream(folder_ / "ohne.xml")
        << "<Ostral><DatenTeil><Nutzdatenblock><Nutzdaten><BZSt2 version='24'/></Nutzdaten></Nutzdatenblock>"
           "</DatenTeil></Ostral>";
    std::ofstream(folder_ / "unbekannt.xml")
        << "<Ostral><TransferHeader version='11'><DatenArt>Foo</DatenArt></TransferHeader><DatenTeil>"
           "<Nutzdatenblock><Nutzdaten><Foo version='3'/></Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>";
  }

  // The keys of the findings, then the result code.
  std::string check(const fs::path& file, const std::string& options) {
    // Each line of output has a kind, a key and a rest. The lines that name the file are skipped
    // and the keys of the others joined by blanks. As the result line counts too, a delivery
    // without findings gives "0", and one with a single hint gives "Anhaenge_9 610001003".
    std::string keys;
    std::istringstream lines(run("check --format tsv " + options + " '" + file.string() + "'").out);
    for (std::string kind, key, rest; lines >> kind >> key && std::getline(lines, rest);) {
      if (kind != "Datei") keys += (keys.empty() ? "" : " ") + key;
    }
    return keys;
  }
};

TEST_F(ProgramTest, RefusesWithOneLineAndNoOutput) {
  // Status 64 means that the command line itself is wrong, 2 that it was understood but could not
  // be carried out. The command line is judged first: text.xml is no XML, but with "--rules alle"
  // the status is 64 all the same. The 3 in 'Foo_3' is the version of the payload, not the 11 of
  // the TransferHeader.
  const struct {
    const char* arguments;
    int status;
    const char* message;
  } cases[] = {
      {"", 64, "Es fehlt ein Befehl"},
      {"drucke a.xml", 64, "'drucke'"},
      {"--foo", 64, "'--foo'"},
      {"check", 64, "FILE"},
      {"check text.xml --rules alle", 64, "'alle'"},
      {"check text.xml --rules", 64, "--rules"},
      {"print text.xml -o ''", 64, "-o"},
      {"print text.xml --embed '' -o .", 64, "--embed"},
      {"info", 64, "DATENART"},
      {"info BZSt2_24 mehr", 64, "'mehr'"},
      {"info BZSt2", 2, "'BZSt2'"},
      {"select KStZerlegungVZ_2 /Fehlt", 2, "'/Fehlt'"},
      {"schema BZSt2_24 zolt://fehlt.xsd", 2, "'zolt://fehlt.xsd'"},
      {"check fehlt.xml", 2, "fehlt.xml: Die Datei wurde nicht gefunden"},
      {"check .", 2, "nicht gelesen"},
      {"check text.xml", 2, "XML"},
      {"check fremd.xml", 2, "Es fehlt ein Umschlag"},
      {"check ohne.xml", 2, "fehlt die DatenArt; --datenart"},
      {"check unbekannt.xml", 2, "'Foo_3'"},
      {"check unbekannt.xml --datenart BZSt2_24", 2, "--datenart BZSt2_24 passt nicht"},
  };
  for (const auto& c : cases) {
    const Result result = run(c.arguments);
    EXPECT_EQ(result.status, c.status) << c.arguments;
    EXPECT_EQ(result.out, "") << c.arguments;
    EXPECT_NE(result.err.find(c.message), std::string::npos) << c.arguments << ": " << result.err;
    // One line end means one line: a second message, or usage text printed after the first, would
    // fail here.
    EXPECT_EQ(std::count(result.err.begin(), result.err.end(), '\n'), 1) << result.err;
  }
}

TEST_F(ProgramTest, ExplainsRefusalsThatThePluginLeavesOpen) {
  // Both examples pass as they stand and are refused for one addition: a second block where the
  // Datenart takes one, and a tax office number that gets inserted at a later stage.
  const struct {
    const char* example;
    const char* before;  // what is added stands before this
    const char* added;
    const char* message;
  } cases[] = {
      {"BZSt2_24.xml", "</DatenTeil>",
       "<Nutzdatenblock><Nutzdaten><BZSt2 version='24'/></Nutzdaten></Nutzdatenblock>",
       "nur einen Nutzdatenblock"},
      {"KStAntragEinlagenrueck_2.xml", "</Allgemein>",
       "<Bundesfinanzamtsnummer>2645</Bundesfinanzamtsnummer>", "werden erst später eingefügt"},
  };
  for (const auto& c : cases) {
    std::string delivery = read((examples_ / c.example).c_str());
    // Should an example lose the tag that is searched for, find returns npos and insert throws.
    // The test then fails instead of checking an unchanged delivery.
    std::ofstream(folder_ / "a.xml") << delivery.insert(delivery.find(c.before), c.added);
    const Result result = run("check a.xml");
    EXPECT_EQ(result.status, 2) << result.out;
    EXPECT_NE(result.err.find(c.message), std::string::npos) << result.err;
  }
}

TEST_F(ProgramTest, GoesOnAfterAFileThatItRefuses) {
  const Result result = run("check fehlt.xml text.xml");
  EXPECT_EQ(result.status, 2);
  // The line break before the name proves that another message came first, the one about
  // fehlt.xml.
  EXPECT_NE(result.err.find("\ntext.xml: "), std::string::npos) << result.err;
  // The worst status counts, not that of the last file.
  EXPECT_EQ(run("check --date 2026-12-23 fehlt.xml '" + (examples_ / "BZSt2_24.xml").string() + "'").status,
            2);
}

TEST_F(ProgramTest, TellsWhichFileTheLinesForProgramsBelongTo) {
  const std::string file = (examples_ / "BZSt2_24.xml").string();
  const std::string result = "Ergebnis\t0\tZOLT_OK\n";
  // A file that cannot be read gets a result line like the others, so a program can pair each
  // "Datei" line with the "Ergebnis" line that ends its part.
  const std::string missing = "Ergebnis\t610001014\tZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN\n";
  const std::string options = "check --format tsv --date 2026-12-23 '" + file + "'";
  // Also for a single file, as a batch may leave one over for its last call.
  EXPECT_EQ(run(options).out, "Datei\t" + file + "\n" + result);
  // The missing file stands between two good ones, and the lines follow the order of the
  // arguments. The same file given twice is reported twice. The tab in the name comes out as a
  // blank, since tabs separate the columns.
  EXPECT_EQ(run(options + " 'M\xFCller\t2.xml' '" + file + "'").out,
            "Datei\t" + file + "\n" + result + "Datei\tM\xFCller 2.xml\n" + missing + "Datei\t" + file +
                "\n" + result);
}

// Senders leave out the tax office of this Datenart: the plug-in adds it before its rules ask for it.
TEST_F(ProgramTest, ChecksAllOfADeliveryWhoseDatenartIsNamedByTheUser) {
  std::string delivery = read((examples_ / "Aufzeichnung146a_1.xml").c_str());
  const std::string datenArt = "<DatenArt>Aufzeichnung146a</DatenArt>";
  // Without this element the header no longer says what the delivery is, and --datenart has to
  // supply it. erase throws if the element was not found, so the test cannot pass on an unchanged
  // example.
  std::ofstream(folder_ / "a.xml") << delivery.erase(delivery.find(datenArt), datenArt.size());
  const Result result = run("check --date 2026-12-23 --datenart Aufzeichnung146a_1 a.xml");
  EXPECT_EQ(result.status, 0) << result.out << result.err;
}

TEST_F(ProgramTest, ListsAllDatenartenWithTheirTitles) {
  const Result list = run("list");
  EXPECT_EQ(list.status, 0);
  EXPECT_EQ(list.err, "");
  EXPECT_TRUE(zolt::util::contains(list.out,
                                   "AnpassungVorauszahlung_22    Antrag auf Anpassung von Vorauszahlungen\n"))
      << list.out;
  std::istringstream lines(list.out);
  // The first word of a line is the name, std::ws skips the padding, and the remainder is the
  // title.
  for (std::string name, title; lines >> name && std::getline(lines >> std::ws, title);)
    EXPECT_NE(title, name) << "it has none";
}

TEST_F(ProgramTest, FindsWhatIsWrongInTheExamples) {
  // The findings in the order of the output, then the result code: 0 for none, 610001002 if there
  // are errors, 610001003 if there are just hints. A key stands here as often as it is reported,
  // so Aufz146a_001 appears twice in a row. A change in the order of the findings fails the test
  // as well.
  const std::map<std::string, std::string> expected = {
      {"AenderungAdresse_20.xml", "0"},
      {"AenderungAdresse_20-fehler.xml",
       "zahlHatUngueltigeZeichen ungueltigeIDNummer eEing_414 eEing_439 610001002"},
      {"AenderungAdresse_20-zwei-bloecke-fehler.xml", "eEing_442 610001002"},
      {"AenderungBankverbindung_20.xml", "0"},
      {"AenderungBankverbindung_20-fehler.xml",
       "ungueltigeIBAN eEing_530 eEing_507 eEing_535 eEing_541 eEing_513 610001002"},
      {"AnpassungVorauszahlung_22.xml", "0"},
      {"AnpassungVorauszahlung_22-fehler.xml",
       "stringFalschesMuster eEing_136b eEing_127 eEing_107 Anhaenge_16 Anhaenge_9 610001002"},
      {"AntrAnsaessigkeitBesch_1.xml", "0"},
      {"AntrAnsaessigkeitBesch_1-fehler.xml",
       "stringFalschesMuster eAB_38 eAB_18 AuslAdr_1 eAB_12 eAB_28 eAB_39 eAB_40 eAB_36 StrAdr_2 610001002"},
      {"AntragUStVerguetung4a_1.xml", "0"},
      {"AntragUStVerguetung4a_1-fehler.xml",
       "datumFormatFalsch 34102 34015 34016 34019 34007 34108 34115 34118 34132 34116 610001002"},
      {"Aufzeichnung146a_1.xml", "0"},
      {"Aufzeichnung146a_1-fehler.xml",
       "stringFalschesMuster Aufz146a_026 Aufz146a_001 Aufz146a_001 Aufz146a_086 Aufz146a_067 Aufz146a_066 "
       "Aufz146a_066 610001002"},
      {"Belegnachreichung_24.xml", "Anhaenge_9 610001003"},
      {"Belegnachreichung_24-fehler.xml",
       "Anhaenge_21 eEing_612 eEing_647 eEing_642 eEing_643 eEing_643 eEing_636 Anhaenge_16 Anhaenge_9 "
       "610001002"},
      {"BZSt2_24.xml", "0"},
      {"BZSt2_24-fehler.xml",
       "stringFalschesMuster BZSt2_085 BZSt2_106 BZSt2_020 BZSt2_033 BZSt2_044 BZSt2_023 BZSt2_063 "
       "Anhaenge_9 610001002"},
      {"Fristverlaengerung_22.xml", "0"},
      {"Fristverlaengerung_22-fehler.xml",
       "stringFalschesMuster eEing_202 eEing_225 eEing_228 eEing_230 eEing_644 eEing_244 eEing_239 "
       "Anhaenge_16 Anhaenge_9 610001002"},
      {"KStAntragEinlagenrueck_2.xml", "0"},
      {"KStAntragEinlagenrueck_2-fehler.xml",
       "stringFalschesMuster FC_0004 FC_0061 FC_0061 FC_0029 FC_0016 FC_0023 FC_0059 Anhaenge_9 610001002"},
      {"KStZerlegungVZ_2.xml", "0"},
      {"KStZerlegungVZ_2-fehler.xml",
       "zahlHatUngueltigeZeichen 110039 110021 110021 110025 110032 110041 110016 110026 610001002"},
      {"SonstigeNachrichten_22.xml", "0"},
      {"SonstigeNachrichten_22-fehler.xml",
       "stringFalschesMuster eEing_331 eEing_306 eEing_310 eEing_324 eEing_343 Anhaenge_16 Anhaenge_9 "
       "610001002"},
      {"StundungAntrag_1.xml", "0"},
      {"StundungAntrag_1-firma.xml", "0"},
      {"StundungAntrag_1-kurz.xml", "0"},
      {"StundungAntrag_1-verrechnung.xml", "0"},
      {"StundungAntrag_1-fehler.xml",
       "stringFalschesMuster Stund_590 Stund_009 Stund_203 Stund_073 Stund_074 Stund_592 Stund_517 Stund_561 "
       "Stund_574 Stund_605 610001002"},
  };
  // Some rules ask for the day of the check.
  for (const auto& [file, keys] : expected)
    EXPECT_EQ(check(examples_ / file, "--date 2026-12-23"), keys) << file;
  // The loop above covers the files named in the table. This one goes the other way, so that an
  // example added to the folder cannot stay without an expectation.
  for (const auto& file : fs::directory_iterator(examples_))
    EXPECT_TRUE(expected.contains(file.path().filename())) << file.path() << " is missing here";
}

TEST_F(ProgramTest, ChecksAsTheOptionsSay) {
  // A real case, in which nobody may have the IdNr of a test.
  std::string delivery = read((examples_ / "Belegnachreichung_24.xml").c_str());
  // Without a Testmerker the delivery is a real case. The IdNr put in below then breaks the rule
  // testIDNummer, and --test-case makes that finding go away again.
  delivery = zolt::util::replaceAllText(delivery, "<Testmerker>700000004</Testmerker>", "");
  delivery = zolt::util::replaceAllText(delivery, "53109264855", "01234567888");
  // Of last year: receipts may be 13 years old.
  const std::chrono::year_month_day today(
      std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()));
  // The year follows the clock because several cases pass no --date and are checked as of today. A
  // fixed year would grow too old some day and add findings of its own.
  delivery = zolt::util::replaceAllText(delivery, "<Jahr>2025<",
                                        "<Jahr>" + std::to_string(static_cast<int>(today.year()) - 1) + "<");
  std::ofstream(folder_ / "a.xml") << delivery;
  // The delivery has one error and one hint. With both in play the result code is that of the
  // error. --rules leaves out the other kind, and the code then follows from what remains:
  // 610001003 when just the hint is left.
  const struct {
    const char* options;
    const char* keys;
  } cases[] = {
      {"", "testIDNummer Anhaenge_9 610001002"},
      {"--rules errors", "testIDNummer 610001002"},
      {"--rules hints", "Anhaenge_9 610001003"},
      {"--test-case", "Anhaenge_9 610001003"},
      {"--date 2020-01-01", "eEing_624 Anhaenge_9 610001002"},
  };
  for (const auto& c : cases) EXPECT_EQ(check("a.xml", c.options), c.keys) << c.options;
}

TEST_F(ProgramTest, ShowsTheProcessingInformation) {
  const Result result = run("info AntrAnsaessigkeitBesch_1");
  EXPECT_EQ(result.status, 0);
  // The whole output is compared, so a new line or another order fails too. The argument joins the
  // DatenArt and its version, while the output gives the DatenArt alone.
  EXPECT_EQ(result.out,
            "isBetaVersion = false\nverfahren = OstralNachricht\ndatenArt = AntrAnsaessigkeitBesch\n"
            "allowNonAuthenticatedTransmission = false\nallowAuthenticatedTransmission = true\n"
            "allowEchtfall = false\nallowPrinting = true\ntransformNutzdaten = true\nvalidateXmlFull = true\n"
            "validReceiver = L\nlabel = 1;AntrAnsaessigkeitBesch;3.0;3.0;;\n");
}

TEST_F(ProgramTest, SaysThatItsPluginIsMissing) {
  const fs::path program = ZOLT_PROGRAM_FILE;
  fs::copy_file(program, folder_ / "zolt");
  // The library is copied along so that the program can start at all. The plug-in is left behind,
  // and loading it is the step that has to fail.
  fs::copy_file(program.parent_path() / "libzoltapi.so", folder_ / "libzoltapi.so");
  // The program is named relative to folder_, since shell() changes there first. This starts the
  // copy and not the built program, which would find its plug-in.
  const Result result = run("list", "./zolt");
  EXPECT_EQ(result.status, 2);
  EXPECT_EQ(result.out, "");
  EXPECT_NE(result.err.find("Das Plug-in kann nicht geladen werden: Die Datei"), std::string::npos)
      << result.err;
}

// Writing to /dev/full fails as on a full disk. The # turns the redirection that shell() appends
// into a comment; otherwise the later ">out" would win and the output would arrive. For the same
// reason "2>err" is written out here.
TEST_F(ProgramTest, DoesNotTakeALostOutputForSuccess) { EXPECT_EQ(run("list >/dev/full 2>err #").status, 2); }

}  // namespace
