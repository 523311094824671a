/*
 * Checks when the results of a design count as current, across edits, files, links between windows
 * and changes to the heat pump catalogue. A test opens an example design, changes something in a
 * window, a document or a file, and then asks resultsCurrent() or looks at the tint of the
 * Calculate button. A design and its LoadsHome window work on the same loads, so many tests edit
 * one and examine the other. The functions from watchWhetherUnchanged() answer the same question
 * for graphs. Expected messages are registered before the step that raises them.
 */
#include "core/loads/ZoneFile.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QDir>
#include <QLabel>
#include <QListWidget>

using modResource::GetResString;

// Results are current only while they belong to the present inputs and loads. It doesn't matter in which window the
// inputs or loads were changed.
class CurrentResults : public OpenProgram
{
protected:
    void calculate(DesignWindow &design)
    {
        runCalculation(design);
        EXPECT_TRUE(design.resultsCurrent());
    }
    static bool tinted(DesignWindow &design)
    {
        // A button without the property gives an empty string and counts as not tinted.
        return !child(design, "CACalculateCommand(1)").property("stale").toString().isEmpty();
    }
    static QString length(DesignWindow &design, int side)
    {
        return child<QLabel>(design, QString("CATotalLengthLabel(%1)").arg(side)).text();
    }
    void closeWithoutSaving(DesignWindow &design)
    {
        // The answer No leaves the files as they are, so a later openDesign() starts from what was
        // last saved.
        dialogs.anyMessage(QMessageBox::No);
        design.parentWidget()->close();
    }
};

TEST_F(CurrentResults, FollowAnEditOfTheLoadsAtOnceAndReturnWithIt)
{
    DesignWindow &design = openDesign("Harbour Office");
    LoadsWindow &loads = *design.LoadsHome;
    korvane.activate(&loads);
    const QString before = child<QLineEdit>(loads, afternoonCooling).text();
    enter(loads, afternoonCooling, "41");
    EXPECT_TRUE(tinted(design));
    // Typing the former value makes the results current again without a calculation. Currency
    // therefore depends on comparing the inputs, and a flag that an edit sets wouldn't pass.
    enter(loads, afternoonCooling, before);
    EXPECT_FALSE(tinted(design));
    enter(loads, "FLFlowRateText", "2.5");
    EXPECT_FALSE(design.resultsCurrent());
}

TEST_F(CurrentResults, OutlastATextThatIsNoNumber)
{
    DesignWindow &design = openDesign("Harbour Office");
    LoadsWindow &loads = *design.LoadsHome;
    const auto soil = child<QComboBox>(design, "SOSoilTypeCombo").currentText();
    // Each row has a box, digits that differ from its present value, and a unit that turns the
    // whole text into something other than a number.
    const struct {
        ChildWindow &window;
        const char *box, *digits, *more;
    } rows[] = {
        {design, "SOThermalConductivityText", "1.6", " W/mK"},
        {design, "FLInletTempText(2)", "30", " °C"},
        {loads, afternoonCooling, "67.6", " kW"},
        {loads, "LOCapacityText(0)", "12", " kW"},
    };
    for (const auto &[window, box, digits, more] : rows) {
        korvane.activate(&window);
        turnTo(window, box);
        const QString before = child<QLineEdit>(window, box).text();
        type(window, box, digits);
        EXPECT_TRUE(tinted(design)) << box;
        // The unit is typed after the digits, so "1.6" becomes "1.6 W/mK". Leaving the box with
        // Tab must then bring back the former text and with it the current results.
        QTest::keyClicks(&child(window, box), more);
        QTest::keyClick(&child(window, box), Qt::Key_Tab);
        EXPECT_FALSE(tinted(design)) << box;
        EXPECT_EQ(child<QLineEdit>(window, box).text(), before) << box;
    }
    // The digits alone were a valid entry for a moment. They must leave no trace in the soil type,
    // in the pump or in the modified state of the loads.
    EXPECT_EQ(child<QComboBox>(design, "SOSoilTypeCombo").currentText(), soil);
    EXPECT_EQ(loads.document().ZoneList[0].pump.customPump, 0);
    EXPECT_FALSE(loads.document().modified);
}

TEST_F(CurrentResults, StayOutOfDateWhenTheirLoadsGo)
{
    // The order matters. The first pass discards its changes, while the second saves the design
    // with results that are out of date, which the last line of the test opens again.
    for (const bool unlinked : {true, false}) {
        DesignWindow &design = openDesign("Harbour Office");
        LoadsWindow &loads = *design.LoadsHome;
        enter(loads, afternoonCooling, "33");
        if (unlinked)
            choose("mnuUnlink");
        // The question names the owner of the loads only while they are still linked to the
        // design.
        const QString owner = unlinked ? "" : "\n\nThese are the loads of Harbour Office.kvn.";
        dialogs.message("Save Harbour Office.zon before closing?" + owner, QMessageBox::Question, "Save Dialog",
                        QMessageBox::No);
        loads.parentWidget()->close();
        // The loads are gone, so there is nothing left to compare with, and the results must not
        // turn current because of that.
        EXPECT_TRUE(design.document().ZoneList.empty());
        EXPECT_TRUE(tinted(design));
        if (!unlinked)
            choose("mnuFileSave");
        closeWithoutSaving(design);
    }
    EXPECT_TRUE(tinted(openDesign("Harbour Office"))); // saved while its results were out of date
}

TEST_F(CurrentResults, AreInGraphsWhatTheyAreInTheirDesignWhenTheLinkEnds)
{
    // The empty text stands for no edit, after which the results stay current. With "33" they are
    // out of date before the link ends.
    for (const char *load : {"", "33"}) {
        DesignWindow &design = openDesign("Harbour Office");
        // Obtained before the edit and the unlinking, so that it has to follow both.
        const std::function<bool()> inGraph = design.watchWhetherUnchanged();
        if (*load)
            enter(*design.LoadsHome, afternoonCooling, load);
        choose("mnuUnlink");
        EXPECT_EQ(design.resultsCurrent(), !*load);
        EXPECT_EQ(inGraph(), !*load);
        closeWithoutSaving(design);
    }
}

TEST_F(CurrentResults, StayCurrentInGraphsWhenTheirDesignCloses)
{
    DesignWindow &design = openDesign("Harbour Office");
    const std::function<bool()> inGraph = design.watchWhetherUnchanged();
    closeWithoutSaving(design);
    // The function is called after its design was closed, so it must be able to answer without the
    // window.
    EXPECT_TRUE(inGraph());
    EXPECT_FALSE(child(*korvane.window("frmZoneManage"), afternoonCooling).isVisible());
}

TEST_F(CurrentResults, KeepTheTypedConditionsWhenOtherZonesAreOpened)
{
    DesignWindow &design = openDesign("Harbour Office");
    enter(design, "FLInletTempText(0)", "85");
    enter(design, "FLFlowRateText", "2.5");
    korvane.activate(design.LoadsHome);
    // The answers are registered in the order in which the click needs them: first the question
    // about the old zones, then the new file.
    dialogs.message("Save Harbour Office.zon before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    dialogs.file(folder.path("zones/Library Annex.zon"));
    click(*design.LoadsHome, "LOOpenCommand");
    korvane.activate(&design);
    EXPECT_EQ(design.document().zoneNumber(), 10);
    // The new zones replace the old ones, but the temperature and the flow rate that were typed
    // for the design must survive.
    EXPECT_EQ(design.document().inletTemp[cooling], 85);
    EXPECT_EQ(design.document().flowRate, 2.5);
}

TEST_F(CurrentResults, AreOutOfDateWhenTheZonesWereSavedWithoutTheirDesign)
{
    DesignWindow &design = openDesign("Harbour School");
    calculate(design);
    choose("mnuFileSave");
    LoadsWindow &loads = *design.LoadsHome;
    enter(loads, "LOHoursText(1)", "2200"); // changes the annual hours, but not the peak loads
    // Writes only the zones and not the design, whose file still describes the loads from before
    // the edit. The difference must be noticed when the design is opened again.
    SaveZoneFile(loads.document(), folder.path("zones/Harbour School.zon"));
    closeWithoutSaving(design);
    DesignWindow &again = openDesign("Harbour School");
    EXPECT_TRUE(tinted(again));
}

TEST_F(CurrentResults, AreOutOfDateBesideHeatPumpsThatWereSavedSinceAndStay)
{
    DesignWindow &design = openDesign("Harbour Office");
    LoadsWindow &loads = *design.LoadsHome;
    enter(loads, "LONumberOfUnitsText(0)", "2");
    SaveZoneFile(loads.document(), folder.path("zones/Harbour Office.zon"));
    closeWithoutSaving(design);
    DesignWindow &again = openDesign("Harbour Office");
    EXPECT_TRUE(tinted(again));
    // The loads window outlives the closed design, so the reference still holds. The number from
    // the zone file must not be replaced by the one that the design was calculated with.
    EXPECT_EQ(child<QLineEdit>(loads, "LONumberOfUnitsText(0)").text(), "2");
}

TEST_F(CurrentResults, ComeFromHeatPumpsThatAreRatedForTheLoads)
{
    DesignWindow &design = openDesign("Harbour School");
    LoadsWindow &loads = *design.LoadsHome;
    enter(loads, morningHeating, "345");
    // The typed load exceeds what the pumps deliver, so the first calculation gives this warning.
    dialogs.message(GetResString(Text::LoadsExceedPumps).arg("Zone 1 (Heating)"), QMessageBox::Warning);
    calculate(design);
    const QString sized = length(design, heating);
    loads.LOUpdatePumpsCommand_Click();
    calculate(design);
    // Updating the pumps by hand must give the same length, which shows that the first calculation
    // already used pumps rated for the load.
    EXPECT_EQ(length(design, heating), sized);
}

TEST_F(CurrentResults, OfTwoDesignsEachKeepTheConditionsOfTheirLoads)
{
    DesignWindow &office = openDesign("Harbour Office");
    LoadsWindow &loads = *office.LoadsHome;
    enter(loads, "HPLoadInletText(0)", "75");
    enter(loads, "LOInletTempText(0)", "85");
    enter(loads, "FLFlowRateText", "2.5");
    pickEntry(loads, "HPManufacturerCombo", child<QComboBox>(loads, "HPManufacturerCombo").itemText(1));
    const QString maker = child<QComboBox>(loads, "HPManufacturerCombo").currentText();
    DesignWindow &lawn = openDesign("Harbour Lawn");
    // Both designs share one loads window, and the rest of the test relies on that.
    ASSERT_EQ(lawn.LoadsHome, &loads);
    // Reads the boxes as they stand, so the result depends on which design the loads window serves
    // at that moment.
    const auto shown = [&loads] {
        QStringList texts;
        for (const char *box : {"HPLoadInletText(0)", "LOInletTempText(0)", "FLFlowRateText"})
            texts.append(child<QLineEdit>(loads, box).text());
        return texts;
    };
    EXPECT_EQ(shown(), (QStringList{"67.0", "90.0", "3.0"}));
    EXPECT_EQ(lawn.document().flowRate, 3);
    EXPECT_NE(child<QComboBox>(loads, "HPManufacturerCombo").currentText(), maker);
    // Activating the first design must bring back its own conditions and its manufacturer, not
    // those of the design that was opened last.
    korvane.activate(&office);
    EXPECT_EQ(shown(), (QStringList{"75.0", "85.0", "2.5"}));
    EXPECT_EQ(office.document().inletTemp[cooling], 85);
    EXPECT_EQ(child<QComboBox>(loads, "HPManufacturerCombo").currentText(), maker);
}

TEST_F(CurrentResults, KeepThePipeThatWasCalculatedWhateverIsChosenMeanwhile)
{
    DesignWindow &lawn = openDesign("Harbour Lawn");
    const auto pipe = [&lawn] { return child<QLabel>(lawn, "CATotalPipeLengthLabel(1)").text(); };
    click(lawn, "PAConfigurationOption(3)");
    calculate(lawn);
    const QString coils = pipe();
    // Each pair leaves the calculated choice and returns to it, so the second pair starts from the
    // calculated state again. The pipe length must stay the calculated one after each return.
    for (const auto &[straight, coiled] : {std::pair("PALengthModeOption(0)", "PALengthModeOption(1)"),
                                           {"PAConfigurationOption(0)", "PAConfigurationOption(3)"}}) {
        click(lawn, straight);
        EXPECT_TRUE(tinted(lawn)) << straight;
        click(lawn, coiled);
        EXPECT_FALSE(tinted(lawn)) << coiled;
        EXPECT_EQ(pipe(), coils);
    }
}

TEST_F(CurrentResults, KeepTheDesignedLengthThroughASimulation)
{
    DesignWindow &school = openDesign("Harbour School");
    const auto bore = [&school] { return child<QLabel>(school, "CABoreholeLengthLabel(1)").text(); };
    calculate(school);
    const QString designed = bore();
    pickEntry(school, "CATimeModeCbox(1)", "Monthly");
    calculate(school);
    // The simulation in between must not replace the designed length, which is shown again as soon
    // as the mode returns, before any new calculation.
    pickEntry(school, "CATimeModeCbox(1)", "Design Day");
    EXPECT_EQ(bore(), designed);
    calculate(school); // calculates the length again, not the temperatures
    EXPECT_EQ(bore(), designed);
    // This option takes the length over into an input box, which must receive the designed length
    // as well.
    click(school, "PALengthModeOption(0)");
    EXPECT_EQ(child<QLineEdit>(school, "PASeparationText(3)").text(), designed);
}

TEST_F(CurrentResults, AreOutOfDateWhileResidentialRefusesTheirLoads)
{
    DesignWindow &school = openDesign("Harbour School");
    calculate(school);
    choose("mnuResidential");
    EXPECT_TRUE(tinted(school));
    // Going back to Commercial is enough to make the results current, because the inputs are again
    // those of the calculation.
    choose("mnuCommercial");
    EXPECT_FALSE(tinted(school));
    choose("mnuResidential");
    dialogs.message(GetResString(Text::LoadsExceedResidentialLimit), QMessageBox::NoIcon);
    click(school, "CACalculateCommand(1)");
    // The refused calculation leaves no length on display, and the results stay out of date.
    EXPECT_EQ(length(school, heating), "N/A");
    EXPECT_TRUE(tinted(school));
}

TEST_F(CurrentResults, NoticeAGridFileThatWasEditedWhenTheirWindowIsActiveAgain)
{
    DesignWindow &school = openDesign("Harbour School");
    calculate(school);
    QFile grid(folder.path("Grid Files/" + dynamic_cast<frmBHDesign &>(school).document().gridFileName));
    ASSERT_TRUE(grid.open(QFile::Append));
    // Adds one borehole to the 20 in the file. The file is closed afterwards, so that the line is
    // written before the program reads it.
    grid.write("90,90\r\n");
    grid.close();
    // The design looks at its grid file again when it becomes active, so another window has to be
    // active in between.
    korvane.activate(school.LoadsHome);
    korvane.activate(&school);
    EXPECT_TRUE(tinted(school));
    EXPECT_EQ(child<QLabel>(school, "CABoreholeNumberLabel(0)").text(), "21");
    ASSERT_TRUE(grid.remove());
    korvane.activate(school.LoadsHome);
    korvane.activate(&school);
    EXPECT_EQ(child<QLabel>(school, "CABoreholeNumberLabel(0)").text(), "21"); // Calculate reports the missing file
}

TEST_F(CurrentResults, OfACopiedProjectBelongToTheFilesBesideIt)
{
    ASSERT_TRUE(QDir(folder.path("work files")).mkdir("variant"));
    // The files come from several folders but are copied into one, because the test is about files
    // that lie beside the project.
    for (const char *name : {"work files/Harbour School.kvn", "zones/Harbour School.zon",
                             "Grid Files/Harbour School.txt", "Loads Files/Hourly Data Files/Harbour School.csv"}) {
        const QString copy = folder.path("work files/variant/" + QFileInfo(name).fileName());
        ASSERT_TRUE(QFile::copy(folder.path(name), copy));
        QFile file(copy);
        // A copy takes over the permissions of its source, so it is made writable before anything
        // is appended.
        ASSERT_TRUE(file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) && file.open(QFile::Append));
        if (copy.endsWith(".txt"))
            file.write("90,90\r\n");
        else if (!copy.endsWith(".kvn"))
            file.write("\r\n"); // the file differs, but its values are the same
    }
    dialogs.file(folder.path("work files/variant/Harbour School.kvn"));
    const QString used = "This file is used:\n" + folder.path("work files/variant/Harbour School");
    // The messages in the order in which they are expected: the grid file, its 21 boreholes
    // against the 20 of the design, the zones and the hourly loads. The blank line added to the
    // last two changes no value, so no further message is expected.
    for (const QString &text : {used + ".txt", GetResString(Text::GridFileHasOtherBores).arg(21).arg(20), used + ".zon",
                                used + ".csv"}) {
        // The text is captured by value, because the handler runs after the loop has ended.
        dialogs.dialog("QMessageBox", [text](QDialog &box) {
            EXPECT_TRUE(dynamic_cast<QMessageBox &>(box).text().contains(text)) << qPrintable(text);
            box.accept();
        });
    }
    choose("mnuFileOpen");
    const auto &design = dynamic_cast<DesignWindow &>(*korvane.active());
    const LoadsDocument &loads = design.LoadsHome->document();
    EXPECT_EQ(loads.workingZoneDirectory, folder.path("work files/variant"));
    EXPECT_EQ(loads.ZoneList[0].hourlyLoadsFile, folder.path("work files/variant/Harbour School.csv"));
    EXPECT_EQ(child<QLabel>(design, "CABoreholeNumberLabel(0)").text(), "21");
}

TEST_F(CurrentResults, FollowACatalogueThatIsSavedBesideThem)
{
    DesignWindow &design = openDesign("Harbour School"); // uses the heat pump AL300
    calculate(design);
    choose("EditAdd");
    const ChildWindow &editor = *korvane.active();
    pickEntry(editor, "MfgCombo", " Aldermoor");
    pickEntry(editor, "SeriesCombo", " Air 8-25");
    child<QListWidget>(editor, "PumpNamesList").setCurrentRow(5);
    enter(editor, "CoolingFR1CapacityText(1)", "250");
    click(editor, "CalculateCoefficientsCommand(0)");
    // New coefficients in the editor don't touch the design until they are saved to the catalogue.
    EXPECT_TRUE(design.resultsCurrent());
    click(editor, "SaveCommand");
    EXPECT_FALSE(design.resultsCurrent());
    EXPECT_LT(design.LoadsHome->document().ZoneList[0].pump.capacity[cooling], 275);
}

TEST_F(CurrentResults, FollowTheCatalogueWhileTheLoadsWindowServesAnotherDesign)
{
    DesignWindow &school = openDesign("Harbour School");
    calculate(school);
    choose("NewBorehole");
    choose("mnuLink");
    // Makes sure that the loads window now serves the new design, so that the first one can't be
    // updated merely by being on display.
    ASSERT_NE(school.LoadsHome->servedDesign(), &school.document());
    Catalogue catalogue;
    readPumpList(catalogue);
    const SeriesPlace place = *findSeries(catalogue, "Aldermoor", "Air 8-25");
    std::vector<pump> pumps;
    readPumps(catalogue, place, pumps);
    // Changes the file of the series directly instead of through the editor, so the program isn't
    // told. The results stay current until refresh() reads the catalogue, and that must also reach
    // the design that isn't served.
    for (pump &unit : pumps)
        unit.coefficients.watts[0][cooling] += 1;
    writeAllFilesOrNone({encodeSeriesFile(catalogue, place, pumps)});
    const double before = school.document().ZoneList[0].pump.watts[cooling];
    EXPECT_TRUE(school.resultsCurrent());
    school.LoadsHome->refresh();
    EXPECT_GT(school.document().ZoneList[0].pump.watts[cooling], before);
    EXPECT_TRUE(tinted(school));
}

TEST_F(CurrentResults, StayCurrentWhenTheirHeatPumpsAreRenamed)
{
    DesignWindow &basin = openDesign("Harbour Basin"), &office = openDesign("Harbour Office");
    calculate(basin);
    calculate(office);
    const double length = static_cast<const BoreholeDocument &>(office.document()).results.totalLength[heating];
    // Taken before the renaming, so that the graphs are tested with the old names.
    const std::array inGraphs{basin.watchWhetherUnchanged(), office.watchWhetherUnchanged()};
    choose("EditAdd");
    ChildWindow &editor = *korvane.active();
    pickEntry(editor, "MfgCombo", " Aldermoor");
    pickEntry(editor, "SeriesCombo", " Air 2-6");
    const auto names = [](DesignWindow &design) {
        const std::vector<Zone> &zones = design.document().ZoneList;
        return QStringList{zones[0].pump.name, zones[1].pump.name};
    };
    ASSERT_EQ(names(office), (QStringList{"AS024", "AS048"}));
    const auto rename = [&](const QString &former, const QString &now) {
        auto &list = child<QListWidget>(editor, "PumpNamesList");
        list.setCurrentItem(list.findItems(former, Qt::MatchExactly).at(0));
        enter(editor, "PumpModelText", now);
    };
    // Exchanges two names by way of a third: AS024 becomes Small, AS048 becomes AS024, and Small
    // becomes AS048. After the save, a design that looked up its old names would find the wrong
    // pumps.
    rename("AS024", "Small");
    rename("AS048", "AS024");
    rename("Small", "AS048"); // now the two names are exchanged
    click(editor, "SaveCommand");
    EXPECT_EQ(names(office), (QStringList{"AS048", "AS024"}));
    // Even a pump that was saved without a name must be followed to its next one.
    rename("AS048", "");
    click(editor, "SaveCommand");
    rename("", "Small");
    // Renames the manufacturer and the series too, while the last pump name hasn't been saved
    // separately.
    click(editor, "EditSeriesCommand");
    enter(editor, "ManufacturerAddressText(0)", "Oldermoor");
    enter(editor, "SeriesInfoText(0)", "Air Two");
    click(editor, "ProceedCommand");
    for (DesignWindow *design : {&basin, &office}) {
        EXPECT_EQ(names(*design), (QStringList{"Small", "AS024"}));
        korvane.activate(design);
        EXPECT_TRUE(design->resultsCurrent());
        const MiniPump &pump = design->document().ZoneList[0].pump;
        EXPECT_EQ(pump.mfgName + pump.seriesName, "OldermoorAir Two");
        EXPECT_FALSE(pump.curves.isEmpty()); // found under the new name
        EXPECT_EQ(design->document().activeSeries, "OldermoorAir Two");
        // The file still has the old names, so the design counts as changed although its results
        // are current.
        EXPECT_TRUE(design->document().differsFromFile());
    }
    for (const auto &current : inGraphs)
        EXPECT_TRUE(current());
    calculate(office);
    // Calculating with the renamed pumps must give exactly the former length, so the renaming
    // changed no pump data.
    EXPECT_EQ(static_cast<const BoreholeDocument &>(office.document()).results.totalLength[heating], length);
}

TEST_F(CurrentResults, StayCurrentInTheirFileWhenTheCatalogueLacksTheirHeatPump)
{
    const QString gone = GetResString(Text::ModelsMissing) + "\n\nAir 2-6 Gone";
    // The second pass builds on the files of the first. The first saves a pump that the catalogue
    // lacks, so opening the design gives the message. The second types a COP by hand and saves it,
    // after which the message no longer comes.
    for (const bool byHand : {false, true}) {
        DesignWindow &basin = openDesign("Harbour Basin", byHand ? gone : QString());
        LoadsWindow &loads = *basin.LoadsHome;
        if (byHand)
            enter(loads, "LOCOPText(1)", "2.9");
        else
            loads.document().ZoneList[0].pump.name = "Gone";
        // The name was changed directly in the document, so the window has to be brought up to
        // date.
        loads.showAll();
        calculate(basin);
        SaveZoneFile(loads.document(), folder.path("zones/Harbour Office.zon"));
        korvane.activate(&basin);
        choose("mnuFileSave");
        closeWithoutSaving(basin);
        DesignWindow &again = openDesign("Harbour Basin", byHand ? QString() : gone);
        // The lack of the pump in the catalogue is reported, but it must not make the saved
        // results out of date.
        EXPECT_TRUE(again.resultsCurrent()) << byHand;
        closeWithoutSaving(again);
    }
}
