#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>

TEST_F(Tour, BoreholeDesign)
{
    openDesign("Harbour Office.kvn");
    seeDesign("office");
}

TEST_F(Tour, BoreholesFromAGridFile)
{
    openDesign("Harbour School.kvn");
    seeDesign("school");
}

TEST_F(Tour, EnergyPiles)
{
    korvane.command("mnuEnergyPile")->trigger();
    openDesign("Harbour Office.kvn");
    see("piles");
}

TEST_F(Tour, Trenches)
{
    openDesign("Harbour Lawn.kvn");
    seeDesign("trenches");
}

TEST_F(Tour, OtherTrenches)
{
    openDesign("Harbour Lawn.kvn");
    click(*korvane.active(), "PAConfigurationOption(4)");
    see("coils");
    click(*korvane.active(), "PALengthModeOption(0)");
    see("fixed area");
}

TEST_F(Tour, EnergySlab)
{
    korvane.command("mnuEnergySlab")->trigger();
    openDesign("Harbour Lawn.kvn");
    enter(*korvane.active(), "PAEnergySlabPipeSpacingText(1)", "4");
    click(*korvane.active(), "CACalculateCommand(1)");
    EXPECT_TRUE(waitFor([&] { return child(*korvane.active(), "CACalculateCommand(1)").isEnabled(); }));
    seeDesign("slab");
}

// The picture of the README: a design with its zones and the temperatures that follow from them.
TEST_F(Tour, MainWindowAtWork)
{
    openDesign("Harbour Office.kvn");
    ChildWindow *design = korvane.active();
    click(*design, "CATimeNewGraphCommand(1)");
    EXPECT_TRUE(waitFor([&] { return korvane.active() != design; }));
    QWidget *frame = design->parentWidget(), *zones = korvane.window("frmZoneManage")->parentWidget();
    korvane.resize(frame->width() + zones->width() + 36, 1000);
    korvane.active()->parentWidget()->move(60, 20);
    zones->move(frame->width() + 24, 20);
    frame->move(12, 220);
    korvane.activate(design);
    QTest::qWait(300); // the link lamps have stopped flickering
    see(korvane, "Korvane at work");
}

TEST_F(Tour, SurfaceWaterDesign)
{
    openDesign("Harbour Basin.kvn");
    seeDesign("basin");
}
