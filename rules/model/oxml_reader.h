// Reads the payload XML of one Nutzdatenblock into a data store.
//
// Each element without children becomes one value. Its identifier is the path of the elements around it and,
// per level, the number of the occurrence under the same parent, counted from 1. Elements named "Nutzdaten"
// don't count, wherever they stand.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/base/data_interfaces.h"

namespace ostralrules_54_0 {

// Where one read puts what it finds. All are borrowed for the call.
struct ReadTargets {
  ISteuerungsInformation& steuerungsInformation;  // version and Art of the message, version of the Anhaenge
  IDaten& daten;
  IDaten* aliasDaten = nullptr;     // "alias" attributes, under the identifier of their element
  IRabeDaten* rabeDaten = nullptr;  // "rabeId", "verifikationsId", "referenzId"
};

// A fault of form in a payload that could be read: "VersionNotSet", "AnhaengeVersionNotSet" or
// "InvalidAttributesPresent", an English text and the name of the element.
struct ReadError {
  std::string key;
  std::string text;
  std::string element = {};
};

class IXMLReader {
 public:
  virtual ~IXMLReader() = default;
  // `nutzdaten`: UTF-8 without XML declaration. Appends one error per faulty element and reads on; whether
  // that fails the block is the caller's decision. Throws std::runtime_error for an empty text and
  // XMLException for one that is not XML, has a DOCTYPE, nests elements more than 20 deep or gives one a
  // path of more than 256 bytes, std::bad_alloc when memory runs out; what was read up to there stays in the
  // targets.
  // `startTag`: begins the Nutzdaten element around them and declares the prefixes that they take from there.
  virtual void read(std::string_view nutzdaten, const ReadTargets& targets, ILogger& logger,
                    std::vector<ReadError>& errors, std::string_view startTag = "<Nutzdaten>") const = 0;
};

struct OXMLReaderSettings {
  // The root element is the first level of every path, there under this name (empty: its own).
  bool rootGroupLevelAsRoot = false;
  std::string rootElementName = {};
  // With rootGroupLevelAsRoot the Art of a message that names none. Otherwise, or when empty, the Art is the
  // name of the root element.
  std::string datenartName = {};
  bool anhaengeBesideRoot = false;  // an element "Anhaenge" may stand beside the root
  bool readRabeAttributes = false;
};

// Any number of threads may read through one reader. The process must have initialised Xerces before.
class OXMLReader final : public IXMLReader {
 public:
  explicit OXMLReader(OXMLReaderSettings settings) : settings_(std::move(settings)) {}
  void read(std::string_view nutzdaten, const ReadTargets& targets, ILogger& logger,
            std::vector<ReadError>& errors, std::string_view startTag = "<Nutzdaten>") const override;

 private:
  OXMLReaderSettings settings_;
};

}  // namespace ostralrules_54_0
