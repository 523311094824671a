#include "core/finance/Analysis.h"
#include "core/finance/FinanceFile.h"

#include <benchmark/benchmark.h>

// The shipped example at its slowest: everything is replaced every year, and each replacement has its salvage.
static void Finance(benchmark::State &state)
{
    FinanceDocument document = openFinanceFile(DATA "/finance/Harbour Office.fin");
    document.numberOfYears = int(state.range());
    document.salvageCheck = true;
    for (ByFuel<EquipmentCosts> &row : document.systemTypeCosts) {
        for (EquipmentCosts &costs : row)
            costs.replacementPeriod = 1;
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(RecalculateAll(document));
}
BENCHMARK(Finance)->Arg(25)->Arg(FinanceInputs::mostYears)->Unit(benchmark::kMillisecond);
