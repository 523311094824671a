/*
 * Drives the borehole design window through its widgets and checks what its boxes, lists and
 * document hold afterwards. Each test gets a fresh fixture, whose constructor shows the window in
 * a test shell before the first entry. Entries go in through helpers that find widgets by name,
 * and results are read back from the widgets or from the window's document. Dialogs are scripted
 * ahead of the action that raises them. Within a test the steps build on each other, so moving one
 * changes the numbers expected later.
 */
#include "core/base/LineFile.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/design/borehole/frmBHDesign.h"

#include <QComboBox>
#include <QFile>
#include <QLabel>
#include <QTabBar>
#include <QTabWidget>
#include <QTableWidget>
#include <gtest/gtest.h>

// Entries in a new borehole design, and what they change at once.
class BoreholeInputs : public testing::Test
{
protected:
    BoreholeInputs() { shell.show(&window); }

    // The members hide the global functions of the same names, so the :: is needed to reach those,
    // which take the window first.
    void click(const char *name) { ::click(window, name); }
    void enter(const char *name, const char *typed) { ::enter(window, name, typed); }
    void pick(const char *list, const QString &entry) { pickEntry(window, list, entry); }
    QString text(const char *name) const
    {
        // A result may stand in a label or in a line edit. findChild returns null when there is no
        // such label, and only then is the name looked up as a line edit.
        const auto *label = window.findChild<QLabel *>(name);
        return label ? label->text() : child<QLineEdit>(window, name).text();
    }
    bool enabled(const char *name) const { return child(window, name).isEnabled(); }

    // Members are built in this order, before the constructor's body runs: the window needs the
    // shell. The document is a reference into the window, so tests see later changes without
    // fetching it again.
    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmBHDesign &window = *new frmBHDesign(shell, 1);
    const BoreholeDocument &document = window.document();
};

TEST_F(BoreholeInputs, TheBoreholeResistanceFollowsPipesPlacementAndGrout)
{
    // The expected numbers are as calculated by the program: they guard against change.
    const auto expect = [&](const char *resistance) { EXPECT_EQ(text("PIThermalResistanceText"), resistance); };
    expect("0.233");
    click("PIConfigurationOption(1)");
    expect("0.175");
    click("PIPlacementOption(2)");
    expect("0.137");
    enter("PIGroutConductivityText(0)", "0.5");
    expect("0.204");
    enter("PIPipeResistanceText", "0.1");
    expect("0.233");
    // The choice takes the place of the typed 0.1, so the result moves from 0.233 to 0.216.
    pick("PIPipeResistanceCombo(1)", "Laminar");
    expect("0.216");
    // The result itself can be typed over, but the next change of an input calculates it afresh:
    // after the grout entry it reads 0.149, not 0.3.
    enter("PIThermalResistanceText", "0.3");
    enter("PIGroutConductivityText(0)", "1");
    expect("0.149");

    const QString refused = "The selected pipes will not fit in a borehole of this diameter.\n\n"
                            "Borehole Diameter:  %1 in\nDiameter of Selected Pipe Configuration:  %2 in";
    // A bore of 3 in is less than the 3.72 in that the pipes need, so the box returns to 5.00. The
    // larger pipe would need 5.37 in; it is refused too, and pipe diameter and resistance stay as
    // they were.
    dialogs.message(refused.arg("3.00", "3.72"), QMessageBox::NoIcon);
    enter("PIBoreholeDiameterText", "3");
    EXPECT_EQ(text("PIBoreholeDiameterText"), "5.00");
    dialogs.message(refused.arg("5.00", "5.37"), QMessageBox::NoIcon);
    pick("PIPipeDiameterCombo", "1 1/2 in. (40 mm)");
    EXPECT_EQ(text("PIPipeDiameterText(0)"), "1.32");
    expect("0.149");
}

TEST_F(BoreholeInputs, WideBoresMayBeFarApart)
{
    // The rows run in order on one window. 350 follows an accepted 115 yet gives 20.0, and 115
    // follows an accepted 12 yet gives 5.00, so a refused entry falls back to a set value and not
    // to the former one.
    const struct {
        const char *box, *typed, *shown;
    } rows[]{{"PASeparationText(0)", "115", "115.0"},
             {"PASeparationText(0)", "350", "20.0"},
             {"PIBoreholeDiameterText", "12", "12.00"},
             {"PIBoreholeDiameterText", "115", "5.00"}}; // meant in millimetres
    for (const auto &[box, typed, shown] : rows) {
        enter(box, typed);
        EXPECT_EQ(text(box), shown) << typed;
    }
}

TEST_F(BoreholeInputs, TheSoilTakesTheAverageOfItsLayersOnceTheyAreComplete)
{
    pick("SOSoilTypeCombo", "Dense Rock");
    EXPECT_EQ(text("SOThermalConductivityText"), "2.00");
    // The average is weighted by thickness: 30 at 1 gives 1.00, and a further 90 at 2 gives (30 ×
    // 1 + 90 × 2) / 120 = 1.75. While a layer is incomplete the former value stands, 2.00 in the
    // first round and 1.00 in the second.
    for (const auto &[thickness, conductivity, average] : {std::tuple("30", "1", "1.00"), {"90", "2", "1.75"}}) {
        const QString former = text("SOThermalConductivityText");
        click("SOLayerCommand(0)");
        enter("SOLayerText(1)", thickness);
        enter("SOLayerText(3)", "0.8");
        EXPECT_EQ(text("SOThermalConductivityText"), former); // the layer has no conductivity yet
        enter("SOLayerText(2)", conductivity);
        EXPECT_EQ(text("SOThermalConductivityText"), average);
    }
    EXPECT_EQ(child<QComboBox>(window, "SOSoilTypeCombo").currentText(), "Other");
    EXPECT_EQ(child<QComboBox>(window, "SOLayerSoilCombo").count(), 2); // the list leaves out soils without properties
    // This changes the layer added last. (30 × 1 + 90 × 0.5) / 120 = 0.625, so the soil brings a
    // conductivity of 0.5, which can't be typed over. Removing the layer leaves the first one with
    // its 1.
    pick("SOLayerSoilCombo", "Dry Earth");
    EXPECT_EQ(document.soilConductivity, 0.625);
    EXPECT_FALSE(enabled("SOLayerText(2)"));
    click("SOLayerCommand(1)");
    EXPECT_EQ(document.soilConductivity, 1);
}

TEST_F(BoreholeInputs, ADoubleClickOnASoilLayerLeadsToTheBoxOfTheValue)
{
    window.resize(1400, 900);
    turnTo(window, "SOLayerList");
    // The soil decides where a double click leads. Row 0 has a listed soil with fixed properties,
    // so its last two columns lead to the list; row 1 is "Other", so the same columns lead to the
    // boxes.
    for (const char *soil : {"Dry Earth", "Other"}) {
        click("SOLayerCommand(0)");
        pick("SOLayerSoilCombo", soil);
    }
    auto &list = child<QTableWidget>(window, "SOLayerList");
    const struct {
        int row, column;
        const char *box;
    } cases[]{{0, 0, "SOLayerText(0)"},   {0, 1, "SOLayerText(1)"}, {0, 2, "SOLayerSoilCombo"},
              {0, 3, "SOLayerSoilCombo"}, {1, 2, "SOLayerText(2)"}, {1, 3, "SOLayerText(3)"}};
    for (const auto &[row, column, box] : cases) {
        SCOPED_TRACE(testing::Message() << row << ' ' << column);
        const QPoint place = list.visualItemRect(list.item(row, column)).center();
        // The click goes to the native window, and Qt hands it to the widget at that point. So the
        // table's page must be in front, and the place must be mapped from the viewport to the
        // window.
        QTest::mouseDClick(window.windowHandle(), Qt::LeftButton, {}, list.viewport()->mapTo(&window, place));
        EXPECT_EQ(window.focusWidget(), &child(window, box));
        EXPECT_EQ(list.currentRow(), row);
        if (const auto *text = qobject_cast<QLineEdit *>(window.focusWidget())) {
            EXPECT_EQ(text->selectedText(), text->text());
        }
        // An open popup would take the next double click. Hiding one that isn't open does nothing.
        child<QComboBox>(window, "SOLayerSoilCombo").hidePopup();
    }
}

TEST_F(BoreholeInputs, AFluidOfTheUsersOwnKeepsItsName)
{
    enter("FLFluidNameText", "Brine 20");
    EXPECT_EQ(document.fluid.fluidName, "Brine 20");
    EXPECT_EQ(text("FLFluidNameText"), "Brine 20");
    pick("FLFluidTypeCombo", "Methanol");
    click("FLAutoEntryCheck");
    pick("FLFreezePointCombo", "15");
    EXPECT_EQ(text("FLFreezingPointLabel(2)"), "13.6% by Weight");
    EXPECT_EQ(text("FLFluidDensityText"), "61.2");
    // At the same freezing point of 15 the share goes from 13.6% to 16.5%, so a known name brings
    // its own properties.
    enter("FLFluidNameText", "Ethanol"); // typed instead of chosen from the list
    EXPECT_EQ(text("FLFreezingPointLabel(2)"), "16.5% by Weight");
}

TEST_F(BoreholeInputs, TheFieldIsAPatternOrAGridFile)
{
    enter("PAPatternRowsText(2)", "3"); // in the command panel
    enter("PAPatternRowsText(1)", "2");
    EXPECT_EQ(text("CABoreholeNumberLabel(0)"), "6");
    click("PAGridCommand(3)");
    QFile file(folder.path("Grid Files/gridfile.txt"));
    ASSERT_TRUE(file.open(QFile::Append));
    // Without QFile::Text the line ending is written as given. Closing the file flushes this
    // seventh point before the window reads it.
    file.write("70,70\r\n");
    file.close();

    // Cancelling must leave the pattern in use, so the second click starts from an unchecked box
    // again.
    dialogs.fileCancel();
    click("PAUseExternalFileCheck(0)");
    EXPECT_FALSE(child<QAbstractButton>(window, "PAUseExternalFileCheck(1)").isChecked());
    dialogs.file(file.fileName());
    click("PAUseExternalFileCheck(0)");
    EXPECT_TRUE(child<QAbstractButton>(window, "PAUseExternalFileCheck(1)").isChecked());
    EXPECT_EQ(text("CABoreholeNumberLabel(0)"), "7");
    EXPECT_EQ(text("PAFileNameText(0)"), "gridfile.txt");
    EXPECT_EQ(document.grid.points.back().x, 70);
    dialogs.message("gridfile.txt already exists.\nDo you want to replace it?", QMessageBox::Warning, "Korvane",
                    dialogs.defaultButton);
    click("PAGridCommand(3)");
    // The six points of the 3 × 2 pattern, the appended one and one line that is no point make
    // eight.
    EXPECT_EQ(readLines(file.fileName()).size(), 8);

    shell.residentialMode = true;
    window.Form_Activate();
    EXPECT_FALSE(child(window, "PAFrame(3)").isHidden()); // visible, because the grid file is still in use
    click("PAUseExternalFileCheck(1)");
    EXPECT_TRUE(child(window, "PAFrame(3)").isHidden());
    EXPECT_EQ(text("CABoreholeNumberLabel(6)"), "6");
}

TEST_F(BoreholeInputs, AGridFileIsTakenAndItsDoubtfulPointsAreNamed)
{
    const QString far = modResource::GetResString(Text::GridPointsTooFarApart),
                  close = modResource::GetResString(Text::PointsTooClose);
    // The first remark gives the position of the stray point: 3 for the origin among points near
    // 43000, 9000. The second lists pairs: points 1 and 5 coincide, and 2 and 4 lie about 0.07
    // apart. Every point must end with a line break, because the breaks are counted as the
    // expected boreholes.
    const struct {
        const char *what, *points;
        QString remark;
    } cases[] = {
        {"a usual field", "0,0\n6,0\n0,6\n", {}},
        {"in millimetres", "0,0\n6000,0\n0,6000\n6000,6000\n0,12000\n", far.arg(5)},
        {"a point forgotten at the origin", "43000,9000\n43006,9000\n0,0\n43012,9000\n", far.arg(3)},
        {"surveyed twice", "0,0\n6,0\n12,0\n6.05,0.05\n0,0\n", close.arg("1, 5; 2, 4")},
        {"both", "43000,9000\n43000,9000\n43012,9000\n0,0\n", far.arg(4) + "\n\n" + close.arg("1, 2")},
    };
    for (const auto &[what, points, remark] : cases) {
        SCOPED_TRACE(what);
        writeFile(folder.path("Grid Files/site.txt"), QByteArray("Metric\n") + points);
        // The same file comes in by two ways, and only the command asks for a file before the
        // remark. A remark doesn't keep points out: the full number is expected either way.
        for (const bool exported : {false, true}) {
            if (!exported)
                dialogs.file(folder.path("Grid Files/site.txt"));
            if (!remark.isEmpty())
                dialogs.message(remark, QMessageBox::Warning);
            if (exported)
                window.importGridBuilder("site.txt");
            else
                click("PAGridCommand(0)");
            EXPECT_EQ(document.numberOfBoreholes, QByteArray(points).count('\n'));
        }
    }
}

TEST_F(BoreholeInputs, AFixedBoreLengthLeavesTheTemperaturesToTheCalculation)
{
    enter("FLInletTempText(0)", "85");
    EXPECT_FALSE(enabled("PASeparationText(3)"));
    click("PALengthModeOption(0)");
    EXPECT_TRUE(enabled("PASeparationText(3)"));
    EXPECT_FALSE(enabled("FLInletTempText(0)"));
    // The typed 85 is set aside and not lost: it is back after the next click.
    EXPECT_EQ(text("FLInletTempText(0)"), "90.0");
    click("PAFixedLengthModeCheck");
    EXPECT_EQ(text("FLInletTempText(2)"), "85.0");
}

TEST_F(BoreholeInputs, TheTabKeyGoesThroughPanelTabsAndPage)
{
    child<QTabWidget>(window, "Tabs").setCurrentIndex(5);
    // QApplication::focusWidget() returns null unless a window of the application is active.
    window.activateWindow();
    child(window, "CAHybridSlider(3)").setFocus();
    QStringList stops;
    for (int i = 0; i < 4; ++i) {
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
        stops.append(QApplication::focusWidget()->objectName());
    }
    // The first name is the one Qt gives to the tab bar inside a QTabWidget.
    EXPECT_EQ(stops, (QStringList{"qt_tabwidget_tabbar", "EKWPumpPowerText(1)", "EKWPumpEfficiencyText(0)",
                                  "EKWPumpPowerCommand"}));
}
