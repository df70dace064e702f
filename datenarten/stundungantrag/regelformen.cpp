/*
 * Builds the rules that several levies of the application have in common, for both the taxes to be
 * deferred and the refund claims. Each function adds its rules to the section that the caller has
 * opened in the Regelwerk, so abschnitt() must come before the call and field names such as
 * AbgabeArt are looked up from there. Conditions describe the faulty case: the message appears
 * when they hold. Where the state matters, it is derived from a tax number whose path the caller
 * passes, since a refund claim has its own. Most period checks go through zeitraum(), which adds
 * the common preconditions.
 */
#include "datenarten/stundungantrag/regelformen.h"

#include <utility>

#include "datenarten/gemeinsam/bundeslaender.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

// Demands the field only for the listed codes. With {"0000018"} and an empty Stichtag the entry is
// reported; with a code outside the list the field may stay empty.
void pflichtBei(Regelwerk& w, Regelname regel, const std::string& feld, Werte abgabearten,
                std::string meldung) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && leer(feld) && istEines("AbgabeArt", std::move(abgabearten)))
      .melde(feld, std::move(meldung));
}

// The limit is inclusive: if today lies in 2024, the year 2026 passes and 2027 is reported. An
// empty Jahr is not judged.
void jahrZuSpaet(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(gefuellt("Jahr") && zahl("Jahr") > jahr(heute()) + 2)
      .melde("Jahr",
             "Das im Feld '$Jahr$' angegebene Jahr liegt mehr als 2 Jahre in der Zukunft und ist daher ungültig.");
}

// The comparison is strict, so today's date is still accepted.
void stichtagInZukunft(Regelwerk& w, Regelname regel, std::string meldung) {
  w.fehler(std::move(regel)).wenn(datum("Stichtag") > heute()).melde("Stichtag", std::move(meldung));
}

// Zeitraum alone, without Jahr, already conflicts with a Stichtag; the message is placed at Jahr
// in that case too.
void jahrOderStichtag(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && einesGefuellt("Jahr", "Zeitraum") && gefuellt("Stichtag"))
      .melde("Jahr",
             "Die gemeinsame Eingabe eines Jahres oder Zeitraumes und des Stichtages ist nicht zulässig. Bitte korrigieren Sie Ihre Eingabe.");
}

// One filled field of the three is enough for the message, which is placed at Jahr even if only
// Stichtag was entered.
void grunderwerbsteuerOhneZeit(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && einesGefuellt("Jahr", "Zeitraum", "Stichtag") &&
            istEines("AbgabeArt", {"3200000", "3200009"}))
      .melde("Jahr",
             "Bei der ausgewählten Abgabeart ist die Eingabe eines Jahres, Zeitraums oder Stichtags nicht zulässig. Bitte löschen Sie Ihre Eingabe.");
}

void ohneStichtag(Regelwerk& w, Regelname regel, Werte abgabearten) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && gefuellt("Stichtag") && istEines("AbgabeArt", std::move(abgabearten)))
      .melde("Stichtag",
             "Bei der ausgewählten Abgabeart ist die Angabe eines Stichtags nicht zulässig. Bitte löschen Sie Ihre Eingabe.");
}

// Adds exactly ten rules, each barring a group of church tax codes in states that do not have
// them. Rule names are taken from regeln in the order of the calls below, so reordering the calls
// would give checks the wrong names.
void kirchensteuern(Regelwerk& w, const std::array<const char*, 10>& regeln, const std::string& steuernummer,
                    const std::string& meldung) {
  // Moves on by one name per call of unzulaessig. An eleventh call would read past the end of the
  // array, so a new check also needs a larger array and new names at the callers.
  const auto* regel = regeln.begin();
  // Without a tax number there is no state to judge by, so both it and AbgabeArt must be filled
  // before land counts.
  const auto unzulaessig = [&](Werte abgabearten, const Bedingung& land) {
    w.fehler(*regel++)
        .wenn(vorhanden(".") && gefuellt(steuernummer, "AbgabeArt") &&
              istEines("AbgabeArt", std::move(abgabearten)) && land)
        .melde("AbgabeArt", meldung);
  };
  // Yields the violation, not the permission: the condition holds when the state is none of those
  // listed. For nurIn({hamburg}) a number from Berlin gives true and is reported.
  const auto nurIn = [&](Werte laender) { return istKeines(bundesland(steuernummer), std::move(laender)); };

  // The values "51" to "56" recur in the fourth call, so a change to them concerns both places.
  unzulaessig({"2130000"}, nurIn({berlin, badenWuerttemberg, hessen, hamburg, niedersachsen, "51", "52", "53",
                                  "54", "55", "56", rheinlandPfalz, schleswigHolstein, saarland}));
  // The one check that names where the codes are barred instead of where they are allowed. bayern
  // is compared with the first character of the tax number, not with the result of bundesland().
  unzulaessig({"2110000", "2120000"}, zeichen(steuernummer, 0, 1) == bayern);
  unzulaessig({"2120100", "2140400"}, nurIn({hamburg}));
  unzulaessig({"2140600"}, nurIn({"51", "52", "53", "54", "55", "56"}));
  unzulaessig({"2140700", "2150300", "2150500"}, nurIn({rheinlandPfalz}));
  unzulaessig({"2140000"}, nurIn({schleswigHolstein}));
  unzulaessig({"2140500", "2140900", "2150200"}, nurIn({hessen}));
  unzulaessig({"2140100", "2140200", "2150100"}, nurIn({badenWuerttemberg}));
  unzulaessig({"2140800"}, nurIn({saarland}));
  unzulaessig({"2150400"}, nurIn({hessen, rheinlandPfalz}));
}

// Reaches further than its name: the list also holds "4360000" and "4310000". For these four codes
// the periods are checked separately, so this rule looks at the state alone.
void grundsteuerNurInStadtstaaten(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && gefuellt(steuernummer, "AbgabeArt") &&
            istEines("AbgabeArt", {"4100000", "4100009", "4360000", "4310000"}) &&
            istKeines(bundesland(steuernummer), stadtstaaten))
      .melde("AbgabeArt",
             "Die ausgewählte Abgabeart ist in dem lt. Steuernummer ermittelten Bundesland nicht zulässig. Bitte wählen Sie eine zulässige Abgabeart.");
}

// Four alternatives share one rule and one message. The code "4000000" is open to all of
// stadtstaaten, the others to one state each: "4320100" passes for Bremen and is reported for
// Berlin.
void gewerbesteuerNurInStadtstaaten(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  const Text land = bundesland(steuernummer);
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && gefuellt(steuernummer, "AbgabeArt") &&
            ((text("AbgabeArt") == "4000000" && istKeines(land, stadtstaaten)) ||
             (istEines("AbgabeArt", {"4330000", "4322000"}) && land != hamburg) ||
             (istEines("AbgabeArt", {"4331000", "4320000"}) && land != berlin) ||
             (text("AbgabeArt") == "4320100" && land != bremen)))
      .melde("AbgabeArt",
             "Die ausgewählte Abgabeart ist in dem lt. Steuernummer ermittelten Bundesland nicht zulässig. Bitte wählen Sie eine zulässige Abgabeart.");
}

// The condition unzulaessig must describe the periods that are not allowed, including the state if
// it matters. The message goes to AbgabeArt, although it is the period that has to be corrected.
void zeitraum(Regelwerk& w, Regelname regel, const std::string& steuernummer, Werte abgabearten,
              const Bedingung& unzulaessig, std::string meldung) {
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && gefuellt(steuernummer, "AbgabeArt") &&
            istEines("AbgabeArt", std::move(abgabearten)) && unzulaessig)
      .melde("AbgabeArt", std::move(meldung));
}

void grundsteuerBremen(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4100000", "4100009"},
           bundesland(steuernummer) == bremen && istKeines("Zeitraum", {"41", "42", "43", "44", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Monat, Sondervorauszahlung und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

// Differs from Bremen by also allowing "21" and "22", the half-years. A number from another state
// is not judged here but by grundsteuerNurInStadtstaaten().
void grundsteuerBerlinHamburg(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4100000", "4100009"},
           istEines(bundesland(steuernummer), {berlin, hamburg}) &&
               istKeines("Zeitraum", {"41", "42", "43", "44", "21", "22", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Monat, Sondervorauszahlung und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

void hundesteuerBremen(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4360000"},
           bundesland(steuernummer) == bremen && istKeines("Zeitraum", {"00"}),
           "Bei der ausgewählten Abgabeart ist nur folgender Zeitraum zulässig: Jahreszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

// Has no test of the state, as the same period holds wherever the levy is allowed; where that is,
// grundsteuerNurInStadtstaaten() decides.
void zweitwohnungsteuer(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4310000"}, istKeines("Zeitraum", {"00"}),
           "Bei der ausgewählten Abgabeart ist nur folgender Zeitraum zulässig: Jahreszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

void gewerbesteuerHamburg(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4000000"},
           bundesland(steuernummer) == hamburg && istKeines("Zeitraum", {"45", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Quartal, Monat und Sondervorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

void kulturtaxeHamburg(Regelwerk& w, Regelname regel, const std::string& steuernummer) {
  zeitraum(w, std::move(regel), steuernummer, {"4330000"},
           bundesland(steuernummer) == hamburg && istKeines("Zeitraum", {"41", "42", "43", "44", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr, Monat, Sondervorauszahlung und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

// The code is an argument because each tax has its own: callers pass "2000001" for income tax and
// "2500001" for corporation tax.
void verspaetungszuschlagNurFuerJahr(Regelwerk& w, Regelname regel, std::string_view abgabeart) {
  w.fehler(std::move(regel))
      .wenn(text("AbgabeArt") == abgabeart && istKeines("Zeitraum", {"00"}))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart ist nur folgender Zeitraum zulässig: Jahreszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

// Bars the single value "13". The interest code "2900002" below does accept "13", so the two rules
// cannot share one list.
void verspaetungszuschlagUmsatzsteuer(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(text("AbgabeArt") == "2900001" && text("Zeitraum") == "13")
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Sondervorauszahlung, Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

// The field admits no other periods than these, so that there is nothing to report.
void zinsenUmsatzsteuer(Regelwerk& w, Regelname regel) {
  w.fehler(std::move(regel))
      .wenn(text("AbgabeArt") == "2900002" &&
            istKeines("Zeitraum", {"00", "41", "42", "43", "44", "01", "02", "03", "04", "05", "06", "07",
                                   "08", "09", "10", "11", "12", "13"}))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart sind folgende Zeiträume zulässig: Jahr, Quartal, Monat, Sondervorauszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

// The same holds here.
void zinsenEinkommensteuer(Regelwerk& w, Regelname regel) {
  // Both codes share one list of periods, the same as in Stund_621 for corporation tax. Unlike the
  // list for "2900002" it has "45" but none of "01" to "13".
  w.fehler(std::move(regel))
      .wenn(istEines("AbgabeArt", {"2000002", "2350007"}) &&
            istKeines("Zeitraum", {"00", "41", "42", "43", "44", "45"}))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart sind folgende Zeiträume zulässig: Jahr, Quartal, Nachträgliche Vorauszahlung . Bitte geben Sie den zulässigen Zeitraum an.");
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
