/*
 * Picks a maker and a series in the heat pump editor, runs its test, and then views the window for
 * editing series.
 */
#include "Tour.h"

#include "support/Widgets.h"
#include "ui/base/ChildWindow.h"

TEST_F(Tour, HeatPumpEditor)
{
    command("EditAdd");
    const ChildWindow &window = *korvane.active();
    pickEntry(window, "MfgCombo", 2);
    pickEntry(window, "SeriesCombo", 1);
    click(window, "TestCommand");
    seeAllTabsInBothUnits();
    click(window, "EditSeriesCommand");
    see(*korvane.active(), "frmHPEdit series");
}
