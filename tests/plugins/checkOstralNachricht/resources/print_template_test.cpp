/*
 * Checks the print templates in three steps. A small form is turned into a template, read back by
 * the host's reader and flattened by describe into text, which is compared line by line. Then each
 * Datenart's packed druckvorlage.xml is inflated and its fields are counted against those the
 * rulebook declares. Last come the name tables: which entry wins for a path, which tables are
 * refused, and whether the labels are readable German.
 */
#include "plugins/checkOstralNachricht/resources/print_template.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <stdexcept>

#include "host/program/labels.h"
#include "host/zoltapi/pdf/vorlage.h"
#include "plugins/checkOstralNachricht/packed_files.h"
#include "rules/rulebook/validator.h"
#include "util/characters.h"

namespace zolt::ostralnachricht {
namespace {

using namespace ostralrules_54_0;

constexpr FormatRecord kText = StringFormatRecord{};
// The template leaves out strings with ohneFormalpruefung: Schluessel and Dateiinhalt below carry
// this format and have no line on the expected page.
constexpr FormatRecord kBase64 = StringFormatRecord{.ohneFormalpruefung = true};
constexpr FormatRecord kZahl = ZahlFormatRecord{};
constexpr FormatRecord kBetrag = ZahlFormatRecord{.geldbetrag = true};
constexpr FormatRecord kNummer = ZahlFormatRecord{.nummer = true};
constexpr FormatRecord kJaNein = JaNeinFormatRecord{.wertWahr = "1", .wertFalsch = "0"};

// A path with a slash opens a group, with the number of times it may occur; the bare names after
// it are its fields. Mahnungen repeats but holds one field, so it shrinks to the line
// Tag/Mahnungen. Kostensumme stands outside Kosten here, yet lands inside its block on the page,
// below the Posten that its Summe adds up.
constexpr rulebook::Zeile kAufbau[] = {
    {"/Antrag"},
    {"/Antrag/Ordnungsbegriff"},
    {"StNr", kText, {.steuernummer = true}},
    {"/Antrag/Sitz"},
    {"PLZ", kNummer},
    {"Nummernkonten", kZahl},
    {"Einwohner", kZahl},
    {"Baujahr", kZahl, {.sonderdruck = "JJJJ"}},
    {"/Antrag/Jahre", 3},
    {"/Antrag/Jahre/Angaben_zum_Jahr"},
    {"Jahr", kText},
    {"/Antrag/Jahre/Angaben_zum_Jahr/Steuerarten", 5},
    {"Steuerart", kText},
    {"/Antrag/Fragen"},
    {"/Antrag/Fragen/Allgemeine_Fragen"},
    {"Grund", kText},
    {"/Antrag/Kosten"},
    {"/Antrag/Kosten/Posten", 99},
    {"Zweck", kText},
    {"Betrag", kBetrag},
    {"/Antrag/Mahnungen", 9},
    {"Tag", kText},
    {"/Antrag/Kostensumme"},
    {"Summe", kBetrag, {.summiert = "Kosten/Posten/Betrag"}},
    {"/Betrieb", 16},
    {"Name", kText, {.benennt = true}},
    {"/Betrieb/Allgemeine_Angaben"},
    {"Gewinn", kBetrag},
    {"/Betrieb/Allgemeine_Angaben/Anschrift"},
    {"Ort", kText, {.adresszeile = Adresszeile::ort}},
    {"Land", kText, {.adresszeile = Adresszeile::staat}},
    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung"},
    {"Gewuenscht", kJaNein},
    {"Schluessel", kBase64},
    {"/Anhaenge/Anhaenge/Anhang", 20},
    {"Dateityp", kText},
    {"Dateiinhalt", kBase64},
};

// A line for each heading and field, further to the right the deeper it stands.
void describe(const host::pdf::Block& block, const std::string& indent, std::string& page) {
  // A block without text adds no heading but still indents what it holds: Gewinn stands two spaces
  // in, under no heading of its own.
  if (!block.text.empty())
    page += indent + "[" + block.text + "]" + (block.tabelle ? " als Tabelle: " + *block.tabelle : "") + "\n";
  for (const auto& feld : block.felder) {
    page += indent + feld.label;
    if (feld.labelMehrerer != feld.label) page += "/" + feld.labelMehrerer;
    if (!feld.zahlformat.empty()) page += " " + feld.zahlformat;
    if (feld.jaWert != "true") page += " ja=" + feld.jaWert;
    if (!feld.einheit.empty()) page += " in " + feld.einheit;
    if (!feld.adresszeile.empty()) page += " @" + feld.adresszeile;
    if (!feld.imKopf.empty()) page += " (Kopf)";
    if (feld.benennt) page += " (Name)";
    page += "\n";
  }
  for (const auto& inner : block.bloecke) describe(inner, indent + "  ", page);
}

TEST(PrintTemplate, ShowsTheFormAsPeopleReadIt) {
  // The first table translates names and single words, so zum turns Angaben_zum_Jahr into Angaben
  // für das Jahr. The second holds this form's own names, by path or by bare name. A name with [#]
  // gives the heading of a numbered group, one with [] the name for several, and a label of -
  // gives no heading at all.
  const Labels labels(
      {{"Anhaenge", "Anhänge"}, {"Ordnungsbegriff", "-"}, {"StNr", "Steuernummer"}, {"zum", "für das"}},
      {{"/Antrag", "Antrag auf Ruhe"},
       {"/Antrag/Sitz/Einwohner", "Bewohner & Gäste"},
       {"Fragen", "Teil I"},
       {"Betrieb[#]", "Teil II (#. Betrieb)"},
       {"Anhang[]", "Dateien"}});
  const rulebook::Datenart aufbau(kAufbau, 1);
  const auto vorlage = host::pdf::readVorlage(
      writePrintTemplate({"Antrag", "1.0", aufbau.container(), aufbau.felder()}, labels));
  std::string page = vorlage.kopf.titel + "\n";
  for (const auto& vordruck : vorlage.vordrucke) describe(vordruck.block, "", page);
  // In the heading of a repeated group the # becomes a placeholder with the group's path: Teil II
  // (#. Betrieb) turns into Teil II ($#/Betrieb$. Betrieb).
  EXPECT_EQ(page,
            "Antrag auf Ruhe\n"
            "  Steuernummer (Kopf)\n"
            "  [Sitz]\n"
            "  PLZ JJJJ\n"
            "  Nummernkonten\n"
            "  Bewohner & Gäste\n"
            "  Baujahr JJJJ\n"
            "  [$#/Antrag/Jahre$. Angaben für das Jahr]\n"
            "  Jahr\n"
            "  Steuerart/Steuerarten\n"
            "  [Teil I]\n"
            "    [Allgemeine Fragen]\n"
            "    Grund\n"
            "  [Kosten]\n"
            "    [$#/Antrag/Kosten/Posten$. Posten] als Tabelle: Posten\n"
            "    Zweck\n"
            "    Betrag in EUR\n"
            "    [Kostensumme]\n"
            "    Summe in EUR\n"
            "  Tag/Mahnungen\n"
            "[Teil II ($#/Betrieb$. Betrieb)]\n"
            "Name (Name)\n"
            "  Gewinn in EUR\n"
            "    [Anschrift]\n"
            "    Ort @Ort\n"
            "    Land @Staat\n"
            "[Anhänge]\n"
            "  [Rueckmeldung]\n"
            "  Gewuenscht ja=1\n"
            "  [$#/Anhaenge/Anhaenge/Anhang$. Anhang] als Tabelle: Dateien\n"
            "  Dateityp\n");
}

// --- The templates in the module

std::string unpack(const PackedFile& file) {
  std::string text(file.size, '\0');
  uLongf size = file.size;
  // uncompress needs to find the room in the buffer in size. A stream that would inflate to more
  // than file.size fails here instead of being cut off.
  if (uncompress(reinterpret_cast<Bytef*>(text.data()), &size, file.data, file.packedSize) != Z_OK)
    throw std::runtime_error("not a zlib stream");
  return text;
}

void countFields(const host::pdf::Block& block, std::map<std::string, int>& count) {
  for (const auto& feld : block.felder) {
    ++count[feld.name];
    EXPECT_EQ(feld.label, program::fieldLabel(feld.name)) << feld.name << ": findings call it otherwise";
  }
  for (const auto& inner : block.bloecke) countFields(inner, count);
}

TEST(PrintTemplate, OfEachDatenartHoldsEveryFieldOnce) {
  for (const Datenart& datenart : datenarten()) {
    const auto* const validator = dynamic_cast<const rulebook::Validator*>(datenart.validator());
    ASSERT_TRUE(validator) << datenart.name;
    SCOPED_TRACE(datenart.name);
    const PackedFile* const file = findPackedFile(datenart, "druckvorlage.xml");
    ASSERT_TRUE(file);
    const auto vorlage = host::pdf::readVorlage(unpack(*file));
    EXPECT_EQ(vorlage.datenart, datenart.datenArt());
    std::map<std::string, int> count;
    for (const auto& vordruck : vorlage.vordrucke) countFields(vordruck.block, count);

    std::map<std::string, int> expected;
    for (const FieldRecord& feld : validator->meta().datenart().felder()) {
      const auto* const text = std::get_if<StringFormatRecord>(feld.format);
      if (!text || !text->ohneFormalpruefung) expected[std::string(feld.path)] = 1;
    }
    // Comparing whole maps finds a field that is missing, one that is printed twice (2 instead of
    // 1) and one that the Datenart does not know.
    EXPECT_EQ(count, expected);
  }
}

// --- The tables of names

TEST(Labels, TakeTheNearestName) {
  const Labels labels(
      {{"Neue", "Neuer"}, {"Neue_Adresse", "Neue Anschrift"}, {"Ort", "Wohnort"}, {"Ort[]", "Gemeinden"}},
      {{"Ort", "Gemeinde"}, {"/Antrag/Sitz/Ort", "Sitz"}, {"Liste", "-"}});
  // The own table goes before the shared one, and in it the full path before the bare name.
  // Neue_Adresse is found whole, so it does not become Neuer Adresse. Neue_Ort_Angabe is not, so
  // its parts are looked up one by one: Ort gives Wohnort from the shared table, not Gemeinde from
  // the own one, and Angabe stays as it is.
  const struct {
    const char* path;
    const char* label;
  } cases[] = {{"/Antrag/Sitz/Ort", "Sitz"},
               {"/Antrag/Ort", "Gemeinde"},
               {"/Antrag/Neue_Adresse", "Neue Anschrift"},
               {"/Antrag/Neue_Ort_Angabe", "Neuer Wohnort Angabe"},
               {"/Antrag/Liste", ""}};
  for (const auto& c : cases) EXPECT_EQ(labels.find(c.path), c.label) << c.path;
  // The plural comes from Ort[] in the shared table although the own table renames the singular.
  // Without a [] entry the singular serves, and without a [#] entry the number goes before it.
  EXPECT_EQ(labels.findForAll("/Antrag/Ort"), "Gemeinden");
  EXPECT_EQ(labels.findForAll("/Antrag/Neue_Adresse"), "Neue Anschrift");
  EXPECT_EQ(labels.findWithNumber("/Antrag/Ort"), "#. Gemeinde");
}

TEST(Labels, RefuseANameForWhatTheDatenartDoesNotHave) {
  const std::set<std::string> paths = {"/Antrag", "/Antrag/Sitz", "/Antrag/Sitz/Ort"};
  EXPECT_NO_THROW(Labels({}, {{"/Antrag/Sitz", "Sitz"}, {"Ort[]", "Orte"}}).checkOwnNames(paths));
  // Refused are a path that does not exist, one that does not start at the root, a name in the
  // wrong case and an unknown one.
  for (const char* const name : {"/Antrag/Ort", "Sitz/Ort", "ort", "Strasse"})
    EXPECT_THROW(Labels({}, {{name, "Ort"}}).checkOwnNames(paths), std::runtime_error) << name;
}

TEST(Labels, RefusesATableThatDoesNotHoldTogether) {
  // In turn: no tab, an empty name, a third column, the same name twice.
  for (const char* const table : {"Strasse\n", "\tStraße\n", "Ort\tOrt\tStadt\n", "Ort\tOrt\nOrt\tStadt\n"}) {
    std::istringstream lines(table);
    EXPECT_THROW(Labels::readTable(lines), std::runtime_error) << table;
  }
  EXPECT_THROW(Labels({}, {}).title("/Antrag"), std::runtime_error);
}

// German words and abbreviations that look like element names.
const std::regex kWithUmlautLetters("[Ss]teuer|[Nn]eue|[Dd]auer|[Aa]ktuell|[Qq]uelle|[Ff]rauen");
const std::regex kWithCapitalsInside("[EKU]StG|GewStG|GmbH|Folgemonat [1-5]");

// No trace of an element name that nobody translated: "Hoehe", "GebDa", "Neue_Adresse", "Monat2".
bool isReadable(const std::string& label) {
  // Known words become a dot instead of nothing, so that the letters around them do not join to a
  // new match. Each list excuses only its own test: in MitSteuer the word hides the ue, but tS
  // still gives it away.
  static const std::regex umlaut("[Aa]e|[Oo]e|[Uu]e");
  static const std::regex capitalOrNumber("[a-z][A-Z]|_|[0-9]$");
  return !label.empty() && !std::regex_search(std::regex_replace(label, kWithUmlautLetters, "."), umlaut) &&
         !std::regex_search(std::regex_replace(label, kWithCapitalsInside, "."), capitalOrNumber);
}

TEST(Labels, OfEveryFieldAndGroupAreReadable) {
  // isReadable is tried first on labels it must refuse; if it accepted everything, the loop below
  // would prove nothing.
  for (const char* const label :
       {"", "GebDa", "Hoehe", "Uebrige Steuern", "Neue_Adresse", "Monat2", "MitSteuer"})
    EXPECT_FALSE(isReadable(label)) << label;
  for (const Datenart& datenart : datenarten()) {
    const auto* const validator = dynamic_cast<const rulebook::Validator*>(datenart.validator());
    ASSERT_TRUE(validator) << datenart.name;
    for (const auto& stelle : validator->meta().datenart().stellen()) {
      const std::string label = program::fieldLabel(stelle.pfad);
      EXPECT_TRUE(isReadable(label))
          << stelle.pfad << " is called \"" << label << "\". Give it a German name in datenarten/"
          << util::toLowerUtf8(datenart.datenArt())
          << "/beschriftungen.tsv, or in datenarten/gemeinsam/woerter.tsv if it reads the same in every "
             "Datenart. If it is good German, add its word to the lists above isReadable in this test.";
    }
  }
}

}  // namespace
}  // namespace zolt::ostralnachricht
