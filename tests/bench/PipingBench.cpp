/*
 * Times the calculation of a large piping design, the building of it, and pasting and deleting a
 * copy of half of it. All three use the same generated design, whose modules differ in size and in
 * return type, so it is not one module repeated. The argument of each benchmark is the number of
 * bores.
 */
#include "core/piping/PipingRun.h"
#include "core/piping/TreeEdits.h"

#include <benchmark/benchmark.h>

// Returns a design with the given number of bores. Each module has 10 to 20 bores, each manifold has ten modules, and
// all manifolds belong to one ultra manifold.
static PipingDocument largeField(int bores)
{
    PipingDocument document;
    document.flowRate = {2.5 * bores, 3.0 * bores, 4.0 * bores};
    document.purgeAutomation = PurgeAutomation::FlowAndSize;
    // Adds a pair of pipes below the element with the key `above` and returns the new key, which
    // the next section can hang on. The first section gets an empty key, since nothing is above
    // it.
    const auto addSection = [&](double length, int size, const QString &above) {
        PipingNetwork &network = document.network;
        const PipingUnit section = newPipingUnit(UnitType::PipePair, "Section", length, 0, {size, pipeSDR11});
        const int place = network.add({section}, network.FindPipingUnitIndex(above));
        return network.units[place].key;
    };

    QString trunk = addSection(200, 21, {}), outlet;
    for (int module = 0; bores > 0; ++module) {
        // True for module 0 as well, so `outlet` is set before its first use. Every tenth module
        // lengthens the trunk by 6 and starts a new branch of 200 from there.
        if (module % 10 == 0) {
            trunk = addSection(6, 21, trunk);
            outlet = addSection(200, 15, trunk);
        }
        outlet = addSection(6, 15, outlet);
        // The remainder is 0 to 10, which gives 10 to 20 bores. Taking at most bores - 10 leaves
        // enough for another module: with 21 bores left, module 3 would take 20 but gets 11, and
        // the last module gets 10. Once 20 or fewer are left, one module takes them all.
        const int circuits = bores <= 20 ? bores : std::min(10 + module * 7 % 11, bores - 10);
        const ModuleSettings settings{.returnType = module % 2 ? directReturn : reverseReturn,
                                      .sectionOutletNumber = circuits, .sectionOutletPipeSize = 9, .leadPipeSize = 9,
                                      .circuitPipeSize = threeQuarterInchPipe};
        addModule(document, ghxModule, settings, QString::number(module), outlet);
        bores -= circuits;
    }
    return document;
}

static void calculate(benchmark::State &state)
{
    const PipingDocument document = largeField(int(state.range()));
    struct : RunControl {
        bool proceed(double) override { return true; }
    } control;
    for (auto _ : state) {
        const PipingRun run = calculatePiping(document, control);
        if (!run.complete || !run.notices.empty())
            state.SkipWithError(qPrintable(run.notices.at(0).text));
    }
}

static void build(benchmark::State &state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(largeField(int(state.range())));
}

static void pasteAndDelete(benchmark::State &state)
{
    // Half of the bores are built, and the copy brings the design to the full number: 500 + 500
    // for the argument 1000.
    PipingDocument document = largeField(int(state.range()) / 2);
    const QString field = document.network.units.front().key;
    // The copy is deleted in the same pass, so the design does not grow from pass to pass.
    for (auto _ : state)
        deleteElement(document, pasteElement(document, field, {}).key);
}

BENCHMARK(calculate)->Name("Piping")->Arg(1000)->Arg(8000)->Unit(benchmark::kMillisecond);
BENCHMARK(build)->Name("Piping/build")->Arg(1000)->Arg(8000)->Unit(benchmark::kMillisecond);
BENCHMARK(pasteAndDelete)->Name("Piping/paste and delete half")->Arg(1000)->Arg(8000)->Unit(benchmark::kMillisecond);
