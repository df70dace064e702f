// tests/rules/engine/formal_run.h: a formal check over the sample Datenart "Vermietung". Tests of rules,
// findings and messages begin with it, since only a checked payload can be asked anything.
//
//   FormalRun run(sample::kPayload);
//   EXPECT_EQ(run.ergebnis.listing(), "");  // nothing found
//   EXPECT_EQ(run.context().payloadText(...), "...");
//
//   FormalRun run;                          // without XML
//   run.add("/Beteiligter/Nummer", {1, 1}, "12", 7);
//   run.check();
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/engine/validation_command.h"
#include "tests/rules/model/payload_support.h"
#include "tests/rules/model/sample_datenart.h"
#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {

// Keeps all findings. Like the client library's sink it counts errors only.
class RecordingErgebnis final : public IErgebnis {
 public:
  struct Finding {
    ErgebnisArt art;
    std::string regel;
    std::string fehlerSchluessel;
    RtExternalIdentifier identifier;
    std::string text;
  };

  void addInfo(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
               const std::string& text) override {
    findings.push_back({ErgebnisArt::info, regel, fehlerSchluessel, RtExternalIdentifier(identifier), text});
  }
  void addHinweis(const std::string& regel, const std::string& fehlerSchluessel,
                  const IIdentifier& identifier, const std::string& text) override {
    findings.push_back(
        {ErgebnisArt::hinweis, regel, fehlerSchluessel, RtExternalIdentifier(identifier), text});
  }
  void addFehler(const std::string& regel, const std::string& fehlerSchluessel, const IIdentifier& identifier,
                 const std::string& text) override {
    findings.push_back(
        {ErgebnisArt::fehler, regel, fehlerSchluessel, RtExternalIdentifier(identifier), text});
  }
  std::uint32_t getFehlerAnzahl() const override {
    return static_cast<std::uint32_t>(std::ranges::count(findings, ErgebnisArt::fehler, &Finding::art));
  }

  // "datumFalsch /Gebaeude/Anschaffung -2,1,1; ...", the indices with the id first.
  std::string listing() const {
    std::string lines;
    for (const Finding& finding : findings) {
      if (!lines.empty()) lines += "; ";
      lines += finding.fehlerSchluessel + " " + finding.identifier.getName() + " " +
               std::to_string(finding.identifier.getId());
      for (const Index index : finding.identifier.getIndices()) lines += "," + std::to_string(index);
    }
    return lines;
  }

  std::vector<Finding> findings;
};

// Keeps all lines, each behind the operation that wrote it: "debug: Starte alleRegeln".
class RecordingLogger final : public ILogger {
 public:
  void info(const std::string& text) override { lines.push_back("info: " + text); }
  void debug(const std::string& text) override { lines.push_back("debug: " + text); }
  void trace(const std::string& text) override { lines.push_back("trace: " + text); }
  void warn(const std::string& text) override { lines.push_back("warn: " + text); }
  void error(const std::string& text) override { lines.push_back("error: " + text); }
  void fatal(const std::string& text) override { lines.push_back("fatal: " + text); }
  bool isDebugEnabled() const override { return enabled; }
  bool isInfoEnabled() const override { return enabled; }
  bool isTraceEnabled() const override { return enabled; }
  bool isErrorEnabled() const override { return enabled; }
  bool isFatalEnabled() const override { return enabled; }
  bool isWarnEnabled() const override { return enabled; }

  bool contains(std::string_view line) const { return std::ranges::find(lines, line) != lines.end(); }

  bool enabled = false;  // all levels; set it before the run begins
  std::vector<std::string> lines;
};

class KeineRegeln final : public IValidatorIntern {
 public:
  void checkVorkommen(MainValidatorController&) const override {}
  void checkRegeln(MainValidatorController&, const CheckSettings&) const override {}
};

// All rules and the tax offices of the stand-in host, at a fixed time.
inline CheckSettings testSettings() {
  static thread_local TaxOfficeData steuernummern;
  return {.defdatenSteuernummer = &steuernummern,
          .darstellungsInformation = {},
          .referenceTime = DateTime::of({2024, 6, 15})};
}

struct FormalRun {
  explicit FormalRun(const CheckSettings& settings = testSettings(),
                     const IMetaDataValidierung& meta = sample::meta(),
                     ApplikationsBedingungen bedingungen = {})
      : command(regeln, settings, meta, logger, payload.daten, std::move(bedingungen)) {}
  explicit FormalRun(std::string_view xml, const CheckSettings& settings = testSettings())
      : FormalRun(settings) {
    payload.read(xml, sample::readerSettings());
    check();
  }

  void add(std::string name, IndexVector indices, std::string wert, Index id = index::kNoContext) {
    payload.daten.addWert(RtExternalIdentifier(std::move(name), std::move(indices), id), std::move(wert));
  }
  void check() { command.formalCheck(ergebnis); }
  ValidationContext& context() { return command.context(); }

  Payload payload;
  RecordingErgebnis ergebnis;
  RecordingLogger logger;
  KeineRegeln regeln;
  ValidationCommand command;
};

}  // namespace ostralrules_54_0
