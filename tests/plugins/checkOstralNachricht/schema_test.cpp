// The schemas that the module carries, and the writer that makes them from the tables of a Datenart.
#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "plugins/checkOstralNachricht/resources/schema_writer.h"
#include "plugins/checkOstralNachricht/service_factories.h"
#include "rules/base/meta_keys.h"
#include "rules/base/namespaces.h"
#include "rules/model/oxml_writer.h"
#include "tests/plugins/checkOstralNachricht/schema_validator.h"
#include "util/text.h"
#include "zoltovr2/payload/daten.h"
#include "zoltovr2/transfer_xml.h"

namespace zolt::ostralnachricht {
namespace {

using namespace ostralrules_54_0;
using testing::PrintToString;

// --- Deliveries and the schemas in the module

// For a version of the transfer header.
SchemaValidator schemasOf(const std::string& datenartName, std::uint32_t thVersion) {
  // Shared, because the callback below outlives this function: its copy of the pointer keeps the
  // service alive for as long as the validator may ask it for schemas.
  const std::shared_ptr<plugin2::iface::ISchemaResolverServiceTh12> service(
      createSchemaResolver(datenart(datenartName), nullptr));
  // The version must be set before the start is asked for, since the start URI depends on it.
  service->setThVersion(thVersion);
  std::string start;
  EXPECT_TRUE(service->getNutzdatenschemaBasisVersion(start));
  return SchemaValidator(
      [service](const std::string& uri) -> std::optional<std::string> {
        const unsigned char* data = nullptr;
        std::uint64_t inflatedSize = 0;
        std::uint64_t compressedSize = 0;
        if (!service->resolveSchema(uri, data, inflatedSize, compressedSize)) return std::nullopt;
        std::string text(inflatedSize, '\0');
        uLongf length = inflatedSize;
        uncompress(reinterpret_cast<Bytef*>(text.data()), &length, data, compressedSize);
        return text;
      },
      start);
}

std::string readFile(const std::filesystem::path& file) {
  std::ostringstream content;
  content << std::ifstream(file).rdbuf();
  return content.str();
}

// The namespace and the version attribute name the same header version, so they are changed
// together; RefuseWhatTheFormDoesNotHold shows that a delivery with only the attribute changed is
// refused.
std::string withHeader12(std::string xml) {
  xml = util::replaceAllText(xml, namensraum::kUmschlag11, namensraum::kUmschlag12);
  return util::replaceAllText(xml, "<TransferHeader version=\"11\">", "<TransferHeader version=\"12\">");
}

// The delivery with each payload as the payload writer writes it.
std::string writeBack(const std::string& xml, const IMetaDatenartVZApp& meta) {
  // The closing bracket is needed, or the search would also stop at Nutzdatenblock and
  // NutzdatenHeader.
  const std::string begin = "<Nutzdaten>";
  const std::string end = "</Nutzdaten>";
  const auto& reader = *boost::any_cast<const IXMLReader*>(meta.getWert(KEY_XMLReader));
  const auto& writer = *boost::any_cast<const IXMLWriter*>(meta.getWert(KEY_XMLWriter));
  std::string result;
  std::size_t position = 0;
  for (std::size_t found; (found = xml.find(begin, position)) != std::string::npos;) {
    const std::size_t behind = xml.find(end, found) + end.size();
    ovr2::OVRDaten block;
    EXPECT_EQ(ovr2::readXml(nullptr, xml.substr(found, behind - found), 1, reader, block, false), 0);
    // Copies what stands between the last block and this one, then the payload as rewritten. The
    // tags are added here because the writer gives only what belongs between them.
    result += xml.substr(position, found - position) + begin + writer.write(block, {}, nullptr, {}) + end;
    position = behind;
  }
  return result + xml.substr(position);
}

// Each example must pass three times: as it is, with its payloads read and written back, and with
// header 12. The middle round shows that the payload writer keeps to the order and form that the
// schemas demand.
TEST(Schemas, AcceptEveryExampleWithoutErrors) {
  int count = 0;
  for (const auto& entry : std::filesystem::directory_iterator(ZOLT_EXAMPLES_FOLDER)) {
    const std::string name = entry.path().stem();
    // The test promises something only for examples without errors, so those ending in -fehler are
    // passed over.
    if (name.ends_with("-fehler")) continue;
    SCOPED_TRACE(name);
    const std::string datenartName = util::textBefore(name, "-");
    const std::string xml = readFile(entry.path());
    SchemaValidator schemas = schemasOf(datenartName, 11);
    // Checked first, as an error in the schemas themselves would make the results below
    // meaningless.
    EXPECT_EQ(schemas.schemaErrors(), std::vector<std::string>());
    EXPECT_EQ(schemas.validate(xml), std::vector<std::string>());
    const IMetaDatenartVZApp& meta = datenart(datenartName).validator()->getMeta();
    EXPECT_EQ(schemas.validate(writeBack(xml, meta)), std::vector<std::string>());
    EXPECT_EQ(schemasOf(datenartName, 12).validate(withHeader12(xml)), std::vector<std::string>());
    ++count;
  }
  // An empty folder, or one with nothing but -fehler files, must not pass.
  EXPECT_GT(count, 0);
}

TEST(Schemas, HaveExamplesOfTheNewestVersionOfEachDatenart) {
  std::map<std::string, int> newest;
  for (const Datenart& datenart : datenarten()) {
    // A new name starts at 0. Versions are compared as numbers, because as text 9 would come after
    // 20.
    int& version = newest[datenart.datenArt()];
    version = std::max(version, std::stoi(datenart.version()));
  }
  for (const auto& [name, version] : newest) {
    for (const char* const kind : {".xml", "-fehler.xml"}) {
      const std::string file = name + "_" + std::to_string(version) + kind;
      EXPECT_TRUE(std::filesystem::exists(std::filesystem::path(ZOLT_EXAMPLES_FOLDER) / file))
          << "examples/" << file << " is missing: add it, or rename that of the last version and change it "
          << "(datenarten/README.md)";
    }
  }
}

TEST(Schemas, RefuseWhatTheFormDoesNotHold) {
  // Each case changes one thing in an example that the test above accepts, so a refusal comes from
  // that change. A header of version 12 is refused too, because the schemas loaded below are those
  // for 11.
  const struct {
    const char* text;
    const char* replacement;
  } cases[] = {
      {"<Titel>Dr.</Titel>", "<Ort>Marburg</Ort>"},    // misplaced
      {"<Anrede>Frau</Anrede>", "<Name>Lang</Name>"},  // too early
      {"<Ort>Marburg</Ort>", "<Ort>Marburg an der schönen Lahn</Ort>"},
      {"<Anrede>Frau</Anrede>", "<Anrede>Fräulein</Anrede>"},
      {"<Hausnummer>12</Hausnummer>", "<Hausnummer>12a</Hausnummer>"},
      {"<Geburtsdatum>23.07.1985</Geburtsdatum>", "<Geburtsdatum>1985-07-23</Geburtsdatum>"},
      {" version=\"20\"", ""},
      {" version=\"20\"", " version=\"21\""},
      {"<NutzdatenHeader version=\"11\">", "<NutzdatenHeader version=\"21\">"},
      {"aenderungadresse/v20", "aenderungadresse/v21"},
      {"<TransferHeader version=\"11\">", "<TransferHeader version=\"12\">"},
      {"<Empfaenger id=\"F\">2645</Empfaenger>", ""},
  };
  const std::string xml = readFile(std::filesystem::path(ZOLT_EXAMPLES_FOLDER) / "AenderungAdresse_20.xml");
  SchemaValidator schemas = schemasOf("AenderungAdresse_20", 11);
  for (const auto& [text, replacement] : cases) {
    const std::string changed = util::replaceAllText(xml, text, replacement);
    // If the example no longer held the text, nothing would change and the case would test
    // nothing.
    ASSERT_NE(changed, xml) << text;
    EXPECT_FALSE(schemas.validate(changed).empty()) << replacement;
  }
}

// --- The writer, with a form that has something of everything

constexpr EnumerationWert kWerte[] = {{"rot"}, {"A & \"B\" <C>"}};

// A -1 in formatLaenge sets no lower limit, and a group with no number occurs at most once. For
// Anlage the 0 means no limit: three in a row are accepted below. Anhaenge stands in this table
// like any other group, but in a delivery it follows the root element instead of lying inside it.
constexpr rulebook::Zeile kAufbau[] = {
    {"/Antrag"},
    {"Text", StringFormatRecord{.formatLaenge = {2, 5}}},
    {"Brief", StringFormatRecord{.formatLaenge = {-1, 3}, .zeilenumbruchErlaubt = true}},
    {"Ganzzahl", ZahlFormatRecord{.vorkommastellen = 4}},
    {"Betrag", ZahlFormatRecord{.vorzeichenErlaubt = true, .nachkommastellen = 2, .geldbetrag = true}},
    {"BisZwei", ZahlFormatRecord{.nachkommastellenBis = 2}},
    {"Beliebig", ZahlFormatRecord{.nachkommastellen = -1, .formatLaenge = {-1, 6}}},
    {"Datum", DatumFormatRecord{.datumsformat = "d.MM.yyyy"}},
    {"Zeitraum", DatumBereichFormatRecord{.datumsformat = "dd.MM.yyyy"}},
    {"Ja", JaFormatRecord{.wertWahr = "1"}},
    {"JaNein", JaNeinFormatRecord{.wertWahr = "true", .wertFalsch = "false"}},
    {"IdNr", VordefiniertFormatRecord{.typ = feldtyp::IDNr, .feldLaenge = {11, 11}}},
    {"Farbe", EnumerationFormatRecord{.werte = kWerte}},
    {"Vorschlag", OffeneEnumerationFormatRecord{.werte = kWerte, .maxLaenge = 12}},
    {"Intern", StringFormatRecord{}, {.nurIntern = true}},
    {"/Antrag/Zeilen", 99999},
    {"/Antrag/Zeilen/Zeile", 99999},
    {"Name", StringFormatRecord{}, {.pflicht = true}},
    {"Wert", StringFormatRecord{}},
    {"/Anlage", 0},
    {"Nummer", StringFormatRecord{}},
    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Anhang", 2},
    {"Dateityp", StringFormatRecord{}, {.pflicht = true}},
    {"Dateiinhalt", StringFormatRecord{.ohneFormalpruefung = true}},
};
// Line breaks lie below 0x20 and so outside this range; Brief, with zeilenumbruchErlaubt, still
// accepts them.
constexpr CodePointRange kZeichen[] = {{0x20, 0xFF}};
// These values must agree with the fixture: it writes Antragsdaten as root element, urn:antrag as
// namespace and 1 as version, and asks for a start schema whose name holds Antrag and 1.
const rulebook::Datenartversion kVersion{.descriptor = {.datenart = "Antrag",
                                                        .appVersion = "1",
                                                        .version = "1.0",
                                                        .rootElementName = "Antragsdaten",
                                                        .dvlNamespace = "urn:antrag",
                                                        .anhaengeVersion = "3",
                                                        .anhaengeNamespace = namensraum::kAnhaenge3},
                                         .aufbau = kAufbau,
                                         .zeichen = kZeichen,
                                         .regeln = nullptr};

// Writes the schemas for kVersion and loads them into a validator, anew for each test. validate
// wraps a payload in a delivery with a fixed, valid header, so that what it reports comes from the
// payload. antrag supplies the root element, and its content must already be escaped.
class SchemaWriterTest : public testing::Test {
 protected:
  // The errors of a delivery with one payload.
  std::vector<std::string> validate(const std::string& nutzdaten) {
    return schemas_.validate(
        std::string("<Ostral xmlns=\"") + namensraum::kUmschlag11 +
        "\"><TransferHeader version=\"11\"><Verfahren>OstralNachricht</Verfahren><DatenArt>Antrag</DatenArt>"
        "<HerstellerID>1</HerstellerID></TransferHeader><DatenTeil><Nutzdatenblock>"
        "<NutzdatenHeader version=\"11\"><NutzdatenTicket>1</NutzdatenTicket>"
        "<Empfaenger id=\"F\">1</Empfaenger></NutzdatenHeader><Nutzdaten>" +
        nutzdaten + "</Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>");
  }
  static std::string antrag(const std::string& content) {
    return "<Antragsdaten xmlns=\"urn:antrag\" version=\"1\">" + content + "</Antragsdaten>";
  }

  // Must stand before schemas_, whose initializer writes the schemas from it.
  const rulebook::Meta meta_{kVersion};
  SchemaValidator schemas_{
      [files = writeSchemas(meta_)](const std::string& uri) -> std::optional<std::string> {
        // The written files are named without the scheme, so it is cut off the URI before the
        // search.
        const auto found = std::ranges::find(files, util::textAfter(uri, "zolt://"), &File::name);
        return found == files.end() ? std::nullopt : std::optional(found->content);
      },
      "zolt://th11/ostral11_Antrag_1_extern.xsd"};
};

TEST_F(SchemaWriterTest, KnowsGroupsAndTheirOrder) {
  EXPECT_EQ(schemas_.schemaErrors(), std::vector<std::string>());
  const std::string zeile = "<Zeile><Name>a</Name><Wert>b</Wert></Zeile>";
  const std::string anlage = "<Anlage><Nummer>1</Nummer></Anlage>";
  const auto anhaenge = [](const std::string& content) {
    return std::string("<Anhaenge version=\"3\" xmlns=\"") + namensraum::kAnhaenge3 + "\">" + content +
           "</Anhaenge>";
  };
  const auto anhangWith = [](const std::string& inhalt) {
    return "<Anhang><Dateityp>pdf</Dateityp><Dateiinhalt>" + inhalt + "</Dateiinhalt></Anhang>";
  };
  // An empty Dateiinhalt is valid, as base64 of no bytes; this keeps the cases about number and
  // order short.
  const std::string anhang = anhangWith("");
  // Two Anhang are allowed and a third is refused. A second Antrag fails because its group has no
  // number, and Intern because nurIntern keeps it out of the schema. Dateiinhalt may hold line
  // breaks and spaces among the base64 characters, but the characters themselves must come in
  // fours: JVBERi0 has seven, and only with a padding sign would it have eight.
  const struct {
    std::string nutzdaten;
    bool accepted;
  } cases[] = {
      {antrag(""), true},
      {antrag("<Antrag><Zeilen>" + zeile + zeile + "</Zeilen></Antrag>" + anlage + anlage + anlage), true},
      {antrag("<Antrag><Zeilen><Zeile><Wert>b</Wert></Zeile></Zeilen></Antrag>"), false},  // no Name
      {antrag("<Antrag><Text>abc</Text><Zeilen>" + zeile + "</Zeilen></Antrag>"), true},
      {antrag("<Antrag><Zeilen>" + zeile + "</Zeilen><Text>abc</Text></Antrag>"), false},
      {antrag("<Antrag/><Antrag/>"), false},
      {antrag("<Antrag><Intern>x</Intern></Antrag>"), false},
      {antrag("") + anhaenge(anhang + anhang), true},
      {antrag("") + anhaenge(anhang + anhang + anhang), false},
      {antrag("") + anhaenge("<Anhang><Dateiinhalt>QQ==</Dateiinhalt></Anhang>"), false},
      {antrag("") + anhaenge(anhangWith("\r\n  JVBE\r\n  Ri0=\n")), true},
      {antrag("") + anhaenge(anhangWith("JVBERi0")), false},
      {antrag("") + anhaenge(anhangWith("Hallo, Welt!")), false},
      {antrag("") + anhaenge(anhang) + "<Pdf>QQ==</Pdf>", true},
      {anhaenge(anhang), false},
      {util::replaceAllText(antrag(""), "version=\"1\"", "version=\"2\""), false},
      {antrag("") + util::replaceAllText(anhaenge(anhang), "version=\"3\"", "version=\"2\""), false},
  };
  for (const auto& [nutzdaten, accepted] : cases) {
    const auto errors = validate(nutzdaten);
    EXPECT_EQ(errors.empty(), accepted) << nutzdaten << PrintToString(errors);
  }
}

// A schema that refused more than the formal check would keep valid messages from being sent.
TEST_F(SchemaWriterTest, RefusesOnlyValuesThatTheFormalCheckRefuses) {
  // Text counts characters, not bytes: äöüßx has five and takes nine bytes in UTF-8. Brief allows
  // three, but a line break counts as one there and is two characters long, so the schema must let
  // six through; the refused value has seven and fails both checks. Beliebig limits the whole
  // length to six: 1.5555 fits, 1.55555 does not. Vorschlag takes words outside kWerte up to 12
  // characters, and dunkelgrünlich has 14.
  const struct {
    const char* feld;
    std::vector<std::string> accepted;
    std::vector<std::string> refused;
  } cases[] = {
      {"Text", {"ab", "äöüßx"}, {"", "a", "äöüßxy"}},
      {"Brief", {"a\r\nb", "\r\n\r\n\r\n"}, {"1234567"}},
      {"Ganzzahl", {"1", "1234"}, {"12345", "-1", "1.5", "x"}},
      {"Betrag", {"1.50", "-123456.78"}, {"1", "1.5", "1.555", "1,50", "+1.50"}},
      {"BisZwei", {"1", "1.5", "1.55"}, {"1.", "1.555"}},
      {"Beliebig", {"1", "1.5555"}, {"1.", "1.55555"}},
      {"Datum", {"1.02.2023", "01.02.2023"}, {"1.2.2023", "01.02.23"}},
      {"Zeitraum", {"01.01.2023-31.12.2023"}, {"01.01.2023", "01.01.2023 - 31.12.2023"}},
      {"Ja", {"1"}, {"0", "true"}},
      {"JaNein", {"true", "false"}, {"1", ""}},
      {"IdNr", {"86095742719"}, {"8609574271"}},
      {"Farbe", {"rot", "A & \"B\" <C>"}, {"blau"}},
      {"Vorschlag", {"rot", "blau"}, {"dunkelgrünlich"}},
  };
  for (const auto& [feld, accepted, refused] : cases) {
    const auto errorsOf = [&, name = std::string(feld)](const std::string& wert) {
      // The & is replaced first, or the & in the other replacements would be escaped again. A bare
      // \r would be lost, since an XML parser turns \r\n into \n; as a character reference it
      // survives.
      const std::string escaped = util::replaceAllText(
          util::replaceAllText(util::replaceAllText(wert, "&", "&amp;"), "<", "&lt;"), "\r", "&#13;");
      return validate(antrag("<Antrag><" + name + ">" + escaped + "</" + name + "></Antrag>"));
    };
    const auto* const meta = boost::any_cast<const IMetaFeld*>(
        meta_.getWertParams(KEY_MetaFeld, {"/Antrag/" + std::string(feld)}));
    for (const std::string& wert : accepted) {
      const auto errors = errorsOf(wert);
      EXPECT_TRUE(errors.empty()) << feld << " " << wert << PrintToString(errors);
      EXPECT_NO_THROW(meta->getWertParams(KEY_Validierung, {wert})) << feld << " " << wert;
    }
    // Both sides must refuse the value: one that only the schema refuses is just what this test
    // guards against.
    for (const std::string& wert : refused) {
      EXPECT_FALSE(errorsOf(wert).empty()) << feld << " " << wert;
      EXPECT_THROW(meta->getWertParams(KEY_Validierung, {wert}), std::runtime_error) << feld << " " << wert;
    }
  }
}

}  // namespace
}  // namespace zolt::ostralnachricht
