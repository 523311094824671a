/*
 * Builds design and loads documents in memory, has reports made from them and checks single rows
 * or finished pages. A report is a list of blocks whose rows are found by name, and line() turns a
 * row into one text to compare; report::Pages lays the blocks out, for checks of page counts,
 * overlaps and headings. The form, the units, the default pumps and whether results are current
 * come from the arguments and the PrintContext, not from the document. Templates repeat a check
 * for bores, trenches, slabs and ponds.
 */
#include "core/design/borehole/BoreholeRows.h"
#include "core/design/horizontal/HorizontalRows.h"
#include "core/design/surfacewater/SurfaceWaterRows.h"
#include "support/Results.h"
#include "support/Reports.h"
#include "ui/reports/ProjectReports.h"
#include "ui/reports/ZoneReports.h"

#include <gtest/gtest.h>

// Tests for parts of reports that don't appear in the reports on the example designs.

static const PrintContext english{Units::English}, metric{Units::Metric};

// Joins the cells of a row with "|", so an empty cell still shows as two bars in a row. The text
// "none" means that the report has no such row, which is different from a row without values.
static QString line(const report::Report &report, const QString &name)
{
    const report::Row *row = report.row(name);
    return row ? row->texts().join('|') : "none";
}

TEST(ProjectReport, LongTermTemperaturesAreTheGroundsLessThePenalty)
{
    BoreholeDocument design;
    design.groundTemperature = 50;
    // The penalty is signed for each mode: 50 - (-3) = 53 °F for cooling and 50 - 3 = 47 °F, or
    // 8.3 °C, for heating.
    changeResults(design, [](auto &results) { results.temperaturePenalty = {-3, 3}; });
    EXPECT_EQ(line(projectReport(design, ProjectForm::Concise, english), "LongTermCooling"), "Cooling:|53 °F");
    EXPECT_EQ(line(projectReport(design, ProjectForm::Concise, metric), "LongTermHeating"), "Heating:|8.3 °C");
    design.timeModeValue = TimeMode::Monthly;
    // The long-term temperature belongs to the design-day method, so a monthly simulation has none
    // to show.
    EXPECT_EQ(line(projectReport(design, ProjectForm::Concise, metric), "LongTermHeating"), "Heating:|N/A");
}

TEST(ProjectReport, AGridFileReplacesThePatternAndAPileTheBorehole)
{
    BoreholeDocument design;
    design.useExternalGridFile = design.energyPileMode = true;
    design.gridFileName = "court.txt";
    // In metric units 20 in. becomes 508.0 mm and 3 in. becomes 76.2 mm. The rows of the pile take
    // the place of the borehole's diameter, which must be absent.
    design.pileDimension[pileDiameter] = 20; // in.
    design.pileDimension[pileWall] = 3;
    const report::Report concise = projectReport(design, ProjectForm::Concise, metric);
    EXPECT_EQ(line(concise, "Arrangement"), "Vertical Grid Arrangement:|File");
    EXPECT_EQ(line(concise, "PileExternalDiameter"), "External Diameter:|508.0 mm");
    EXPECT_EQ(line(concise, "PileWallThickness"), "Wall Thickness:|76.2 mm");
    EXPECT_NE(line(concise, "PileCementConductivity"), "none");
    EXPECT_EQ(line(concise, "BoreholeDiameter"), "none");
    const report::Report detailed = projectReport(design, ProjectForm::Detailed, metric);
    EXPECT_EQ(line(detailed, "Arrangement"), "Vertical Grid Arrangement:|See Grid File");
    EXPECT_EQ(line(detailed, "ExternalGridFileName"), "File:|court.txt");
    EXPECT_TRUE(line(detailed, "BoresPerCircuit").endsWith("|1")); // a grid file doesn't contain this number
}

TEST(ProjectReport, ListsInputsThatChangeALength)
{
    BoreholeDocument design;
    design.useGFunction = false;
    design.hybridPercent = {30, 10};
    design.peakOnly = {true, false};
    design.tower.coolingTowerHours = 1200;
    // Both forms must show these inputs, or two reports could give different lengths for what look
    // like the same inputs.
    for (const ProjectForm form : {ProjectForm::Concise, ProjectForm::Detailed}) {
        design.timeModeValue = TimeMode::DesignDay;
        const report::Report printed = projectReport(design, form, english);
        // Only the cooling side is marked as being for the peak, as peakOnly is set for each mode
        // separately.
        EXPECT_EQ(line(printed, "LoadBalance"), "Load Balance:|30 % (Peak)|10 %");
        EXPECT_TRUE(line(printed, "CoolingTowerHours").endsWith("|N/A")); // a tower for the peak alone has no hours
        EXPECT_EQ(line(printed, "LineSources"), "without g-function");
        design.timeModeValue = TimeMode::Monthly; // simulations always use the g-function
        EXPECT_EQ(line(projectReport(design, form, english), "LineSources"), "none");
    }
}

TEST(ProjectReport, SaysWhetherAntifreezeIsMeasuredByWeight)
{
    // The document asks for percent by volume. Methanol follows that, sodium chloride is given by
    // weight regardless, and water has no basis to name. section() drops the percentage in front,
    // so the test doesn't depend on its value.
    for (const auto &[type, fluid] : {std::pair(waterFluid, "Water"), {methanol, "Methanol by Volume"},
                                      {sodiumChloride, "Sodium Chloride by Weight"}}) {
        BoreholeDocument design;
        design.fluid.fluidType = type;
        design.fluid.percentByWeight = false;
        EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, english), "FluidType").section("% ", 1), fluid);
    }
}

TEST(ProjectReport, TypedDiametersReplaceAPipeSizeWithOtherDiameters)
{
    BoreholeDocument design;
    const QString size = line(projectReport(design, ProjectForm::Detailed, english), "PipeSize");
    // Rounding to two decimals can shift a value by up to 0.005, so diameters this close still
    // count as those of the chosen size and its name is kept. The next pair, 1.5 and 1.2, is too
    // far off and is printed itself.
    design.pipeDiameter[pipeInside] += 0.005; // a difference from rounding in the box
    EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, english), "PipeSize"), size);
    design.pipeDiameter = {1.5, 1.2};
    EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, english), "PipeSize"),
              "Pipe Type:|1.50 / 1.20 in - SDR11");
}

TEST(ProjectReport, NamesTheHeatPumpsOfTheZonesWhereNoDefaultsAreSeen)
{
    const auto zone = [](const MiniPump &pump) {
        Zone zone;
        zone.pump = pump;
        return zone;
    };
    const MiniPump ofCatalogue{
        .name = "024", .mfgName = "Fjord", .seriesName = "Nordic", .customPump = 0, .elt = {67, 70}};
    const MiniPump entered{.name = "WP 1.02", .capacity = {24, 24}, .watts = {2, 2}},
        unnamed{.name = "(Select)", .capacity = {24, 24}, .watts = {2, 2}};
    BoreholeDocument design;
    // The first and fourth zones have the same pump, which must be listed once. The pump named
    // "(Select)" and the zone without a pump add no name of their own.
    design.ZoneList = {zone(ofCatalogue), zone(entered), zone(unnamed), zone(ofCatalogue), zone({})};
    PrintContext context{.loads = DefaultPumps{"Default maker", "Default series", {80, 60}}};
    // The detailed form shows the default pumps as long as the loads aren't of the average-block
    // kind; the residential form shows those of the zones in both cases.
    EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, context), "Manufacturer"),
              "Manufacturer:|Default maker");
    // Checks that the zones' own pumps are listed. The temperatures are those of the catalogue
    // pump, since the entered ones have none. The context is captured by reference, so the
    // function must be called while the units are still English.
    const auto expectOwn = [&](ProjectForm form) {
        const report::Report printed = projectReport(design, form, context);
        EXPECT_EQ(line(printed, "Manufacturer"), "Manufacturer:|Fjord, Custom Pump");
        EXPECT_EQ(line(printed, "Series"), "Series:|Nordic, WP 1.02");
        EXPECT_EQ(line(printed, "WaterToAir"), "Water to Air:|67.0 °F|70.0 °F");
        EXPECT_EQ(line(printed, "WaterToWater"), "none");
    };
    expectOwn(ProjectForm::Residential);
    context.loads->averageBlock = true;
    context.units = Units::Metric;
    // 67 °F and 70 °F are 19.4 °C and 21.1 °C.
    EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, context), "WaterToAir"),
              "Water to Air:|19.4 °C|21.1 °C");
    // Looks for the wet-bulb heading, which makes sense only for air. It must go once all zones
    // have water-to-water pumps.
    const auto hasAirHead = [&] {
        return report::Pages(projectReport(design, ProjectForm::Concise, context)).texts(0).contains("Cooling (WB)");
    };
    EXPECT_TRUE(hasAirHead());
    for (Zone &each : design.ZoneList)
        each.pump.pumpType = waterToWater;
    EXPECT_FALSE(hasAirHead());
}

TEST(ProjectReport, ResidentialListsInputsThatChangeALengthToo)
{
    BoreholeDocument bores;
    // The soil has exactly the values of its type, so there is nothing to add about it, and the
    // row for the conductivity is left out. The same holds for a load balance and an additional
    // power of zero.
    bores.soilType = heavyDampSoil;
    bores.soilConductivity = soilTypes[heavyDampSoil].soilConductivity;
    bores.soilDiffusivity = soilTypes[heavyDampSoil].soilDiffusivity;
    const auto residential = [](const auto &design) {
        return projectReport(design, ProjectForm::Residential, english);
    };
    for (const char *row : {"ThermalConductivity", "LoadBalance", "AdditionalPower"})
        EXPECT_EQ(line(residential(bores), row), "none");
    bores.useGFunction = false;
    bores.soilType = otherSoil;
    bores.soilConductivity = 1.27;
    bores.boreholeResistance = 0.151;
    bores.hybridPercent = {30, 0};
    bores.extraKW[additionalPower] = 0.14;
    bores.boresPerCircuit = 2;
    bores.uTubeConfiguration = tripleUTube;
    // Hours of a year of 8760: 2190 is 25.00 % and 876 is 10.00 %. Both zones heat for 1200 hours,
    // so 13.70 % appears once.
    bores.ZoneList = {{.hours = {2190, 1200}}, {.hours = {876, 1200}}};
    const report::Report printed = residential(bores);
    // The first pair fixes the type of the list, and the others can then be written with braces
    // alone. A text of "|" merely asks that the row exists, because "none" has no bar.
    for (const auto &[row, text] : {std::pair("ThermalConductivity", "|1.27 "),
                                    {"BoreholeThermalResistance", "|0.151 "},
                                    {"LoadBalance", "|30 %|"},
                                    {"AdditionalPower", "|0.14 kW"},
                                    {"Time", " years"},
                                    {"LineSources", "without g-function"},
                                    {"RadiationLimit", "|30.0 ft"},
                                    {"BoresPerCircuit", "|2"},
                                    {"Configuration", "|Triple"},
                                    {"RadialPlacement", "|"},
                                    {"DesignMethod", "Design Day"},
                                    {"RunningTimeCooling", "|25.00, 10.00 %"},
                                    {"RunningTimeHeating", "|13.70 %"}})
        EXPECT_TRUE(line(printed, row).contains(text)) << qPrintable(line(printed, row));
    // The average-block window also shows hours instead of percent.
    const PrintContext ofAverageBlock{.loads = DefaultPumps{.averageBlock = true}};
    EXPECT_TRUE(line(projectReport(bores, ProjectForm::Residential, ofAverageBlock), "RunningTimeCooling")
                    .endsWith("|2190, 876"));
}

TEST(ProjectReport, TheAreaIsShownForTheSideThatGoverns)
{
    HorizontalDocument design;
    design.fieldArea = {20, 30};
    // The area is 20 x 30 = 600 ft² and stands in the column of the side that determined the
    // length; the other column stays empty.
    for (const auto &[side, area] : {std::pair(cooling, "Total Area:|600.0 ft^2|"), {heating, "Total Area:||600.0 ft^2"}}) {
        changeResults(design, [side](auto &results) { results.heatCoolIndex = side; });
        EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, english), "FieldArea"), area);
    }
    // A slab doesn't have this row.
    EXPECT_EQ(line(projectReport(HorizontalDocument(true), ProjectForm::Detailed, english), "FieldArea"), "none");
    design.fixedLengthMode = true; // the area is then in the first row
    EXPECT_EQ(line(projectReport(design, ProjectForm::Detailed, english), "FieldArea"), "none");
}

// Counts the pages under difficult conditions: a project name of about 140 characters, a long file
// name, long pump names and the note on results that are out of date, which takes up space too.
// The document is passed by value because the names are written into it.
template <class Document> static int concisePages(Document design)
{
    design.projectName = QString("A project with a long name. ").repeated(5);
    design.workingZoneFile = QString("zones of the project ").repeated(4) + ".zon";
    const PrintContext context{.loads = DefaultPumps{"The Northern Heat Pump Company", "Horizontal, two stages"},
                               .resultsCurrent = false};
    return report::Pages(projectReport(design, ProjectForm::Concise, context)).count();
}

// Returns how many lines say that results are out of date. Expects that a table follows directly after each such line.
template <class Document> static int staleNotes(const Document &design, ProjectForm form, bool current)
{
    int notes = 0;
    const std::vector<report::Block> blocks =
        projectReport(design, form, {.units = Units::English, .resultsCurrent = current}).blocks;
    for (size_t i = 0; i < blocks.size(); ++i) {
        const auto *line = std::get_if<report::Paragraph>(&blocks[i]);
        if (!line || line->text != modResource::GetResString(Text::ResultsOutOfDate))
            continue;
        ++notes;
        // at() throws if the note is the last block, so a note without a table fails the test
        // instead of reading past the end.
        EXPECT_TRUE(std::holds_alternative<report::Table>(blocks.at(i + 1))
                    || std::holds_alternative<report::Tables>(blocks.at(i + 1)));
    }
    return notes;
}

TEST(ProjectReport, EveryFormSaysThatItsResultsAreOutOfDate)
{
    // Runs through the forms by number up to Residential. A form placed after that one in the
    // enumeration would not be tested until this limit is changed.
    for (int form = 0; form <= int(ProjectForm::Residential); ++form) {
        for (const bool current : {false, true}) {
            // !current is compared as a number: exactly one note when the results are out of date
            // and none when they are current.
            EXPECT_EQ(staleNotes(BoreholeDocument(), ProjectForm(form), current), !current) << form;
            EXPECT_EQ(staleNotes(HorizontalDocument(), ProjectForm(form), current), !current) << form;
            EXPECT_EQ(staleNotes(SurfaceWaterDocument(), ProjectForm(form), current), !current) << form;
        }
    }
}

TEST(ProjectReport, TheConciseFormIsOnePageWithLongNamesToo)
{
    // Each document has options that add lines to the concise form, such as piles with an hourly
    // simulation or a tower for trenches.
    BoreholeDocument simulatedPiles;
    simulatedPiles.energyPileMode = true;
    simulatedPiles.timeModeValue = TimeMode::Hourly;
    EXPECT_EQ(concisePages(simulatedPiles), 1);
    HorizontalDocument withTower;
    withTower.hybridPercent = {30, 10};
    EXPECT_EQ(concisePages(withTower), 1);
    EXPECT_EQ(concisePages(HorizontalDocument(true)), 1);
    EXPECT_EQ(concisePages(SurfaceWaterDocument()), 1);
}

TEST(ProjectReport, HoursAreHeadedAsHoursAndConverted)
{
    BoreholeDocument design;
    changeResults(design, [](auto &results) {
        results.hourly = true;
        // One step at hour 7. The two powers, 1.5 and 1, are printed as their sum 2.50, and the
        // temperatures from 50 to 95 °F rise by 9 °F, thus from 10 to 35 °C by 5 °C.
        results.timeSteps = {{7, -10.4, {1.5, 1}, 50, 59, 68, 77, 86, 95}};
        results.inletAvgMaxMin[cooling] = {86, 4321};
        // The heating load is zero, so its temperature and hour are shown as dashes and not as
        // figures that mean nothing.
        results.simulatedLoad = {1000, 0};
    });
    const report::Pages pages(projectReport(design, ProjectForm::Temperatures, metric));
    design = {}; // the report must have its own copy of the results
    const QString page = pages.texts(0).join('|');
    EXPECT_TRUE(page.contains("Hourly Inlet Temperature Results|Temp. (°C)|Hours|")) << qPrintable(page);
    EXPECT_TRUE(page.contains("Maximum Average Temperature:|30.0|4321|"));
    EXPECT_TRUE(page.contains("Minimum Average Temperature:|--|--|")); // nothing is heated
    EXPECT_TRUE(page.contains("|7|-10.00|2.50|10.00|15.00|20.00|25.00|30.00|35.00|"));
    EXPECT_FALSE(page.contains("Month"));
}

TEST(ProjectReport, ShowsOnlyTheDistancesThatATrenchHas)
{
    const struct {
        TrenchConfiguration configuration;
        int pipes;
        bool offset;
        QString layout;
        // Six pipes in three columns make "3 x 2" and need both distances; three pipes in one
        // column make "1 x 3" and need the vertical one alone. Coils have a pitch and a diameter
        // instead, and the offset setting doesn't show in their layout.
        QStringList distances;
    } cases[] = {{singleColumn, 1, false, "1 x 1", {}},
                 {singleColumn, 3, false, "1 x 3", {"VerticalSeparation"}},
                 {twoColumns, 2, false, "2 x 1", {"HorizontalSeparation"}},
                 {threeColumns, 6, true, "3 x 2  Offset", {"VerticalSeparation", "HorizontalSeparation"}},
                 {standingCoil, 1, true, "Vertical", {"LoopPitch", "LoopDiameter"}},
                 {lyingCoil, 1, false, "Horizontal", {"LoopPitch", "LoopDiameter"}}};
    for (const auto &trench : cases) {
        HorizontalDocument design;
        design.trenchConfiguration = trench.configuration;
        design.pipesPerTrench = trench.pipes;
        design.offsetPipes = trench.offset;
        const report::Report printed = projectReport(design, ProjectForm::Concise, english);
        EXPECT_EQ(printed.row("PipeLayout")->texts().last(), trench.layout);
        // Checks in both directions: the distances listed must be there and the others must not.
        for (const char *name : {"VerticalSeparation", "HorizontalSeparation", "LoopPitch", "LoopDiameter"})
            EXPECT_EQ(printed.row(name) != nullptr, trench.distances.contains(name)) << qPrintable(trench.layout);
    }
}

// Expects complete pages in each form of the report. A cooling tower and a boiler add a table to the report, and
// different zones make its lines longer.
template <class Document> static void expectWholePages(Document design, const char *kind)
{
    SCOPED_TRACE(kind);
    // Decided at compile time, since a document type without a load balance would not compile with
    // the assignment.
    if constexpr (requires { design.hybridPercent; })
        design.hybridPercent = {30, 10};
    design.ZoneList = {{.hours = {2190, 1200}}, {.hours = {876, 1200}}, {}};
    const PrintContext context{.loads = DefaultPumps{"The Northern Heat Pump Company", "Two stages"}};
    for (int form = 0; form <= int(ProjectForm::Residential); ++form) {
        const report::Pages pages(projectReport(design, ProjectForm(form), context));
        for (int page = 0; page < pages.count(); ++page) {
            // collisions() must come back empty, so no texts on the page run into each other. A
            // page number such as "1 / 2" is required only where there is more than one page.
            EXPECT_EQ(collisions(pages, page), QStringList()) << form;
            const QString number = QString("%1 / %2").arg(page + 1).arg(pages.count());
            EXPECT_TRUE(pages.count() == 1 || pages.texts(page).contains(number)) << form;
        }
    }
}

TEST(ProjectReport, EveryFormOfEveryKindHasWholeAndNumberedPages)
{
    expectWholePages(BoreholeDocument(), "bores");
    BoreholeDocument piles;
    piles.energyPileMode = true;
    expectWholePages(piles, "piles");
    expectWholePages(HorizontalDocument(), "trenches");
    HorizontalDocument coils;
    coils.trenchConfiguration = lyingCoil;
    expectWholePages(coils, "coils");
    expectWholePages(HorizontalDocument(true), "slab");
    SurfaceWaterDocument pond;
    // Two header lines add branches, which the report leaves out otherwise.
    pond.headers[branchHeader].headerLines = 2;
    expectWholePages(pond, "pond");
}

TEST(ProjectReport, NamesTheFileOfTheHourlyLoadsNotOfTheZones)
{
    BoreholeDocument design;
    design.workingZoneFile = "Office.zon";
    design.includesHourlyData = true;
    design.ZoneList = {{.hourlyLoadsFile = "Loads Files/Hourly Data Files/Office.csv"}};
    // The loads come from a linked window here, so the report names the file of hourly loads and
    // not "Office.zon". The folders in front of the name are dropped.
    const PrintContext linked{.loads = DefaultPumps{}};
    EXPECT_EQ(line(projectReport(design, ProjectForm::WithLoads, linked), "HourlyFileName"), "Filename:|Office.csv");
}

TEST(ProjectReport, HasTheWaterAroundBranchesWhereThereAreAny)
{
    SurfaceWaterDocument pond;
    pond.headers[branchHeader].headerWaterTemperature = {71, 36};
    EXPECT_EQ(line(projectReport(pond, ProjectForm::Detailed, english), "BranchWater"), "none");
    // The temperatures for branches are in the document from the start, but the row appears only
    // once there are lines to which they apply.
    pond.headers[branchHeader].headerLines = 2;
    for (const ProjectForm form : {ProjectForm::Concise, ProjectForm::Detailed, ProjectForm::Residential}) {
        const report::Report printed = projectReport(pond, form, english);
        EXPECT_EQ(line(printed, "BranchWater"), "Branches:|71.0 °F|36.0 °F");
        for (const char *row : {"HeaderWater", "DepthOfHeader", "SoilType", "RegionalSwing", "MinimumFlowCooling"})
            EXPECT_NE(line(printed, row), "none") << row;
    }
}

TEST(ProjectReport, EveryFormOfASlabHasTheAirAboveIt)
{
    HorizontalDocument slab(true);
    slab.airSpaceTemperature.fill(50);
    // The mean of twelve months: (11 x 50 + 74) / 12 = 52.0 °F.
    slab.airSpaceTemperature[6] = 74;
    for (const ProjectForm form : {ProjectForm::Concise, ProjectForm::Detailed, ProjectForm::Residential})
        EXPECT_TRUE(line(projectReport(slab, form, english), "MeanAirTemperature").endsWith("|52.0 °F"));
}

// Ties the report to the result list of the window: for each result, a row named like its control
// must exist exactly when the window shows that result. Renaming a control therefore means
// renaming the report's row as well.
template <class Document> static void expectResultsOfWindow(const Document &design)
{
    for (const ProjectForm form : {ProjectForm::Concise, ProjectForm::Detailed}) {
        const report::Report printed = projectReport(design, form, english);
        for (const ResultRow &result : resultRows(design, Units::English)) {
            const QString name = result.control.sliced(2).chopped(5); // without "CA" and "Label"
            EXPECT_EQ(printed.row(name) != nullptr, result.shown) << qPrintable(printed.name + ": " + name);
        }
    }
}

TEST(ProjectReport, HasTheResultsThatTheWindowShows)
{
    BoreholeDocument bores;
    expectResultsOfWindow(bores);
    bores.timeModeValue = TimeMode::Monthly; // adds the energy in a year
    expectResultsOfWindow(bores);
    expectResultsOfWindow(HorizontalDocument());
    expectResultsOfWindow(HorizontalDocument(true));
    expectResultsOfWindow(SurfaceWaterDocument());
}

// Makes identical zones whose figures are wide enough to fill their columns and can be told apart,
// so that a test can find a figure on a page and know which entry it came from.
static LoadsDocument largeZones(int zones)
{
    Zone zone{.gains = {{{12345.6, 10000}, {23456.7, 10001}, {34567.8, 10002}, {45678.9, 10003}}},
              .hours = {1200, 8760}};
    zone.pump = {.name = "A heat pump with a very long name", .mfgName = "Maker", .customPump = 0, .number = 1200,
                 .capacity = {45678.9, 10003}, .watts = {3210.98, 1000}, .efficiency = {4, 3.5},
                 .flowRate = {11419.7, 2500}, .plf = {1, 0.5}, .elt = {80, 70}, .elf = {120000, 120000}};
    LoadsDocument loads;
    loads.ZoneList.assign(zones, zone);
    return loads;
}

TEST(ZoneReport, LargeFiguresStayWholeAndAZoneOnOnePage)
{
    for (const ZoneForm form : {ZoneForm::Concise, ZoneForm::Detailed, ZoneForm::Equipment, ZoneForm::Loads}) {
        const report::Pages pages(zoneReport(largeZones(40), form, false, english));
        qsizetype zones = 0;
        for (int page = 0; page < pages.count(); ++page) {
            EXPECT_EQ(collisions(pages, page), QStringList());
            const QStringList texts = pages.texts(page);
            // The two figures belong to the cooling and the heating row of a zone. Equal counts on
            // a page show that no page break has come between them.
            EXPECT_EQ(texts.count("45678.9"), texts.count("10003.0")) << int(form);
            // count() compares whole texts, so a figure that was cut off or wrapped isn't counted.
            // Each zone gives one match, 40 in all: its power in the equipment form and a cooling
            // gain in the others.
            zones += texts.count(form == ZoneForm::Equipment ? "3210.98" : "23456.7");
        }
        EXPECT_EQ(zones, 40) << int(form);
    }
}

TEST(ZoneReport, TheLongFormHasTheMonthsOfEachZoneThatHasAny)
{
    LoadsDocument loads = largeZones(3);
    for (size_t zone = 0; zone < 3; ++zone)
        loads.ZoneList[zone].name = QString("Zone %1").arg(zone + 1);
    // A single month with a load is enough for a table; zones 1 and 3 have none and must not get
    // an empty one.
    loads.ZoneList[1].totalLoads[6][cooling] = 1200;
    QStringList titles;
    // The temporary report lives until the loop ends, because the loop takes its member directly.
    for (const report::Block &block : zoneReport(loads, ZoneForm::Detailed, false, english).blocks) {
        if (const auto *table = std::get_if<report::Table>(&block); table && !table->title.isEmpty())
            titles.append(table->title);
    }
    EXPECT_EQ(titles, QStringList("Monthly Loads Data  -  Zone 2"));
}

TEST(ZoneReport, ZonesHaveTheNumbersOfTheWindow)
{
    LoadsDocument loads = largeZones(2);
    loads.ZoneList[0].name = "Zone 1";
    loads.ZoneList[1].name = "Zone 3"; // the user has removed Zone 2
    for (const ZoneForm form : {ZoneForm::Concise, ZoneForm::Equipment, ZoneForm::Loads, ZoneForm::Names}) {
        // The row's key counts the position in the list, while its first cell takes the number
        // from the zone's name: the second zone, "Zone 3", has the key Zone2 and shows 3.
        const QString row = form == ZoneForm::Names ? "Zone2" : "Zone2Cooling";
        EXPECT_EQ(line(zoneReport(loads, form, false, english), row).section('|', 0, 0), "3") << int(form);
    }
}

TEST(ZoneReport, FiguresFollowUnitsPumpTypeAndMode)
{
    // The expected numbers are as calculated by the program: they guard against change.
    LoadsDocument loads = largeZones(3);
    loads.ZoneList[1].pump = {
        .name = "Own", .mfgName = "Maker", .customPump = 0, .pumpType = waterToWater, .elf = {10, 10}};
    loads.ZoneList[2].pump = {.name = "(Select)", .capacity = {24, 24}, .watts = {2, 2}, .elt = {67, 70}};
    const report::Report equipment = zoneReport(loads, ZoneForm::Equipment, false, metric);
    // Among the figures, 80 °F becomes 26.7 °C, and an air flow of 120000 cfm becomes 56634 L/s.
    // The word "each" is there because the zone has 1200 pumps.
    EXPECT_EQ(line(equipment, "Zone1Cooling").section('|', 2),
              "1200|Maker|Cooling|13388.5|3210.98|4.0|43228.3|1.00|26.7|56634 L/s each");
    // A water-to-water pump has a water flow on the load side: 10 gpm is 37.9 L/min.
    EXPECT_EQ(line(equipment, "Zone2Heating").section('|', -1), "37.9 L/min");
    // The placeholder "(Select)" is printed as Custom Pump, and a capacity of 24 becomes 7.0 kW.
    // Its 67 °F is left out.
    EXPECT_EQ(line(equipment, "Zone3Cooling"), "||1|Custom Pump|Cooling|7.0|2.00|0.0|0.0|0.00||");

    const report::Report concise = zoneReport(loads, ZoneForm::Concise, false, english);
    EXPECT_EQ(line(concise, "Heads").section('|', 3, 11), "Mode|Hours|Days|8-12|12-4|4-8|8-8|Capacity|Power");
    // English units give the efficiency in Btu/h per watt: 4 x 3.412 = 13.6.
    EXPECT_EQ(line(concise, "Zone1Cooling").section('|', 12, 12), "13.6");

    // Without the zone that heats air, the heading of the last column changes to the unit for
    // water. The zones move up, so the next erase removes the water-to-water pump and leaves the
    // one entered by hand.
    loads.ZoneList.erase(loads.ZoneList.begin());
    EXPECT_EQ(line(zoneReport(loads, ZoneForm::Equipment, false, metric), "Units").section('|', -1), "(L/min)");
    EXPECT_EQ(line(zoneReport(loads, ZoneForm::Detailed, false, metric), "LoadFlows"), "Load Flows (L/min):|37.9|37.9");
    loads.ZoneList.erase(loads.ZoneList.begin());
    const report::Report entered = zoneReport(loads, ZoneForm::Detailed, false, english);
    EXPECT_EQ(line(entered, "Pump"), "Pump Name:|");
    EXPECT_EQ(line(entered, "LoadTemp"), "none"); // this pump was entered by hand and has no load temperature
}
