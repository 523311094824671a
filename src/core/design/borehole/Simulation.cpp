#include "Simulation.h"

#include "RunningConvolution.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/design/LoadsTransfer.h"
#include "core/heatpumps/PerformanceModel.h"
#include "core/loads/MonthlyLoads.h"

#include <algorithm>
#include <numbers>
#include <utility>

using std::numbers::pi;

namespace {

// The field as a simulation sees it, everything per foot of bore.
class Field
{
public:
    Field(const BoreholeDocument &document, const BoreholeRun &run)
        : m_document(document), m_table(run.results.gFunctionTable)
    {
        const BoreholeResults &results = run.results;
        const int governing = longerSide(results.totalLength);
        double flow = results.systemFlowRate[governing];
        totalLength = results.totalLength[governing];
        if (document.fixedLengthMode) {
            totalLength = run.numberOfBoreholes * document.fixedBoreLength;
            flow = std::max(results.systemFlowRate[cooling], results.systemFlowRate[heating]);
        }
        const double boreLength = metresPerFoot * quotient(totalLength, run.numberOfBoreholes); // m
        diffusivity = squareMetresPerSecond(document.soilDiffusivity);
        m_characteristicTime = quotient(boreLength * boreLength, 9 * diffusivity);
        if (m_characteristicTime == 0)
            throw RuntimeError(RuntimeError::DivisionByZero);
        const double capacity = modCalculations::flowCapacity(document.fluid.fluidDensity, document.fluid.specificHeat);
        warmingPerHeat = quotient(totalLength, flow * capacity);
        lineSource = quotient(1, 4 * pi * document.soilConductivity);
    }

    // °F at the borehole wall for each Btu/(h·ft), so long after it set in.
    double response(double seconds) const
    {
        return std::max(m_table.at(logarithm(seconds / m_characteristicTime)), 0.0) * 2 * lineSource;
    }

    void setTemperatures(TimeStep &step, double TBore, double heat) const
    {
        step.TBoreIn = TBore;
        step.TfIn = TBore - m_document.boreholeResistance * heat;
        step.EWTIn = step.MinEWTIn = step.MaxEWTIn = step.TfIn + heat * warmingPerHeat / 2;
        step.ExWTIn = 2 * step.TfIn - step.EWTIn;
    }

    double totalLength;    // ft
    double diffusivity;
    double warmingPerHeat; // °F between outlet and inlet of the loop for each Btu/(h·ft)
    double lineSource;     // 1/4πk

private:
    const BoreholeDocument &m_document;
    const modGFunction::GFunctionTable &m_table;
    double m_characteristicTime; // s
};

// What the heat pumps draw for loads in Btu/(h·ft), in W/ft.
struct PumpPower {
    const pump *model;
    Sides<double> elt;

    Sides<double> operator()(double enteringTemp, const Sides<double> &loads) const
    {
        return model ? LOGetWatts(*model, std::min(enteringTemp, 120.0), loads, elt) : Sides<double>{};
    }
};

bool allZero(const auto &loads)
{
    return std::ranges::all_of(loads, [](const Sides<double> &load) { return load == Sides<double>{}; });
}

// What remains for the ground of a side's energy.
double energyRest(const HybridShare &share, int side)
{
    return share.peakOnly[side] ? 1 : 1 - share.hybridPercent[side] / 100;
}

double groundHeat(int side, double load, double watts)
{
    return (side == cooling ? -load : load) - BtuPerWh * watts;
}

void resetExtremes(BoreholeResults &results, double groundTemperature)
{
    results.inletAvgMaxMin = results.inletPkMaxMin = {{{groundTemperature, 0}, {groundTemperature, 0}}};
    results.outletAvgMaxMin = results.outletPkMaxMin = {groundTemperature, groundTemperature};
    results.inletOutOfRange = {};
    results.peakPower = {};
    results.timeSteps.clear();
}

// The COP at the peak, from the load in kBtu/h and the power in kW.
double peakCOP(double load, double power)
{
    return quotientOrZero(load * 3.5 / 12, power);
}

void complete(BoreholeRun &run, const pump *model)
{
    const Sides<Extreme> &extremes = run.results.inletPkMaxMin;
    if (model)
        run.results.inletOutOfRange = {
            extremes[cooling].temperature > model->rating(cooling, warmestRating).temperature,
            extremes[heating].temperature < model->rating(heating, coldestRating).temperature};
    run.inletTemp = {extremes[cooling].temperature, extremes[heating].temperature};
    run.completed = true;
}

}

// Each month is an average pulse and a peak pulse behind it. What a month's average has brought about is seen in the
// next month's row.
void simulateMonths(BoreholeRun &run, const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    constexpr double monthLength = 31 * 86400; // s
    const Zone &zone = document.ZoneList[0];
    if (allZero(zone.totalLoads)) {
        run.notices.push_back({Text::RequiresMonthlyLoads});
        return;
    }
    const int months = toInt16(document.numberOfYears * 12);
    if (months <= 0) {
        run.notices.push_back({Text::TimePeriodTooShort});
        return;
    }
    const pump *model = pumps.activePump();
    if (!model)
        run.notices.push_back({Text::NoPumpUsed});
    const PumpPower power{model, zone.pump.elt};
    const Field field(document, run);

    const Sides<double> hoursAtPeak = simulatedHoursAtPeak(zone);
    const double peakHours = hoursAtPeak[cooling] + hoursAtPeak[heating];
    const double peakLength = peakHours / 2 * 3600;
    std::vector<double> afterAverage, afterPeak; // response of the average and peak pulses by their age in months
    for (int age = 1; age <= months; ++age) {
        afterAverage.push_back(field.response(age * monthLength - peakLength));
        afterPeak.push_back(field.response(age * monthLength));
    }
    Sides<double> shortTerm; // °F that each Btu/(h·ft) adds during the peak itself
    const double radius = document.boreholeDiameter() / 24 * metresPerFoot;
    for (int side : {cooling, heating}) {
        const double reach = 4 * field.diffusivity * hoursAtPeak[side] * 3600;
        shortTerm[side] = field.lineSource * std::max(logarithm(quotient(reach, radius * radius)), 0.0);
    }

    BoreholeResults &results = run.results;
    resetExtremes(results, document.groundTemperature);
    TimeStep step;
    field.setTemperatures(step, document.groundTemperature, 0);
    std::vector<double> averagePulses, peakPulses;
    double enteringTemp = document.groundTemperature, peakHeat = 0;
    Sides<double> energy{}, peakLoads{}, peakHeats{}; // the latter two of the month before
    bool heated = false;
    for (int month = 1; month <= months; ++month) {
        if (month % 64 == 0 && !control.proceed(double(month) / months))
            return;
        const size_t ofYear = size_t(month - 1) % 12;
        const int hours = 24 * daysInMonth[ofYear];
        enteringTemp = std::clamp(enteringTemp, 15.0, 120.0);
        Sides<double> loads;
        for (int side : {cooling, heating})
            loads[side] =
                zone.totalLoads[ofYear][side] * 1000 * energyRest(run.share, side) / field.totalLength / hours;
        const Sides<double> watts = power(enteringTemp, loads);
        const double heat =
            groundHeat(cooling, loads[cooling], watts[cooling]) + groundHeat(heating, loads[heating], watts[heating]);
        averagePulses.push_back(heat - peakHeat);
        step.timeCountIn = month;
        step.Qin = heat;
        for (int side : {cooling, heating}) {
            step.sidePower[side] = watts[side] * field.totalLength * hours / 1000;
            energy[side] += step.sidePower[side];
        }
        results.timeSteps.push_back(step);

        double drop = 0;
        for (size_t i = 0; i < averagePulses.size(); ++i)
            drop += afterAverage[averagePulses.size() - 1 - i] * averagePulses[i];
        for (size_t i = 0; i < peakPulses.size(); ++i)
            drop += afterPeak[peakPulses.size() - 1 - i] * peakPulses[i];
        field.setTemperatures(step, document.groundTemperature - drop, heat);
        step.MaxEWTIn -= shortTerm[cooling] * peakHeats[cooling];
        step.MinEWTIn -= shortTerm[heating] * peakHeats[heating];
        enteringTemp = step.EWTIn;

        const auto powerAt = [&](double temperature, int side) {
            return power(std::max(temperature, 15.0), peakLoads)[side] * field.totalLength / 1000;
        };
        if (step.EWTIn >= results.inletAvgMaxMin[cooling].temperature) {
            results.inletAvgMaxMin[cooling] = {step.EWTIn, month + 1};
            results.outletAvgMaxMin[cooling] = step.ExWTIn;
        }
        if (step.EWTIn <= results.inletAvgMaxMin[heating].temperature) {
            results.inletAvgMaxMin[heating] = {step.EWTIn, month + 1};
            results.outletAvgMaxMin[heating] = step.ExWTIn;
        }
        if (step.MaxEWTIn >= results.inletPkMaxMin[cooling].temperature) {
            results.inletPkMaxMin[cooling] = {step.MaxEWTIn, month + 1};
            results.outletPkMaxMin[cooling] = step.MaxEWTIn - peakHeats[cooling] * field.warmingPerHeat;
            results.peakPower[cooling] = powerAt(step.MaxEWTIn, cooling);
        }
        const bool firstHeatingPeak = peakLoads[heating] > 0 && !std::exchange(heated, true);
        if (firstHeatingPeak || step.MinEWTIn <= results.inletPkMaxMin[heating].temperature) {
            results.inletPkMaxMin[heating] = {step.MinEWTIn, month + 1};
            results.outletPkMaxMin[heating] = step.MinEWTIn - peakHeats[heating] * field.warmingPerHeat;
            results.peakPower[heating] = powerAt(step.MinEWTIn, heating);
        }

        for (int side : {cooling, heating})
            peakLoads[side] =
                zone.peakLoads[ofYear][side] * (1 - run.share.hybridPercent[side] / 100) / field.totalLength;
        const Sides<double> peakWatts = power(std::max(enteringTemp, 15.0), peakLoads);
        for (int side : {cooling, heating})
            peakHeats[side] = groundHeat(side, peakLoads[side], peakWatts[side]);
        peakHeat = (peakHeats[cooling] * hoursAtPeak[cooling] + peakHeats[heating] * hoursAtPeak[heating]) / peakHours;
        peakPulses.push_back(peakHeat - heat);
    }

    results.hourly = false;
    for (int side : {cooling, heating}) {
        double load = 0, peak = 0; // kBtu, kBtu/h
        for (size_t month = 0; month < 12; ++month) {
            load += zone.totalLoads[month][side] * energyRest(run.share, side);
            peak = std::max(peak, zone.peakLoads[month][side] * (1 - run.share.hybridPercent[side] / 100) / 1000);
        }
        results.seasonalCOP[side] = quotientOrZero(load / 12 / BtuPerWh, energy[side] / months);
        results.timeStepPumpCOP[side] = peakCOP(peak, results.peakPower[side]);
        results.annualEnergy[side] = energy[side] / document.numberOfYears;
    }
    complete(run, model);
}

void simulateHours(BoreholeRun &run, const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    constexpr size_t yearLength = hoursPerYear;
    const std::vector<Sides<double>> &hourlyLoads = document.ZoneList[0].hourlyLoads;
    if (hourlyLoads.size() != yearLength) {
        run.notices.push_back({Text::RequiresHourlyLoads});
        return;
    }
    if (allZero(hourlyLoads)) {
        run.notices.push_back({Text::RequiresMonthlyLoads});
        return;
    }
    const int hours = toInt32(document.numberOfYears * yearLength);
    if (hours <= 0) {
        run.notices.push_back({Text::TimePeriodTooShort});
        return;
    }
    const pump *model = pumps.activePump();
    if (!model) {
        run.notices.push_back({Text::NoPumpUsed, " " + modResource::GetResString(Text::HourlySimulationCancelled)});
        return;
    }
    const PumpPower power{model, document.ZoneList[0].pump.elt};
    const Field field(document, run);
    std::vector<double> response(size_t(hours), 0);
    for (size_t age = 0; age < response.size(); ++age)
        response[age] = field.response(double(age + 1) * 3600);
    RunningConvolution drop(std::move(response));

    BoreholeResults &results = run.results;
    resetExtremes(results, document.groundTemperature);
    results.timeSteps.reserve(size_t(hours));
    TimeStep step;
    field.setTemperatures(step, document.groundTemperature, 0);
    Sides<double> share, energy{};
    results.simulatedLoad = {};
    for (int side : {cooling, heating}) {
        share[side] = energyRest(run.share, side);
        results.simulatedLoad[side] = hourlyLoads[0][side] * share[side];
    }
    double heat = 0;
    for (int hour = 1; hour <= hours; ++hour) {
        if (hour % 512 == 0 && !control.proceed(double(hour) / hours))
            return;
        const Sides<double> &building = hourlyLoads[size_t(hour) % yearLength];
        const double perFoot = 1000 / field.totalLength;
        const Sides<double> loads{building[cooling] * share[cooling] * perFoot,
                                  building[heating] * share[heating] * perFoot};
        const Sides<double> watts = power(step.EWTIn, loads);
        const double before = heat;
        heat =
            groundHeat(cooling, loads[cooling], watts[cooling]) + groundHeat(heating, loads[heating], watts[heating]);
        step.timeCountIn = hour;
        step.Qin = heat;
        for (int side : {cooling, heating}) {
            step.sidePower[side] = watts[side] * field.totalLength / 1000;
            energy[side] += step.sidePower[side];
            results.simulatedLoad[side] += building[side] * share[side];
        }
        results.timeSteps.push_back(step);

        field.setTemperatures(step, document.groundTemperature - drop.add(heat - before), heat);
        if (step.EWTIn >= results.inletAvgMaxMin[cooling].temperature) {
            results.inletAvgMaxMin[cooling] = {step.EWTIn, hour};
            results.outletAvgMaxMin[cooling] = step.ExWTIn;
            results.peakPower[cooling] = step.sidePower[cooling];
        }
        if (step.EWTIn <= results.inletAvgMaxMin[heating].temperature) {
            results.inletAvgMaxMin[heating] = {step.EWTIn, hour};
            results.outletAvgMaxMin[heating] = step.ExWTIn;
            results.peakPower[heating] = step.sidePower[heating];
        }
    }

    results.hourly = true;
    results.inletPkMaxMin = results.inletAvgMaxMin;
    for (int side : {cooling, heating}) {
        results.outletPkMaxMin[side] = results.inletPkMaxMin[side].temperature;
        results.seasonalCOP[side] = quotientOrZero(
            results.simulatedLoad[side] / BtuPerWh / (document.numberOfYears * yearLength), energy[side] / hours);
        results.timeStepPumpCOP[side] = peakCOP(results.unreducedPeakLoad[side] * share[side], results.peakPower[side]);
        results.annualEnergy[side] = energy[side] / document.numberOfYears;
    }
    complete(run, model);
}
