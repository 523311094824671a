/*
 * Views trenches in several configurations, and an energy slab after its calculation.
 */
#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>

TEST_F(Tour, Trenches)
{
    openDesign("Harbour Lawn.kvn");
    seeDesign("trenches");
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
    // The button is disabled while the calculation runs. This wait ends after Qt's default of 5
    // seconds, not after the minute that waitFor() allows.
    EXPECT_TRUE(QTest::qWaitFor([&] { return child(*korvane.active(), "CACalculateCommand(1)").isEnabled(); }));
    seeDesign("slab");
}
