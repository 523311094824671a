/*
 * Times the whole path of a conductivity test: a logger's file is read, its test is put into a new
 * document and analysed, and the hourly points are taken from it. The file is made up and written
 * once, before the timed loop.
 */
#include "core/base/LineFile.h"
#include "core/conductivity/HourlyPoints.h"
#include "core/conductivity/LineSource.h"
#include "core/conductivity/LoggerFile.h"

#include <QTemporaryDir>
#include <benchmark/benchmark.h>
#include <cmath>

// Returns the lines of a logger's file: a conductivity test of 55 hours with the given number of rows.
static QStringList loggerLines(int rows)
{
    const QDateTime start({2024, 5, 14}, {9, 0}, Qt::UTC);
    QStringList lines{"Benchmark", R"("#","Date Time, GMT","Current, A","Voltage, VAC","Temp, °F","Temp, °F",)"
                                   R"("Pressure, PSIG","Pressure, PSIG")"};
    for (int row = 0; row < rows; ++row) {
        // The integer division gives steps of 10 s for 20,000 rows and 1 s for 200,000, so both
        // files cover the same time. More than 200,000 rows would give a step of 0.
        const int seconds = row * (200'000 / rows);
        // The temperature rises with the logarithm of time. The 60 s keep the logarithm finite in
        // row 0, where it is ln(1/60) and the result is about 54.9.
        const double temperature = 70 + 3.7 * std::log((seconds + 60) / 3600.0);
        lines.append(QString("%1,%2,22.92,240.0,%3,%4,24.00,19.98")
                         .arg(row + 1)
                         .arg(start.addSecs(seconds).toString("M/d/yyyy h:mm:ss"))
                         .arg(temperature + 3, 0, 'f', 2)
                         .arg(temperature - 3, 0, 'f', 2));
    }
    return lines;
}

static void Conductivity(benchmark::State &state)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("test.csv");
    writeFile(path, encodeLines(loggerLines(int(state.range()))));
    for (auto _ : state) {
        ConductivityDocument document;
        document.replaceTestAndResetAnalysis(readLoggerFile(path).test.value());
        if (!analyseTest(document).empty())
            return state.SkipWithError("the test has a fault");
        benchmark::DoNotOptimize(hourlyPoints(document));
    }
}

BENCHMARK(Conductivity)->Arg(20'000)->Arg(200'000)->Unit(benchmark::kMillisecond);
