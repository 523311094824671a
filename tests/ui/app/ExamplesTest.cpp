/*
 * Opens the example designs, calculates them, changes an input and compares the results, and also
 * checks the heat pump catalogue, the import of loads and a cancelled export. The helpers work on
 * whichever design window is active, so a test that goes to another window has to activate the
 * design again before it calculates. Results are compared as the texts on the labels or, where a
 * tolerance is needed, as numbers from the document.
 */
#include "core/base/LineFile.h"
#include "core/heatpumps/CatalogueDocument.h"
#include "core/loads/LoadsImport.h"
#include "support/OpenProgram.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QLabel>

// Works with the example designs of the program as an engineer does.
class Examples : public OpenProgram
{
protected:
    DesignWindow &design() { return dynamic_cast<DesignWindow &>(*korvane.active()); }
    frmBHDesign &boreholes() { return dynamic_cast<frmBHDesign &>(design()); }

    // Joins the names and texts of the labels whose names begin with CA. Comparing two such
    // strings compares the numbers as the window shows them, in the order of its child widgets.
    QString results()
    {
        QString texts;
        for (const QLabel *label : design().findChildren<QLabel *>())
            if (label->objectName().startsWith("CA"))
                texts += label->objectName() + ' ' + label->text() + '\n';
        return texts;
    }
    QString calculate()
    {
        runCalculation(design());
        EXPECT_TRUE(design().resultsCurrent());
        return results();
    }
    // Must be called with the school design active, because that one is opened again by name.
    // Changed loads are saved to a file of their own. On a second call this file may exist
    // already, which takes one more Yes.
    void saveAndReopenSchool()
    {
        if (design().LoadsHome->document().modified) {
            dialogs.anyMessage(QMessageBox::Yes);
            dialogs.file(folder.path("zones/Copy.zon"));
            if (QFile::exists(folder.path("zones/Copy.zon")))
                dialogs.anyMessage(QMessageBox::Yes);
        }
        choose("mnuFileSave");
        dialogs.anyMessage(QMessageBox::No);
        design().parentWidget()->close();
        openDesign("Harbour School");
    }
};

TEST_F(Examples, HaveTheResultsThatCalculateGives)
{
    for (const char *name : {"Harbour Basin", "Harbour Lawn", "Harbour Office", "Harbour School"}) {
        SCOPED_TRACE(testing::Message() << name << ": If the new results are right, see \"A changed formula\" in "
                                                   "docs/architecture.md.");
        openDesign(name);
        EXPECT_TRUE(design().resultsCurrent());
        // Read before the calculation, so these are the results that came with the file.
        const QString saved = results();
        EXPECT_EQ(calculate(), saved);
    }
}

// All heat pumps share the same flow of water. With one more heat pump, each gets a flow that differs a little from its
// rated flow. So the lengths change slightly.
TEST_F(Examples, AStandbyHeatPumpHardlyChangesTheLengths)
{
    for (const char *name : {"Harbour Office", "Harbour School"}) { // first with several zones, then an average block
        openDesign(name);
        calculate();
        frmBHDesign &field = boreholes();
        // A copy, because the next calculation overwrites the results in the document.
        const auto before = field.document().results;
        LoadsWindow &loads = *field.LoadsHome;
        // A reference into the zone list. The check of the COP below relies on its following the
        // new choice, so the list must not be rebuilt in between.
        const MiniPump &pump = loads.document().ZoneList.at(0).pump;
        click(loads, "LOSelectCommand");
        enter(loads, "LONumberOfUnitsText(1)", QString::number(pump.number + 1));
        click(loads, "LOSelectPumpCommand");
        korvane.activate(&field);
        calculate();
        const auto &after = field.document().results;
        for (const int side : {cooling, heating}) {
            EXPECT_GT(after.totalCapacity[side], before.totalCapacity[side]) << name;
            EXPECT_NEAR(after.totalLength[side], before.totalLength[side], 0.02 * before.totalLength[side]) << name;
            // With a single zone, the COP of the design is that of its one heat pump model. With
            // several zones it would be a mix.
            if (loads.document().zoneNumber() == 1) {
                EXPECT_NEAR(after.pumpCOP[side], pump.efficiency[side], 1e-9);
            }
        }
    }
}

TEST_F(Examples, TheSchoolsMonthsAreTheSumsOfItsHours)
{
    const ImportedLoads months = readLoadsFile(folder.path("Loads Files/Harbour School Monthly.csv"));
    openDesign("Harbour School");
    const Zone &zone = design().document().ZoneList.at(0);
    EXPECT_EQ(zone.hourlyLoads.size(), 8760u);
    // Months count from 0. January to March have 31 + 28 + 31 = 90 days, so April runs from hour
    // 2160 to hour 2879, which is 720 hours.
    constexpr int april = 3, firstHour = 90 * 24, lastHour = 120 * 24 - 1;
    for (const int side : {cooling, heating}) {
        double sum = 0;
        for (int hour = firstHour; hour <= lastHour; ++hour)
            sum += zone.hourlyLoads[hour][side];
        EXPECT_NEAR(months.totalLoads[april][side], sum, 2);
        EXPECT_NEAR(months.peakLoads[april][side], zone.peakLoads[april][side], 1e-6);
    }
}

TEST_F(Examples, AFieldMuchTooShortHasNoTemperatures)
{
    openDesign("Harbour Office");
    click(design(), "PAFixedLengthModeCheck");
    enter(design(), "PASeparationText(3)", "20");
    dialogs.anyMessage(QMessageBox::Ok); // one message for cooling and heating
    // calculate() can't be used here, because it expects current results afterwards.
    runCalculation(design());
    for (const char *name : {"CAUnitInletLabel(0)", "CAUnitInletLabel(1)", "CAUnitOutletLabel(0)"})
        EXPECT_EQ(child<QLabel>(design(), name).text(), "N/A") << name;
    EXPECT_EQ(child<QLineEdit>(design(), "FLInletTempText(0)").text(), "");
    EXPECT_FALSE(design().resultsCurrent());

    click(design(), "PAFixedLengthModeCheck");
    EXPECT_TRUE(child(design(), "FLInletTempText(0)").isEnabled());
    calculate();
}

TEST_F(Examples, TheChoiceOfTheGFunctionIsSaved)
{
    openDesign("Harbour School");
    const QString withGFunction = results();
    click(design(), "CAGFunctionCheck"); // unticks the g-function, the default for designs with a grid file
    const QString saved = calculate();
    EXPECT_NE(saved, withGFunction);
    saveAndReopenSchool();
    // Calculated anew, so the equal results show that the unticked box came back from the file.
    EXPECT_EQ(calculate(), saved);
}

TEST_F(Examples, ASimulationOpensWithoutResultsAndGivesTheSameOnesAgain)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        // The hourly round goes on with the design that the monthly round saved and reopened.
        if (mode == TimeMode::Monthly)
            openDesign("Harbour School");
        boreholes().setDesignMode(mode);
        enter(design(), "PASeparationText(3)", "280");
        const QString saved = calculate();
        const Sides<double> sized = boreholes().document().results.totalLength;
        saveAndReopenSchool();
        EXPECT_FALSE(design().resultsCurrent());
        EXPECT_EQ(boreholes().document().results.totalLength, sized); // the length for the design day
        EXPECT_EQ(design().document().inletTemp, (Sides<double>{90, 40}));
        EXPECT_EQ(child<QLabel>(design(), "CAUnitInletLabel(1)").text(), "N/A"); // simulation results aren't saved
        EXPECT_EQ(calculate(), saved);
    }
    choose("NewBorehole");
    EXPECT_FALSE(design().document().fixedLengthMode); // the user hasn't chosen a fixed length
}

TEST_F(Examples, ResidentialModeTakesTheFluidFromTheTableAndKeepsTheMap)
{
    openDesign("Harbour Office");
    // This reference reaches past the boxes of the window into the document. The value 0.5 makes
    // the results outdated, and they are current again once residential mode has put the listed
    // value back.
    FluidInputs &fluid = design().document().fluid;
    const double listed = fluid.specificHeat;
    fluid.automaticEntry = false;
    fluid.specificHeat = 0.5;
    EXPECT_FALSE(design().resultsCurrent());
    choose("mnuResidential");
    EXPECT_NEAR(fluid.specificHeat, listed, 1e-9);
    EXPECT_TRUE(design().resultsCurrent()); // the fluid is the same as in the calculation
    // isHidden() is about the widget itself, while isVisible() would also be false on a page that
    // isn't shown. So the loop asks each parent up to the scroll area.
    for (QWidget *part = &child(design(), "GMapButton"); !part->inherits("QScrollArea"); part = part->parentWidget())
        EXPECT_FALSE(part->isHidden()) << qPrintable(part->objectName());
}

TEST_F(Examples, APumpSavedWithoutItsFitStaysMarkedAndIsNamedOnceInADesign)
{
    CatalogueDocument editor;
    readCatalogue(editor);
    // The order matters: the series opened last stays in the editor and is the one changed below.
    for (const SeriesPlace place : {SeriesPlace{1, 0}, {0, 0}, {0, 1}}) {
        openSeries(editor, place);
        EXPECT_EQ(pumpsNeedingFit(editor), QStringList());
    }
    // One power value is raised by 1 percent without a new fit, so the first of the pump's four
    // marks must be set after saving and reopening.
    editor.pumps.back().ewt[4].flowRate[0].mode[cooling].watts *= 1.01;
    saveSeries(editor);
    openSeries(editor, {0, 1});
    EXPECT_EQ(editor.pumps.back().stale, (std::array{true, false, false, false}));

    openDesign("Harbour School");
    dialogs.message(notFittedMessage({"Air 8-25 AL300"}), QMessageBox::Warning);
    // One message is queued for two calculations, so the second must not repeat it.
    calculate();
    calculate();
}

TEST_F(Examples, AnImportSaysWhatItAssumed)
{
    choose("mnuAvgBlock");
    korvane.active()->setUnits(Units::Metric);
    click(*korvane.active(), "LONewCommand");
    dialogs.file(folder.path("Loads Files/Harbour School Monthly.csv"));
    click(*korvane.active(), "LOImportCommand");
    // Twelve months without headings. The window is metric, yet the loads are taken as English,
    // and the message has to say so along with the columns.
    writeFile(folder.path("bare.csv"), QByteArray("3000,50,2000,40\n").repeated(12));
    dialogs.file(folder.path("bare.csv"));
    dialogs.message(modResource::GetResString(Text::LoadsTakenFrom)
                            .arg("Line 1, column 1: Total Cooling Loads\nLine 1, column 2: Peak Cooling Loads\n"
                                 "Line 1, column 3: Total Heating Loads\nLine 1, column 4: Peak Heating Loads") +
                        "\n\n" + modResource::GetResString(Text::LoadsTakenAsEnglish),
                    QMessageBox::Warning);
    click(*korvane.active(), "LOImportCommand");
    writeFile(folder.path("named.csv"),
              "A (kWh),B (kW),C (kWh),D (kW)\n" + QByteArray("3000,50,2000,40\n").repeated(12));
    // Here the headings give units but not cooling or heating, so the message tells the sides
    // alone.
    dialogs.file(folder.path("named.csv"));
    dialogs.message(modResource::GetResString(Text::LoadsTakenFrom)
                        .arg("Cooling: A (kWh)\nCooling: B (kW)\nHeating: C (kWh)\nHeating: D (kW)"),
                    QMessageBox::Warning);
    click(*korvane.active(), "LOImportCommand");
}

TEST_F(Examples, ACancelledGridExportEndsSilently)
{
    openDesign("Harbour School");
    // Nothing else is queued, so cancelling must not bring up a message.
    dialogs.dialog("frmExportGrid", [](QDialog &chooser) { chooser.reject(); });
    choose("mnuExportACGFeet");
}
