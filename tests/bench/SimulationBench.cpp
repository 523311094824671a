/*
 * Times runs of a simulated office that is built before the timed loop. One benchmark times the
 * run alone for a given time mode and number of years, one adds the encoding of the time steps to
 * a file, and one times plainHours on a finished run.
 */
#include "SimulatedOffice.h"

#include "core/design/TimeStepFile.h"

#include <benchmark/benchmark.h>

static void simulation(benchmark::State &state, TimeMode timeMode, double years)
{
    SimulatedOffice office(years, timeMode);
    for (auto _ : state)
        benchmark::DoNotOptimize(office.run());
}

static void withFile(benchmark::State &state)
{
    SimulatedOffice office(10, TimeMode::Hourly);
    for (auto _ : state) {
        const FileContent file = encodeTimeSteps(office.run().results.timeSteps, true, office.document, Units::English);
        // rest() is called until it returns nothing, so the time includes the whole content of the
        // file.
        while (!file.rest().isEmpty())
            continue;
    }
}

static void plainHours(benchmark::State &state)
{
    SimulatedOffice office(1, TimeMode::Hourly);
    // Made once, outside the loop, so that only plainHours is timed.
    const BoreholeRun run = office.run();
    for (auto _ : state)
        benchmark::DoNotOptimize(office.plainHours(run.results));
}

BENCHMARK_CAPTURE(simulation, hourly, TimeMode::Hourly, 1)->Name("Hourly/1")->Unit(benchmark::kMillisecond);
BENCHMARK(plainHours)->Name("Hourly/1/plain")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(simulation, hourly, TimeMode::Hourly, 10)->Name("Hourly/10")->Unit(benchmark::kMillisecond);
BENCHMARK(withFile)->Name("Hourly/10/withFile")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(simulation, hourly, TimeMode::Hourly, 30)->Name("Hourly/30")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(simulation, monthly, TimeMode::Monthly, 20)->Name("Monthly/20")->Unit(benchmark::kMillisecond);
