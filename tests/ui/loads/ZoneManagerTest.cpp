/*
 * Drives the zone manager window through clicks, keys and typed text sent to controls looked up by
 * name, then checks both what the controls show and what the document behind them holds. The
 * fixture class adds readers for the zone list and for table cells to the helpers it inherits.
 * Tests build zones first, since the heat pump, import and summary steps work on the zones in the
 * document. An expected message or a file choice is handed to the dialogs object before the action
 * that opens the dialog. Zones are counted from 0 in the document but from 1 in the names on
 * screen.
 */
#include "LoadsFixture.h"

#include "ui/loads/ZoneTable.h"
#include "ui/loads/frmZoneManage.h"

#include <QCheckBox>
#include <QComboBox>
#include <QListWidget>
#include <QPushButton>
#include <QSignalSpy>
#include <QTabWidget>
#include <QTableView>

class ZoneManager : public LoadsFixture<frmZoneManage>
{
protected:
    // Looks the list up again at each call, so tests need not hold a pointer to it.
    QListWidget &list() { return child<QListWidget>(*window, "LOZoneList"); }
    QStringList zones()
    {
        QStringList names;
        for (int i = 0; i < list().count(); ++i)
            names.append(list().item(i)->text());
        return names;
    }
    // Reads the model's display text, so expected values are formatted strings: a part load factor
    // is ".85" here but "0.85" in its text box.
    QString cell(const char *table, int row, int column)
    {
        return child<QTableView>(*window, table).model()->index(row, column).data().toString();
    }
};

static constexpr const char *pasteBlocksButton = "cmdImport(0)";

TEST_F(ZoneManager, ChoosesHeatPumpsAndSumsThemUp)
{
    // Cooling 30 and heating 20. The unit chosen has 35.4 and 28.2, so it covers both; the factor
    // shown follows from the cooling side, 30 / 35.4 = 0.847, rounded to 0.85.
    newZone("30", "20");
    click("LOAutoSelectCommand");
    EXPECT_EQ(texts({"LOPumpNameText", "LONumberOfUnitsText(0)", "LOCapacityText(0)", "LOCapacityText(1)",
                     "LOPowerText(0)", "LOPowerText(1)", "LOCOPText(0)", "LOFlowRateText(1)", "LOPLFText(0)"}),
              (QStringList{"AS036", "1", "35.4", "28.2", "2.52", "2.33", "14.0", "5.0", "0.85"}));

    newZone("100", "60");
    click("LONewCommand"); // a zone without loads gets no pump
    click("LOAutoSelectAllCommand");
    // The zones' loads are added up: 30 + 100 = 130 for cooling and 20 + 60 = 80 for heating. The
    // two peaks fall in different periods because newZone puts cooling and heating into different
    // blocks of the day.
    click("LOSummaryCommand");
    EXPECT_EQ(texts(
                  {"LOPeakLoadPeriodLabel(0)", "LOPeakLoadPeriodLabel(1)", "LOPeakLoadLabel(0)", "LOPeakLoadLabel(1)"}),
              (QStringList{"Noon - 4 p.m.", "8 a.m. - Noon", "130.0", "80.0"}));
    EXPECT_EQ(cell("LOZoneSummaryList(0)", 0, 1), "AS036");
    EXPECT_EQ(cell("LOZoneSummaryList(0)", 0, 10), ".85");
    // Commands that act on the selected zone are off while the summary is open; the second click
    // on the summary button closes it and brings them back.
    EXPECT_FALSE(enabled("LORemoveCommand"));
    EXPECT_FALSE(enabled("LOImportCommand"));
    // Changing units must refresh both the labels and the table cells while the summary is open:
    // 130 becomes 38.1 and the first zone's heating load of 20 becomes 5.9.
    window->setUnits(Units::Metric);
    EXPECT_EQ(text("LOPeakLoadLabel(0)"), "38.1");
    EXPECT_EQ(cell("LOZoneSummaryList(1)", 0, 3), "5.9");
    click("LOSummaryCommand");
    EXPECT_TRUE(enabled("LORemoveCommand"));
}

TEST_F(ZoneManager, ImportedHoursReachTheSummaryAndGoWithTheirZone)
{
    newZone("30", "20");
    // The zone added last is the selected one, so the import replaces its 40 and leaves the first
    // zone's 30 alone.
    newZone("40", "20");
    // One row for every hour of a 365-day year, 24 × 365 = 8760. The headings name the unit, so no
    // message about assumed units is expected here.
    writeFile(folder.path("year.csv"), "Cooling (kBtu),Heating (kBtu)\n" + QByteArray("12,8\n").repeated(8760));
    dialogs.file(folder.path("year.csv"));
    click("LOImportCommand");
    click("LOSummaryCommand");
    // 30 typed in the first zone plus the imported 12 of the second.
    EXPECT_EQ(text("LOPeakLoadLabel(0)"), "42.0");
    click("LOSummaryCommand");
    // Removes the zone with the hourly loads. The document's flag has to be cleared with it, or it
    // would claim data that no zone has.
    click("LORemoveCommand");
    EXPECT_FALSE(window->document().includesHourlyData);
}

TEST_F(ZoneManager, AResidentialSummaryHidesNoLoadThatIsUsed)
{
    newZone("30", "20"); // only the heating load is outside of the residential block
    shell.residentialMode = true;
    window->Form_Activate();
    click("LOSummaryCommand");
    // Table 0 is cooling and table 1 heating. The first block has no cooling load, so its column
    // is hidden there, but it has the heating load of 20, which would otherwise count in the
    // totals without being seen.
    EXPECT_TRUE(child<QTableView>(*window, "LOZoneSummaryList(0)").isColumnHidden(ZoneTable::FirstBlock));
    EXPECT_FALSE(child<QTableView>(*window, "LOZoneSummaryList(1)").isColumnHidden(ZoneTable::FirstBlock));
}

TEST_F(ZoneManager, EnterReachesNoButtonOfAZoneThatIsNoLongerSelected)
{
    newZone("30", "20");
    auto &command = child<QPushButton>(*window, "LOAutoSelectCommand");
    // The button takes the focus while its zone is still selected; clearing the selection
    // afterwards gives the state in which Return could still reach it.
    command.setFocus();
    child<QListWidget>(*window, "LOZoneList").clearSelection();
    QTest::keyClick(&command, Qt::Key_Return);
    // "(Select)" is the name of a pump not yet chosen, so finding it unchanged shows that the key
    // chose nothing.
    EXPECT_EQ(window->document().ZoneList[0].pump.name, "(Select)");
}

TEST_F(ZoneManager, AutoSelectTellsAZoneWithoutLoadFromOneThatNoPumpFits)
{
    click("LONewCommand");
    // The same button gives two different messages: this one while the zone has no load, and the
    // other once a heating load of 100000 is more than the listed pumps can cover.
    dialogs.message(modResource::GetResString(Text::ZoneWithoutLoad), QMessageBox::NoIcon);
    click("LOAutoSelectCommand");
    enter(afternoonHeating, "100000");
    dialogs.message(modResource::GetResString(Text::PumpNotInList), QMessageBox::NoIcon);
    click("LOAutoSelectCommand");
}

TEST_F(ZoneManager, TabGoesThroughThePagesAsTheyAreRead)
{
    // Returns the name of the control that has the focus after Tab. The key goes to the window's
    // focus widget rather than to the named control, because Qt may pass the focus on to another
    // widget.
    const auto next = [this](const char *control) {
        child(*window, control).setFocus();
        QTest::keyClick(window->focusWidget(), Qt::Key_Tab);
        return window->focusWidget()->objectName();
    };
    newZone("30", "20");
    EXPECT_EQ(next("LONewCommand"), "LOCopyCommand");
    EXPECT_EQ(next("LOSummaryCommand"), "LOZoneList");
    EXPECT_EQ(next("LOZoneList"), "LOZoneReferenceText");
    // The page has to be in front first, since a control on a hidden page can't take the focus.
    child<QTabWidget>(*window, "tabLoads").setCurrentIndex(0);
    EXPECT_EQ(next("FLFlowRateText"), "HPManufacturerCombo");
}

TEST_F(ZoneManager, PutsEachLoadSideEntryRight)
{
    const LoadsDocument &design = window->document();
    // The readers look the value up when called, so they see the document as it is after the entry
    // and not as it was when the table was built.
    const auto flow = [&] { return zone().pump.elf[0]; };
    const auto air = [&] { return design.inletLoadAirTemp[0]; };
    const auto water = [&] { return design.inletLoadWaterTemp[1]; };
    // One row per entry: the box, the text typed in the given units, the text shown afterwards,
    // and the value stored. Stored values are in English units even when the entry is metric: 37.8
    // °C is kept as 37.8 × 1.8 + 32 = 100.04 °F.
    const struct {
        const char *what, *box, *typed;
        Units units;
        const char *shown;
        std::function<double()> stored;
        double value;
    } rows[] = {
        {"over 212 °F: the usual air temperature", "HPLoadInletText(0)", "250", Units::English, "67.0", air, 67},
        {"0 °C means no entry", "HPLoadInletText(0)", "32", Units::English, "67.0", air, 67},
        {"0 °C means no entry", "HPLoadInletText(3)", "0", Units::Metric, "37.8", water, 100.04},
        {"the highest temperature", "HPLoadInletText(3)", "100", Units::Metric, "100.0", water, 212},
        {"L/s, stored in cfm", "LOInletLoadsFlowText(2)", "47.2", Units::Metric, "47", flow, 100.0111},
        {"too much flow: none", "LOInletLoadsFlowText(2)", "2000000", Units::English, "0", flow, 0},
        {"no entry: the nominal flow", "LOInletLoadsFlowText(2)", "", Units::English, "1200", flow, 1200},
        {"over 212 °F: the usual temperature", "LOInletLoadsTempText(3)", "300", Units::English, "67.0",
         [&] { return zone().pump.elt[1]; }, 67},
    };
    newZone("30", "20");
    click("LOAutoSelectCommand");
    click("LODetailsCommand");
    for (const auto &row : rows) {
        SCOPED_TRACE(row.what);
        // The comparison gives the page number: boxes whose names begin with L are on page 1, the
        // HP boxes on page 0.
        child<QTabWidget>(*window, "tabLoads").setCurrentIndex(row.box[0] == 'L');
        // Units change before the entry, as the typed text is read in the units then shown.
        window->setUnits(row.units);
        enter(row.box, "0.5"); // a new zone may have the expected value already
        enter(row.box, row.typed);
        EXPECT_EQ(text(row.box), row.shown);
        EXPECT_NEAR(row.stored(), row.value, 1e-4);
    }
    // 960 / 1200 = 0.8. The lower flow has to reach the rating, so cooling capacity falls from the
    // 35.4 that this pump has at its nominal flow to 34.7, without the pump becoming a custom one.
    enter("LOInletLoadsFlowText(2)", "960"); // 80 % of the nominal flow
    click("LOReturnCommand");
    EXPECT_EQ(text("LOCapacityText(0)"), "34.7");
    EXPECT_FALSE(child<QAbstractButton>(*window, "LOCustomPumpCheck").isChecked());
}

TEST_F(ZoneManager, ACorrectedDesignLoadTemperatureReachesTheZonesThatHaveTheFormerOne)
{
    newZone("60", "20");
    click("LOAutoSelectCommand");
    newZone("30", "20");
    click("LOAutoSelectCommand");
    click("LODetailsCommand");
    enter("LOInletLoadsTempText(2)", "64");
    click("LOReturnCommand");
    // Three cases are now in place: a zone with the default air temperature, one with its own 64,
    // and one that has the default but no heat pump.
    newZone("30", "20"); // this zone has no heat pump yet
    // A copy, so later changes to the document can be compared with it.
    const std::vector<Zone> before = window->document().ZoneList;
    // Cleared so that the check at the end shows that the corrected temperature marks the document
    // as changed by itself.
    window->document().modified = false;

    child<QTabWidget>(*window, "tabLoads").setCurrentIndex(0);
    enter("HPLoadInletText(2)", "50"); // the temperature for water-to-water heat pumps
    EXPECT_EQ(window->document().ZoneList, before);
    enter("HPLoadInletText(0)", "64.5");
    // The cooling temperature alone moves; heating stays at 70. Model and number of units are kept
    // and just the rating is redone, which gives less capacity at the cooler air.
    EXPECT_EQ(zone(0).pump.elt, (Sides<double>{64.5, 70}));
    EXPECT_EQ(zone(0).pump.name, before[0].pump.name);
    EXPECT_EQ(zone(0).pump.number, before[0].pump.number);
    EXPECT_LT(zone(0).pump.capacity[cooling], before[0].pump.capacity[cooling]);
    // The whole zone is compared: its own 64 differs from the former default, so nothing in it may
    // change.
    EXPECT_EQ(zone(1), before[1]);
    EXPECT_EQ(zone(2).pump.elt[cooling], 64.5);
    EXPECT_TRUE(window->document().modified);
}

TEST_F(ZoneManager, AFileFromAnotherCatalogueUsesTheFirstSeriesHere)
{
    newZone("30", "20");
    // Set directly in the document because the catalogue can't offer this series; saving then
    // gives a file that names it.
    window->document().activeSeries = "Northern PumpsCompact";
    save("Elsewhere.zon");
    // Leaves the summary open, so that the check for the zone frame shows that opening a file goes
    // back to the zones.
    click("LOSummaryCommand");
    dialogs.message("Pump file is missing.\n\nSeries: Northern PumpsCompact", QMessageBox::Information);
    EXPECT_TRUE(window->openZoneFile(folder.path("zones/Elsewhere.zon")));
    EXPECT_TRUE(shown("LOZoneFrame"));
    click("LOAutoSelectCommand");
    EXPECT_EQ(text("LOPumpNameText"), "AS036");
}

TEST_F(ZoneManager, OpeningNamesTheModelsThatTheirSeriesLacks)
{
    for (int i = 0; i < 3; ++i) {
        newZone("30", "20");
        click("LOAutoSelectCommand");
    }
    // Zones 0 and 2 get the same unknown model and zone 1 keeps a known one. The message is
    // expected to name AS037 once, not once per zone.
    window->document().ZoneList[0].pump.name = window->document().ZoneList[2].pump.name = "AS037";
    save("Former.zon");
    dialogs.message(modResource::GetResString(Text::ModelsMissing) + "\n\nAir 2-6 AS037", QMessageBox::Information);
    EXPECT_TRUE(window->openZoneFile(folder.path("zones/Former.zon")));
}

TEST_F(ZoneManager, ZonesNeedNoReadableSeries)
{
    const QString series = folder.path("pumps/aldermoor-air-2-6.hpd");
    // The file has a heading and a count but ends before the data that the reader goes on to ask
    // for, which gives the end-of-file message.
    writeFile(series, "Aldermoor Air 2-6 List Version 7.5\r\n0\r\n");
    dialogs.message("Input past end of file: " + series + " - 62", QMessageBox::Warning);
    window->Form_Activate();
    newZone("30", "20");
    QFile::remove(series);
    // Covers the activation and the new zone below, now that the file is gone. The zone must still
    // be added and take its load of 40.
    for (int i = 0; i < 2; ++i)
        dialogs.message("Pump file is missing.\n\n" + series, QMessageBox::Warning);
    window->Form_Activate();
    newZone("40", "20");
    EXPECT_EQ(zone(1).gains[1][0], 40);
}

TEST_F(ZoneManager, OffersASeriesAsSoonAsTheCatalogueHasIt)
{
    newZone("30", "20");
    click("LOSelectCommand");
    pickEntry(*window, "LOSeriesCombo", 1);
    pickEntry(*window, "LOPumpNameCombo", "AL120");
    Catalogue catalogue;
    readPumpList(catalogue);
    // Inserted at the front, so the manufacturers already there move up by one. A choice
    // remembered by position alone would now point to another manufacturer; the checks below
    // expect the series and AL120 to survive.
    catalogue.insert(catalogue.begin(), CatalogueManufacturer{{"Aarwater"}, {{"Deep", "aarwater-deep"}}});
    pump unit = NewPump(0);
    unit.name = "AD040";
    unit.coefficients.capacity[0] = {40, 30};
    // The list and the series file belong together: the list names the series, and {0, 0} places
    // the unit in the first series of the first manufacturer.
    writeAllFilesOrNone({encodePumpListFile(catalogue), encodeSeriesFile(catalogue, {0, 0}, {unit})});
    window->Form_Activate();
    EXPECT_EQ(child<QComboBox>(*window, "HPManufacturerCombo").itemText(0), "Aarwater");
    EXPECT_EQ(child<QComboBox>(*window, "LOSeriesCombo").currentText(), "Air 8-25"); // the user's choice is kept
    click("LOSelectPumpCommand");
    EXPECT_EQ(text("LOPumpNameText"), "AL120");

    click("LOSelectCommand");
    pickEntry(*window, "LOMfgCombo", 0);
    click("LOSelectPumpCommand");
    EXPECT_EQ(texts({"LOPumpNameText", "LOCapacityText(0)"}), (QStringList{"AD040", "40.0"}));

    unit.coefficients.capacity[0] = {50, 30};
    const FileContent changed = encodeSeriesFile(catalogue, {0, 0}, {unit});
    QFile inPlace(changed.path);
    // The file object stays open until the test ends, so without the flush the new bytes could
    // still be in its buffer when the window reads the file.
    ASSERT_TRUE(inPlace.open(QFile::WriteOnly) && inPlace.write(changed.bytes) && inPlace.flush());
    window->Form_Activate();
    // The zone's pump was rated from the old data at 40.0; this command rates it again from the
    // changed series.
    click("LOUpdatePumpsCommand");
    EXPECT_EQ(text("LOCapacityText(0)"), "50.0");
}

TEST_F(ZoneManager, CopiesRemovesAndRenumbersZones)
{
    newZone("30", "20");
    click("LOCopyCommand");
    click("LONewCommand");
    EXPECT_EQ(zone(1).gains[1][0], 30);
    // Selects the copy, so that the zone in the middle goes. The others keep their names, which
    // leaves a gap in the numbers until they are renumbered.
    list().setCurrentRow(1);
    click("LORemoveCommand");
    EXPECT_EQ(zones(), (QStringList{"Zone 1", "Zone 3"}));
    // The zone that moved into the removed one's place is selected.
    EXPECT_EQ(window->selectedZone(), 1);
    click("LONewCommand");
    click("LORenumberCommand");
    EXPECT_EQ(zones(), (QStringList{"Zone 1", "Zone 2", "Zone 3"}));
    EXPECT_EQ(window->selectedZone(), 0);
    for (int i = 0; i < 3; ++i)
        click("LORemoveCommand");
    EXPECT_FALSE(shown("LOZoneFrame"));
    EXPECT_FALSE(enabled("LOSummaryCommand"));
    // Numbering starts again at 1 once the list is empty.
    click("LONewCommand");
    EXPECT_EQ(zones(), QStringList{"Zone 1"});
}

TEST_F(ZoneManager, AnEntryGoesIntoTheFirstSelectedZoneAloneAndACommandIntoAll)
{
    for (int i = 0; i < 3; ++i)
        newZone("30", "20");
    // Adds zone 1 to the selection that already has zone 2, the last one added. Zone 0 stays
    // outside and shows what must not change.
    list().item(1)->setSelected(true);
    // A typed entry goes to the first selected zone alone: zone 1 gets 5 days while zone 2 keeps
    // 7.
    enter("LODaysperWeekText", "5");
    EXPECT_EQ(zone(1).days, 5);
    EXPECT_EQ(zone(2).days, 7);
    click("LOSelectCommand");
    pickEntry(*window, "LOPumpNameCombo", "AS042");
    // The number of units is whole, so 2.5 is stored as 2. Return accepts the frame, and the pump
    // goes into both selected zones.
    type(*window, "LONumberOfUnitsText(1)", "2.5");
    QTest::keyClick(&child(*window, "LONumberOfUnitsText(1)"), Qt::Key_Return);
    // Lets events queued by the key run before the frame is checked.
    QApplication::processEvents();
    EXPECT_FALSE(shown("LOSelectFrame"));
    EXPECT_EQ(zone(0).pump.customPump, 1);
    for (int place : {1, 2}) {
        EXPECT_EQ(zone(place).pump.name, "AS042");
        EXPECT_EQ(zone(place).pump.number, 2);
    }
    turnTo(*window, "LOInletTempText(0)");
    type(*window, "LOInletTempText(0)", "95"); // chooses heat pumps again, also with Enter
    QTest::keyClick(&child(*window, "LOInletTempText(0)"), Qt::Key_Return);
    EXPECT_EQ(zone(1).pump.name, "AS036");
    EXPECT_EQ(zone(1).pump.number, 1);
}

TEST_F(ZoneManager, ImportedLoadsGoIntoEverySelectedZone)
{
    for (int i = 0; i < 3; ++i)
        newZone("30", "20");
    click("LOAutoSelectAllCommand");
    list().item(1)->setSelected(true);
    QFile file(folder.path("Loads Files/months.csv"));
    // Needed before the file is opened, as QFile doesn't create missing folders.
    QDir(folder.path("")).mkpath("Loads Files");
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("Cooling total,Cooling peak,Heating total,Heating peak\n" +
               QByteArray("3000,50,2000,40\n").repeated(12));
    file.close();
    dialogs.file(file.fileName());
    // These headings name no unit, unlike those of the hourly file, so the window says which units
    // it assumes.
    dialogs.message(modResource::GetResString(Text::LoadsTakenAsEnglish), QMessageBox::Warning);
    click("LOImportCommand");
    EXPECT_EQ(zone(0).gains[1][0], 30);
    for (int place : {1, 2}) {
        EXPECT_EQ(zone(place).gains[1][0], 50);
        // Index 11 is the last of the twelve rows and index 1 is heating. The peak is stored in
        // thousandths of the typed unit: 40 becomes 40000.
        EXPECT_EQ(zone(place).peakLoads[11][1], 40000);
        EXPECT_EQ(zone(place).pump.name, "AS036");
    }
}

TEST_F(ZoneManager, CalculationsRateACopyOfItsPumps)
{
    newZone("40", "20");
    click("LOAutoSelectCommand");
    const std::vector<Zone> before = window->document().ZoneList;
    // Works on its own zones and returns them. The document must stay as it was, since a
    // calculation rates the pumps at its own temperatures.
    const std::vector<Zone> warmer = window->pumpRating(window->document())->zonesRatedAt({110, 40});
    EXPECT_EQ(warmer[0].pump.name, before[0].pump.name); // kept, although it is too small at 110 °F
    EXPECT_LT(warmer[0].pump.capacity[0], 40);
    EXPECT_TRUE(window->document().ZoneList == before);
}

TEST_F(ZoneManager, ATypedNumberOfUnitsKeepsThePumpAndRatesIt)
{
    newZone("60", "40");
    click("LOSelectCommand");
    pickEntry(*window, "LOPumpNameCombo", "AS036");
    click("LOSelectPumpCommand");
    // The rating of one unit, which the checks below multiply. They allow 5 % of it, because the
    // rating need not grow exactly with the number of units.
    const double capacity = zone().pump.capacity[cooling];
    auto &units = child<QLineEdit>(*window, "LONumberOfUnitsText(0)");
    units.setFocus();
    units.selectAll();
    // Typing passes through "2" and an empty box. If the empty box were filled with 1 at once, the
    // last key would give "13" instead of "3".
    for (const Qt::Key key : {Qt::Key_2, Qt::Key_Backspace, Qt::Key_3})
        QTest::keyClick(&units, key);
    EXPECT_EQ(units.text(), "3");
    EXPECT_EQ(zone().pump.customPump, 0);
    EXPECT_NEAR(zone().pump.capacity[cooling], 3 * capacity, 0.05 * capacity);
    // Once the box is left empty, it goes back to one unit.
    enter("LONumberOfUnitsText(0)", "");
    EXPECT_EQ(units.text(), "1");
    EXPECT_NEAR(zone().pump.capacity[cooling], capacity, 0.05 * capacity);
    // Without catalogue data there is nothing to rate two units from, so the entry turns the pump
    // into a custom one.
    zone().pump.name = "Gone"; // not in the catalogue, so it can't be rated for two units
    enter("LONumberOfUnitsText(0)", "2");
    EXPECT_EQ(zone().pump.customPump, 1);
}

TEST_F(ZoneManager, ADoubleClickLeavesNothingBesideTheNameThatIsTypedNext)
{
    newZone("30", "20");
    auto &name = child<QLineEdit>(*window, "LOPumpNameText");
    // A line edit's usual double click selects just a word, which could leave the brackets of
    // "(Select)" round the typed name. The catalogue would then not know it and the pump would
    // become a custom one.
    QTest::mouseDClick(&name, Qt::LeftButton);
    QTest::keyClicks(&name, "AS036");
    QTest::keyClick(&name, Qt::Key_Tab);
    EXPECT_FALSE(zone().pump.customPump);
    EXPECT_EQ(name.text(), "AS036");
}

TEST_F(ZoneManager, APumpsNameIsAppliedWhenItsBoxIsLeft)
{
    newZone("60", "40");
    click("LOAutoSelectCommand");
    const MiniPump before = zone().pump;
    auto &name = child<QLineEdit>(*window, "LOPumpNameText");
    name.setFocus();
    name.selectAll();
    QTest::keyClicks(&name, "AS036"); // another model's name, but the user goes on typing
    // "AS036" is a valid name on the way to "AS036-X". Applying it at each key would overwrite the
    // pump's data too early.
    EXPECT_EQ(zone().pump, before);
    QTest::keyClicks(&name, "-X");
    QTest::keyClick(&name, Qt::Key_Tab);
    EXPECT_EQ(name.text(), "AS036-X");
    // A name that the catalogue lacks keeps the former ratings, and the pump counts as custom.
    EXPECT_EQ(zone().pump.capacity, before.capacity);
    EXPECT_TRUE(child<QCheckBox>(*window, "LOCustomPumpCheck").isChecked());
}

TEST_F(ZoneManager, AZoneFollowsTheDefaultLoadTemperatureUntilItsOwnIsTyped)
{
    // Zone 0 keeps the default and zone 1 gets a typed 75.
    for (const char *typed : {"", "75"}) {
        newZone();
        click("LOAutoSelectCommand");
        if (*typed)
            enter("LOInletLoadsTempText(2)", typed);
    }
    // The first default equals zone 1's own 75 and the second differs. Zone 1 has to stay at 75,
    // so it isn't enough to compare its temperature with the former default.
    for (const char *followed : {"75", "71"}) {
        enter("HPLoadInletText(0)", followed);
        EXPECT_EQ(zone(0).pump.elt[cooling], QString(followed).toDouble());
        EXPECT_EQ(zone(1).pump.elt[cooling], 75);
    }
    const QString path = folder.path("zones/typed.zon");
    dialogs.file(path);
    click("LOSaveCommand");
    // The same two steps after saving and opening show that the file keeps which temperatures were
    // typed.
    ASSERT_TRUE(window->openZoneFile(path));
    enter("HPLoadInletText(0)", "75");
    enter("HPLoadInletText(0)", "68");
    EXPECT_EQ(zone(0).pump.elt[cooling], 68);
    EXPECT_EQ(zone(1).pump.elt[cooling], 75);
    click("LOAutoSelectCommand"); // for the first zone
    // Choosing pumps again must neither tie zone 1 to the default nor release zone 0 from it.
    click("LOAutoSelectAllCommand");
    enter("HPLoadInletText(0)", "70");
    EXPECT_EQ(zone(0).pump.elt[cooling], 70);
    EXPECT_EQ(zone(1).pump.elt[cooling], 75);

    // The default was typed, so the zone follows it again.
    enter("LOInletLoadsTempText(2)", "80");
    enter("LOInletLoadsTempText(2)", "70");
    enter("HPLoadInletText(0)", "72");
    EXPECT_EQ(zone(0).pump.elt[cooling], 72);
}

TEST_F(ZoneManager, SaysOnceThatThereIsNoLoadToChooseAPumpFor)
{
    click("LONewCommand");
    click("LONewCommand");
    // One message is expected for both zones, not one each.
    dialogs.message(modResource::GetResString(Text::NoZoneHasLoad), QMessageBox::NoIcon);
    click("LOAutoSelectAllCommand");
}

TEST_F(ZoneManager, ShowsTheDocumentOfTheDesignThatItServes)
{
    newZone("30", "20");
    // Neither document has a zone yet. The first name has a " - ", which separates the project for
    // the link label from the part used in the window title; the second has none and is shown
    // whole.
    LoadsDocument annex, unnamed;
    annex.designName = "Borehole Design Project - Library Annex";
    unnamed.designName = "Borehole Design Project #1";
    window->showLoadsOf(&annex);
    EXPECT_EQ(window->windowTitle(), "Zone Manager - Library Annex");
    EXPECT_EQ(text("LinkLabel"), "Linked to: Borehole Design Project");
    // Goes into the annex document, as its zone count shows later, and not into the window's own.
    newZone("12", "9");
    window->showLoadsOf(&unnamed);
    EXPECT_EQ(window->windowTitle(), "Zone Manager - Borehole Design Project #1");
    EXPECT_FALSE(shown(afternoonCooling));
    EXPECT_EQ(annex.zoneNumber(), 1);
    // Null brings back the window's own document, with the 30 entered at the start.
    window->showLoadsOf(nullptr);
    EXPECT_EQ(text(afternoonCooling), "30.0");
}

TEST_F(ZoneManager, ResidentialLoadsAreAPeakAndARunningTime)
{
    newZone("30", "20");
    // One hour more than a year of 8760 has, so the entry is refused and becomes 0.
    enter("LOHoursText(0)", "8761");
    EXPECT_EQ(text("LOHoursText(0)"), "0");
    enter("LOHoursText(0)", "1000");
    shell.residentialMode = true;
    window->Form_Activate();
    // In residential mode the box shows a share of the year: 1000 / 8760 = 11.42 %. The stored
    // hours stay 1000, so switching the mode alone loses nothing to rounding.
    EXPECT_EQ(texts({"LOHoursText(0)", "LOHoursText(0).caption", "LOGainsLabel(0)"}),
              (QStringList{"11.42", "Annual Running Time (0-100%):", "Cooling"}));
    EXPECT_EQ(zone().hours[0], 1000);
    for (const char *box : {"LODaysperWeekText", "LOImportCommand"})
        EXPECT_FALSE(shown(box)) << box;
    EXPECT_TRUE(shown(morningCooling)); // visible, because this block has a load
    // Naming the first pair fixes the element type for the rest. 100.4 % is still accepted and
    // gives 8795 hours, while 101 % becomes 0.
    for (const auto &[typed, hours] : {std::pair("50", 4380), {"100.4", 8795}, {"101", 0}}) {
        enter("LOHoursText(1)", typed);
        EXPECT_EQ(zone().hours[1], hours) << typed;
    }
    // The first line holds the peaks and the second the running times, each with cooling before
    // heating. 25 % of 8760 is 2190 hours and 40 % is 3504. Pasting also clears the morning load,
    // so that block is hidden.
    setClipboard("12\t30\n25\t40");
    click(pasteBlocksButton);
    EXPECT_EQ(texts({afternoonCooling, afternoonHeating, "LOHoursText(0)", "LOHoursText(1)"}),
              (QStringList{"12.0", "30.0", "25.00", "40.00"}));
    EXPECT_FALSE(shown(morningCooling));
    EXPECT_EQ(zone().hours, (Sides<int>{2190, 3504}));
    window->setUnits(Units::Metric);
    // Pasted numbers are taken in the units shown, so 12 stays 12.0 after the change to metric.
    click(pasteBlocksButton);
    EXPECT_EQ(texts({afternoonCooling, afternoonHeating, "LOHoursText(0)"}), (QStringList{"12.0", "30.0", "25.00"}));
    // What the clipboard leaves out is kept: one column changes no heating value, and one line
    // changes no running time.
    setClipboard("8\n30\n"); // cooling only
    click(pasteBlocksButton);
    EXPECT_EQ(texts({afternoonCooling, afternoonHeating, "LOHoursText(0)", "LOHoursText(1)"}),
              (QStringList{"8.0", "30.0", "30.00", "40.00"}));
    setClipboard("12\t30\n"); // without running times
    click(pasteBlocksButton);
    EXPECT_EQ(texts({afternoonCooling, "LOHoursText(0)"}), (QStringList{"12.0", "30.00"}));
    // An error refuses the whole paste: the 9 in the first line is valid, yet the peak stays at
    // 12.0.
    setClipboard("9\t30\n1000\t40"); // hours instead of percent
    dialogs.message("Line 2, column 1: " + modResource::GetResString(Text::UnitOfBoxExpected).arg("%"),
                    QMessageBox::Warning);
    click(pasteBlocksButton);
    EXPECT_EQ(texts({afternoonCooling, "LOHoursText(0)"}), (QStringList{"12.0", "30.00"}));
    setClipboard("Peak\n12");
    dialogs.message("Line 1: " + modResource::GetResString(Text::LoadsNumberExpected), QMessageBox::Warning);
    click(pasteBlocksButton);
    window->setUnits(Units::English);
    shell.residentialMode = false;
    window->Form_Activate();
    // 30 % of 8760 hours, shown as hours again outside residential mode.
    EXPECT_EQ(text("LOHoursText(0)"), "2628");
    EXPECT_TRUE(shown(morningCooling));
}

TEST_F(ZoneManager, AResidentialBoxThatIsUsedStaysVisibleAndNoneIsHiddenWhileTheUserTypesInIt)
{
    newZone("30", "20");
    enter("LODaysperWeekText", "5");
    shell.residentialMode = true;
    window->Form_Activate();
    // Each box is paired with the key for its value that doesn't count as used: 7 days a week, or
    // no load.
    for (const auto &[box, uncounted] : {std::pair("LODaysperWeekText", Qt::Key_7), {morningHeating, Qt::Key_0}}) {
        EXPECT_TRUE(shown(box)) << box;
        auto &edit = child<QLineEdit>(*window, box);
        edit.setFocus();
        edit.selectAll();
        QTest::keyClick(&edit, uncounted);
        // After the key the box would qualify for hiding, but it stays until Tab leaves it;
        // otherwise it would vanish under the user's cursor.
        EXPECT_TRUE(edit.hasFocus()) << box;
        QTest::keyClick(&edit, Qt::Key_Tab);
        EXPECT_FALSE(shown(box)) << box;
    }
}
