/*
 * Passes the findings of the rules to the host's result list and counts hints and errors apart.
 * Both ways in build their entry through makeEntry, which joins what the finding says with the
 * block's ticket and values and with the field's metadata. The ticket text and two switches are
 * worked out once, in the constructor; the switches decide how a field is named and whether one
 * kind of error is left out.
 */
#include "zoltovr2/validator/findings_adapter.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/verifiers/error_keys.h"
#include "util/text.h"
#include "zoltovr2/payload/erklaerung.h"

namespace zolt::ovr2 {

using namespace ostralrules_54_0;
using plugin2::iface::IndexFelder;
using plugin2::iface::IResultEntry;

namespace {

// Empty when the field has no such text.
std::string getText(const IMetaFeld& feld, std::string_view key) {
  const boost::any& wert = feld.getWert(key);
  // A value of another type than std::string makes any_cast throw.
  return wert.empty() ? "" : boost::any_cast<std::string>(wert);
}

// The value of a group's key field in the occurrence that a finding stands in, or the one that it has when
// none is given.
std::string getKeyValue(const OVRDaten& block, const IMetaFeld& keyField, const IndexVector& ofFinding) {
  std::string pfad = getText(keyField, KEY_PfadName);
  const auto levels = static_cast<std::size_t>(std::ranges::count(pfad, '/'));
  // Keeps the indices of the groups around the key field, then asks for the first key field in
  // that occurrence. A key "/A/B/Key" has 3 levels, so {1, 4, 2, 7} becomes {1, 4, 2} and then {1,
  // 4, 1}. There must be at least one level and one index, as back() needs an element.
  IndexVector indices(ofFinding.begin(), ofFinding.begin() + std::min(levels, ofFinding.size()));
  indices.back() = 1;
  const auto found = block.getWerte().find(OVRIdentifier(std::move(pfad), std::move(indices)));
  const bool isGiven = found != block.getWerte().end() && !found.wert().empty();
  return isGiven ? shortened(found.wert()) : getText(keyField, KEY_SValue);
}

}  // namespace

std::string shortened(std::string_view text) {
  const std::string start = util::utf8Left(text, 200);
  // Fewer bytes than before mean that something was cut; only then does the ellipsis follow.
  return start.size() < text.size() ? start + "…" : start;
}

std::string ticketInFindings(const std::string& ticket) {
  if (ticket.size() <= 1000) return ticket;
  // The hash covers the whole ticket, so long tickets with the same start can still be told apart.
  // std::hash need not give the same number in another run of the program.
  return shortened(ticket) + std::to_string(std::hash<std::string>()(ticket));
}

OvrErgebnisAdapter::OvrErgebnisAdapter(const plugin2::iface::IDeliveryParameters& parameters,
                                       const OVRDaten& block, const IMetaDatenartVZApp& meta,
                                       plugin2::iface::IResultList& results)
    : block_(block),
      ticket_(ticketInFindings(block.getNutzdatenTicket())),
      meta_(meta),
      results_(results),
      testCase_(parameters.isTestCase()) {
  // The pointer form of any_cast gives null for a missing or differently typed value, which counts
  // as false here.
  const bool* const k7dv = boost::any_cast<bool>(&meta.getWert(KEY_K7DV));
  k7dv_ = k7dv && *k7dv;
}

void OvrErgebnisAdapter::addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                                    const IIdentifier& identifier, const std::string& text) {
  results_.addHintEntry(*makeEntry(regel, fehlerSchluessel, identifier, text));
  ++hinweise_;
}

void OvrErgebnisAdapter::addFehler(const std::string& regel, const std::string& fehlerSchluessel,
                                   const IIdentifier& identifier, const std::string& text) {
  // In a test case this one error is neither listed nor counted.
  if (testCase_ && fehlerSchluessel == errorkey::testIDNummer) return;
  results_.addErrorEntry(*makeEntry(regel, fehlerSchluessel, identifier, text));
  ++fehler_;
}

std::unique_ptr<IResultEntry> OvrErgebnisAdapter::makeEntry(const std::string& regel,
                                                            const std::string& fehlerSchluessel,
                                                            const IIdentifier& identifier,
                                                            const std::string& text) const {
  const std::string& feld = identifier.getName();
  const IndexVector& indices = identifier.getIndices();
  // A missing key is passed to the host as index 0.
  const Index ersterIndex = indices.front() == index::kKeyMissing ? 0 : indices.front();

  std::unique_ptr<IResultEntry> entry(results_.createEntry());
  entry->setNutzdatenTicket(ticket_);
  entry->setFeldName(k7dv_ ? getIndexPfad(identifier) : std::string(getBlattName(feld)));
  entry->setLetzterIndex(std::to_string(indices.back()));
  entry->setErsterIndex(std::to_string(ersterIndex));
  if (const std::string id = getIdText(identifier); !id.empty()) entry->setId(id);
  if (const auto* erklaerung = dynamic_cast<const OVRErklDaten*>(&block_))
    entry->setPrivateKennnummer(erklaerung->getPrivateKennnummer(identifier));
  entry->setVordruckZeilennummer(getVordruckZeilennummer(feld));
  entry->setIndexFelder(getIndexFelder(identifier));
  entry->setRegelName(regel);
  entry->setFehlerSchluessel(fehlerSchluessel);
  entry->setText(text);
  return entry;
}

std::string OvrErgebnisAdapter::getVordruckZeilennummer(const std::string& feld) const {
  // An unknown field has to come as a null pointer inside the any; an empty any would throw here.
  const auto* const metaFeld = boost::any_cast<const IMetaFeld*>(meta_.getWertParams(KEY_MetaFeld, {feld}));
  const std::string zeile = metaFeld ? getText(*metaFeld, KEY_VordruckZeilennummer) : "";
  // A "0" in the metadata is treated like a missing line number.
  return zeile == "0" ? "" : zeile;
}

// Of all groups around the field, the outermost first.
IndexFelder OvrErgebnisAdapter::getIndexFelder(const IIdentifier& identifier) const {
  IndexFelder indexFelder;
  const std::string& pfad = identifier.getName();
  // Starts behind the leading slash: "/A/B/Feld" asks for "/A" and then "/A/B", but not for the
  // field itself. The first path without a container ends the search.
  for (auto end = pfad.find('/', 1); end != std::string::npos; end = pfad.find('/', end + 1)) {
    const auto* const container =
        boost::any_cast<const IMetaContainer*>(meta_.getWertParams(KEY_MetaContainer, {pfad.substr(0, end)}));
    if (!container) break;
    const auto* const keyFields =
        boost::any_cast<const std::vector<const IMetaFeld*>*>(container->getWert(KEY_IndexFields));
    for (const IMetaFeld* keyField : *keyFields) {
      std::string wert = getKeyValue(block_, *keyField, identifier.getIndices());
      if (!wert.empty()) indexFelder.emplace_back(keyField->getName(), std::move(wert));
    }
  }
  return indexFelder;
}

}  // namespace zolt::ovr2
