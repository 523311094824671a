#include "core/loads/MonthlyLoads.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/Style.h"
#include "ui/design/borehole/frmBHDesign.h"

#include <QApplication>
#include <QLabel>
#include <QTabWidget>
#include <gtest/gtest.h>

class BoreholeCalculation : public testing::Test
{
protected:
    BoreholeCalculation()
    {
        Zone zone;
        zone.gains = {{{40, 55}, {62, 30}, {58, 28}, {15, 48}}};
        zone.days = 6;
        zone.hours = {1100, 900};
        zone.pump.capacity = {72, 80};
        zone.pump.watts = {5.5, 6.4};
        window.document().ZoneList = {zone};
        window.document().patternRows = {3, 3};
        window.document().numberOfBoreholes = 9;
        shell.show(&window);
    }
    QString text(const QString &name) { return child<QLabel>(window, name).text(); }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmBHDesign &window = *new frmBHDesign(shell, 1);
};

TEST_F(BoreholeCalculation, ShowsLengthsAndSharesThemWithATower)
{
    applyStyle(*qApp);
    click(window, "CACalculateCommand(1)");
    window.grab().save("/tmp/bc/bh1.png");
    EXPECT_EQ(text("CATotalLengthLabel(0)"), "?");
}
