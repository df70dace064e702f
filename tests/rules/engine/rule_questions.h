// Puts the questions of rules to a payload of the sample Datenart, with references as short texts.
//
//   Fragen fragen;                                        // sample::kPayload and what `add` adds to it
//   fragen->allFieldsFilled(kErsteEinheit, bezuege("Miete@-2@e@e@1", "Lage@-2@1@1-2@1"));
//
// Values are compared in a form that shows their flags (`show`).
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "rules/engine/runtime_controller.h"
#include "rules/model/filter_predicate.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {

// The first Einheit of the first Gebaeude.
inline const IterationState kErsteEinheit({index::kNoContext, 1, 1, 1});

inline FieldReference bezug(std::string_view text) {
  const FieldReference parsed = FieldReference::parseReference(text);
  SemanticIndexTemplateBuilder builder;
  builder.assignFrom(parsed).semanticIndex(parsed.semanticIndexTemplate());
  const ModelPlace* const place = sample::meta().findPlace(parsed.name());
  if (place && place->name == parsed.name()) builder.place(place->number);  // as rules are bound
  return builder.field(!text.starts_with('/')).build();
}

template <class... Text>
RuntimeController::References bezuege(Text... texts) {
  return {bezug(texts)...};
}

// Keeps all occurrences at the second level but one.
class Ohne final : public FilterPredicate {
 public:
  explicit Ohne(Index occurrence) : occurrence_(occurrence) {}
  bool test(const IterationState& row) const override { return row.getIndex(2) != occurrence_; }

 private:
  Index occurrence_;
};

class Fragen {
 public:
  explicit Fragen(std::string_view payload = sample::kPayload, const CheckSettings& settings = testSettings(),
                  const IMetaDataValidierung& meta = sample::meta())
      : run_(settings, meta) {
    if (!payload.empty()) run_.payload.read(payload, sample::readerSettings());
  }

  void add(std::string path, IndexVector indices, std::string wert, Index id = index::kNoContext) {
    run_.add(std::move(path), std::move(indices), std::move(wert), id);
  }

  // The first question ends the adding.
  const RuntimeController* operator->() { return &controller(); }
  const RuntimeController& controller() {
    if (!controller_) {
      run_.check();
      controller_.emplace(run_.context(), run_.command.logger());
    }
    return *controller_;
  }
  ValidationContext& context() { return run_.context(); }

 private:
  class Controller final : public RuntimeController {
   public:
    using RuntimeController::RuntimeController;
    void logRuleNotEvaluated(const std::string&) const override {}
  };

  FormalRun run_;
  std::optional<Controller> controller_;
};

inline std::string showFlags(const OVRValue& value) {
  return std::string(value.isUncertain() ? " uncertain" : "") + (value.isInvalid() ? " invalid" : "");
}

inline std::string show(const OVRString& text) { return "'" + text.text() + "'" + showFlags(text); }

// "15.00 larger smaller": the true number may be either.
inline std::string show(const OVRRationalNumber& number) {
  return number.value().toString(2, Rounding::kHalfAwayFromZero, '.') +
         (number.mayBeLarger() ? " larger" : "") + (number.mayBeSmaller() ? " smaller" : "") +
         (number.isInvalid() ? " invalid" : "") + (number.hasValue() ? "" : " empty");
}

// "31.12.2023", with hours, minutes and seconds unless it is midnight.
inline std::string show(const DateTime& moment) {
  if (!moment.isSet()) return "none";
  const auto [year, month, day] = moment.date();
  const auto [hour, minute, second] = moment.timeOfDay();
  const std::string date = std::to_string(day) + "." + std::to_string(month) + "." + std::to_string(year);
  if (TimeOfDay{hour, minute, second} == TimeOfDay{}) return date;
  return date + " " + std::to_string(hour) + ":" + std::to_string(minute) + ":" + std::to_string(second);
}

inline std::string show(const OVRDate& date) { return show(date.moment()) + showFlags(date); }

inline std::string show(const OVRDateRange& range) {
  return show(range.getStart()) + "-" + show(range.getEnd()) + showFlags(range);
}

}  // namespace ostralrules_54_0
