/*
 * Checks the model that MetaDatenartVZApp builds from tables of groups, fields and formats.
 * Questions go through getWert() or getWertParams(), which answer with a boost::any that is empty
 * where an attribute has no value. Most tests read the shared sample model; the others copy its
 * tables, change one thing and build a model of their own. The last test shows which tables are
 * refused while the model is built.
 */
#include "rules/model/meta_datenart.h"

#include <gtest/gtest.h>

#include "rules/base/meta_keys.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

using Texte = std::map<std::string, std::string>;

// The cast needs exactly the type T that was stored and throws otherwise, so each use also checks
// the type of the answer.
template <class T>
T wert(const IMetaEntity& entity, std::string_view key) {
  return boost::any_cast<T>(entity.getWert(key));
}

// The name is a std::string because it travels in a boost::any, where a plain literal would arrive
// as const char* and be refused.
template <class T>
T ask(std::string_view key, const std::string& name) {
  return boost::any_cast<T>(sample::datenart().getWertParams(key, {name}));
}

TEST(MetaDatenart, NamesItsVersion) {
  const MetaDatenartVZApp& model = sample::datenart();
  EXPECT_EQ(model.getName(), "zolt_Vermietung_3_54.0.1");
  EXPECT_EQ(wert<std::string>(model, KEY_AppVersion), "3");
  EXPECT_TRUE(model.getWert(KEY_VZ).empty());

  // A model based on the year carries 2024 in its name where the other one carries the application
  // version 3. Each of the two answers the key of its own kind, the other key stays empty.
  DatenartDescriptor jahr = sample::kDatenart;
  jahr.appVersion = {};
  jahr.vzBasiert = true;
  jahr.vz = 2024;
  const auto vzModel = sample::makeDatenart(jahr);
  EXPECT_EQ(vzModel->getName(), "zolt_Vermietung_2024_54.0.1");
  EXPECT_EQ(wert<std::string>(*vzModel, KEY_VZ), "2024");
  EXPECT_TRUE(vzModel->getWert(KEY_AppVersion).empty());
}

// Path and unique name lead to the same object, so pointers can be compared. A name that is not
// found comes back as a null pointer of the expected type and not as an empty answer, on which the
// cast in ask() would throw. The path of a field does not count as that of a group.
TEST(MetaDatenart, FindsFieldsAndGroupsByName) {
  const auto* ort = ask<const IMetaFeld*>(KEY_MetaFeld, "/Beteiligter/Name");
  ASSERT_NE(ort, nullptr);
  EXPECT_EQ(ask<const IMetaFeld*>(KEY_MetaFeld, "Name_1"), ort);
  EXPECT_EQ(ask<const IMetaFeld*>(KEY_MetaFeldUnique, "Name_1"), ort);
  EXPECT_EQ(ask<const IMetaFeld*>(KEY_MetaFeld, ""), nullptr);
  EXPECT_EQ(ask<const IMetaContainer*>(KEY_MetaContainer, "/Gebaeude/Einheit")->getName(), "Einheit");
  EXPECT_EQ(ask<const IMetaContainer*>(KEY_MetaContainer, "/Gebaeude/Name"), nullptr);
  EXPECT_EQ(sample::datenart().findFeldByNumber(13), nullptr);
}

TEST(MetaDatenart, RefusesQuestionsWithoutTheirParameter) {
  // Returns the message of the error, or an empty text if nothing was thrown, which then fails the
  // comparison. Other exception types pass through.
  const auto errorOf = [](auto call) -> std::string {
    try {
      call();
    } catch (const std::runtime_error& e) {
      return e.what();
    }
    return "";
  };
  const MetaDatenartVZApp& model = sample::datenart();
  EXPECT_EQ(errorOf([&] { model.getWert(KEY_MetaFeldUnique); }),
            "Fuer den Schluessel 'KEY_MetaFeldUnique' muss ein Parameter angegeben werden. Dies erfolgt mit "
            "getWertParams().");
  EXPECT_EQ(errorOf([&] { model.getWertParams(KEY_MetaFeld, {}); }), "Anzahl der Parameter muss 1 sein");
  EXPECT_EQ(errorOf([&] { model.getWertParams(KEY_MetaContainer, {7}); }),
            "Falscher Datentyp fuer Parameter (erwartet: std::string als Pfadname).");
}

TEST(MetaDatenart, GroupsAnswerTheirPlaceAndContent) {
  const auto topLevel = wert<std::vector<const IMetaContainer*>>(sample::datenart(), KEY_ContainerListe);
  ASSERT_EQ(topLevel.size(), 3U);
  // The position depends on the order of the groups in the sample tables.
  const IMetaContainer& gebaeude = *topLevel[1];
  EXPECT_EQ(wert<Index>(gebaeude, KEY_MaxIndex), 99999);
  EXPECT_TRUE(gebaeude.getWert(KEY_MaxUSB).empty());
  EXPECT_EQ(wert<std::vector<const IMetaFeld*>>(gebaeude, KEY_FelderListe).size(), 1U);

  const auto unterhalb = wert<std::vector<const IMetaContainer*>>(gebaeude, KEY_ContainerListe);
  ASSERT_EQ(unterhalb.size(), 1U);
  // One limit per level from the outside in: 99999 for the outer group and 20 for the inner one.
  EXPECT_EQ(wert<IndexVector>(*unterhalb[0], KEY_MaxIndices), (IndexVector{99999, 20}));
  const auto* schluessel = wert<const std::vector<const IMetaFeld*>*>(*unterhalb[0], KEY_IndexFields);
  ASSERT_EQ(schluessel->size(), 1U);
  EXPECT_EQ(schluessel->front()->getName(), "Lage");
}

// The answer maps the path of each annotated entity to its text, with the Datenart itself under
// the empty path. An annotation that nobody carries gives an empty answer rather than an empty
// map.
TEST(MetaDatenart, CollectsTheAnnotationsOfAllEntities) {
  const AnnotationRecord eigene[] = {{"Druckfeld", "TITEL"}};
  DatenartDescriptor annotated = sample::kDatenart;
  annotated.annotations = eigene;
  const auto model = sample::makeDatenart(annotated);
  const auto entities = model->getWertParams(KEY_ALL_AnnotatedEntities, {std::string("Druckfeld")});
  EXPECT_EQ(boost::any_cast<Texte>(entities), (Texte{{"", "TITEL"}, {"/Vermieter/Name", "ABSENDER"}}));
  EXPECT_TRUE(model->getWertParams(KEY_ALL_AnnotatedEntities, {std::string("Fremd")}).empty());
}

TEST(MetaDatenart, AUniqueNameOfTwoFieldsMeansTheLastOneWithK7DV) {
  auto felder = sample::kFelder;
  // Now the first and the last holder of "Name_0" differ. findFeldEindeutig() takes the last one
  // with k7dv and the first one without, whereas findFeld() takes the last one in both cases.
  felder.back().uniqueName = "Name_0";
  for (const bool k7dv : {true, false}) {
    DatenartDescriptor datenart = sample::kDatenart;
    datenart.k7dv = k7dv;
    const auto model = sample::makeDatenart(datenart, sample::kGruppen, felder);
    EXPECT_EQ(model->findFeldEindeutig("Name_0")->pfadName(), k7dv ? "/Beteiligter/Name" : "/Vermieter/Name");
    EXPECT_EQ(model->findFeld("Name_0")->pfadName(), "/Beteiligter/Name");
  }
}

// The list of names holds the last step of each path, even if no such field exists. The link
// itself is then a null pointer, and building the model does not fail.
TEST(MetaDatenart, LinksTheFieldsThatNumberAContext) {
  auto gruppen = sample::kGruppen;
  gruppen[0].usbIndexField = "/Vermieter/Fehlt";
  gruppen[3].usbIndexField = "/Beteiligter/Nummer";
  const auto model = sample::makeDatenart(sample::kDatenart, gruppen);
  EXPECT_EQ(model->usbIndexFieldNames(), (std::vector<std::string>{"Fehlt", "Nummer"}));
  const auto usbIndexFeld = [&](const char* path) {
    return wert<const IMetaFeld*>(*model->findContainerByPath(path), KEY_USBIndexFeld);
  };
  EXPECT_EQ(usbIndexFeld("/Beteiligter"), model->findFeld("Nummer"));
  EXPECT_EQ(usbIndexFeld("/Vermieter"), nullptr);
}

// Refused are a group listed before its parent, a field in an unknown group, a field outside any
// group, an enumeration without values, and the repetition level 2 for a field that is just one
// group deep.
TEST(MetaDatenart, RefusesTablesThatDoNotFitTogether) {
  const FormatRecord ohneWerte = EnumerationFormatRecord{};
  const Index tiefereEbene[] = {2};
  const ContainerRecord einzeln[] = {{.path = "/A"}};
  const ContainerRecord verwaist[] = {{.path = "/A/B"}, {.path = "/A"}};
  const FieldRecord felder[] = {
      {.uniqueName = "X", .path = "/B/X"},
      {.uniqueName = "X", .path = "/X"},
      {.uniqueName = "X", .path = "/A/X", .format = &ohneWerte},
      {.uniqueName = "X", .path = "/A/X", .sbKzRepetition1 = tiefereEbene},
  };
  EXPECT_THROW(sample::makeDatenart(sample::kDatenart, verwaist, {}), std::runtime_error);
  // Each field gets a model of its own, so that one fault cannot hide that another is accepted.
  for (const FieldRecord& feld : felder)
    EXPECT_THROW(sample::makeDatenart(sample::kDatenart, einzeln, {&feld, 1}), std::runtime_error)
        << feld.path;
}

}  // namespace
}  // namespace ostralrules_54_0
