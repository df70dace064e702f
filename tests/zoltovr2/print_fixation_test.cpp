/*
 * Checks how the fixation classes turn a data block, delivery parameters and input variables into
 * the texts of a print form. The helper exportFrom registers a data service over the block, runs
 * the given export and returns the output variables; prepare does this with the complete message
 * preparation, while other tests call single exports of BaseFixation2. Input variables carry field
 * IDs, by which exports find values in the block, as well as prefixes and texts. Signed flag and
 * operating mode go to global variables instead of the output.
 */
#include "zoltovr2/print/fixation.h"

#include <gtest/gtest.h>

#include <boost/lexical_cast.hpp>
#include <functional>

#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/print_exception.h"
#include "tests/zoltovr2/print_support.h"
#include "util/version.h"
#include "zoltovr2/print/message_preparation.h"
#include "zoltovr2/print/print_daten.h"

namespace zolt::ovr2 {
namespace {

using ostralnachricht::OstralNachrichtVorbereitung;
using print2::businesslogic::BaseFixation2;
using Texts = std::map<std::string, std::string>;

// Text fields of one group, whose names are also their IDs.
constexpr const char* kFelder[] = {
    "/Vermieter/Steuernummer", "/Vermieter/StNr",     "/Vermieter/StNrFeststellung",
    "/Vermieter/name1",        "/Vermieter/name2",    "/Vermieter/name3",
    "/Vermieter/vorname1",     "/Vermieter/vorname2", "/Vermieter/strasse",
    "/Vermieter/nummer",       "/Vermieter/zusatz",   "/Vermieter/plz",
    "/Vermieter/ort",          "/Vermieter/land",     "/Vermieter/plz2",
    "/Vermieter/ort2",         "/Vermieter/plz3",     "/Vermieter/postfach",
    "/Vermieter/telefon",      "/Vermieter/email",    "/Vermieter/Debug.1",
    "/Vermieter/Debug.3"};

// Turns a path into a field record whose unique name is the part after the last slash:
// /Vermieter/StNr becomes StNr. Two fields are marked as tax numbers; StNr is not, in spite of its
// name, and the tests rely on that. The string views point into the literals of kFelder, which
// live as long as the program.
std::vector<ostralrules_54_0::FieldRecord> makeFelder() {
  std::vector<ostralrules_54_0::FieldRecord> felder;
  for (const std::string_view pfad : kFelder) {
    felder.push_back(
        {.uniqueName = pfad.substr(pfad.rfind('/') + 1),
         .path = pfad,
         .format = &ostralrules_54_0::sample::kName,
         .steuernummer = pfad == "/Vermieter/Steuernummer" || pfad == "/Vermieter/StNrFeststellung"});
  }
  return felder;
}

class PrintFixationTest : public testing::Test {
 protected:
  PrintFixationTest() {
    parameters.header.datenArt = "AenderungAdresse";
    // Mode 2 is LIVE, which holds for the tests that set no other.
    global->setIntVariable(print2::getZOLTPRINT2_CONTEXT_PRINT_MODE(), 2);
  }

  // The output variables after `exports` was called for a block with these fields.
  Texts exportFrom(const Texts& werte, const std::function<void(print2::SimplyTypedMap&)>& exports) {
    // Empties the values of an earlier call, as a test may run several rows on one block.
    // Recipient and other properties of the block stay.
    block.setWerte({});
    for (const auto& [name, wert] : werte) block.addWert(OVRIdentifier("/Vermieter/" + name, true), wert);
    PrintDaten view(block, 0, 1, validator, parameters, "a.pdf", printParameters);
    // The service gets the address of a view on this stack frame. It may therefore be used just
    // while exports runs, and its registration is removed before returning.
    service = new print2::DataSetServiceZoltDataImpl(&view);
    state.getServices()[print2::DataSetServiceZoltDataImpl::getDataSetServiceName()] = service;
    print2::SimplyTypedMap output;
    // Cleared right before the export, so that logged() answers for the most recent call and not
    // for earlier rows.
    log.lines.clear();
    exports(output);
    state.getServices().clear();
    return output.getVariables();
  }
  // The input is shared by the calls of a test: a variable set for one row stays set for the next
  // unless overwritten.
  Texts prepare(const Texts& werte) {
    return exportFrom(werte,
                      [&](auto& output) { OstralNachrichtVorbereitung().execute(state, {}, input, output); });
  }
  bool logged(const std::string& line) const { return std::ranges::count(log.lines, line) > 0; }

  const SampleValidator validator{makeFelder()};
  host::DeliveryParameters parameters;
  host::PrintParameters printParameters;
  OVRDaten block;
  print2::FormatState state;
  // Initialised from state, so it must be declared after it.
  const print2::BaseIntrusivePtr<print2::FormatStateVariables> global =
      state.provideVariables(print2::variable_scope_t::kGlobal);
  print2::BaseIntrusivePtr<print2::DataSetServiceZoltDataImpl> service;
  print2::SimplyTypedMap input;
  BaseFixation2 fixation;
  CapturedLog log;
};

TEST_F(PrintFixationTest, PreparesAMessage) {
  // Fourteen digits, split into a date and a time: 31.01.2024 and 23:59:59.
  parameters.header.uebermittlungszeitpunkt = "20240131235959";
  parameters.header.testmerker = "700000004";
  parameters.header.hashcode = "4711";
  parameters.header.signiert = true;
  parameters.fusstext = "Kanzlei Ohm";
  // Commas become dots and the last of the four parts is dropped, giving 1.2.0 in the program
  // version below.
  global->setStringVariable("zolt.print.zoltPrintVersion", "1, 2, 0, 0");
  global->setStringVariable("zolt.betriebsmodus", "1");
  input.setStringVariable("feldid.stpfl1.nachname", "name1");
  input.setStringVariable("prefix.steuernummer", "StNr. ");
  // Both ort and plz are wanted, land may be missing. As ort alone has a value, feld.ort is
  // exported, and plz leaves an error line instead of a variable.
  input.setStringVariable("feldvariablen.feldids", "ort,plz");
  input.setStringVariable("feldvariablen.feldids.optional", "land");
  input.setStringVariable("prefix.feldvariablen", "feld.");

  // The whole map is compared, so an additional variable fails the test as well as a missing one.
  // The tax number 9198011310010 loses its first digit and the 0 in fifth place and is grouped as
  // 198/113/10010, after the prefix.
  EXPECT_EQ(prepare({{"Steuernummer", "9198011310010"}, {"name1", "Ohm"}, {"ort", "Ulm"}}),
            (Texts{{"datensatz.testmerker", "700000004"},
                   {"export.druckmodus", "LIVE"},
                   {"export.druckmodus.hinweis", " "},
                   {"export.hashcode", "4711"},
                   {"export.meta.copyright", ""},
                   {"export.meta.datenuebermittlung.datum", "31.01.2024"},
                   {"export.meta.datenuebermittlung.zeit", "23:59:59"},
                   {"export.meta.fusstext", "Kanzlei Ohm"},
                   {"export.meta.programmversion", "gedruckt mit Zolt-Print 1.2.0/OstralNachricht " +
                                                       fixation.formatVersion(util::kProductVersionText)},
                   {"export.meta.unterfallart", "Einspruch"},
                   {"export.steuerfall.istTestfall", "ja"},
                   {"export.steuernamen", "Ohm"},
                   {"export.steuernummer", "StNr. 198/113/10010"},
                   {"feld.ort", "Ulm"}}));
  std::string text;
  // Both are looked up in the global variables, where the print conditions read them.
  EXPECT_TRUE(global->getStringVariable("export.steuerfall.istSigniert", text) && text == "ja");
  EXPECT_TRUE(global->getStringVariable("export.zoltprint.betriebsmodus", text) && text == "server");
  EXPECT_TRUE(logged("4 Das Feld \"plz\" hat keinen Wert für \"feld.plz\""));
}

TEST_F(PrintFixationTest, NeedsABlockAndGlobalVariables) {
  print2::SimplyTypedMap output;
  // Without a data service the preparation returns quietly with no output, while BaseFixation2
  // throws.
  OstralNachrichtVorbereitung().execute(state, {}, input, output);
  EXPECT_TRUE(output.getVariables().empty()) << "no data service";
  EXPECT_THROW(fixation.execute(state, {}, input, output), print2::PrintException);
  EXPECT_THROW(fixation.exportSigniert(*global, nullptr), print2::PrintException);

  // A service is registered now but has no view behind it, which neither of the two accepts.
  state.getServices()[print2::DataSetServiceZoltDataImpl::getDataSetServiceName()] =
      new print2::DataSetServiceZoltDataImpl(nullptr);
  EXPECT_THROW(OstralNachrichtVorbereitung().execute(state, {}, input, output), print2::PrintException);
  EXPECT_THROW(fixation.execute(state, {}, input, output), print2::PrintException);

  // The new state has no global variables; those held by the fixture's pointer belong to the old
  // one.
  state = {};
  EXPECT_THROW(prepare({}), print2::PrintException) << "no global variables";
}

TEST_F(PrintFixationTest, FindsTheTaxNumberWhereTheDatenartHasIt) {
  const std::string a = "9198011310010", b = "9198011310029";
  // StNr has no tax number mark and is passed over. StNrFeststellung goes before Steuernummer when
  // both have a value, hence the number ending in 29.
  const struct {
    Texts werte;
    const char* steuernummer;
  } cases[] = {
      {{{"StNr", a}}, ""},  // somebody else's
      {{{"StNr", b}, {"Steuernummer", a}}, "198/113/10010"},
      {{{"StNrFeststellung", b}, {"Steuernummer", a}}, "198/113/10029"},
      {{{"Steuernummer", "12"}}, ""},
  };
  for (const auto& c : cases) {
    const Texts texts = prepare(c.werte);
    const auto found = texts.find("export.steuernummer");
    EXPECT_EQ(found == texts.end() ? "" : found->second, c.steuernummer);
  }
  // The log holds the lines of the last prepare, so the row with the unusable number 12 has to
  // stay last.
  EXPECT_TRUE(logged("4 Kann Steuernummer nicht in das laenderspezifische Format konvertieren"));
}

TEST_F(PrintFixationTest, TellsATestCaseByItsTestmerker) {
  // An empty Testmerker or one of zeros means no test case; one other digit makes it a test case.
  // The text itself is exported as it stands.
  for (const auto& [testmerker, testfall] :
       {std::pair{"", "nein"}, {"0", "nein"}, {"000000000", "nein"}, {"000000001", "ja"}}) {
    parameters.header.testmerker = testmerker;
    const Texts texts = prepare({});
    EXPECT_EQ(texts.at("export.steuerfall.istTestfall"), testfall) << testmerker;
    EXPECT_EQ(texts.at("datensatz.testmerker"), testmerker);
  }
}

TEST_F(PrintFixationTest, LeavesOutATransmissionTimeThatIsNone) {
  // An empty or blank time is left out like an unreadable one. The unreadable one must stay last,
  // because the line checked after the loop comes from the last prepare.
  for (const char* const zeitpunkt : {"", "   ", "gestern"}) {
    parameters.header.uebermittlungszeitpunkt = zeitpunkt;
    const Texts texts = prepare({});
    EXPECT_FALSE(texts.contains("export.meta.datenuebermittlung.datum")) << zeitpunkt;
    EXPECT_FALSE(texts.contains("export.meta.datenuebermittlung.zeit")) << zeitpunkt;
  }
  EXPECT_TRUE(logged("3 Uebermittlungszeitpunkt nicht lesbar: 'gestern'"));
}

TEST_F(PrintFixationTest, NamesTheOperatingMode) {
  // No mode at all is taken for client, with a line in the log, whereas 3 gives unbekannt. The
  // text x reads as the integer 0, which is the number its line names.
  const struct {
    const char* modus;
    const char* name;
    const char* line;
  } cases[] = {
      {nullptr, "client",
       "3 Betriebsmodus per Variable zolt.betriebsmodus NICHT angegeben - Annahme: Client - Betrieb"},
      {"1", "server", "1 ZoltPrint Betriebsmodus: server"},
      {"2", "client", "1 ZoltPrint Betriebsmodus: client"},
      {"3", "unbekannt", "4 Unbekannter Betriebsmodus von zoltprint: 3"},
      {"x", "unbekannt", "4 Unbekannter Betriebsmodus von zoltprint: 0"},
  };
  for (const auto& c : cases) {
    // Separate variables per row, because a mode once exported would be kept, as the next test
    // shows.
    print2::FormatStateVariables variables(1);
    if (c.modus) variables.setStringVariable("zolt.betriebsmodus", c.modus);
    exportFrom({}, [&](auto&) { fixation.exportOperatingMode(state, variables); });
    std::string name;
    variables.getStringVariable("export.zoltprint.betriebsmodus", name);
    EXPECT_EQ(name, c.name);
    EXPECT_TRUE(logged(c.line)) << c.line;
  }
}

TEST_F(PrintFixationTest, KeepsGlobalVariablesThatAreSet) {
  // The delivery is signed, but nein was set before and wins. Likewise server stays, although
  // without zolt.betriebsmodus the mode would be client.
  parameters.header.signiert = true;
  global->setStringVariable("export.steuerfall.istSigniert", "nein");
  global->setStringVariable("export.zoltprint.betriebsmodus", "server");
  prepare({});
  std::string text;
  EXPECT_TRUE(global->getStringVariable("export.steuerfall.istSigniert", text) && text == "nein");
  EXPECT_TRUE(global->getStringVariable("export.zoltprint.betriebsmodus", text) && text == "server");
  EXPECT_TRUE(logged("1 Ausdruck gilt bereits als signiert: nein"));
}

TEST_F(PrintFixationTest, ExplainsThePrintMode) {
  // -1 and 4 lie just outside the known modes and are invalid, while 0 is reported as unknown.
  // Mode 2 is not in the table because PreparesAMessage runs in it; its note is a single space.
  const struct {
    int druckmodus;
    const char* name;
    const char* hinweis;
  } cases[] = {{-1, "UNGUELTIG", "Ungueltiger Druckmodus"},
               {0, "UNKNOWN", "Unbekannter Druckmodus"},
               {1, "PREVIEW", "*** Vorschau ***"},
               {3, "DEBUG", "*** Debugversion ***"},
               {4, "UNGUELTIG", "Ungueltiger Druckmodus"}};
  for (const auto& c : cases) {
    global->setIntVariable(print2::getZOLTPRINT2_CONTEXT_PRINT_MODE(), c.druckmodus);
    const Texts texts = prepare({});
    EXPECT_EQ(texts.at("export.druckmodus"), c.name) << c.druckmodus;
    EXPECT_EQ(texts.at("export.druckmodus.hinweis"), c.hinweis) << c.druckmodus;
  }
}

TEST_F(PrintFixationTest, JoinsTheNamesOfTheTaxpayers) {
  const Texts ids = {{"feldid.stpfl1.nachname", "name1"},
                     {"feldid.stpfl1.vorname", "vorname1"},
                     {"feldid.stpfl2.nachname", "name2"},
                     {"feldid.stpfl2.vorname", "vorname2"}};
  const std::string missing =
      "4 Name(n) fuer Steuerpflichtige(r) nicht exportierbar! Entweder >name1< oder >vorname1< muss im "
      "Nutzdatensatz vorhanden sein.";
  // The surname comes first, and either part is enough: Ohm and Karl give "Ohm und Karl". The
  // first taxpayer must have a name. If not, the name of the second is not used either: with
  // optional set to ja an empty text is exported, otherwise nothing, and the error is logged.
  const struct {
    Texts werte;
    const char* optional;
    Texts exported;
  } cases[] = {
      {{{"vorname1", "Anna"}}, "", {{"export.steuernamen", "Anna"}}},
      {{{"name1", "Ohm"}, {"vorname1", "Anna"}, {"name2", "Volt"}, {"vorname2", "Karl"}},
       "",
       {{"export.steuernamen", "Ohm Anna und Volt Karl"}}},
      {{{"name1", "Ohm"}, {"vorname2", "Karl"}}, "", {{"export.steuernamen", "Ohm und Karl"}}},
      {{{"name2", "Volt"}}, "ja", {{"export.steuernamen", ""}}},
      {{{"name2", "Volt"}}, "", {}},
  };
  for (const auto& c : cases) {
    for (const auto& [key, id] : ids) input.setStringVariable(key, id);
    input.setStringVariable("stpfl.name.optional", c.optional);
    // The service is dereferenced inside the lambda, since exportFrom replaces it before the
    // export runs.
    EXPECT_EQ(exportFrom(c.werte, [&](auto& output) { fixation.exportSteuernamen(*service, input, output); }),
              c.exported);
    EXPECT_EQ(logged(missing), c.exported.empty());
  }
}

TEST_F(PrintFixationTest, NamesTheTaxOfficeThatReceivesTheBlock) {
  parameters.header.datenArt = "AntrAnsaessigkeitBesch";
  // White space around the number is ignored. For the id F the number is looked up; 0000 is
  // unknown, so the number itself is printed and an error logged. For L the recipient BY is taken
  // as it is.
  const struct {
    const char* id;
    const char* empfaenger;
    const char* name;
  } cases[] = {{"F", " 9198\n", "Finanzamt 9198 (Bayern)"}, {"F", "0000", "0000"}, {"L", "BY", "BY"}};
  for (const auto& c : cases) {
    block.setEmpfaengerId(c.id);
    block.setEmpfaenger(c.empfaenger);
    const std::string line =
        std::string("4 Kann Namen fuer Finanzamt mit Nr=") + c.name + " nicht ermitteln - vermerke Nummer";
    EXPECT_EQ(prepare({}).at("export.meta.finanzamtname"), c.name);
    EXPECT_EQ(logged(line), c.name == std::string("0000")) << "no error where nothing is wrong";
  }
  // Called directly, the export leaves out the Land: Finanzamt 9198 without (Bayern).
  for (const auto& amt : {std::pair{"9198", "Finanzamt 9198"}, {"0000", "0000"}}) {
    const auto exportName = [&](auto& output) {
      fixation.exportFinanzamtName(printParameters, amt.first, &output);
    };
    EXPECT_EQ(exportFrom({}, exportName), (Texts{{"export.meta.finanzamtname", amt.second}}));
  }
}

TEST_F(PrintFixationTest, DescribesASender) {
  input.setStringVariable("absender.prefix.telefonnr", "Tel. ");
  // Namensform 0 joins first name and name, 1 takes the name alone, 2 the Bezeichnung; 4 yields no
  // name, and the export returns false. The postcode found selects the address: plz goes with
  // street and number, plz2 with the land in front (A 1010 Wien), plz3 with the Postfach. A street
  // without a postcode, as for Ohm KG, leaves plzort empty and gives no street line.
  const struct {
    int namensform;
    Texts werte;
    Texts exported;  // without the heading
  } cases[] = {
      {0,
       {{"vorname1", "Anna"},
        {"name1", "Ohm"},
        {"strasse", "Am Wehr"},
        {"nummer", "3"},
        {"plz", "89073"},
        {"ort", "Ulm"},
        {"telefon", "0731"},
        {"email", "a@ohm.de"}},
       {{"name", "Anna Ohm"},
        {"strasseMitHausNr", "Am Wehr 3"},
        {"plzort", "89073 Ulm"},
        {"telefonnr", "Tel. 0731"},
        {"email", "a@ohm.de"}}},
      {0,
       {{"name1", "Ohm"}, {"strasse", "Ring"}, {"plz2", "1010"}, {"ort", "Wien"}, {"land", "A"}},
       {{"name", "Ohm"}, {"strasseMitHausNr", "Ring"}, {"plzort", "A 1010 Wien"}}},
      {1,
       {{"vorname1", "Anna"}, {"name1", "Ohm"}, {"postfach", "1234"}, {"plz3", "10115"}, {"ort", "Berlin"}},
       {{"name", "Ohm"}, {"strasseMitHausNr", "Postfach 1234"}, {"plzort", "10115 Berlin"}}},
      {2, {{"name2", "Ohm KG"}, {"strasse", "Ring"}}, {{"name", "Ohm KG"}, {"plzort", ""}}},
      {4, {{"name1", "Ohm"}}, {}},
  };
  for (const auto& c : cases) {
    // The heading is exported even when no name is found.
    Texts expected = {{"export.absender.2.ueberschrift", "Absender"}};
    for (const auto& [part, text] : c.exported) expected["export.absender.2." + part] = text;
    EXPECT_EQ(exportFrom(c.werte,
                         [&](auto& output) {
                           const bool found = fixation.exportAbsender(
                               state, input, output, 2, "Absender", c.namensform, "/Vermieter/",
                               {.vorname = "vorname1",
                                .bezeichnung = "name2",
                                .namensvorsatz = "name3",
                                .name = "name1",
                                .telefon = "telefon",
                                .email = "email"},
                               {.strasse = "strasse", .hausnummer = "nummer", .plz = "plz", .ort = "ort"},
                               {.strasse = "strasse", .plz = "plz2", .ort = "ort", .land = "land"},
                               {.plz = "plz3", .ort = "ort", .postfach = "postfach"});
                           EXPECT_EQ(found, !c.exported.empty());
                         }),
              expected);
  }
}

TEST_F(PrintFixationTest, DescribesASenderWithANameInParts) {
  // The number 003 is printed as 3, with the zusatz after it. Abroad the land follows the place,
  // unlike in the test above. With a Grossempfaenger postcode, 89070, the Postfach is not printed
  // although 12 is set. With plz3 it is, and ort2 goes before ort. A value in name2 alone makes no
  // sender.
  const struct {
    Texts werte;
    Texts exported;
  } cases[] = {
      {{{"name1", "Anna"},
        {"name3", "Ohm"},
        {"strasse", "Am Wehr"},
        {"nummer", "003"},
        {"zusatz", "a"},
        {"plz", "89073"},
        {"ort", "Ulm"}},
       {{"name", "Anna Ohm"}, {"strasseMitHausNr", "Am Wehr 3 a"}, {"plzort", "89073 Ulm"}}},
      {{{"name3", "Ohm"}, {"plz2", "1010"}, {"ort", "Wien"}, {"land", "Österreich"}},
       {{"name", "Ohm"}, {"plzort", "1010 Wien Österreich"}}},
      {{{"name3", "Ohm"}, {"StNr", "89070"}, {"ort", "Ulm"}, {"postfach", "12"}},
       {{"name", "Ohm"}, {"plzort", "89070 Ulm"}}},
      {{{"name3", "Ohm"}, {"postfach", "12"}, {"plz3", "89071"}, {"ort", "Ulm"}, {"ort2", "Neu-Ulm"}},
       {{"name", "Ohm"}, {"strasseMitHausNr", "Postfach 12"}, {"plzort", "89071 Neu-Ulm"}}},
      {{{"name2", "Ohm"}, {"plz", "89073"}}, {}},
  };
  for (const auto& c : cases) {
    Texts expected;
    // Without a name the heading is missing too, in contrast to exportAbsender.
    if (!c.exported.empty()) expected = {{"export.absender.1.ueberschrift", "Absender"}};
    for (const auto& [part, text] : c.exported) expected["export.absender.1." + part] = text;
    EXPECT_EQ(exportFrom(c.werte,
                         [&](auto& output) {
                           fixation.exportAbsenderVariante(state, input, output, 1, "Absender",
                                                           {.name1 = "name1",
                                                            .name2 = "name2",
                                                            .name3 = "name3",
                                                            .strasse = "strasse",
                                                            .hausnummer = "nummer",
                                                            .adresszusatz = "zusatz",
                                                            .plz = "plz",
                                                            .ort = "ort",
                                                            .land = "land",
                                                            .plzAusland = "plz2",
                                                            .postfach = "postfach",
                                                            .plzPostfach = "plz3",
                                                            .ortPostfach = "ort2",
                                                            .plzGrossempfaenger = "StNr",
                                                            .telefon = "telefon",
                                                            .email = ""});
                         }),
              expected);
  }
}

TEST_F(PrintFixationTest, DescribesASenderInSimpleTerms) {
  const auto exportEinfach = [&](auto& output) {
    // This export writes strasseMitHausNr even when there is no street, and plzort with the place
    // alone, but leaves out the missing telephone number.
    fixation.exportAbsenderEinfach(state, input, output, 1, "Absender",
                                   {.name = "name1",
                                    .strasse = "strasse",
                                    .plz = "plz",
                                    .ort = "ort",
                                    .telefon = "telefon",
                                    .email = "email"});
  };
  input.setStringVariable("absender.prefix.email", "Mail ");
  EXPECT_EQ(exportFrom({{"name1", "Ohm"}, {"ort", "Ulm"}, {"email", "a@ohm.de"}}, exportEinfach),
            (Texts{{"export.absender.1.ueberschrift", "Absender"},
                   {"export.absender.1.name", "Ohm"},
                   {"export.absender.1.strasseMitHausNr", ""},
                   {"export.absender.1.plzort", "Ulm"},
                   {"export.absender.1.email", "Mail a@ohm.de"}}));
}

TEST_F(PrintFixationTest, NamesTheFileOfAPreview) {
  parameters.preview = true;
  print2::SimplyTypedMap output;
  // With preview set, the name is made of prefix, Datenart, suffix and _Preview.pdf, in this
  // order.
  fixation.exportDateiname(parameters, "Druck_", "_1", output);
  EXPECT_EQ(output.getVariables(),
            (Texts{{"zoltprint.output.filename", "Druck_AenderungAdresse_1_Preview.pdf"}}));
}

TEST_F(PrintFixationTest, SpellsOutThePeriod) {
  // 3 is a month, 42 the second quarter, 19 and an empty code the whole year. 13 has no name: the
  // year is exported after a bare space and an error is logged.
  for (const auto& [code, text] : {std::pair{"3", "März 2024"},
                                   {"19", "Kalenderjahr 2024"},
                                   {"42", "2. Kalendervierteljahr 2024"},
                                   {"", "Kalenderjahr 2024"},
                                   {"13", " 2024"}}) {
    print2::SimplyTypedMap output;
    fixation.exportZeitraum(output, "zeitraum", "2024", code);
    EXPECT_EQ(output.getVariables(), (Texts{{"zeitraum", text}}));
  }
  EXPECT_TRUE(logged("4 Quartal/Monat im Veranlagungszeitraum nicht aufloesbar: 13 - wird ignoriert"));
  // A code that is no number ends in an exception instead of a log line.
  EXPECT_THROW(fixation.exportZeitraum(input, "zeitraum", "2024", "Mai"), boost::bad_lexical_cast);
}

TEST_F(PrintFixationTest, DividesSomeDescriptionsIntoSentences) {
  const std::string key = "export.block103031.beschreibung";
  // For the three types the text is split after full stops: the main variable gets a dash, and the
  // sentences go to .1 and .2. A space after the last full stop yields an empty further part,
  // while a text without a full stop stays one part. Without a type the text is exported whole.
  const struct {
    const char* typ;
    const char* text;
    Texts exported;
  } cases[] = {
      {"FZD", "Eins. Zwei.", {{key, "-"}, {key + ".1", "Eins."}, {key + ".2", "Zwei."}}},
      {"KEeU", "Eins. ", {{key, "-"}, {key + ".1", "Eins."}, {key + ".2", ""}}},
      {"FZDoMStB", "Eins", {{key, "-"}, {key + ".1", "Eins"}}},
      {"", "Eins. Zwei.", {{key, "Eins. Zwei."}}},
  };
  // The letters are names of input variables. The flags of exportDokumentTyp decide which text is
  // read: a for true and true, d for false and false.
  const print2::businesslogic::DokumentTypKeys keys = {.beschreibungVariante = "a",
                                                       .beschreibung = "b",
                                                       .kurztextVariante = "c",
                                                       .kurztext = "d",
                                                       .unterschriftlinie = "e"};
  for (const auto& c : cases) {
    print2::SimplyTypedMap output;
    // The type is taken from the output, so it must be there before the call, and it stays part of
    // the expected map.
    output.setStringVariable("export.dokument.typ", c.typ);
    input.setStringVariable("a", c.text);
    fixation.exportDokumentTyp(true, true, keys, input, output);
    Texts expected = c.exported;
    expected["export.dokument.typ"] = c.typ;
    EXPECT_EQ(output.getVariables(), expected);
  }
  input.setStringVariable("d", "Kurz. Gut.");
  input.setStringVariable("e", "Ort, Datum");
  print2::SimplyTypedMap output;
  fixation.exportDokumentTyp(false, false, keys, input, output);
  EXPECT_EQ(output.getVariables(),
            (Texts{{key, "Kurz. Gut."}, {"export.block1030.unterschriftlinie", "Ort, Datum"}}));
}

// The host's data items have no property that would name the variable.
TEST_F(PrintFixationTest, LooksForDebugFieldsUpToAGap) {
  // The ID is a base to which .1, .2 and so on are added. Debug.2 has no value, so the search ends
  // there and Debug.3 is not reached.
  const auto exportDebug = [&](auto& output) { fixation.exportFeldvariablen(state, output, "Debug"); };
  const Texts werte = {{"Debug.1", "a"}, {"Debug.3", "c"}};
  EXPECT_TRUE(exportFrom(werte, exportDebug).empty());
  EXPECT_EQ(log.lines.size(), 1U) << "not in this print mode";

  // In mode 3, DEBUG, the fields are looked up. Still nothing is exported, but the error lines
  // show how far the search went: one for Debug.1, none for Debug.3.
  global->setIntVariable(print2::getZOLTPRINT2_CONTEXT_PRINT_MODE(), 3);
  EXPECT_TRUE(exportFrom(werte, exportDebug).empty());
  EXPECT_EQ(std::ranges::count_if(
                log.lines, [](const auto& line) { return line.starts_with("4 Bei Feld mit ID >Debug<"); }),
            1);
}

}  // namespace
}  // namespace zolt::ovr2
