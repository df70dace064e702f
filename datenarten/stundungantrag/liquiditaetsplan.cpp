// The liquidity plan of a business: cash, inflows and outflows of six months.
#include <array>
#include <cstddef>
#include <string>

#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// Two wordings are kept because the messages differ in grammar: sums use the bare name of the
// month, results need it with its preposition or article.
struct Monat {
  const char* feld;
  const char* summe;     // "Die Summe laufender Monat wurde nicht korrekt ermittelt."
  const char* ergebnis;  // "Die Summe der Zu- und Abflüsse des laufenden Monats wurde ..."
};

// The position of a row pairs it with a rule name in the lists below. Monatsregeln takes its size
// from here, so with a seventh row a list of six names would still compile and leave a null
// pointer as the last name.
constexpr std::array<Monat, 6> monate{{{"LfdMonat", "laufender Monat", "des laufenden Monats"},
                                       {"Folgemonat1", "Folgemonat 1", "vom Folgemonat 1"},
                                       {"Folgemonat2", "Folgemonat 2", "vom Folgemonat 2"},
                                       {"Folgemonat3", "Folgemonat 3", "vom Folgemonat 3"},
                                       {"Folgemonat4", "Folgemonat 4", "vom Folgemonat 4"},
                                       {"Folgemonat5", "Folgemonat 5", "vom Folgemonat 5"}}};

using Monatsregeln = std::array<const char*, monate.size()>;

// For "Folgemonat 1" this gives "Die Summe Folgemonat 1 wurde nicht korrekt ermittelt."
std::string falsch(const std::string& summe) {
  return "Die Summe " + summe + " wurde nicht korrekt ermittelt.";
}

// Makes one rule per month. For i = 1 in the cash section, "Stund_554" compares Folgemonat1 with
// the entries at EinzelAng/Folgemonat1.
void summen(Regelwerk& w, const Monatsregeln& regeln, const std::string& eintraege) {
  for (std::size_t i = 0; i < monate.size(); ++i)
    falscheSumme(w, regeln[i], monate[i].feld, eintraege + "/" + monate[i].feld, falsch(monate[i].summe));
}

// Checks the stated balance against the stated totals, not against the single entries; those
// totals have their own rules in summen(). With inflows of 5000 and outflows of 6200 the field
// must hold -1200. An empty month is not reported.
void salden(Regelwerk& w, const Monatsregeln& regeln) {
  for (std::size_t i = 0; i < monate.size(); ++i) {
    // A std::string is needed, since a literal and a const char* cannot be joined with + in the
    // paths below.
    const std::string monat = monate[i].feld;
    w.fehler(regeln[i])
        .wenn(gefuellt(monat) &&
              zahl(monat) != zahl("Zufluss/SumZu/" + monat) - zahl("Abfluss/SumZaAb/" + monat))
        .melde(monat, falsch(std::string("der Zu- und Abflüsse ") + monate[i].ergebnis));
  }
}

// Cash plus the balance as the form states it, be it right or wrong.
void ueberdeckungen(Regelwerk& w, const Monatsregeln& regeln) {
  // Continues the chain from salden(): cash of 3000 and a balance of -1200 require 1800 here. The
  // comparison is exact, without a tolerance for rounding.
  for (std::size_t i = 0; i < monate.size(); ++i) {
    const std::string monat = monate[i].feld;
    w.fehler(regeln[i])
        .wenn(gefuellt(monat) &&
              zahl(monat) != zahl("FlMittel/SumFlMittel/" + monat) + zahl("SaldoLi/" + monat))
        .melde(monat, falsch(std::string("der flüssigen Mittel zuzüglich Saldo Liquiditätszufluss ") +
                             monate[i].ergebnis));
  }
}

}  // namespace

// Goes through the plan in the order of its calculation: single entries, their totals, the balance
// of the totals, and finally cash plus balance.
void liquiditaetsplan(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq");

  pflicht(w, "Stund_616", "VonBis",
          "Es wurden Angaben zum Liquiditätsplan gemacht. Bitte machen Sie Angaben zum 'Zeitraum von / bis'.");

  // One missing part of the three is enough. An empty VonBis is left to the rule before.
  w.fehler("Stund_617")
      .wenn(gefuellt("VonBis") && einesFehlt("FlMittel", "Zufluss", "Abfluss"))
      .melde("VonBis",
             "Es wurden Angaben zum Liquiditätsplan gemacht. Folgende Abschnitte müssen hier mindestens ausgefüllt sein: 'Flüssige Mittel', 'Zahlungszufluss' und 'Zahlungsabfluss'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/FlMittel/EinzelAng");
  // Only the first two months are mandatory; Folgemonat2 to Folgemonat5 may stay empty.
  mindestangaben(w, "Stund_552", {"Bez", "LfdMonat", "Folgemonat1"},
                 "Es wurden Angaben zu flüssigen Mitteln gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Bezeichnung', 'laufender Monat' und 'Folgemonat 1'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/FlMittel/SumFlMittel");
  // The open section holds the totals, while the entries to be added up lie in a group beside it,
  // whose name is passed.
  summen(w, {"Stund_553", "Stund_554", "Stund_555", "Stund_556", "Stund_557", "Stund_558"}, "EinzelAng");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Zufluss/EinzelAng");
  mindestangaben(w, "Stund_559", {"Bez", "LfdMonat", "Folgemonat1"},
                 "Es wurden Angaben zum Zahlungszufluss gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Bezeichnung', 'laufender Monat' und 'Folgemonat 1'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Zufluss/SumZu");
  summen(w, {"Stund_560", "Stund_561", "Stund_562", "Stund_563", "Stund_564", "Stund_565"}, "EinzelAng");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Abfluss/Einz");
  mindestangaben(w, "Stund_566", {"Bez", "LfdMonat", "Folgemonat1"},
                 "Es wurden Angaben zum Zahlungsabfluss gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Bezeichnung', 'laufender Monat' und 'Folgemonat 1'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Abfluss/SumZaAb");
  // The entries of the outflows are called Einz, not EinzelAng as in the other two parts, which is
  // why summen() takes the name as an argument.
  summen(w, {"Stund_567", "Stund_568", "Stund_569", "Stund_570", "Stund_571", "Stund_572"}, "Einz");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Ergebnisse/SaldoLi");
  salden(w, {"Stund_573", "Stund_574", "Stund_575", "Stund_576", "Stund_577", "Stund_578"});

  w.abschnitt("/WirtschaftlicheVerh/BetAng/Liq/Ergebnisse/UeberUnter");
  ueberdeckungen(w, {"Stund_579", "Stund_580", "Stund_581", "Stund_582", "Stund_583", "Stund_584"});
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
