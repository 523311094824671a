/*
 * Times reading and writing a series file with 500 heat pumps, searching such a series for a pump,
 * and reading a year of hourly loads. The three catalogue benchmarks make a LargeSeries first,
 * which writes its file into a temporary program folder, so reading finds a file there.
 */
#include "core/base/Folders.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/loads/LoadsImport.h"
#include "core/loads/PumpSelection.h"

#include <QTemporaryDir>
#include <benchmark/benchmark.h>

// A series of 500 heat pumps, in a temporary program folder.
struct LargeSeries {
    LargeSeries()
    {
        pump unit = NewPump(waterToAir);
        for (int side : {cooling, heating}) {
            unit.coefficients.capacity[0][side] = 12.345678901234;
            unit.coefficients.watts[1][side] = -1.2345678901234e-5;
        }
        pumps.assign(500, unit);
        // Must come before the write, so that the series goes to the temporary folder.
        setProgramFolder(folder.path());
        writeAllFilesOrNone({encodeSeriesFile(catalogue, {0, 0}, pumps)});
    }
    // The body of a destructor runs before the members are destroyed, so the program folder is
    // reset while the temporary one still exists.
    ~LargeSeries() { setProgramFolder({}); }

    QTemporaryDir folder;
    const Catalogue catalogue{{{"Maker"}, {{"Series", "series"}}}};
    std::vector<pump> pumps;
};

static void readSeries(benchmark::State &state)
{
    LargeSeries series;
    for (auto _ : state)
        readPumps(series.catalogue, {0, 0}, series.pumps);
}

static void writeSeries(benchmark::State &state)
{
    const LargeSeries series;
    for (auto _ : state)
        writeAllFilesOrNone({encodeSeriesFile(series.catalogue, {0, 0}, series.pumps)});
}

static void readHours(benchmark::State &state)
{
    const QTemporaryDir folder;
    QByteArray year;
    // number() keeps six significant digits by default, so the last line, for hour 8759, is
    // 11999.8,6402.83.
    for (int hour = 0; hour < 8760; ++hour)
        year += QByteArray::number(hour * 1.37) + ',' + QByteArray::number(hour * 0.731) + "\r\n";
    writeFile(folder.filePath("year.csv"), year);
    for (auto _ : state)
        benchmark::DoNotOptimize(readLoadsFile(folder.filePath("year.csv")));
}

// Measures the slowest search: no heat pump covers the load, so every number of units is tried.
static void searchPump(benchmark::State &state)
{
    const LargeSeries series;
    Zone zone;
    zone.gains[0] = {1e6, 1e6};
    // Gives every pump the same load side, so the search does no work for it that depends on the
    // pump.
    const auto loadSide = [](const pump &) { return LoadSide{{67, 70}}; };
    for (auto _ : state)
        benchmark::DoNotOptimize(AutoFindBestPump(series.pumps, zone, LoadsDocument(), loadSide));
}

BENCHMARK(readSeries)->Name("Catalogue/read/500")->Unit(benchmark::kMillisecond);
BENCHMARK(writeSeries)->Name("Catalogue/write/500")->Unit(benchmark::kMillisecond);
BENCHMARK(searchPump)->Name("Catalogue/search/500")->Unit(benchmark::kMillisecond);
BENCHMARK(readHours)->Name("Loads/read/8760")->Unit(benchmark::kMillisecond);
