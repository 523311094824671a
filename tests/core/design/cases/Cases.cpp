#include "Cases.h"

#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "core/design/borehole/BoreholeRun.h"
#include "core/loads/MonthlyLoads.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

struct Case {
    BoreholeDocument document;
    bool residential = false, hybridRecalculation = false;
    std::optional<pump> model; // of the simulations
};

struct Pumps : PumpRating {
    explicit Pumps(const Case &example) : example(example) {}
    std::vector<Zone> zonesAt(const Sides<double> &) override { return example.document.ZoneList; }
    bool hasAverageBlock() const override { return true; }
    const pump *activePump() const override { return example.model ? &*example.model : nullptr; }
    const Case &example;
};

struct NoControl : RunControl {
    bool proceed(double) override { return true; }
};

// Values and lists of values in any depth. A name that the file lacks leaves the start value.

void read(const QJsonValue &json, double &value) { value = json.toDouble(); }
void read(const QJsonValue &json, int &value) { value = toInt32(json.toDouble()); }
void read(const QJsonValue &json, bool &value) { value = json.toBool(json.toDouble() != 0); }

template <class Value, size_t size> void read(const QJsonValue &json, std::array<Value, size> &values)
{
    for (size_t i = 0; i < size; ++i)
        read(json[qsizetype(i)], values[i]);
}

template <class Value> void read(const QJsonValue &json, std::vector<Value> &values)
{
    values.resize(size_t(json.toArray().size()));
    for (size_t i = 0; i < values.size(); ++i)
        read(json[qsizetype(i)], values[i]);
}

template <class Value> void read(const QJsonObject &json, const char *name, Value &value)
{
    if (!json[name].isUndefined() && !json[name].isNull())
        read(json[name], value);
}

// By side in the file, by power in the pump.
template <size_t size> void readCurve(const QJsonValue &json, std::array<Sides<double>, size> &curve)
{
    for (size_t power = 0; power < size; ++power)
        for (int side : {0, 1})
            curve[power][side] = json[side][qsizetype(power)].toDouble();
}

void readZone(const QJsonObject &json, Zone &zone)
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
    if (json["hourlyLoads"].isArray())
        read(json, "hourlyLoads", zone.hourlyLoads);
}

void readDesign(const QJsonObject &json, Case &example)
{
    BoreholeDocument &document = example.document;
    for (const QJsonValue &zone : json["zones"].toArray())
        readZone(zone.toObject(), document.ZoneList.emplace_back());
    read(json, "residential", example.residential);
    read(json, "hybridRecalculation", example.hybridRecalculation);
    read(json, "timeModeValue", document.timeModeValue);
    read(json, "numberOfYears", document.numberOfYears);
    read(json, "inletTemp", document.inletTemp);
    read(json, "outletTemp", document.outletTemp);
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
    read(json, "gridCoordinates", document.gridTable);
    document.useExternalGridFile = json["gridCoordinates"].isArray();
    read(json, "fixedLengthMode", document.fixedLengthMode);
    read(json, "fixedBoreLength", document.fixedBoreLength);
    read(json, "hybridPercent", document.hybridPercent);
    read(json, "peakOnly", document.peakOnly);
    read(json, "coolingRange", document.coolingRange);
}

pump readPump(const QJsonObject &json)
{
    pump model = NewPump(0);
    model.name = "1";
    model.ewt[3].flowRate[0].flowRate = 1;
    model.ewt[3].flowRate[1].flowRate = 2;
    readCurve(json["capacity"], model.coefficients.capacity);
    readCurve(json["watts"], model.coefficients.watts);
    readCurve(json["capacityCorrection"], model.coefficients.capacityCorrection);
    readCurve(json["wattsCorrection"], model.coefficients.wattsCorrection);
    return model;
}

// The loads that only simulations need belong to the first zone.
void readSimulation(const QJsonObject &json, Case &example)
{
    if (example.document.ZoneList.empty())
        return;
    Zone &zone = example.document.ZoneList[0];
    readZone(json, zone);
    if (json["pump"].isObject()) {
        example.model = readPump(json["pump"].toObject());
        read(json["pump"].toObject(), "elt", zone.pump.elt);
    }
    if (json["monthFactor"].isArray()) { // hourly loads are their products
        std::array<Sides<double>, 12> monthFactor{};
        std::array<Sides<double>, 24> dayFactor{};
        read(json, "monthFactor", monthFactor);
        read(json, "dayFactor", dayFactor);
        for (size_t month = 0; month < 12; ++month)
            for (int hour = 0; hour < 24 * daysInMonth[month]; ++hour)
                zone.hourlyLoads.push_back({monthFactor[month][0] * dayFactor[size_t(hour) % 24][0],
                                            monthFactor[month][1] * dayFactor[size_t(hour) % 24][1]});
    }
}

QJsonValue write(double value) { return value; }
QJsonValue write(const Extreme &extreme) { return QJsonArray{extreme.temperature, extreme.step}; }

template <class Value, size_t size> QJsonValue write(const std::array<Value, size> &values)
{
    QJsonArray array;
    for (const Value &value : values)
        array.append(write(value));
    return array;
}

QJsonObject write(const TimeStep &step)
{
    return {{"step", step.timeCountIn}, {"Qin", step.Qin}, {"PowerIn", step.PowerIn()}, {"TBoreIn", step.TBoreIn},
            {"TfIn", step.TfIn}, {"ExWTIn", step.ExWTIn}, {"EWTIn", step.EWTIn}, {"MinEWTIn", step.MinEWTIn},
            {"MaxEWTIn", step.MaxEWTIn}};
}

QJsonObject write(const BoreholeRun &run, bool hybridRecalculation)
{
    const BoreholeResults &results = run.results;
    QJsonArray messages;
    for (const Notice &notice : run.notices)
        messages.append(notice.uiString);
    QJsonObject hybrid{{"condenserCapacity", results.condenserCapacity},
                       {"coolingTowerHours", results.coolingTowerHours},
                       {"minCondenserCapacity", results.minCondenserCapacity},
                       {"coolingTowerFlowRate", results.coolingTowerFlowRate},
                       {"boilerCapacity", results.boilerCapacity}};
    return {{"messages", messages},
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
            {"hybrid", hybridRecalculation ? QJsonValue(hybrid) : QJsonValue()},
            {"groundResistance", write(results.groundResistance)},
            {"systemFlowRate", write(results.systemFlowRate)},
            {"inletTemp", write(run.inletTemp)},
            {"outletTemp", write(run.outletTemp)},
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
            {"numberOfTimeSteps", results.numberOfTimeSteps()}};
}

QString text(const QJsonValue &value)
{
    if (value.isObject())
        return QJsonDocument(value.toObject()).toJson(QJsonDocument::Compact);
    if (value.isArray())
        return QJsonDocument(value.toArray()).toJson(QJsonDocument::Compact);
    return value.isUndefined() ? "nothing" : value.isNull() ? "null" : QString::number(value.toDouble(), 'g', 12);
}

// The first place where two values differ, and how.
QString difference(const QString &place, const QJsonValue &expected, const QJsonValue &actual, double tolerance)
{
    if (expected.isObject() && actual.isObject()) {
        const QJsonObject members = expected.toObject();
        for (auto member = members.begin(); member != members.end(); ++member) {
            const QString inside =
                difference(place + '.' + member.key(), member.value(), actual[member.key()], tolerance);
            if (!inside.isEmpty())
                return inside;
        }
        return {};
    }
    if (expected.isArray() && actual.isArray() && expected.toArray().size() == actual.toArray().size()) {
        for (qsizetype i = 0; i < expected.toArray().size(); ++i) {
            const QString inside =
                difference(place + '(' + QString::number(i) + ')', expected[i], actual[i], tolerance);
            if (!inside.isEmpty())
                return inside;
        }
        return {};
    }
    if (expected == actual)
        return {};
    const double value = expected.toDouble(expected.toBool()), allowed = std::max(tolerance * std::abs(value), 1e-6);
    if ((expected.isDouble() || expected.isBool()) && actual.isDouble()
        && std::abs(actual.toDouble() - value) <= allowed)
        return {};
    return place.mid(1) + ": " + text(actual) + " instead of " + text(expected);
}

QString run(const QJsonObject &json)
{
    Case example;
    const QJsonObject in = json["in"].toObject();
    readDesign(in["design"].isObject() ? in["design"].toObject() : in, example);
    readSimulation(in, example);

    const QString function = json["function"].toString();
    const bool monthly = function == "CATimeDataCommand_Click", hourly = function == "CATimeDataHourlyCommand_Click";
    if (!monthly && !hourly && function != "CACalculateCommand_Click")
        return "unknown function \"" + function + '"';
    const QJsonObject expected = json["out"].toObject();
    if (expected.isEmpty())
        return "nothing to compare with";
    Pumps pumps(example);
    NoControl control;
    const HybridShare share = example.hybridRecalculation ? HybridShare(example.document) : HybridShare();
    BoreholeRun result = calculateBorehole(example.document, share, pumps, control, example.residential);
    if ((monthly || hourly) && example.document.timeModeValue == 0) {
        takeRun(example.document, std::move(result));
        result = simulateBorehole(example.document, hourly, pumps, control);
    }

    QJsonObject actual = write(result, example.hybridRecalculation);
    QJsonArray steps;
    for (const QJsonValue &step : expected["steps"].toArray()) {
        const int number = step["step"].toInt();
        const bool there = number >= 1 && number <= result.results.numberOfTimeSteps();
        steps.append(there ? QJsonValue(write(result.results.timeSteps[size_t(number) - 1])) : QJsonValue());
    }
    actual["steps"] = steps;
    return difference({}, expected, actual, json["tolerance"].toDouble(1e-5));
}

}

std::vector<CaseOutcome> runCases(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        throw RuntimeError(RuntimeError::FileNotFound, path);
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(file.readAll(), &error);
    const QJsonArray cases = document["cases"].toArray();
    if (cases.isEmpty())
        throw RuntimeError::worded(RuntimeError::InvalidCall,
                                   path + ": " + (document.isNull() ? error.errorString() : "no cases"));

    std::vector<CaseOutcome> outcomes;
    for (const QJsonValue &example : cases) {
        CaseOutcome &outcome = outcomes.emplace_back(example["id"].toString());
        try {
            outcome.difference = run(example.toObject());
        } catch (...) {
            outcome.difference = currentError().message();
        }
    }
    return outcomes;
}
