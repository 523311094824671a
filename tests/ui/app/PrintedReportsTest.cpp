/*
 * Prints designs and zones by way of the program's own dialogs and compares the rows of the
 * previews with what the windows show at the same time. The expected values are tables of row
 * names and text patterns, which are put together for each kind of design and filled in from the
 * controls just before the comparison. So nearly no number is written down here, and the same
 * tables serve for English and Metric units. Further tests cover the loads, an empty design and
 * what the print dialogs remember.
 */
#include "core/design/horizontal/HorizontalDocument.h"
#include "support/OpenProgram.h"
#include "support/PilesAndSlabs.h"
#include "support/Reports.h"
#include "support/Results.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/design/horizontal/frmHZDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QComboBox>
#include <QRadioButton>
#include <QRegularExpression>

namespace {

// A row of a printed report and the values that it must show. A control name in braces stands for the text of the
// control.
struct Twin {
    QString row;
    // One entry for each column after the caption. An empty entry expects an empty column, and the
    // single entry "no such row" expects that the report lacks the row.
    QStringList values;
};

class PrintedReports : public OpenProgram
{
protected:
    // The loads and heat pumps are in the average block window before the design is opened. The
    // new design is then the active window, so "mnuLink" applies to it. The file has several zones
    // but the window takes one, hence the message, which comes after the file dialog.
    DesignWindow &linkToBlockLoads()
    {
        choose("mnuAvgBlock");
        dialogs.file(folder.path("zones/Library Annex.zon"));
        dialogs.message(modResource::GetResString(Text::OnlyFirstZoneTaken).arg("Entrance and Lobby"),
                        QMessageBox::Information);
        click(*korvane.active(), "LOOpenCommand");
        click(*korvane.active(), "LOSelectCommand");
        click(*korvane.active(), "LOSelectPumpCommand");
        auto &design = open<DesignWindow>("NewBorehole");
        choose("mnuLink");
        return design;
    }

    // Deletes the former previews before it prints. The returned pages are those of the new
    // preview, so they must be used before the next call.
    const report::Pages &printed(ProjectForm form)
    {
        qDeleteAll(korvane.findChildren<ReportWindow *>());
        printDesign(korvane, dialogs, int(form));
        return newestPreview(korvane).pages();
    }

    // Unlike the other overload, this one leaves former previews open. A later test counts them.
    const report::Pages &printed(QWidget &loads, ZoneForm form)
    {
        printZones(loads, dialogs, int(form));
        return newestPreview(korvane).pages();
    }

    // Returns the values in a row of the report, without the caption of the row.
    static QStringList values(const report::Pages &pages, const QString &name)
    {
        const report::Row *row = pages.report().row(name);
        // A missing row gives a text that no real row is expected to have. That keeps it apart
        // from a row with empty columns and lets a table ask for the absence of a row.
        return row ? row->texts().mid(1) : QStringList{"no such row"};
    }

    // Replaces one name in braces at a time and searches again until none is left.
    // "{PAPatternRowsText(0)} x {PAPatternRowsText(1)}" becomes "4 x {PAPatternRowsText(1)}" and
    // then "4 x 5", if the boxes show 4 and 5.
    static QString shown(const QList<QWidget *> &windows, QString pattern)
    {
        static const QRegularExpression braces("\\{([^}]*)\\}");
        for (auto match = braces.match(pattern); match.hasMatch(); match = braces.match(pattern)) {
            // This text stays if no window has the control. A misspelt name then shows up in the
            // failed comparison.
            QString text = "no control " + match.captured(1);
            // The search goes on after a hit, so the last window in the list wins if several have
            // a control of that name.
            for (const QWidget *window : windows) {
                // A combo box has no "text" property, so its current entry is asked for. Labels,
                // edit boxes and buttons all answer to the property.
                if (const auto *list = window->findChild<QComboBox *>(match.captured(1)))
                    text = list->currentText();
                else if (const auto *control = window->findChild<QWidget *>(match.captured(1)))
                    text = control->property("text").toString();
            }
            pattern.replace(match.captured(), text);
        }
        return pattern;
    }

    // The controls are read here, after the report was printed. The units and the values in the
    // windows must not change between the two.
    void expectTwins(const report::Pages &pages, const QList<QWidget *> &windows, const std::vector<Twin> &twins)
    {
        for (const Twin &twin : twins) {
            QStringList expected;
            for (const QString &value : twin.values)
                expected.append(shown(windows, value));
            EXPECT_EQ(values(pages, twin.row), expected) << qPrintable(twin.row);
        }
    }
};

}

// For rows with two columns that come from two elements of one control array. pair("Block0",
// "LOGainsText", 0, 4) expects element 0 in the first column and element 4 in the second. Where a
// report has the columns the other way round, the indexes are swapped.
static Twin pair(const QString &row, const QString &control, int first = 0, int second = 1)
{
    return {row, {'{' + elementName(control, first) + '}', '{' + elementName(control, second) + '}'}};
}

// Adds a second name in braces to each value, that of the unit beside the given box. Several boxes
// can share one unit label, so the box of the unit needn't be the box of the value.
static Twin withUnit(Twin twin, const QString &ofBox)
{
    for (QString &value : twin.values)
        value += " {" + ofBox + ".unit}";
    return twin;
}

// For a row with one column, where the unit stands beside the box itself.
static Twin measured(const QString &row, const QString &box)
{
    return withUnit({row, {'{' + box + '}'}}, box);
}

// Adds the nine results that the kinds of design have in common to the names given. The labels
// follow from the names: "PeakLoad" is looked up in elements 0 and 1 of "CAPeakLoadLabel".
static std::vector<Twin> results(const QStringList &names)
{
    std::vector<Twin> twins;
    for (const QString &name : names + QStringList{"TotalLength", "UnitInlet", "UnitOutlet", "TotalCapacity",
                                                   "PeakLoad", "PeakDemand", "PumpCOP", "SystemCOP", "FlowRate"})
        twins.push_back(pair(name, "CA" + name + "Label"));
    return twins;
}

// Lets the tables below be joined like lists. The first one is taken by value, so the original
// table stays as it is.
static std::vector<Twin> operator+(std::vector<Twin> first, const std::vector<Twin> &second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// The inlet temperatures take their unit from the ground temperature. Elements 0 and 1 are for
// water to air, elements 2 and 3 for water to water.
static const std::vector<Twin> ofEveryDesign{
    {"ProjectName", {"{INProjectNameText}"}},
    measured("FlowRatePerTon", "FLFlowRateText"),
    {"FluidType", {"{FLPercentAntifreezeText}% {FLFluidTypeCombo} by Weight"}},
    measured("SpecificHeat", "FLSpecificHeatText"),
    measured("Density", "FLFluidDensityText"),
    measured("GroundTemp", "SOGroundTempText"),
    measured("CirculationPumpPower", "EKWPumpPowerText(0)"),
    measured("AdditionalPower", "EKWPumpPowerText(2)"),
    {"Manufacturer", {"{HPManufacturerCombo}"}},
    {"Series", {"{HPSeriesCombo}"}},
    withUnit(pair("WaterToAir", "HPLoadInletText"), "SOGroundTempText"),
    withUnit(pair("WaterToWater", "HPLoadInletText", 2, 3), "SOGroundTempText")};

// Used for boreholes, piles, trenches and slabs, but not for surface water. The examples are given
// a tower and a boiler before they are printed, so that these rows have values to compare. The fan
// shares the unit of the tower's pump.
static const std::vector<Twin> ofGroundLoops{
    measured("ThermalConductivity", "SOThermalConductivityText"),
    measured("ThermalDiffusivity", "SOThermalDiffusivityText"),
    {"PipeSize", {"{PIPipeDiameterCombo} - {PIPipeResistanceCombo(0)}"}},
    {"FlowType", {"{PIPipeResistanceCombo(1)}"}},
    measured("PipeResistance", "PIPipeResistanceText"),
    pair("LoadBalance", "CAPercentHybridLabel"),
    pair("Capacity", "CACondenserCapacityLabel", 0, 3),
    {"CoolingTowerFlowRate", {"{CACoolingTowerFlowRateLabel(0)}"}},
    {"CoolingRange", {"{CACoolingTowerRangeLabel(0)}"}},
    {"CoolingTowerHours", {"{CACoolingTowerHoursLabel(0)}"}},
    measured("CoolingTowerPump", "EKWPumpPowerText(3)"),
    withUnit({"CoolingTowerFan", {"{EKWPumpPowerText(5)}"}}, "EKWPumpPowerText(3)")};

// The text of an option is its caption, whether or not it is chosen. So the first two rows also
// expect that the example uses these options.
static const std::vector<Twin> ofBoreholes{
    {"Configuration", {"{PIConfigurationOption(0)}"}},
    {"RadialPlacement", {"{PIPlacementOption(1)}"}},
    measured("BoreholeThermalResistance", "PIThermalResistanceText"),
    {"Arrangement", {"{PAPatternRowsText(0)} x {PAPatternRowsText(1)}"}},
    measured("BoreholeSeparation", "PASeparationText(0)"),
    {"BoresPerCircuit", {"{PABoresPerParallelLoopText}"}},
    measured("Time", "SOTimeText(0)")};

// Holes and piles exclude each other in a report. This table expects no row for the pile size, and
// the one for piles expects none for the borehole diameter.
static const std::vector<Twin> ofHoles{
    measured("BoreholeDiameter", "PIBoreholeDiameterText"),
    measured("GroutThermalConductivity", "PIGroutConductivityText(0)"),
    {"PileSize", {"no such row"}}};

static const std::vector<Twin> ofPiles{
    {"PileSize", {"{PIPileCombo}"}},
    measured("PileExternalDiameter", "PIPileDiameterText(0)"),
    measured("PileWallThickness", "PIPileDiameterText(1)"),
    measured("PileGroutConductivity", "PIGroutConductivityText(1)"),
    measured("PileInsulationDepth", "PADepthOfInsulationText"),
    {"BoreholeDiameter", {"no such row"}}};

// Shared by trenches and surface water. The report shows the days in the opposite order to the
// boxes.
static const std::vector<Twin> ofSeasons{
    measured("RegionalSwing", "SOAirTempSwingText"),
    pair("ExtremeDay", "SODayText", 1, 0)};

// The field area stands in the second column and the first stays empty.
static const std::vector<Twin> ofTrenches{
    {"FieldArea", {"", "{PATotalAreaLabel(1)}"}},
    {"NumberOfTrenches", {"{PASeparationText(6)}"}},
    measured("TrenchSeparation", "PASeparationText(0)"),
    measured("TrenchDepth", "PASeparationText(1)"),
    measured("TrenchWidth", "PASeparationText(2)"),
    measured("VerticalSeparation", "PAInTrenchConfigurationText(1)"),
    {"SlabDimensions", {"no such row"}}};

// A slab is printed by the same kind of design as trenches, so the rows that make sense for
// trenches alone must be gone.
static const std::vector<Twin> ofSlabs{
    measured("SlabTotalDepth", "PAEnergySlabDepthText(0)"),
    measured("SlabPipeSpacing", "PAEnergySlabPipeSpacingText(0)"),
    pair("SlabThickness", "PAEnergySlabThicknessText"),
    pair("SlabThermalConductivity", "PAEnergySlabThermalConductivityText"),
    pair("SlabThermalDiffusivity", "PAEnergySlabThermalDiffusivityText"),
    {"TrenchDepth", {"no such row"}},
    {"PipeLengthPerTrench", {"no such row"}}};

// Headers have two columns, but their boxes are numbered differently from row to row: 0 and 2 for
// the length in water, 1 and 3 for the length in soil. The units are taken from element 0 in these
// rows.
static const std::vector<Twin> ofSurfaceWater{
    measured("MinimumFlowHeating", "FLMinFlowText(1)"),
    measured("DepthOfHeader", "SOHeaderDepthText"),
    {"SoilType", {"{SOSoilTypeCombo}"}},
    withUnit(pair("CorrectedTemp", "SOCorrectedTempText", 1, 0), "SOGroundTempText"),
    {"CircuitPipeSize", {"{PILoopPipeSizeCombo}"}},
    measured("CircuitLossCooling", "PILoopHeadLossText(0)"),
    pair("NumberOfHeaders", "PIHeaderNumberText"),
    pair("HeaderPipeSize", "PIHeaderPipeSizeCombo"),
    withUnit(pair("InWater", "PIHeaderLengthText", 0, 2), "PIHeaderLengthText(0)"),
    withUnit(pair("InSoil", "PIHeaderLengthText", 1, 3), "PIHeaderLengthText(0)"),
    withUnit(pair("HeaderLossHeating", "PIHeaderHeadLossText", 1, 3), "PIHeaderHeadLossText(0)"),
    {"SurfaceWaterType", {"{WASurfaceWaterTypeCombo}"}},
    measured("SurfaceArea", "WASurfaceAreaText"),
    withUnit(pair("CircuitWater", "WALoopTempText"), "SOGroundTempText"),
    withUnit(pair("HeaderWater", "WAHeaderTempText"), "SOGroundTempText")};

namespace {

struct Example {
    // The first becomes the name of the test, the second is the design's file without its ending.
    const char *name, *design;
    // Rewrites the file as another kind of design before it is opened. It is null where the file
    // has the right kind already.
    void (*saveAsOtherKind)(const QString &path);
    std::vector<Twin> twins;
};

// Gives the design a cooling tower and a boiler, if designs of its kind can have them.
template <class Document> void giveTowerAndBoiler(DesignWindow &window)
{
    // The cast gives null for another kind of design, and nothing happens then. So the test can
    // call this for both kinds of document, whatever it has opened.
    if (auto *design = dynamic_cast<DocumentWindow<Document> *>(&window)) {
        design->document().tower = {
            .condenserCapacity = 110, .coolingTowerFlowRate = 30, .coolingTowerHours = 1200};
        // The type of the results depends on the document, so the lambda takes them as auto.
        changeResults(design->document(), [](auto &results) { results.boilerCapacity = 40; });
    }
}

class PrintedExamples : public PrintedReports, public testing::WithParamInterface<Example> {};

}

TEST_P(PrintedExamples, ShowWhatTheirWindowShowsAndFitOnePageWhenConcise)
{
    // The file must be converted before it is opened. It belongs to this test's own copy of the
    // data, so other examples that use the same file aren't affected.
    if (GetParam().saveAsOtherKind)
        GetParam().saveAsOtherKind(folder.path("work files/") + GetParam().design + ".kvn");
    DesignWindow &design = openDesign(GetParam().design);
    // Each kind of additional power gets another value, so that the test notices if a report mixes them up. The
    // examples have none.
    design.document().extraKW = {1, 2, 3, 4, 5, 6, 7};
    giveTowerAndBoiler<BoreholeDocument>(design);
    giveTowerAndBoiler<HorizontalDocument>(design);
    // The document was changed directly, past the controls. They must be filled again, or they
    // would show the old values beside a report with the new ones.
    design.fields.show();
    for (const char *units : {"English", "Metric"}) {
        SCOPED_TRACE(units);
        choose(units);
        // The design comes last in the list, so its own controls take precedence over those of the
        // loads window.
        expectTwins(printed(ProjectForm::Detailed), {design.LoadsHome, &design}, ofEveryDesign + GetParam().twins);
        EXPECT_EQ(printed(ProjectForm::Concise).count(), 1);
    }
}

// These tables copy the ones above when the program starts. Within one source file that happens
// from top to bottom, so they have to stay below the tables that they use.
static const std::vector<Twin> bores =
    results({"BoreholeNumber", "BoreholeLength", "SoilTempChange"}) + ofGroundLoops + ofBoreholes;
static const std::vector<Twin> horizontal =
    results({"TrenchNumber", "TrenchLength", "TotalPipeLength"}) + ofGroundLoops;
// Surface water has circuits instead of boreholes or trenches, and ofGroundLoops isn't added.
static const std::vector<Twin> circuits =
    results({"LoopLength", "LoopNumber", "MaxParallelLoopNumber", "ApproachTemp", "TotalLoss", "HeaderLoss", "LoopLoss",
             "PrimaryHeaderFlowRate", "BranchHeaderFlowRate", "CircuitFlowRate"});

// Five examples from three files: piles come from the borehole file and the slab from the trench
// file. The names become part of the test names, where spaces aren't allowed.
INSTANTIATE_TEST_SUITE_P(
    Designs, PrintedExamples,
    testing::Values(Example{"Boreholes", "Harbour Office", nullptr, bores + ofHoles},
                    Example{"Piles", "Harbour Office", saveAsPiles, bores + ofPiles},
                    Example{"Trenches", "Harbour Lawn", nullptr, horizontal + ofSeasons + ofTrenches},
                    Example{"Slab", "Harbour Lawn", saveAsSlab, horizontal + ofSlabs},
                    Example{"SurfaceWater", "Harbour Basin", nullptr, circuits + ofSeasons + ofSurfaceWater}),
    [](const auto &example) { return example.param.name; });

TEST_F(PrintedReports, LoadsAreThoseOfTheAverageBlockWindow)
{
    DesignWindow &design = linkToBlockLoads();
    // The controls count the months from 0, with the sum at 12, and the second side starts at 13.
    // So "Month5" is at 4 and at 4 + 13 = 17, and the second total is at 12 + 13 = 25. Peaks have
    // no sum, so their columns are empty in that row.
    const std::vector<Twin> loads{
        pair("Block0", "LOGainsText", 0, 4),
        pair("Block3", "LOGainsText", 3, 7),
        {"HeatingHours", {"{LOHoursText(1)}"}},
        {"DaysPerWeek", {"{LODaysperWeekText}"}},
        {"Month5", {"{lblTotal(4)}", "{lblPeak(4)}", "{lblTotal(17)}", "{lblPeak(17)}"}},
        {"Total", {"{lblTotal(12)}", "", "{lblTotal(25)}", ""}},
        {"PeakHours", {"", "{txtHoursAtPeak(0)}", "", "{txtHoursAtPeak(1)}"}},
        {"Manufacturer", {"{LOMfgCombo}"}},
        {"Series", {"{LOSeriesCombo}"}}};
    for (const char *units : {"English", "Metric"}) {
        // The design is activated in each round, as its report is printed from the active window
        // and the zones were printed last.
        korvane.activate(&design);
        choose(units);
        expectTwins(printed(ProjectForm::WithLoads), {design.LoadsHome}, loads);
        // The heat pump's own values are expected in the zone report alone, so they are added to
        // the shared table there.
        const std::vector<Twin> pump{pair("UnitInlet", "LOInletTempText"), pair("Capacity", "LOCapacityText"),
                                     pair("COP", "LOCOPText"), pair("FlowRate", "LOFlowRateText")};
        expectTwins(printed(*design.LoadsHome, ZoneForm::Detailed), {design.LoadsHome}, loads + pump);
    }
}

TEST_F(PrintedReports, ANewDesignPrintsHeadsAndNothingOfAnother)
{
    linkToBlockLoads();
    // Fills a report with loads and temperatures first, so that anything left over from it would
    // show up in the report of the empty design.
    printed(ProjectForm::WithLoadsAndTemperatures);
    choose("NewBorehole");
    // Doesn't use printed, which would delete the former preview. The count below is to show that
    // one preview is left without such help.
    printDesign(korvane, dialogs, int(ProjectForm::WithLoadsAndTemperatures));
    ASSERT_EQ(korvane.findChildren<ReportWindow *>().size(), 1);
    // No controls are needed, since the expected texts have no names in braces. Empty rows are
    // still printed, and the temperatures show dashes.
    expectTwins(newestPreview(korvane).pages(), {},
                {{"Manufacturer", {"Manufacturer"}}, {"WaterToAir", {"", ""}}, {"Month1", {"", "", "", ""}},
                 {"Block0", {"", ""}}, {"MaxAT", {"--", "--"}}});
    EXPECT_EQ(printed(ProjectForm::TemperaturesOnly).count(), 1);
}

TEST_F(PrintedReports, TheDialogRemembersItsFormWhereThatIsOffered)
{
    // Opens the print dialog, writes down one letter for each form that isn't hidden, and closes
    // it without printing. The lambda for the dialog runs while the command is carried out, so the
    // state is complete when it is returned.
    const auto offered = [this] { // "o" can be chosen, "x" is chosen, "-" is disabled
        QString state;
        dialogs.dialog("frmPROptions", [&](QDialog &forms) {
            for (const QRadioButton *form : forms.findChildren<QRadioButton *>())
                state += form->isHidden() ? "" : !form->isEnabled() ? "-" : form->isChecked() ? "x" : "o";
            forms.close();
        });
        choose("mnuFilePrint");
        return state;
    };
    EXPECT_FALSE(korvane.command("mnuFilePrint")->isEnabled());
    choose("NewBorehole");
    EXPECT_EQ(offered(), "xooooo");
    // Printing is what makes the dialog remember a form. This is the fifth of the six, so the "x"
    // moves to the fifth place.
    printed(ProjectForm::Temperatures);
    EXPECT_EQ(offered(), "ooooxo");
    // These designs have just the first two forms enabled. The remembered fifth is out of reach,
    // so the first is chosen instead.
    for (const char *file : {"Harbour Office", "Harbour Lawn", "Harbour Basin"}) {
        openDesign(file);
        EXPECT_EQ(offered(), "xo----") << file;
    }
    // A residential design is offered a single form, and the others are hidden rather than
    // disabled.
    choose("mnuResidential");
    EXPECT_EQ(offered(), "x");
    EXPECT_EQ(printed(ProjectForm::Concise).report().name, "rptSWResidential");
}

TEST_F(PrintedReports, TheZoneDialogsCloseBoxRepeatsTheLastReportUnlessCancelCameSince)
{
    ChildWindow &zones = open("mnuZoneManage");
    EXPECT_FALSE(child(zones, "LOPrintCommand").isEnabled());
    dialogs.file(folder.path("zones/Library Annex.zon"));
    click(zones, "LOOpenCommand");
    // Returns how many name reports are open after the dialog was answered. Former previews stay
    // open, so the number grows by one if the answer has printed something.
    const auto previewsAfter = [&](const std::function<void(QDialog &)> &answer) {
        dialogs.dialog("frmZNOptions", answer);
        click(zones, "LOPrintCommand");
        return korvane.findChildren<ReportWindow *>("rptZoneNM").size();
    };
    printed(zones, ZoneForm::Names);
    // The close box prints the names once more, which makes two previews. Cancel prints nothing
    // and also clears what the close box would repeat, so the number stays at two from then on.
    EXPECT_EQ(previewsAfter(&QDialog::close), 2);
    EXPECT_EQ(previewsAfter([](QDialog &forms) { click(forms, "cmdCancel"); }), 2);
    EXPECT_EQ(previewsAfter(&QDialog::close), 2);
}
