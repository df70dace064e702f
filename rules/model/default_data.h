// Plain implementations of the interfaces of a run: for checks of single values, tests and benchmarks.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "rules/base/data_interfaces.h"
#include "rules/model/field_store.h"
#include "rules/model/identifiers.h"

namespace ostralrules_54_0 {

// Keeps the first value that it is given for an identifier. Iterates in the order of RtExternalIdentifier.
class DatenImpl final : public IDaten {
 public:
  std::string getWert(const IIdentifier& identifier) const override;
  // "/[]/A[1]/B[2]/C[3]", the id in the first brackets.
  std::string getFeldPfad(const IIdentifier& identifier) const override;
  // Valid while the data live and are not written.
  std::unique_ptr<IDatenIterator> createIterator() const override { return werte_.createIterator(); }
  void addWert(const IIdentifier& identifier, std::string wert) override;

 private:
  FieldStore werte_;
};

enum class ErgebnisArt : std::uint32_t { fehler = 0, hinweis = 1, info = 2 };

struct ErgebnisEintrag {
  std::string fehlerSchluessel;
  ErgebnisArt art;
  std::string regel;
  std::string meldungstext;
  RtInternalIdentifier feldIdentifier;
};

// Keeps all findings in the order in which they came.
class ErgebnisFacade final : public IErgebnis {
 public:
  void addInfo(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
               const std::string& text) override;
  void addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                  const IIdentifier& identifier, const std::string& text) override;
  void addFehler(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
                 const std::string& text) override;
  std::uint32_t getFehlerAnzahl() const override;  // of all findings, hints and infos included

  const std::vector<ErgebnisEintrag>& getEintraege() const { return eintraege_; }

 private:
  std::vector<ErgebnisEintrag> eintraege_;
};

// Writes nothing; no level is enabled.
class LoggerImpl final : public ILogger {
 public:
  void info(const std::string&) override {}
  void debug(const std::string&) override {}
  void trace(const std::string&) override {}
  void warn(const std::string&) override {}
  void error(const std::string&) override {}
  void fatal(const std::string&) override {}
  bool isDebugEnabled() const override { return false; }
  bool isInfoEnabled() const override { return false; }
  bool isTraceEnabled() const override { return false; }
  bool isErrorEnabled() const override { return false; }
  bool isFatalEnabled() const override { return false; }
  bool isWarnEnabled() const override { return false; }
};

}  // namespace ostralrules_54_0
