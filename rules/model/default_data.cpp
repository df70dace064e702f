/*
 * Holds the values of a run in a FieldStore, renders readable paths for identifiers and collects
 * findings. The three add methods for findings share one helper and append to the same list, so
 * the kind of a finding is told by its entry alone.
 */
#include "rules/model/default_data.h"

#include <utility>

#include "rules/base/text.h"

namespace ostralrules_54_0 {

// A missing value comes back as an empty string, so the caller cannot tell it from a stored empty
// one.
std::string DatenImpl::getWert(const IIdentifier& identifier) const {
  const auto found = werte_.find(identifier);
  return found == werte_.end() ? "" : found.wert();
}

// An identifier may have fewer indices than levels; its first and last index then belong to the first and
// last level. The "/" in front of an absolute path opens no level of its own.
std::string DatenImpl::getFeldPfad(const IIdentifier& identifier) const {
  std::string_view name = identifier.getName();
  if (name.starts_with('/')) name.remove_prefix(1);
  const std::vector<std::string> levels = splitAtChar(name, '/');
  const IndexVector& indices = identifier.getIndices();

  std::string pfad = "/[";
  if (identifier.getId() != index::kNoContext) pfad += std::to_string(identifier.getId());
  pfad += "]";
  for (std::size_t i = 0; i < levels.size(); ++i) {
    pfad += "/" + levels[i] + "[";
    // With one index per level they are matched by position. Otherwise just the outer levels get
    // one: the indices 1, 3 for A/B/C give A[1]/B[]/C[3], and without indices all these brackets
    // stay empty.
    if (indices.size() == levels.size()) {
      pfad += std::to_string(indices[i]);
    } else if (!indices.empty() && (i == 0 || i + 1 == levels.size())) {
      pfad += std::to_string(i == 0 ? indices.front() : indices.back());
    }
    pfad += "]";
  }
  return pfad;
}

void DatenImpl::addWert(const IIdentifier& identifier, std::string wert) {
  werte_.insert(identifier, std::move(wert));
}

namespace {

// Builds an identifier of its own from name, indices and id, so the entry can be kept after the
// caller's identifier is gone.
ErgebnisEintrag eintrag(ErgebnisArt art, const std::string& regel, const std::string& fehlerSchluessel,
                        const IIdentifier& identifier, const std::string& text) {
  return {fehlerSchluessel, art, regel, text,
          RtInternalIdentifier(identifier.getName(), identifier.getIndices(), identifier.getId())};
}

}  // namespace

void ErgebnisFacade::addInfo(const std::string& regel, const std::string& fehlerSchluessel,
                             const IIdentifier& identifier, const std::string& text) {
  eintraege_.push_back(eintrag(ErgebnisArt::info, regel, fehlerSchluessel, identifier, text));
}

void ErgebnisFacade::addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                                const IIdentifier& identifier, const std::string& text) {
  eintraege_.push_back(eintrag(ErgebnisArt::hinweis, regel, fehlerSchluessel, identifier, text));
}

void ErgebnisFacade::addFehler(const std::string& regel, const std::string& fehlerSchluessel,
                               const IIdentifier& identifier, const std::string& text) {
  eintraege_.push_back(eintrag(ErgebnisArt::fehler, regel, fehlerSchluessel, identifier, text));
}

std::uint32_t ErgebnisFacade::getFehlerAnzahl() const {
  // The size is narrowed to the 32 bits that the interface returns.
  return static_cast<std::uint32_t>(eintraege_.size());
}

}  // namespace ostralrules_54_0
