/*
 * Takes pictures of the two loads windows, filled from a zone file, together with the views and
 * the graph that their buttons open. The tests call open() to load the zones and view() to press a
 * button and picture the result. The active window is looked up again after a click, because a
 * button may bring another window to the front.
 */
#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QTabWidget>

// Visits both loads windows with the zones of a library, in all views of the windows.
class LoadsTour : public Tour
{
protected:
    void open(const QString &name)
    {
        command(name);
        // The file and the message are registered before the click, which is the step that asks
        // for them. The average block window takes one zone and says so, hence the extra message
        // for that menu item only.
        dialogs.file(folder.path("zones/Library Annex.zon"));
        if (name == "mnuAvgBlock")
            dialogs.message(modResource::GetResString(Text::OnlyFirstZoneTaken).arg("Entrance and Lobby"),
                            QMessageBox::Information);
        click(*korvane.active(), "LOOpenCommand");
    }
    void view(const char *button, const QString &name)
    {
        click(*korvane.active(), button);
        see(*korvane.active(), korvane.active()->objectName() + ' ' + name);
    }
};

TEST_F(LoadsTour, AverageBlockLoads)
{
    open("mnuAvgBlock");
    view("LOSelectCommand", "selection");
    click(*korvane.active(), "LOSelectPumpCommand");
    enter(*korvane.active(), "LOInletTempText(0)", "99");
    seeAllTabsInBothUnits("library");
    view("LODetailsCommand", "details");
    view("LOEqvHoursCommand(2)", "months");
}

TEST_F(LoadsTour, MonthlyLoadsGraph)
{
    open("mnuAvgBlock");
    click(*korvane.active(), "LOEqvHoursCommand(2)");
    // Twelve rows, one per month, with four columns parted by tabs, in the form that the import
    // button reads from the clipboard.
    QApplication::clipboard()->setText(
        "0\t0\t38500\t141\n0\t0\t31000\t128\n1500\t30\t21000\t102\n5200\t62\t9800\t71\n"
        "14500\t104\t2100\t35\n27000\t138\t0\t0\n37500\t151\t0\t0\n35000\t147\t0\t0\n"
        "21000\t121\t900\t22\n7800\t74\t6400\t58\n900\t25\t17500\t96\n0\t0\t33000\t133\n");
    click(*korvane.active(), "cmdImport(3)");
    click(*korvane.active(), "loadsGraphCommand(1)");
    // Stops here if no graph opened, so that no other window is saved under the name of the graph.
    ASSERT_EQ(korvane.active()->objectName(), "frmEcGraphLoads");
    see(*korvane.active(), "frmEcGraphLoads");
}

TEST_F(LoadsTour, ZoneManager)
{
    open("mnuZoneManage");
    seeAllTabsInBothUnits("library");
    view("LODetailsCommand", "details");
    view("LOSummaryCommand", "summary");
    korvane.command("mnuResidential")->trigger();
    see(*korvane.active(), "frmZoneManage residential summary");
    view("LOSummaryCommand", "residential");
}
