#include "OpenProgram.h"

#include "core/base/LineFile.h"
#include "core/heatpumps/CatalogueDocument.h"
#include "core/loads/LoadsImport.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QLabel>

// What an engineer does with the designs that come with the program.
class Examples : public OpenProgram
{
protected:
    DesignWindow &design() { return dynamic_cast<DesignWindow &>(*korvane.active()); }
    frmBHDesign &boreholes() { return dynamic_cast<frmBHDesign &>(design()); }

    void open(const QString &name)
    {
        dialogs.file(folder.path("work files/" + name + ".kvn"));
        choose("mnuFileOpen");
    }
    void answer(QMessageBox::StandardButton button)
    {
        dialogs.dialog("QMessageBox",
                       [button](QDialog &box) { dynamic_cast<QMessageBox &>(box).button(button)->click(); });
    }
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
        click(design(), "CACalculateCommand(1)");
        EXPECT_TRUE(waitFor([&] { return child(design(), "CACalculateCommand(1)").isEnabled(); }));
        EXPECT_TRUE(design().resultsCurrent());
        return results();
    }
    void saveAndReopenSchool()
    {
        if (design().LoadsHome->document().modified) {
            answer(QMessageBox::Yes);
            dialogs.file(folder.path("zones/Copy.zon"));
            if (QFile::exists(folder.path("zones/Copy.zon")))
                answer(QMessageBox::Yes);
        }
        choose("mnuFileSave");
        answer(QMessageBox::No);
        design().parentWidget()->close();
        open("Harbour School");
    }
};

TEST_F(Examples, HoldWhatCalculateGives)
{
    for (const char *name : {"Harbour Basin", "Harbour Lawn", "Harbour Office", "Harbour School"}) {
        open(name);
        EXPECT_TRUE(design().resultsCurrent()) << name;
        const QString saved = results();
        EXPECT_EQ(calculate(), saved) << name;
    }
}

// What is left comes from the water, which all units share: each works a little off its rating flow.
TEST_F(Examples, AStandbyHeatPumpHardlyChangesTheLengths)
{
    for (const char *name : {"Harbour Office", "Harbour School"}) { // several zones; an average block
        open(name);
        calculate();
        frmBHDesign &field = boreholes();
        const auto before = field.document().results;
        LoadsWindow &loads = *field.LoadsHome;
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
            if (loads.document().zoneNumber() == 1) {
                EXPECT_NEAR(after.pumpCOP[side], pump.efficiency[side], 1e-9);
            }
        }
    }
}

TEST_F(Examples, TheSchoolsMonthsAreTheSumsOfItsHours)
{
    const ImportedLoads months = readLoadsFile(folder.path("Loads Files/Harbour School Monthly.csv"));
    open("Harbour School");
    const Zone &zone = design().document().ZoneList.at(0);
    EXPECT_EQ(zone.hourlyLoads.size(), 8760u);
    for (const int side : {cooling, heating}) {
        EXPECT_NEAR(months.totalLoads[3][side], zone.totalLoads[3][side], 2);
        EXPECT_NEAR(months.peakLoads[3][side], zone.peakLoads[3][side], 1e-6);
    }
}

TEST_F(Examples, AFieldMuchTooShortHasNoTemperatures)
{
    open("Harbour Office");
    click(design(), "PAFixedLengthModeCheck");
    enter(design(), "PASeparationText(3)", "20");
    answer(QMessageBox::Ok); // once for both sides
    click(design(), "CACalculateCommand(1)");
    ASSERT_TRUE(waitFor([&] { return child(design(), "CACalculateCommand(1)").isEnabled(); }));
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
    open("Harbour School");
    const QString withGFunction = results();
    click(design(), "CAGFunctionCheck"); // against what its grid file suggests
    const QString saved = calculate();
    EXPECT_NE(saved, withGFunction);
    saveAndReopenSchool();
    EXPECT_EQ(calculate(), saved);
}

TEST_F(Examples, ASimulationOpensWithoutResultsAndComesOutAgain)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        if (mode == TimeMode::Monthly)
            open("Harbour School");
        boreholes().setDesignMode(mode);
        enter(design(), "PASeparationText(3)", "280");
        const QString saved = calculate();
        const Sides<double> sized = boreholes().document().results.totalLength;
        saveAndReopenSchool();
        EXPECT_FALSE(design().resultsCurrent());
        EXPECT_EQ(boreholes().document().results.totalLength, sized); // for the design day
        EXPECT_EQ(design().document().inletTemp, (Sides<double>{90, 40}));
        EXPECT_EQ(child<QLabel>(design(), "CAUnitInletLabel(1)").text(), "N/A"); // not a temperature to be believed
        EXPECT_EQ(calculate(), saved);
    }
    choose("NewBorehole");
    EXPECT_FALSE(design().document().fixedLengthMode); // the user never chose it
}

TEST_F(Examples, ResidentialModeTakesTheFluidFromTheTableAndKeepsTheMap)
{
    open("Harbour Office");
    FluidInputs &fluid = design().document().fluid;
    const double listed = fluid.specificHeat;
    fluid.automaticEntry = false;
    fluid.specificHeat = 0.5;
    EXPECT_FALSE(design().resultsCurrent());
    choose("mnuResidential");
    EXPECT_NEAR(fluid.specificHeat, listed, 1e-9);
    EXPECT_TRUE(design().resultsCurrent()); // as it was calculated
    for (QWidget *part = &child(design(), "GMapButton"); !part->inherits("QScrollArea"); part = part->parentWidget())
        EXPECT_FALSE(part->isHidden()) << qPrintable(part->objectName());
}

TEST_F(Examples, APumpSavedWithoutItsFitStaysMarkedAndIsNamedOnceInADesign)
{
    CatalogueDocument editor;
    readCatalogue(editor);
    for (const SeriesPlace place : {SeriesPlace{1, 0}, {0, 0}, {0, 1}}) {
        openSeries(editor, place);
        EXPECT_EQ(unfittedPumps(editor), QStringList());
    }
    editor.pumps.back().ewt[4].flowRate[0].mode[cooling].watts *= 1.01;
    saveSeries(editor);
    openSeries(editor, {0, 1});
    EXPECT_EQ(editor.pumps.back().stale, (std::array{true, false, false, false}));

    open("Harbour School");
    dialogs.message(notFittedMessage({"Air 8-25 AL300"}), QMessageBox::Warning);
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
    dialogs.file(folder.path("named.csv"));
    dialogs.message(modResource::GetResString(Text::LoadsTakenFrom)
                        .arg("Cooling: A (kWh)\nCooling: B (kW)\nHeating: C (kWh)\nHeating: D (kW)"),
                    QMessageBox::Warning);
    click(*korvane.active(), "LOImportCommand");
}

TEST_F(Examples, ACancelledGridExportEndsSilently)
{
    open("Harbour School");
    dialogs.dialog("frmExportGrid", [](QDialog &chooser) { chooser.reject(); });
    choose("mnuExportACGFeet");
}
