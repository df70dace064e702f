// Findings on their way from the plug-in to the host.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

// Names and values that tell one occurrence of a repeated group from the others.
using IndexFelder = std::vector<std::pair<std::string, std::string>>;

// One finding. Everything is empty until set.
class ZOLT_API IResultEntry {
 public:
  virtual ~IResultEntry();
  virtual std::string getErrorKey() const = 0;  // what setFehlerSchluessel set
  virtual void setNutzdatenTicket(const std::string& ticket) = 0;
  virtual void setFeldName(const std::string& feldName) = 0;
  virtual void setLetzterIndex(const std::string& index) = 0;
  virtual void setErsterIndex(const std::string& index) = 0;
  virtual void setVordruckZeilennummer(const std::string& zeile) = 0;
  virtual void setIndexFelder(const IndexFelder& indexFelder) = 0;
  virtual void setId(const std::string& id) = 0;
  virtual void setPrivateKennnummer(const std::string& kennnummer) = 0;
  virtual void setRegelName(const std::string& regelName) = 0;
  virtual void setFehlerSchluessel(const std::string& schluessel) = 0;
  // For people, but for the fields that it names: these stand as paths between dollar signs, as in "Das Feld
  // '$/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Antrag[1]/Ort[1]$' fehlt." The host puts there
  // what its users call the field. Dollar signs around anything else are part of the text. Paths of groups
  // stand between apostrophes, also without numbers. result_list.h tells how a path leads to its element.
  virtual void setText(const std::string& text) = 0;
};

// Keeps findings in the order in which they come.
class ZOLT_API IResultList {
 public:
  virtual ~IResultList();
  // The caller deletes the entry; the list copies what it is given.
  virtual IResultEntry* createEntry() = 0;
  virtual void addErrorEntry(const IResultEntry& entry) = 0;
  virtual void addHintEntry(const IResultEntry& entry) = 0;
  virtual void addError(const std::string& ticket, const std::string& feldName,
                        const std::string& letzterIndex, const std::string& ersterIndex,
                        const std::string& vordruckZeilennummer, const IndexFelder& indexFelder,
                        const std::string& id, const std::string& privateKennnummer,
                        const std::string& regelName, const std::string& fehlerSchluessel,
                        const std::string& text) = 0;
};

}  // namespace zolt::plugin2::iface
