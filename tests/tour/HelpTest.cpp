/*
 * Shows every help page, the three tabs of the manual, and a graph window without a design.
 */
#include "Tour.h"

#include "ui/graphs/frmGraph.h"

#include <QDir>
#include <QListWidget>
#include <QTabWidget>

TEST_F(Tour, HelpPages)
{
    const QFileInfoList pages = QDir(folder.path("HelpFiles")).entryInfoList(QDir::Files);
    // Without this check, the test would pass with an empty folder, as the loop would do nothing.
    EXPECT_FALSE(pages.isEmpty());
    for (const QFileInfo &page : pages) {
        korvane.openPage(page.fileName());
        see(*korvane.active(), "frmBrowser " + page.baseName());
        // Closes the frame around the page, so that windows don't pile up.
        korvane.active()->parentWidget()->close();
    }
}

TEST_F(Tour, Manual)
{
    command("mnuHelp");
    ChildWindow &viewer = *korvane.active();
    see(viewer, "frmHelpViewer contents");
    child<QTabWidget>(viewer, "tabHelp").setCurrentIndex(1);
    child<QListWidget>(viewer, "lstIndex").setCurrentRow(0);
    see(viewer, "frmHelpViewer index");
    child<QTabWidget>(viewer, "tabHelp").setCurrentIndex(2);
    // Unlike enter(), this sends no Tab key, so the focus stays in the search box.
    type(viewer, "txtSearch", "grout");
    child<QListWidget>(viewer, "lstSearch").setCurrentRow(0);
    see(viewer, "frmHelpViewer search");
}

TEST_F(Tour, PlainGraphOfResults)
{
    korvane.show(new frmGraph(korvane));
    see(*korvane.active(), "frmGraph");
}
