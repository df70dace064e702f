/*
 * Checks the two yes/no formats: one accepts a single text for yes, the other one text each for
 * yes and no. The texts come from the format's record unless the DarstellungsInformation names
 * others; check() then expects those, and convert() translates between the stored and the
 * displayed ones.
 */
#include "rules/formats/yes_format.h"

#include <gtest/gtest.h>

#include "rules/base/meta_keys.h"
#include "tests/rules/formats/format_check.h"

namespace ostralrules_54_0 {
namespace {

DarstellungsInformation wie(std::string_view ja, std::string_view nein) {
  DarstellungsInformation information;
  information.setWert(KEY_WertWahr, ja);
  information.setWert(KEY_WertFalsch, nein);
  return information;
}

TEST(FormatDefinitionJa, TakesTheTextForYesOnly) {
  const FormatDefinitionJa format({.wertWahr = "1"});
  // A given text replaces the configured one and does not add to it: once "X" stands for yes, "1"
  // is an error.
  const struct {
    DarstellungsInformation information;
    const char* wert;
    const char* text;  // empty: the value is valid
  } cases[] = {
      {{}, "1", ""},
      {{},
       "X",
       "'$/[]/Test[1]/Feld[1]$': Unzulässiges Zeichen: Es darf nur '1' (für Ja) eingetragen werden."},
      {wie("X", ""), "X", ""},
      {wie("X", ""), "1",
       "'$/[]/Test[1]/Feld[1]$': Unzulässiges Zeichen: Es darf nur 'X' (für Ja) eingetragen werden."},
      {wie("", "null"), "1", ""},  // neither text is given
  };
  for (const auto& c : cases) EXPECT_EQ(check(format, c.wert, c.information).text, c.text);

  EXPECT_EQ(format.convert("1", einstellungen(wie("X", "")), true, nullptr), "X");
  EXPECT_EQ(format.convert("X", einstellungen(wie("X", "")), false, nullptr), "1");
  // Without a display text the stored value stays, and an empty value does not become the text for
  // yes.
  EXPECT_EQ(format.convert("1", einstellungen(wie("", "")), true, nullptr), "1");
  EXPECT_EQ(format.convert("", einstellungen(wie("X", "")), true, nullptr), "");
}

TEST(FormatDefinitionJaNein, TakesTheTextsForYesAndNo) {
  const FormatDefinitionJaNein format({.wertWahr = "true", .wertFalsch = "false"});
  EXPECT_EQ(check(format, "true").errorKey, "");
  EXPECT_EQ(check(format, "false").errorKey, "");
  EXPECT_EQ(check(format, "Ja").errorKey, "feldJaNeinFalsch");
  EXPECT_EQ(check(format, "Ja", wie("Ja", "Nein")).errorKey, "");
  EXPECT_EQ(check(format, "true", wie("Ja", "Nein")).errorKey, "feldJaNeinFalsch");

  const struct {
    const char *stored, *displayed;
  } cases[] = {{"true", "Ja"}, {"false", "Nein"}, {"vielleicht", "vielleicht"}, {"", ""}};
  // Values that match neither text, here "vielleicht" and the empty one, must pass unchanged in
  // both directions.
  for (const auto& c : cases) {
    EXPECT_EQ(format.convert(c.stored, einstellungen(wie("Ja", "Nein")), true, nullptr), c.displayed);
    EXPECT_EQ(format.convert(c.displayed, einstellungen(wie("Ja", "Nein")), false, nullptr), c.stored);
  }

  // Yes sorts before no, and an unknown value ties with no.
  EXPECT_TRUE(format.compareValues("true", "false") < 0);
  EXPECT_TRUE(format.compareValues("false", "true") > 0);
  EXPECT_TRUE(format.compareValues("false", "other") == 0);
  // The limits follow from the two texts: "true" has 4 characters, "false" has 5.
  EXPECT_EQ(boost::any_cast<std::int32_t>(format.getProperty(KEY_MinLaenge)), 4);
  EXPECT_EQ(boost::any_cast<std::int32_t>(format.getProperty(KEY_MaxLaenge)), 5);
}

}  // namespace
}  // namespace ostralrules_54_0
