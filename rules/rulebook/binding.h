// From the names in one rule to addresses in the payload.
//
// What a rule visits follows from what it refers to. A level of the form that cannot repeat is 1. One that
// can is visited occurrence by occurrence when some name of the rule means the occurrence that is being
// checked; and unless the rule is judged once for the message, so are the occurrences of its own part.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "rules/model/field_reference.h"
#include "rules/rulebook/ausdruck.h"
#include "rules/rulebook/datenart.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::rulebook {

// What a question expects of the fields that it names.
struct Erwartung {
  enum class Anzahl : std::uint8_t { beliebig, eines, mehrere };

  std::vector<std::string> werte = {};         // that they can hold
  std::optional<Zeichenbereich> zeichen = {};  // the values are these characters of the whole text
  Anzahl anzahl = Anzahl::beliebig;            // of the fields
  bool datum = false;                          // they hold dates
  bool zahlenNachWert = false;                 // numbers among them are compared as such: "7.00" is "7"
};

// Whether a constant in a rule is a number: "-7", "0.055".
bool isZahl(std::string_view wert);

// Used while one rule is made ready. Everything that cannot be bound throws std::logic_error.
class Binding {
 public:
  Binding(const Datenart& datenart, const Regel& regel);

  const Stelle& feld() const { return *feld_; }  // that findings name
  // The states that the rule visits: the id, then a position for each level of that field.
  const std::vector<LayerSpec>& bounds() const { return bounds_; }
  // Whether the rule visits the occurrences of the group that lies at a position of this path.
  bool walks(const Stelle& stelle, std::size_t position) const;
  bool isInFilter() const { return zeilengruppe_.has_value(); }

  const Stelle& find(const Verweis& verweis) const;
  FieldReference reference(const Verweis& verweis) const;  // without its filter
  BoundReferences references(const std::vector<Verweis>& verweise);
  // The message with its placeholders as the runtime reads them (message_placeholders.h).
  std::string message(std::string_view meldung) const;
  // A value that the field, or the column that the reference reads, never holds is a slip of the pen.
  void require(const Verweis& verweis, const Erwartung& erwartung) const;

  // A place in the CallMemory of the rule.
  std::size_t reserveMemory() { return memorySize_++; }
  std::size_t memorySize() const { return memorySize_; }

 private:
  void walk(const Stelle& stelle, std::size_t levels);
  void walkNames(const Regel& regel);
  void requireSchluessel(const Stelle& stelle, std::string_view schluessel) const;
  LayerSpec layer(const Verweis& verweis, const Stelle& stelle, std::size_t position) const;
  std::string placeholder(std::string_view text) const;

  const Datenart& datenart_;
  const std::string abschnitt_;
  const bool isDokument_;  // see Regel::dokument
  const Stelle* feld_ = nullptr;
  std::vector<LayerSpec> bounds_;
  std::size_t memorySize_ = 0;
  std::optional<std::string> zeilengruppe_;  // within mit(): the group of the occurrence that is looked at
};

}  // namespace ostralrules_54_0::rulebook
