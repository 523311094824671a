/*
 * Compares the program's g-function calculation with the plain one, for a regular grid of bores
 * and for a grid whose bores are shifted at random. The helpers make coordinates in metres, while
 * the length and diameter stay in feet until the plain calculation needs them in metres. The
 * program's calculation takes those two in feet.
 */
#include "PlainGFunction.h"

#include "core/calc/GFunction.h"

#include <benchmark/benchmark.h>
#include <random>

using Coordinates = std::vector<std::array<double, 2>>;

static constexpr double boreLength = 300, boreDiameter = 0.5, separation = 20; // ft

static Coordinates pattern(int rows)
{
    Coordinates bores;
    // The remainder gives the column and the integer division the row, both before the spacing is
    // applied. With 32 rows, bore 33 is in column 1 and row 1, so it lies 20 ft from the edge both
    // ways.
    for (int i = 0; i < rows * rows; ++i)
        bores.push_back({i % rows * separation * roughMetresPerFoot, i / rows * separation * roughMetresPerFoot});
    return bores;
}

static Coordinates irregular(int rows)
{
    // The fixed seed gives the same field at each call, so both calculations get the same bores.
    std::mt19937 generator(1);
    std::uniform_real_distribution<double> shift(-2, 2);
    Coordinates bores = pattern(rows);
    for (auto &[x, y] : bores) {
        x += shift(generator);
        y += shift(generator);
    }
    return bores;
}

static void plain(benchmark::State &state, const Coordinates &bores)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(
            PlainGFunction::table(bores, boreLength * roughMetresPerFoot, boreDiameter / 2 * roughMetresPerFoot));
}

static void patternField(benchmark::State &state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(
            CalculateGFunction(modGFunction::BoreField(32, 32, separation), boreLength, boreDiameter));
}

static void irregularField(benchmark::State &state, int rows)
{
    const Coordinates bores = irregular(rows);
    for (auto _ : state)
        benchmark::DoNotOptimize(CalculateGFunction(modGFunction::BoreField(bores), boreLength, boreDiameter));
}

// Calculates the table for the same field with another bore length, as each step of the search for the length does.
static void nextTable(benchmark::State &state)
{
    // Built once outside the loop, unlike in irregularField, so what the field object costs to
    // make is not timed.
    const modGFunction::BoreField field(irregular(32));
    double length = boreLength;
    for (auto _ : state)
        benchmark::DoNotOptimize(CalculateGFunction(field, length += 0.1, boreDiameter));
}

BENCHMARK(patternField)->Name("GFunction/pattern/1024")->Unit(benchmark::kMillisecond);
// pattern(32) is evaluated before the loop in plain() starts, so making the grid is not timed.
BENCHMARK_CAPTURE(plain, pattern, pattern(32))->Name("GFunction/pattern/1024/plain")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(irregularField, 1024, 32)->Name("GFunction/irregular/1024")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(plain, irregular, irregular(32))
    ->Name("GFunction/irregular/1024/plain")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(nextTable)->Name("GFunction/irregular/1024/next")->Unit(benchmark::kMillisecond);
// 100 rows make 10,000 bores. The plain calculation would need a distance table of 100 million
// doubles for them, which is 800 MB.
BENCHMARK_CAPTURE(irregularField, 10000, 100)->Name("GFunction/irregular/10000")->Unit(benchmark::kMillisecond);
