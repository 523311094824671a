/*
 * Runs a borehole case from its JSON input to a JSON object with the results. The input fills a
 * Design, which the calculation reaches in two ways: directly through its document, and through
 * Pumps, which answers from the same Design. A simulation builds on a finished design calculation,
 * so the design is calculated first and stored in the document before the simulation starts. The
 * names in the JSON belong to the case files and must stay as they are even if a member is
 * renamed.
 */
#include "Cases.h"

#include "Json.h"
#include "core/design/borehole/BoreholeRun.h"
#include "core/loads/MonthlyLoads.h"

namespace {

struct Design {
    BoreholeDocument document;
    bool hybridRecalculation = false;
    std::optional<pump> model; // the heat pump, which only simulations need
};

// Gives the calculation the zones exactly as the case lists them, whatever values it passes, so no
// pump is rated anew. It keeps a reference to the design: the design must outlive it, and changes
// to the document during a case are seen here too.
struct Pumps : PumpRating {
    explicit Pumps(const Design &design) : design(design) {}
    const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return design.document.ZoneList; }
    bool hasAverageBlock() const override { return true; }
    // Null if the case has no pump. Otherwise the pointer leads into the design and is valid only
    // as long as the model there.
    const pump *activePump() const override { return design.model ? &*design.model : nullptr; }
    const Design &design;
};

// Lets a run go on to its end, since there is no user who could stop it.
struct NoControl : RunControl {
    bool proceed(double) override { return true; }
};

}

// Reads the coefficients of a polynomial. The file lists them by side, and then by power. `curve` has them the other
// way round.
template <size_t size> static void readCurve(const QJsonValue &json, std::array<Sides<double>, size> &curve)
{
    // The third number of a side goes to curve[2][side]. A number that the file lacks becomes 0.
    for (size_t power = 0; power < size; ++power)
        for (int side : {cooling, heating})
            curve[power][side] = json[side][qsizetype(power)].toDouble();
}

static void readZone(const QJsonObject &json, Zone &zone)
{
    read(json, "gains", zone.gains);
    read(json, "days", zone.days);
    read(json, "hours", zone.hours);
    read(json, "capacity", zone.pump.capacity);
    read(json, "watts", zone.pump.watts);
    read(json, "number", zone.pump.number);
    read(json, "elt", zone.pump.elt);
    read(json, "elf", zone.pump.elf);
    read(json, "totalLoads", zone.totalLoads);
    read(json, "peakLoads", zone.peakLoads);
    read(json, "hoursAtPeak", zone.hoursAtPeak);
    // The hours are optional here, because a case can also give factors from which readSimulation
    // builds them.
    if (json["hourlyLoads"].isArray())
        read(json, "hourlyLoads", zone.hourlyLoads);
}

static void readDesign(const QJsonObject &json, Design &design)
{
    BoreholeDocument &document = design.document;
    for (const QJsonValue &zone : json["zones"].toArray())
        readZone(zone.toObject(), document.ZoneList.emplace_back());
    read(json, "residential", document.residential);
    read(json, "hybridRecalculation", design.hybridRecalculation);
    read(json, "timeModeValue", document.timeModeValue);
    read(json, "numberOfYears", document.numberOfYears);
    read(json, "inletTemp", document.inletTemp);
    read(json, "flowRate", document.flowRate);
    read(json, "specificHeat", document.fluid.specificHeat);
    read(json, "fluidDensity", document.fluid.fluidDensity);
    read(json, "extraKW", document.extraKW);
    read(json, "groundTemperature", document.groundTemperature);
    read(json, "soilConductivity", document.soilConductivity);
    read(json, "soilDiffusivity", document.soilDiffusivity);
    read(json, "radiationLimit", document.radiationLimit);
    read(json, "boreholeDiameter", document.typedBoreholeDiameter);
    read(json, "boreholeResistance", document.boreholeResistance);
    read(json, "patternRows", document.patternRows);
    read(json, "boreSeparation", document.boreSeparation);
    read(json, "boresPerCircuit", document.boresPerCircuit);
    read(json, "useGFunction", document.useGFunction);
    std::vector<std::array<double, 2>> metres;
    read(json, "gridCoordinates", metres);
    document.grid.units = Units::Metric;
    // The case gives metres, but the points are stored in feet, although the units of the grid are
    // metric: 3.048 m becomes 10 ft.
    for (const auto &[x, y] : metres)
        document.grid.points.push_back({x / metresPerFoot, y / metresPerFoot});
    // The presence of the list alone selects the external grid. The points come from the case, and
    // no grid file is read here.
    document.useExternalGridFile = json["gridCoordinates"].isArray();
    read(json, "fixedLengthMode", document.fixedLengthMode);
    read(json, "fixedBoreLength", document.fixedBoreLength);
    read(json, "hybridPercent", document.hybridPercent);
    read(json, "peakOnly", document.peakOnly);
    read(json, "coolingRange", document.tower.coolingRange);
}

// Puts the four curves of the case into a new water-to-air pump. The two rating flows are fixed at
// 1 and 2, so a case cannot choose them.
static pump readPump(const QJsonObject &json)
{
    pump model = NewPump(waterToAir);
    model.name = "1";
    model.ratingFlow(firstFlow) = 1;
    model.ratingFlow(secondFlow) = 2;
    readCurve(json["capacity"], model.coefficients.capacity);
    readCurve(json["watts"], model.coefficients.watts);
    readCurve(json["capacityCorrection"], model.coefficients.capacityCorrection);
    readCurve(json["wattsCorrection"], model.coefficients.wattsCorrection);
    return model;
}

// Reads the loads that only simulations need, into the first zone.
static void readSimulation(const QJsonObject &json, Design &design)
{
    if (design.document.ZoneList.empty())
        return;
    Zone &zone = design.document.ZoneList[0];
    // Reads the zone members that stand at the top level of the case into a zone that readDesign
    // has made, so readDesign has to run first.
    readZone(json, zone);
    if (json["pump"].isObject()) {
        design.model = readPump(json["pump"].toObject());
        // The case lists elt with the model, but it belongs to the pump of the zone.
        read(json["pump"].toObject(), "elt", zone.pump.elt);
    }
    if (json["monthFactor"].isArray()) { // an hourly load is the product of a month's and an hour's factor
        std::array<Sides<double>, 12> monthFactor{};
        std::array<Sides<double>, 24> dayFactor{};
        read(json, "monthFactor", monthFactor);
        read(json, "dayFactor", dayFactor);
        // Appends the hours of the year in order. Hour 25 of a month, counted from 0, gets the
        // month's factor times the day's factor 25 % 24 = 1. The two sides are multiplied
        // separately.
        for (size_t month = 0; month < 12; ++month)
            for (int hour = 0; hour < 24 * daysInMonth[month]; ++hour)
                zone.hourlyLoads.push_back({monthFactor[month][0] * dayFactor[size_t(hour) % 24][0],
                                            monthFactor[month][1] * dayFactor[size_t(hour) % 24][1]});
    }
}

// A list of two numbers: first the temperature, then the step.
static QJsonValue write(const Extreme &extreme) { return QJsonArray{extreme.temperature, extreme.step}; }

static QJsonObject write(const TimeStep &step)
{
    return {{"step", step.timeCountIn}, {"Qin", step.Qin}, {"PowerIn", step.PowerIn()}, {"TBoreIn", step.TBoreIn},
            {"TfIn", step.TfIn}, {"ExWTIn", step.ExWTIn}, {"EWTIn", step.EWTIn}, {"MinEWTIn", step.MinEWTIn},
            {"MaxEWTIn", step.MaxEWTIn}};
}

// Collects the results under the names that the case files use. The comparison looks only at
// members that a case expects, so a result can be added here without a change to existing cases.
static QJsonObject write(const BoreholeRun &run, const Design &design)
{
    const BoreholeResults &results = run.results;
    // Starts from a tower that has nothing but the cooling range of the document, so a capacity
    // chosen in the document does not carry over into the proposal.
    TowerAndBoiler proposed{.tower = {.coolingRange = design.document.tower.coolingRange}};
    proposed.applyShareKeepingChosenCapacity(run.share, {}, results, design.document.fluid);
    // These values are written only after a recalculation with a hybrid share. Otherwise "hybrid"
    // is null.
    QJsonObject hybrid{{"condenserCapacity", proposed.tower.condenserCapacity},
                       {"coolingTowerHours", proposed.tower.coolingTowerHours},
                       {"minCondenserCapacity", results.leastCondenserCapacity},
                       {"coolingTowerFlowRate", proposed.tower.coolingTowerFlowRate},
                       {"boilerCapacity", results.boilerCapacity}};
    // monthlyPeakPower and hourlyPeakPower both carry peakPower, whichever kind of simulation has
    // run.
    return {{"messages", write(run.notices)},
            {"peakLoad", write(results.peakLoad)},
            {"unreducedPeakLoad", write(results.unreducedPeakLoad)},
            {"peakBlock", write(results.peakBlock)},
            {"peakDemand", write(results.peakDemand)},
            {"totalCapacity", write(results.totalCapacity)},
            {"loadFactor", write(results.loadFactor)},
            {"pumpCOP", write(results.pumpCOP)},
            {"systemCOP", write(results.systemCOP)},
            {"seasonalCOP", write(results.seasonalCOP)},
            {"annualLoadTonHours", write(results.annualLoadTonHours)},
            {"annualGroundLoad", results.annualGroundLoad},
            {"hybrid", design.hybridRecalculation ? QJsonValue(hybrid) : QJsonValue()},
            {"groundResistance", write(results.groundResistance)},
            {"systemFlowRate", write(results.systemFlowRate)},
            {"inletTemp", write(run.temperatures.inletTemp)},
            {"outletTemp", write(run.temperatures.outletTemp)},
            {"numberOfBoreholes", run.numberOfBoreholes},
            {"temperaturePenalty", write(results.temperaturePenalty)},
            {"totalLength", write(results.totalLength)},
            {"heatCoolIndex", results.heatCoolIndex},
            {"inletAvgMaxMin", write(results.inletAvgMaxMin)},
            {"outletAvgMaxMin", write(results.outletAvgMaxMin)},
            {"inletPkMaxMin", write(results.inletPkMaxMin)},
            {"outletPkMaxMin", write(results.outletPkMaxMin)},
            {"monthlyPeakPower", write(results.peakPower)},
            {"hourlyPeakPower", write(results.peakPower)},
            {"timeStepPumpCOP", write(results.timeStepPumpCOP)},
            {"annualEnergy", write(results.annualEnergy)},
            {"steps", write(results.timeSteps)},
            {"numberOfTimeSteps", results.numberOfTimeSteps()}};
}

// Every case is calculated once. A case that asks for time data is then simulated as well if its
// time mode is DesignDay. In another time mode the first calculation is already the result.
QJsonObject runBoreholeCase(const Case &example)
{
    Design design;
    // A case without a "design" object has the design values at its top level, so the whole input
    // serves as the default.
    readDesign(example.in["design"].toObject(example.in), design);
    readSimulation(example.in, design);

    Pumps pumps(design);
    NoControl control;
    const HybridShare share = design.hybridRecalculation ? HybridShare(design.document) : HybridShare();
    BoreholeRun result = calculateBorehole(design.document, share, pumps, control);
    if (example.function != "CACalculateCommand_Click" && design.document.timeModeValue == TimeMode::DesignDay) {
        // Hands the run over to the document, from which the simulation takes its design. After
        // the move, result must not be read until it is assigned again.
        storeRunAndUpdateInputs(design.document, std::move(result));
        // The flag is true for the hourly command and false for CATimeDataCommand_Click.
        result = simulateBorehole(design.document, example.function == "CATimeDataHourlyCommand_Click", pumps, control);
    }
    return write(result, design);
}
