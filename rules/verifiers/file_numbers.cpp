/*
 * Checks two kinds of file number and converts the first between stored and display form. For
 * EWAzVerifier the leading digits select a row of the table of Länder, and that row decides
 * length, mark digit, display mask and check digit procedure. The checks run from form through tax
 * office and mark digit to check digit, and the first failure decides the id. Later steps read
 * fixed positions that only the check of the form guarantees. A failed conversion returns its
 * input unchanged with a text.
 */
#include "rules/verifiers/file_numbers.h"

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <stdexcept>
#include <string>

#include "rules/base/tax_office_data.h"
#include "rules/verifiers/digits.h"
#include "rules/verifiers/error_keys.h"
#include "rules/verifiers/land_tables.h"
#include "rules/verifiers/tax_number.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::size_t kKennziffer = 4;  // where the digit stands that marks the kind of number

void requireSteuernummern(const IDefdatenSteuernummer* steuernummern) {
  if (!steuernummern) throw std::invalid_argument("Der Parameter IDefdatenSteuernummer ist nullptr.");
}

// Bavaria and Nordrhein-Westfalen are known by the first digit, the other Länder by the first two.
const EWAzLand* landOf(std::string_view wert) {
  // "9102..." is looked up as 9 and "2801..." as 28, matching the field nummer of the table.
  const std::size_t stellen = wert.starts_with('5') || wert.starts_with('9') ? 1 : 2;
  const std::string_view land = wert.substr(0, stellen);
  return isDigits(land) ? findEWAzLand(static_cast<int>(toNumber(land))) : nullptr;
}

bool hasForm(std::string_view wert, const EWAzLand& land) {
  // The length in the table leaves out the mark digit, hence the one added: Bavaria has 18, so 19
  // digits are required. This test must come first, because the lines below index into the value.
  if (!isDigits(wert, land.laenge + 1)) return false;
  const char kennziffer = wert[kKennziffer];
  // Admits the marks of all Länder. In a Bavarian number a 7 is thus ewAzForm, while a 0 passes
  // here and is reported by check as ewAzKennziffer.
  if (kennziffer != '0' && kennziffer != '4' && kennziffer != '5') return false;
  if (land.kuerzel == "SH") {
    const auto bezirk = toNumber(wert.substr(5, 3));
    return bezirk >= 1 && bezirk <= 898;
  }
  if (land.kuerzel == "NW") return wert[8] == '1' || wert[8] == '3';
  return true;
}

bool isPruefzifferRichtig(std::string_view wert, int finanzamt, EWAzVerfahren verfahren,
                          IDefdatenSteuernummer& steuernummern) {
  // The weights count positions without the mark digit, so it is cut out and the check digit stays
  // last.
  const std::string ziffern = std::string(wert.substr(0, kKennziffer)).append(wert.substr(kKennziffer + 1));
  const int pruefziffer = ziffern.back() - '0';
  const auto passtZu = [&](std::initializer_list<int> gewichte) {
    return weightedSum(ziffern, gewichte) % 10 == pruefziffer;
  };
  switch (verfahren) {
    case EWAzVerfahren::wieBY:
      // There is one weight fewer than digits, since the check digit is not weighted. For
      // 9102412345678901233 the sum is 243, and 243 % 10 gives the final 3.
      return passtZu({0, 5, 4, 3, 2, 7, 6, 5, 4, 3, 2, 7, 6, 5, 4, 3, 2});
    case EWAzVerfahren::wieNI:
      return passtZu({0, 0, 1, 3, 7, 1, 3, 7, 1, 3, 7, 1, 3, 7, 1, 3, 7});
    case EWAzVerfahren::wieNW:
      return passtZu({0, 1, 2, 3, 4, 7, 8, 9, 2, 3, 4, 7, 8});
    case EWAzVerfahren::wieBW:
      // Leaves out the first two digits and takes the next fifteen. Their sum and the check digit
      // must together be a multiple of 10.
      return (luhnSum(std::string_view(ziffern).substr(2, 15), 0) + pruefziffer) % 10 == 0;
    case EWAzVerfahren::steuernummer:
      // Passes the value with its mark digit 0, which belongs to the thirteen digits of a tax
      // number. Any objection, also one to the district, comes out as ewAzPruefziffer.
      return checkBundeseinheitlich(wert, finanzamt, steuernummern) == FehlerId::keiner;
  }
  return false;
}

std::string fehlertext() {
  return UtilFehlerLookup().getFehlertext(errorkey::ungueltigesEinheitswertAktenzeichen, FehlerId::ewAzForm);
}

// The stored form, or the empty text when `wert` is none of the Land after its "@".
std::string parseDarstellung(std::string_view wert, IDefdatenSteuernummer& steuernummern) {
  const std::size_t trenner = wert.find('@');
  if (trenner == std::string_view::npos) return {};
  const std::string kuerzel(wert.substr(trenner + 1));
  const EWAzLand* land = findEWAzLand(kuerzel);
  if (!land || !steuernummern.checkLaenderkuerzel(kuerzel)) return {};
  // Guarantees the number of digits on which the slicing below relies.
  if (!getDarstellungsmuster(*land).matches(wert)) return {};

  std::string ziffern;
  std::ranges::copy_if(wert.substr(0, trenner), std::back_inserter(ziffern), isDigit);
  // The display form leaves out the first digits of the tax office, which are those of the Land.
  const std::string nummer = std::to_string(land->nummer);
  // For 10212345678901233@BY this is "9" and "102", so 9102. The mark 4 and the other digits
  // follow.
  const std::string finanzamt =
      nummer.substr(0, 4 - land->stellenFinanzamt) + ziffern.substr(0, land->stellenFinanzamt);
  // With two-digit Länder the shown digits repeat the second digit of the Land. For Brandenburg
  // (30), "146" would give 3146, which belongs to another Land and is refused.
  if (!finanzamt.starts_with(nummer)) return {};
  return finanzamt + std::to_string(land->kennziffer) + ziffern.substr(land->stellenFinanzamt);
}

// Check digit of the file number of a tax offence, computed from its fifteen other digits. The product leaves
// 64 bits; numbers in use carry the digit that its wrapped, signed value gives.
int strafAzPruefziffer(std::int64_t ziffern) {
  // Multiplies unsigned, because overflow of a signed product is undefined, and then reads the
  // result as signed.
  const auto produkt = static_cast<std::int64_t>(static_cast<std::uint64_t>(ziffern) * 298'765'432u);
  // The remainder takes the sign of the product and lies between -10 and 10. The bracket is thus 1
  // to 21, and the result is one digit.
  return static_cast<int>((11 - produkt % 11) % 10);
}

}  // namespace

FehlerId EWAzVerifier::check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const {
  requireSteuernummern(steuernummern);
  const EWAzLand* land = landOf(wert);
  if (!land || !hasForm(wert, *land)) return FehlerId::ewAzForm;

  const auto finanzamt = static_cast<int>(toNumber(wert.substr(0, 4)));
  // The host is asked only about offices that the table does not list.
  if (!isEWAzFinanzamt(finanzamt) &&
      !steuernummern->checkFinanzamt(static_cast<std::uint32_t>(finanzamt), 0)) {
    return FehlerId::ewAzFinanzamt;
  }
  if (wert[kKennziffer] - '0' != land->kennziffer) return FehlerId::ewAzKennziffer;
  return isPruefzifferRichtig(wert, finanzamt, land->verfahren, *steuernummern) ? FehlerId::keiner
                                                                                : FehlerId::ewAzPruefziffer;
}

KonvertierungsErgebnis EWAzVerifier::convertFromDisplay(std::string_view wert,
                                                        IDefdatenSteuernummer* steuernummern) const {
  requireSteuernummern(steuernummern);
  const std::string aktenzeichen = parseDarstellung(wert, *steuernummern);
  if (aktenzeichen.empty()) return {std::string(wert), fehlertext()};
  return {aktenzeichen, ""};
}

KonvertierungsErgebnis EWAzVerifier::convertToDisplay(std::string_view wert,
                                                      IDefdatenSteuernummer* steuernummern) const {
  if (check(wert, steuernummern) != FehlerId::keiner) {
    return {std::string(wert), "Konvertiere nur gültige Aktenzeichen. " + fehlertext()};
  }
  // Not null here, because check has already found the Land for the same value.
  const EWAzLand& land = *landOf(wert);
  std::string anzeige(wert.substr(kKennziffer - land.stellenFinanzamt, land.stellenFinanzamt));
  anzeige += wert.substr(kKennziffer + 1);
  anzeige += '@';
  anzeige += land.kuerzel;
  return {anzeige, ""};
}

FehlerId StrafAzVerifier::check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const {
  // The length is tested first, so that position 4 and the part from 5 exist.
  if (wert.size() != 17 || wert[4] != 'D' || !isDigits(wert.substr(0, 4)) || !isDigits(wert.substr(5))) {
    return FehlerId::strafAzForm;
  }
  const auto finanzamt = toNumber(wert.substr(0, 4));
  // Without the host's data the tax office goes unchecked, but form and check digit are still
  // tested.
  if (steuernummern && !steuernummern->checkBundesfinanzamtsnummer(static_cast<std::int32_t>(finanzamt))) {
    return FehlerId::strafAzFinanzamt;
  }
  // Joins the digits around the "D" without the check digit: 9143D202400123451 gives
  // 914320240012345.
  const std::int64_t ziffern = finanzamt * 100'000'000'000 + toNumber(wert.substr(5, 11));
  return strafAzPruefziffer(ziffern) == wert.back() - '0' ? FehlerId::keiner : FehlerId::strafAzPruefziffer;
}

}  // namespace ostralrules_54_0
