#include "core/calc/GroundResponse.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/SlinkyCurves.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

// An office of one zone whose heat pump does not depend on the fluid's temperature.
struct TrenchOffice : PumpRating, RunControl {
    std::vector<Zone> zones{1};

    TrenchOffice()
    {
        zones[0].gains = {{{20, 12}, {34, 8}, {30, 6}, {8, 14}}};
        zones[0].days = 7;
        zones[0].hours = {1200, 1500};
        zones[0].pump.capacity = {36, 30};
        zones[0].pump.watts = {2.8, 2.4};
    }
    std::vector<Zone> zonesAt(const Sides<double> &) override { return zones; }
    bool proceed(double) override { return true; }

    HorizontalDocument design(bool slab, const std::function<void(HorizontalDocument &)> &change) const
    {
        HorizontalDocument document(slab);
        document.ZoneList = zones;
        document.numberOfYears = 10;
        document.numberOfTrenches = 3;
        document.trenchDimension = {12, 6, 8};
        change(document);
        return document;
    }
};

}

static void straight(HorizontalDocument &document)
{
    document.pipesPerTrench = 4;
}

static void slab(HorizontalDocument &document)
{
    document.slabPipeLines = 20;
    document.slabPipeSpacing = 6;
}

TEST(HorizontalRun, sizesEachArrangement)
{
    const struct {
        const char *name;
        bool slab;
        std::function<void(HorizontalDocument &)> change;
        HybridShare share;
        Sides<double> requiredLength, totalPipeLength, temperaturePenalty;
    } rows[] = {
        {"four pipes, one above the other", false, straight, {},
         {3161.017772, 1161.435765}, {3161.017772, 1161.435765}, {-0.399075, -1.08512}},
        {"two by three, offset", false,
         [](auto &d) {
             d.trenchConfiguration = twoColumns;
             d.pipesPerTrench = 6;
             d.numberOfTrenches = 5;
             d.trenchDimension[0] = 10;
             d.offsetPipes = true;
         },
         {}, {3977.121377, 1383.850088}, {3977.121377, 1383.850088}, {-0.597907, -1.717973}},
        {"coils lying", false,
         [](auto &d) { d.trenchConfiguration = lyingCoil; d.numberOfTrenches = 4; d.trenchDimension[0] = 15; },
         {}, {397.220952, 148.641142}, {5254.688218, 1946.157184}, {-0.57314, -1.772255}},
        {"coils standing", false,
         [](auto &d) {
             d.trenchConfiguration = standingCoil;
             d.numberOfTrenches = 4;
             d.trenchDimension[0] = 15;
             d.slinkyDimension[0] = 24;
         },
         {}, {573.82107, 190.258178}, {3839.285449, 1264.662122}, {-0.57314, -1.772255}},
        {"energy slab", true, slab, {}, {1448.015864, 358.290167}, {1448.015864, 358.290167}, {-1.210255, -4.886963}},
        {"a tower takes 30 %", false, straight, {{30, 0}, {false, true}},
         {2196.847810, 1244.519722}, {2196.847810, 1244.519722}, {-0.329622, -0.581714}},
    };
    TrenchOffice office;
    for (const auto &row : rows) {
        const HorizontalDocument document = office.design(row.slab, row.change);
        const HorizontalRun run = calculateHorizontal(document, row.share, office);
        EXPECT_TRUE(run.completed) << row.name;
        EXPECT_TRUE(run.notices.empty()) << row.name;
        EXPECT_EQ(run.results.heatCoolIndex, 0) << row.name;
        for (int side : {0, 1}) {
            EXPECT_NEAR(run.results.requiredLength[side], row.requiredLength[side], 1e-4 * row.requiredLength[side])
                << row.name << side;
            EXPECT_NEAR(run.results.totalPipeLength[side], row.totalPipeLength[side], 1e-4 * row.totalPipeLength[side])
                << row.name << side;
            EXPECT_NEAR(run.results.temperaturePenalty[side], row.temperaturePenalty[side], 1e-4) << row.name << side;
        }
    }
}

TEST(HorizontalRun, letsABoilerTakeTheWholeShareOrThePeakAlone)
{
    TrenchOffice office;
    const HorizontalDocument document = office.design(false, straight);
    const HorizontalRun alone = calculateHorizontal(document, {}, office);
    for (const auto &[peakOnly, loadFactor] : {std::pair(false, 272 / 24.0 / 14), {true, 272 / 24.0 / 12.6}}) {
        const HorizontalRun run = calculateHorizontal(document, {{0, 10}, {false, peakOnly}}, office);
        EXPECT_NEAR(run.results.boilerCapacity, 1.4, 1e-9);
        EXPECT_NEAR(run.results.loadFactor[heating], loadFactor, 1e-9);
        EXPECT_EQ(run.outletTemp, alone.outletTemp); // the heat pumps still carry the whole load
    }
    const HorizontalRun half = calculateHorizontal(document, {{0, 50}, {false, true}}, office);
    EXPECT_EQ(half.results.loadFactor[heating], 1);
}

TEST(HorizontalRun, findsTheTemperaturesOfAGivenField)
{
    TrenchOffice office;
    HorizontalDocument trenches = office.design(false, straight), slabs = office.design(true, slab);
    trenches.fixedLengthMode = slabs.fixedLengthMode = true;
    trenches.fieldArea = {36, 250};
    slabs.fieldArea = {120, 200};
    const struct {
        HorizontalDocument &document;
        Sides<double> inletTemp, outletTemp;
        double totalPipeLength;
    } rows[] = {{trenches, {91.100605, 48.107279}, {101.212044, 42.297614}, 3000},
                {slabs, {69.336927, 62.065619}, {79.448365, 56.255955}, 4000}};
    for (const auto &row : rows) {
        takeRun(row.document, calculateHorizontal(row.document, {}, office));
        for (int side : {0, 1}) {
            EXPECT_NEAR(row.document.inletTemp[side], row.inletTemp[side], 1e-3);
            EXPECT_NEAR(row.document.outletTemp[side], row.outletTemp[side], 1e-3);
            EXPECT_EQ(row.document.results.totalPipeLength[side], row.totalPipeLength);
        }
    }

    const DesignDayCurve curve = designDayCurve(trenches, office, office);
    ASSERT_EQ(curve.timeSteps.size(), 120u);
    EXPECT_GT(curve.timeSteps[112].EWTIn, curve.timeSteps[4].EWTIn); // cooling prevails, the ground warms
    EXPECT_NEAR(curve.timeSteps.back().EWTIn,
                (91.100605 + 48.107279) / 2 - (91.100605 - 48.107279) / 2 * std::sin(M_PI / 3), 0.01);

    trenches.fieldArea[1] = 20; // far too short
    const HorizontalRun overloaded = calculateHorizontal(trenches, {}, office);
    EXPECT_EQ(overloaded.notices.size(), 2u);
    EXPECT_EQ(overloaded.results.failed, (Sides<bool>{true, true}));

    trenches.fieldArea[1] = 250;
    office.zones[0].gains = {{{20, 0}, {34, 0}, {30, 0}, {8, 0}}}; // the heating side has no flow
    trenches.ZoneList = office.zones;
    const HorizontalRun coolingOnly = calculateHorizontal(trenches, {}, office);
    EXPECT_GT(coolingOnly.inletTemp[0], 80);
    EXPECT_EQ(coolingOnly.inletTemp[1], 0);
}

TEST(HorizontalRun, takesOverOnlyWhatCompleted)
{
    TrenchOffice office;
    HorizontalDocument document = office.design(false, straight);
    takeRun(document, calculateHorizontal(document, {}, office));
    EXPECT_NEAR(document.fieldArea[1], 3161.017772 / 12, 0.01); // length of one trench

    const HorizontalResults sized = document.results;
    document.ZoneList.clear();
    HorizontalRun refused = calculateHorizontal(document, {}, office);
    EXPECT_EQ(refused.notices, (std::vector<Notice>{{Text::NotLinkedOrNoLoads, {}, Notice::Information}}));
    takeRun(document, std::move(refused));
    EXPECT_EQ(document.results.requiredLength, sized.requiredLength);

    document = office.design(false, straight);
    for (auto &gains : document.ZoneList[0].gains)
        gains[1] *= 16; // 224 kBtu/h
    const HorizontalRun beyond = calculateHorizontal(document, {}, office, true);
    EXPECT_EQ(beyond.notices,
              (std::vector<Notice>{{Text::LoadsNearResidentialLimit, {}}, {Text::LoadsExceedResidentialLimit, {}}}));
    EXPECT_EQ(beyond.results.failed, (Sides<bool>{true, true}));
}

// The same sums pair by pair.
static modCalculations::Pulses plainResistance(const HorizontalDocument &d, const Sides<int> &peakBlock, double years)
{
    struct Pipe {
        double x, y;
    };
    std::vector<Pipe> pipes, images;
    const int columns = d.energySlabMode ? d.slabPipeLines : d.pipesPerLayer();
    const double across = d.energySlabMode ? d.slabPipeSpacing : d.pipeSeparation[1] / 12,
                 depth = d.energySlabMode ? d.slabDepth : d.trenchDimension[1];
    for (int column = 0; column < columns; ++column) {
        for (int layer = 0; layer < (d.energySlabMode ? 1 : d.pipesPerTrench / columns); ++layer) {
            const double x = column * across + (d.offsetPipes && layer % 2 == 1 ? across / (columns == 1 ? 1 : 2) : 0);
            pipes.push_back({x, layer * d.pipeSeparation[0] / 12});
            images.push_back({x, 2 * depth - layer * d.pipeSeparation[0] / 12});
        }
    }
    const modCalculations::Pulses times = modCalculations::CalculateTimePulses(peakBlock, years);
    const auto g = [&](size_t pulse, double distance) {
        return modCalculations::GFactor(modCalculations::FourierNumber(d.soilDiffusivity, times[pulse], 2 * distance));
    };
    const double conductivity =
        d.energySlabMode ? 0.7 * d.slabLayerConductivity[0] + 0.3 * d.soilConductivity : d.soilConductivity;
    modCalculations::Pulses sum{};
    for (size_t pulse = 0; pulse < 3; ++pulse) {
        for (size_t i = 0; i < pipes.size(); ++i) {
            for (size_t j = 0; j < pipes.size(); ++j) {
                const double apart =
                    i == j ? d.pipeDiameter[0] / 24 : std::hypot(pipes[i].x - pipes[j].x, pipes[i].y - pipes[j].y);
                const double image = std::hypot(pipes[i].x - images[j].x, pipes[i].y - images[j].y);
                sum[pulse] += (g(pulse, apart) - g(pulse, image)) / (conductivity * double(pipes.size()));
            }
        }
    }
    return {sum[0] - sum[1], sum[1] - sum[2], sum[2]};
}

TEST(GroundModel, addsUpEachPipeWithEachOther)
{
    const TrenchOffice office;
    std::vector<HorizontalDocument> designs{office.design(true, slab)};
    for (const TrenchConfiguration configuration : {singleColumn, twoColumns, threeColumns}) {
        for (bool offset : {false, true}) {
            designs.push_back(office.design(false, [&](HorizontalDocument &document) {
                document.trenchConfiguration = configuration;
                document.pipesPerTrench = 12;
                document.pipeSeparation = {5, 9};
                document.offsetPipes = offset;
            }));
        }
    }
    designs.push_back(designs.back());
    designs.back().pipeSeparation = {0, 0}; // all pipes at one place
    for (const HorizontalDocument &document : designs) {
        const modCalculations::Pulses plain = plainResistance(document, {1, 3}, 10),
                                      sum = groundResistance(document, {1, 3}, 10);
        for (size_t pulse = 0; pulse < 3; ++pulse)
            EXPECT_NEAR(sum[pulse], plain[pulse], 1e-9)
                << document.trenchConfiguration << document.offsetPipes << pulse;
    }
}

TEST(GroundModel, knowsTheGroundAroundTrenchAndSlab)
{
    const HorizontalDocument trench;
    EXPECT_NEAR(designGroundTemp(trench)[0], 71.606, 5e-4);
    EXPECT_NEAR(designGroundTemp(trench)[1], 53.376, 5e-4);

    HorizontalDocument slab(true);
    EXPECT_NEAR(slab.slabThermalResistance, 0.40810, 5e-6);
    EXPECT_NEAR(slabGround(slab).slabSoilDiffusivity, 0.526667, 1e-6);
    EXPECT_NEAR(slabGround(slab).slabSoilConductivity, 0.941667, 1e-6);
    EXPECT_DOUBLE_EQ(surfaceWave(slab).airTemperatureSwing, 2);
    EXPECT_NEAR(surfaceWave(slab).extremeTemperatureDay[0], 228.075, 1e-9);
    EXPECT_NEAR(surfaceWave(slab).extremeTemperatureDay[1], 45.615, 1e-9);
    EXPECT_NEAR(designGroundTemp(slab)[0], 62.668, 5e-4);
    EXPECT_NEAR(designGroundTemp(slab)[1], 61.331, 5e-4);

    slab.airSpaceTemperature.fill(68);
    EXPECT_DOUBLE_EQ(surfaceWave(slab).slabTemperatureOffset, 5); // a sixth of the way is insulated
    for (const double ground : designGroundTemp(slab))
        EXPECT_NEAR(ground, 64.32, 0.01); // a warm room warms it all year
    slab.slabLayerThickness[1] = 20; // being typed: the pipes follow when the box is left
    EXPECT_NEAR(slabGround(slab).slabSoilDiffusivity, (2 * 0.6 + 20 * 0.1) / 22, 1e-9);
    EXPECT_GT(designGroundTemp(slab)[0], 62);
    slab.slabLayerThickness[0] = 0.1; // thinner than the pipe
    EXPECT_EQ(calculateEnergySlabThermalResistance(slab), 0);
}

TEST(SlinkyCurves, meetBetweenTheirNodes)
{
    const double rows[][3] = {{10, 20, 61.175585}, {4, 30, 61.175585}, {56, 100, 128.9965474}, {90, 120, 128.9965474},
                              {24, 60, 93.2279287}, {18, 50, 82.3923428}};
    for (const auto &[pitch, partLoad, factor] : rows)
        EXPECT_NEAR(slinkyFactor(pitch, partLoad), factor, 1e-6) << pitch << ' ' << partLoad;
}
