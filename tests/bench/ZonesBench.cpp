/*
 * Times commands of the zone manager on a large project. Each benchmark builds a LargeProject
 * first and then repeats its work on it, so a repetition starts from what the one before left in
 * the window and the file.
 */
#include "core/loads/ZoneFile.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/loads/frmZoneManage.h"

#include <QApplication>
#include <benchmark/benchmark.h>

// The zone manager with a project of 500 zones. Each zone has loads and a heat pump.
class LargeProject
{
public:
    LargeProject()
    {
        LoadsDocument document;
        document.ZoneList.resize(500);
        // The loads differ from zone to zone: zone 70 gets 10 + 10 = 20 and 8 + 20 = 28.
        for (size_t i = 0; i < document.ZoneList.size(); ++i)
            document.ZoneList[i].gains.fill({10.0 + i % 60, 8.0 + i % 50});
        SaveZoneFile(document, file);
        shell.show(&window);
        window.openZoneFile(file);
        click(window, "LOAutoSelectAllCommand");
        // The file now holds the document as the automatic selection left it. The benchmark for
        // opening reads this file.
        SaveZoneFile(window.document(), file);
    }

    // The order of these members matters: file is made from folder, and window from shell.
    const ProgramFolder folder;
    const QString file = folder.path("zones/large.zon");
    TestShell shell;
    frmZoneManage &window = *new frmZoneManage(shell);
};

template <class Work> static void zones(benchmark::State &state, Work work)
{
    LargeProject project;
    for (auto _ : state) {
        work(project);
        // Handles the events that the work has queued, so that they count in its time.
        QApplication::processEvents();
    }
}

static void press(LargeProject &project, const char *command) { click(project.window, command); }

BENCHMARK_CAPTURE(zones, open, [](LargeProject &project) { project.window.openZoneFile(project.file); })
    ->Name("Zones/open/500")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(zones, save, [](LargeProject &project) { SaveZoneFile(project.window.document(), project.file); })
    ->Name("Zones/save/500")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(zones, autoSelect, [](LargeProject &project) { press(project, "LOAutoSelectAllCommand"); })
    ->Name("Zones/auto-select/500")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(zones, update, [](LargeProject &project) { press(project, "LOUpdatePumpsCommand"); })
    ->Name("Zones/update/500")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(zones, summary, [](LargeProject &project) { press(project, "LOSummaryCommand"); })
    ->Name("Zones/summary/500")->Unit(benchmark::kMillisecond);
