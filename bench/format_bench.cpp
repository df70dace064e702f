/*
 * Times the formal check of a single valid value, once for each kind of format, and the
 * construction of display settings without content. FormalCheck turns a record into a format and
 * sets up one context before its loop, so that only validate is measured. A capture pairs a record
 * with a value that fits it, since any result but valid marks the run as failed.
 */
#include <benchmark/benchmark.h>

#include <string>

#include "rules/base/meta_keys.h"
#include "rules/formats/format_factory.h"
#include "tests/rules/formats/format_check.h"
#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {
namespace {

// The benchmark checks "Firma", the last of the three entries.
constexpr EnumerationWert kAnreden[] = {{"Herrn"}, {"Frau"}, {"Firma"}};

// The formal check of a valid value in stored form.
void FormalCheck(benchmark::State& state, const FormatRecord& record, const std::string& wert) {
  // Creating the format, with whatever it prepares from the record, stays outside the loop.
  const auto format = createFormatDefinition(record, testModel());
  const IMetaDataValidierung& meta = testModel().metaDataValidierung();
  // One index for the group Test and one for the field itself.
  const RtExternalIdentifier feld("/Test/Feld", {1, 1}, index::kNoContext);
  const DarstellungsEinstellungen darstellung = einstellungen({});
  const DatenImpl daten;
  ErgebnisFacade ergebnis;
  LoggerImpl logger;
  TaxOfficeData steuernummern;
  // The same context serves all iterations, so value, result and logger are not set up again for
  // each check.
  const FormalCheckContext context{.wert = wert,
                                   .identifier = feld,
                                   .ergebnis = ergebnis,
                                   .reportingSuppressed = false,
                                   .darstellung = darstellung,
                                   .steuernummern = &steuernummern,
                                   .logger = ValidationLogger(logger),
                                   .daten = daten};
  for (auto _ : state) {
    if (format->validate(context, meta) != FormalCheckResult::valid) state.SkipWithError("not valid");
  }
}
// Exactly two decimals are asked for, from 2 to 2, and "1234.56" has them. The stored form uses a
// point and no grouping.
BENCHMARK_CAPTURE(FormalCheck, number,
                  ZahlFormatRecord{.nachkommastellen = 2, .nachkommastellenBis = 2, .geldbetrag = true},
                  "1234.56");
BENCHMARK_CAPTURE(FormalCheck, date, DatumFormatRecord{.datumsformat = "dd.MM.yyyy"}, "31.12.2023");
BENCHMARK_CAPTURE(FormalCheck, enumeration, EnumerationFormatRecord{.werte = kAnreden}, "Firma");
BENCHMARK_CAPTURE(FormalCheck, pattern, StringFormatRecord{.muster = "\\d{5}"}, "80331");
BENCHMARK_CAPTURE(FormalCheck, iban, VordefiniertFormatRecord{.typ = feldtyp::IBAN},
                  "DE41500105170123456789");
BENCHMARK_CAPTURE(FormalCheck, tax_number, VordefiniertFormatRecord{.typ = feldtyp::Steuernummer},
                  "9143012345677");

// The temporary is built and destroyed in each iteration, and both are in the time.
void EmptyDisplaySettings(benchmark::State& state) {
  const DarstellungsInformation information;
  for (auto _ : state) benchmark::DoNotOptimize(DarstellungsEinstellungen('.', information, 2023));
}
BENCHMARK(EmptyDisplaySettings);

}  // namespace
}  // namespace ostralrules_54_0
