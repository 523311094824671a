/*
 * Times the reports: making a project report with hourly results and drawing its first page,
 * drawing single pages of a long one, saving one as a PDF, and making a report of many zones. The
 * hourly reports get their design from a simulated office, whose results are stored in the
 * document before the report is made. The simulation runs outside the timed loops.
 */
#include "SimulatedOffice.h"

#include "platform/Printing.h"
#include "platform/ReportPages.h"
#include "support/ProgramFolder.h"
#include "ui/reports/ProjectReports.h"
#include "ui/reports/ZoneReports.h"

#include <QPainter>
#include <benchmark/benchmark.h>

static BoreholeDocument simulated(int hours)
{
    // The division is done in doubles: 8760 hours are 1 year and 87600 are 10.
    SimulatedOffice office(hours / 8760.0, TimeMode::Hourly);
    office.document.replaceResults(office.run().results);
    return office.document;
}

static report::Pages everyHour(const BoreholeDocument &design)
{
    return report::Pages(projectReport(design, ProjectForm::WithLoadsAndTemperatures, {}));
}

// Measures how long it takes to make the report of a design and to draw its first page.
static void openHours(benchmark::State &state)
{
    const BoreholeDocument design = simulated(int(state.range()));
    // The pages are made anew in each pass, so the time covers the whole report and not just the
    // first page.
    for (auto _ : state)
        benchmark::DoNotOptimize(everyHour(design).picture(0));
}

static void paintHours(benchmark::State &state)
{
    const report::Pages pages = everyHour(simulated(87600));
    int page = 0;
    // Jumps 101 pages ahead and wraps round, so that consecutive passes draw different parts of
    // the report. As 101 is a prime, every page gets its turn before one repeats, unless the
    // number of pages is a multiple of 101.
    for (auto _ : state)
        benchmark::DoNotOptimize(pages.picture(page = (page + 101) % pages.count()));
}

static void saveHours(benchmark::State &state)
{
    const ProgramFolder folder;
    const report::Pages pages = everyHour(simulated(int(state.range())));
    const auto paint = [&](QPainter &painter, const QRectF &sheet, int page) {
        pages.paint(painter, sheet, report::Pages::letter, page);
    };
    // Each pass saves to the same path, so the folder holds one PDF however many passes there are.
    for (auto _ : state)
        savePdf(folder.path("hours.pdf"), pages.count(), paint, {});
}

static void openZones(benchmark::State &state)
{
    LoadsDocument loads;
    loads.ZoneList.resize(state.range());
    // Gives each zone its own gains: zone 0 has 10 and 8, and zone 999 has 109.9 and 107.9.
    for (size_t i = 0; i < loads.ZoneList.size(); ++i)
        loads.ZoneList[i].gains.fill({10.0 + 0.1 * double(i), 8.0 + 0.1 * double(i)});
    constexpr bool isAverageBlock = false;
    for (auto _ : state)
        benchmark::DoNotOptimize(report::Pages(zoneReport(loads, ZoneForm::Detailed, isAverageBlock, {})).picture(0));
}

BENCHMARK(openHours)->Name("Report/open")->Arg(8760)->Arg(87600)->Unit(benchmark::kMillisecond);
BENCHMARK(paintHours)->Name("Report/page")->Unit(benchmark::kMillisecond);
BENCHMARK(saveHours)->Name("Report/pdf")->Arg(8760)->Unit(benchmark::kMillisecond);
BENCHMARK(openZones)->Name("Report/zones")->Arg(1000)->Unit(benchmark::kMillisecond);
