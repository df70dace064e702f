/*
 * Holds the values of a delivery's blocks and answers by identifier. Access to values checks the
 * indices first and then goes to werte_, the store that the iterators walk as well. The dumps
 * report to the host's log, and getMetaPfadName() stands apart: it asks the metadata for the path
 * of a field.
 */
#include "zoltovr2/payload/daten.h"

#include <boost/any.hpp>
#include <stdexcept>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "util/exceptions.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {
namespace {

using ostralrules_54_0::IMetaFeld;

std::string toText(const IndexVector& indices) {
  std::string text;
  for (const Index index : indices) text += (text.empty() ? "" : ", ") + std::to_string(index);
  return text;
}

void requireTh12(const std::string& nutzdatenHeaderVersion) {
  // Compared as text, so a version that is not yet set fails like any other.
  if (nutzdatenHeaderVersion == "12") return;
  throw exception::ZoltException(util::ZOLT_GLOBAL_FUNKTION_NICHT_UNTERSTUETZT,
                                 "Interner Fehler: Nutzdatenheader-Element ungueltig");
}

}  // namespace

std::string OVRDaten::getWert(const IIdentifier& identifier) const {
  requireIndices(identifier.getIndices());
  const auto found = werte_.find(identifier);
  // A missing field and one stored with an empty text give the same answer.
  return found == werte_.end() ? std::string() : found.wert();
}

std::string OVRDaten::getFeldPfad(const IIdentifier& identifier) const {
  return nutzdatenPfad_ + getIndexPfad(identifier);
}

std::unique_ptr<ostralrules_54_0::IDatenIterator> OVRDaten::createIterator() const {
  return werte_.createIterator();
}

std::unique_ptr<plugin2::iface::IPrintDatenIterator> OVRDaten::createPrintIterator(
    KeptIdentifiers& identifiers) const {
  // The iterator refers to werte_ and adds to `identifiers`, so the block and the set must both
  // outlive it.
  return std::make_unique<OVRDatenIterator>(werte_.begin(), werte_.end(), identifiers);
}

void OVRDaten::addWert(const IIdentifier& identifier, std::string wert) {
  requireIndices(identifier.getIndices());
  werte_.assign(identifier, std::move(wert));
}

bool OVRDaten::insertWert(const IIdentifier& identifier, std::string wert) {
  requireIndices(identifier.getIndices());
  return werte_.insert(identifier, std::move(wert));
}

void OVRDaten::addEigenenWert(const IIdentifier& identifier, std::string wert) {
  // Stored first: if this throws, the name is not marked. The mark covers all occurrences of the
  // name and stays when setWerte() exchanges the values.
  addWert(identifier, std::move(wert));
  eigeneFelder_.insert(identifier.getName());
}

void OVRDaten::dump() const {
  // Asked once in advance, so that no texts are built for each field when nobody wants them.
  if (!isLogged(LogLevel::kStep)) return;
  log(LogLevel::kStep, "OVRDaten  Nutzdaten mit " + std::to_string(werte_.size()) + " Feldern.");
  for (const auto& [identifier, wert] : werte_) {
    log(LogLevel::kStep, "OVRDaten  " + identifier.getName() + " (" + toText(identifier.getIndices()) +
                             "), Usb: " + std::to_string(identifier.getId()) +
                             ", Index Lieferung: " + OVRIdentifier(identifier).getIndexLieferung());
  }
}

const std::string& OVRDaten::getTh12Text() const {
  requireTh12(nutzdatenHeaderVersion_);
  return th12Text_;
}

void OVRDaten::setTh12Text(const std::string& text) {
  // setNutzdatenHeaderVersion("12") has to come before this call. If the version changes later,
  // the text is kept but getTh12Text() throws.
  requireTh12(nutzdatenHeaderVersion_);
  th12Text_ = text;
}

void OVRNutzdatenListe::dump() const {
  // Needs no test of the level, as log() makes it; the one below saves walking the blocks.
  log(LogLevel::kProgress,
      "OVRNutzdatenListe  Nutzdatenliste mit " + std::to_string(blocks_.size()) + " Nutzdatensaetzen");
  if (!isLogged(LogLevel::kStep)) return;
  std::size_t number = 0;
  for (const auto& block : blocks_) {
    // Counted from 1, whereas at() counts from 0: "1. Nutzdatensatz" is at(0).
    log(LogLevel::kStep, "OVRNutzdatenListe  - " + std::to_string(++number) + ". Nutzdatensatz:");
    block->dump();
  }
}

OVRDaten& OVRNutzdatenListe::at(std::size_t index) const {
  if (index >= blocks_.size()) throw std::out_of_range("invalid vector subscript");
  return *blocks_[index];
}

std::string getMetaPfadName(const std::string& feldName, const ostralrules_54_0::IMetaDatenartVZApp& meta) {
  const std::string feld = "zum Feld \"" + feldName + "\" ";
  try {
    const auto* metaFeld =
        boost::any_cast<const IMetaFeld*>(meta.getWertParams(ostralrules_54_0::KEY_MetaFeld, {feldName}));
    // Caught by the second handler below, so the caller gets this text behind "Es liegen keine
    // entsprechenden Meta-Informationen".
    if (!metaFeld) throw std::runtime_error("Meta-Informationen " + feld + "koennen nicht geladen werden");
    return boost::any_cast<std::string>(metaFeld->getWert(ostralrules_54_0::KEY_PfadName));
  } catch (const boost::bad_any_cast& error) {
    throw std::runtime_error("Meta-Informationen " + feld +
                             "liegen nicht im richtigen Format vor: " + error.what());
  } catch (const std::runtime_error& error) {
    throw std::runtime_error("Es liegen keine entsprechenden Meta-Informationen " + feld +
                             "vor: " + error.what());
  }
}

}  // namespace zolt::ovr2
