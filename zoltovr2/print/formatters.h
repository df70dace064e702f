// How the values of fields look on paper: one formatter for each field format of the Datenarten.
#pragma once

#include <map>
#include <string>

#include "host/zoltapi/print/data_field.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::plugin2::iface {
class IPrintDaten;
}  // namespace zolt::plugin2::iface

namespace zolt::print2::businesslogic::formatter {

// What is known of the field that is printed. Borrowed for one call.
struct FieldContext {
  const DataField& feld;
  const FormatState& state;
  std::string veranlagungszeitraum;          // a year, or empty
  const plugin2::iface::IPrintDaten* daten;  // may be null; values are then printed as they are stored
};

// Stateless: any number of threads may use one.
class Formatter : public BaseObject {
 public:
  // The text to print. `kennzahlText`, unless null, receives the text that stands beside the Kennzahl; a few
  // formats have none and leave it unchanged.
  //
  // A date that is too short for its pattern throws std::out_of_range.
  std::string format(const FieldContext& context, std::string* kennzahlText = nullptr) const;

 private:
  virtual std::string print(const FieldContext& context, const std::string& wert,
                            std::string& kennzahlText) const = 0;
};

// Built once for the whole process, and only read from then on.
class FormatterRegistry {
 public:
  static const FormatterRegistry& instance();

  // An unknown format is logged, and its values are printed as texts.
  const Formatter& getFormatter(const std::string& feldformat) const;

 private:
  FormatterRegistry();

  std::map<std::string, BaseIntrusivePtr<const Formatter>> formatters_;
};

}  // namespace zolt::print2::businesslogic::formatter
