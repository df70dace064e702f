// Rules on a single levy of a refund claim. A call is a rule, for the section that is open: a group with
// AbgabeArt and ErwErstattung.
#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "datenarten/stundungantrag/regeln.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

// A levy to be set off lacks this field.
inline void pflichtZurVerrechnung(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld,
                                  std::string meldung) {
  using namespace rulebook;
  w.fehler(std::move(regel))
      .wenn(text("StgArt") == verrechnungsstundung && vorhanden(".") && leer(feld))
      .melde(feld, std::move(meldung));
}

// The application asks to defer the same levy: a group of that name below ZuStdAbg has the same AbgabeArt, and
// in each of these fields the same value or none as well. A refund under another tax number is another levy.
inline void auchGestundet(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& gruppe,
                          std::initializer_list<const char*> zeitangaben, const std::string& abgabe) {
  using namespace rulebook;
  Bedingung gleich = text("AbgabeArt") == text(hier("AbgabeArt"));
  for (const char* const feld : zeitangaben)
    gleich = gleich && (text(feld) == text(hier(feld)) || leer(feld, hier(feld)));
  w.fehler(std::move(regel))
      .wenn(gefuellt("AbgabeArt") && text("Ordnungsbegriff/Steuernummer") == text("Steuernummer") &&
            einesGefuellt(alle("ZuStdAbg/" + gruppe + "/AbgabeArt").mit(gleich)))
      .melde("AbgabeArt",
             "Sie haben einen Erstattungsanspruch mit identischen Angaben zu einer zu stundenden " + abgabe +
                 " angelegt. Dies ist nicht zulässig.");
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
