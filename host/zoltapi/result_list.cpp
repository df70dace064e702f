/*
 * Collects errors and hints in one list, each stored by value with its severity. Findings arrive
 * either as an entry that was created here and filled by the caller, or as separate texts through
 * addError.
 */
#include "host/zoltapi/result_list.h"

namespace zolt::host {

using plugin2::iface::IndexFelder;
using plugin2::iface::IResultEntry;

// The new entry is not in the list yet; it counts only once it is passed to one of the add
// methods.
ResultEntry* ResultList::createEntry() { return new ResultEntry; }

void ResultList::addErrorEntry(const IResultEntry& entry) {
  // The cast runs before the insertion, so a foreign entry leaves the list as it was.
  findings_.push_back({Severity::kError, dynamic_cast<const ResultEntry&>(entry)});
}

void ResultList::addHintEntry(const IResultEntry& entry) {
  findings_.push_back({Severity::kHint, dynamic_cast<const ResultEntry&>(entry)});
}

void ResultList::addError(const std::string& ticket, const std::string& feldName,
                          const std::string& letzterIndex, const std::string& ersterIndex,
                          const std::string& vordruckZeilennummer, const IndexFelder& indexFelder,
                          const std::string& id, const std::string& privateKennnummer,
                          const std::string& regelName, const std::string& fehlerSchluessel,
                          const std::string& text) {
  ResultEntry entry;
  entry.nutzdatenTicket = ticket;
  entry.feldName = feldName;
  entry.letzterIndex = letzterIndex;
  entry.ersterIndex = ersterIndex;
  entry.vordruckZeilennummer = vordruckZeilennummer;
  entry.indexFelder = indexFelder;
  entry.id = id;
  entry.privateKennnummer = privateKennnummer;
  entry.regelName = regelName;
  entry.fehlerSchluessel = fehlerSchluessel;
  entry.text = text;
  findings_.push_back({Severity::kError, std::move(entry)});
}

}  // namespace zolt::host
