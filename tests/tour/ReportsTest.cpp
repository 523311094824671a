/*
 * Prints reports on designs and on zones in their forms and in both unit systems, saves their
 * first pages as pictures and checks them for collisions. The design tests prepare an example
 * project, open it and hand over to seeForms(), while the zones have a loop of their own. A
 * preview is closed after its check, so newestPreview() doesn't find it again.
 */
#include "Tour.h"

#include "support/PilesAndSlabs.h"
#include "support/Reports.h"
#include "ui/design/borehole/frmBHDesign.h"

// Visits the reports on designs and zones. The reports on simulations, and on the comparison of results, are visited in
// GraphsTest.cpp.
class ReportsTour : public Tour
{
protected:
    void seeForms(const QString &view = {})
    {
        for (const char *mode : {"mnuCommercial", "mnuResidential"}) {
            korvane.command(mode)->trigger();
            // Residential has one form and Commercial has two, which makes (2 + 1) x 2 unit
            // systems = 6 reports for a design.
            for (int form = 0; form < (korvane.residential() ? 1 : 2); ++form) {
                for (const char *units : {"English", "Metric"}) {
                    korvane.command(units)->trigger();
                    printDesign(korvane, dialogs, form);
                    seeReport(view + ' ' + units);
                }
            }
        }
    }
};

TEST_F(ReportsTour, Boreholes)
{
    openDesign("Harbour Office");
    dialog("frmPROptions", [this] { korvane.command("mnuFilePrint")->trigger(); });
    // This preview is pictured as a window and stays open. The reports that follow are newer, so
    // seeReport() takes those.
    printDesign(korvane, dialogs, 1);
    see(newestPreview(korvane), "Report preview");
    seeForms("office");
}

TEST_F(ReportsTour, EnergyPilesWithLongTexts)
{
    // The example is rewritten as a piles project before it is opened, because openDesign() reads
    // the file.
    saveAsPiles(folder.path("work files/Harbour Office.kvn"));
    openDesign("Harbour Office");
    BoreholeDocument &design = qobject_cast<frmBHDesign *>(korvane.active())->document();
    design.hybridPercent = {30, 10};
    design.projectName = "Harbour Office, second stage: the east and north wings with conference centre & <canteen>";
    design.email = "facilities.and.building.services@harbour-office.example.com";
    // The paragraph is repeated 25 times to try the layout with a very long text.
    design.comments = QString("The loop is filled with 25%PG. Flush every circuit before the headers are joined, and "
                              "test it at one and a half times the working pressure.\r\n\r\n").repeated(25);
    seeForms("piles");
}

TEST_F(ReportsTour, Trenches)
{
    openDesign("Harbour Lawn");
    seeForms("trenches");
}

TEST_F(ReportsTour, EnergySlab)
{
    saveAsSlab(folder.path("work files/Harbour Lawn.kvn"));
    openDesign("Harbour Lawn");
    runCalculation(*korvane.active());
    seeForms("slab");
}

TEST_F(ReportsTour, SurfaceWater)
{
    openDesign("Harbour Basin");
    seeForms("basin");
}

TEST_F(ReportsTour, Zones)
{
    openDesign("Harbour Office");
    ChildWindow &zones = *korvane.window("frmZoneManage");
    dialog("frmZNOptions", [&] { click(zones, "LOPrintCommand"); });
    for (const char *units : {"English", "Metric"}) {
        korvane.command(units)->trigger();
        for (int form = 0; form < 5; ++form) {
            printZones(zones, dialogs, form);
            seeReport(units);
        }
    }
}
