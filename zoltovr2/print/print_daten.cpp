/*
 * Answers the questions of the print engine and the print classes about one block from two
 * sources: values come from the block, and what a field is and how it looks comes from the
 * Datenart's meta data. Values are asked for by identifier, by path or by name; a name is first
 * turned into a path through the meta data. Type, format and Kennzahl go through findFeld, which
 * looks up the field's description by name. The constructor reorders the block, so it has to run
 * before anything iterates over the values. The iterators share one store of identifiers, which
 * belongs to this object.
 */
#include "zoltovr2/print/print_daten.h"

#include <boost/any.hpp>
#include <map>
#include <stdexcept>
#include <utility>

#include "rules/base/exceptions.h"
#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/group_order.h"

namespace zolt::ovr2 {

using namespace ostralrules_54_0;
using plugin2::iface::IPrintDatenIterator;
using plugin2::iface::IPrintIdentifier;

namespace {

// Null for an identifier that did not come from a block.
const OVRIdentifier* toOwn(const IPrintIdentifier& identifier) {
  // The pointer form of the cast answers null where the reference form would throw. Callers pass
  // that null on to the block.
  return dynamic_cast<const OVRIdentifier*>(&identifier);
}

}  // namespace

PrintDaten::PrintDaten(OVRDaten& block, std::uint32_t blockIndex, std::uint32_t blockCount,
                       const IOVValidator& validator,
                       const plugin2::iface::IDeliveryParameters& deliveryParameters, std::string pdfName,
                       print2::IPrintParameters& printParameters)
    : block_(block),
      blockIndex_(blockIndex),
      blockCount_(blockCount),
      meta_(validator.getMeta()),
      deliveryParameters_(deliveryParameters),
      printParameters_(printParameters),
      pdfName_(std::move(pdfName)) {
  // Read only in getOberflaechenwert, where it goes to the conversion of enumeration values.
  darstellung_.setWert(KEY_KonvertiereEnumerationen, "j");
  orderIndexedGroups(block_, meta_);
}

std::string PrintDaten::getWert(const IPrintIdentifier& identifier) const {
  return block_.getWert(toOwn(identifier));
}

std::unique_ptr<IPrintDatenIterator> PrintDaten::createIterator() const {
  return block_.createPrintIterator(identifiers_);
}

std::string PrintDaten::getFeldPfad(const IPrintIdentifier& identifier) const {
  return block_.getFeldPfad(toOwn(identifier));
}

std::string PrintDaten::getReferenzId(const IPrintIdentifier& identifier) const {
  return block_.getRabeDaten().getReferenzId(toOwn(identifier));
}

std::string PrintDaten::getKennzahl(const IPrintIdentifier& identifier) const {
  return getSbKz(identifier).second;
}

std::string PrintDaten::getSachbereich(const IPrintIdentifier& identifier) const {
  return getSbKz(identifier).first;
}

// Sachbereich first, Kennzahl second. Both getters come through here, so
// setKennzahlIgnoriert(true) empties the Sachbereich as well as the Kennzahl.
std::pair<std::string, std::string> PrintDaten::getSbKz(const IPrintIdentifier& identifier) const {
  if (kennzahlIgnoriert_) return {};
  const IMetaFeld* const feld = findFeld(identifier.getName());
  if (!feld) return {};
  const IndexVector& indices = identifier.getIndices();
  std::string indexWert;
  // Some fields need the value of another field to find their Kennzahl. The cast throws on an
  // empty value, so a field without such a need must hold a null pointer here.
  const auto* const indexFeld =
      boost::any_cast<const IMetaFeld*>(feld->getWert(KEY_IndexFieldRequired4SbKzQuery));
  if (indexFeld) {
    // It belongs to one of the groups around the field.
    const auto& pfad = boost::any_cast<const std::string&>(indexFeld->getWert(KEY_PfadName));
    // Keeps the outer indices that both fields share and adds 1 for the index field itself. With
    // indices {2, 3, 5} and a depth of 2, {2, 3} remains and becomes {2, 3, 1}. If there are fewer
    // indices than the depth, 1 fills the gap: {2} becomes {2, 1} and then {2, 1, 1}.
    IndexVector indexFeldIndices = indices;
    indexFeldIndices.resize(pathDepth(pfad), 1);
    indexFeldIndices.push_back(1);
    indexWert = block_.getWert(OVRIdentifier(pfad, std::move(indexFeldIndices)));
  }
  // indexWert is still empty when the field needs no index field.
  return feld->getSbKz(indices, indexWert);
}

std::string PrintDaten::getFeldtyp(const IPrintIdentifier& identifier) const {
  return getText(identifier, KEY_Feldtyp);
}

std::string PrintDaten::getSonderdruck(const IPrintIdentifier& identifier) const {
  return getText(identifier, KEY_Sonderdruck);
}

std::string PrintDaten::getFormat(const IPrintIdentifier& identifier) const {
  return getText(identifier, KEY_Format);
}

std::string PrintDaten::getText(const IPrintIdentifier& identifier, std::string_view key) const {
  const IMetaFeld* const feld = findFeld(identifier.getName());
  if (!feld) return {};
  // A key without a value gives empty text, just as an unknown field does. A value that is not a
  // string makes the cast throw.
  const boost::any& wert = feld->getWert(key);
  return wert.empty() ? std::string() : boost::any_cast<const std::string&>(wert);
}

std::int32_t PrintDaten::getNachkommastellen(const IPrintIdentifier& identifier) const {
  const IMetaFeld* const feld = findFeld(identifier.getName());
  if (!feld) return 0;
  const boost::any& wert = feld->getWert(KEY_Nachkommastellen);
  // -1 means that the field is known but sets no number of decimals; an unknown field gives 0.
  return wert.empty() ? -1 : boost::any_cast<std::int32_t>(wert);
}

std::string PrintDaten::getOberflaechenwert(const std::string& feldName, const std::string& wert) const {
  const IMetaFeld* const feld = findFeld(feldName);
  if (!feld) return wert;
  // This cast works on a pointer, so a missing type gives null instead of an exception, and the
  // value is then returned unconverted.
  const auto* const typ = boost::any_cast<std::string>(&feld->getWert(KEY_Feldtyp));
  if (!typ || *typ != feldtyp::Enumeration) {
    log(LogLevel::kProgress, "Oberflaechenwert konnte nicht bestimmt werden, Feldname: " + feldName);
    return wert;
  }
  try {
    return feld->convert(wert, &darstellung_, true, nullptr);
  } catch (const FormalUngueltigException&) {
    // A value outside the enumeration is printed as it stands. Other exceptions from the
    // conversion go on to the caller.
    log(LogLevel::kWarning, "Schluesselwert '" + wert + "' ist fuer " + feldName + " nicht definiert");
    return wert;
  }
}

const IMetaFeld* PrintDaten::findFeld(const std::string& name) const {
  // The log stays silent when the first underscore is at position 1, as in "/_Vorsatz". In "/a_b"
  // it is at position 2, so that name is logged.
  const auto* const feld = boost::any_cast<const IMetaFeld*>(meta_.getWertParams(KEY_MetaFeld, {name}));
  // Names like "/_Vorsatz" are not the Datenart's.
  if (!feld && name.find('_') != 1)
    log(LogLevel::kWarning, "Meta-Informationen zum Feld " + name + " nicht gefunden");
  return feld;
}

bool PrintDaten::isK7DV() const { return boost::any_cast<bool>(meta_.getWert(KEY_K7DV)); }

OVRDaten::Werte::Iterator PrintDaten::findFirst(const std::string& pfad) const {
  const OVRIdentifier first(pfad, isK7DV());
  requireIndices(first.getIndices());
  // block_ is a reference, so the const of this method does not extend to the block; std::as_const
  // adds it.
  return std::as_const(block_).getWerte().find(first);
}

bool PrintDaten::createIterator(const std::string& pfad,
                                std::shared_ptr<IPrintDatenIterator>& iterator) const {
  const OVRDaten::Werte& werte = block_.getWerte();
  const auto first = findFirst(pfad);
  if (first == werte.end()) return false;
  // The range runs to the end of the block's values, not just to the last one under this path.
  // When nothing is found, `iterator` keeps what it held.
  iterator = std::make_shared<OVRDatenIterator>(first, werte.end(), identifiers_);
  return true;
}

bool PrintDaten::hasField(const std::string& pfad) const {
  return findFirst(pfad) != std::as_const(block_).getWerte().end();
}

bool PrintDaten::getPfadName(const std::string& feldName, std::string& pfad) const {
  try {
    // If the lookup throws, the assignment does not happen and `pfad` stays unchanged.
    pfad = getMetaPfadName(feldName, meta_);
    return true;
  } catch (const std::runtime_error&) {
    return false;
  }
}

std::string PrintDaten::getWertByName(const std::string& feldName) const {
  std::string pfad;
  if (!getPfadName(feldName, pfad)) {
    throw print2::AbortPrintException(
        "Feld \"" + feldName + "\" ist nicht in Daten vorhanden oder ist nicht eindeutig.",
        "zoltovr2/print/PrintDaten", __LINE__);
  }
  return block_.getWert(OVRIdentifier(pfad, true));
}

std::string PrintDaten::getSteuernummer() const {
  // Held in a local variable because the loop below refers to the map inside it.
  const boost::any felder =
      meta_.getWertParams(KEY_ALL_AnnotatedEntities, {std::string(ANNOTATION_Steuernummer)});
  if (felder.empty()) return {};
  // The map is sorted by path, so the first path in text order with a value wins. If the first
  // marked field is empty and the second holds "123", the answer is "123".
  for (const auto& [pfad, annotation] : boost::any_cast<const std::map<std::string, std::string>&>(felder))
    if (std::string wert = block_.getWert(OVRIdentifier(pfad, true)); !wert.empty()) return wert;
  return {};
}

}  // namespace zolt::ovr2
