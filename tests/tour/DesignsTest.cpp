/*
 * Opens the example designs, brings some of them into other states, and passes each state to the
 * viewing functions of Tour. Variants that need another kind of design are written to the file
 * before it is opened, the others are made with the controls of the open window. Later steps of a
 * test build on the earlier ones.
 */
#include "Tour.h"

#include "support/PilesAndSlabs.h"
#include "support/Reports.h"
#include "ui/base/Caption.h"
#include "ui/base/ChildWindow.h"
#include "ui/design/borehole/frmBHDesign.h"

#include <QAction>

TEST_F(Tour, BoreholeDesign)
{
    openDesign("Harbour Office");
    seeDesign("office");
}

TEST_F(Tour, BoreholesFromAGridFile)
{
    openDesign("Harbour School");
    seeDesign("school");
}

TEST_F(Tour, EnergyPiles)
{
    // Comes before openDesign, so that the window loads the design as piles.
    saveAsPiles(folder.path("work files/Harbour Office.kvn"));
    openDesign("Harbour Office");
    seeAllTabsInBothUnits("piles");
}

TEST_F(Tour, Trenches)
{
    openDesign("Harbour Lawn");
    seeDesign("trenches");
}

TEST_F(Tour, OtherTrenches)
{
    openDesign("Harbour Lawn");
    click(*korvane.active(), "PAConfigurationOption(4)");
    seeAllTabsInBothUnits("coils");
    // The configuration chosen above stays, so this view combines it with the other length mode.
    click(*korvane.active(), "PALengthModeOption(0)");
    seeAllTabsInBothUnits("fixed area");
}

TEST_F(Tour, EnergySlab)
{
    saveAsSlab(folder.path("work files/Harbour Lawn.kvn"));
    openDesign("Harbour Lawn");
    enter(*korvane.active(), "PAEnergySlabPipeSpacingText(1)", "4");
    runCalculation(*korvane.active());
    seeDesign("slab");
}

TEST_F(Tour, LargeFigures)
{
    // A cast to a reference throws std::bad_cast if the window has another class, so the test
    // can't go on with a null pointer.
    auto &office = dynamic_cast<frmBHDesign &>(openDesign("Harbour Office"));
    // These figures go straight into the document, past the controls, so the window needs
    // refresh() to show them.
    office.document().tower = {.condenserCapacity = 12600, .coolingTowerFlowRate = 25200};
    office.refresh();
    seeAllTabsInBothUnits("large figures");
    ChildWindow &basin = openDesign("Harbour Basin");
    // The box is on a tab, which has to be open for the box to be visible when it gets the focus.
    turnTo(basin, "WASurfaceAreaText");
    enter(basin, "WASurfaceAreaText", "12500000");
    see(basin, "frmSWDesign large area");
}

// Takes the pictures for README.md: a design with its loads and its fluid temperatures, and the report of the design.
TEST_F(Tour, MainWindowAtWork)
{
    korvane.resize(1800, 1270);
    openDesign("Harbour School");
    ChildWindow *design = korvane.active(), *loads = korvane.window("frmAvgBlock");
    pickEntry(*design, "CATimeModeCbox(1)", "Monthly");
    runCalculation(*design);
    click(*design, "CATimeNewGraphCommand(1)");
    // The graph opens some time after the click. Without this wait, active() below could still be
    // the design.
    EXPECT_TRUE(waitFor([&] { return korvane.active() != design; }));
    for (const int series : {2, 6, 7})
        click(*korvane.active(), elementName("GRGraphCheck", series));
    // The parent is the frame that places a window inside the main window. The four frames leave
    // gaps of 12: this one starts at 12 + 668 + 12 = 692, below the design, and the right column
    // starts at 12 + 1076 + 12 = 1100. Both columns end at 692 + 492 = 794 + 390 = 1184.
    korvane.active()->parentWidget()->setGeometry(12, 692, 1076, 492);
    click(*loads, "loadsGraphCommand(1)");
    click(*korvane.active(), "chkGROption(1)");
    korvane.active()->parentWidget()->setGeometry(1100, 794, 688, 390);
    loads->parentWidget()->setGeometry(1100, 12, 688, 770);
    design->parentWidget()->setGeometry(12, 12, 1076, 668);
    korvane.activate(design);
    // The graph of the monthly run stays open while the design is calculated again, now for the
    // design day and with given fluid temperatures.
    pickEntry(*design, "CATimeModeCbox(1)", "Design Day");
    click(*design, "PALengthModeOption(1)");
    enter(*design, "FLInletTempText(2)", "90");
    enter(*design, "FLInletTempText(3)", "40");
    runCalculation(*design);
    QTest::qWait(1000); // until the lamps of the link to the loads have stopped flickering
    see(korvane, "Korvane at work");
    printDesign(korvane, dialogs, 1);
    seeReport("school");
}

TEST_F(Tour, SurfaceWaterDesign)
{
    openDesign("Harbour Basin");
    seeDesign("basin");
}
