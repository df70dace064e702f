/*
 * Adds the checks that recur in BZSt2 as rules to the Regelwerk, on fields whose names the caller
 * hands in. Two general forms do the work: wertVerlangt() reports a missing companion value,
 * nurBeiWert() one that has no business there. The pairs for legal form and purpose fix the
 * compared value and the message and pass the rest on. unpassendeAdressart() stands apart and
 * builds its four rules itself.
 */
#include "datenarten/bzst2/regelformen.h"

#include <utility>

namespace ostralrules_54_0::datenarten::bzst2 {

using namespace rulebook;

void wertVerlangt(Regelwerk& w, Regelname regel, const std::string& feld, const std::string& wert,
                  const std::string& angabe, std::string meldung) {
  // With ArtPerson "Person" and an empty Geburtsdatum this fires, with "Firma" it does not.
  w.fehler(std::move(regel)).wenn(text(feld) == wert && leer(angabe)).melde(angabe, std::move(meldung));
}

// The order differs from wertVerlangt(): angabe comes first here, then feld. Both are strings, so
// a swap compiles and silently tests the wrong field.
void nurBeiWert(Regelwerk& w, Regelname regel, const std::string& angabe, const std::string& feld,
                const std::string& wert, std::string meldung) {
  // An empty feld is asked for explicitly, so the result does not hang on how an empty field
  // compares with wert.
  w.fehler(std::move(regel))
      .wenn(gefuellt(angabe) && (leer(feld) || text(feld) != wert))
      .melde(angabe, std::move(meldung));
}

void bezeichnungFehlt(Regelwerk& w, Regelname regel, const std::string& rechtsform,
                      const std::string& bezeichnung) {
  // The condition needs the coded value with the underscore; the wording with a blank is for the
  // message.
  wertVerlangt(w, std::move(regel), rechtsform, "Sonstige_Rechtsform", bezeichnung,
               "Sie haben als Rechtsform \"Sonstige Rechtsform\" ausgewählt. Bitte ergänzen Sie die konkrete Bezeichnung.");
}

void bezeichnungUnzulaessig(Regelwerk& w, Regelname regel, const std::string& rechtsform,
                            const std::string& bezeichnung) {
  nurBeiWert(w, std::move(regel), bezeichnung, rechtsform, "Sonstige_Rechtsform",
             "Eine Bezeichnung ist nur anzugeben, wenn als Rechtsform \"Sonstige Rechtsform\" ausgewählt wurde.");
}

void beschreibungFehlt(Regelwerk& w, Regelname regel, const std::string& zweck,
                       const std::string& beschreibung) {
  wertVerlangt(w, std::move(regel), zweck, "Sonstiges", beschreibung,
               "Sie haben als Firmenzweck \"Sonstiges\" ausgewählt. Bitte ergänzen Sie eine nähere Beschreibung des sonstigen Firmenzwecks.");
}

void beschreibungUnzulaessig(Regelwerk& w, Regelname regel, const std::string& zweck,
                             const std::string& beschreibung) {
  nurBeiWert(w, std::move(regel), beschreibung, zweck, "Sonstiges",
             "Eine nähere Beschreibung des Firmenzwecks ist nur anzugeben, wenn als Firmenzweck \"Sonstiges\" ausgewählt wurde.");
}

void unpassendeAdressart(Regelwerk& w, const std::array<Regelname, 4>& regeln, const std::string& artPerson,
                         const std::string& artAdresse, const std::string& rechtsform) {
  // The names are taken by position, so the caller's order decides which code a finding bears. A
  // "Person" with "Rechtssitz" gets regeln[0].
  w.fehler(regeln[0])
      .wenn(text(artPerson) == "Person" && text(artAdresse) != "Wohnsitz")
      .melde(artPerson,
             "Bei einer natürlichen Person kann nur die Adressart \"Wohnsitz\" ausgewählt werden.");
  w.fehler(regeln[1])
      .wenn(text(artPerson) == "Firma" && text(artAdresse) == "Wohnsitz")
      .melde(artPerson, "Bei einer Firma kann nicht die Adressart \"Wohnsitz\" ausgewählt werden.");
  // The last two rules go by the legal form and blame the address: "Einzelfirma" with "Rechtssitz"
  // gets regeln[2].
  w.fehler(regeln[2])
      .wenn(text(rechtsform) == "Einzelfirma" &&
            istEines(artAdresse, {"Rechtssitz", "Ort der Geschäftsleitung"}))
      .melde(artAdresse,
             "Bei einer Einzelfirma können die Adressarten \"Rechtssitz\" und \"Ort der Geschäftsleitung\" nicht ausgewählt werden.");
  w.fehler(regeln[3])
      .wenn(text(rechtsform) != "Einzelfirma" && text(artAdresse) == "Geschäftsadresse")
      .melde(artAdresse,
             "Die Adressart \"Geschäftsadresse\" kann nur bei einer Einzelfirma ausgewählt werden.");
}

}  // namespace ostralrules_54_0::datenarten::bzst2
