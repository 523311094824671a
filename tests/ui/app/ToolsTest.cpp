/*
 * Opens the calculators and the grid builder from the windows that use them and checks what passes
 * between them: units, keyboard focus, loads and bore points. The program keeps one window of each
 * tool, so a tool that is already open must adapt to whichever window asks next. Several tests
 * therefore activate a window before they click in it, since the click before has left a tool in
 * front. The last tests follow values all the way, from a tool or a file into the zones or the
 * calculated length of a design.
 */
#include "bench/SimulatedOffice.h"
#include "core/base/LineFile.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/frmZoneManage.h"

#include <QComboBox>
#include <QDir>
#include <QLabel>
#include <QListWidget>
#include <QScrollArea>
#include <QTabWidget>

// Opens the tools for designs from the windows that need them.
class Tools : public OpenProgram
{
};

TEST_F(Tools, EachButtonOpensItsTool)
{
    const struct {
        const char *window, *button, *tool;
    } rows[] = {
        {"NewBorehole", "SOSoilCommand(1)", "frmDiffusivityCalc"},
        {"NewBorehole", "EKWPumpPowerCommand", "frmPumpPowerCalc"},
        {"NewBorehole", "PAGridBuilderCommand", "frmGridBuilder"},
        {"NewHorizontal", "SOSoilCommand(1)", "frmDiffusivityCalc"},
        {"NewHorizontal", "EKWPumpPowerCommand", "frmPumpPowerCalc"},
        {"NewSurfaceWater", "EKWPumpPowerCommand", "frmPumpPowerCalc"},
        {"mnuAvgBlock", calculateHoursButton, "frmEqvHoursCalc"},
        {"mnuZoneManage", calculateHoursButton, "frmEqvHoursCalc"},
        {"mnuMonthlyLoadsImport", "cmdImport(4)", "frmEqvHoursCalc"},
    };
    for (const auto &[window, button, tool] : rows) {
        click(open(window), button);
        EXPECT_EQ(korvane.active()->objectName(), tool) << window << ' ' << button;
    }
    // Six designs, since each row with a New command opens another one, then the three loads and
    // import windows and the four different tools: 6 + 3 + 4 = 13.
    EXPECT_EQ(korvane.windows().size(), 13); // only one window of each tool

    korvane.command("mnuResidential")->trigger(); // hides the menu command of the tool
    click(open("mnuAvgBlock"), calculateHoursButton);
    EXPECT_EQ(korvane.active()->objectName(), "frmEqvHoursCalc");
}

TEST_F(Tools, TakeTheUnitsOfTheWindowThatAsks)
{
    ChildWindow &design = open("NewBorehole");
    for (const Units units : {Units::English, Units::Metric}) { // the second time, the tools are already open
        for (const auto &[button, tool] :
             {std::pair("SOSoilCommand(1)", "frmDiffusivityCalc"), {"PAGridBuilderCommand", "frmGridBuilder"}}) {
            // The tool of the previous click is still in front, so the design has to become the
            // active window again before it asks.
            korvane.activate(&design);
            design.setUnits(units);
            click(design, button);
            EXPECT_EQ(korvane.active()->objectName(), tool);
            EXPECT_EQ(korvane.active()->units(), units) << tool;
        }
    }
}

// Labels and boxes change their width with the units. The windows open in metric units and are
// then switched, so a width that was fitted just once, at the opening, would be too small here.
TEST_F(Tools, AWindowThatShowsAllItsWidthDoesSoInTheOtherUnits)
{
    korvane.command("Metric")->trigger();
    for (const char *command : {"mnuFinance", "mnuDiffCalc"}) {
        ChildWindow &window = open(command);
        // Not every window needs to have tabs. Where there are some, the second page is brought to
        // the front.
        if (auto *tabs = window.findChild<QTabWidget *>())
            tabs->setCurrentIndex(1);
        window.setUnits(Units::English);
        QCoreApplication::processEvents();
        int visiblePages = 0;
        for (const QScrollArea *page : window.findChildren<QScrollArea *>()) {
            // Pages behind another tab are skipped, as they needn't have their final size yet.
            if (page->isVisible()) {
                ++visiblePages;
                // A viewport at least as wide as the content's minimum needs no horizontal
                // scrolling.
                EXPECT_GE(page->viewport()->width(), page->widget()->minimumSizeHint().width()) << command;
            }
        }
        // Without this check, the test would also pass if the loop above had found no page to
        // measure.
        EXPECT_GT(visiblePages, 0) << command;
    }
}

TEST_F(Tools, ANewWindowTakesTheKeys)
{
    open("NewHorizontal");
    for (const char *command : {"mnuGridBuilder", "mnuZoneManage", "mnuAvgBlock", "mnuMonthlyLoadsImport", "EditAdd",
                                "mnuPiping", "mnuFinance", "mnuThermalConductivity"}) {
        const ChildWindow &window = open(command);
        EXPECT_TRUE(window.isAncestorOf(QApplication::focusWidget())) << command;
    }
}

TEST_F(Tools, BothLoadsWindowsChooseTheirOwnHeatPump)
{
    for (const char *command : {"mnuZoneManage", "mnuAvgBlock"}) {
        ChildWindow &loads = open(command);
        click(loads, "LONewCommand");
        click(loads, "LOSelectCommand");
        // Compares the widgets themselves and not their names, because both loads windows have a
        // box with this name.
        EXPECT_EQ(QApplication::focusWidget(), &child(loads, "LOMfgCombo")) << command;
    }
}

TEST_F(Tools, TransferWaitsForAToolThatHasResults)
{
    ChildWindow &loads = open("mnuZoneManage");
    const QWidget &transfer = child(loads, transferButton);
    EXPECT_FALSE(transfer.isEnabled());
    click(loads, calculateHoursButton);
    EXPECT_TRUE(transfer.isEnabled());
    korvane.active()->close();
    // The button needn't change within close() itself, so the test lets events run until it does.
    EXPECT_TRUE(waitFor([&] { return !transfer.isEnabled(); }));
}

// Both the importer and the calculator hold loads that could be transferred. The one whose box was
// changed last must be proposed: 60 from the importer, then 70 from the calculator.
TEST_F(Tools, TransferProposesTheToolThatWasUsedLast)
{
    auto &loads = open<frmZoneManage>("mnuZoneManage");
    click(loads, "LONewCommand");
    ChildWindow &importer = open("mnuMonthlyLoadsImport");
    enter(importer, julyTotal, "5000");
    enter(importer, julyPeak, "50");
    click(importer, "cmdImport(4)"); // opens the loads in the hours calculator
    ChildWindow &calculator = *korvane.active();

    const auto transferAsProposed = [&](int questions) {
        korvane.activate(&loads);
        // Each question is accepted as it stands, so the number that arrives in the zone shows
        // what the program proposed.
        for (int question = 0; question < questions; ++question)
            dialogs.dialog("frmTransferOptions", [](QDialog &dialog) { click(dialog, "cmdSelect"); });
        click(loads, transferButton);
        return loads.document().ZoneList[0].gains[1][cooling];
    };
    korvane.activate(&importer);
    enter(importer, julyPeak, "60");
    EXPECT_EQ(transferAsProposed(1), 60);
    korvane.activate(&calculator);
    enter(calculator, "txtEqvHours(0)", "70");
    EXPECT_EQ(transferAsProposed(2), 70); // the second question is for which side the loads are
}

// The file has 10 for each month of cooling and 20 for each month of heating, with peaks of 1000
// and 500 that arrive as 1 and 0.5. Once July is changed to 80, cooling adds up to 11 × 10 + 80 =
// 190, which is 190 hours at a peak of 1. Heating gives 12 × 20 = 240 and thus 480 hours at 0.5.
TEST_F(Tools, TheMonthsOfALoadProgramGoThroughTheImporterIntoTheChosenZones)
{
    // The last value of a row is its total. The totals 130 and 260 differ on purpose from the sums
    // 120 and 240, so hours that were based on them would stand out.
    const auto year = [](const QString &month, const QString &total) {
        return (QStringList(12, month) + QStringList{total}).join(',');
    };
    writeFile(folder.path("Loads Files/Hall.gt1"),
              encodeLines({"\"Totals\"," + year("10", "130") + ',' + year("20", "260"), "", "\"Peaks\"",
                           year("1000", "1000"), year("500", "500")}));
    auto &loads = open<frmZoneManage>("mnuZoneManage");
    for (int zone = 0; zone < 3; ++zone)
        click(loads, "LONewCommand");
    // Adds the second zone to the selection, which still holds the third one that was made last.
    // The first zone must remain empty.
    child<QListWidget>(loads, "LOZoneList").item(1)->setSelected(true);
    dialogs.file(folder.path("Loads Files/Hall.gt1"));
    click(loads, "LOImportCommand");

    ChildWindow &importer = *korvane.active();
    EXPECT_EQ(child<QLabel>(importer, "lblTitle(2)").text(), "Hall.gt1");
    enter(importer, julyTotal, "80");
    korvane.activate(&loads);
    click(loads, transferButton);
    const std::vector<Zone> &zones = loads.document().ZoneList;
    EXPECT_EQ(zones[0].hours[0], 0);
    for (const int zone : {1, 2}) {
        EXPECT_EQ(zones[zone].hours, (Sides<int>{190, 480}));
        // Index 6 is July: the edited 80 for cooling and the untouched 20 for heating.
        EXPECT_EQ(zones[zone].totalLoads[6], (Sides<double>{80, 20}));
        EXPECT_EQ(zones[zone].gains[1][0], 1);
    }
}

// Eight bores are calculated twice, once as 4 rows of 2 and once as single points from a file of
// the grid builder. Equal positions must give equal lengths, and a changed file must change the
// result.
TEST_F(Tools, ADesignCalculatesWithThePointsOfTheGridBuilder)
{
    auto &design = open<frmBHDesign>("NewBorehole");
    // Puts the loads straight into the document, so no loads window takes part.
    design.document().ZoneList = SimulatedOffice(1, TimeMode::DesignDay).document.ZoneList;
    const auto calculated = [&design] {
        runCalculation(design);
        return design.document().results.totalLength[0];
    };
    design.document().patternRows = {4, 2};
    design.document().useGFunction = true;
    const double rows = calculated();

    QDir(folder.path("Grid Files")).mkdir("Yard");
    ChildWindow &builder = open("mnuGridBuilder");
    // Saves the points to a file and hands them to the design. From the second time on, the file
    // exists and the dialog asks whether to replace it.
    const auto handOver = [&](bool again) {
        dialogs.file(folder.path("Grid Files/Yard/eight.txt"));
        if (again)
            dialogs.message("eight.txt already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                            QMessageBox::Yes);
        click(builder, "cmdSaveFile");
        dialogs.dialog("frmExportGrid", [](QDialog &dialog) { click(dialog, "cmdOK"); });
        click(builder, "cmdExportGrid");
    };
    pickEntry(builder, "cbxAutoBuild", 1);
    enter(builder, "txtCount(0)", "4");
    enter(builder, "txtCount(1)", "2");
    // A new design's bores are 20 ft apart.
    for (const char *pitch : {"txtDistance(0)", "txtDistance(1)"})
        enter(builder, pitch, "20");
    click(builder, "cmdAutoBuild");
    handOver(false);
    // The name is kept relative to the folder Grid Files, with a backslash before the file.
    EXPECT_EQ(design.document().gridFileName, "Yard\\eight.txt");
    // Both ways may differ by rounding, but by no more than 0.01 % of the length.
    EXPECT_NEAR(calculated(), rows, rows * 1e-4);

    enter(builder, "txtGridCoordinates(0)", "-500"); // a bore far from the others needs less length
    // The file name is the same as before, so the design must read the points again and not reuse
    // the former ones. The length has to fall by more than 0.1 %, which is well beyond the
    // rounding allowed above.
    handOver(true);
    EXPECT_LT(calculated(), rows * 0.999);
}
