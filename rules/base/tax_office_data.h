// What the verifiers of tax numbers ask the host: the Länder's number forms, check-digit procedures and tax
// offices.
//
// `land` is the number of a Land as tax numbers begin with it (91 and 92 for Bavaria). References stay valid
// until the next call on the same object, which is used by one thread at a time.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace ostralrules_54_0 {

// How a Land writes its tax numbers: three groups of digits and the check digit, each behind a text of its
// own.
class IFormatierung {
 public:
  virtual ~IFormatierung() = default;
  virtual std::uint32_t getLaengeGruppe2() const = 0;  // district
  virtual std::uint32_t getLaengeGruppe1() const = 0;  // last digits of the tax office number
  virtual std::uint32_t getZahl3() const = 0;          // has no meaning for the verifiers
  virtual std::uint32_t getLaengeGruppe3() const = 0;
  virtual std::string getTextVorGruppe1() const = 0;
  virtual std::string getTextVorGruppe2() const = 0;
  virtual std::string getTextVorGruppe3() const = 0;
  virtual std::string getTextVorPruefziffer() const = 0;
};

class IPruefziffernverfahrenDefinition {
 public:
  virtual ~IPruefziffernverfahrenDefinition() = default;
  virtual std::string getName() const = 0;
  virtual const std::vector<std::int32_t>& getFaktoren() const = 0;   // 12
  virtual const std::vector<std::int32_t>& getSummanden() const = 0;  // 12 for the "2er-Verfahren" only
};

class IDefdatenSteuernummer {
 public:
  virtual ~IDefdatenSteuernummer() = default;
  virtual const IFormatierung& getSteuernummerDefinition(std::int32_t land) = 0;
  virtual bool checkBundesfinanzamtsnummer(std::int32_t finanzamt) = 0;
  // `finanzamt` and `bezirk` narrow the choice where a Land has several procedures; -1: not known.
  virtual const IPruefziffernverfahrenDefinition& getPruefziffernverfahren(std::int32_t land,
                                                                           std::int32_t finanzamt,
                                                                           std::int32_t bezirk) = 0;
  // "BY" for 91; empty for a number that belongs to no Land.
  virtual std::string getLandZuFinanzamt(std::int32_t praefix) = 0;
  // Expressions that no valid number of the Land matches; the second texts have no meaning here.
  virtual const std::vector<std::pair<std::string, std::string>>& getSteuernummerMuster(
      std::int32_t land) = 0;
  virtual bool checkLaenderkuerzel(const std::string& kuerzel) = 0;
  virtual bool checkFinanzamt(std::uint32_t finanzamt, std::int32_t reserviert) = 0;  // second: always 0
};

}  // namespace ostralrules_54_0
