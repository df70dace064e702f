/*
 * Checks MetaEntity, a store of boost::any values under a fixed set of keys, and the question for
 * a single annotation by its name. A declared key without a value answers with an empty any, while
 * an undeclared key or a wrong parameter throws an error whose text is compared in full.
 */
#include "rules/model/meta_entity.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

using Parameter = std::vector<boost::any>;

const MetaEntity::Keys kKeys = {"Annotation", "Name"};

// Gives the message of a std::runtime_error, or an empty text if the call went through, so a
// missing error shows up as a difference.
template <class Call>
std::string errorOf(Call call) {
  try {
    call();
  } catch (const std::runtime_error& e) {
    return e.what();
  }
  return "";
}

// Setting a key again replaces the value together with its type, here a string by an int. Keys are
// case-sensitive: "name" is unknown to reading and writing alike.
TEST(MetaEntity, KnowsOnlyItsDeclaredKeys) {
  MetaEntity entity(kKeys);
  EXPECT_TRUE(entity.getWert("Name").empty());
  entity.setWert("Name", std::string("Ort"));
  entity.setWert("Name", 7);
  EXPECT_EQ(boost::any_cast<int>(entity.getWert("Name")), 7);

  const std::string error = "Unbekannter Schluessel 'name' beim Zugriff auf die Metadatenschnittstelle.";
  EXPECT_EQ(errorOf([&] { entity.getWert("name"); }), error);
  EXPECT_EQ(errorOf([&] { entity.setWert("name", 1); }), error);
}

// Of two annotations with the same name the later one counts, so "Land" gives "AT". An annotation
// without text answers with an empty string, which differs from the empty any for a name that does
// not occur or before annotations are set.
TEST(MetaEntity, AnswersOneAnnotationByItsName) {
  const AnnotationRecord records[] = {{"Land", "DE"}, {"Land", "AT"}, {"Leer", {}}};
  MetaEntity entity(kKeys);
  EXPECT_TRUE(entity.getAnnotationWert("Annotation", {std::string("Land")}).empty());
  entity.setWert("Annotation", readAnnotations(records));

  const auto annotation = [&](const std::string& name) {
    return entity.getAnnotationWert("Annotation", {name});
  };
  EXPECT_EQ(boost::any_cast<std::string>(annotation("Land")), "AT");
  EXPECT_EQ(boost::any_cast<std::string>(annotation("Leer")), "");
  EXPECT_TRUE(annotation("Ort").empty());

  const std::string count = "Anzahl der zusaetzlich zum Schluessel uebergebenen Parameter muss 1 sein";
  const std::string type = "Falscher Datentyp fuer Parameter (erwartet: std::string als Annotation key).";
  const std::pair<Parameter, std::string> wrong[] = {
      {{}, count}, {{std::string("Land"), std::string("Ort")}, count}, {{7}, type}};
  for (const auto& c : wrong)
    EXPECT_EQ(errorOf([&] { entity.getAnnotationWert("Annotation", c.first); }), c.second);
}

}  // namespace
}  // namespace ostralrules_54_0
