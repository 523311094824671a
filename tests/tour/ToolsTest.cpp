/*
 * Pictures the grid builder and the monthly loads import while they work on typed or pasted
 * values. The grid is built in two layouts, reviewed, saved and exported. The loads go from the
 * clipboard into the import window and from there to the window for equivalent hours.
 */
#include "Tour.h"

#include "ui/base/ChildWindow.h"

#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>

TEST_F(Tour, GridBuilder)
{
    command("mnuGridBuilder");
    ChildWindow &builder = *korvane.active();
    auto &layouts = child<QComboBox>(builder, "cbxAutoBuild");
    const auto choose = [&](int layout) {
        layouts.setCurrentIndex(layout);
        // Qt emits activated only when a user chooses an entry, so setCurrentIndex() alone
        // wouldn't reach code that listens to it.
        emit layouts.activated(layout);
    };
    choose(2);
    enter(builder, "txtCount(0)", "8");
    enter(builder, "txtCount(1)", "6");
    click(builder, "cmdAutoBuild");
    seeAllTabsInBothUnits();
    choose(3);
    enter(builder, "txtGroup(1)", "2");
    enter(builder, "txtOffset(0)", "16");
    enter(builder, "txtOffset(1)", "11");
    enter(builder, "txtDistance(0)", "6");
    click(builder, "cmdAutoBuild");
    see(builder, "frmGridBuilder circle");
    click(builder, "cmdReview");
    see(builder, "frmGridBuilder review");

    command("NewBorehole");
    dialogs.file(folder.path("Grid Files/Yard.txt"));
    // The new borehole window is active now, so the buttons are clicked through the reference to
    // the builder.
    click(builder, "cmdSaveFile");
    dialog("frmExportGrid", [&] { click(builder, "cmdExportGrid"); });
}

TEST_F(Tour, MonthlyLoads)
{
    command("mnuMonthlyLoadsImport");
    ChildWindow &importer = *korvane.active();
    EXPECT_TRUE(child(importer, "cmdCoolHeat(0)").font().bold()); // cooling, the side that is shown first
    QString table;
    for (int month = 1; month <= 12; ++month) {
        // Warmth runs from 0 in January to 6 in July and back to 1 in December. July gets 1200000
        // + 900000 x 6 = 6600000 for cooling and 60000 - 9500 x 6 = 3000 for heating, so no value
        // becomes negative.
        const int warmth = 6 - std::abs(7 - month); // July is the warmest month
        const int cooling = 1200000 + 900000 * warmth, heating = 60000 - 9500 * warmth;
        table += QString("%1\t%2\t%3\t%4\n")
                     .arg(cooling).arg(9000 + 3000 * warmth).arg(heating).arg(300 - 40 * warmth);
    }
    QApplication::clipboard()->setText(table);
    click(importer, "cmdImport(3)");
    seeAllTabsInBothUnits();
    click(importer, "cmdCoolHeat(1)");
    see(importer, "frmImport1 heating");
    click(importer, "cmdImport(4)");
    // This import button opens another window, which the next pictures show.
    EXPECT_EQ(korvane.active()->objectName(), "frmEqvHoursCalc");
    seeAllTabsInBothUnits();

    command("mnuZoneManage");
    click(*korvane.active(), "LONewCommand");
    dialog("frmTransferOptions", [&] { click(*korvane.active(), "LOEqvHoursCommand(1)"); });
}
