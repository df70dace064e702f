// The host's side of the findings: plain values to read after a check.
#pragma once

#include <string>
#include <vector>

#include "host/zoltapi/results.h"

namespace zolt::host {

struct ZOLT_API ResultEntry final : plugin2::iface::IResultEntry {
  std::string nutzdatenTicket;
  // A path with occurrence numbers: "/Antrag[1]/Person[2]/Name[1]". Where "/Nutzdaten[1]" is in it, only what
  // follows that counts. The first name is a child of the message's root element or, where the form has none
  // called so, the root itself; "/Anhaenge[1]/Anhaenge[1]" is one element, beside the root. Numbers count
  // siblings of the same name; 0 may be any of them. What isn't there is missing in the message.
  // "Dateigroesse" means "Dateiinhalt", and in Aufzeichnung146a "Bundesfinanzamtsnummer" means the
  // "Empfaenger" in the block's header.
  std::string feldName;
  std::string letzterIndex;
  std::string ersterIndex;
  std::string vordruckZeilennummer;
  plugin2::iface::IndexFelder indexFelder;
  std::string id;
  std::string privateKennnummer;
  std::string regelName;
  std::string fehlerSchluessel;
  std::string text;

  std::string getErrorKey() const override { return fehlerSchluessel; }
  void setNutzdatenTicket(const std::string& value) override { nutzdatenTicket = value; }
  void setFeldName(const std::string& value) override { feldName = value; }
  void setLetzterIndex(const std::string& value) override { letzterIndex = value; }
  void setErsterIndex(const std::string& value) override { ersterIndex = value; }
  void setVordruckZeilennummer(const std::string& value) override { vordruckZeilennummer = value; }
  void setIndexFelder(const plugin2::iface::IndexFelder& value) override { indexFelder = value; }
  void setId(const std::string& value) override { id = value; }
  void setPrivateKennnummer(const std::string& value) override { privateKennnummer = value; }
  void setRegelName(const std::string& value) override { regelName = value; }
  void setFehlerSchluessel(const std::string& value) override { fehlerSchluessel = value; }
  void setText(const std::string& value) override { text = value; }
};

enum class Severity { kError, kHint };

struct Finding {
  Severity severity;
  ResultEntry entry;
};

// Takes only entries that it created itself; any other throws std::bad_cast.
class ZOLT_API ResultList final : public plugin2::iface::IResultList {
 public:
  // In the order in which they came.
  const std::vector<Finding>& getFindings() const { return findings_; }

  ResultEntry* createEntry() override;
  void addErrorEntry(const plugin2::iface::IResultEntry& entry) override;
  void addHintEntry(const plugin2::iface::IResultEntry& entry) override;
  void addError(const std::string& ticket, const std::string& feldName, const std::string& letzterIndex,
                const std::string& ersterIndex, const std::string& vordruckZeilennummer,
                const plugin2::iface::IndexFelder& indexFelder, const std::string& id,
                const std::string& privateKennnummer, const std::string& regelName,
                const std::string& fehlerSchluessel, const std::string& text) override;

 private:
  std::vector<Finding> findings_;
};

}  // namespace zolt::host
