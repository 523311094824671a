/*
 * Pictures the piping window with an example network: with labels switched on, after a
 * calculation, as a pump summary, in review and with stacked panes. The calculation must have
 * finished before the tabs are visited, so that they show its results.
 */
#include "Tour.h"

#include "ui/piping/frmPiping.h"

#include <QAction>
#include <QTabWidget>
#include <QTreeWidget>

TEST_F(Tour, Piping)
{
    command("mnuPiping");
    auto &window = dynamic_cast<frmPiping &>(*korvane.active());
    const auto choose = [&](const QString &item) { child<QAction>(window, item).trigger(); };
    dialogs.file(folder.path("Piping/Harbour Office.gfd"));
    click(window, "PIOpenCommand");
    for (const char *option : {"PipePair", "Circuit", "Supply", "PipeSize", "FlowRate", "TotalBranchPressureDrop"})
        choose(QString("mnuDisplay") + option);
    click(window, "cmdShowCircuitMonitor");
    window.select(window.document().network.units.front().key);
    click(window, "cmdCalculate");
    // The results aren't ready when the click returns, so the test waits for them and stops if
    // they don't come.
    ASSERT_TRUE(waitFor([&] { return window.resultsCurrent(); }));
    for (const int category : {0, 1})
        window.findChild<QTreeWidget *>()->topLevelItem(category)->setExpanded(true);
    seeAllTabsInBothUnits("example");
    click(window, "PICircPumpSummaryCommand");
    see(window, "frmPiping pump summary");

    // The visit to the tabs may end in Metric and on a later tab, so both are set back before the
    // review.
    korvane.command("English")->trigger();
    window.tabs().setCurrentIndex(0);
    for (const char *option : {"Review", "GroupName", "Velocity", "MultiSelect"})
        choose(QString("mnuDisplay") + option);
    see(window, "frmPiping review");
    click(window, "cmdReview");
    click(window, "cmdTreeViewPaneDirection");
    see(window, "frmPiping stacked");
}
