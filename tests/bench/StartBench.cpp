#include <benchmark/benchmark.h>
#include <cstdlib>

// Measures the time until the main window is drawn and responds. The time includes the start and the end of the
// program.
static void usableMainWindow(benchmark::State &state)
{
    for (auto _ : state) {
        if (std::system("QT_QPA_PLATFORM=offscreen '" START_PROGRAM "' 2> /dev/null") != 0)
            return state.SkipWithError("the program did not start");
    }
}
BENCHMARK(usableMainWindow)->Name("Start/usable")->Unit(benchmark::kMillisecond)->UseRealTime();
