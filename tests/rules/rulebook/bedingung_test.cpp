/*
 * Runs conditions against a message and compares the fields that get reported. The tests write a
 * Regelwerk with one rule and hand it to findings(), which binds it, runs it and returns the
 * reported paths as one string; an empty string means that nothing was found. The first test asks
 * what a condition yields, the second which occurrences a rule visits, the third what a malformed
 * number does to a sum. The first two read kMeldung, so a change to that message can shift their
 * expectations.
 */
#include "rules/rulebook/bedingung.h"

#include <gtest/gtest.h>

#include "rules/engine/validation_command.h"
#include "tests/rules/rulebook/pruefung.h"
#include "tests/rules/rulebook/vereinsmeldung.h"

namespace ostralrules_54_0::rulebook {
namespace {

// A rule that cannot be bound throws std::logic_error out of here and fails the test, since
// nothing catches it. What the reader collects in payload.errors is not looked at.
std::string findings(const Regelwerk& regelwerk, std::string_view meldung = kMeldung) {
  // Built on the first call and shared by the later ones. The rules under test come from the
  // argument, so this version carries none.
  static const Datenartversion version{
      .descriptor = kVereinsmeldung, .aufbau = kVereinsaufbau, .zeichen = {}, .regeln = nullptr};
  static const Meta meta(version);
  const Payload payload = lies(meta, meldung);
  const BoundRules regeln(meta.datenart(), regelwerk);
  const CheckSettings settings = einstellungen();
  LoggerImpl logger;
  RecordingErgebnis ergebnis;
  ValidationCommand(regeln, settings, meta.metaDataValidierung(), logger, payload.daten).execute(ergebnis);
  std::string fields;
  for (const auto& finding : ergebnis.findings)
    fields += (fields.empty() ? "" : " ") + feldText(finding.identifier);
  return fields;
}

TEST(Bedingung, AsksForEverythingThatRulesNeed) {
  constexpr std::string_view laender[] = {"BE", "HH"};
  const Bezug kurse = alle("/Abteilung/Kurs/Plaetze");
  // Negated conditions do not turn true on an empty field: istKeines and != on Verband and
  // passtNicht on Kasse are false, and so is a comparison with the missing Aufloesung. The same
  // goes for characters beyond the end of Kennung and for dates that do not exist, such as
  // 30.2.2024 or 1.13.2023. ziffern() differs: letters give 0, which then compares like a number.
  const struct {
    const char* text;
    // Mitglieder is 120 here, so times 0.055 is exactly 6.6, (120 - 20) / 3 + 1 is about 34.33 and
    // thus above 34, 120 / 7 rounds to 17.14, and betrag(5 - 120) is 115. Lists for number fields
    // compare by value: "050,5" matches the amount 50.5, so keinWertAus fails. Positions count
    // from 0 and leave out the end: zeichen(0, 2) is "BE", ziffern(2, 4) is 47.
    Bedingung bedingung;
    bool holds;
  } cases[] = {
      {"gefuellt", gefuellt("Name", "Art"), true},
      {"gefuellt, one empty", gefuellt("Name", "Kasse"), false},
      {"vorhanden", vorhanden(mitSchluessel("Konto", "Ost")), true},
      {"leer", leer("Kasse", "Aufloesung"), true},
      {"leer, one filled", leer("Kasse", "Name"), false},
      {"fehlt", fehlt(alle("Konto")), false},
      {"einesGefuellt", einesGefuellt("Kasse", "Name"), true},
      {"einesLeer", einesLeer("Kasse", "Name"), true},
      {"einesLeer, none", einesLeer("Art", "Name"), false},
      {"teilweise", teilweise("Kasse", "Name"), true},
      {"teilweise, all", teilweise("Art", "Name"), false},
      {"nichtGenauEines", nichtGenauEines("Kasse", "Name"), false},
      {"mehrAlsEines", mehrAlsEines("Art", "Name"), true},
      {"wiederholt", wiederholt(alle("/Abteilung/Kurs/Name")), true},
      {"wiederholt, all different", wiederholt(alle("Konto/Bank")), false},
      {"list of names", gefuellt(std::vector<Bezug>{"Name", "Art"}), true},
      {"part", einesVorhanden(alle("/Abteilung")), true},
      {"part missing", fehlt("/Verein"), false},
      {"&&", gefuellt("Name") && gefuellt("Kasse"), false},
      {"||", gefuellt("Kasse") || gefuellt("Name"), true},
      {"istEines", istEines("Art", {"K", "S"}), true},
      {"istKeines", istKeines("Art", {"S"}), false},
      {"istKeines, empty field", istKeines("Verband", {"1"}), false},
      {"istEines, characters", istEines(zeichen("Kennung", 0, 2), laender), true},
      {"istKeines, characters", istKeines(zeichen("Kennung", 0, 2), {"HH", "NW"}), true},
      {"istKeines, characters beyond the end", istKeines(zeichen("Kennung", 5, 7), laender), false},
      {"einWertAus", einWertAus(alle("/Abteilung/Land"), {"NW", "HH"}), true},
      {"einWertAus, column", einWertAus(Bezug("Art").spalte("Beitrag"), {"frei"}), true},
      {"einWertAusser", einWertAusser(alle("/Abteilung/Land"), {"NW", "BE"}), false},
      {"keinWertAus", keinWertAus(alle("/Abteilung/Land"), {"HH"}), true},
      {"einWertAus, numbers", einWertAus(alle("Konto/Betrag"), {"7", "50.5"}), true},
      {"einWertAusser, numbers", einWertAusser(alle("Konto/Betrag"), {"100.00", "50.5"}), false},
      {"keinWertAus, numbers", keinWertAus(alle("Konto/Betrag"), {"050,5"}), false},
      {"anzahlMit", anzahlMit(alle("/Abteilung/Land"), "BE") == 2, true},
      {"passtNicht", passtNicht("Kennung", "[A-Z]{2}[0-9]+"), false},
      {"passtNicht, other", passtNicht("Kennung", "[A-Z]+"), true},
      {"passtNicht, empty field", passtNicht("Kasse", "x"), false},
      {"text", text("Name") == "SV Nord", true},
      {"text, empty field", text("Verband") != "1", false},
      {"spalte", spalte("Art", "Ehrenamt") != "nein", true},
      {"zeichen", zeichen("Kennung", 0, 2) == "BE", true},
      {"zeichen, two texts", zeichen("Kennung", 0, 2) != text("/Verein/Name"), true},
      {"zeichen beyond the end", zeichen("Kennung", 4, 7) != "xyz", false},
      {"ziffern", ziffern("Kennung", 2, 4) == 47, true},
      {"ziffern, letters", ziffern("Kennung", 0, 2) == 0, true},
      {"laenge", laenge("Kennung") >= 7, false},
      {"zahl", zahl("Mitglieder") > 119, true},
      {"zahl, exact", zahl("Mitglieder") * "0.055" == "6.6", true},
      {"zahl, without a zero", zahl("Mitglieder") * ".5" == 60, true},
      {"arithmetic", (zahl("Mitglieder") - 20) / 3 + 1 > 34, true},
      {"gerundet", gerundet(zahl("Mitglieder") / 7, 2) == "17.14", true},
      {"betrag", betrag(Zahl(5) - zahl("Mitglieder")) == 115, true},
      {"summe", summe(alle("Konto/Betrag")) == "150.5", true},
      {"summe over both levels", summe(kurse) == 27, true},
      {"minWert, maxWert", maxWert(kurse) - minWert(kurse) == 5, true},
      {"anzahl", anzahl(alle("Konto"), "Name") == 3, true},
      {"mitSchluessel", zahl(mitSchluessel("Konto/Betrag", "Ost")) <= "50.5", true},
      {"datum", datum("Gruendung") < heute(), true},
      {"datum, missing", datum("Aufloesung") <= heute(), false},
      {"datum from parts", datum(17, 3, jahr(datum("Gruendung"))) == datum("Gruendung"), true},
      {"datum of no day", datum(30, 2, 2024) < heute() || datum(1, 13, 2023) != heute(), false},
      {"heute", jahr(heute()) * 10000 + monat(heute()) * 100 + tag(heute()) == 20240615, true},
  };
  for (const auto& c : cases) {
    Regelwerk w(2);
    w.abschnitt("/Verein");
    // With dokument() the rule is judged once for the message, so a condition that holds gives one
    // finding, at /Verein/Name.
    w.fehler("Regel", "1").dokument().wenn(c.bedingung).melde("Name", "");
    EXPECT_EQ(findings(w), c.holds ? "/Verein/Name" : "") << c.text;
  }
}

// Which occurrences a rule visits follows from the names in it.
TEST(Bedingung, MeansTheOccurrenceThatIsChecked) {
  const char* const abteilung = "/Abteilung";
  const char* const kurs = "/Abteilung/Kurs";
  const char* const mannschaft = "/Verein/Mannschaft";
  const char* const spieler = "/Verein/Mannschaft/Spieler";
  // Both players that share a Rolle are reported, not just the later one.
  const char* const zweiStuermer =
      "/Verein/Mannschaft[2]/Spieler[2]/Rolle /Verein/Mannschaft[2]/Spieler[3]/Rolle";
  const Bezug kurse = alle("/Abteilung/Kurs/Plaetze");
  const Bezug ligen = alle("/Verein/Mannschaft/Liga");
  // Holds where another Abteilung has a different Sparte but the same Land. The first and the
  // third both have BE, so they find each other, while the second, with NW, finds none.
  const Bedingung andereMitLand = einesGefuellt(
      alle("Sparte").mit(text("Sparte") != text(hier("Sparte")) && text("Land") == text(hier("Land"))));
  // What a list without a leading slash covers depends on the place being checked. The places of
  // the courses add up to 27; more than 13 of them belong to the first Abteilung and the second
  // stays within 13, so the limit of 13 reports the first alone. With dokument() the list spans
  // the message, the sum is 27, and the finding goes to the first occurrence.
  const struct {
    const char* abschnitt;
    const char* feld;
    // doppelt() compares the checked occurrence with others in the same surrounding group. Course
    // names do repeat across Abteilungen, as wiederholt() shows in the first test, yet
    // doppelt("Name") reports nothing. Part of a combined key may be empty: Leiter together with
    // the empty Stand still counts as repeated, but the empty Stand alone does not.
    Bedingung bedingung;
    bool dokument;
    const char* findings;
  } cases[] = {
      {kurs, "Plaetze", gefuellt("Plaetze") && zahl("Plaetze") < 8, false,
       "/Abteilung/Kurs[2]/Plaetze /Abteilung[2]/Kurs/Plaetze /Abteilung[2]/Kurs[2]/Plaetze"},
      {kurs, "Name", vorhanden(".") && leer("Name"), false, "/Abteilung[2]/Kurs[2]/Name"},
      {kurs, "Name", text("Land") == "NW" && gefuellt("Name"), false, "/Abteilung[2]/Kurs/Name"},
      // All courses of this Abteilung, and of all.
      {abteilung, "Sparte", summe(alle("Kurs/Plaetze")) > 13, false, "/Abteilung/Sparte"},
      {abteilung, "Sparte", summe(alle("Kurs/Plaetze")) > 13, true, "/Abteilung/Sparte"},
      {abteilung, "Sparte", summe(alle("Kurs/Plaetze")) == 27, true, "/Abteilung/Sparte"},
      // Judged for the message, a rule looks at the first occurrence, unless a name means the checked one.
      {abteilung, "Sparte", vorhanden(".") && text("Land") == "BE", true,
       "/Abteilung/Sparte /Abteilung[3]/Sparte"},
      {abteilung, "Sparte", vorhanden(".") && fehlt(alle("Kurs")), true, "/Abteilung[3]/Sparte"},
      {"/Verein/Konto", "Bank", text("Bank") == "Ost" && summe(alle("Betrag")) > 100, false,
       "/Verein/Konto[2]/Bank"},
      {abteilung, "Land", andereMitLand, false, "/Abteilung/Land /Abteilung[3]/Land"},
      // The same for each team by itself, for all together, and of the group's own values.
      {mannschaft, "Liga", vorhanden(".") && wiederholt(alle("Rolle")), false, "/Verein/Mannschaft[2]/Liga"},
      {mannschaft, "Liga", wiederholt(alle("Rolle")), true, "/Verein/Mannschaft/Liga"},
      {mannschaft, "Liga", wiederholt(alle("Liga")), false, "/Verein/Mannschaft/Liga"},
      {mannschaft, "Liga", anzahl(alle(".")) == 3, false, "/Verein/Mannschaft/Liga"},
      // In a filter names mean the row that is looked at, and hier() is reason enough to visit occurrences.
      {"/Verein", "Name", anzahl(kurse.mit(text("Name") == "Profis")) == 2, false, "/Verein/Name"},
      {"/Verein/Konto", "Betrag", einesGefuellt(ligen.mit(text("Liga") == text(hier("Bank")))), false,
       "/Verein/Konto/Betrag /Verein/Konto[2]/Betrag"},
      {kurs, "Name", summe(alle("/Verein/Mannschaft/Spieler/Trikot")) == 20 && text("Leiter") == "Uhu", false,
       "/Abteilung[2]/Kurs/Name"},
      // Unlike a repeated value, a repetition counts within its own surroundings.
      {kurs, "Name", doppelt("Name"), false, ""},
      {kurs, "Leiter", doppelt("Leiter"), false, "/Abteilung/Kurs/Leiter /Abteilung/Kurs[2]/Leiter"},
      // No Kurs has a Stand.
      {kurs, "Leiter", doppelt("Leiter", "Kasse/Stand"), false,
       "/Abteilung/Kurs/Leiter /Abteilung/Kurs[2]/Leiter"},
      {kurs, "Leiter", doppelt("Kasse/Stand"), false, ""},
      {spieler, "Rolle", gefuellt("Trikot") && doppelt("Rolle"), false, zweiStuermer},
      {spieler, "Rolle", gefuellt("Trikot") && doppelt("Rolle"), true, zweiStuermer},
      // The rule also visits what lies within the repeated group.
      {spieler, "Rolle", gefuellt("Trikot") && doppelt("Liga"), false, zweiStuermer},
  };
  for (const auto& c : cases) {
    Regelwerk w(2);
    w.abschnitt(c.abschnitt);
    Regel& regel = w.fehler("Regel", "1").wenn(c.bedingung).melde(c.feld, "");
    // This may follow wenn() and melde(), because the rule is bound later, within findings(), when
    // it is complete.
    if (c.dokument) regel.dokument();
    EXPECT_EQ(findings(w), c.findings) << &c - cases;
  }
}

// Wherever it stands: an occurrence that holds nothing else counts, too.
TEST(Bedingung, HasNoSumWithAFormallyWrongValue) {
  Regelwerk w(2);
  w.abschnitt("/Verein");
  w.fehler("Regel").wenn(summe(alle("Konto/Betrag")) != 150).melde("Name", "");
  const auto findingsWith = [&](const std::string& betraege) {
    return findings(w, "<Vereinsmeldung version=\"2\"><Verein>" + betraege + "</Verein></Vereinsmeldung>");
  };
  EXPECT_EQ(findingsWith("<Konto><Bank>Ost</Bank><Betrag>100</Betrag></Konto>"), "/Verein/Name");
  // The second amount is written with the letter O. The sum then has no value, so the rule stays
  // silent although the 100 of the first Konto differs from 150, and what remains is the formal
  // finding at the amount itself.
  EXPECT_EQ(
      findingsWith("<Konto><Bank>Ost</Bank><Betrag>100</Betrag></Konto><Konto><Betrag>5O</Betrag></Konto>"),
      "/Verein/Konto[2]/Betrag");
}

}  // namespace
}  // namespace ostralrules_54_0::rulebook
