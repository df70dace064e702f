// What the host knows about tax offices and tax numbers. A host makes a ProcessContext (tax_offices.h).
//
// `land`: the first two digits of a tax number in its nationwide form of 13 digits. A Land may have several:
// 91 and 92 for Bavaria.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

// How a Land writes its tax numbers: tax office, district, number and check digit, each behind a text of its
// own. The texts are used inside regular expressions, so they hold nothing but digits, blanks and "/".
struct SteuernummerFormat {
  std::uint32_t laengeGruppe2 = 0;  // district
  std::uint32_t laengeGruppe1 = 0;  // last digits of the tax office
  std::uint32_t zahl3 = 0;          // not in use
  std::uint32_t laengeGruppe3 = 0;  // number; 5 + group 2 + group 3 is always 12
  std::string textVorGruppe1;
  std::string textVorGruppe2;
  std::string textVorGruppe3;
  std::string textVorPruefziffer;
};

struct Pruefziffernverfahren {
  std::string name;
  std::vector<std::int32_t> faktoren;   // 12
  std::vector<std::int32_t> summanden;  // 12 for the "2er-Verfahren", otherwise none
};

// Used by one thread at a time.
class ZOLT_API IProcessContext {
 public:
  virtual ~IProcessContext();
  virtual bool checkBundesfinanzamtsnummer(std::int32_t finanzamt) = 0;  // four digits
  virtual bool checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserved) = 0;
  virtual bool checkLaenderkuerzel(const std::string& kuerzel) = 0;  // "BY"
  virtual std::string getLandZuFinanzamt(std::int32_t praefix) = 0;  // 91: "BY"; empty when there is none
  // The caller deletes both records. Null when no Land has that number.
  virtual SteuernummerFormat* getSteuernummerDefinition(std::int32_t land) = 0;
  // `finanzamt` and `bezirk` choose where a Land has several procedures; -1: not known.
  virtual Pruefziffernverfahren* getPruefziffernverfahren(std::int32_t land, std::int32_t finanzamt,
                                                          std::int32_t bezirk) = 0;
  // Expressions that no valid tax number of the Land matches as a whole; the second texts have no meaning.
  virtual std::vector<std::pair<std::string, std::string>> getSteuernummerMuster(std::int32_t land) = 0;
};

}  // namespace zolt::plugin2::iface
