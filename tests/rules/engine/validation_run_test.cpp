// Whole runs as services make them: payload XML is read, checked with its rules and written back.
#include <gtest/gtest.h>

#include <string>

#include "rules/base/exceptions.h"
#include "rules/base/text.h"
#include "rules/model/oxml_writer.h"
#include "tests/rules/engine/sample_validator.h"

namespace ostralrules_54_0 {
namespace {

RecordingErgebnis checkAll(const IDaten& daten) {
  LoggerImpl logger;
  RecordingErgebnis ergebnis;
  sample::Validator().checkAll(daten, {}, ergebnis, testSettings(), logger);
  return ergebnis;
}

TEST(ValidationRun, FindsWhatIsWrongAndWritesThePayloadBackUnchanged) {
  const struct {
    const char* old;
    const char* changed;
    const char* findings;
  } cases[] = {
      {"", "", ""},
      {"<Steuernummer>2801045678903</Steuernummer>", "", "mandatoryField /Vermieter/Steuernummer -2,1,1"},
      {"2801045678903", "2801045678904", "ungueltigeSteuernummer /Vermieter/Steuernummer -2,1,1"},
      {"Käthe Groß &amp; Söhne", "12 34", "NameAusZiffern /Vermieter/Name -2,1,1"},
      {"15.03.2005", "16.06.2024", "AnschaffungInZukunft /Gebaeude/Anschaffung -2,2,1"},
      {"01.07.1998", "02.01.2023", "MietzeitVorAnschaffung /Gebaeude/Einheit/Mietzeit -2,1,1,1"},
      {"8400.00", "-0.50", "MietenNegativ /Gebaeude/Anschaffung -2,1,1"},
      {"<Miete>8400.00</Miete>", "",
       "MietenNegativ /Gebaeude/Anschaffung -2,1,1; ErdgeschossOhneMiete /Gebaeude/Anschaffung -2,1,1"},
      // An invalid field is neither there nor missing, and decides nothing.
      {"8400.00", "viel", "zahlHatUngueltigeZeichen /Gebaeude/Einheit/Miete -2,1,1,1"},
      {"OG1", "EG",
       "uniqueIndex /Gebaeude/Einheit/Lage -2,1,1,1; uniqueIndex /Gebaeude/Einheit/Lage -2,1,2,1"},
  };
  for (const auto& c : cases) {
    const std::string xml = replaceAllCopy(sample::kPayload, c.old, c.changed);
    Payload payload;
    payload.read(xml, sample::readerSettings());
    const RecordingErgebnis ergebnis = checkAll(payload.daten);
    EXPECT_EQ(ergebnis.listing(), c.findings) << c.old << " -> " << c.changed;
    for (const auto& finding : ergebnis.findings)  // a rule that fails reports under its own key, too
      EXPECT_FALSE(finding.text.starts_with("Es trat ein Fehler")) << finding.text;
    EXPECT_EQ(OXMLWriter(sample::datenart()).write(payload.daten, {}, nullptr, {}), xml);
  }
}

// How many findings there are and the key of the first one, or that the payload was refused.
std::string outcome(const std::string& xml) {
  Payload payload;
  try {
    payload.read(xml, sample::readerSettings());
  } catch (const XMLException&) {
    return "refused";
  }
  const RecordingErgebnis ergebnis = checkAll(payload.daten);
  return std::to_string(ergebnis.findings.size()) + " " +
         (ergebnis.findings.empty() ? "" : ergebnis.findings.front().fehlerSchluessel);
}

// Whatever took more than linear time would run for minutes.
TEST(ValidationRun, EndsWithFindingsOrAFailureForBadInput) {
  const auto repeat = [](const std::string& text, int count) {
    std::string all;
    for (int i = 0; i < count; ++i) all += text;
    return all;
  };
  std::string unknownFields;
  for (int i = 0; i < 100000; ++i) unknownFields += "<A" + std::to_string(i) + "/>";
  const struct {
    std::string inner;
    const char* outcome;
  } cases[] = {
      {unknownFields, "100000 feldUnbekannt"},
      {repeat("<A>", 19) + repeat("</A>", 19), "1 feldUnbekannt"},
      {repeat("<A>", 100000) + repeat("</A>", 100000), "refused"},
      {repeat("<Gebaeude><Anschaffung>x</Anschaffung></Gebaeude>", 100000), "100000 datumFormatFalsch"},
      {"<Gebaeude>" + repeat("<Einheit><Miete>1.00</Miete></Einheit>", 100000) + "</Gebaeude>",
       "99981 zuGrosseKontextnummer"},  // all but 20, and none of those says that it is the Erdgeschoss
      {"<Vermieter><Name>" + repeat("&#228;", 100000) + "</Name></Vermieter>", "1 wertZuLang"},
      {"<Vermieter><Name>&name;</Name></Vermieter>", "refused"},
      {"<Vermieter><Name>K\xC3the</Name></Vermieter>", "refused"},
      {"<Vermieter><Name>Käthe</Name>", "refused"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(outcome("<Vermietung version=\"3\">" + c.inner + "</Vermietung>"), c.outcome)
        << c.inner.substr(0, 100);
}

// The client library may hand over data that no XML parser has seen.
TEST(ValidationRun, TakesBrokenTextsForIllegalCharacters) {
  for (const char* const wert : {"\xC3\x41", "K\xE4the", "\xED\xA0\x80", "a\xF0\x9F"}) {
    Payload payload;
    payload.read(sample::kPayload, sample::readerSettings());
    payload.daten.addWert(RtExternalIdentifier("/Gebaeude/Einheit/Lage", {2, 1, 1}, index::kNoContext), wert);
    EXPECT_EQ(checkAll(payload.daten).listing(), "ZeichenNichtImZeichensatz /Gebaeude/Einheit/Lage -2,2,1,1");
  }
}

}  // namespace
}  // namespace ostralrules_54_0
