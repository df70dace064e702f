// What a value of one field may look like, in stored form (as in the payload) and in display form (as users
// see it).
//
// A field's format is made with the meta model, owned by the field and never changed: any number of threads
// may ask it at once. Callers that need more than this interface cast to the class that getFormatTyp names.
#pragma once

#include <boost/any.hpp>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/formats/formal_check_context.h"

namespace ostralrules_54_0 {

class IMetaDataValidierung;

enum class FormatTyp : std::int32_t {
  Zahl = 0,          // FormatDefinitionZahl: numbers and amounts
  String = 1,        // FormatDefinitionString: texts and all enumerations
  Datum = 2,         // FormatDefinitionDatum
  DatumBereich = 3,  // FormatDefinitionDatumBereich
  Ja = 4,            // FormatDefinitionJa
  JaNein = 5,        // FormatDefinitionJaNein
  Vordefiniert = 6,  // FormatDefinitionVordefiniert
};

class IFormatDefinition {
 public:
  virtual ~IFormatDefinition() = default;
  IFormatDefinition(const IFormatDefinition&) = delete;
  IFormatDefinition& operator=(const IFormatDefinition&) = delete;

  // Checks the context's value, expected in the form that the context's display settings ask for. Reports at
  // most one error, the first in the format's order. No value makes it throw, only broken configuration and
  // host data.
  virtual FormalCheckResult validate(const FormalCheckContext& context,
                                     const IMetaDataValidierung& meta) const = 0;

  // What the format answers for a key of meta_keys.h; an empty any for keys that it does not know.
  const boost::any& getProperty(std::string_view key) const;

  // How zero looks to users; empty for all but numbers.
  virtual std::string getNullWert(const IMetaDataValidierung& meta,
                                  const DarstellungsInformation& darstellung) const;

  virtual FormatTyp getFormatTyp() const = 0;

  // From the stored to the display form or back, for a value that passed the check in the form that it has.
  // What the settings do not ask to convert comes back unchanged. `steuernummern` may be null unless tax
  // numbers are to be converted.
  virtual std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                              bool toDisplayForm, IDefdatenSteuernummer* steuernummern) const;

  // The order of two valid values in stored form.
  virtual std::weak_ordering compareValues(const std::string& a, const std::string& b) const = 0;

 protected:
  IFormatDefinition() = default;
  // For constructors; replaces an earlier value. `key` is one of the constants, it is not copied.
  void setProperty(std::string_view key, boost::any value);

 private:
  std::vector<std::pair<std::string_view, boost::any>> properties_;
};

}  // namespace ostralrules_54_0
