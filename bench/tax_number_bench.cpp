/*
 * Times the check digit of a tax number for four procedures. The procedure is looked up by the
 * number of the land before the loop, so only the calculation is measured.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <string_view>

#include "host/zoltapi/tax_offices.h"
#include "rules/verifiers/tax_number_check_digit.h"

namespace {

// One valid number for each procedure.
void TaxNumberCheckDigit(benchmark::State& state, std::string_view steuernummer, int land) {
  // The context is a temporary and gone after this statement, while the procedure is owned here
  // and lives through the loop.
  const std::unique_ptr<zolt::plugin2::iface::Pruefziffernverfahren> verfahren(
      zolt::host::ProcessContext().getPruefziffernverfahren(land, -1, -1));
  for (auto _ : state) {
    benchmark::DoNotOptimize(ostralrules_54_0::isTaxNumberCheckDigitValid(
        steuernummer, verfahren->name, verfahren->faktoren, verfahren->summanden));
  }
}
// In each capture the land repeats the first two digits of the number, as 91 does for
// 9143012345677.
BENCHMARK_CAPTURE(TaxNumberCheckDigit, 11er, "9143012345677", 91);
BENCHMARK_CAPTURE(TaxNumberCheckDigit, 11er_NRW, "5205057811240", 52);
BENCHMARK_CAPTURE(TaxNumberCheckDigit, modifiziertes_11er, "2741036074125", 27);
BENCHMARK_CAPTURE(TaxNumberCheckDigit, 2er, "2861010234564", 28);

}  // namespace
