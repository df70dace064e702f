/*
 * Runs the formal check over the sample model and looks at its two results: the findings it
 * reports and the state in which it leaves each value for the rules. Most tests add values to a
 * FormalRun, call check() and then compare the listing or read fields back through the context.
 * Values are added under external paths with their indices but read under unique names such as
 * "Miete" or "Name_0". The order matters, because values added after check() would not be part of
 * that check.
 */
#include "rules/engine/formal_check.h"

#include <gtest/gtest.h>

#include <array>
#include <stdexcept>

#include "rules/base/meta_keys.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {
namespace {

// An identifier without a context number; listings print it as -2 in front of the indices.
constexpr Index kOhne = index::kNoContext;

// Joins the status and the text of a field, so one comparison covers both. Absent and invalid
// fields give no text, hence the trailing blank in expectations such as "invalid ".
std::string content(FormalRun& run, const char* name, IndexVector indices, Index id = kOhne) {
  const FieldContent field = run.context().read(RtInternalIdentifier(name, std::move(indices), id));
  return (field.status == FieldStatus::present  ? "present "
          : field.status == FieldStatus::absent ? "absent "
                                                : "invalid ") +
         std::string(field.text);
}

TEST(FormalCheck, FindsNothingInAValidPayload) {
  FormalRun run(sample::kPayload);
  EXPECT_EQ(run.ergebnis.listing(), "");
  EXPECT_EQ(content(run, "Miete", {1, 2, 1}), "present -120.50");
}

// Where a row breaks several rules, it shows which one is reported, as each value gives one
// finding. Lower limits come before upper ones and outer groups before inner: {0,0,0} is refused
// for its first index, {1,0,0} for the second and {1,20,0} for the third. {100000,21,2} is too
// large in all three and reported for the first. The length rows work alike: 100000 characters
// meet a general limit, 99999 pass it and meet the one of the field.
TEST(FormalCheck, RefusesWhatTheModelDoesNotAllow) {
  const char* const miete = "/Gebaeude/Einheit/Miete";
  const struct {
    const char* name;
    IndexVector indices;
    Index id;
    std::string wert;
    std::string error;
  } cases[] = {
      {miete, {1, 1}, kOhne, "1.00", "falscheAnzahlIndices"},
      {miete, {0, 0, 0}, kOhne, "1.00", "zuKleineLfdNummer"},
      {miete, {1, 0, 0}, kOhne, "1.00", "zuKleineKontextnummer"},
      {miete, {1, 20, 0}, kOhne, "1.00", "zuKleineZeile"},
      {miete, {100000, 21, 2}, kOhne, "1.00", "zuGrosseLfdNummer"},
      {miete, {99999, 21, 2}, kOhne, "1.00", "zuGrosseKontextnummer"},
      {miete, {1, 20, 2}, kOhne, "1.00", "zuGrosseZeile"},
      {miete, {1, 1, 1}, 0, "1.00", "usbAngegebenBeiMaxUsbNull"},
      {"/Beteiligter/Nummer", {1, 1}, kOhne, "12", "keinUsbAngegeben"},
      {"/Beteiligter/Nummer", {1, 1}, 0, "12", "zuKleinerUsb"},
      {"/Beteiligter/Nummer", {1, 1}, 10, "12", "zuGrosserUsb"},
      {"/Vermieter/Name", {1, 1}, kOhne, "", "feldLeer"},
      {"/Vermieter/Name", {1, 1}, kOhne, " ", "fuehrendesBlank"},
      {"/Vermieter/Name", {1, 1}, kOhne, "A ", "nachfolgendesBlank"},
      {"/Vermieter/Name", {1, 1}, kOhne, "\xFF", "ZeichenNichtImZeichensatz"},
      {"/Vermieter/Name", {1, 1}, kOhne, std::string(100000, 'x'), "wertZuLang"},
      {"/Vermieter/Name", {1, 1}, kOhne, std::string(99999, 'x'), "stringZuLang"},
      {"/Gebaeude", {100000}, kOhne, "x", "zuGrosseLfdNummer"},
  };
  for (const auto& c : cases) {
    // A new run for each row keeps earlier values and findings out of the count below.
    FormalRun run;
    run.add(c.name, c.indices, c.wert, c.id);
    run.check();
    ASSERT_EQ(run.ergebnis.findings.size(), 1u) << c.error;
    const auto& finding = run.ergebnis.findings.front();
    EXPECT_EQ(finding.regel, "formalePruefung");
    EXPECT_EQ(finding.fehlerSchluessel, c.error);
    EXPECT_EQ(finding.identifier, RtExternalIdentifier(c.name, c.indices, c.id));
    // Placeholders of the message templates contain angle brackets, so a leftover bracket means
    // one was not filled.
    EXPECT_EQ(finding.text.find_first_of("<>"), std::string::npos) << finding.text;
  }
}

TEST(FormalCheck, NamesGroupAndOccurrenceThatAreWrong) {
  FormalRun run;
  // Only the middle index is wrong: 21 where the group allows 20. The message must therefore name
  // the group "/Gebaeude/Einheit" and its number, not the field or the outer 3.
  run.add("/Gebaeude/Einheit/Miete", {3, 21, 1}, "1.00");
  run.check();
  const std::string text = run.ergebnis.findings.at(0).text;
  EXPECT_NE(text.find("'/Gebaeude/Einheit' wurde mit 21 "), std::string::npos) << text;
  EXPECT_NE(text.find("maximal 20 "), std::string::npos) << text;
}

// An address that cannot be goes unnoticed by the rules; a value that cannot be makes its field invalid.
TEST(FormalCheck, TellsTheRulesWhichValuesAreWrong) {
  FormalRun run;
  // The decimal comma does not fit the default settings, so the value is invalid. The next one has
  // a third index above the limit of 1 and reads as absent, and the last is valid.
  run.add("/Gebaeude/Einheit/Miete", {1, 1, 1}, "1,00");
  run.add("/Gebaeude/Einheit/Miete", {1, 1, 2}, "1.00");
  run.add("/Gebaeude/Einheit/Miete", {1, 2, 1}, "2.00");
  run.check();
  EXPECT_EQ(content(run, "Miete", {1, 1, 1}), "invalid ");
  EXPECT_EQ(content(run, "Miete", {1, 1, 2}), "absent ");
  EXPECT_EQ(content(run, "Miete", {1, 2, 1}), "present 2.00");
}

// The two entries for "/Andere/Gruppe" give one finding whose indices are set to 0, since it
// stands for the name and not for an occurrence. For "/Anders" the id 7 becomes 0 as well, while a
// missing id stays -2. The empty name was added last but is listed first.
TEST(FormalCheck, ReportsEachUnknownNameOnceAndLast) {
  FormalRun run;
  run.add("/Andere/Gruppe", {1, 2}, "x");
  run.add("/Andere/Gruppe", {1, 3}, "x");
  run.add("/Anders", {4}, "x", 7);
  run.add("/Vermieter/Name", {1, 1}, "");
  run.check();
  EXPECT_EQ(
      run.ergebnis.listing(),
      "feldLeer /Vermieter/Name -2,1,1; feldUnbekannt /Andere/Gruppe -2,0,0; feldUnbekannt /Anders 0,0");
}

TEST(FormalCheck, TakesGroupsForFieldsWithoutK7DV) {
  DatenartDescriptor datenart = sample::kDatenart;
  datenart.k7dv = false;
  const auto model = sample::makeDatenart(datenart);
  // Both models come from the same description and differ in the k7dv flag, so the group
  // "/Gebaeude" given a value is a field in one and unknown in the other.
  for (const IMetaDataValidierung* meta : {&sample::meta(), &std::as_const(*model).metaDataValidierung()}) {
    FormalRun run(testSettings(), *meta);
    run.add("/Gebaeude", {2}, "x");
    run.check();
    EXPECT_EQ(run.ergebnis.listing(), meta->isNotK7DV() ? "feldUnbekannt /Gebaeude -2,0" : "");
    EXPECT_EQ(content(run, "/Gebaeude", {2}), meta->isNotK7DV() ? "absent " : "present x");
  }
}

constexpr FormatRecord kIdNr = VordefiniertFormatRecord{.typ = feldtyp::IDNr};
constexpr std::array kPerson = {ContainerRecord{.path = "/Person"}};
constexpr std::array kPersonFelder = {
    FieldRecord{.uniqueName = "Idnr", .path = "/Person/Idnr", .format = &kIdNr},
    FieldRecord{.uniqueName = "Notiz", .path = "/Person/Notiz"},
    FieldRecord{.uniqueName = "Anlage", .path = "/Person/Anlage", .format = &sample::kFreitext},
};

// Three values that are stored in a special way. The number gives a finding but stays readable.
// "\r\n" is shortened to "\n", while a lone "\r" remains. The empty free text is no error and
// reads as "X".
TEST(FormalCheck, KeepsTheValuesThatRulesMayRead) {
  const auto model = sample::makeDatenart(sample::kDatenart, kPerson, kPersonFelder);
  FormalRun run(testSettings(), model->metaDataValidierung());
  run.add("/Person/Idnr", {1, 1}, "01234567888");
  run.add("/Person/Notiz", {1, 1}, "a\r\nb\rc");
  run.add("/Person/Anlage", {1, 1}, "");
  run.check();
  // A number for test cases is an error, but rules may read it.
  EXPECT_EQ(run.ergebnis.listing(), "testIDNummer /Person/Idnr -2,1,1");
  EXPECT_EQ(run.command.softFormalErrorCount(), 1u);
  EXPECT_EQ(content(run, "Idnr", {1, 1}), "present 01234567888");
  EXPECT_EQ(content(run, "Notiz", {1, 1}), "present a\nb\rc");
  EXPECT_EQ(content(run, "Anlage", {1, 1}), "present X");
}

// With display conversion the caller may write a decimal comma and the text of an enumeration
// value. Rules read the converted forms "8.50" and "EG", while payloadText still returns "8,50",
// as the caller wrote it.
TEST(FormalCheck, ConvertsDisplayedValues) {
  CheckSettings settings = testSettings();
  settings.darstellungsInformation.setWert(KEY_DezimalTrenner, ",");
  settings.darstellungsInformation.setWert(KEY_KonvertiereEnumerationen, "j");
  FormalRun run(settings);
  run.add("/Gebaeude/Einheit/Miete", {1, 1, 1}, "8,50");
  run.add("/Gebaeude/Einheit/Lage", {1, 1, 1}, "Erdgeschoss");
  run.check();
  EXPECT_EQ(run.ergebnis.listing(), "");
  EXPECT_EQ(content(run, "Miete", {1, 1, 1}), "present 8.50");
  EXPECT_EQ(run.context().payloadText({"Miete", {1, 1, 1}, kOhne}), "8,50");
  EXPECT_EQ(content(run, "Lage", {1, 1, 1}), "present EG");
}

TEST(FormalCheck, KeepsErrorsToItselfWhenOnlyHintsAreWanted) {
  CheckSettings settings = testSettings();
  // With hints alone wanted, the errors leave no finding, but the fields must still be marked
  // invalid, or rules would read values that failed the check.
  settings.regelart = Regelart::hinweise;
  FormalRun run(settings);
  run.logger.enabled = true;
  run.add("/Vermieter/Name", {1, 1}, "");
  run.add("/Vermieter/Steuernummer", {1, 1}, "1");
  run.check();
  EXPECT_EQ(run.ergebnis.listing(), "");
  EXPECT_EQ(content(run, "Name_0", {1, 1}), "invalid ");
  EXPECT_EQ(content(run, "Steuernummer", {1, 1}), "invalid ");
}

TEST(FormalCheck, TracesWhatItFinds) {
  FormalRun run;
  EXPECT_TRUE(run.logger.lines.empty());
  // The logger has to be switched on before check(), since lines are dropped while it is off.
  run.logger.enabled = true;
  run.add("/Vermieter/Name", {1, 1}, "");
  run.check();
  EXPECT_TRUE(run.logger.contains("info: Starte die formale Pruefung"));
  EXPECT_TRUE(run.logger.contains("trace: Field == /[]/Vermieter[1]/Name[1]"));
  // The log holds the message template with "$<fieldName>$" still unfilled, unlike the text of a
  // finding.
  EXPECT_TRUE(run.logger.contains(
      "debug: Feld </[]/Vermieter[1]/Name[1]> hat formalen Fehler feldLeer: Der Wert des Feldes "
      "'$<fieldName>$' darf kein Leerstring sein."));
}

TEST(FeldWerteIterator, RefusesToBeReadAtItsEnd) {
  DatenImpl daten;
  daten.addWert(RtExternalIdentifier("/A", {1}, kOhne), "x");
  RecordingLogger logger;
  logger.enabled = true;
  FeldWerteIteratorWrapper position(logger, daten.createIterator());
  EXPECT_EQ(position.current().getName(), "/A");
  // The data has one value, so one step reaches the end. Reading there logs an error and then
  // throws, so callers must ask hasNext() first.
  position.advance();
  EXPECT_FALSE(position.hasNext());
  EXPECT_THROW(position.current(), std::runtime_error);
  EXPECT_TRUE(logger.lines.back().starts_with("error: Es wird versucht")) << logger.lines.back();
}

}  // namespace
}  // namespace ostralrules_54_0
