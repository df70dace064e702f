#include "host/zoltapi/tax_offices.h"

#include <algorithm>
#include <string_view>

namespace zolt::host {

using plugin2::iface::Pruefziffernverfahren;
using plugin2::iface::SteuernummerFormat;

namespace {

struct Schreibweise {
  const char* textVorFinanzamt;
  std::uint32_t finanzamt;
  const char* textVorBezirk;
  std::uint32_t bezirk;
  const char* textVorNummer;
  std::uint32_t nummer;
};

struct Land {
  std::int32_t nummer;  // first two digits of its tax offices and tax numbers
  std::string_view kuerzel;
  std::string_view name;
  Schreibweise schreibweise;
  const Pruefziffernverfahren& verfahren;
};

// Districts of a tax office, both ends included.
struct Bezirke {
  std::int32_t finanzamt;
  std::int32_t von;
  std::int32_t bis;
};

#include "host/zoltapi/tax_office_table.inc"

const Land* findLand(std::int32_t nummer) {
  const auto land = std::ranges::find(kLaender, nummer, &Land::nummer);
  return land == std::end(kLaender) ? nullptr : land;
}

bool isBerlinOhneAmt(std::int32_t finanzamt, std::int32_t bezirk) {
  return std::ranges::any_of(kBerlinOhneAmt, [&](const Bezirke& b) {
    return b.finanzamt == finanzamt && b.von <= bezirk && bezirk <= b.bis;
  });
}

}  // namespace

std::string getLandName(const std::string& kuerzel) {
  const auto* const land = std::ranges::find(kLaender, kuerzel, &Land::kuerzel);
  return land == std::end(kLaender) ? kuerzel : std::string(land->name);
}

bool ProcessContext::checkBundesfinanzamtsnummer(std::int32_t finanzamt) {
  return findLand(finanzamt / 100) != nullptr;
}

bool ProcessContext::checkFinanzamt(std::uint32_t finanzamt, std::int32_t) {
  return checkBundesfinanzamtsnummer(static_cast<std::int32_t>(finanzamt));
}

bool ProcessContext::checkLaenderkuerzel(const std::string& kuerzel) {
  return std::ranges::find(kLaender, kuerzel, &Land::kuerzel) != std::end(kLaender);
}

std::string ProcessContext::getLandZuFinanzamt(std::int32_t praefix) {
  const Land* land = findLand(praefix);
  return land ? std::string(land->kuerzel) : "";
}

SteuernummerFormat* ProcessContext::getSteuernummerDefinition(std::int32_t nummer) {
  const Land* land = findLand(nummer);
  if (!land) return nullptr;
  const Schreibweise& s = land->schreibweise;
  return new SteuernummerFormat{.laengeGruppe2 = s.bezirk,
                                .laengeGruppe1 = s.finanzamt,
                                .laengeGruppe3 = s.nummer,
                                .textVorGruppe1 = s.textVorFinanzamt,
                                .textVorGruppe2 = s.textVorBezirk,
                                .textVorGruppe3 = s.textVorNummer,
                                .textVorPruefziffer = ""};
}

Pruefziffernverfahren* ProcessContext::getPruefziffernverfahren(std::int32_t nummer, std::int32_t finanzamt,
                                                                std::int32_t bezirk) {
  const Land* land = findLand(nummer);
  if (!land) return nullptr;
  return new Pruefziffernverfahren(isBerlinOhneAmt(finanzamt, bezirk) ? kElferOhneAmt : land->verfahren);
}

std::vector<std::pair<std::string, std::string>> ProcessContext::getSteuernummerMuster(std::int32_t) {
  return {};
}

}  // namespace zolt::host
