// Rules that return in several sections of a BZSt2. A call is a rule, for the section that is open.
#pragma once

#include <array>
#include <string>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::bzst2 {

// With this value of a field another one must be given, too. Findings name the latter.
void wertVerlangt(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld,
                  const std::string& wert, const std::string& angabe, std::string meldung);

// Something is given that belongs to one value of a field, but the field is empty or holds another one.
void nurBeiWert(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& angabe,
                const std::string& feld, const std::string& wert, std::string meldung);

// The legal form "Sonstige Rechtsform" and its name in words belong together.
void bezeichnungFehlt(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& rechtsform,
                      const std::string& bezeichnung);
void bezeichnungUnzulaessig(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& rechtsform,
                            const std::string& bezeichnung);

// So do the business purpose "Sonstiges" and its description.
void beschreibungFehlt(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& zweck,
                       const std::string& beschreibung);
void beschreibungUnzulaessig(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& zweck,
                             const std::string& beschreibung);

// Four rules: which kind of address fits the kind of person, and which the legal form.
void unpassendeAdressart(rulebook::Regelwerk& w, const std::array<rulebook::Regelname, 4>& regeln,
                         const std::string& artPerson, const std::string& artAdresse,
                         const std::string& rechtsform);

}  // namespace ostralrules_54_0::datenarten::bzst2
