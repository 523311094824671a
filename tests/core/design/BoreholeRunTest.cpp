/*
 * Runs whole borehole calculations on small made-up offices and checks lengths, temperatures,
 * notices and failure flags. An office serves as the document's owner, as the source of heat pump
 * ratings and as the control that can cancel a run; its run() returns a BoreholeRun and leaves the
 * document alone until storeRunAndUpdateInputs is called. Many tests compare two runs that must
 * agree, such as a shared load with a smaller building, or a simulation with a sum written out.
 * Others make one input extreme and check which side fails and what it keeps. Sides are given as
 * cooling first, then heating.
 */
#include "bench/SimulatedOffice.h"
#include "core/design/LengthMode.h"
#include "core/design/YearlyCurve.h"
#include "core/design/borehole/DesignMode.h"

#include <gtest/gtest.h>

namespace {

// A small office of one zone without a linked loads window.
struct Office : PumpRating, RunControl {
    BoreholeDocument document;
    // Bounds the calls of proceed, so a calculation that doesn't settle is cancelled instead of
    // hanging the test. With 1, the very first call already cancels.
    int passes = 1000;

    Office()
    {
        document.patternRows = {4, 4};
        document.numberOfYears = 20;
        Zone &zone = document.ZoneList.emplace_back();
        // Four blocks of the design day, in kBtu/h. The peaks are 62 for cooling in the second
        // block and 55 for heating in the first, both below the capacity of the pump.
        zone.gains = {{{40, 55}, {62, 30}, {58, 28}, {15, 48}}};
        zone.days = 6;
        zone.hours = {1100, 900};
        zone.pump.capacity = {72, 80};
        zone.pump.watts = {5.5, 6.4};
    }
    // The ratings ignore the inlet temperature here, so the power of the pumps is constant and a
    // run needs no agreement between power and temperature.
    const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return document.ZoneList; }
    bool proceed(double) override { return --passes > 0; }
    // The empty share means that no tower or boiler helps and the loop carries the whole load. The
    // office is passed twice, once for the ratings and once for the control.
    BoreholeRun run() { return calculateBorehole(document, {}, *this, *this); }
};

}

// Keeps the order of the notices, so the tests also fix the order in which they are reported.
static std::vector<Text> messages(const std::vector<Notice> &notices)
{
    std::vector<Text> ids;
    for (const Notice &notice : notices)
        ids.push_back(notice.uiString);
    return ids;
}

TEST(BoreholeRun, SaysWhyItGivesNoResult)
{
    // The flag completed says whether the run may be stored. That is not the same as success: a
    // run with a failed side may be stored, while one without usable inputs may not.
    struct Row {
        const char *what;
        std::function<void(Office &)> change;
        bool residential, completed;
        std::vector<Text> messages;
    };
    // Replaces the 62 of the second block and thereby becomes the peak of cooling. At 120.1 a
    // house only gets a warning, at 200.1 the side also counts as failed.
    const auto load = [](double gain) {
        return [gain](Office &office) { office.document.ZoneList[0].gains[1][cooling] = gain; };
    };
    for (const Row &row : std::vector<Row>{
             {"nothing wrong", [](Office &) {}, false, true, {}},
             {"no zones", [](Office &office) { office.document.ZoneList.clear(); }, false, false,
              {Text::NotLinkedOrNoLoads}},
             {"no loads", [](Office &office) { office.document.ZoneList[0].gains = {}; }, false, false,
              {Text::NotLinkedOrNoLoads}},
             {"a large house", load(120.1), true, true, {Text::LoadsNearResidentialLimit}},
             {"too large a house", load(200.1), true, true, {Text::LoadsExceedResidentialLimit}},
             {"a grid file without bores", [](Office &office) { office.document.useExternalGridFile = true; }, false,
              false, {Text::GridFileUnusable}},
             {"a pipe of a size that isn't made",
              [](Office &office) {
                  // No standard size belongs to this pair of indices. The run goes on with the
                  // diameters stored in the document and says so.
                  office.document.pipeTypeIndex = 3;
                  office.document.pipeSizeIndex = 14;
              }, false, true, {Text::StoredDiametersUsed}},
             {"a pipe without a diameter", [](Office &office) { office.document.pipeDiameter = {6.625, 0}; }, false,
              false, {Text::PipeWithoutDiameter}},
             {"a pipe wider inside than outside",
              [](Office &office) { office.document.pipeDiameter = {1.315, 1.5}; }, false, false,
              {Text::PipeWiderInside}},
             {"a narrow field", // its ground gets as warm as the fluid of a shorter field
              [](Office &office) {
                  // Cooling runs 2200 hours against 300 of heating, so the ground gains heat over
                  // the years, and close bores keep it between them. The search must still end
                  // with a length and without a notice.
                  office.document.useGFunction = true;
                  office.document.boreSeparation = 8;
                  office.document.ZoneList[0].hours = {2200, 300};
              }, false, true, {}},
             {"fluid below freezing", // the field is too short for the load
              [](Office &office) {
                  office.document.fixedLengthMode = true;
                  office.document.fixedBoreLength = 12;
              }, false, true, {Text::FixedLengthFailed}},
             {"a given field that grows much warmer",
              [](Office &office) {
                  // No heating hour balances the 8000 hours of cooling. The length is given, so
                  // the outcome is a warm field and not a failure.
                  office.document.fixedLengthMode = office.document.useGFunction = true;
                  office.document.fixedBoreLength = 60;
                  office.document.ZoneList[0].hours = {8000, 0};
              }, false, true, {}},
             {"a field without bores to speak of",
              [](Office &office) {
                  office.document.fixedLengthMode = true;
                  // A length of zero can't carry any load. The run must report this as a failed
                  // side instead of passing on an infinite temperature.
                  office.document.fixedBoreLength = 0;
              }, false, true, {Text::FixedLengthFailed}},
             {"ground as warm as the heating fluid", // cooling still gets a result
              [](Office &office) {
                  const BoreholeRun run = office.run();
                  const auto &[inletTemp, outletTemp] = run.temperatures;
                  // With the ground at the mean temperature of the heating fluid, no difference is
                  // left to drive heat into the bores, and no length would be enough for heating.
                  office.document.groundTemperature = (inletTemp[heating] + outletTemp[heating]) / 2;
              }, false, true, {Text::HeatingFluidNotColder}},
             {"ground too cold to heat with", [](Office &office) { office.document.groundTemperature = 35; }, false,
              true, {Text::HeatingFluidNotColder}},
             {"ground too warm to cool with", [](Office &office) { office.document.groundTemperature = 105; }, false,
              true, {Text::CoolingFluidNotWarmer}},
             {"35 for 3.5 kW", [](Office &office) { office.document.ZoneList[0].pump.watts[heating] = 35; }, false,
              true, {Text::PumpPowerAboveHeat}},
             {"the same in a given field",
              [](Office &office) {
                  // The pump delivers 80 kBtu/h, about 23.4 kW, and can't draw 35 kW for it. At
                  // exactly 23.4 kW, as in the electric heater below, all the heat is electric and
                  // the input is still accepted.
                  office.document.ZoneList[0].pump.watts[heating] = 35;
                  office.document.fixedLengthMode = true;
              }, false, true, {Text::PumpPowerAboveHeat}},
             {"an electric heater", // it takes no heat from the ground, but is possible
              [](Office &office) { office.document.ZoneList[0].pump.watts[heating] = 80 / BtuPerWh; }, false, true, {}},
             {"months without monthly loads", [](Office &office) { office.document.timeModeValue = TimeMode::Monthly; },
              false, false, {Text::MonthsInAverageBlock}},
             {"cancelled", [](Office &office) { office.passes = 1; }, false, false, {}}}) {
        // Each row starts from a fresh office, so no change leaks into the next one.
        Office office;
        row.change(office);
        office.document.residential = row.residential;
        const BoreholeRun run = office.run();
        EXPECT_EQ(messages(run.notices), row.messages) << row.what;
        EXPECT_EQ(run.mayBeStored, row.completed) << row.what;
        // These messages mean that a side has no answer. The others either only warn or stop the
        // run before it can mark a side as failed, so the flags must be clear for them.
        const bool failed = std::ranges::any_of(row.messages, [](Text message) {
            return message == Text::LoadsExceedResidentialLimit || message == Text::DoesNotConverge
                   || message == Text::FixedLengthFailed || message == Text::PumpPowerAboveHeat
                   || message == Text::HeatingFluidNotColder || message == Text::CoolingFluidNotWarmer;
        });
        EXPECT_EQ(run.results.noSideFailed(), !failed) << row.what;
    }
}

TEST(BoreholeRun, IsStoredWholeOrNotAtAll)
{
    Office office;
    BoreholeDocument &document = office.document;
    storeRunAndUpdateInputs(document, office.run());
    const double length = document.results.totalLength[cooling];
    EXPECT_GT(length, 0);
    EXPECT_EQ(document.numberOfBoreholes, 16);
    // The pattern of 4 by 4 gives 16 bores, over which the total length is divided. The saved
    // entry for the comparison of modes must hold the same figure.
    EXPECT_EQ(document.saved[0].savedBoreLength[0], length / 16);

    // Without loads the run may not be stored, and storing it must leave the earlier length
    // untouched.
    document.ZoneList[0].gains = {};
    storeRunAndUpdateInputs(document, office.run());
    EXPECT_EQ(document.results.totalLength[cooling], length);

    // Clearing forgets what the results were based on and the figures of the run, but keeps the
    // lengths, the inlet temperatures and the entry saved for comparison.
    document.calculatedWith = {"inputs", "loads", "curves"};
    clearResults(document); // as when the user chooses another design mode
    EXPECT_EQ(document.calculatedWith, Basis());
    EXPECT_EQ(document.results.totalLength[cooling], length);
    EXPECT_EQ(document.results.systemFlowRate[cooling], 0);
    EXPECT_EQ(document.inletTemp, (Sides<double>{90, 40}));
    EXPECT_EQ(document.saved[0].savedTotalLength[cooling], length);
}

// A field that gets warmer over the years makes heating easier later on, but not in the first winter.
TEST(BoreholeRun, TheHeatOfTheYearsEasesNoSide)
{
    // Only the cooling hours differ between two calls; the heating hours stay at 1100. A given
    // field is judged by the inlet temperature it reaches, a sized one by its length.
    const auto heatingAfter = [](int coolingHours, bool given) {
        Office office;
        office.document.fixedLengthMode = given;
        office.document.ZoneList[0].hours = {coolingHours, 1100};
        const BoreholeRun run = office.run();
        // Makes sure that the ground really gets warmer, which a negative penalty stands for.
        // Otherwise the comparison below would prove nothing.
        EXPECT_LT(run.results.temperaturePenalty[heating], 0);
        return given ? run.temperatures.inletTemp[heating] : run.results.totalLength[heating];
    };
    for (const bool given : {false, true}) {
        const double length = heatingAfter(1500, given); // the g-function depends a little on the depth
        // If the warming of the years were credited to heating, 2500 hours would give a shorter
        // field or a warmer inlet than 1500.
        EXPECT_NEAR(heatingAfter(2500, given), length, 1e-4 * length) << given;
    }
}

// The monthly loads and the loads of the design day describe the same building. If the design day gave milder
// temperatures than the months, fields would be sized too short.
TEST(BoreholeRun, TheDesignDayIsNoMilderThanTheMonths)
{
    // The three shares cover a balanced building, one governed by cooling and one governed by
    // heating.
    for (const Sides<double> &share : {Sides<double>{1, 1}, {1, 0.3}, {0.3, 1}}) {
        SimulatedOffice months(20, TimeMode::Monthly);
        BoreholeDocument &document = months.document;
        document.patternRows = {10, 4};
        Zone &zone = document.ZoneList[0];
        for (const int side : {cooling, heating}) {
            double ofYear = 0;
            for (size_t month = 0; month < 12; ++month) {
                zone.totalLoads[month][side] *= 5 * share[side];
                zone.peakLoads[month][side] *= 5 * share[side];
                ofYear += zone.totalLoads[month][side];
            }
            // The blocks of the design day are scaled by the same factor as the months, so both
            // keep describing one building.
            for (Sides<double> &gains : zone.gains)
                gains[side] *= 5 * share[side];
            // The pump grows by 5 without the share, so it still covers the larger side and has
            // the same efficiency at full load.
            zone.pump.capacity[side] *= 5;
            zone.pump.watts[side] *= 5;
            // The full load hours follow from the annual load divided by the peak, for example
            // 100000 / 100 = 1000 hours. This has to come after the gains are scaled, because the
            // peak is taken from them.
            zone.hours[side] = int(ofYear / modCalculations::SumZoneLoads({zone}).peakLoad[side]);
        }
        // The copy is made after all changes, so that the two calculations differ in nothing but
        // the mode.
        BoreholeDocument day = document;
        day.timeModeValue = TimeMode::DesignDay;
        const Sides<double> simulated = months.run().temperatures.inletTemp,
                            designed = calculateBorehole(day, {}, months, months).temperatures.inletTemp;
        // Milder means colder for cooling and warmer for heating, hence the opposite directions of
        // the two checks. Up to 1.5 °F is tolerated.
        EXPECT_GT(designed[cooling], simulated[cooling] - 1.5) << share[cooling] << share[heating];
        EXPECT_LT(designed[heating], simulated[heating] + 1.5) << share[cooling] << share[heating];
    }
}

// Close bores affect each other within the first month, even if the ground doesn't change over the years. The expected
// resistance is calculated from infinite line sources.
TEST(BoreholeRun, CloseBoresFeelTheirNeighboursWithinAMonth)
{
    constexpr int rows = 4;
    constexpr double days = 45;
    Office office;
    BoreholeDocument &document = office.document;
    document.useGFunction = true;
    // Without annual hours, no net heat is stored over the years. What remains is the effect of
    // neighbours within the month, which is the one under test.
    document.ZoneList[0].hours = {0, 0};
    const auto sized = [&](double separation) {
        document.boreSeparation = separation;
        return office.run().results;
    };
    // At a distance of 200, the neighbours are too far away to matter, so this field serves as the
    // reference of single bores.
    const BoreholeResults alone = sized(200);
    const auto &[years, month, peak] = alone.groundResistance;
    for (const double separation : {7.0, 12.0, 20.0}) {
        double neighbours = 0;
        for (int bore = 0; bore < rows * rows; ++bore) {
            for (int other = 0; other < rows * rows; ++other) {
                // The remainder and the quotient by 4 place a bore in the grid: bore 5 stands at
                // column 1, row 1. From bore 0 it is 7 * 1.414 = 9.9 away when the separation is
                // 7.
                const double distance = std::hypot(bore % rows - other % rows, bore / rows - other / rows) * separation;
                // A bore is no neighbour of itself. At distance zero the exponential integral is
                // infinite and would spoil the sum.
                if (bore != other)
                    neighbours -= std::expint(-distance * distance / (4 * document.soilDiffusivity * days));
            }
        }
        // The sum over all pairs is divided by 16 to get the mean per bore, and by 4 * pi *
        // conductivity to turn the integrals into a resistance.
        const double added = neighbours / (rows * rows) / (4 * std::numbers::pi * document.soilConductivity);
        const BoreholeResults close = sized(separation);
        EXPECT_EQ(close.annualGroundLoad, 0);
        for (const int side : {cooling, heating}) {
            // The monthly part counts with the load factor because only that share of the peak
            // acts through the whole month. The borehole and the short peak count in full.
            const double resistance = document.boreholeResistance + alone.loadFactor[side] * month + peak;
            // The length is proportional to the resistance. If the load factor times the added
            // resistance is a tenth of the whole, the field must be 1.1 times as long, give or
            // take 0.03.
            EXPECT_NEAR(close.totalLength[side] / alone.totalLength[side],
                        1 + alone.loadFactor[side] * added / resistance, 0.03) << separation;
        }
    }
}

TEST(BoreholeRun, ASideWithoutAnAnswerKeepsItsTypedTemperature)
{
    Office office;
    office.document.inletTemp = {88, 41};
    // With a given length the run looks for the temperatures, so only a side with a load can get a
    // new one.
    switchFixedLength(office.document, true);
    for (Sides<double> &gains : office.document.ZoneList[0].gains)
        gains[heating] = 0;
    storeRunAndUpdateInputs(office.document, office.run());
    // The temperature that cooling reaches is found through ratingTemps. Heating has no load,
    // which is not a failure, and stays at the typed 41.
    EXPECT_LT(office.document.ratingTemps()[cooling], 88);
    EXPECT_EQ(office.document.inletTemp[heating], 41);
    EXPECT_TRUE(office.document.results.noSideFailed());

    office.document.fixedBoreLength = 12;
    storeRunAndUpdateInputs(office.document, office.run());
    // Now cooling fails. Its typed 88 must still be there, although an earlier run had found
    // another temperature.
    EXPECT_EQ(office.document.inletTemp, (Sides<double>{88, 41}));
    EXPECT_EQ(office.document.results.failed, (Sides<bool>{true, false}));
}

// An office whose heat pump draws a power that depends on the temperature of the water.
struct RatedOffice : Office {
    // Holds the zones that the returned reference points to. The next call overwrites them, so a
    // caller that needs them longer has to copy them.
    std::vector<Zone> zones;

    const std::vector<Zone> &zonesRatedAt(const Sides<double> &inletTemp) override
    {
        zones = document.ZoneList;
        // At 90 and 40 °F the powers equal those of the plain office. Warmer water makes cooling
        // draw more (6.3 at 100 °F), colder water makes heating draw more (6.6 at 30 °F).
        zones[0].pump.watts = {5.5 + 0.08 * (inletTemp[cooling] - 90), 6.4 - 0.02 * (inletTemp[heating] - 40)};
        return zones;
    }
};

TEST(BoreholeRun, LineSourcesTellWhatTheGFunctionNeeds)
{
    const auto run = [](bool useGFunction, const std::function<void(BoreholeDocument &)> &change) {
        RatedOffice office;
        office.document.useGFunction = useGFunction;
        office.document.ZoneList[0].hours = {2500, 300};
        change(office.document);
        return office.run().results;
    };
    const auto none = [](BoreholeDocument &) {};
    const BoreholeResults exact = run(true, none);
    EXPECT_FALSE(exact.lengthByGFunction);
    // A run with line sources names the length that the g-function would need, and it must be
    // exactly the one that a run with the g-function finds. A single bore or a given length leaves
    // nothing to compare.
    EXPECT_EQ(run(false, none).lengthByGFunction, exact.totalLength[cooling]);
    EXPECT_EQ(run(false, [](auto &document) { document.radiationLimit = 0; }).lengthByGFunction, 0);
    EXPECT_FALSE(run(false, [](auto &document) { document.patternRows = {1, 1}; }).lengthByGFunction);
    EXPECT_FALSE(run(false, [](auto &document) { document.fixedLengthMode = true; }).lengthByGFunction);
}

// An inlet temperature that the field never reaches must not affect the annual load. The curve over the years must end
// at the inlet temperature of the governing side.
TEST(BoreholeRun, AFieldIsSizedAtTheTemperaturesThatItReaches)
{
    RatedOffice office;
    BoreholeDocument &document = office.document;
    for (Sides<double> &gains : document.ZoneList[0].gains)
        gains[cooling] /= 4;
    document.ZoneList[0].hours = {2500, 1500};
    Sides<double> lengths;
    for (const double typed : {80, 100}) {
        document.inletTemp[cooling] = typed;
        // Rates the stored pumps at the typed temperature, so the two rounds start from different
        // powers: 4.7 at 80 °F and 6.3 at 100 °F.
        document.ZoneList = office.zonesRatedAt(document.inletTemp);
        storeRunAndUpdateInputs(document, office.run());
        // The comparison serves as an index: 0 for the first typed temperature and 1 for the
        // second.
        lengths[typed == 100] = document.results.totalLength[heating];
        EXPECT_GT(document.results.totalLength[heating], document.results.totalLength[cooling]);
        const QList<TimeStep> steps = inletTempsOverYears(document, office, office).timeSteps;
        // The last step but one is month 11 of the last year, the coldest of the yearly curve.
        // There the fluid must arrive at the 40 °F for which heating is sized.
        EXPECT_NEAR(steps[steps.size() - 2].EWTIn, 40, 0.1) << typed;
    }
    EXPECT_NEAR(lengths[0] / lengths[1], 1, 0.001);
}

// In this office, the first two passes find nearly the same length, but it is 4 % too short.
TEST(BoreholeRun, AFieldIsSizedWithTheAnnualLoadThatItsHeatPumpsSettleAt)
{
    RatedOffice office;
    BoreholeDocument &document = office.document;
    document.groundTemperature = 46;
    document.numberOfYears = 30;
    for (Sides<double> &gains : document.ZoneList[0].gains)
        gains[cooling] /= 2;
    document.ZoneList[0].hours = {1400, 1327};
    storeRunAndUpdateInputs(document, office.run());
    const QList<TimeStep> steps = inletTempsOverYears(document, office, office).timeSteps;
    // A search that stopped as soon as two lengths agree would end too early here. The fluid of
    // the short field would then miss the 40 °F.
    EXPECT_NEAR(steps[steps.size() - 2].EWTIn, 40, 0.1);
}

// The power of the heat pumps depends on the temperature of the fluid, and this temperature depends on the power. The
// result must agree with both.
TEST(BoreholeRun, FixedLengthSettlesWithPumpsRatedAtTheTemperatureReached)
{
    RatedOffice office;
    office.document.fixedLengthMode = true;
    office.document.fixedBoreLength = 80;
    const BoreholeRun run = office.run();
    EXPECT_TRUE(run.notices.empty());
    // Repeats the rating formula at the temperature reached. The pump runs only for the part of
    // the hour that the load needs, so the demand is scaled by 62 / 72.
    const double drawn = 5.5 + 0.08 * (run.temperatures.inletTemp[cooling] - 90), load = 62, capacity = 72;
    EXPECT_NEAR(run.results.peakDemand[cooling], drawn * load / capacity, 1e-9);

    Office same; // its heat pump always draws this much power
    same.document = office.document;
    // Freezing the power at the value found must lead back to the same temperature, which shows
    // that power and temperature fit together.
    same.document.ZoneList[0].pump.watts[cooling] = drawn;
    EXPECT_NEAR(same.run().temperatures.inletTemp[cooling], run.temperatures.inletTemp[cooling], 0.1);
    // At exactly 90 °F the rated power would equal the starting value, and the test couldn't tell
    // whether any adjustment took place.
    EXPECT_GT(std::abs(run.temperatures.inletTemp[cooling] - 90), 1);

    // At 150 °F the pump would draw 10.3 instead of 5.5. The result must not depend on such a
    // starting point.
    office.document.inletTemp[cooling] = 150; // left over from a field that was much too short
    office.document.ZoneList = office.zonesRatedAt(office.document.inletTemp);
    EXPECT_NEAR(office.run().temperatures.inletTemp[cooling], run.temperatures.inletTemp[cooling], 0.1);
}

TEST(BoreholeRun, HoursEqualTheSumWrittenOut)
{
    SimulatedOffice office(0.3, TimeMode::Hourly);
    const BoreholeRun run = office.run();
    ASSERT_TRUE(run.mayBeStored);
    const std::vector<double> plain = office.plainHours(run.results);
    // The written-out sum has one entry more than the run has steps. The sizes are asserted first
    // because the loop indexes both lists.
    ASSERT_EQ(run.results.timeSteps.size(), plain.size() - 1);
    for (int hour = 0; hour < run.results.timeSteps.size(); ++hour)
        ASSERT_NEAR(run.results.timeSteps[hour].EWTIn, plain[hour], 1e-9 * plain[hour]) << hour;
}

TEST(BoreholeRun, TowerAndBoilerLeaveWhatASmallerBuildingNeeds)
{
    for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Monthly, TimeMode::Hourly}) {
        for (const Sides<double> &percent : {Sides<double>{50, 0}, {0, 50}, {50, 50}}) {
            // The share left to the loop is applied to every kind of load below, since the design
            // day, the months and the hours read different ones. At 50 % the smaller building has
            // half the load on that side.
            const HybridShare share{percent, {}};
            SimulatedOffice whole(1, mode), smaller(1, mode);
            Zone &zone = smaller.document.ZoneList[0];
            const auto reduce = [&](auto &loads) {
                for (Sides<double> &load : loads)
                    for (const int side : {cooling, heating})
                        load[side] *= share.peakShareOnLoop(side);
            };
            reduce(zone.totalLoads);
            reduce(zone.peakLoads);
            reduce(zone.hourlyLoads);
            reduce(zone.gains);
            const BoreholeRun shared = calculateBorehole(whole.document, share, whole, whole), alone = smaller.run();
            // Two failed runs would agree as well, because a failed side keeps its typed
            // temperature. A value below 90 °F shows that cooling was really calculated.
            EXPECT_LT(alone.temperatures.inletTemp[cooling], 90);
            for (const int side : {cooling, heating}) {
                EXPECT_NEAR(shared.temperatures.inletTemp[side], alone.temperatures.inletTemp[side], 1e-6)
                    << int(mode) << percent[cooling];
                EXPECT_NEAR(shared.results.peakPower[side], alone.results.peakPower[side], 1e-6) << int(mode);
                EXPECT_NEAR(shared.results.annualEnergy[side], alone.results.annualEnergy[side], 1e-3) << int(mode);
            }
        }
    }
}

TEST(BoreholeRun, AFieldWithoutHeatKeepsTheTemperatureOfTheGround)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        SimulatedOffice office(1, mode);
        // Tower and boiler take 100 % of both sides. With nothing left for the loop, the fluid
        // must have exactly the temperature of the ground.
        EXPECT_EQ(calculateBorehole(office.document, {{100, 100}, {}}, office, office).temperatures.inletTemp,
                  (Sides<double>{office.document.groundTemperature, office.document.groundTemperature}));
    }
}

TEST(BoreholeRun, ASimulatedSideFailsWhereNoFluidIsLeft)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        SimulatedOffice office(1, mode);
        office.document.inletTemp = {88, 41};
        // Taken before the heating load grows, for comparison with the cooling inlet afterwards.
        const double cooled = office.run().temperatures.inletTemp[cooling];
        for (auto *loads : {&office.document.ZoneList[0].totalLoads, &office.document.ZoneList[0].peakLoads})
            for (Sides<double> &load : *loads)
                load[heating] *= 16;
        for (Sides<double> &load : office.document.ZoneList[0].hourlyLoads)
            load[heating] *= 16;
        // The design day grows with the simulated loads. Otherwise the run would also report that
        // the two differ, and the exact list of messages below wouldn't match.
        for (Sides<double> &gain : office.document.ZoneList[0].gains)
            gain[heating] *= 16;
        const BoreholeRun cold = office.run();
        EXPECT_EQ(cold.results.failed, (Sides<bool>{false, true})) << int(mode);
        // The failure of heating doesn't stop cooling, which profits from a ground that the large
        // heating load has cooled down.
        EXPECT_LT(cold.temperatures.inletTemp[cooling], cooled) << int(mode);
        EXPECT_EQ(cold.temperatures.inletTemp[heating], 41);

        office.document.fixedBoreLength = 10;
        const BoreholeRun run = office.run();
        // Both sides fail, but one notice covers them. Both typed temperatures stay, and no time
        // steps are kept.
        EXPECT_EQ(messages(run.notices), std::vector{Text::FixedLengthFailed});
        EXPECT_EQ(run.results.failed, (Sides<bool>{true, true}));
        EXPECT_EQ(run.temperatures.inletTemp, (Sides<double>{88, 41}));
        EXPECT_TRUE(run.results.timeSteps.empty());
    }
}

TEST(BoreholeRun, TheOutletsAreTheWarmestAndTheColdestFluidOfAllHours)
{
    SimulatedOffice office(1, TimeMode::Hourly);
    const BoreholeResults results = office.run().results;
    // minmax returns the smallest first, while the results put the warmest outlet, that of
    // cooling, first.
    const auto [coldest, warmest] = std::ranges::minmax(results.timeSteps, {}, &TimeStep::ExWTIn);
    EXPECT_EQ(results.outletAvgMaxMin, (Sides<double>{warmest.ExWTIn, coldest.ExWTIn}));
}

TEST(BoreholeRun, HoursRateThePumpsAtThePeakThatTheyMeet)
{
    SimulatedOffice office(1, TimeMode::Hourly);
    const auto COP = [&](const HybridShare &share) {
        return calculateBorehole(office.document, share, office, office).results.timeStepPumpCOP[cooling];
    };
    // The pair of flags is peakOnly: the tower helps cooling at peaks only.
    EXPECT_NEAR(COP({{50, 0}, {true, false}}), COP({}), 1e-9); // the tower takes only peaks, so the hours stay the same
    // Here the tower takes half of cooling in all hours, which also changes the fluid. Load and
    // power must be reduced together: half the load divided by the full power would halve the COP
    // and miss the 20 %.
    EXPECT_NEAR(COP({{50, 0}, {}}), COP({}), 0.2 * COP({}));
}

TEST(BoreholeRun, ASimulationReportsWhenItLeavesTheRatingsOfItsPump)
{
    SimulatedOffice office(1, TimeMode::Monthly);
    // Taken before the ratings change. The new ratings shift the fluid a little, and the test
    // relies on this shift being smaller than the margin of 1 °F.
    const Sides<Extreme> reached = office.run().results.inletPkMaxMin;
    for (const double room : {1.0, -1.0}) {
        for (const int level : ratingLevels) { // typed from the warmest to the coldest
            // With 80 °F reached and a room of 1, the cooling ratings go down from 81 in steps of
            // 10, so the inlet is covered. With -1 they start at 79, and it lies outside.
            office.model.rating(cooling, level).temperature = reached[cooling].temperature + room - 10 * level;
            // Heating is the mirror image: its coldest rating, at level 2, lies 1 °F below or
            // above the coldest inlet.
            office.model.rating(heating, level).temperature = reached[heating].temperature - room + 10 * (2 - level);
            for (const int side : {cooling, heating})
                office.model.rating(side, level).flowRate[firstFlow].mode[side].capacity = 30;
        }
        const bool outside = room < 0;
        EXPECT_EQ(office.run().results.inletOutOfRange, (Sides<bool>{outside, outside}));
    }
}

TEST(BoreholeRun, ComparesTheDesignModes)
{
    SimulatedOffice office(3, TimeMode::Hourly);
    const ModeRuns runs = calculateModesToCompare(office.document, office, office);
    EXPECT_TRUE(runs.runInChosenMode.mayBeStored);
    EXPECT_EQ(runs.runInChosenMode.results.numberOfTimeSteps(), 8760); // hours of a single year
    // The hours are simulated for one year even if three are asked for, and the saved entry must
    // name the period really used. The months cover all three.
    EXPECT_EQ(runs.saved[size_t(TimeMode::Hourly)].savedPredictionTime, 1);
    EXPECT_EQ(runs.saved[size_t(TimeMode::Monthly)].savedPredictionTime, 3);
    for (const SavedResults &saved : runs.saved) {
        EXPECT_LT(saved.savedInletTemp[cooling], 90);
        // All modes are compared on the same field of 8 bores with the given length.
        EXPECT_EQ(saved.savedTotalLength[cooling], 8 * office.document.fixedBoreLength);
    }
    office.document.timeModeValue = TimeMode::Monthly;
    // With the months chosen, the hours are not calculated, and their entry stays empty.
    EXPECT_EQ(calculateModesToCompare(office.document, office, office).saved[size_t(TimeMode::Hourly)], SavedResults());
}

TEST(BoreholeRun, ASecondSimulationBeginsAnew)
{
    SimulatedOffice office(1, TimeMode::Monthly);
    storeRunAndUpdateInputs(office.document, office.run());
    const BoreholeResults first = office.document.results;
    // The document now holds the results of the first run. Nothing of them may enter the second,
    // so the figures must be equal to the last digit.
    const BoreholeRun second = simulateBorehole(office.document, false, office, office);
    EXPECT_EQ(second.results.timeSteps, first.timeSteps);
    EXPECT_EQ(second.results.inletPkMaxMin, first.inletPkMaxMin);
    EXPECT_EQ(second.results.seasonalCOP, first.seasonalCOP);
}

TEST(BoreholeRun, ASimulationReturnsTheOutletThatBelongsToItsInlet)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        SimulatedOffice office(2, mode);
        const BoreholeRun both = office.run();
        const BoreholeResults &results = both.results;
        for (const int side : {cooling, heating}) {
            // In the hours, the coldest fluid leaves the heat pumps at another time than it enters them.
            const double outletTemp = mode == TimeMode::Monthly
                ? results.outletPkMaxMin[side]
                : results.timeSteps[results.inletPkMaxMin[side].step].ExWTIn;
            EXPECT_NEAR(both.temperatures.outletTemp[side], outletTemp, 1e-9) << int(mode) << side;
        }

        // A side that fails or has no load keeps its typed inlet temperature.
        for (auto &block : office.document.ZoneList[0].gains)
            block[heating] = 0;
        // Too short for the cooling load, while heating has no load on the design day any more.
        office.document.fixedBoreLength = 15;
        const BoreholeRun failed = office.run();
        EXPECT_TRUE(failed.results.failed[cooling]);
        EXPECT_EQ(failed.temperatures.inletTemp, office.document.inletTemp);
        const auto &[inletTemp, outletTemp] = failed.temperatures;
        // Even a failed side gets an outlet that fits its inlet: cooling adds its heat to the
        // typed temperature, a rise of 12.2.
        EXPECT_NEAR(outletTemp[cooling] - inletTemp[cooling], 12.2, 0.1) << int(mode);
    }
}

// Short peaks affect the fluid through the resistance of the borehole. The extreme of each side must belong to the
// peak load of its month.
TEST(BoreholeRun, AMonthsPeakIsThatOfTheMonth)
{
    SimulatedOffice office(1, TimeMode::Monthly);
    const Sides<Extreme> mild = office.run().results.inletPkMaxMin;
    // Index 6 is July. A step shows the state after the month before it, so the result appears at
    // index 7.
    office.document.ZoneList[0].peakLoads[6][cooling] *= 2; // in July; the eighth step shows the result
    const BoreholeRun run = office.run();
    EXPECT_EQ(run.results.inletPkMaxMin[cooling].step, 7);
    EXPECT_GT(run.results.inletPkMaxMin[cooling].temperature, mild[cooling].temperature + 5);
    const TimeStep &july = run.results.timeSteps[7];
    EXPECT_EQ(july.MaxEWTIn, run.results.inletPkMaxMin[cooling].temperature);
    // The power is calculated anew for this one load. Heating is set to zero so that it adds
    // nothing.
    const Sides<double> loads{office.document.ZoneList[0].peakLoads[6][cooling], 0};
    const double power = LOGetWatts(office.model, july.MaxEWTIn, loads, office.document.ZoneList[0].pump.elt)[cooling];
    EXPECT_NEAR(run.results.peakPower[cooling], power / 1000, 1e-9);
    // A load of 12000 gives 12000 * 3.5 / 12 = 3500, and divided by a power of 1000 this is a COP
    // of 3.5.
    EXPECT_NEAR(run.results.timeStepPumpCOP[cooling], loads[cooling] * 3.5 / 12 / power, 1e-9);

    office.document.ZoneList[0].peakLoads[11][heating] *= 2; // in December, which has no next step to show the result
    const BoreholeResults results = office.run().results;
    // The steps of one year have the indices 0 to 11. The effect of December belongs to index 12,
    // which exists only as the state afterwards, and the search for extremes must include it.
    EXPECT_EQ(results.inletPkMaxMin[heating], (Extreme{results.afterwards.MinEWTIn, 12}));
}

// If a field is only warmed or only cooled, its fluid never returns to the temperature of the ground.
TEST(BoreholeRun, ASideWithAlmostNoLoadHasAnEfficiencyToo)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        for (const int small : {cooling, heating}) {
            SimulatedOffice office(2, mode);
            Zone &zone = office.document.ZoneList[0];
            for (auto *loads : {&zone.totalLoads, &zone.peakLoads})
                for (Sides<double> &load : *loads)
                    load[small] = load[1 - small] / 50;
            for (Sides<double> &load : zone.hourlyLoads)
                load[small] = load[1 - small] / 50;
            const BoreholeResults results = office.run().results;
            EXPECT_GT(results.timeStepPumpCOP[small], 1) << int(mode) << small;
            // Counted from 57 °F, the temperature of the ground. If the office mostly heats, even
            // the warmest cooling inlet lies below it, so an extreme that started at 57 would
            // never be replaced.
            const double beyondGround = results.inletPkMaxMin[small].temperature - 57;
            EXPECT_LT(small == cooling ? beyondGround : -beyondGround, 0) << int(mode) << small;
            const Extreme &average = results.inletAvgMaxMin[small];
            EXPECT_GT(average.step, 0) << int(mode) << small;
            // The average of a period can't be more extreme than its peak. The sign is turned for
            // heating, where extreme means cold.
            const double beyondPeak = average.temperature - results.inletPkMaxMin[small].temperature;
            EXPECT_LE(small == cooling ? beyondPeak : -beyondPeak, 0) << int(mode) << small;
        }
    }
}

TEST(BoreholeRun, ASimulationNamesOtherLoadsThanThoseOfTheDesignDay)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        SimulatedOffice office(1, mode);
        EXPECT_TRUE(office.run().notices.empty());
        // Changes the design day alone; the simulated loads stay as they are. 184 kBtu/h are the
        // 53.9 kW of the notice.
        office.document.ZoneList[0].gains[2][cooling] = 184;
        const std::vector<Notice> notices = office.run().notices;
        std::vector expected{Text::OtherLoadsSimulated};
        // The annual load of the design day is its peak times the full load hours, so a higher
        // peak changes it too. Only the monthly simulation reports this second difference.
        if (mode == TimeMode::Monthly)
            expected.push_back(Text::OtherAnnualLoadsSimulated);
        ASSERT_EQ(messages(notices), expected);
        EXPECT_TRUE(notices[0].text(Units::Metric).contains("Cooling: at most 27.0 kW, on the design day 53.9 kW"));
    }
}

TEST(BoreholeRun, AMonthlySimulationNamesAnotherAnnualLoadThanTheFullLoadHoursGive)
{
    for (const TimeMode mode : {TimeMode::Monthly, TimeMode::Hourly}) {
        SimulatedOffice office(1, mode);
        Zone &zone = office.document.ZoneList[0];
        // Doubles the annual load that follows from the full load hours, while peaks and monthly
        // loads stay the same.
        zone.hours[heating] *= 2;
        const std::vector<Notice> notices = office.run().notices;
        if (mode == TimeMode::Hourly) {
            EXPECT_TRUE(notices.empty());
            continue;
        }
        ASSERT_EQ(messages(notices), std::vector{Text::OtherAnnualLoadsSimulated});
        EXPECT_TRUE(notices[0].text(Units::Metric).contains(" kWh"));
        // Zero hours mean that there is no annual load to compare with, not that it is zero, so no
        // notice may appear.
        zone.hours[heating] = 0; // the hours are unknown
        EXPECT_TRUE(office.run().notices.empty());
    }
}

TEST(BoreholeRun, SimulationsNeedLoadsTimeAndAPump)
{
    struct Row {
        TimeMode timeMode;
        std::function<void(SimulatedOffice &)> change;
        bool completed;
        std::vector<Text> messages;
    };
    struct Unrated : SimulatedOffice {
        using SimulatedOffice::SimulatedOffice;
        // Stands for a pump that the catalogue doesn't have.
        const pump *activePump() const override { return nullptr; }
    };
    using Months = std::array<Sides<double>, 12>;
    const auto without = [](std::vector<Months MonthlyLoads::*> figures, std::vector<int> sides) {
        // Captures by value because the lists are parameters of the outer function and end with
        // its call, while the returned function runs later.
        return [=](SimulatedOffice &office) {
            for (const auto figure : figures)
                for (Sides<double> &month : office.document.ZoneList[0].*figure)
                    for (const int side : sides)
                        month[side] = 0;
        };
    };
    constexpr auto totals = &MonthlyLoads::totalLoads, peaks = &MonthlyLoads::peakLoads;
    const auto noHours = [](SimulatedOffice &office) { office.document.ZoneList[0].hourlyLoads.clear(); };
    // 0.00005 years are less than half an hour, too short for even one hourly step.
    const auto noTime = [](SimulatedOffice &office) { office.document.numberOfYears = 0.00005; };
    // A side needs both monthly figures or neither. With one of them missing the run is refused;
    // with both missing the side counts as unloaded, and the notices merely say that the design
    // day differs.
    for (const Row &row : std::vector<Row>{{TimeMode::Monthly, without({totals, peaks}, {cooling, heating}), false,
                                            {Text::EnterMonthsFirst}},
                                           {TimeMode::Monthly, without({totals, peaks}, {heating}), true,
                                            {Text::OtherLoadsSimulated, Text::OtherAnnualLoadsSimulated}},
                                           {TimeMode::Monthly, without({totals}, {heating}), false,
                                            {Text::PeaksWithoutTotals}},
                                           {TimeMode::Monthly, without({peaks}, {cooling}), false,
                                            {Text::TotalsWithoutPeaks}},
                                           {TimeMode::Monthly, noTime, false, {Text::TimePeriodTooShort}},
                                           {TimeMode::Hourly, noHours, false, {Text::RequiresHourlyLoads}},
                                           {TimeMode::Hourly, noTime, false, {Text::TimePeriodTooShort}}}) {
        SimulatedOffice office(1, row.timeMode);
        row.change(office);
        const BoreholeRun run = office.run();
        EXPECT_EQ(messages(run.notices), row.messages);
        EXPECT_EQ(run.mayBeStored, row.completed);
    }
    const BoreholeRun months = Unrated(1, TimeMode::Monthly).run(), hours = Unrated(1, TimeMode::Hourly).run();
    EXPECT_EQ(messages(months.notices), std::vector{Text::NoCataloguePump});
    // The months can be simulated without ratings, but then no power is known and the annual
    // energy stays zero. The hours can't be stored without a pump.
    EXPECT_TRUE(months.mayBeStored); // simulated without the power of heat pumps
    EXPECT_EQ(months.results.annualEnergy[cooling], 0);
    const TimeStep coldest = std::ranges::min(months.results.timeSteps, {}, &TimeStep::MinEWTIn);
    // timeCountIn counts from 1, the step of an extreme from 0.
    EXPECT_EQ(months.results.inletPkMaxMin[heating], (Extreme{coldest.MinEWTIn, coldest.timeCountIn - 1}));
    EXPECT_EQ(messages(hours.notices), std::vector{Text::NoCataloguePump});
    EXPECT_FALSE(hours.mayBeStored);
    Unrated removed(1, TimeMode::Monthly);
    removed.document.ZoneList[0].pump = {.name = "036", .seriesName = "Air", .customPump = 0};
    // The notice names the missing pump by series and name, as stored in the zone.
    EXPECT_TRUE(removed.run().notices.at(0).text().startsWith("Air 036 "));
}

TEST(InletTempsOverYears, SwingsBetweenTheTemperaturesOfEachYear)
{
    // Years are counted from 1. Cooling stays at 90 °F, while heating rises from 30 in the first
    // year to 42 in the second.
    const QList<TimeStep> steps = monthlyInletTemps(2, [](int year) {
        return Sides<double>{90, year == 1 ? 30.0 : 42.0};
    });
    ASSERT_EQ(steps.size(), 24u);
    // The curve is a sine with its top in month 5 and its bottom in month 11. Month 2 lies halfway
    // between: (90 + 30) / 2 = 60.
    EXPECT_NEAR(steps[1].EWTIn, 60, 1e-9);   // month 2
    EXPECT_NEAR(steps[4].EWTIn, 90, 1e-9);
    EXPECT_NEAR(steps[10].EWTIn, 30, 1e-9);
    // The temperature moves gradually from one year's value to the next: 30 / 12 + 42 * 11 / 12 =
    // 41.
    EXPECT_NEAR(steps[22].EWTIn, 41, 1e-9);  // after 11/12 of the second year
    // One month after the bottom: the mean is (90 + 42) / 2 = 66, the swing is 24, and the cosine
    // of 30° is 0.866.
    EXPECT_NEAR(steps[23].EWTIn, 66 - 24 * 0.8660254, 1e-6);

    Office office;
    storeRunAndUpdateInputs(office.document, office.run());
    // The field is sized to reach 90 °F after 20 years.
    EXPECT_NEAR(inletTempsOverYears(office.document, office, office).timeSteps[232].EWTIn, 90, 0.5);

    // Without stored results, the curve has to be calculated from the inputs alone. Below, it is
    // compared with a run over the same 2 years at the given length.
    office.document.replaceResults({});
    office.document.numberOfYears = 2.5;
    const InletTempsOverYears curve = inletTempsOverYears(office.document, office, office);
    ASSERT_EQ(curve.timeSteps.size(), 24u); // 2.5 years are rounded to 2
    office.document.numberOfYears = 2;
    office.document.fixedLengthMode = true;
    EXPECT_NEAR(curve.timeSteps[16].EWTIn, office.run().temperatures.inletTemp[cooling], 0.3); // month 17 of 24
    // 0.4 years are rounded to 0, so there is no month to show.
    office.document.numberOfYears = 0.4;
    EXPECT_TRUE(inletTempsOverYears(office.document, office, office).timeSteps.empty());
}
