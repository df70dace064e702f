// Writes a data store as payload XML, in the order of the form: what OXMLReader reads back unchanged.
#pragma once

#include <map>
#include <string>

#include "rules/base/data_interfaces.h"

namespace ostralrules_54_0 {

class IMetaDatenartVZApp;

struct XMLWriterModus {
  std::string vorsatz = {};  // must be empty
  bool escapeValues = true;  // false: the values are XML already
};

class IXMLWriter {
 public:
  virtual ~IXMLWriter() = default;
  // The root element and, if there are any, the Anhaenge; no XML declaration and nothing between the
  // elements. Fields that the Datenart marks as transient are left out. `zusatzDaten` must be empty,
  // `rabeDaten` may be null.
  //
  // Throws std::invalid_argument for a field that the Datenart lacks, an identifier without an index for each
  // level, and occurrences that are not numbered 1, 2, 3, ...
  virtual std::string write(const IDaten& daten, const std::map<std::string, std::string>& zusatzDaten,
                            const IRabeDaten* rabeDaten, const XMLWriterModus& modus) const = 0;
};

// Any number of threads may write through one writer.
class OXMLWriter final : public IXMLWriter {
 public:
  // The model must outlive the writer, which it may own. Throws std::invalid_argument for one without K7DV.
  explicit OXMLWriter(const IMetaDatenartVZApp& meta);
  std::string write(const IDaten& daten, const std::map<std::string, std::string>& zusatzDaten,
                    const IRabeDaten* rabeDaten, const XMLWriterModus& modus) const override;

 private:
  const IMetaDatenartVZApp& meta_;
};

}  // namespace ostralrules_54_0
