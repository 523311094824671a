/*
 * Drives the average block loads window through its own boxes, buttons and lists, and checks what
 * it shows against what its document stores. Most tests make a zone with newZone(), choose or
 * enter a heat pump, act on a box, and then compare text() with zone(). The middle tests open the
 * monthly loads, paste or type months there and leave by the update or the cancel button, which
 * decides whether the zone changes. The last ones check saving, importing and the questions asked
 * before zones are dropped. Dialogs are announced through the fixture's script before the click
 * that opens them.
 */
#include "LoadsFixture.h"

#include "core/base/LineFile.h"
#include "ui/loads/frmAvgBlock.h"

#include <QComboBox>
#include <QListWidget>
#include <QTest>

class AverageBlock : public LoadsFixture<frmAvgBlock>
{
protected:
    // The name combo belongs to the selection view, so the view is opened first. The last click
    // leaves it again with the pump taken over.
    void choose(const char *pump)
    {
        click("LOSelectCommand");
        pickEntry(*window, "LOPumpNameCombo", pump);
        click("LOSelectPumpCommand");
    }
};

// The buttons under the monthly loads.
static constexpr const char *updateButton = "cmdImport(1)", *cancelButton = "cmdImport(2)",
                            *pasteButton = "cmdImport(3)", *clearCoolingTotals = "cmdImport(4)",
                            *clearCoolingPeaks = "cmdImport(5)", *clearHeatingTotals = "cmdImport(6)",
                            *clearHeatingPeaks = "cmdImport(7)";

// Rates a pump for the loads of newZone(), 30 for cooling and 20 for heating. The part load
// factors follow from load and capacity: 30 / 35.4 = 0.85 and 20 / 28.2 = 0.71. In English units
// the first efficiency box shows an EER, 35.4 / 2.52 = 14.0, while the second shows a COP.
TEST_F(AverageBlock, RatesTheChosenHeatPump)
{
    // The expected numbers are as calculated by the program: they guard against change.
    newZone();
    choose("AS036");
    EXPECT_EQ(texts({"LOPumpNameText", "LOCapacityText(0)", "LOCapacityText(1)", "LOPowerText(0)", "LOPowerText(1)",
                     "LOCOPText(0)", "LOCOPText(1)", "LOFlowRateText(0)", "LOFlowRateText(1)", "LOPLFText(0)",
                     "LOPLFText(1)"}),
              (QStringList{"AS036", "35.4", "28.2", "2.52", "2.33", "14.0", "3.5", "7.5", "5.0", "0.85", "0.71"}));
    // Only the display is converted: 35.4 × 0.2931 = 10.4 kW, and 7.5 gpm × 3.785412 = 28.4 L/min.
    // The cooling efficiency changes from EER to COP as well, 14.05 / 3.412 = 4.1, which is why
    // its caption is checked too. Power is in kW in both systems.
    window->setUnits(Units::Metric);
    EXPECT_EQ(texts({"LOCapacityText(0)", "LOPowerText(0)", "LOCOPText(0)", "LOFlowRateText(0)",
                     "LOCapacityText(0).caption", "LOCOPText(0).caption"}),
              (QStringList{"10.4", "2.52", "4.1", "28.4", "Capacity (kW)", "COP"}));

    enter("LOInletTempText(0)", "24"); // cooler water: the pump is rated again
    EXPECT_EQ(text("LOCapacityText(0)"), "11.1");
    EXPECT_FALSE(child<QAbstractButton>(*window, "LOCustomPumpCheck").isChecked());
    // A typed power turns the catalogue pump into a custom one: the maker's name is dropped, but
    // the capacity from the last rating stays as it was.
    enter("LOPowerText(0)", "3");
    EXPECT_TRUE(child<QAbstractButton>(*window, "LOCustomPumpCheck").isChecked());
    EXPECT_EQ(zone().pump.mfgName, "");
    EXPECT_EQ(text("LOCapacityText(0)"), "11.1");
}

// An empty box means "calculate this figure", whereas a 0 is a figure like another. The test holds
// both apart, first for a pump from the catalogue and then for one with an entered capacity.
TEST_F(AverageBlock, AnEmptiedFigureOfAHeatPumpFollowsTheOthersAgain)
{
    newZone();
    choose("AS036");
    // Emptying a calculated figure must not count as an entry: the pump stays a catalogue pump and
    // the old number comes back.
    for (const char *box : {"LOCOPText(0)", "LOFlowRateText(0)", "LOPLFText(0)"}) {
        const QString followed = text(box);
        enter(box, "");
        EXPECT_FALSE(child<QAbstractButton>(*window, "LOCustomPumpCheck").isChecked()) << box;
        EXPECT_EQ(text(box), followed);
    }
    // With a capacity of its own the pump no longer comes from the catalogue alone, so a typed 0
    // is kept. It is compared as a number because the boxes show different counts of decimals. The
    // followed value is read anew, since figures such as the part load factor change with the
    // capacity.
    enter("LOCapacityText(0)", "36");
    for (const char *box : {"LOCOPText(0)", "LOFlowRateText(0)", "LOPLFText(0)"}) {
        const QString followed = text(box);
        enter(box, "0");
        EXPECT_EQ(text(box).toDouble(), 0) << box;
        enter(box, "");
        EXPECT_EQ(text(box), followed) << box;
    }
}

// The order of choosing a pump and entering loads must not matter: the ratings equal those of
// RatesTheChosenHeatPump, where the loads came first. For a pump that is still rated from the
// catalogue, a typed part load factor is replaced by 20 / 28.2 = 0.71.
TEST_F(AverageBlock, RatesThePumpForWhateverIsEntered)
{
    click("LONewCommand");
    choose("AS036"); // before any loads are entered
    enter(afternoonCooling, "30");
    enter(morningHeating, "20");
    const QStringList boxes{"LOCapacityText(0)", "LOPowerText(0)", "LOPLFText(1)"}, rated{"35.4", "2.52", "0.71"};
    EXPECT_EQ(texts(boxes), rated);
    enter("LOPLFText(1)", "0.5"); // ignored, because it is calculated from load and capacity
    EXPECT_EQ(texts(boxes), rated);
    // The details hold a further temperature that the rating depends on. Changing it raises the
    // cooling capacity from 35.4 to 38.6 without the pump being chosen again.
    click("LODetailsCommand");
    enter("LOInletLoadsTempText(2)", "73");
    EXPECT_EQ(text("LOCapacityText(0)"), "38.6");
}

// Capacity, efficiency and power are tied together, so one of them has to give way. While no power
// was entered, it is capacity / EER: 36 / 12 = 3.00, then 48 / 12 = 4.00. Once it was entered, the
// efficiency gives way instead.
TEST_F(AverageBlock, ThePowerOfAnEnteredPumpFollowsUntilItIsEnteredToo)
{
    newZone();
    enter("LOCapacityText(0)", "36");
    enter("LOCOPText(0)", "12");
    EXPECT_EQ(text("LOPowerText(0)"), "3.00");
    enter("LOCapacityText(0)", "48");
    EXPECT_EQ(text("LOPowerText(0)"), "4.00");
    enter("LOPowerText(0)", "3.5");
    enter("LOCapacityText(0)", "36");
    EXPECT_EQ(text("LOPowerText(0)"), "3.50");
    EXPECT_EQ(text("LOCOPText(0)"), "10.3"); // calculated from capacity and power
    // An emptied power follows again, using the efficiency that was calculated last and not the 12
    // typed at first: 36 / 3.5 = 10.29, and 24 / 10.29 = 2.33.
    enter("LOPowerText(0)", "");
    enter("LOCapacityText(0)", "24");
    EXPECT_EQ(text("LOPowerText(0)"), "2.33");
}

// The active series changes when a pump is taken, not while the user looks through the lists. That
// is why the second visit picks another maker and series and then cancels: the document must still
// name the series of the first visit.
TEST_F(AverageBlock, AnotherMakersPumpMakesItsSeriesTheActiveOne)
{
    newZone();
    click("LOSelectCommand");
    auto &makers = child<QComboBox>(*window, "LOMfgCombo");
    pickEntry(*window, "LOMfgCombo", "Tarnbeck");
    click("LOSelectPumpCommand");
    EXPECT_EQ(window->document().activeSeries, "TarnbeckWater 2-25");
    click("LOSelectCommand");
    pickEntry(*window, "LOMfgCombo", "Aldermoor");
    pickEntry(*window, "LOSeriesCombo", "Air 8-25");
    click("LOCancelCommand");
    EXPECT_EQ(window->document().activeSeries, "TarnbeckWater 2-25");
    click("LOSelectCommand"); // selects the zone's own heat pump again
    EXPECT_EQ(makers.currentText(), "Tarnbeck");
}

// Each row types one value and checks both its corrected display and the number in the document,
// which stays in English units whatever the window shows.
TEST_F(AverageBlock, PutsEachEntryRight)
{
    // `stored` is a function because the value has to be read after the entry. `value` is in the
    // document's units: a usual temperature shown as 32.2 °C is stored as 32.2 × 1.8 + 32 = 89.96,
    // and 3.5 kW as 3.5 / 0.2931 = 11.94132.
    const struct {
        const char *what, *box, *typed;
        Units units;
        const char *shown;
        std::function<double()> stored;
        double value;
    } rows[] = {
        {"over 212 °F: the usual temperature", "LOInletTempText(0)", "250", Units::English, "90.0",
         [&] { return window->document().inletTemp[0]; }, 90},
        {"over 100 °C: the usual temperature", "LOInletTempText(0)", "100.1", Units::Metric, "32.2",
         [&] { return window->document().inletTemp[0]; }, 89.96},
        {"0 °F: the freezing point", "LOInletTempText(1)", "0", Units::English, "32.0",
         [&] { return window->document().inletTemp[1]; }, 32},
        {"no flow: the usual flow", "FLFlowRateText", "0", Units::Metric, "11.4",
         [&] { return window->document().flowRate; }, 3.011561},
        {"kW, stored in kBtu/h", afternoonCooling, "2.931", Units::Metric, "2.9", [&] { return zone().gains[1][0]; },
         10},
        {"a load", "LOGainsText(6)", "45", Units::English, "45.0", [&] { return zone().gains[2][1]; }, 45},
        {"a negative load: the former one", "LOGainsText(6)", "-5", Units::English, "0.5",
         [&] { return zone().gains[2][1]; }, 0.5},
        {"half an hour: rounded", "LOHoursText(0)", "101.5", Units::English, "102", [&] { return zone().hours[0]; },
         102},
        {"a number with its unit", "LOHoursText(0)", "12 h", Units::English, "12", [&] { return zone().hours[0]; }, 12},
        {"too many hours: none", "LOHoursText(1)", "40000", Units::English, "0", [&] { return zone().hours[1]; }, 0},
        {"more days than a week has: all", "LODaysperWeekText", "8", Units::English, "7.0", [&] { return zone().days; },
         7},
        {"no days: the former ones", "LODaysperWeekText", "", Units::English, "0.5", [&] { return zone().days; }, 0.5},
        {"no power: 0", "LOPowerText(0)", "", Units::English, "0.00", [&] { return zone().pump.watts[0]; }, 0},
        {"an EER, stored as a COP", "LOCOPText(0)", "12", Units::English, "12.0",
         [&] { return zone().pump.efficiency[0]; }, 12 / 3.412},
        {"a COP", "LOCOPText(1)", "12", Units::English, "12.0", [&] { return zone().pump.efficiency[1]; }, 12},
        {"kW, stored in kBtu/h", "LOCapacityText(0)", "3.5", Units::Metric, "3.5",
         [&] { return zone().pump.capacity[0]; }, 11.94132},
        {"L/min, stored in gpm", "LOFlowRateText(1)", "37.85412", Units::Metric, "37.9",
         [&] { return zone().pump.flowRate[1]; }, 10},
        {"over 1: 1", "LOPLFText(0)", "1.5", Units::English, "1.00", [&] { return zone().pump.plf[0]; }, 1},
    };
    // The rows share this zone and run one after another. The units are set before typing, because
    // they decide how the typed number is read. The 0.5 entered first is also the "former" value
    // that a refused entry falls back to, so the rows for the negative load and the missing days
    // expect exactly 0.5.
    newZone();
    for (const auto &row : rows) {
        SCOPED_TRACE(row.what);
        window->setUnits(row.units);
        enter(row.box, "0.5"); // a new zone may have the expected value already
        enter(row.box, row.typed);
        EXPECT_EQ(text(row.box), row.shown);
        // Conversion there and back isn't exact in floating point, hence the tolerance.
        EXPECT_NEAR(row.stored(), row.value, 1e-5);
    }
}

// There are two rules. On entry, a temperature on either side of the rated range gives a warning.
// When the window is activated later, 74 for cooling and 71 for heating no longer count, as the
// cooling side is then checked only upwards and the heating side only downwards. The limits
// themselves, 75 and 70, are within the range.
TEST_F(AverageBlock, WarnsOutsideTheRatingRangeOfThePump)
{
    newZone();
    choose("AS036"); // rated from 75 to 95 °F for cooling, from 35 to 70 for heating
    const struct {
        const char *what, *box, *typed;
        bool whenEntered, later; // later, only too warm for cooling and too cold for heating count
    } rows[] = {
        {"too warm for cooling", "LOInletTempText(0)", "96", true, true},
        {"colder than rated for cooling", "LOInletTempText(0)", "74", true, false},
        {"the lowest rated temperature", "LOInletTempText(0)", "75", false, false},
        {"too cold for heating", "LOInletTempText(1)", "34", true, true},
        {"warmer than rated for heating", "LOInletTempText(1)", "71", true, false},
        {"the highest rated temperature", "LOInletTempText(1)", "70", false, false},
    };
    // The order of the rows matters. The last row of each box leaves a temperature within the
    // range, so that the cooling box can't keep the warning up while the heating rows expect none.
    for (const auto &row : rows) {
        SCOPED_TRACE(row.what);
        enter(row.box, row.typed);
        EXPECT_EQ(shown("rangeErrorLbl"), row.whenEntered);
        EXPECT_EQ(child(*window, row.box).property("outOfRange").toBool(), row.whenEntered);
        // Activation applies the second rule to the temperatures that are already there. Moving
        // the focus through the boxes afterwards must not bring back the stricter rule, since
        // nothing was typed.
        window->Form_Activate();
        EXPECT_EQ(shown("rangeErrorLbl"), row.later);
        EXPECT_EQ(window->outOfRange()[0] || window->outOfRange()[1], row.later);
        for (const char *box : {row.box, "FLFlowRateText", "LOZoneReferenceText"}) // visits the boxes without an entry
            child(*window, box).setFocus();
        EXPECT_EQ(shown("rangeErrorLbl"), row.later);
    }
    // Both values lie just outside the rated range, on the sides that count only for typed
    // temperatures. Entering a flow therefore leaves the warning hidden. The reset lets the typed
    // temperatures apply again for the next step.
    window->document().givenFieldTemps = {{74, 71}}; // calculated temperatures, not typed ones
    enter("FLFlowRateText", "2.9");
    EXPECT_FALSE(shown("rangeErrorLbl"));
    window->document().givenFieldTemps.reset();
    // As in the first row above, 96 brings up the warning. Without a pump there is no range to
    // leave, so clearing the pumps has to hide it.
    enter("LOInletTempText(0)", "96");
    click("LOClearPumpsCommand");
    EXPECT_FALSE(shown("rangeErrorLbl"));
}

// Follows a table from the clipboard into the months and on into the design day, and then checks
// that cancelling a second visit undoes it.
TEST_F(AverageBlock, TakesMonthlyLoadsFromASpreadsheet)
{
    newZone();
    enter("LODaysperWeekText", "5");
    click(monthlyLoadsButton);
    QString year;
    // The columns are cooling total, cooling peak, heating total and heating peak. July is month
    // 6, counted from 0. Its total has a thousands separator that must be read as part of the
    // number. The year's total is 11 × 100 + 18600 = 19700.
    for (int month = 0; month < 12; ++month)
        year += month == 6 ? "18,600\t50\t100\t9\n" : "100\t10\t200\t20\n";
    setClipboard(year.toUtf8());
    click(pasteButton);
    EXPECT_EQ(texts({julyTotal, julyPeak, januaryHeatingTotal, julyHeatingPeak, yearTotal}),
              (QStringList{"18600", "50.0", "200", "9.0", "19700"}));
    // The largest peak of the year is shown in bold, here July's 50 but not August's 10.
    EXPECT_TRUE(child(*window, julyPeak).font().bold());
    EXPECT_FALSE(child(*window, "lblPeak(7)").font().bold());

    // Three of the four lines fit, so January keeps its 100 instead of being filled by wrapping
    // round. The year's total becomes 8 × 100 + 18600 + 1 + 2 + 3 = 19406.
    child(*window, octoberTotal).setFocus(); // pastes from October on; the line after December is ignored
    child<QLineEdit>(*window, octoberTotal).selectAll();
    setClipboard("1\r\n2\r\n3\r\n4\r\n");
    QTest::keyClick(&child(*window, octoberTotal), Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(texts({octoberTotal, novemberTotal, decemberTotal, januaryTotal, yearTotal}),
              (QStringList{"1", "2", "3", "100", "19406"}));

    // July has 18600 / 31 = 600 kBtu a day. Four hours at the peak of 50 take 200 of them, and the
    // other 20 hours share the remaining 400, which gives 20 each. The hours are the year's total
    // over the peak: 19406 / 50 = 388.
    click(updateButton);
    EXPECT_TRUE(shown("LOZoneFrame"));
    EXPECT_EQ(texts({morningCooling, afternoonCooling, "LOGainsText(2)", "LOGainsText(3)", "LOHoursText(0)"}),
              (QStringList{"20.0", "50.0", "20.0", "20.0", "388"}));

    // This has to be a copy, because zone() returns a reference into the document that would
    // change along with it. The edits touch totals, a peak and the hours at peak, so that cancel
    // must restore each kind.
    const Zone before = zone();
    click(monthlyLoadsButton);
    click(clearCoolingTotals); // clears the cooling totals
    enter(januaryPeak, "77");
    enter("txtHoursAtPeak(0)", "8");
    click(cancelButton);
    EXPECT_TRUE(zone() == before);
}

// Months may lack totals or peaks. What they lack is taken from the zone where it has a value, and
// what a table leaves empty stays as it was.
TEST_F(AverageBlock, MonthsThatAreHalfKnownKeepWhatWasTyped)
{
    newZone("50", "0");
    enter("LOHoursText(0)", "1100");
    click(monthlyLoadsButton);
    // The cooling side has a total but no peak, so the zone's 50 is used: 12000 / 50 = 240 hours
    // replace the typed 1100. The heating side has neither a peak in the months nor one in the
    // zone, so the update reports it and leaves the load at 0.
    enter(julyTotal, "12000");
    enter(januaryHeatingTotal, "9000");
    dialogs.message(modResource::GetResString(Text::SideWithoutPeak).arg("Zone 1", "Heating"), QMessageBox::NoIcon);
    click(updateButton);
    EXPECT_EQ(texts({afternoonCooling, "LOHoursText(0)", morningHeating}), (QStringList{"50.0", "240", "0.0"}));

    click(monthlyLoadsButton);
    // Empty cells are not zeros: July's cooling total survives this table. The next one has two
    // columns, which go to cooling, and its dash counts as 0. That overwrites the 12000 but leaves
    // the heating totals, so that heating gets 12 × 30000 / 60 = 6000 hours.
    setClipboard(QByteArray("\t\t30000\t\n").repeated(12)); // a table with heating totals only
    click(pasteButton);
    EXPECT_EQ(texts({julyTotal, decemberHeatingTotal}), (QStringList{"12000", "30000"}));
    setClipboard(QByteArray("0\t-\n").repeated(12)); // the building isn't cooled
    click(pasteButton);
    enter(januaryHeatingPeak, "60");
    click(updateButton);
    EXPECT_EQ(texts({afternoonCooling, "LOHoursText(0)", morningHeating, "LOHoursText(1)"}),
              (QStringList{"0.0", "0", "60.0", "6000"}));
}

// Months that were filled and cleared again are like months never entered: the update must not set
// the zone's loads to 0. In the first visit only heating is left, so its 25 replaces the 20, while
// cooling keeps the typed 50.
TEST_F(AverageBlock, ATableThatWasClearedAgainSaysNothing)
{
    newZone("50", "20");
    const QStringList peaks{afternoonCooling, morningHeating};
    const auto clearSide = [this](const QStringList &commands) {
        for (const QString &command : commands)
            click(command.toUtf8());
    };
    click(monthlyLoadsButton);
    setClipboard(QByteArray("9000\t30\t8000\t25\n").repeated(12));
    click(pasteButton);
    clearSide({clearCoolingTotals, clearCoolingPeaks});
    click(updateButton);
    EXPECT_EQ(texts(peaks), (QStringList{"50.0", "25.0"}));

    click(monthlyLoadsButton);
    // Now the cleared months are those behind the zone's present heating load. The load still
    // stays at 25, but the user is told that the months have none.
    clearSide({clearHeatingTotals, clearHeatingPeaks}); // the months that the design day was calculated from
    dialogs.message(modResource::GetResString(Text::MonthsWithoutLoad).arg("Zone 1", "Heating"), QMessageBox::NoIcon);
    click(updateButton);
    EXPECT_EQ(texts(peaks), (QStringList{"50.0", "25.0"}));
}

// The box with the focus is the top left corner of the pasted table, so the same text can land in
// other columns. Cells to the left of that box stay untouched.
TEST_F(AverageBlock, ATableGoesIntoTheBoxesBelowAndBesideTheOneThatItIsPastedInto)
{
    newZone("50", "20");
    click(monthlyLoadsButton);
    const auto pasteInto = [this](const char *name, const QByteArray &table) {
        auto &box = child<QLineEdit>(*window, name);
        box.setFocus();
        box.selectAll();
        setClipboard(table);
        QTest::keyClick(&box, Qt::Key_V, Qt::ControlModifier);
    };
    pasteInto(januaryTotal, QByteArray("9000\t30\t8000\t25\n").repeated(12));
    const QStringList july{julyTotal, julyPeak, julyHeatingTotal, julyHeatingPeak};
    EXPECT_EQ(texts(july), (QStringList{"9000", "30.0", "8000", "25.0"}));
    // The table is four columns wide, but only three are left from the cooling peaks on. It is
    // accepted because the cell that overhangs is empty, and the empty cells within the months
    // change nothing.
    pasteInto(januaryPeak, QByteArray("40\t\t\t\n").repeated(12));
    EXPECT_EQ(texts(july), (QStringList{"9000", "40.0", "8000", "25.0"}));
    dialogs.message(modResource::GetResString(Text::PastedMonthsExpected), QMessageBox::Warning);
    // From the heating totals on there are only two columns, and here the third cell has a number.
    // The paste is refused as a whole: not even the 1 and the 2, which would fit, are taken.
    pasteInto(januaryHeatingTotal, QByteArray("1\t2\t3\n").repeated(12));
    EXPECT_EQ(texts(july), (QStringList{"9000", "40.0", "8000", "25.0"}));
    pasteInto(januaryHeatingTotal, QByteArray("0\t0\n").repeated(12)); // the building isn't heated
    click(updateButton);
    EXPECT_EQ(texts({afternoonCooling, morningHeating}), (QStringList{"40.0", "0.0"}));
}

// The focus stays in the total throughout, so the typed 9 is still an unfinished entry when the
// paste arrives. The pasted text has an empty first cell and puts 45 into the peak beside it.
// Emptying the total afterwards must not take the box's neighbour back to its state before the
// paste.
TEST_F(AverageBlock, EmptyingABoxKeepsWhatWasPastedBesideIt)
{
    newZone("50", "20");
    click(monthlyLoadsButton);
    auto &total = child<QLineEdit>(*window, januaryTotal);
    total.setFocus();
    total.selectAll();
    QTest::keyClicks(&total, "9");
    total.selectAll();
    setClipboard("\t45");
    QTest::keyClick(&total, Qt::Key_V, Qt::ControlModifier);
    total.selectAll();
    QTest::keyClick(&total, Qt::Key_Delete);
    EXPECT_EQ(texts({januaryPeak}), QStringList{"45.0"});
}

// Cancel has to restore not only the zone but also whether there is anything to save. The file is
// opened again after saving, so that the zone in memory has the rounded numbers of the file before
// the first visit to the months.
TEST_F(AverageBlock, CancelOfTheMonthsLeavesOnlyWhatTheFileLacksToBeSaved)
{
    window->setUnits(Units::Metric); // converted numbers have more digits than the file keeps
    newZone("10", "7.7");
    choose("AS036");
    save("Library.zon");
    EXPECT_TRUE(window->openZoneFile(folder.path("zones/Library.zon")));
    click(monthlyLoadsButton);
    enter(januaryTotal, "500");
    click(cancelButton);
    EXPECT_FALSE(enabled("LOSaveCommand"));
    // This time the file is saved while the months are open, which brings the notice that they
    // aren't updated. After the cancel there is something to save again, so the save button must
    // be enabled.
    click(monthlyLoadsButton);
    enter(januaryTotal, "500");
    save("Library.zon", modResource::GetResString(Text::MonthsNotUpdated));
    click(cancelButton);
    EXPECT_TRUE(enabled("LOSaveCommand"));
}

// Typed hours and days don't follow from any months. An update without a change to the months must
// keep them and must not mark the saved zone as changed, which is why it is saved before the
// visit.
TEST_F(AverageBlock, OpeningTheMonthlyLoadsKeepsTypedValues)
{
    newZone();
    enter("LODaysperWeekText", "5");
    enter("LOHoursText(0)", "800");
    save("Library.zon");
    const Zone before = zone();
    click(monthlyLoadsButton);
    click(updateButton);
    EXPECT_TRUE(zone() == before);
    EXPECT_FALSE(enabled("LOSaveCommand"));
}

// An import of 8760 hourly loads, one for each hour of a year, arrives while the monthly view is
// open. The update that follows must store the hours at peak without replacing the hourly loads by
// months. As the load is the same in each hour, total / peak gives 8760 hours for both sides.
TEST_F(AverageBlock, KeepsHoursImportedWhileTheMonthsAreShown)
{
    newZone();
    click(monthlyLoadsButton);
    writeFile(folder.path("year.csv"), "Cooling (kBtu),Heating (kBtu)\n" + QByteArray("12,8\n").repeated(8760));
    dialogs.file(folder.path("year.csv"));
    click("LOImportCommand");
    EXPECT_FALSE(enabled(updateButton));
    enter("txtHoursAtPeak(0)", "5"); // monthly simulations need this value, which hourly loads lack
    click(updateButton);
    EXPECT_EQ(zone().hourlyLoads.size(), 8760u);
    EXPECT_EQ(zone().hours, (Sides<int>{8760, 8760}));
    EXPECT_EQ(zone().hoursAtPeak[cooling], 5);
}

// The message depends on whether the zone has a pump. A single entered capacity is already enough
// to count as one, and after an import the next one has nothing to report.
TEST_F(AverageBlock, AnImportSaysThatItRemovesTheHeatPump)
{
    newZone();
    writeFile(folder.path("year.csv"), "Cooling (kBtu),Heating (kBtu)\n" + QByteArray("12,8\n").repeated(8760));
    const auto importAndExpectMessage = [this](bool isExpected) {
        dialogs.file(folder.path("year.csv"));
        if (isExpected)
            dialogs.message(modResource::GetResString(Text::PumpRemovedByImport), QMessageBox::NoIcon);
        click("LOImportCommand");
        EXPECT_FALSE(zone().pump.exists());
    };
    choose("AS036");
    importAndExpectMessage(true);
    enter("LOCapacityText(1)", "20");
    importAndExpectMessage(true);
    importAndExpectMessage(false); // there is nothing left to remove
}

// The loads and the temperature have more digits than their boxes show. Reading a box back into
// the document would therefore round them, and the saved bytes would differ.
TEST_F(AverageBlock, ShowingAValueNeverChangesIt)
{
    newZone("33.333", "21.111");
    choose("AS036");
    enter("LOInletTempText(0)", "88.88");
    const QByteArray before = save("Library.zon");
    // The units are switched an even number of times, so the window ends in the system that it was
    // saved in. Each round also opens and leaves the details, the monthly loads and the pump
    // selection without an entry.
    for (int i = 0; i < 10; ++i) {
        click("MetricCheck");
        window->Form_Activate();
        for (const char *view :
             {"LODetailsCommand", monthlyLoadsButton, cancelButton, "LOSelectCommand", "LOCancelCommand"})
            click(view);
    }
    EXPECT_FALSE(enabled("LOSaveCommand"));
    EXPECT_EQ(save("Library.zon"), before);
}

// Closing, clearing and opening would each drop the unsaved zone. Each is stopped in another way:
// by cancelling the question, by choosing no file and by a file that can't be written. The load of
// 30 must survive them, and the zone must still count as unsaved.
TEST_F(AverageBlock, NeverLosesZonesUnasked)
{
    newZone();
    expectSaveQuestion("Untitled.zon", QMessageBox::Cancel);
    EXPECT_FALSE(window->close());
    expectSaveQuestion("Untitled.zon", QMessageBox::Yes); // but the user chooses no file
    dialogs.fileCancel();
    click("LOClearCommand");
    EXPECT_EQ(text(afternoonCooling), "30.0");
    expectSaveQuestion("Untitled.zon", QMessageBox::Yes); // but the file can't be written
    // The path uses PumpList.kvn as if it were a folder, so that writing to it fails.
    const QString unwritable = folder.path("pumps/PumpList.kvn/a.zon");
    dialogs.file(unwritable);
    dialogs.message("Path not found: " + unwritable + " - 76", QMessageBox::Warning);
    click("LOOpenCommand");
    EXPECT_EQ(text(afternoonCooling), "30.0");
    EXPECT_TRUE(enabled("LOSaveCommand"));

    // The answer is announced before choose(), but choosing a pump opens no file dialog, so it is
    // used by the import.
    dialogs.fileCancel(); // a cancelled import doesn't change the heat pump
    choose("AS036");
    click("LOImportCommand");
    EXPECT_EQ(text("LOPumpNameText"), "AS036");

    save("Library.zon");
    click("LOClearCommand"); // no question, because the zones are saved
    EXPECT_FALSE(shown("LOZoneFrame"));
    EXPECT_TRUE(enabled("LONewCommand"));
}

// The window takes only the first zone of this file. If it also took over the file's name, the
// next save would propose to replace the whole file with that single zone. The name therefore
// stays Untitled.zon, and the zone counts as unsaved.
TEST_F(AverageBlock, ProposesNoFileOfWhichItKeepsASingleZone)
{
    const QString office = folder.path("zones/Harbour Office.zon");
    const QString taken = modResource::GetResString(Text::OnlyFirstZoneTaken).arg("Reception");
    dialogs.message(taken, QMessageBox::Information);
    EXPECT_TRUE(window->openZoneFile(office));
    EXPECT_EQ(text("LOWorkingZoneText"), "Untitled.zon");
    EXPECT_TRUE(enabled("LOSaveCommand"));
}

// In a Qt list, a click with Ctrl on the selected item can deselect it. The load boxes would then
// have no zone to write to, so they must still be enabled afterwards. The click goes to the
// viewport because visualItemRect() is in its coordinates.
TEST_F(AverageBlock, ItsZoneCannotBeDeselected)
{
    newZone();
    auto &list = child<QListWidget>(*window, "LOZoneList");
    QTest::mouseClick(list.viewport(), Qt::LeftButton, Qt::ControlModifier, list.visualItemRect(list.item(0)).center());
    EXPECT_TRUE(enabled(afternoonCooling));
}
