// What one rule costs, by what it looks at. The formal check has run before.
#include <benchmark/benchmark.h>

#include <string>

#include "rules/engine/validation_command.h"
#include "rules/model/default_data.h"
#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::rulebook {
namespace {

constexpr FormatRecord kText = StringFormatRecord{};
constexpr FormatRecord kBetrag = ZahlFormatRecord{.nullErlaubt = true};
constexpr FormatRecord kDatum = DatumFormatRecord{.datumsformat = "dd.MM.yyyy"};

// A row starting with "/" opens a group, with the number of its occurrences where one is given,
// and the rows with plain names after it are its fields: "Name" is /Betrieb/Name. The helpers
// below have to use these paths and stay within the numbers.
constexpr Zeile kAufbau[] = {
    {"/Betrieb"},  //
    {"Name", kText},
    {"/Kasse", 40000},  //
    {"Inbetriebnahme", kDatum},
    {"Ausserbetriebnahme", kDatum},
    {"/Anlage", 16},  //
    {"Land", kText},
    {"/Filiale", 3},  //
    {"Summe", kBetrag},
    {"/Filiale/Posten", 6},  //
    {"Betrag", kBetrag},
};

// The parts stand in messages of their own, since the highest occurrence of one bounds the walk over all.
void add(DatenImpl& daten, std::string pfad, IndexVector indices, std::string wert) {
  // Callers give the indices of the groups only, and the field's own index is added here. So {2,
  // 5} for /Filiale/Posten/Betrag becomes {2, 5, 1}.
  indices.push_back(1);
  daten.addWert(RtExternalIdentifier(std::move(pfad), std::move(indices), index::kNoContext),
                std::move(wert));
}

DatenImpl betrieb() {
  DatenImpl daten;
  add(daten, "/Betrieb/Name", {1}, "Ohm");
  return daten;
}

// Fills 100 of the 40000 occurrences that the layout allows. The end in 2024 lies after the start
// in 2020, so the rule has both dates to compare and still finds nothing.
DatenImpl kassen() {
  DatenImpl daten;
  for (Index i = 1; i <= 100; ++i) {
    add(daten, "/Kasse/Inbetriebnahme", {i}, "01.02.2020");
    add(daten, "/Kasse/Ausserbetriebnahme", {i}, "01.02.2024");
  }
  return daten;
}

// The values are "1" to "16": all differ from each other and none is "DE", so the filter of the
// rule lets no occurrence through.
DatenImpl anlagen() {
  DatenImpl daten;
  for (Index i = 1; i <= 16; ++i) add(daten, "/Anlage/Land", {i}, std::to_string(i));
  return daten;
}

// The six amounts 1 to 6 add up to 21, which is the Summe of each Filiale, so the rule compares
// equal values and reports nothing.
DatenImpl filialen() {
  DatenImpl daten;
  for (Index i = 1; i <= 3; ++i) {
    add(daten, "/Filiale/Summe", {i}, "21");
    for (Index k = 1; k <= 6; ++k) add(daten, "/Filiale/Posten/Betrag", {i, k}, std::to_string(k));
  }
  return daten;
}

// Stands in where ValidationCommand wants a validator. Its checks do nothing, so the rule under
// test is the only one that runs.
class KeineRegeln final : public IValidatorIntern {
 public:
  void checkVorkommen(MainValidatorController&) const override {}
  void checkRegeln(MainValidatorController&, const CheckSettings&) const override {}
};

// Builds a rule from the condition, binds it to the layout and applies it in the loop. The
// condition has to be false for the data, since a rule reports when it is true.
void Rule(benchmark::State& state, const DatenImpl& daten, const char* abschnitt, const char* feld,
          const Bedingung& bedingung) {
  static constexpr Datenartversion version{
      {.datenart = "Bench", .appVersion = "1", .version = "1.0", .rootElementName = "Bench"},
      kAufbau,
      {},
      nullptr};
  // Shared by all captures and static, as is the version it is made from, so the layout is
  // prepared once.
  static const Meta meta(version);
  Regel regel(abschnitt, {"Regel", "1"}, ErgebnisArt::fehler);
  regel.wenn(bedingung).melde(feld, "");
  const BoundRule bound(meta.datenart(), regel);

  const KeineRegeln keine;
  LoggerImpl logger;
  ErgebnisFacade ergebnis;
  ValidationCommand command(keine, CheckSettings(), meta.metaDataValidierung(), logger, daten);
  // Goes before the loop, which leaves its cost out of the measure. It writes to the same ergebnis
  // as the rule, so the count at the end also catches a value that breaks its format.
  command.formalCheck(ergebnis);
  MainValidatorController controller(ergebnis, command);
  for (auto _ : state) bound.check(controller, index::kOpen);
  // One look after the loop is enough, because ergebnis collects the findings of all iterations,
  // and it keeps the query out of the time.
  if (ergebnis.getFehlerAnzahl() != 0) state.SkipWithError("unexpected finding");
}

// The capture evaluates its arguments whenever the benchmark function is called, before the loop
// in Rule begins, so neither filling the data nor composing the condition is timed.
BENCHMARK_CAPTURE(Rule, oneField, betrieb(), "/Betrieb", "Name", leer("Name"));
BENCHMARK_CAPTURE(Rule, datesOf100Occurrences, kassen(), "/Kasse", "Inbetriebnahme",
                  gefuellt("Inbetriebnahme") && datum("Ausserbetriebnahme") < datum("Inbetriebnahme"));
BENCHMARK_CAPTURE(Rule, filterOver16Occurrences, anlagen(), "/Anlage", "Land",
                  einesGefuellt(alle("Land").mit(text("Land") != text(hier("Land")) &&
                                                 text("Land") == "DE")));
BENCHMARK_CAPTURE(Rule, sumOf6In3Occurrences, filialen(), "/Filiale", "Summe",
                  gefuellt("Summe") && zahl("Summe") != summe(alle("Posten/Betrag")));

}  // namespace
}  // namespace ostralrules_54_0::rulebook
