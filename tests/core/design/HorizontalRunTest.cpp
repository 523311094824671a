/*
 * Checks the sizing of horizontal ground loops, the temperatures of given fields and the ground
 * model below both. Most tests let TrenchOffice build a document, pass it to calculateHorizontal
 * and compare the run with a slower reference calculated here: line sources, point sources,
 * separate pairs of pipes or finite differences. A run changes its document only through
 * storeRunAndUpdateInputs, so tests that continue with a sized field must store the run first.
 * Other tests compare with stored numbers. Index 0 of a pair of sides is cooling and index 1 is
 * heating.
 */
#include "core/calc/GroundResponse.h"
#include "core/design/LengthMode.h"
#include "core/design/horizontal/GroundModel.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/SlinkyCurves.h"

#include <functional>
#include <gtest/gtest.h>
#include <numbers>

namespace {

// An office of one zone whose heat pump does not depend on the fluid's temperature.
struct TrenchOffice : PumpRating, RunControl {
    std::vector<Zone> zones{1};

    TrenchOffice()
    {
        // Cooling and heating gains of four blocks of the day. The peaks are 34 and 14, in
        // different blocks, and cooling outweighs heating, so the ground warms over the years.
        zones[0].gains = {{{20, 12}, {34, 8}, {30, 6}, {8, 14}}};
        zones[0].days = 7;
        zones[0].hours = {1200, 1500};
        // At the peaks the pump draws 34 / 36 · 2.8 = 2.64 kW for cooling and 14 / 30 · 2.4 = 1.12
        // kW for heating.
        zones[0].pump.capacity = {36, 30};
        zones[0].pump.watts = {2.8, 2.4};
    }
    // Ignores the temperatures, so a new rating cannot shift the loads during a calculation. The
    // reference is to a member, so the office must outlive its use.
    const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return zones; }
    bool proceed(double) override { return true; }

    // Applies the change last, so that it can override the values set here. The document gets the
    // zones as they are at this moment: later changes to the office's zones must be assigned to
    // ZoneList again.
    HorizontalDocument design(bool slab, const std::function<void(HorizontalDocument &)> &change) const
    {
        HorizontalDocument document(slab);
        document.ZoneList = zones;
        document.numberOfYears = 10;
        document.numberOfTrenches = 3;
        // Separation and depth come first, in feet. Three trenches 12 ft apart take a field 36 ft
        // wide.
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

// First sizes a field for typed temperatures. The temperatures of a given field with this length must then be the same.
TEST(HorizontalRun, aSizedFieldReachesTheTypedTemperatures)
{
    const struct {
        const char *name;
        bool slab;
        std::function<void(HorizontalDocument &)> change;
        // Percentages for cooling and heating, then for each side whether the other equipment
        // takes the peak alone.
        HybridShare share;
    } rows[] = {
        {"four pipes, one above the other", false, straight, {}},
        {"two by three, offset", false,
         [](auto &d) {
             d.trenchConfiguration = twoColumns;
             d.pipesPerTrench = 6;
             d.numberOfTrenches = 5;
             d.trenchDimension[0] = 10;
             d.offsetPipes = true;
         }, {}},
        {"coils lying", false,
         [](auto &d) { d.trenchConfiguration = lyingCoil; d.numberOfTrenches = 4; d.trenchDimension[0] = 15; }, {}},
        {"coils standing", false,
         [](auto &d) {
             d.trenchConfiguration = standingCoil;
             d.numberOfTrenches = 4;
             d.trenchDimension[0] = 15;
             d.slinkyDimension[0] = 24;
         }, {}},
        {"energy slab", true, slab, {}},
        {"energy slab below foam board", true, [](auto &d) { slab(d); d.slabLayerConductivity[slabInsulation] = 0.02; },
         {}},
        {"a tower takes 30 %", false, straight, {{30, 0}, {false, true}}},
        {"heating governs", false, [](auto &d) { d.inletTemp = {110, 36}; straight(d); }, {}},
    };
    TrenchOffice office;
    for (const auto &row : rows) {
        HorizontalDocument document = office.design(row.slab, row.change);
        // Kept from before the first run is stored, so the comparison at the end is with the input
        // as typed.
        const Sides<double> typed = document.inletTemp;
        storeRunAndUpdateInputs(document, calculateHorizontal(document, row.share, office));
        // The side that sets the length. The other one has length to spare, so its temperature
        // need not come back to the typed one.
        const int side = document.results.heatCoolIndex;
        EXPECT_TRUE(document.results.noSideFailed()) << row.name;
        EXPECT_GT(document.results.requiredLength[1 - side], 0) << row.name;
        // The stored run has put the calculated length into the document's field. With the length
        // now given, the second run solves for the temperature instead.
        switchFixedLength(document, true);
        const HorizontalRun given = calculateHorizontal(document, row.share, office);
        EXPECT_NEAR(given.temperatures.inletTemp[side], typed[side], 0.15) << row.name;
    }
}

// Returns the length that is needed in ground with these thermal resistances, in ft. Resistances are in h·ft·°F/Btu,
// and fluidResistance is that between the fluid and the ground.
static double neededLength(int side, const HorizontalDocument &d, const HorizontalRun &run,
                           const modCalculations::Pulses &resistance, double fluidResistance)
{
    // Each value is the resistance of a pulse that began years, a month or a few hours ago and
    // still lasts. Differences such as month - peak therefore give the part from before the
    // shorter pulse began.
    const auto [years, month, peak] = resistance; // for pulses that all last until the end
    // Heat taken from the ground counts as positive. In cooling, heat and temperature difference
    // are both negative, so the length comes out positive.
    const double sign = side == cooling ? -1 : 1;
    // The compressor's power adds to the heat given off in cooling and saves ground heat in
    // heating: -(34 + 3.412 · 2.64) = -43.0 and 14 - 3.412 · 1.12 = 10.2 kBtu/h.
    const double load = sign * run.results.peakLoad[side] - 3.412 * run.results.peakDemand[side];
    // The yearly surplus burdens just the side it works against. For the other side max() makes it
    // 0, so a warmer ground does not shorten the heating length.
    const double burden = std::max(sign * run.results.annualGroundLoad, 0.0) * sign * (years - month);
    // The fluid's resistance meets the full peak load. In the ground, the month before the peak
    // counts with the mean load, which is the peak times the load factor.
    const double heat = load * (fluidResistance + run.results.loadFactor[side] * (month - peak) + peak) + burden;
    const double fluid = (run.temperatures.inletTemp[side] + run.temperatures.outletTemp[side]) / 2;
    return 1000 * heat / (designGroundTemp(d)[side] - fluid);
}

// Returns the length of pipe in ft, calculated with each pipe of each trench as a line source. Each line source has an
// image above the surface.
static double exactLength(int side, const HorizontalDocument &d, const HorizontalRun &run)
{
    std::vector<std::array<double, 2>> pipes;
    for (int trench = 0; trench < d.numberOfTrenches; ++trench) {
        // The lowest pipe lies at the trench's depth and the further layers above it. Separations
        // are in inches, depths in feet.
        for (int layer = 0; layer < d.pipesPerTrench; ++layer)
            pipes.push_back({trench * d.trenchDimension[trenchSeparation],
                             d.trenchDimension[trenchDepth] - layer * d.pipeSeparation[betweenLayers] / 12});
    }
    modCalculations::Pulses resistance = modCalculations::CalculateTimePulses(run.results.peakBlock, d.numberOfYears);
    // The array first holds times in days. Each is replaced by the resistance for that time, so it
    // must be read before it is overwritten.
    for (double &pulse : resistance) {
        const auto source = [reach = 4 * d.soilDiffusivity * pulse](double distance) {
            // std::expint(-x) is -E1(x), so this is the line source solution E1(r² / 4at) / 4π,
            // still without the soil's conductivity.
            return -std::expint(-distance * distance / reach) / (4 * M_PI);
        };
        double sum = 0;
        for (const auto &[x, z] : pipes) {
            for (const auto &[x2, z2] : pipes) {
                // A distance of 0 means the pipe itself, which is then felt at its outer radius:
                // inches / 24 gives that radius in feet. The image at z + z2 is subtracted to keep
                // the surface at a constant temperature.
                const double apart = std::hypot(x - x2, z - z2);
                sum +=
                    source(apart == 0 ? d.pipeDiameter[pipeOutside] / 24 : apart) - source(std::hypot(x - x2, z + z2));
            }
        }
        // The mean over the pipes, as they share the fluid. It applies per foot of pipe, so
        // neededLength returns pipe and not trench.
        pulse = sum / double(pipes.size()) / d.soilConductivity;
    }
    return neededLength(side, d, run, resistance, d.pipeResistance);
}

TEST(HorizontalRun, trenchesFeelEachOtherAsLineSourcesDo)
{
    TrenchOffice office;
    for (const int trenches : {1, 4, 12}) {
        for (const double separation : {3.0, 8.0, 20.0}) {
            for (const int pipes : {1, 4}) {
                const HorizontalDocument document = office.design(false, [&](HorizontalDocument &d) {
                    d.numberOfTrenches = trenches;
                    d.trenchDimension[trenchSeparation] = separation;
                    d.pipesPerTrench = pipes;
                });
                const HorizontalRun run = calculateHorizontal(document, {}, office);
                // The ratio may lie between 0.90 and 1.12. With a single trench the separation
                // plays no part in the reference.
                for (const int side : {cooling, heating})
                    EXPECT_NEAR(run.results.requiredLength[side] / exactLength(side, document, run), 1.01, 0.11)
                        << trenches << ' ' << separation << ' ' << pipes << ' ' << side;
            }
        }
    }
}

// Returns the length of a trench with a lying coil in ft, calculated with point sources along the pipe. Each point
// source has an image above the surface. Each pitch of the coil has one ring, and a straight pipe on each side.
static double exactTrench(int side, const HorizontalDocument &d, const HorizontalRun &run)
{
    struct Piece {
        double along, aside, length;
    };
    constexpr int pieces = 24;
    const double pitch = d.slinkyDimension[loopPitch] / 12, radius = d.slinkyDimension[loopDiameter] / 24;
    // One pitch of the coil, cut into short pieces. The rest of the trench is the same loop,
    // shifted by whole pitches.
    std::vector<Piece> loop;
    for (int i = 0; i < pieces; ++i) {
        const double angle = 2 * M_PI * (i + 0.5) / pieces;
        loop.push_back({radius * std::cos(angle), radius * std::sin(angle), 2 * M_PI * radius / pieces});
        // Even i go to one side pipe and odd i to the other, 12 pieces each. For i = 5, i / 2 is
        // 2, so the piece is centred at 2.5 / 12 of the pitch.
        loop.push_back({pitch * (i / 2 + 0.5) / (pieces / 2), i % 2 ? radius : -radius, pitch / (pieces / 2)});
    }
    const double pipe = 2 * M_PI * radius + 2 * pitch, pipeRadius = d.pipeDiameter[pipeOutside] / 24;
    modCalculations::Pulses resistance = modCalculations::CalculateTimePulses(run.results.peakBlock, d.numberOfYears);
    for (double &pulse : resistance) {
        const double reach = 2 * std::sqrt(d.soilDiffusivity * pulse);
        const auto source = [reach](double distance) { return std::erfc(distance / reach) / distance; };
        // Number of neighbouring pitches in both directions. It covers more than two reaches,
        // where erfc(2) has already fallen to about 0.005.
        const int felt = int(2 * reach / pitch) + 3;
        double sum = 0;
        for (const Piece &here : loop) {
            for (int apart = -felt; apart <= felt; ++apart) {
                for (const Piece &there : loop) {
                    const double x = std::hypot(here.along - there.along - apart * pitch, here.aside - there.aside);
                    // A piece cannot be a point source for itself, as the distance would be 0. Its
                    // own share is the integral of 1 / distance along its length, seen from the
                    // pipe's surface. For other pieces the pipe's radius keeps the distance above
                    // 0 where ring and straight pipe cross.
                    const double near = apart == 0 && &here == &there
                                            ? 2 * std::asinh(there.length / 2 / pipeRadius)
                                            : there.length * source(std::hypot(x, pipeRadius));
                    // The coil lies flat, so the images of its pieces are twice the depth above
                    // it.
                    const double image = source(std::hypot(x, 2 * d.trenchDimension[trenchDepth]));
                    sum += here.length * (near - there.length * image);
                }
            }
        }
        // Converts to a foot of trench: one division by pipe takes the mean along the pipe, and
        // pitch / pipe is the heat of a foot of pipe for one unit of heat per foot of trench. The
        // fluid's resistance is scaled alike below.
        pulse = sum * pitch / (pipe * pipe) / (4 * M_PI * d.soilConductivity);
    }
    return neededLength(side, d, run, resistance, d.pipeResistance * pitch / pipe);
}

TEST(HorizontalRun, coilsAreAsLongAsPointSourcesNeed)
{
    TrenchOffice office;
    for (const double pitch : {10.0, 18.0, 27.0, 56.0}) {
        const HorizontalDocument document = office.design(false, [&](HorizontalDocument &d) {
            d.trenchConfiguration = lyingCoil;
            // exactTrench knows no neighbouring trenches, so the field must have just one.
            d.numberOfTrenches = 1;
            d.numberOfYears = 2;
            d.slinkyDimension[loopPitch] = pitch;
        });
        const HorizontalRun run = calculateHorizontal(document, {}, office);
        for (const int side : {cooling, heating})
            EXPECT_NEAR(run.results.requiredLength[side] / exactTrench(side, document, run), 1, 0.13)
                << pitch << ' ' << side;
    }
}

TEST(HorizontalRun, appliesATypedPipeResistanceToCoilsToo)
{
    TrenchOffice office;
    const auto length = [&office](double pipeResistance) {
        return calculateHorizontal(office.design(false, [=](HorizontalDocument &d) {
            d.trenchConfiguration = lyingCoil;
            d.pipeResistance = pipeResistance;
        }), {}, office).results.requiredLength[cooling];
    };
    // Asks for a clear effect of over 10 %, since a tiny difference could also come from rounding.
    EXPECT_GT(length(0.8), 1.1 * length(0.153));
}

TEST(HorizontalRun, letsABoilerTakeTheWholeShareOrThePeakAlone)
{
    TrenchOffice office;
    const HorizontalDocument document = office.design(false, straight);
    const HorizontalRun alone = calculateHorizontal(document, {}, office);
    // A day's heating is 12 · 4 + 8 · 4 + 6 · 4 + 14 · 12 = 272 kBtu, a mean of 11.33 kBtu/h. If
    // the boiler takes 10 % of the whole load, mean and peak shrink alike and the factor stays
    // 11.33 / 14 = 0.81. If it takes the peak alone, the mean stays and the factor rises to 11.33
    // / 12.6 = 0.90.
    for (const auto &[peakOnly, loadFactor] : {std::pair(false, 272 / 24.0 / 14), {true, 272 / 24.0 / 12.6}}) {
        const HorizontalRun run = calculateHorizontal(document, {{0, 10}, {false, peakOnly}}, office);
        EXPECT_NEAR(run.results.boilerCapacity, 1.4, 1e-9);
        EXPECT_NEAR(run.results.loadFactor[heating], loadFactor, 1e-9);
        // the heat pumps still carry the whole load
        EXPECT_EQ(run.temperatures.outletTemp, alone.temperatures.outletTemp);
    }
    const HorizontalRun half = calculateHorizontal(document, {{0, 50}, {false, true}}, office);
    // Half the peak is 7, below the mean of 11.33. The quotient of 1.62 is limited to 1.
    EXPECT_EQ(half.results.loadFactor[heating], 1);
}

TEST(HorizontalRun, findsTheTemperaturesOfAFixedField)
{
    TrenchOffice office;
    HorizontalDocument trenches = office.design(false, straight), slabs = office.design(true, slab);
    trenches.fixedLengthMode = slabs.fixedLengthMode = true;
    trenches.fieldArea = {36, 250};
    slabs.fieldArea = {120, 200};
    for (HorizontalDocument *document : {&trenches, &slabs}) {
        storeRunAndUpdateInputs(*document, calculateHorizontal(*document, {}, office));
        // Slab: 20 lines of 200 ft. Trenches: 3 · 4 pipes of 250 ft. The given field applies to
        // both sides, whatever each would need.
        const double pipe = document == &slabs ? 4000 : 3000;
        EXPECT_EQ(document->results.totalPipeLength, (Sides<double>{pipe, pipe}));
        // The differences follow from load, power and flow.
        // Cooling: 34 kBtu/h, 2.64 kW and 8.5 gpm. Heating: 14 kBtu/h, 1.12 kW and 3.5 gpm.
        const LoopTemperatures loop = document->temperaturesInUse();
        EXPECT_NEAR(loop.outletTemp[cooling] - loop.inletTemp[cooling], 10.111, 1e-3);
        EXPECT_NEAR(loop.inletTemp[heating] - loop.outletTemp[heating], 5.810, 1e-3);
    }

    // Uses the trenches' stored run, so it has to come after the loop above. Ten years give 120
    // monthly steps, and the assertion guards the indexes below.
    const InletTempsOverYears curve = inletTempsOverYears(trenches, office, office);
    ASSERT_EQ(curve.timeSteps.size(), 120u);
    // 112 = 9 · 12 + 4: the same month in the tenth and in the first year.
    EXPECT_GT(curve.timeSteps[112].EWTIn, curve.timeSteps[4].EWTIn); // there is more cooling, so the ground gets warmer
    const auto [warm, cold] = trenches.ratingTemps();
    // The last month lies on a sine between both rating temperatures, close to the cold end: with
    // 90 and 40 °F it would be 65 - 25 · 0.866 = 43.3 °F.
    EXPECT_NEAR(curve.timeSteps.back().EWTIn, (warm + cold) / 2 - (warm - cold) / 2 * std::sin(M_PI / 3), 0.1);

    slabs.slabPipeSpacing = 0.6; // groundResistance includes all its pipes
    EXPECT_EQ(calculateHorizontal(slabs, {}, office).results.temperaturePenalty, (Sides<double>{}));

    trenches.fieldArea[1] = 20; // far too short
    const HorizontalRun overloaded = calculateHorizontal(trenches, {}, office);
    ASSERT_EQ(overloaded.notices.size(), 1u); // one notice for both sides
    EXPECT_EQ(overloaded.notices[0].uiString, Text::FixedAreaFailed);
    EXPECT_EQ(overloaded.results.failed, (Sides<bool>{true, true}));

    trenches.fieldArea[1] = 250;
    office.zones[0].gains = {{{20, 0}, {34, 0}, {30, 0}, {8, 0}}}; // without a heating load
    // The document has its own zones, so the change to the office must be assigned.
    trenches.ZoneList = office.zones;
    const HorizontalRun coolingOnly = calculateHorizontal(trenches, {}, office);
    EXPECT_GT(coolingOnly.temperatures.inletTemp[cooling], 80);
    // A side without load has no temperature to solve for. It keeps the typed one and does not
    // count as failed.
    EXPECT_EQ(coolingOnly.temperatures.inletTemp[heating], trenches.inletTemp[heating]);
    EXPECT_TRUE(coolingOnly.results.noSideFailed());

    trenches.numberOfTrenches = 0; // as if the field were too narrow for a trench
    // Without trenches there is no pipe for the cooling load. Heating still has no load, so it
    // does not fail.
    EXPECT_EQ(calculateHorizontal(trenches, {}, office).results.failed, (Sides<bool>{true, false}));
}

TEST(HorizontalRun, aBuildingThatOnlyCoolsWarmsItsGroundInTheCurveToo)
{
    TrenchOffice office;
    // Must come before design(), which hands the zones to the document.
    for (auto &gains : office.zones[0].gains)
        gains[heating] = 0;
    HorizontalDocument document = office.design(false, [](HorizontalDocument &d) {
        d.numberOfTrenches = 10;
        d.trenchDimension[trenchSeparation] = 4;
        d.fieldArea = {40, 100};
        d.fixedLengthMode = true;
    });
    storeRunAndUpdateInputs(document, calculateHorizontal(document, {}, office));
    // The penalty is negative where the ground helps, as warmed ground does in heating.
    const double warmer = -document.results.temperaturePenalty[heating];
    EXPECT_GT(warmer, 3);
    // No heat is drawn in winter, so the cold end of the curve is the ground's own temperature
    // plus its warming over the years, not a rating temperature.
    const double summer = document.ratingTemps()[cooling], winter = designGroundTemp(document)[heating] + warmer;
    EXPECT_NEAR(inletTempsOverYears(document, office, office).timeSteps.back().EWTIn,
                (summer + winter - (summer - winter) * std::sin(M_PI / 3)) / 2, 0.1);
}

TEST(HorizontalRun, takesOverOnlyWhatCompleted)
{
    TrenchOffice office;
    HorizontalDocument document = office.design(false, straight);
    storeRunAndUpdateInputs(document, calculateHorizontal(document, {}, office));
    // 3 trenches with 4 pipes each share the total pipe length.
    EXPECT_NEAR(document.fieldArea[1], document.results.requiredLength[cooling] / 12, 0.01); // length of one trench

    const HorizontalResults sized = document.results;
    document.ZoneList.clear();
    HorizontalRun refused = calculateHorizontal(document, {}, office);
    EXPECT_EQ(refused.notices, (std::vector<Notice>{{Text::NotLinkedOrNoLoads, {}, Notice::Information}}));
    // Moved from only after its notices have been compared. Storing a refused run must leave the
    // earlier results in place.
    storeRunAndUpdateInputs(document, std::move(refused));
    EXPECT_EQ(document.results.requiredLength, sized.requiredLength);

    document = office.design(false, straight);
    for (auto &gains : document.ZoneList[0].gains)
        gains[1] *= 16; // 224 kBtu/h
    document.residential = true;
    const HorizontalRun beyond = calculateHorizontal(document, {}, office);
    EXPECT_EQ(beyond.notices,
              (std::vector<Notice>{{Text::LoadsExceedResidentialLimit, {}}}));
    EXPECT_EQ(beyond.results.failed, (Sides<bool>{true, true}));
}

// Returns the same resistances as groundResistance, but adds up each pair of pipes separately.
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
            // Odd layers shift by half the distance between columns, or by the whole distance if
            // there is one column. A slab has a single layer and is not shifted.
            const double x = column * across + (d.offsetPipes && layer % 2 == 1 ? across / (columns == 1 ? 1 : 2) : 0);
            pipes.push_back({x, layer * d.pipeSeparation[0] / 12});
            // Heights count from the lowest pipe, so the surface is at depth and a pipe at height
            // y has its image at 2 · depth - y.
            images.push_back({x, 2 * depth - layer * d.pipeSeparation[0] / 12});
        }
    }
    const modCalculations::Pulses times = modCalculations::CalculateTimePulses(peakBlock, years);
    const auto g = [&](size_t pulse, double distance) {
        // The Fourier number takes a diameter, hence twice the distance. For a pipe itself, 2 ·
        // diameter / 24 is its diameter in feet.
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
    // Turns the resistances of pulses that last until the end into the shares of the three
    // periods. Unlike the values neededLength takes, these add up: the last two give month and
    // peak together.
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
                // 12 can be divided by one, two and three columns, so the integer division above
                // loses no pipe.
                document.pipesPerTrench = 12;
                document.pipeSeparation = {5, 9};
                document.offsetPipes = offset;
            }));
        }
    }
    designs.push_back(designs.back());
    designs.back().pipeSeparation = {0, 0}; // all pipes in the same place
    for (const HorizontalDocument &document : designs) {
        const modCalculations::Pulses plain = plainResistance(document, {1, 3}, 10),
                                      sum = groundResistance(document, {1, 3}, 10);
        for (size_t pulse = 0; pulse < 3; ++pulse)
            EXPECT_NEAR(sum[pulse], plain[pulse], 1e-9)
                << document.trenchConfiguration << document.offsetPipes << pulse;
    }
}

// Returns how much warmer the ground gets at the pipes of a slab, in °F, calculated with finite differences. The slab
// is wide and its pipes lie close together, so heat only moves up and down in a column of ground. `resistance` is
// that of the insulation. `air` returns the temperature of the air when this many hours are left. Each foot of pipe
// gives off `pipeHeat`.
static double warmedBy(double resistance, const HorizontalDocument &d, double hours, double (*air)(double hoursLeft),
                       double pipeHeat)
{
    constexpr double step = 0.1; // ft
    // Diffusivity is per day, the loop runs in hours. An explicit scheme is unstable above a
    // factor of 0.5, so a finer step also needs shorter times, by its square.
    const double diffusivity = d.soilDiffusivity / 24, time = 0.4 * step * step / diffusivity;
    // From the centre of the top cell, heat passes half a cell of soil and then the insulation.
    const double conductance = d.soilConductivity / step, surface = 1 / (0.5 / conductance + resistance);
    const size_t pipes = size_t(d.slabDepth / step);
    // 60 ft of ground, as the difference from its first temperature. The last cell is not updated
    // and stays at 0, so it must lie deeper than the heat gets.
    std::vector<double> ground(600);
    for (double hour = 0; hour < hours; hour += time) {
        double upwards = surface * (ground[0] - air(hours - hour));
        for (size_t i = 0; i + 1 < ground.size(); ++i) {
            const double source = i == pipes ? pipeHeat / d.slabPipeSpacing : 0,
                         fromBelow = conductance * (ground[i + 1] - ground[i]);
            ground[i] += time * diffusivity / d.soilConductivity / step * (source + fromBelow - upwards);
            // Passes on the flow calculated before the cell changed. Thus what leaves one cell
            // enters the next, and no heat is lost.
            upwards = fromBelow;
        }
    }
    return ground[pipes];
}

TEST(GroundModel, keepsTheHeatOfASlabBelowItsInsulation)
{
    HorizontalDocument document(true);
    document.slabPipeLines = 400;
    document.slabPipeSpacing = 1;
    // The centre of cell 30 in warmedBy, so both calculations look at the same depth.
    document.slabDepth = 3.05;
    const auto afterMonth = [&document](double insulation) {
        document.slabLayerConductivity[slabInsulation] = insulation;
        const auto [years, month, peak] = groundResistance(document, {1, 1}, 10);
        return month + peak;
    };
    const auto exact = [&document](double resistance) {
        // A month of 30 days and a peak block of 4 hours, the same time as month + peak above.
        return warmedBy(resistance, document, 30 * 24 + 4, [](double) { return 0.0; }, 1);
    };
    const double bare = afterMonth(document.soilConductivity);
    for (const double insulation : {0.02, 0.2}) {
        // What one foot of insulation resists beyond the foot of soil it replaces. For 0.02 the
        // first term is 50.
        const double resistance = 1 / insulation - 1 / document.soilConductivity;
        // Compares just the additional warming, so differences between the two methods without
        // insulation cancel out.
        const double kept = exact(resistance) - exact(0);
        EXPECT_NEAR((afterMonth(insulation) - bare) / kept, 1, 0.03) << insulation;
    }
    for (const double insulation : {0.0, 1.2}) // 0 is unknown, and 1.2 conducts better than the soil
        EXPECT_EQ(afterMonth(insulation), bare) << insulation;
}

TEST(GroundModel, dampsTheWaveOfTheAirAboveASlabsInsulation)
{
    constexpr double hoursPerYear = 8760, turn = 2 * std::numbers::pi;
    HorizontalDocument document(true);
    document.slabLayerDiffusivity = {document.soilDiffusivity, document.soilDiffusivity};
    for (int month = 0; month < 12; ++month)
        document.airSpaceTemperature[month] = document.groundTemperature - 10 * std::cos(turn * (month - 1) / 12);
    EXPECT_FALSE(slabTemperatureWaveDiffersFromOlderVersions(document)); // the insulation conducts better than the soil
    for (const double insulation : {0.02, 0.2}) {
        document.slabLayerConductivity[slabInsulation] = insulation;
        // Two years without heat from the pipes let the start fade. The run ends when the air is
        // coldest, as the cosine is then 1, so this is the ground at that moment and not its own
        // later minimum.
        const double coldest = warmedBy(1 / insulation - 1 / document.soilConductivity, document, 2 * hoursPerYear,
                                        [](double left) { return -10 * std::cos(turn * left / hoursPerYear); }, 0);
        EXPECT_TRUE(slabTemperatureWaveDiffersFromOlderVersions(document)) << insulation;
        const auto [summer, winter] = designGroundTemp(document);
        EXPECT_NEAR(winter - document.groundTemperature, coldest, 0.2) << insulation;
        EXPECT_NEAR(summer - document.groundTemperature, -coldest, 0.2) << insulation;
    }
}

TEST(GroundModel, countsHalfAYearFromTheColdestToTheWarmestDay)
{
    HorizontalDocument document(true);
    for (int month = 0; month < 12; ++month)
        document.airSpaceTemperature[month] = month >= 3 && month < 9 ? 68 : 43; // April to September
    const auto [warmest, coldest] = surfaceWave(document).extremeTemperatureDay;
    EXPECT_NEAR(warmest - coldest, 182.5, 0.1);
    const auto [summer, winter] = designGroundTemp(document);
    const double mean = (summer + winter) / 2;
    // Measured from the mean of both sides, since the air can also shift that mean away from
    // groundTemperature.
    EXPECT_GT(summer - mean, 3);
    EXPECT_TRUE(slabTemperatureWaveDiffersFromOlderVersions(document));
}

// As calculated by the program: guards against change.
TEST(GroundModel, knowsTheGroundAroundTrenchAndSlab)
{
    const HorizontalDocument trench;
    EXPECT_NEAR(designGroundTemp(trench)[cooling], 71.606, 5e-4);
    EXPECT_NEAR(designGroundTemp(trench)[heating], 53.376, 5e-4);
    HorizontalDocument layers;
    layers.pipesPerTrench = 5;
    layers.trenchDimension[trenchDepth] = 8;
    EXPECT_EQ(designGroundTemp(layers), designGroundTemp(trench)); // their mean depth is the same

    HorizontalDocument slab(true);
    EXPECT_NEAR(slab.slabThermalResistance, 0.40810, 5e-6);
    EXPECT_NEAR(averageSlabGround(slab).slabSoilDiffusivity, 0.526667, 1e-6);
    EXPECT_NEAR(averageSlabGround(slab).slabSoilConductivity, 0.941667, 1e-6);
    EXPECT_DOUBLE_EQ(surfaceWave(slab).airTemperatureSwing, 2);
    // 7.5 and 1.5 months of 30.41 days: the middle of August and of February.
    EXPECT_NEAR(surfaceWave(slab).extremeTemperatureDay[0], 228.075, 1e-9);
    EXPECT_NEAR(surfaceWave(slab).extremeTemperatureDay[1], 45.615, 1e-9);
    EXPECT_NEAR(designGroundTemp(slab)[cooling], 62.668, 5e-4);
    EXPECT_NEAR(designGroundTemp(slab)[heating], 61.331, 5e-4);

    slab.airSpaceTemperature.fill(68);
    EXPECT_DOUBLE_EQ(surfaceWave(slab).slabTemperatureOffset, 5); // insulation makes up a sixth of the depth
    // Constant air has no wave, so cooling and heating get the same ground.
    for (const double ground : designGroundTemp(slab))
        EXPECT_NEAR(ground, 64.32, 0.01); // a warm room warms the ground all year
    slab.slabLayerThickness[1] = 20; // while the user types it, before the pipes are adapted
    // Weighted by thickness: (1.2 + 2) / 22 = 0.145. The layers take up the whole depth, so the
    // soil below has no share.
    EXPECT_NEAR(averageSlabGround(slab).slabSoilDiffusivity, (2 * 0.6 + 20 * 0.1) / 22, 1e-9);
    EXPECT_GT(designGroundTemp(slab)[cooling], 62);
    slab.slabLayerThickness[0] = 0.1; // thinner than the pipe
    // No concrete is left around the pipe to resist, so the pipe's own resistance remains.
    EXPECT_EQ(calculateEnergySlabThermalResistance(slab), slab.pipeResistance);
}

// As calculated by the program: guards against change.
TEST(SlinkyCurves, meetBetweenTheirNodes)
{
    // Pitch, part load and factor. The first two rows agree and so do the next two: beyond their
    // ends the curves keep the last value. The final two rows lie in between.
    const double rows[][3] = {{10, 20, 61.175585}, {4, 30, 61.175585}, {56, 100, 128.9965474}, {90, 120, 128.9965474},
                              {24, 60, 93.2279287}, {18, 50, 82.3923428}};
    for (const auto &[pitch, partLoad, factor] : rows)
        EXPECT_NEAR(slinkyFactor(pitch, partLoad), factor, 1e-6) << pitch << ' ' << partLoad;
}
