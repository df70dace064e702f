/*
 * Builds the rulebook of the whole application by passing it to each form part in turn, then to
 * the shared attachment rules.
 */
#include "datenarten/stundungantrag/regeln.h"

#include "datenarten/gemeinsam/anhaenge.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

void regeln(rulebook::Regelwerk& w) {
  antragsteller(w);
  personensteuern(w);
  betriebsteuern(w);
  erstattungsansprueche(w);
  uebrigeErstattungen(w);
  wirtschaftlicheVerhaeltnisse(w);
  betriebe(w);
  liquiditaetsplan(w);
  anhaenge(w, "StundungAntrag");
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
