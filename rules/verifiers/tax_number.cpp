/*
 * Checks tax numbers in their stored form of thirteen digits and converts them to and from the way
 * a Land writes them. Lengths, separating texts, excluded patterns and check digit procedures come
 * from the host's data, chosen by the first two digits. Both verifiers end in
 * checkBundeseinheitlich, which the file numbers use too. It relies on its callers to have tested
 * the form. Without the host's data check does less, whereas the conversions throw.
 */
#include "rules/verifiers/tax_number.h"

#include <stdexcept>
#include <string>

#include "rules/base/pattern.h"
#include "rules/base/tax_office_data.h"
#include "rules/verifiers/digits.h"
#include "rules/verifiers/error_keys.h"
#include "rules/verifiers/tax_number_check_digit.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::size_t kBezirk = 5;  // where the district begins

// Tax office (4 digits), a fixed 0, then district, running number and check digit (8 together).
// The digits are counted first, so that position 4 exists.
bool isBundeseinheitlich(std::string_view wert) { return isDigits(wert, 13) && wert[4] == '0'; }

// Takes two digits for each Land, so 9102... gives 91 and not the 9 that the table for file
// numbers uses.
std::int32_t landOf(std::string_view steuernummer) {
  return static_cast<std::int32_t>(toNumber(steuernummer.substr(0, 2)));
}

// Whether the value has a form that the Land never issues.
bool isAusgeschlossen(std::string_view steuernummer, IDefdatenSteuernummer& steuernummern) {
  for (const auto& [muster, _] : steuernummern.getSteuernummerMuster(landOf(steuernummer))) {
    try {
      // One match is enough to refuse the number.
      if (getCachedPattern(muster).matches(steuernummer)) return true;
    } catch (const std::runtime_error&) {
      // Replaces the exception by one that names the pattern, so that the faulty entry can be
      // found in the host's data.
      throw std::runtime_error("Das Negativmuster \"" + muster + "\" hat eine ungueltige Syntax.");
    }
  }
  return false;
}

void requireSteuernummern(const IDefdatenSteuernummer* steuernummern) {
  if (steuernummern) return;
  throw std::runtime_error(
      "Die Convert-Methode im SteuernummerVerifier benoetigt eine gueltige defdatenSteuernummer! "
      "(IMetafeld::convert)");
}

// The display form as an expression: digits of the tax office, district, running number and check digit, then
// the Land. The texts between them are the host's and may be expressions themselves.
const Pattern& getDarstellungsmuster(const IFormatierung& formatierung) {
  const auto ziffern = [](std::uint32_t anzahl) { return "([0-9]{" + std::to_string(anzahl) + "})"; };
  // Groups 1 to 4 are the parts of the number and group 5 is the Land. parseDarstellung reads them
  // by position, so a capturing group within the host's texts would shift them. Lengths of 2, 3
  // and 4 give "([0-9]{2})", "([0-9]{3})" and "([0-9]{4})".
  return getCachedPattern(formatierung.getTextVorGruppe1() + ziffern(formatierung.getLaengeGruppe1()) +
                          formatierung.getTextVorGruppe2() + ziffern(formatierung.getLaengeGruppe2()) +
                          formatierung.getTextVorGruppe3() + ziffern(formatierung.getLaengeGruppe3()) +
                          formatierung.getTextVorPruefziffer() + ziffern(1) + "@([0-9]{2})");
}

// The stored form, or the empty text when `wert` is none of the Land after its "@".
std::string parseDarstellung(std::string_view wert, std::string_view land,
                             IDefdatenSteuernummer& steuernummern) {
  if (!isDigits(land, 2)) return {};
  const IFormatierung& formatierung =
      steuernummern.getSteuernummerDefinition(static_cast<std::int32_t>(toNumber(land)));
  Matcher matcher(getDarstellungsmuster(formatierung), wert);
  if (!matcher.matches()) return {};

  // The display form leaves out the first digits of the tax office, which are those of the Land.
  std::string steuernummer(land.substr(0, 4 - formatierung.getLaengeGruppe1()));
  // With three digits shown, Land 91 contributes "9" and group 1, say "102", completes 9102. With
  // two shown, both digits of the Land come first.
  steuernummer += matcher.group(1);
  // The fixed 0 is missing from the display form and has to be put back.
  steuernummer += '0';
  for (const std::size_t gruppe : {2, 3, 4}) steuernummer += matcher.group(gruppe);
  // Refuses digits of another Land, such as "201" with Land 91, which would give 9201. The second
  // test catches lengths from the host that do not add up to thirteen.
  return steuernummer.starts_with(land) && isBundeseinheitlich(steuernummer) ? steuernummer : "";
}

}  // namespace

FehlerId SteuernummerVerifier::check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const {
  if (!isBundeseinheitlich(wert)) return FehlerId::steuernummerForm;
  // Without the host's data a number of the right form counts as valid.
  if (!steuernummern) return FehlerId::keiner;
  const auto finanzamt = static_cast<std::int32_t>(toNumber(wert.substr(0, 4)));
  if (!steuernummern->checkBundesfinanzamtsnummer(finanzamt)) return FehlerId::steuernummerFinanzamt;
  return checkBundeseinheitlich(wert, finanzamt, *steuernummern);
}

KonvertierungsErgebnis SteuernummerVerifier::convertFromDisplay(std::string_view wert,
                                                                IDefdatenSteuernummer* steuernummern) const {
  requireSteuernummern(steuernummern);
  const std::size_t trenner = wert.find('@');
  if (trenner == std::string_view::npos) {
    // A missing "@" is treated as a wrong call and throws, whereas a number that does not fit its
    // Land comes back unchanged with a text.
    throw std::runtime_error("Der uebergebene String \"" + std::string(wert) +
                             "\" muss neben der Steuernummer in Oberflaechendarstellung, getrennt durch das "
                             "Zeichen '@', auch die Bundeslandnummer enthalten.");
  }
  std::string steuernummer;
  try {
    steuernummer = parseDarstellung(wert, wert.substr(trenner + 1), *steuernummern);
  } catch (const std::runtime_error&) {
    // The host does not know the Land, or not how it writes its numbers.
  }
  // Only form and Land have been tested by now. The check digit is left to check.
  if (!steuernummer.empty()) return {steuernummer, ""};
  return {std::string(wert),
          lookupFieldtypeErrorText(errorkey::ungueltigeSteuernummer, FehlerId::steuernummerForm)};
}

KonvertierungsErgebnis SteuernummerVerifier::convertToDisplay(std::string_view wert,
                                                              IDefdatenSteuernummer* steuernummern) const {
  requireSteuernummern(steuernummern);
  // Makes sure of thirteen digits before they are cut up below.
  if (check(wert, steuernummern) != FehlerId::keiner) {
    return {std::string(wert), "Konvertiere nur gültige Steuernummmern."};
  }
  const IFormatierung& formatierung = steuernummern->getSteuernummerDefinition(landOf(wert));
  const std::size_t finanzamt = formatierung.getLaengeGruppe1();
  const std::size_t bezirk = formatierung.getLaengeGruppe2();
  const std::size_t nummer = formatierung.getLaengeGruppe3();
  std::string anzeige = formatierung.getTextVorGruppe1();
  // Shows the last digits of the tax office: with three of them, 9102 gives "102".
  anzeige += wert.substr(4 - finanzamt, finanzamt);
  anzeige += formatierung.getTextVorGruppe2();
  anzeige += wert.substr(kBezirk, bezirk);
  anzeige += formatierung.getTextVorGruppe3();
  anzeige += wert.substr(kBezirk + bezirk, nummer);
  anzeige += formatierung.getTextVorPruefziffer();
  // Takes whatever is left. With a district of 3 and a running number of 4 digits it starts at
  // position 12, the check digit.
  anzeige += wert.substr(kBezirk + bezirk + nummer);
  anzeige += '@';
  // convertFromDisplay needs these two digits to choose the Land's form again.
  anzeige += wert.substr(0, 2);
  return {anzeige, ""};
}

FehlerId BundessteuernummerVerifier::check(std::string_view wert,
                                           IDefdatenSteuernummer* steuernummern) const {
  // Even the form goes untested without the host's data.
  if (!steuernummern) return FehlerId::keiner;
  // The form must be known before the shared check cuts the value. No tax office is handed over,
  // only -1, and each failure ends in the same id.
  const bool gueltig = wert.starts_with("91160") && isBundeseinheitlich(wert) &&
                       checkBundeseinheitlich(wert, -1, *steuernummern) == FehlerId::keiner;
  return gueltig ? FehlerId::keiner : FehlerId::bundessteuernummer;
}

FehlerId checkBundeseinheitlich(std::string_view steuernummer, std::int32_t finanzamt,
                                IDefdatenSteuernummer& steuernummern) {
  const std::int32_t land = landOf(steuernummer);
  const auto ziffern =
      steuernummer.substr(kBezirk, steuernummern.getSteuernummerDefinition(land).getLaengeGruppe2());
  // A Land whose district has length 0 gives -1, which keeps "no district" apart from a district
  // of "000", refused in the next line.
  const auto bezirk = ziffern.empty() ? -1 : static_cast<std::int32_t>(toNumber(ziffern));
  if (bezirk == 0) return FehlerId::steuernummerBezirk;
  // Comes before the check digit, so a number with an excluded form is reported as
  // steuernummerMuster even if its check digit is wrong too.
  if (isAusgeschlossen(steuernummer, steuernummern)) return FehlerId::steuernummerMuster;

  // The procedure may depend on tax office and district as well as on the Land, so it is asked for
  // with each number.
  const auto& verfahren = steuernummern.getPruefziffernverfahren(land, finanzamt, bezirk);
  const bool richtig = isTaxNumberCheckDigitValid(steuernummer, verfahren.getName(), verfahren.getFaktoren(),
                                                  verfahren.getSummanden());
  return richtig ? FehlerId::keiner : FehlerId::steuernummerPruefziffer;
}

}  // namespace ostralrules_54_0
