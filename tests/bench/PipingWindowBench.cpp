/*
 * Times what the user does in the piping window with a large design: opening, saving, editing,
 * copying and switching units. Each benchmark builds a LargeField, which fills the window,
 * calculates and saves the file before the timed loop. The loop then calls one small function and
 * processes the events, so the window's repainting counts too.
 */
#include "core/piping/PipingFile.h"
#include "core/piping/TreeEdits.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/Style.h"
#include "ui/piping/frmPiping.h"

#include <QApplication>
#include <benchmark/benchmark.h>

// The piping window with 1,000 calculated circuits in 50 modules. The tree shows all quantities of each element.
class LargeField
{
public:
    // The members, and with them the window, are made before this body runs, so a QApplication
    // must already exist. The order in the body matters: the calculation needs the modules and the
    // flow rates, and the file is saved last.
    explicit LargeField(bool review)
    {
        applyStyle(*qApp);
        PipingDocument &document = window.document();
        const QString root = addElement(document, UnitType::PipePair, {});
        // 50 modules of 20 circuits make the 1,000. `module` is overwritten each time and ends as
        // the key of the last one.
        for (int number = 0; number < 50; ++number)
            module = addModule(document, ghxModule, {.sectionOutletNumber = 20, .sectionOutletPipeSize = 9}, {}, root);
        document.flowRate = {3000, 4000, 6000};
        window.settings() = {.reviewShown = review,
                             .display = {.pipePairs = true, .circuits = true, .pipes = {true, true}}};
        // Must follow the assignment above, which replaces the settings as a whole and would undo
        // it.
        window.settings().display.quantities.fill(true);
        window.resize(window.sizeHint());
        shell.show(&window);
        click(window, "cmdCalculate");
        // The calculation goes on after the click, so the design must not be saved before it has
        // ended.
        waitFor([this] { return !window.isRunning(); });
        savePipingFile(document, file);
    }

    // Selects the element first, because the menu commands work on the selection.
    void choose(const QString &key, const char *command)
    {
        window.select(key);
        child<QAction>(window, command).trigger();
    }

    // The order of these members matters: `file` takes its path from `folder`, and the window is
    // made with `shell`.
    const ProgramFolder folder;
    const QString file = folder.path("Piping/large.gfd");
    TestShell shell;
    frmPiping &window = *new frmPiping(shell);
    QString module; // key of the first element in the last module
};

static void reopen(LargeField &field) { field.window.open(field.file); }
static void save(LargeField &field) { savePipingFile(field.window.document(), field.file); }

static void edit(LargeField &field)
{
    // Each pass makes the pipe 1 longer, so there is a real change every time. The document is
    // changed directly, so edited() has to tell the window.
    field.window.document().network.find(field.module)->pipeSection[supplyPipe].length += 1;
    field.window.edited();
}

static void pasteAndDelete(LargeField &field)
{
    field.choose(field.module, "mnuCopyNode");
    field.choose({}, "mnuPasteNode");
    QApplication::processEvents();
    // Nothing is selected here first, so the command takes the selection that pasting left. The
    // design keeps its size only if that is the copy.
    child<QAction>(field.window, "mnuDeleteNode").trigger();
}

static void switchUnits(LargeField &field)
{
    // Goes back and forth between the two systems, so each pass is a real switch.
    field.window.setUnits(field.window.units() == Units::Metric ? Units::English : Units::Metric);
}

static void pipingWindow(benchmark::State &state, void (*work)(LargeField &), bool review = false)
{
    LargeField field(review);
    for (auto _ : state) {
        work(field);
        QApplication::processEvents();
    }
}

BENCHMARK_CAPTURE(pipingWindow, open, reopen)->Name("PipingWindow/open/1000")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pipingWindow, save, save)->Name("PipingWindow/save/1000")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pipingWindow, edit, edit)->Name("PipingWindow/edit/1000")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pipingWindow, paste, pasteAndDelete)
    ->Name("PipingWindow/copy-paste-delete/1000")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pipingWindow, units, switchUnits)->Name("PipingWindow/units/1000")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(pipingWindow, review, switchUnits, true)
    ->Name("PipingWindow/units-in-review/1000")->Unit(benchmark::kMillisecond);
