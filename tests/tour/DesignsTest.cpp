#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>

TEST_F(Tour, BoreholeDesign)
{
    openDesign("Harbour Office.kvn");
    seeDesign("office");
}

TEST_F(Tour, EnergyPiles)
{
    korvane.command("mnuEnergyPile")->trigger();
    openDesign("Harbour Office.kvn");
    see("piles");
}

// The picture of the README: a design with its zones and the temperatures that follow from them.
TEST_F(Tour, MainWindowAtWork)
{
    korvane.resize(1740, 1000);
    openDesign("Harbour Office.kvn");
    ChildWindow *design = korvane.active();
    click(*design, "CATimeNewGraphCommand(1)");
    EXPECT_TRUE(QTest::qWaitFor([&] { return korvane.active() != design; }));
    korvane.active()->parentWidget()->move(60, 20);
    korvane.window("frmZoneManage")->parentWidget()->move(1072, 20);
    design->parentWidget()->move(12, 220);
    korvane.activate(design);
    see(korvane, "Korvane at work");
}

TEST_F(Tour, SurfaceWaterDesign)
{
    openDesign("Harbour Basin.kvn");
    seeDesign("basin");
}
