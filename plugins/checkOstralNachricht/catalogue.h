// The Datenarten that this plug-in serves, with all texts that the host gets to see of them.
//
// Constant data: any thread may read it at any time.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "rules/engine/validator.h"
#include "zoltovr2/processing_info.h"

namespace zolt::ostralnachricht {

struct Setting {
  const char* key;
  const char* value;
};

struct Datenart {
  const char* name;          // "Fristverlaengerung_21": the host's key for it
  const char* exportSuffix;  // "fristverlaengerung_21": ends the names of its four factories
  // One object for the whole process, made by the first call.
  const ostralrules_54_0::IOVValidator* (*validator)();
  int labelTextLine;  // its line in labelText(), from 1
  const char* lowestLabelVersion;
  const char* schemaRelease;  // "43.5-3"
  std::span<const Setting> settings;
  const char* validatorLogName;

  std::string datenArt() const;  // "Fristverlaengerung"
  std::string version() const;   // "21"

  // What the validator says of itself.
  std::string runtimeName() const;   // "Eing_Fristverl": its name in rules, labels and print templates
  std::string labelVersion() const;  // the highest; rules and print template are of this version
};

// In the order in which the host hears of them.
std::span<const Datenart> datenarten();

// The Datenart of that name. Throws std::out_of_range for a name that the plug-in doesn't serve.
const Datenart& datenart(std::string_view name);

// One line per Datenart, each with its line feed: version, runtime name, lowest and highest label version and
// two empty fields, as in "21;Eing_Fristverl;11.0;11.0;;". Built by the first call, kept until the module is
// unloaded.
const std::string& labelText();

// File name and version of the print template: "21_eing_fristverl.xml*11.0".
std::string templateInfo(const Datenart& datenart);

// What the host and the checks read of a Datenart: how it may be sent and printed, and how large it may be.
ovr2::InfoList processingInformation(const Datenart& datenart);

}  // namespace zolt::ostralnachricht
