/*
 * Runs complete validators, from payload XML to the reported findings. Three Datenartversion
 * objects combine a descriptor, an outline and a function that writes the rules, and
 * ZOLT_VALIDATOR turns them into validator classes. Rules are bound when a run first needs them,
 * so a faulty book shows in checkAll() and not when the validator is constructed. The tests cover
 * the order of rules and findings, the choice by Regelart, formal errors, logging and a second
 * attempt after a failed build.
 */
#include "rules/rulebook/validator.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/rules/rulebook/pruefung.h"
#include "tests/rules/rulebook/vereinsmeldung.h"

namespace ostralrules_54_0::rulebook {
namespace {

// Sections are written here in another order than the form has, and Name_fehlt occurs in two of
// them. The order and the suffixes that the tests expect thus come from binding, not from this
// function.
void regeln(Regelwerk& w) {
  w.abschnitt("/Abteilung/Kurs");
  w.hinweis("Wenige_Plaetze", "K2")
      .wenn(gefuellt("Plaetze") && zahl("Plaetze") < 6)
      .melde("Plaetze", "wenige");
  // The placeholders give the occurrence numbers of Abteilung and Kurs: for
  // /Abteilung[2]/Kurs[2]/Name the text is "2.2".
  w.fehler("Name_fehlt", "K1").wenn(vorhanden(".") && leer("Name")).melde("Name", "$#0$.$#1$");

  w.abschnitt("/Abteilung");
  w.fehler("Ohne_Kurs", "A1").wenn(fehlt(alle("Kurs"))).melde("Sparte", "");
  w.fehler("Zu_viele", "A2")
      .dokument()
      .wenn(einesVorhanden(alle("/Abteilung")) && anzahl(alle("Sparte")) > 2)
      .melde("Sparte", "");

  // A text that is no number ends the rule, not the run.
  w.abschnitt("/Verein");
  w.fehler("Name_als_Zahl", "V1").wenn(zahl("Name") > 1).melde("Name", "");
  w.fehler("Name_fehlt", "V2").wenn(leer("Name")).melde("Name", "");
}

int mistakes = 0;  // how often the rules of the other validator still refuse to be bound

void misspelt(Regelwerk& w) {
  w.abschnitt("/Verein");
  // The counter goes down on each call. Set to 1, it makes the first call write the unknown Nahme
  // and the next one the valid Name.
  w.fehler("Regel", "1").wenn(leer(mistakes-- > 0 ? "Nahme" : "Name")).melde("Name", "");
}

constexpr AnnotationRecord kErsatznamen[] = {{"_Cpp_point_colon_instead_substitute", "ja"}};
constexpr DatenartDescriptor withSubstitutes() {
  DatenartDescriptor descriptor = kVereinsmeldung;
  descriptor.annotations = kErsatznamen;
  return descriptor;
}
constexpr Zeile ersatzaufbau[] = {{"/Verein"}, {"Kontakt__ptMail", kText}};
void ersatzregeln(Regelwerk& w) {
  w.abschnitt("/Verein");
  w.fehler("Regel", "1").wenn(gefuellt("Kontakt__ptMail")).melde("Kontakt__ptMail", "");
}

constexpr Datenartversion kVersion{kVereinsmeldung, kVereinsaufbau, {}, regeln};
constexpr Datenartversion kFehlerhaft{kVereinsmeldung, kVereinsaufbau, {}, misspelt};
constexpr Datenartversion kErsatz{withSubstitutes(), ersatzaufbau, {}, ersatzregeln};

}  // namespace
}  // namespace ostralrules_54_0::rulebook

namespace {
// Stands outside ostralrules_54_0, so the versions are named in full. The first argument becomes
// part of the namespace and class name, and of the text that checkAll() logs.
ZOLT_VALIDATOR(vereinsmeldung_2, ostralrules_54_0::rulebook::kVersion)
ZOLT_VALIDATOR(vereinsmeldung_3, ostralrules_54_0::rulebook::kFehlerhaft)
ZOLT_VALIDATOR(vereinsmeldung_4, ostralrules_54_0::rulebook::kErsatz)
}  // namespace

namespace ostralrules_54_0::rulebook {
namespace {

const zolt_vereinsmeldung_2::OVValidator_zolt_vereinsmeldung_2 validator;

std::string functions(const std::vector<const BoundRule*>& rules) {
  std::string names;
  for (const BoundRule* const rule : rules) names += rule->funktion() + " ";
  return names;
}

TEST(Meta, KnowsThePlacesByTheNumbersThatRulesCarry) {
  static constexpr Datenartversion version{kVereinsmeldung, kVereinsaufbau, {}, regeln};
  const Meta meta(version);
  for (const Stelle& stelle : meta.datenart().stellen()) {
    const ModelPlace* const place = meta.metaDataValidierung().findPlace(stelle.pfad);
    ASSERT_NE(place, nullptr) << stelle.pfad;
    EXPECT_EQ(place->number, stelle.nummer) << stelle.pfad;
    EXPECT_EQ(place->name, stelle.isFeld() ? stelle.uniqueName : stelle.pfad);
  }
}

// Rules on required fields and unique keys come first, then the rules for the whole message, then
// the parts in the order of the form: /Verein before /Abteilung, although regeln() writes them the
// other way round. The two rules called Name_fehlt are told apart as Name_fehlt_1 and
// Name_fehlt_0.
TEST(Validator, RunsTheRulesInTheOrderOfTheForm) {
  const BoundRules& rules = validator.regeln();
  EXPECT_EQ(functions(rules.vorkommen()),
            "mvk_vk_vkBank_req mvk_vk_vkKonto_vk_grp_Bank_unq mvk_vk_vkPosten_vk_grp_Kostenart_unq "
            "mvk_vk_vkLeiter_req ");
  EXPECT_EQ(functions(rules.dokument().fehler), "mvk_Zu_viele ");
  EXPECT_EQ(functions(rules.teile()[0].regeln.fehler), "mvk_Name_als_Zahl mvk_Name_fehlt_1 ");
  EXPECT_EQ(functions(rules.teile()[1].regeln.fehler), "mvk_Ohne_Kurs mvk_Name_fehlt_0 ");
}

// The finding for the whole message comes first, then the parts, one Abteilung after the other.
// Within the second Abteilung the error K1 precedes the hint K2, although K2 belongs to the
// earlier Kurs.
TEST(Validator, ReportsPartByPartWhatTheRegelartAsksFor) {
  const struct {
    Regelart regelart;
    const char* findings;
  } cases[] = {
      {Regelart::alle,
       "A2 /Abteilung/Sparte\nV1 /Verein/Name\nK2? /Abteilung/Kurs[2]/Plaetze\n"
       "K1 /Abteilung[2]/Kurs[2]/Name\nK2? /Abteilung[2]/Kurs/Plaetze\nA1 /Abteilung[3]/Sparte\n"},
      {Regelart::fehler,
       "A2 /Abteilung/Sparte\nV1 /Verein/Name\nK1 /Abteilung[2]/Kurs[2]/Name\nA1 /Abteilung[3]/Sparte\n"},
      {Regelart::hinweise, "K2? /Abteilung/Kurs[2]/Plaetze\nK2? /Abteilung[2]/Kurs/Plaetze\n"},
      {Regelart::keine, ""}};
  for (const auto& c : cases) EXPECT_EQ(befunde(pruefe(validator, kMeldung, c.regelart)), c.findings);

  const RecordingErgebnis ergebnis = pruefe(validator, kMeldung);
  // V1 reads "SV Nord" as a number. Its finding carries this text in place of the rule's own, and
  // the rules after it still run.
  EXPECT_EQ(ergebnis.findings[1].text.find("Es trat ein Fehler beim Auswerten der Datenprüfung auf: "), 0u);
  EXPECT_EQ(ergebnis.findings[3].text, "2.2");
}

TEST(Validator, ReportsMissingFieldsAndRepeatedKeysAsFormalErrors) {
  // Name is 1 so that V1, which asks for more than 1, stays quiet. The second Konto lacks its
  // Bank, and the first and third share West, which is reported at both.
  const std::string_view xml =
      "<Vereinsmeldung version=\"2\">"
      "<Verein><Name>1</Name><Konto><Bank>West</Bank></Konto><Konto><Betrag>7</Betrag></Konto>"
      "<Konto><Bank>West</Bank></Konto></Verein>"
      "<Abteilung><Kurs><Name>Kinder</Name></Kurs></Abteilung></Vereinsmeldung>";
  EXPECT_EQ(befunde(pruefe(validator, xml, Regelart::fehler)),
            "mandatoryField /Verein/Konto[2]/Bank\nuniqueIndex /Verein/Konto/Bank\n"
            "uniqueIndex /Verein/Konto[3]/Bank\nmandatoryField /Abteilung/Kurs/Leiter\n");
}

TEST(Validator, LogsWhatEndsARunAndThrowsIt) {
  RecordingLogger logger;
  logger.enabled = true;
  RecordingErgebnis ergebnis;
  const Payload payload = lies(validator.getMeta(), kMeldung);
  EXPECT_THROW(
      validator.checkAll(payload.daten, {}, ergebnis, einstellungen(static_cast<Regelart>(-1)), logger),
      std::runtime_error);
  EXPECT_TRUE(logger.contains(
      "error: Unerwarteter Fehler in Validator_zolt_vereinsmeldung_2::checkAll(): Regelart -1 wird nicht "
      "unterstuetzt."));
}

TEST(Validator, TriesAgainWhenItCouldNotBeBuilt) {
  const zolt_vereinsmeldung_3::OVValidator_zolt_vereinsmeldung_3 other;
  const Payload payload = lies(other.getMeta(), kMeldung);
  RecordingErgebnis ergebnis;
  RecordingLogger logger;
  logger.enabled = true;
  // The first run uses up the mistake and throws; the failed build is not kept, so the second run
  // binds the rules anew. It finds nothing because Name is filled.
  mistakes = 1;
  EXPECT_THROW(other.checkAll(payload.daten, {}, ergebnis, einstellungen(), logger), std::logic_error);
  ASSERT_EQ(logger.lines.size(), 1u);
  EXPECT_TRUE(logger.lines[0].starts_with(
      "error: Unerwarteter Fehler in Validator_zolt_vereinsmeldung_3::checkAll(): "));
  EXPECT_EQ(befunde(pruefe(other, kMeldung)), "");
}

// The model writes "__pt" where the payload has a point.
TEST(Validator, ShowsTheNamesOfThePayload) {
  const zolt_vereinsmeldung_4::OVValidator_zolt_vereinsmeldung_4 other;
  // The rule uses the model's name Kontakt__ptMail, while the XML and the finding both have
  // Kontakt.Mail.
  EXPECT_EQ(befunde(pruefe(other,
                           "<Vereinsmeldung version=\"2\"><Verein><Kontakt.Mail>a@b.de</Kontakt.Mail>"
                           "</Verein></Vereinsmeldung>")),
            "1 /Verein/Kontakt.Mail\n");
}

// any_cast needs the exact type, so AppVersion has to be a std::string and Dezimaltrenner a char.
// A known property without a value gives an empty any, while an unknown name throws, and upper and
// lower case matter.
TEST(Validator, AnswersPropertiesWithoutBuildingAnything) {
  const zolt_vereinsmeldung_3::OVValidator_zolt_vereinsmeldung_3 other;
  EXPECT_EQ(boost::any_cast<std::string>(other.getProperty("AppVersion")), "2");
  EXPECT_EQ(boost::any_cast<char>(other.getProperty("Dezimaltrenner")), '.');
  EXPECT_TRUE(other.getProperty("VZ").empty());
  EXPECT_THROW(other.getProperty("appversion"), std::runtime_error);
}

}  // namespace
}  // namespace ostralrules_54_0::rulebook
