#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>
#include <QTabWidget>

// Both loads windows with the zones of a library, in each of their views.
class LoadsTour : public Tour
{
protected:
    void open(const QString &name)
    {
        command(name);
        dialogs.file(folder.path("zones/Library Annex.zon"));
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
    see("library");
    view("LODetailsCommand", "details");
    view("LOEqvHoursCommand(2)", "months");
}

TEST_F(LoadsTour, ZoneManager)
{
    open("mnuZoneManage");
    see("library");
    view("LODetailsCommand", "details");
    view("LOSummaryCommand", "summary");
    korvane.command("mnuResidential")->trigger();
    see(*korvane.active(), "frmZoneManage residential summary");
    view("LOSummaryCommand", "residential");
}
