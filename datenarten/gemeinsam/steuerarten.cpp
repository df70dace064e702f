/*
 * Builds conditions and rules on the field Steuerart and on years and periods; the two conditions
 * add nothing to a Regelwerk until a caller puts them into a rule.
 */
#include "datenarten/gemeinsam/steuerarten.h"

#include <optional>

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

// Joins all pairs by "or": three values a, b, c give (a and b) or (a and c) or (b and c). One
// value given twice satisfies no pair. With fewer than two values there is no pair, and value()
// throws.
Bedingung verschiedeneAus(const Bezug& felder, Werte werte) {
  std::optional<Bedingung> paare;
  for (auto a = werte.begin(); a != werte.end(); ++a) {
    for (auto b = a + 1; b != werte.end(); ++b) {
      const Bedingung paar = einWertAus(felder, {*a}) && einWertAus(felder, {*b});
      paare = paare ? *paare || paar : paar;
    }
  }
  return paare.value();
}

// With -3 and +1 in 2024, 2020 and 2026 are reported, 2021 to 2025 pass.
Bedingung jahrAusserhalb(const Bezug& feld, int von, int bis) {
  return gefuellt(feld) && (zahl(feld) < jahr(heute()) + von || zahl(feld) > jahr(heute()) + bis);
}

void zeitraumJeSteuerart(Regelwerk& w, const Zeitraumschluessel& schluessel) {
  // A column that says neither "ja" nor "nein" triggers neither rule.
  w.fehler("Steuerart_Zeitraum_BedingtesPflichtfeld", schluessel.Steuerart_Zeitraum_BedingtesPflichtfeld)
      .wenn(spalte("Steuerart", "Zeitraum_Pflicht") == "ja" && leer("Zeitraum"))
      .melde("Steuerart",
             "Die ausgewählte Steuerart erfordert die Angabe eines Zeitraums im Feld '$Zeitraum$'.");

  w.fehler("Steuerart_Zeitraum_Invers", schluessel.Steuerart_Zeitraum_Invers)
      .wenn(spalte("Steuerart", "Zeitraum_Pflicht") == "nein" && gefuellt("Zeitraum"))
      .melde("Steuerart",
             "Bei der ausgewählten Steuerart ist die Angabe eines Zeitraums im Feld '$Zeitraum$' nicht zulässig.");
}

}  // namespace ostralrules_54_0::datenarten
