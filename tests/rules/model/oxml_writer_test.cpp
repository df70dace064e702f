/*
 * Holds the XML writer to the reader: what was read must be written back as the same text, and
 * what was written must read back as the same values. The tests fill a Payload or a DatenImpl,
 * write it through a model and compare. Model and reader settings have to describe the same
 * layout, so kAntrag goes with kAntragReader and the shared sample with its own readerSettings().
 * Data that XML could not give back has to end in std::invalid_argument.
 */
#include "rules/model/oxml_writer.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/rules/model/payload_support.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

// An Antrag with attachments, as most Datenarten have them.
constexpr std::array kGruppen = {ContainerRecord{.path = "/Anhaenge"},
                                 ContainerRecord{.path = "/Anhaenge/Anhaenge"},
                                 ContainerRecord{.path = "/Anhaenge/Anhaenge/Anhang", .maxOccurs = 20},
                                 ContainerRecord{.path = "/Antrag"}};
constexpr std::array kFelder = {FieldRecord{.uniqueName = "Datei", .path = "/Anhaenge/Anhaenge/Anhang/Datei"},
                                FieldRecord{.uniqueName = "Grund", .path = "/Antrag/Grund"}};
constexpr AnnotationRecord kRabe[] = {{"RABE_DV", "ja"}};
// The version attribute in the expected XML is the appVersion "7", not the version "7.0". With
// rootGroupLevelAsRoot the group /Antrag is the root element itself, so /Antrag/Grund stands
// directly below it.
constexpr DatenartDescriptor kAntrag{.datenart = "Antrag",
                                     .appVersion = "7",
                                     .version = "7.0",
                                     .rootElementName = "Antrag",
                                     .rootGroupLevelAsRoot = true,
                                     .dvlNamespace = "urn:antrag",
                                     .anhaengeVersion = "3",
                                     .anhaengeNamespace = "urn:anhaenge",
                                     .annotations = kRabe};

// These settings mirror kAntrag. Without anhaengeBesideRoot they would not describe the second
// top-level element, and the test of references needs readRabeAttributes.
const OXMLReaderSettings kAntragReader{
    .rootGroupLevelAsRoot = true, .anhaengeBesideRoot = true, .readRabeAttributes = true};

std::string write(const MetaDatenartVZApp& model, const IDaten& daten, const IRabeDaten* rabe = nullptr,
                  const XMLWriterModus& modus = {}) {
  // The empty second argument is deliberate: the last test shows that the writer refuses an entry
  // there.
  return OXMLWriter(model).write(daten, {}, rabe, modus);
}

TEST(OXMLWriter, WritesWhatTheReaderRead) {
  Payload payload;
  payload.read(sample::kPayload, sample::readerSettings());
  // Neither transient fields nor entries that name a group belong into a payload.
  payload.daten.addWert(RtExternalIdentifier("/Vermieter/AnzahlGebaeude", {1, 1}, index::kNoContext), "2");
  payload.daten.addWert(RtExternalIdentifier("/Gebaeude", {1}, index::kNoContext), "");
  // The two entries added above must leave no trace, so the text still equals what was read.
  EXPECT_EQ(write(sample::datenart(), payload.daten), sample::kPayload);
  // An empty store still gives the root element, with separate start and end tags.
  EXPECT_EQ(write(sample::datenart(), DatenImpl()), "<Vermietung version=\"3\"></Vermietung>");
}

TEST(OXMLWriter, PutsTheAnhaengeBehindTheRoot) {
  // kGruppen names /Anhaenge before /Antrag, yet the root has to come first in the XML. The
  // doubled level of /Anhaenge/Anhaenge/Anhang shows up as a single Anhaenge element.
  const auto model = sample::makeDatenart(kAntrag, kGruppen, kFelder);
  const std::string root = "<Antrag xmlns=\"urn:antrag\" version=\"7\">";
  const std::string anhaenge =
      "<Anhaenge xmlns=\"urn:anhaenge\" version=\"3\">"
      "<Anhang><Datei>a</Datei></Anhang><Anhang><Datei>b</Datei></Anhang></Anhaenge>";
  // The second text has no field in the Antrag. The root must be written all the same, in front of
  // the attachments.
  for (const std::string& xml :
       {root + "<Grund>x</Grund></Antrag>" + anhaenge, root + "</Antrag>" + anhaenge}) {
    Payload payload;
    payload.read(xml, kAntragReader);
    EXPECT_EQ(write(*model, payload.daten), xml);
  }
}

TEST(OXMLWriter, KnowsAnhaengeWithoutALevelOfTheirOwn) {
  constexpr std::array gruppen = {ContainerRecord{.path = "/Antrag"}, ContainerRecord{.path = "/Anhaenge"}};
  constexpr std::array felder = {FieldRecord{.uniqueName = "Datei", .path = "/Anhaenge/Datei"}};
  // A copy that can be changed, since kAntrag is constexpr.
  DatenartDescriptor antrag = kAntrag;
  antrag.anhaengeVersion = "1";
  // With specification 1.8 the Anhaenge element carries the namespace of the root, although the
  // descriptor names one for attachments; with 2.0 it carries its own.
  for (const auto& [specification, xmlns] :
       {std::pair("1.8", "urn:antrag"), std::pair("2.0", "urn:anhaenge")}) {
    antrag.schemaSpecificationVersion = specification;
    const std::string xml = "<Antrag xmlns=\"urn:antrag\" version=\"7\"></Antrag><Anhaenge xmlns=\"" +
                            std::string(xmlns) + "\" version=\"1\"><Datei>a</Datei></Anhaenge>";
    Payload payload;
    payload.read(xml, kAntragReader);
    // The temporary model lives until the end of the full expression, and so outlasts the writer
    // that uses it.
    EXPECT_EQ(write(*sample::makeDatenart(antrag, gruppen, felder), payload.daten), xml);
  }
}

TEST(OXMLWriter, EscapesValuesAndReferences) {
  // The text already contains "&amp;". If the writer left its ampersand alone, the reader would
  // return a bare "&" and the comparison would fail.
  const std::string text = "<a href=\"x\">&amp; 'ü'</a>";
  const RtExternalIdentifier grund("/Antrag/Grund", {1, 1}, index::kNoContext);
  const auto model = sample::makeDatenart(kAntrag, kGruppen, kFelder);
  Payload payload;
  payload.daten.addWert(grund, text);
  payload.rabe.rabeId = payload.rabe.verifikationsId = payload.rabe.referenzIds[grund] = text;

  Payload copy;
  // Reading into a fresh Payload makes sure that the values compared come from the XML. The round
  // trip leaves open which spelling of an escape the writer chooses.
  copy.read(write(*model, payload.daten, &payload.rabe), kAntragReader);
  EXPECT_EQ(copy.daten.getWert(grund), text);
  EXPECT_EQ(copy.rabe.rabeId, text);
  EXPECT_EQ(copy.rabe.verifikationsId, text);
  EXPECT_EQ(copy.rabe.referenzIds, payload.rabe.referenzIds);

  // Without escaping the value stands in the XML as it is. Only this piece is searched for, so the
  // rest of the text does not matter.
  EXPECT_NE(
      write(*model, payload.daten, nullptr, {.escapeValues = false}).find("<Grund>" + text + "</Grund>"),
      std::string::npos);
}

TEST(OXMLWriter, RefusesWhatWouldNotComeBack) {
  const struct {
    std::vector<RtExternalIdentifier> identifiers;
    const char* message;
  } cases[] = {{{{"/Vermieter/Ort", {1, 1}, index::kNoContext}},
                "The field identifier '/Vermieter/Ort' is not modelled in the meta data."},
               {{{"/Vermieter/Name", {1}, index::kNoContext}},
                "The field identifier '/Vermieter/Name' must have one index for each level."},
               {{{"/Gebaeude/Einheit/Mieter", {1, 1, 1}, index::kNoContext},
                 {"/Gebaeude/Einheit/Mieter", {1, 1, 3}, index::kNoContext}},
                "The given data contains gaps (see /Gebaeude/Einheit/Mieter)."},
               {{{"/Gebaeude/Einheit/Lage", {1, 1, 1}, index::kNoContext},
                 {"/Gebaeude/Einheit/Miete", {2, 2, 1}, index::kNoContext}},
                "The given data contains gaps (see /Gebaeude/Einheit)."},
               // Of several, the innermost.
               {{{"/Gebaeude/Einheit/Lage", {2, 1, 1}, index::kNoContext},
                 {"/Gebaeude/Einheit/Mieter", {2, 3, 2}, index::kNoContext}},
                "The given data contains gaps (see /Gebaeude/Einheit/Mieter)."},
               // XML has no place for contexts.
               {{{"/Beteiligter/Name", {1, 1}, 1}, {"/Beteiligter/Name", {1, 1}, 2}},
                "The given data contains gaps (see /Beteiligter/Name)."}};
  for (const auto& c : cases) {
    DatenImpl daten;
    for (const RtExternalIdentifier& identifier : c.identifiers) daten.addWert(identifier, "x");
    try {
      write(sample::datenart(), daten);
      ADD_FAILURE() << c.message;
    } catch (const std::invalid_argument& error) {
      // Compares the characters; EXPECT_EQ would compare two pointers here.
      EXPECT_STREQ(error.what(), c.message);
    }
  }

  // Built outside the assertions, so that only write() can satisfy the next two.
  const OXMLWriter writer(sample::datenart());
  EXPECT_THROW(writer.write(DatenImpl(), {{"a", "b"}}, nullptr, {}), std::invalid_argument);
  EXPECT_THROW(writer.write(DatenImpl(), {}, nullptr, {.vorsatz = "x"}), std::invalid_argument);
  DatenartDescriptor h = sample::kDatenart;
  // The sample leaves k7dv at its default, which the writer accepts; false makes the same model
  // unacceptable.
  h.k7dv = false;
  EXPECT_THROW(OXMLWriter(*sample::makeDatenart(h)), std::invalid_argument);
}

}  // namespace
}  // namespace ostralrules_54_0
