/*
 * Checks MetaFeld, the description of one field: its place, its format, its messages, its
 * Kennzahlen, and how it checks and converts values. Fields come either from the shared sample
 * model or from OneField, which builds a model around a single record. Attributes are read as
 * boost::any, by getWert() without a parameter and by getWertParams() with exactly one. A value
 * that does not fit the format leads to an exception.
 */
#include "rules/model/meta_feld.h"

#include <gtest/gtest.h>

#include "rules/base/exceptions.h"
#include "rules/base/meta_keys.h"
#include "rules/formats/display_settings.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

using Parameter = std::vector<boost::any>;

// The result of the lookup is dereferenced unchecked, so the name has to exist in the sample
// tables.
const MetaFeld& feld(std::string_view uniqueName) {
  return *sample::datenart().findFeldByUniqueName(uniqueName);
}

// A wrong T makes the cast throw, so the stored type is checked along with the value.
template <class T>
T wert(const IMetaEntity& entity, std::string_view key) {
  return boost::any_cast<T>(entity.getWert(key));
}

// The field "/Gruppe/Feld" in a Datenart of its own.
class OneField {
 public:
  // The record is handed over as a table with one row. Tests pass temporaries to both
  // constructors, so the model must not need the record or the format after it has been built.
  explicit OneField(const FieldRecord& record)
      : model_(sample::makeDatenart(sample::kDatenart, kGruppe, {&record, 1})) {}
  explicit OneField(const FormatRecord& format)
      : OneField(FieldRecord{.uniqueName = "Feld", .path = "/Gruppe/Feld", .format = &format}) {}
  // Fields are numbered from 0, and there is just this one.
  const MetaFeld& operator*() const { return *model_->findFeldByNumber(0); }
  const MetaFeld* operator->() const { return &**this; }

 private:
  static constexpr ContainerRecord kGruppe[] = {{.path = "/Gruppe"}};
  std::unique_ptr<const MetaDatenartVZApp> model_;
};

TEST(MetaFeld, AnswersItsPlaceAndFlags) {
  const MetaFeld& mieter = feld("Mieter");
  EXPECT_EQ(wert<std::string>(mieter, KEY_PfadName), "/Gebaeude/Einheit/Mieter");
  EXPECT_EQ(wert<std::string>(feld("Name_1"), KEY_Name), "Name");
  // One limit for each of the two groups and a last one for the field itself, which may occur
  // three times.
  EXPECT_EQ(wert<IndexVector>(mieter, KEY_MaxIndices), (IndexVector{99999, 20, 3}));
  EXPECT_EQ(wert<std::int32_t>(mieter, KEY_Validierung), 10);
  EXPECT_EQ(wert<char>(mieter, KEY_DezimalTrenner), '.');
  EXPECT_TRUE(wert<bool>(feld("Lage"), KEY_IndexField));
  EXPECT_TRUE(mieter.getWert(KEY_InterneNr).empty());
  // An undeclared key throws, unlike a declared one without a value in the line above.
  EXPECT_THROW(mieter.getWert("Datenart"), SchluesselNichtDefiniertException);
}

TEST(MetaFeld, AnswersForItsFormat) {
  EXPECT_EQ(wert<std::string>(feld("Lage"), KEY_SValue), "EG");
  const auto spalten = wert<std::map<std::string, std::map<std::string, std::string>>>(
      feld("Lage"), KEY_EnumerationCategoryValues);
  EXPECT_EQ(spalten.at("KG").at("Stockwerk"), "-1");
  EXPECT_FALSE(feld("Miete").getWert(KEY_EnumerationCategoryValues).empty());

  // Lengths count characters and not bytes: "ü" takes two bytes in UTF-8 but gives the minimum 1.
  // "nein" gives the maximum 4.
  const EnumerationWert werte[] = {{"ja"}, {"ü"}, {"nein"}};
  const OneField enumeration(EnumerationFormatRecord{.werte = werte});
  EXPECT_EQ(wert<std::int32_t>(*enumeration, KEY_MinLaenge), 1);
  EXPECT_EQ(wert<std::int32_t>(*enumeration, KEY_MaxLaenge), 4);
  EXPECT_FALSE(wert<std::string>(*enumeration, KEY_Fehlertext).empty());

  // Where both are given, the length of the field counts and not that of the format.
  const OneField text(StringFormatRecord{.formatLaenge = {2, 9}, .feldLaenge = {1, 8}});
  EXPECT_EQ(wert<std::int32_t>(*text, KEY_MinLaenge), 1);
  EXPECT_EQ(wert<std::int32_t>(*text, KEY_MaxLaenge), 8);
}

// The message comes from a catalogue unless the record brings its own. A field that may be left
// out has an empty message.
TEST(MetaFeld, SaysWhatIsMissingOnlyWhereItMustBeGiven) {
  const std::string catalogue = feld("Steuernummer").requiredMessage();
  EXPECT_FALSE(catalogue.empty());
  EXPECT_EQ(wert<std::string>(feld("Steuernummer"), KEY_CustomErrorMessageForRequired), catalogue);
  EXPECT_EQ(feld("Miete").requiredMessage(), "");
  // A key field may be left out once only: the message exists, but the attribute is for mandatory fields.
  EXPECT_EQ(feld("Lage").requiredMessage(), catalogue);
  EXPECT_TRUE(feld("Lage").getWert(KEY_CustomErrorMessageForRequired).empty());

  const OneField own(FieldRecord{.uniqueName = "Feld",
                                 .path = "/Gruppe/Feld",
                                 .explicitlyMandatory = true,
                                 .customErrorMessageForRequired = "Fehlt!"});
  EXPECT_EQ(own->requiredMessage(), "Fehlt!");
}

// The text of the key field picks the Kennzahl: "KG" gives 30 and "OG1" gives 32, whatever the
// occurrence. The indices still have to be possible: 21 exceeds the 20 units, 0 is no occurrence,
// and two indices are too few for this field. In all these cases the result is empty and nothing
// is thrown.
TEST(MetaFeld, FindsTheKennzahlOfAnOccurrence) {
  const struct {
    IndexVector indices;
    const char* indexWert;
    const char* kennzahl;
  } cases[] = {
      {{1, 1, 1}, "KG", "30"}, {{7, 5, 1}, "OG1", "32"},  // the key field selects, whatever the numbers
      {{1, 1, 1}, "DG", ""},                              // no value of the key field
      {{1, 1, 1}, "", ""},     {{1, 21, 1}, "KG", ""},   {{0, 1, 1}, "KG", ""}, {{1, 1}, "KG", ""},
  };
  for (const auto& c : cases)
    EXPECT_EQ(feld("Miete").getKz(c.indices, c.indexWert), c.kennzahl) << c.indexWert;
  // getSbKz() answers with a pair whose first part is the "39" in front of the Kennzahl.
  EXPECT_EQ(feld("Miete").getSbKz({1, 1, 1}, "EG").first, "39");
  EXPECT_EQ(feld("Anschaffung").getKz({1, 1}, ""), "");
}

// /A occurs once, so the single index in each record refers to /A/B: {1, 3, 1} selects the record
// with {2 + 1}, that is 3, and gives "32". A field without repetition needs no index in its
// record. If it has no key field either, a key text finds nothing.
TEST(MetaFeld, FindsTheKennzahlByTheRepeatingLevelsOnly) {
  const ContainerRecord gruppen[] = {{.path = "/A"}, {.path = "/A/B", .maxOccurs = 5}};
  const SbKzRecord fuenf[] = {{"39", "30", {1}}, {"39", "31", {2}}, {"39", "32", {3}}};
  const SbKzRecord eine[] = {{"86", "500"}};
  const FieldRecord felder[] = {{.uniqueName = "X", .path = "/A/B/X", .sbKz = fuenf},
                                {.uniqueName = "Y", .path = "/A/Y", .sbKz = eine}};
  const auto model = sample::makeDatenart(sample::kDatenart, gruppen, felder);
  EXPECT_EQ(model->findFeldByNumber(0)->getKz({1, 3, 1}, ""), "32");
  EXPECT_EQ(model->findFeldByNumber(1)->getKz({1, 1}, ""), "500");
  EXPECT_EQ(model->findFeldByNumber(1)->getKz({1, 1}, "A"), "");
}

// The type of the answer varies: a checked value gives the bool true, one that could not be
// checked gives ValidType::ungeprueft. An invalid value throws with the value and the path of the
// field, so false does not have to be expected here.
TEST(MetaFeld, ChecksASingleValue) {
  const auto check = [](const char* uniqueName, const char* value) {
    return feld(uniqueName).getWertParams(KEY_Validierung, {std::string(value)});
  };
  EXPECT_TRUE(boost::any_cast<bool>(check("Miete", "-12.50")));
  // Nobody there who knows the tax offices.
  EXPECT_EQ(boost::any_cast<ValidType>(check("Steuernummer", "x")), ValidType::ungeprueft);
  try {
    check("Miete", "12");
    FAIL();
  } catch (const std::runtime_error& e) {
    EXPECT_STREQ(e.what(), "Der Wert '12' ist fuer das Feld '/Gebaeude/Einheit/Miete' nicht gueltig.");
  }
  EXPECT_THROW(feld("Miete").getWertParams(KEY_Validierung, {}), std::runtime_error);
}

// Lengths follow the displayed words: "Ja" and "Nein" give 2 and 4, while without display settings
// the stored "1" and "0" give 1. A text field keeps its 45 whatever the settings say. The
// parameter must be a single DarstellungsInformation.
TEST(MetaFeld, AnswersLengthsAsDisplayed) {
  DarstellungsInformation anzeige;
  anzeige.setWert(KEY_WertWahr, "Ja");
  anzeige.setWert(KEY_WertFalsch, "Nein");
  const auto length = [](const MetaFeld& f, std::string_view key, const DarstellungsInformation& d) {
    return boost::any_cast<std::int32_t>(f.getWertParams(key, {d}));
  };
  const OneField jaNein(JaNeinFormatRecord{.wertWahr = "1", .wertFalsch = "0"});
  EXPECT_EQ(length(*jaNein, KEY_MinLaenge, anzeige), 2);
  EXPECT_EQ(length(*jaNein, KEY_MaxLaenge, anzeige), 4);
  EXPECT_EQ(length(*jaNein, KEY_MaxLaenge, {}), 1);
  EXPECT_EQ(length(feld("Anschaffung"), KEY_MaxLaenge, {}), 10);
  EXPECT_EQ(length(feld("Mietzeit"), KEY_MaxLaenge, {}), 21);
  EXPECT_EQ(length(feld("Name_0"), KEY_MaxLaenge, anzeige), 45);

  EXPECT_THROW(feld("Anschaffung").getWertParams(KEY_MaxLaenge, {7}), std::runtime_error);
  EXPECT_THROW(feld("Name_0").getWertParams(KEY_MaxLaenge, {7, 7}), std::runtime_error);
}

// The third argument is the direction: true turns the stored form into the displayed one, false
// turns it back. The input must have the form of its side, so "12,50" is refused as a stored value
// and "12.50" as a displayed one. Without settings a valid value stays as it is.
TEST(MetaFeld, ConvertsOnlyValidValues) {
  DarstellungsInformation komma;
  komma.setWert(KEY_DezimalTrenner, ",");
  const MetaFeld& miete = feld("Miete");
  EXPECT_EQ(miete.convert("12.50", &komma, true, nullptr), "12,50");
  EXPECT_EQ(miete.convert("12,50", &komma, false, nullptr), "12.50");
  EXPECT_EQ(miete.convert("12.50", nullptr, true, nullptr), "12.50");
  EXPECT_THROW(miete.convert("12,50", &komma, true, nullptr), FormalUngueltigException);
  EXPECT_THROW(miete.convert("12.50", &komma, false, nullptr), FormalUngueltigException);
  EXPECT_EQ(feld("Mitteilung").convert(" \n", nullptr, true, nullptr), " \n");

  // What the format says counts, also when it has no words for it.
  const OneField wortlos(StringFormatRecord{.muster = "a+", .fehlertext = "$Feld.Wert$"});
  try {
    wortlos->convert("", nullptr, true, nullptr);
    FAIL();
  } catch (const FormalUngueltigException& e) {
    EXPECT_STREQ(e.what(), "Der Wert '' ist mit der gegebenen Darstellungsinformation formal ungueltig: ");
  }

  // Without a format there is nothing to check or to convert.
  const OneField ohneFormat(FieldRecord{.uniqueName = "Feld", .path = "/Gruppe/Feld"});
  EXPECT_EQ(ohneFormat->convert("x", nullptr, true, nullptr), "x");
}

}  // namespace
}  // namespace ostralrules_54_0
