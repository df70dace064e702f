/*
 * Stores what a rule says and refuses a missing key, a missing text or a second condition as soon
 * as it is written; the setters return the rule itself so that calls can be chained.
 */
#include "rules/rulebook/regel.h"

#include <stdexcept>
#include <utility>

namespace ostralrules_54_0::rulebook {

Regelname::Regelname(std::string regelname, const char* fehlerschluessel) : name(std::move(regelname)) {
  // The message takes name, because regelname has already been moved from.
  if (!fehlerschluessel) throw std::logic_error("Regel " + name + " hat keinen Schluessel");
  schluessel = fehlerschluessel;
}

Regel::Regel(std::string abschnitt, Regelname name, ErgebnisArt art)
    : abschnitt_(std::move(abschnitt)), name_(std::move(name)), art_(art) {}

Regel& Regel::dokument() {
  dokument_ = true;
  return *this;
}

Regel& Regel::wenn(const Bedingung& bedingung) {
  if (bedingung_) throw std::logic_error("Regel " + abschnitt_ + "/" + name() + ": zwei Bedingungen");
  bedingung_ = bedingung;
  return *this;
}

Regel& Regel::melde(std::string feld, std::string meldung) {
  feld_ = std::move(feld);
  meldung_ = std::move(meldung);
  return *this;
}

Regel& Regel::melde(std::string feld, const char* meldung) {
  if (!meldung)
    throw std::logic_error("Regel " + abschnitt_ + "/" + name() + ": die Meldung hat keinen Text");
  // Without the std::string this call would choose the same overload again and never end.
  return melde(std::move(feld), std::string(meldung));
}

Regel& Regelwerk::add(Regelname name, ErgebnisArt art) {
  // The section is copied now, so a later abschnitt() does not affect this rule.
  return regeln_.emplace_back(abschnitt_, std::move(name), art);
}

}  // namespace ostralrules_54_0::rulebook
