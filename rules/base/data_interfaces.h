// The interfaces through which a validation run reads a payload, writes findings and logs. Whoever starts a
// run implements them; the runtime brings plain implementations for checks of single values (rules/model).
//
// An object given to a run is used by the calling thread only and outlives the run.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "rules/base/identifier.h"

namespace ostralrules_54_0 {

// Walks the stored values: while hasNext(), read the current entry, then next().
class IDatenIterator {
 public:
  virtual ~IDatenIterator() = default;
  virtual bool hasNext() const = 0;
  virtual void next() = 0;
  // Valid while the iterator stands on the entry and the store is unchanged.
  virtual const IIdentifier& getIdentifier() const = 0;
  virtual std::string getWert() const = 0;
};

// The values of one Nutzdatenblock, by identifier.
class IDaten {
 public:
  virtual ~IDaten() = default;
  virtual std::string getWert(const IIdentifier& identifier) const = 0;      // empty when there is none
  virtual std::string getFeldPfad(const IIdentifier& identifier) const = 0;  // names the field in messages
  virtual std::unique_ptr<IDatenIterator> createIterator() const = 0;
  // A store that cannot be written drops the value.
  virtual void addWert(const IIdentifier&, std::string) {}
};

// Receives findings at once, in the order in which they are made, without de-duplication. `regel` is the path
// of the rule, or "formalePruefung".
class IErgebnis {
 public:
  virtual ~IErgebnis() = default;
  virtual void addInfo(const std::string& regel, const std::string& fehlerSchluessel,
                       const IIdentifier& identifier, const std::string& text) = 0;
  virtual void addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                          const IIdentifier& identifier, const std::string& text) = 0;
  virtual void addFehler(const std::string& regel, const std::string& fehlerSchluessel,
                         const IIdentifier& identifier, const std::string& text) = 0;
  virtual std::uint32_t getFehlerAnzahl() const = 0;
};

// The level tests guard the log operations by their place in this list, not by their name: isDebugEnabled
// guards info, isInfoEnabled guards debug, isTraceEnabled trace, isErrorEnabled warn, isFatalEnabled error.
class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void info(const std::string& text) = 0;
  virtual void debug(const std::string& text) = 0;
  virtual void trace(const std::string& text) = 0;
  virtual void warn(const std::string& text) = 0;
  virtual void error(const std::string& text) = 0;
  virtual void fatal(const std::string& text) = 0;
  virtual bool isDebugEnabled() const = 0;
  virtual bool isInfoEnabled() const = 0;
  virtual bool isTraceEnabled() const = 0;
  virtual bool isErrorEnabled() const = 0;
  virtual bool isFatalEnabled() const = 0;
  virtual bool isWarnEnabled() const = 0;
};

// What the payload's root and its attachments say of themselves; all texts empty until set.
class ISteuerungsInformation {
 public:
  virtual ~ISteuerungsInformation() = default;
  virtual std::string getArt() const = 0;
  virtual std::string getVersion() const = 0;
  virtual void setArt(const std::string& art) = 0;
  virtual void setVersion(const std::string& version) = 0;
  virtual const std::string& getAnhaengeVersion() const = 0;
  virtual void setAnhaengeVersion(const std::string& version) = 0;
};

class IRabeDatenIterator {
 public:
  virtual ~IRabeDatenIterator() = default;
  virtual bool hasNext() const = 0;
  virtual void next() = 0;
  virtual const IIdentifier& getIdentifier() const = 0;
  virtual std::string getReferenzId() const = 0;
};

// References from fields to receipts kept elsewhere; all texts empty until set, setters replace.
class IRabeDaten {
 public:
  virtual ~IRabeDaten() = default;
  virtual std::string getReferenzId(const IIdentifier& identifier) const = 0;
  virtual void setReferenzId(const IIdentifier& identifier, const std::string& referenzId) = 0;
  virtual std::string getRabeId() const = 0;
  virtual void setRabeId(const std::string& rabeId) = 0;
  virtual std::string getVerifikationsId() const = 0;
  virtual void setVerifikationsId(const std::string& verifikationsId) = 0;
  virtual std::unique_ptr<IRabeDatenIterator> createIterator() const = 0;
};

}  // namespace ostralrules_54_0
