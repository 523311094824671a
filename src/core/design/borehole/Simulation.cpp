#include "Simulation.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/calc/RunningConvolution.h"
#include "core/heatpumps/PerformanceModel.h"
#include "core/loads/LoadsQuantities.h"
#include "core/loads/MonthlyLoads.h"

#include <algorithm>
#include <numbers>

using std::numbers::pi;

namespace {

// Returns the flow of the ground loop in gpm. It must be enough for the larger of the cooling and heating loads that
// cooling tower and boiler leave to the loop. If they leave nothing, returns the flow for the whole load.
double flowLeftForGroundLoop(const BoreholeRun &run)
{
    const Sides<double> &whole = run.results.systemFlowRate;
    const double left = std::max(whole[cooling] * run.share.energyShareOnLoop(cooling),
                                 whole[heating] * run.share.energyShareOnLoop(heating));
    return left > 0 ? left : std::max(whole[cooling], whole[heating]);
}

// Returns the length in ft of all bores of a given field together. Throws if there are no bores.
double totalBoreLength(const BoreholeDocument &document, const BoreholeRun &run)
{
    if (run.numberOfBoreholes == 0)
        throw RuntimeError(RuntimeError::DivisionByZero);
    return run.numberOfBoreholes * document.fixedBoreLength;
}

// The thermal properties of a field for a simulation. Heat flows are in Btu/h per foot of bore.
class Field
{
public:
    Field(const BoreholeDocument &document, const BoreholeRun &run)
        : totalLength(totalBoreLength(document, run)), m_document(document), m_table(run.results.gFunctionTable)
    {
        const double boreLength = metresPerFoot * (totalLength / run.numberOfBoreholes); // m
        diffusivity = squareMetresPerSecond(document.soilDiffusivity);
        // The g-function depends on the time divided by H²/9α, for bores of length H in ground of diffusivity α.
        m_characteristicTime = quotientOrThrow(boreLength * boreLength, 9 * diffusivity);
        if (m_characteristicTime == 0) // response() divides by it
            throw RuntimeError(RuntimeError::DivisionByZero);
        const double capacity =
            modCalculations::heatCapacityPerGpm(document.fluid.fluidDensity, document.fluid.specificHeat);
        warmingPerHeat = quotientOrThrow(totalLength, flowLeftForGroundLoop(run) * capacity);
        lineSource = quotientOrThrow(1, 4 * pi * document.soilConductivity);
    }

    // Returns how much a constant heat flow has changed the temperature of the bore's wall after this time. The result
    // is in °F for each Btu/h per foot of bore.
    double response(double seconds) const
    {
        // For very short times, the formula behind the table gives a negative g.
        const double g = std::max(m_table.at(logarithm(seconds / m_characteristicTime)), 0.0);
        return g * 2 * lineSource; // g / (2π · conductivity)
    }

    // Sets the temperatures of bores whose wall has the temperature wallTemp, while the fluid takes this heat from
    // them. In the names of the step's members, such as TfIn, the ending "In" has no meaning.
    void setTemperatures(TimeStep &step, double wallTemp, double heat) const
    {
        const double meanFluidTemp = wallTemp - m_document.boreholeResistance * heat;
        const double enteringPumps = meanFluidTemp + heat * warmingPerHeat / 2;
        const double leavingPumps = 2 * meanFluidTemp - enteringPumps;
        step.TBoreIn = wallTemp;
        step.TfIn = meanFluidTemp;
        step.EWTIn = step.MinEWTIn = step.MaxEWTIn = enteringPumps;
        step.ExWTIn = leavingPumps;
    }

    const double totalLength; // of all bores together, ft
    double diffusivity;       // m²/s
    double warmingPerHeat;    // °F by which the fluid gets warmer in the bores, for each Btu/h per foot of bore
    double lineSource;        // factor in the formula for a line source: 1/(4π · conductivity)

private:
    const BoreholeDocument &m_document;
    const modGFunction::GFunctionTable &m_table;
    double m_characteristicTime; // s; the g-function depends on the time divided by this one
};

// The loads on the heat pumps, the power that they draw, and the heat that they take from the ground. All values are
// for one foot of bore.
struct PumpedHeat {
    Sides<double> loads; // Btu/(h·ft)
    Sides<double> watts;

    double fromGround(int side) const // Btu/(h·ft)
    {
        return (side == cooling ? -loads[cooling] : loads[heating]) - BtuPerWh * watts[side];
    }
    double fromGround() const { return fromGround(cooling) + fromGround(heating); }
    // Takes 1 ton (12,000 Btu/h) as 3.5 kW, like the unit "(L/min)/3.5kW" of the flow per ton.
    double COP(int side) const { return quotientOrZero(loads[side] * 3.5 / 12, watts[side]); }
};

struct HeatPumps {
    const pump *model;
    Sides<double> elt;

    // Uses the curves of the heat pump only from 0 to 120 °F. Beyond this range they give meaningless values for the
    // power. A meaningless power in cooling would also distort the temperatures in heating, and the reverse.
    PumpedHeat operator()(double enteringTemp, const Sides<double> &loads) const
    {
        return {loads, model ? LOGetWatts(*model, std::clamp(enteringTemp, 0.0, 120.0), loads, elt) : Sides<double>{}};
    }
};

Sides<double> simulatedHoursAtPeak(const Zone &zone)
{
    Sides<double> hours = zone.hoursAtPeak;
    std::ranges::replace(hours, 0.0, 4.0); // the peak lasts 4 hours if the user entered no time
    return hours;
}

bool allZero(const auto &loads)
{
    return std::ranges::all_of(loads, [](const Sides<double> &load) { return load == Sides<double>{}; });
}

// Returns for cooling and heating the number of the first step with a load, beginning with 1. Without a load, returns
// 0. `loadsOf` returns the loads of a step.
Sides<int> firstLoadedStepsOrZero(int steps, const auto &loadsOf)
{
    Sides<int> first{};
    for (int step = 1; step <= steps && (first[cooling] == 0 || first[heating] == 0); ++step) {
        const Sides<double> loads = loadsOf(step);
        for (const int side : {cooling, heating}) {
            if (first[side] == 0 && loads[side] > 0)
                first[side] = step;
        }
    }
    return first;
}

// Returns notices if monthly loads are missing. If the months of a side have total loads, they also need peak loads,
// and the reverse. With only one kind, the building would be simulated as if it stood empty.
std::vector<Notice> noticesOfMissingMonths(const MonthlyLoads &loads)
{
    std::vector<Notice> notices;
    for (const int side : {cooling, heating}) {
        const auto given = [side](const Sides<double> &load) { return load[side] > 0; };
        const bool totals = std::ranges::any_of(loads.totalLoads, given),
                   peaks = std::ranges::any_of(loads.peakLoads, given);
        if (totals != peaks)
            notices.push_back({.uiString = peaks ? Text::PeaksWithoutTotals : Text::TotalsWithoutPeaks,
                               .lead = modResource::GetResString(textList::sides[side])});
    }
    if (notices.empty() && allZero(loads.totalLoads))
        notices.push_back({Text::EnterMonthsFirst});
    return notices;
}

void resetSimulationResults(SimulationResults &results, double groundTemperature)
{
    results = {};
    results.inletAvgMaxMin = results.inletPkMaxMin = {{{groundTemperature, 0}, {groundTemperature, 0}}};
    results.outletAvgMaxMin = results.outletPkMaxMin = {groundTemperature, groundTemperature};
}

// Adds a month or an hour to the time steps. `step` already has the temperatures at its beginning. This function
// completes it with its number, heat and power. `footHours` is the length of all bores in ft, multiplied by the hours
// of the step.
void completeAndAddStepAndSumLoads(BoreholeResults &results, TimeStep &step, int number, const PumpedHeat &heat,
                                   double footHours)
{
    step.timeCountIn = number;
    step.Qin = heat.fromGround();
    for (int side : {cooling, heating}) {
        step.sidePower[side] = heat.watts[side] / 1000 * footHours; // kWh
        results.simulatedLoad[side] += heat.loads[side] / 1000 * footHours;
    }
    results.timeSteps.push_back(step);
}

// Returns whether the temperature of a step replaces the extreme one of the steps before: the highest one in cooling,
// or the lowest one in heating. An equal temperature replaces it, too.
//
// The first step with a load always replaces it. Otherwise the temperature of the ground, with which the search starts,
// could remain an extreme.
bool isNewExtreme(double temperature, double extreme, int side, bool isFirstLoad)
{
    return isFirstLoad || (side == cooling ? temperature >= extreme : temperature <= extreme);
}

// Replaces the extreme temperature at the inlet or outlet of the heat pumps by that of a step, if this is a new
// extreme. Returns whether it was replaced.
bool replaceIfNewExtreme(Extreme &extreme, const Extreme &ofStep, int side, bool isFirstLoad)
{
    const bool isNew = isNewExtreme(ofStep.temperature, extreme.temperature, side, isFirstLoad);
    if (isNew)
        extreme = ofStep;
    return isNew;
}
void replaceIfNewExtreme(double &extreme, double ofStep, int side, bool isFirstLoad)
{
    if (isNewExtreme(ofStep, extreme, side, isFirstLoad))
        extreme = ofStep;
}

// Calculates the electricity that the heat pumps use in a year, and their seasonal COP.
void calculateEnergyAndSeasonalCOP(BoreholeResults &results, double years)
{
    for (int side : {cooling, heating}) {
        double energy = 0; // kWh
        for (const TimeStep &step : results.timeSteps)
            energy += step.sidePower[side];
        const double pumpedHeat = results.simulatedLoad[side] / BtuPerWh; // kWh
        results.seasonalCOP[side] = quotientOrZero(pumpedHeat, energy);
        results.annualEnergy[side] = energy / years;
    }
}

// Returns whether the highest inlet temperature in cooling, or the lowest one in heating, lies outside the range for
// which the heat pump is rated. A heat pump without ratings has no range.
Sides<bool> areOutsideRatings(const Sides<Extreme> &inlets, const pump &model)
{
    const auto cooled = model.ratedTemperatureRange(cooling), heated = model.ratedTemperatureRange(heating);
    return {cooled && inlets[cooling].temperature > cooled->second,
            heated && inlets[heating].temperature < heated->first};
}

// Call this after the last time step. Calculates the results that need all steps, and stores the extreme temperatures
// of the fluid as those that the design shows.
void summariseAndMarkStorable(BoreholeRun &run, const pump *model, double years)
{
    BoreholeResults &results = run.results;
    calculateEnergyAndSeasonalCOP(results, years);
    if (model)
        results.inletOutOfRange = areOutsideRatings(results.inletPkMaxMin, *model);
    // So far, run.temperatures has the extremes of the steps with a load. In a step without a load, the fluid can be a
    // little warmer or colder still.
    for (const int side : {cooling, heating})
        run.temperatures.moveInlet(side, results.inletPkMaxMin[side].temperature);
    run.mayBeStored = true;
}

struct MonthLoads {
    Sides<double> average, peak; // Btu/(h·ft)
};

MonthLoads monthLoadsPerFoot(const Zone &zone, size_t monthOfYear, const HybridShare &share, double totalLength)
{
    MonthLoads loads;
    for (int side : {cooling, heating}) {
        const double total = zone.totalLoads[monthOfYear][side] * 1000; // Btu; the zone has kBtu
        const double peak = zone.peakLoads[monthOfYear][side];          // Btu/h
        loads.average[side] = total * share.energyShareOnLoop(side) / totalLength / 24 / daysInMonth[monthOfYear];
        loads.peak[side] = peak * share.peakShareOnLoop(side) / totalLength;
    }
    return loads;
}

// Call this when a side with a load has a new extreme. Stores the COP of the heat pump, and the temperatures at which
// the fluid enters and leaves it.
void storeLoadedExtreme(BoreholeRun &run, int side, double COP, double inletTemp, double outletTemp)
{
    run.results.timeStepPumpCOP[side] = COP;
    run.temperatures.inletTemp[side] = inletTemp;
    run.temperatures.outletTemp[side] = outletTemp;
}

// Calculates how much colder the ground gets by the heat that the months take from it. Each month first takes its
// average heat, and then for a few hours its peak.
//
// Call addAverage and addPeak in turn for each month. They can't be one call, because the peak depends on the
// temperature that addAverage returns.
class MonthlyPulses
{
public:
    // The temperature of the ground is calculated for the moment when a month's peak begins, a few hours before the end
    // of the month. The changes to an average happened when a month began: 1, 2, 3 and more months earlier, less the
    // hours of the peak. The changes to a peak happened exactly 1, 2, 3 and more months earlier. The peaks of cooling
    // and heating can last for different times, so their mean is used.
    MonthlyPulses(const Field &field, int months, const Sides<double> &hoursAtPeak)
        : m_hoursAtPeak(hoursAtPeak),
          m_dropByAverages(responses(field, months, (hoursAtPeak[cooling] + hoursAtPeak[heating]) / 2)),
          m_dropByPeaks(responses(field, months, 0))
    {
    }

    // Begins a month: the heat changes from the peak of the month before to this average. Returns by how many °F the
    // walls of the bores are colder than undisturbed ground when the peak of this month begins.
    double addAverage(const PumpedHeat &heat)
    {
        m_averageHeat = heat.fromGround();
        const double change = m_averageHeat - m_peakHeat;
        return m_dropByAverages.add(change) + m_dropByFormerPeaks;
    }

    // Ends the month: the heat changes from its average to this peak. The ground feels it from the next month on.
    void addPeak(const PumpedHeat &heat)
    {
        const auto [coolingHours, heatingHours] = m_hoursAtPeak;
        m_peakHeat = (heat.fromGround(cooling) * coolingHours + heat.fromGround(heating) * heatingHours)
                     / (coolingHours + heatingHours);
        const double change = m_peakHeat - m_averageHeat;
        m_dropByFormerPeaks = m_dropByPeaks.add(change);
    }

private:
    // Returns how strongly the ground responds 1, 2, 3 and more months after a change of the heat, each time less these
    // hours. All months have 31 days here. Only their loads are spread over the days that they really have.
    static std::vector<double> responses(const Field &field, int months, double hoursLess)
    {
        std::vector<double> byAge;
        for (int age = 1; age <= months; ++age)
            byAge.push_back(field.response((age * 31 * 24 - hoursLess) * 3600));
        return byAge;
    }

    Sides<double> m_hoursAtPeak;
    // By how many °F all changes to an average, and all changes to a peak, make the ground colder.
    RunningConvolution m_dropByAverages, m_dropByPeaks;
    double m_averageHeat = 0, m_peakHeat = 0; // Btu/(h·ft)
    double m_dropByFormerPeaks = 0;           // °F
};

// Returns how much colder the fluid enters the heat pumps during a peak than in the rest of the month. The result is in
// °F for each Btu/(h·ft) that the peak takes from the ground in addition to the month's average.
//
// During a peak, the wall of the bore gets colder, and the fluid gets colder still. This lowers the mean temperature of
// the fluid. The temperature at the inlet of the heat pumps falls less than this mean, because the fluid also gets
// warmer on its way through the bores.
Sides<double> inletDropsPerHeatAtPeak(const Field &field, const BoreholeDocument &document,
                                      const Sides<double> &hoursAtPeak)
{
    constexpr double eulerGamma = 0.5772;
    const double radius = document.boreholeDiameter() / 24 * metresPerFoot;
    Sides<double> drops;
    for (int side : {cooling, heating}) {
        const double reach = 4 * field.diffusivity * hoursAtPeak[side] * 3600;
        const double ground = std::max(logarithm(quotientOrThrow(reach, radius * radius)) - eulerGamma, 0.0);
        drops[side] = document.boreholeResistance + field.lineSource * ground - field.warmingPerHeat / 2;
    }
    return drops;
}

}

// Returns the loads of the design. Only designs with the loads of the Average Block window can be simulated, and this
// window has a single zone for the whole building.
static const Zone &wholeBuilding(const BoreholeDocument &document)
{
    return document.ZoneList[0];
}

static Notice noticeOfMissingCurves(const MiniPump &pump, Text consequence)
{
    const QString tail = ' ' + modResource::GetResString(consequence);
    if (pump.customPump)
        return {Text::NoCataloguePump, tail};
    return {.uiString = Text::MissingFromCatalogue, .tail = tail, .lead = pump.seriesName + ' ' + pump.name};
}

// Returns the reasons why the months can't be simulated.
static std::vector<Notice> obstaclesToMonths(const BoreholeDocument &document)
{
    std::vector<Notice> notices = noticesOfMissingMonths(wholeBuilding(document));
    if (notices.empty() && toInt16(document.numberOfYears * 12) <= 0)
        notices.push_back({Text::TimePeriodTooShort});
    return notices;
}

void simulateMonths(BoreholeRun &run, const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    const Zone &zone = wholeBuilding(document);
    if (const std::vector<Notice> obstacles = obstaclesToMonths(document); !obstacles.empty()) {
        addNewNotices(run.notices, obstacles);
        return;
    }
    const pump *model = pumps.activePump();
    if (!model)
        run.notices.push_back(noticeOfMissingCurves(zone.pump, Text::BareLoadsCount));

    const int months = toInt16(document.numberOfYears * 12);
    const Field field(document, run);
    const Sides<double> hoursAtPeak = simulatedHoursAtPeak(zone);
    const Sides<double> dropAtPeak = inletDropsPerHeatAtPeak(field, document, hoursAtPeak);
    MonthlyPulses pulses(field, months, hoursAtPeak);
    const HeatPumps heatPumps{model, zone.pump.elt};
    const auto pumped = [&](const Sides<double> &loads, double enteringTemp) {
        constexpr double coldest = 15; // °F; for colder fluid, this simulation uses the power at 15 °F
        return heatPumps(std::max(enteringTemp, coldest), loads);
    };
    const auto loadsOf = [&](int month) {
        return monthLoadsPerFoot(zone, size_t(month - 1) % 12, run.share, field.totalLength);
    };
    const Sides<int> firstLoad = firstLoadedStepsOrZero(12, [&](int month) { return loadsOf(month).peak; });

    BoreholeResults &results = run.results;
    resetSimulationResults(results, document.groundTemperature);
    TimeStep step;
    field.setTemperatures(step, document.groundTemperature, 0);
    for (int month = 1; month <= months; ++month) {
        if (month % 64 == 0 && !control.proceed(double(month) / months))
            return;
        const MonthLoads loads = loadsOf(month);
        const PumpedHeat averageHeat = pumped(loads.average, step.EWTIn);
        const double footHours = field.totalLength * 24 * daysInMonth[size_t(month - 1) % 12];
        completeAndAddStepAndSumLoads(results, step, month, averageHeat, footHours);
        const double wallTemp = document.groundTemperature - pulses.addAverage(averageHeat);
        field.setTemperatures(step, wallTemp, averageHeat.fromGround());

        // The heat of the peak is calculated at the average temperature. It decides how far the temperature rises or
        // falls during the peak.
        const PumpedHeat peakHeat = pumped(loads.peak, step.EWTIn);
        pulses.addPeak(peakHeat);
        const auto changeAtPeak = [&](int side) {
            return (averageHeat.fromGround(side) - peakHeat.fromGround(side)) * dropAtPeak[side];
        };
        step.MaxEWTIn += std::max(changeAtPeak(cooling), 0.0);
        step.MinEWTIn += std::min(changeAtPeak(heating), 0.0);

        for (int side : {cooling, heating}) {
            const bool hasLoad = loads.peak[side] > 0, isFirstLoad = month == firstLoad[side];
            replaceIfNewExtreme(results.inletAvgMaxMin[side], {step.EWTIn, month}, side, isFirstLoad);
            replaceIfNewExtreme(results.outletAvgMaxMin[side], step.ExWTIn, side, isFirstLoad);
            const double inletTemp = side == cooling ? step.MaxEWTIn : step.MinEWTIn;
            const double outletTemp = inletTemp - peakHeat.fromGround(side) * field.warmingPerHeat;
            replaceIfNewExtreme(results.outletPkMaxMin[side], outletTemp, side, isFirstLoad);
            const bool isExtreme =
                replaceIfNewExtreme(results.inletPkMaxMin[side], {inletTemp, month}, side, isFirstLoad);

            // Power and COP are those at the temperature that the fluid then has.
            const PumpedHeat atPeakTemp = pumped(loads.peak, inletTemp);
            const double power = atPeakTemp.watts[side] / 1000 * field.totalLength; // kW
            results.peakPower[side] = std::max(results.peakPower[side], power);
            if (isExtreme && hasLoad)
                storeLoadedExtreme(run, side, atPeakTemp.COP(side), inletTemp, outletTemp);
        }
    }
    results.afterwards = step;
    results.hourly = false;
    summariseAndMarkStorable(run, model, document.numberOfYears);
}

// Returns the reason why the hours can't be simulated, or nothing if they can.
static std::optional<Notice> obstacleToHours(const BoreholeDocument &document, const pump *model)
{
    const Zone &zone = wholeBuilding(document);
    if (zone.hourlyLoads.size() != hoursPerYear || allZero(zone.hourlyLoads))
        return Notice{Text::RequiresHourlyLoads};
    if (toInt32(document.numberOfYears * hoursPerYear) <= 0)
        return Notice{Text::TimePeriodTooShort};
    if (!model)
        return noticeOfMissingCurves(zone.pump, Text::HourlySimulationCancelled);
    return {};
}

// Returns how strongly the ground responds 1, 2, 3 and more hours after a change of the heat.
static std::vector<double> hourlyResponses(const Field &field, int hours)
{
    std::vector<double> byAge(size_t(hours), 0);
    for (size_t age = 0; age < byAge.size(); ++age)
        byAge[age] = field.response(double(age + 1) * 3600);
    return byAge;
}

void simulateHours(BoreholeRun &run, const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    const Zone &zone = wholeBuilding(document);
    const pump *model = pumps.activePump();
    if (const std::optional<Notice> obstacle = obstacleToHours(document, model)) {
        run.notices.push_back(*obstacle);
        return;
    }

    const int hours = toInt32(document.numberOfYears * hoursPerYear);
    const HeatPumps heatPumps{model, zone.pump.elt};
    const Field field(document, run);
    RunningConvolution groundDrop(hourlyResponses(field, hours)); // by how many °F the bores get colder
    // Time step 1 uses the load of the second hour of the year, and time step 8760 that of the first hour.
    const auto loadsPerFoot = [&](int step) {
        Sides<double> loads; // Btu/(h·ft)
        for (int side : {cooling, heating})
            loads[side] = zone.hourlyLoads[size_t(step) % hoursPerYear][side] * 1000 * run.share.energyShareOnLoop(side)
                          / field.totalLength;
        return loads;
    };
    const Sides<int> firstLoad = firstLoadedStepsOrZero(hoursPerYear, loadsPerFoot);

    BoreholeResults &results = run.results;
    resetSimulationResults(results, document.groundTemperature);
    results.timeSteps.reserve(size_t(hours));
    // The sum of the loads starts with the first hour of the year, which is therefore added once more than the others.
    // The seasonal COP is calculated with this sum.
    for (int side : {cooling, heating})
        results.simulatedLoad[side] = zone.hourlyLoads[0][side] * run.share.energyShareOnLoop(side);
    TimeStep step;
    field.setTemperatures(step, document.groundTemperature, 0);
    for (int hour = 1; hour <= hours; ++hour) {
        if (hour % 512 == 0 && !control.proceed(double(hour) / hours))
            return;
        const Sides<double> loads = loadsPerFoot(hour);
        const PumpedHeat heat = heatPumps(step.EWTIn, loads);
        const double changeOfHeat = heat.fromGround() - step.Qin; // since the hour before
        completeAndAddStepAndSumLoads(results, step, hour, heat, field.totalLength);
        field.setTemperatures(step, document.groundTemperature - groundDrop.add(changeOfHeat), heat.fromGround());

        for (int side : {cooling, heating}) {
            const double power = step.sidePower[side]; // kW, because the step lasts an hour
            results.peakPower[side] = std::max(results.peakPower[side], power);
            const bool isFirstLoad = hour == firstLoad[side];
            replaceIfNewExtreme(results.outletAvgMaxMin[side], step.ExWTIn, side, isFirstLoad);
            const bool isExtreme =
                replaceIfNewExtreme(results.inletAvgMaxMin[side], {step.EWTIn, hour}, side, isFirstLoad);
            if (isExtreme && loads[side] > 0)
                storeLoadedExtreme(run, side, heat.COP(side), step.EWTIn, step.ExWTIn);
        }
    }
    results.afterwards = step;
    results.hourly = true;
    // Within an hour, the load doesn't change. So the extremes under the peak loads are those under the average loads.
    results.inletPkMaxMin = results.inletAvgMaxMin;
    results.outletPkMaxMin = results.outletAvgMaxMin;
    summariseAndMarkStorable(run, model, document.numberOfYears);
}

// Simulated loads that differ by a larger part from those of the design day belong to another building.
static constexpr double toleratedDifference = 0.1;

// Adds a notice if the peak loads that were simulated differ much from those of the design day.
static void warnIfPeaksDifferFromDesignDay(BoreholeRun &run, const BoreholeDocument &document)
{
    const Zone &building = wholeBuilding(document); // the only zone of a simulated design
    std::vector<double> peaksInNotice; // for each side the simulated peak load and that of the design day, kBtu/h
    bool differ = false;
    for (int side : {cooling, heating}) {
        double simulated = 0;
        if (document.timeModeValue == TimeMode::Hourly)
            for (const Sides<double> &load : building.hourlyLoads)
                simulated = std::max(simulated, load[side]);
        else
            for (const Sides<double> &load : building.peakLoads) // in Btu/h
                simulated = std::max(simulated, load[side] / 1000);
        const double ofDesignDay = run.results.unreducedPeakLoad[side];
        differ |= std::abs(simulated - ofDesignDay) > toleratedDifference * ofDesignDay;
        peaksInNotice.insert(peaksInNotice.end(), {simulated, ofDesignDay});
    }
    if (differ)
        run.notices.push_back({.uiString = Text::OtherLoadsSimulated,
                               .kind = Notice::Information,
                               .values = peaksInNotice,
                               .valueQuantity = &quantity::peakLoad});
}

// Adds a notice if the loads of all months together differ much from the peak load multiplied by the full-load hours.
static void warnIfAnnualLoadsDiffer(BoreholeRun &run, const BoreholeDocument &document)
{
    const Zone &building = wholeBuilding(document); // the only zone of a simulated design
    std::vector<double> annualLoads; // for each side the sum of the months and the load by full-load hours, kBtu
    bool differ = false;
    for (int side : {cooling, heating}) {
        const double simulated = summariseYear(building, side).total(), peak = run.results.unreducedPeakLoad[side];
        const double fullLoadHours = building.hours[side], byHours = peak * fullLoadHours;
        // Zones store whole hours, so half an hour can be due to rounding.
        const double tolerated = std::max(toleratedDifference * byHours, 0.5 * peak);
        differ |= fullLoadHours > 0 && std::abs(simulated - byHours) > tolerated;
        annualLoads.insert(annualLoads.end(), {simulated, byHours});
    }
    if (differ)
        run.notices.push_back({.uiString = Text::OtherAnnualLoadsSimulated,
                               .kind = Notice::Information,
                               .values = annualLoads,
                               .valueQuantity = &quantity::monthTotal});
}

void warnIfLoadsDifferFromDesignDay(BoreholeRun &run, const BoreholeDocument &document)
{
    if (!run.mayBeStored)
        return;
    warnIfPeaksDifferFromDesignDay(run, document);
    if (document.timeModeValue == TimeMode::Monthly)
        warnIfAnnualLoadsDiffer(run, document);
}
