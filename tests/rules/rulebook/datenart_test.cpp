/*
 * Builds a Datenart from an outline and a version number and checks what it then knows: its fields
 * in order, how names are found, and how a field appears on paper. Names, sections and outlines
 * that do not fit are refused with std::logic_error.
 */
#include "rules/rulebook/datenart.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/rules/rulebook/vereinsmeldung.h"

namespace ostralrules_54_0::rulebook {
namespace {

std::string names(const Datenart& datenart) {
  std::string names;
  for (const FieldRecord& feld : datenart.felder()) names += std::string(feld.uniqueName) + " ";
  return names;
}

// Fields keep the order of the form, and the version decides which belong to it: Raum exists in
// version 1 alone, Stand in version 2. Name occurs in two groups and therefore gets a suffix,
// Name_1 in /Verein and Name_0 in the Kurs.
TEST(Datenart, NamesTheFieldsOfItsVersion) {
  EXPECT_EQ(names(Datenart(kVereinsaufbau, 1)),
            "Name_1 Gruendung Mitglieder Art Kennung Kasse Aufloesung "
            "Sparte Land Name_0 Leiter Plaetze Raum ");
  EXPECT_EQ(names(Datenart(kVereinsaufbau, 2)),
            "Name_1 Gruendung Mitglieder Art Kennung Kasse Aufloesung Verband Bank Betrag Kostenart Soll "
            "Liga Rolle Trikot "
            "Sparte Land Name_0 Leiter Plaetze Stand ");
}

TEST(Datenart, FindsNamesFromTheSectionOutward) {
  const Datenart datenart(kVereinsaufbau, 2);
  const struct {
    const char* abschnitt;
    const char* name;
    const char* pfad;
  } cases[] = {
      {"/Abteilung/Kurs", "Name", "/Abteilung/Kurs/Name"}, {"/Abteilung/Kurs", "Land", "/Abteilung/Land"},
      {"/Abteilung/Kurs", "Name_1", "/Verein/Name"},       {"/Abteilung/Kurs", ".", "/Abteilung/Kurs"},
      {"/Abteilung", "Kurs/Name", "/Abteilung/Kurs/Name"}, {"/Abteilung", "/Verein/Name", "/Verein/Name"}};
  for (const auto& c : cases) EXPECT_EQ(datenart.find(c.abschnitt, c.name).pfad, c.pfad) << c.name;
  EXPECT_THROW(datenart.find("/Verein", "Sparten"), std::logic_error);
}

TEST(Datenart, NamesASectionThatTheFormDoesNotHave) {
  const Datenart datenart(kVereinsaufbau, 2);
  // A section needs its leading slash, no trailing one, and the exact name: /Vereine does not pass
  // for /Verein.
  for (const std::string abschnitt : {"", "/", "Verein", "Verein/", "/Verein/", "Verein/Konto", "/Vereine"}) {
    try {
      datenart.find(abschnitt, ".");
      ADD_FAILURE() << abschnitt;
    } catch (const std::logic_error& error) {
      EXPECT_EQ(error.what(), "unbekannter Abschnitt \"" + abschnitt + "\"");
    }
  }
}

TEST(Datenart, TellsTheModelWhatAFieldIsOnPaper) {
  constexpr SbKzRecord sbKz[] = {{"39", "10"}};
  constexpr AnnotationRecord annotationen[] = {{"Teil", "ORT"}};
  const Zeile aufbau[] = {
      {"/Verein"},
      {"Jahr",
       kZahl,
       {.vordruckzeile = "9a", .sonderdruck = "JJJJ", .sbKz = sbKz, .annotationen = annotationen}}};
  const Datenart datenart(aufbau, 1);
  const FieldRecord& feld = datenart.felder().front();
  EXPECT_EQ(feld.vordruckZeilennummer, "9a");
  EXPECT_EQ(feld.sonderdruck, "JJJJ");
  // Compares addresses, not contents: the field refers to the caller's array without copying it,
  // so the array must outlive the Datenart.
  EXPECT_EQ(feld.sbKz.data(), sbKz);
  EXPECT_EQ(feld.annotations.data(), annotationen);
}

TEST(Datenart, RefusesAnOutlineThatDoesNotHoldTogether) {
  // The three outlines break one rule each: a field needs a group before it, a path needs its
  // parent group declared, and a name may occur once within a group.
  const Zeile ohneGruppe[] = {{"Name", kText}};
  const Zeile fehlendeGruppe[] = {{"/Verein"}, {"/Verein/Konto/Bank"}};
  const Zeile doppelt[] = {{"/Verein"}, {"Name", kText}, {"Name", kText}};
  EXPECT_THROW(Datenart(ohneGruppe, 1), std::logic_error);
  EXPECT_THROW(Datenart(fehlendeGruppe, 1), std::logic_error);
  EXPECT_THROW(Datenart(doppelt, 1), std::logic_error);
}

}  // namespace
}  // namespace ostralrules_54_0::rulebook
