// Reads payload XML for tests and shows what came of it.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "rules/model/default_data.h"
#include "rules/model/oxml_reader.h"

namespace ostralrules_54_0 {

// Keeps what the reader reports about the payload. The members are public so that tests can
// compare them directly. getAnhaengeVersion hands out a reference to a member, which is valid only
// as long as this object.
struct Steuerung final : ISteuerungsInformation {
  std::string getArt() const override { return art; }
  std::string getVersion() const override { return version; }
  void setArt(const std::string& text) override { art = text; }
  void setVersion(const std::string& text) override { version = text; }
  const std::string& getAnhaengeVersion() const override { return anhaengeVersion; }
  void setAnhaengeVersion(const std::string& text) override { anhaengeVersion = text; }

  std::string art, version, anhaengeVersion;
};

struct Rabe final : IRabeDaten {
  std::string getReferenzId(const IIdentifier& identifier) const override {
    // Any IIdentifier is turned into an RtExternalIdentifier first, because that is the key type
    // of the map.
    const auto found = referenzIds.find(RtExternalIdentifier(identifier));
    // An unknown identifier gives an empty text, just like one stored with an empty text.
    return found == referenzIds.end() ? "" : found->second;
  }
  void setReferenzId(const IIdentifier& identifier, const std::string& text) override {
    referenzIds[RtExternalIdentifier(identifier)] = text;
  }
  std::string getRabeId() const override { return rabeId; }
  void setRabeId(const std::string& text) override { rabeId = text; }
  std::string getVerifikationsId() const override { return verifikationsId; }
  void setVerifikationsId(const std::string& text) override { verifikationsId = text; }
  // There is no iterator to walk through; look into referenzIds or ask for one identifier at a
  // time.
  std::unique_ptr<IRabeDatenIterator> createIterator() const override { return nullptr; }

  std::map<RtExternalIdentifier, std::string> referenzIds;
  std::string rabeId, verifikationsId;
};

// What one read puts into its targets.
struct Payload {
  // For tests that do not care about the log: it goes to a local logger and is gone afterwards.
  void read(std::string_view xml, const OXMLReaderSettings& settings = {}) {
    LoggerImpl logger;
    read(xml, settings, logger);
  }
  void read(std::string_view xml, const OXMLReaderSettings& settings, ILogger& logger) {
    // Nothing is cleared beforehand, so take a new Payload for each XML. Problems the reader
    // collects end up in errors, where the test has to look for them.
    OXMLReader(settings).read(xml, {steuerung, daten, &aliasDaten, &rabe}, logger, errors);
  }

  Steuerung steuerung;
  DatenImpl daten, aliasDaten;
  Rabe rabe;
  std::vector<ReadError> errors;
};

// "/A/B 1,2=Wert; /A/C 1,1=", in the order of the store.
inline std::string listing(const IDaten& daten) {
  std::string text;
  for (const auto entry = daten.createIterator(); entry->hasNext(); entry->next()) {
    if (!text.empty()) text += "; ";
    text += entry->getIdentifier().getName();
    // A space goes before the first index and a comma before the others, so {1, 2} becomes " 1,2".
    // The context is left out: entries that differ only in it look alike.
    char separator = ' ';
    for (const Index index : entry->getIdentifier().getIndices()) {
      text += separator + std::to_string(index);
      separator = ',';
    }
    text += "=" + entry->getWert();
  }
  return text;
}

}  // namespace ostralrules_54_0
