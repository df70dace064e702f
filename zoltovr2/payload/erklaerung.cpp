/*
 * Stores each Vorsatz item as an ordinary value of the block, at a path built from the item's row
 * in a table of names. getVorsatzPfad() is virtual, so the accessors inherited by the oXML class
 * read and write at its own paths without being overridden. Private Kennnummern live apart from
 * the values, in a map keyed by field occurrence.
 */
#include "zoltovr2/payload/erklaerung.h"

#include <utility>

#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {
namespace {

// In the order of Vorsatz: the names in the older form, then those of the oXML dialect.
constexpr std::pair<const char*, const char*> kVorsatzNamen[] = {
    {"unterfallart", "Unterfallart"},
    {"ordNrArt", "OrdNrArt"},
    {"vorgang", "Vorgang"},
    {"StNr", "StNr"},
    {"ID", "ID"},
    {"IDEhefrau", "IDEhefrau"},
    {"Zeitraum", "Zeitraum"},
    {"Erstelldatum", "Erstelldatum"},
    {"Erstellzeit", "Erstellzeit"},
    {"AbsName", "AbsName"},
    {"AbsStr", "AbsStr"},
    {"AbsPlz", "AbsPlz"},
    {"AbsOrt", "AbsOrt"},
};

}  // namespace

std::string OVRErklDaten::getFeldPfad(const IIdentifier& identifier) const { return getKurzPfad(identifier); }

void OVRErklDaten::dump() const {
  log(LogLevel::kProgress, "OVRErklDaten  Nutzdaten eines Erklaerungssteuerfalls inklusive Vorsatzdaten");
  OVRDaten::dump();
}

std::string OVRErklDaten::getPrivateKennnummer(const IIdentifier& identifier) const {
  const auto found = privateKennnummern_.find(identifier);
  return found == privateKennnummern_.end() ? std::string() : found->second;
}

void OVRErklDaten::addPrivateKennnummer(const IIdentifier& identifier, std::string kennnummer) {
  // try_emplace leaves an existing entry untouched, so the first Kennnummer survives the throw.
  if (privateKennnummern_.try_emplace(OVRIdentifier(identifier), std::move(kennnummer)).second) return;
  throw PrivateKennnummerFehler("Unter " + identifier.getName() +
                                " ist bereits eine private Kennnummer hinterlegt worden");
}

std::string OVRErklDaten::getVorsatzPfad(Vorsatz vorsatz) const {
  // The enum value is the row in the table, so both must change together: kOrdNrArt is 1 and gives
  // "/Vorsatzdat/Vorsatzdaten/ordNrArt".
  return std::string("/Vorsatzdat/Vorsatzdaten/") + kVorsatzNamen[static_cast<std::size_t>(vorsatz)].first;
}

std::string OVRErklDaten::getVorsatz(Vorsatz vorsatz) const {
  return getWert(OVRIdentifier(getVorsatzPfad(vorsatz), false));
}

void OVRErklDaten::setVorsatz(Vorsatz vorsatz, std::string text) {
  // `false` gives the indices (1, 1) whatever the depth of the path. getVorsatz() must pass the
  // same, or it would look under another key.
  addWert(OVRIdentifier(getVorsatzPfad(vorsatz), false), std::move(text));
}

std::string OVROErklDaten::getFeldPfad(const IIdentifier& identifier) const {
  return getIndexPfad(identifier);
}

void OVROErklDaten::dump() const {
  log(LogLevel::kProgress,
      "OVROErklDaten  Nutzdaten eines oXML-Erklaerungssteuerfalls inklusive Vorsatzdaten");
  OVRDaten::dump();
}

std::string OVROErklDaten::getStNr() const {
  // The base getter still reads "/Vorsatz/StNr" here, because its path comes from this class's
  // getVorsatzPfad().
  return getOrdNrArt() == "S" ? OVRErklDaten::getStNr()
                              : getWert(OVRIdentifier("/Vorsatz/Ordnungsbegriff", false));
}

std::string OVROErklDaten::getVorsatzPfad(Vorsatz vorsatz) const {
  return std::string("/Vorsatz/") + kVorsatzNamen[static_cast<std::size_t>(vorsatz)].second;
}

}  // namespace zolt::ovr2
