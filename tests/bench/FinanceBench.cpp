/*
 * Times the finance calculation by itself and then four actions in the finance window:
 * calculating, typing, opening the graph and opening the report. The window benchmarks share one
 * routine, which opens the example, sets the longest period and calculates once before the timed
 * loop, so that the action starts from a calculated document.
 */
#include "core/finance/Analysis.h"
#include "core/finance/FinanceFile.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/finance/FinanceReports.h"
#include "ui/finance/frmFinance.h"
#include "ui/reports/ReportWindow.h"

#include <QTabWidget>
#include <benchmark/benchmark.h>

// Calculates the example in its slowest form: all equipment is replaced every year, and has a salvage value each time.
static void Finance(benchmark::State &state)
{
    // DATA is a macro with a string literal, which the compiler joins to the path that follows it.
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

// Measures how long a command of the finance window takes with the longest period.
static void inWindow(benchmark::State &state, void (*work)(frmFinance &))
{
    const ProgramFolder folder;
    TestShell shell;
    auto &window = *new frmFinance(shell);
    shell.show(&window);
    window.open(folder.path("finance/Harbour Office.fin"));
    enter(window, "txtYears", QString::number(FinanceInputs::mostYears));
    // Not timed. It gives the report results to take from calculated() in the first pass.
    click(window, "CACalculateCommand(0)");
    for (auto _ : state) {
        work(window);
        // Inside the loop, so that the events an action leaves in the queue are timed with it.
        QCoreApplication::processEvents();
    }
}

static void calculate(frmFinance &window) { click(window, "CACalculateCommand(0)"); }
static void graph(frmFinance &window) { click(window, "finGraphCommand"); }

// Deletes the last digit of the longest period and types it again.
static void keystroke(frmFinance &window)
{
    auto &years = child<QLineEdit>(window, "txtYears");
    years.setFocus();
    years.end(false);
    QTest::keyClick(&years, Qt::Key_Backspace);
    // The 9 restores the old text only if mostYears ends in 9. If that limit changes, change this
    // key too, or the passes after the first start from another period.
    QTest::keyClick(&years, Qt::Key_9);
}

static void detailedReport(frmFinance &window)
{
    ReportWindow::open(&window, financeReport(window.calculated(), FinanceForm::Detailed, {}));
}

// The name between the commas is empty because Name() replaces the whole name of the benchmark.
BENCHMARK_CAPTURE(inWindow, , calculate)->Name("Finance/window/calculate")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(inWindow, , keystroke)->Name("Finance/window/two keys")->Unit(benchmark::kMillisecond);
// Iterations(5) fixes the number of passes, which the library would otherwise choose by running
// time.
BENCHMARK_CAPTURE(inWindow, , graph)->Name("Finance/window/graph")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(inWindow, , detailedReport)->Name("Finance/window/report")
    ->Unit(benchmark::kMillisecond)->Iterations(5);
