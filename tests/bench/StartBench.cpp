#include <benchmark/benchmark.h>

#include <cstdlib>

// The real program, from its call until the main window is shown and waits for the user.
static void Start(benchmark::State &state)
{
    for (auto _ : state) {
        if (std::system("QT_QPA_PLATFORM=offscreen XDG_RUNTIME_DIR=/tmp LD_PRELOAD='" QUIT_WHEN_IDLE "' '" PROGRAM_FOLDER "/korvane' 2>/dev/null") != 0)
            state.SkipWithError("the program did not start");
    }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->UseRealTime();
