/*
 * Checks that fieldLabel turns the path of a field into a name for readers, and that
 * withFieldLabels does so for a path inside a text.
 */
#include "host/program/labels.h"

#include <gtest/gtest.h>

namespace zolt::program {
namespace {

TEST(FieldLabel, IsTheNameOnPaper) {
  // The last step counts, without its index. A name that has no label comes back unchanged, as
  // Lieblings_Farbe[12] gives Lieblings_Farbe.
  const struct {
    const char* path;
    const char* label;
  } cases[] = {
      {"/AenderungAdresse[1]/Neue_Adressen[2]/Neue_Adresse[1]/Strassenadresse_Inland[1]/Strasse[1]",
       "Straße"},
      {"/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/AenderungAdresse[1]/Persoenliche_Daten[1]",
       "Persönliche Daten"},
      {"/AenderungBankverbindung/Abweichender_Absender/Kontakt/Email", "E-Mail-Adresse"},
      {"/AenderungAdresse[1]/Lieblings_Farbe[12]", "Lieblings_Farbe"},
      {"/a]b", "a]b"},
      {"", ""},
  };
  for (const auto& c : cases) EXPECT_EQ(fieldLabel(c.path), c.label) << c.path;
}

TEST(FieldLabel, StandsInTextsInPlaceOfThePath) {
  // A path stands between two dollar signs, which vanish with it. The single one after the 5
  // encloses nothing and stays.
  EXPECT_EQ(
      withFieldLabels("'$/AenderungAdresse[1]/Abweichender_Absender[1]/Kontakt[1]/Email[1]$' kostet 5 $."),
      "'E-Mail-Adresse' kostet 5 $.");
}

}  // namespace
}  // namespace zolt::program
