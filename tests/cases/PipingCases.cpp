/*
 * Runs one worked example of a piping calculation, from JSON to JSON. The example's input first
 * fills a document, then its steps edit that document one target after another, and the calculated
 * network is written out with its notices. The static overloads of read() and write() handle the
 * piping structs, and the templates of Json.h extend them to lists. Members read by name keep
 * their former value when the JSON leaves them out, so the state before each read() matters. A
 * refused or unknown step throws, which ends the whole case.
 */
#include "Cases.h"
#include "Json.h"

#include "core/piping/ElementEdits.h"
#include "core/piping/PipingRun.h"
#include "core/piping/PumpLinks.h"
#include "core/piping/TreeEdits.h"

#include <map>

// Size and type are not written to the pipe directly. They are collected as a pair and handed to
// choose() together, once both are known.
static void read(const QJsonValue &json, Pipe &pipe)
{
    // Starts from the present size and type, so that an edit with only a "pipeSize" keeps the type
    // of the pipe.
    CataloguePipe choice{pipe.pipeSize, pipe.pipeType};
    read(json, "name", pipe.name);
    read(json, "length", pipe.length);
    read(json, "extraEqvLength", pipe.extraEqvLength);
    read(json, "pipeSize", choice.pipeSize);
    read(json, "pipeType", choice.pipeType);
    pipe.choose(choice);
}

static void read(const QJsonValue &json, PipeFitting &fitting)
{
    // Clears the fitting first. Unlike a pipe, it keeps nothing from an earlier edit, so a case
    // has to name every member that matters.
    fitting = {};
    read(json, "name", fitting.name);
    read(json, "pipeSize", fitting.pipeSize);
    read(json, "pipeType", fitting.pipeType);
    // A missing ID counts as `none`. Size and type are read before this call because it receives
    // the fitting with both already set.
    chooseFittingType(fitting, json["fittingTypeID"].toInt(PipeFitting::none));
    // Only a fitting of type `other` takes its length and volume from the case. For the remaining
    // types these two members of the JSON are ignored.
    if (fitting.fittingTypeID == PipeFitting::other) {
        read(json, "eqvLength", fitting.eqvLength);
        read(json, "volume", fitting.volume);
    }
}

// Overwrites only what the step names. doStep() passes a copy of the preset for the module kind,
// so the rest comes from there.
static void read(const QJsonValue &json, ModuleSettings &settings)
{
    read(json, "returnType", settings.returnType);
    read(json, "sectionOutletNumber", settings.sectionOutletNumber);
    read(json, "sectionOutletSeparation", settings.sectionOutletSeparation);
    read(json, "sectionOutletExtraSeparation", settings.sectionOutletExtraSeparation);
    read(json, "sectionOutletPipeSize", settings.sectionOutletPipeSize);
    read(json, "sectionOutletPipeType", settings.sectionOutletPipeType);
    read(json, "leadPipeDistance", settings.leadPipeDistance);
    read(json, "leadPipeExtraDistance", settings.leadPipeExtraDistance);
    read(json, "leadPipeSize", settings.leadPipeSize);
    read(json, "leadPipeType", settings.leadPipeType);
    read(json, "circuitPipeSize", settings.circuitPipeSize);
    read(json, "circuitPipeType", settings.circuitPipeType);
    read(json, "oneWayCircuitLength", settings.oneWayCircuitLength);
    read(json, "oneWayCircuitExtraLength", settings.oneWayCircuitExtraLength);
    read(json, "circuitsPerParallelLoop", settings.circuitsPerParallelLoop);
    read(json, "circuitsPerOneWayLength", settings.circuitsPerOneWayLength);
}

static void read(const QJsonValue &json, PipingDocument &document)
{
    read(json, "flowRate", document.flowRate);
    read(json, "purgingVelocityLimits", document.purgingVelocityLimits);
    // A missing flow case reads as 0 and selects the first entry. An index outside the list, also
    // a negative one, makes at() throw.
    document.flowCase = flowCases.at(size_t(json["flowCase"].toInt()));
    // Without a numeric fluid type the freeze point is not read either, and the table is not
    // applied.
    if (json["fluidType"].isDouble()) {
        read(json, "fluidType", document.fluid.fluidType);
        read(json, "freezePoint", document.fluid.freezePoint);
        applyAntifreezeTable(document.fluid);
    }
    // Read after the table is applied, so that a density or viscosity given in the case wins over
    // what the table call may have set.
    read(json, "fluidDensity", document.fluid.fluidDensity);
    read(json, "fluidViscosity", document.fluid.fluidViscosity);

    bool autoFlow = false, autoSize = false;
    read(json, "autoFlow", autoFlow);
    read(json, "autoSize", autoSize);
    // "autoSize" counts only together with "autoFlow". Alone, it leaves the automation of the
    // document as it is.
    if (autoFlow)
        document.purgeAutomation = autoSize ? PurgeAutomation::FlowAndSize : PurgeAutomation::Flow;
    // The case lists the indexes of the available sizes: [2, 3] sets entries 2 and 3 to true and
    // the others to false. An empty list makes no size available, while a missing one keeps the
    // document's own choice.
    if (json["availablePipeSizes"].isArray()) {
        for (int size = 0; size < listedPipeSizeCount; ++size)
            document.availablePipeSizes[size] = json["availablePipeSizes"].toArray().contains(size);
    }
}

// Turns a failed condition into an exception with the given text. Nothing in runPipingCase()
// catches it, so the remaining steps are not run.
static void require(bool done, const QString &otherwise)
{
    if (!done)
        throw RuntimeError::withMessage(RuntimeError::InvalidCall, otherwise);
}

// Applies one step to one target. The command is looked up among the elements, then among the
// modules, and then compared with the single commands; "Edit" comes last, so that any other text
// ends in an error.
static void doStep(PipingDocument &document, const QJsonValue &step, const QString &target)
{
    static const std::map<QString, UnitType> elements{{"Add Pipe Pair", UnitType::PipePair},
                                                      {"Add Reverse Return Pipe Pair", UnitType::ReverseReturn},
                                                      {"Add Circuit", UnitType::Circuit}};
    static const std::map<QString, ModuleKind> modules{
        {"Add GHX Module", ghxModule}, {"Add Subheader", manifold}, {"Add Pre Subheader", ultraManifold}};
    const QString command = step["command"].toString();

    if (elements.contains(command)) {
        addElement(document, elements.at(command), target);
    } else if (modules.contains(command)) {
        const ModuleKind kind = modules.at(command);
        // A copy, so that reading the step's settings into it does not alter the preset for later
        // modules of this kind.
        ModuleSettings settings = document.presets[kind];
        read(step, settings);
        addModule(document, kind, settings, step["groupName"].toString(freeGroupName(document.network, kind)), target);
    } else if (command == "Paste Node" || command == "Move") {
        // Both functions are called in the same way and report a refusal as text. An empty text
        // means that the element was placed.
        const auto place = command == "Move" ? moveElement : pasteElement;
        const QString refusal = place(document, step["source"].toString(), target).refusal;
        require(refusal.isEmpty(), refusal);
    } else if (command == "Delete Node") {
        deleteElement(document, target);
    } else if (command == "Add Circulation Pump") {
        addCirculationPump(document, target);
    } else {
        require(command == "Edit", "unknown command \"" + command + '"');
        PipingUnit *unit = document.network.find(target);
        // Must come before the reads below, which dereference the pointer.
        require(unit, "no element \"" + target + '"');
        // The pipe keeps what the step does not name, but each fitting given is built anew by its
        // own read().
        read(step, "pipeSection", unit->pipeSection);
        read(step, "fittingList", unit->fittingList);
    }
}

// Picks one member out of the results for each flow case and writes the values as an array.
// Velocities of 1.5 and 2 in two flow cases become [1.5, 2].
template <class Flow> static QJsonValue write(const ByFlowCase<Flow> &flows, double Flow::*member)
{
    return write(flows | std::views::transform(member));
}

// The volume is calculated at the time of writing, while diameter and flow results are taken as
// they are stored in the pipe.
static QJsonValue write(const Pipe &pipe)
{
    return QJsonObject{{"name", pipe.name},
                       {"length", pipe.length},
                       {"extraEqvLength", pipe.extraEqvLength},
                       {"pipeSize", pipe.pipeSize},
                       {"pipeType", pipe.pipeType},
                       {"pipeDiameter", write(pipe.pipeDiameter)},
                       {"pipeFluidVolume", pipe.CalculateVolume()},
                       {"flowRate", write(pipe.pipeFlowInfo, &FlowInfo::flowRate)},
                       {"velocity", write(pipe.pipeFlowInfo, &FlowInfo::velocity)},
                       {"reynoldsNumber", write(pipe.pipeFlowInfo, &FlowInfo::reynoldsNumber)},
                       {"pressureDrop", write(pipe.pipeFlowInfo, &FlowInfo::pressureDrop)},
                       {"resistanceCoefficient", write(pipe.pipeFlowInfo, &FlowInfo::resistanceCoefficient)}};
}

// Writes only the pressure drops, one for each flow case. A list of fittings therefore becomes a
// list of lists, which the unit shows as "fittingPressureDrop".
static QJsonValue write(const PipeFitting &fitting)
{
    return write(fitting.fittingFlowInfo, &FlowInfo::pressureDrop);
}

// The parent is stored as an index into the units of the network, hence the second parameter. It
// is written as a key, and as an empty text for a unit without a parent.
static QJsonValue write(const PipingUnit &unit, const PipingNetwork &network)
{
    const auto result = [&unit](double FlowResults::*member) { return write(unit.flowResults, member); };
    return QJsonObject{
        {"parentKey", unit.parent == PipingNetwork::none ? "" : network.units[unit.parent].key},
        {"unitType", write(unit.unitType)},
        {"name", unit.name},
        {"groupName", unit.groupName},
        {"fittingCategoryCount", unit.fittingCategoryCount},
        {"localEquivalentResistanceCoefficient", result(&FlowResults::localEquivalentResistanceCoefficient)},
        {"childEquivalentResistanceCoefficient", result(&FlowResults::childEquivalentResistanceCoefficient)},
        {"totalEquivalentResistanceCoefficient", result(&FlowResults::totalEquivalentResistanceCoefficient)},
        {"localEquivalentFlowRate", result(&FlowResults::localEquivalentFlowRate)},
        {"childEquivalentFlowRate", result(&FlowResults::childEquivalentFlowRate)},
        {"localPressureDrop", result(&FlowResults::localPressureDrop)},
        {"childPressureDrop", result(&FlowResults::childPressureDrop)},
        {"childPressureDropMax", result(&FlowResults::childPressureDropMax)},
        {"branchTotalPressureDrop", result(&FlowResults::branchTotalPressureDrop)},
        {"localFluidVolume", unit.localFluidVolume},
        {"childFluidVolume", unit.childFluidVolume},
        {"branchTotalFluidVolume", unit.branchTotalFluidVolume},
        {"pipeSection", write(unit.pipeSection)},
        {"fittingPressureDrop", write(unit.fittingList)}};
}

static QJsonValue write(const CirculationPumpInfo &pump)
{
    return QJsonObject{{"name", pump.name},
                       {"associationKey", pump.associationKey},
                       {"associatedName", pump.associatedName},
                       {"flowRate", pump.flowRate},
                       {"pressureDrop", pump.pressureDrop}};
}

// Writes the text itself, whereas the overload for Notice in Json.h writes only a number.
static QJsonValue write(const PipingNotice &notice)
{
    return QJsonObject{{"text", notice.text}, {"key", notice.key}};
}

QJsonObject runPipingCase(const Case &example)
{
    PipingDocument document;
    read(example.in, document);
    for (const QJsonValue &step : example.in["steps"].toArray()) {
        // A target is one key or a list of keys. A single one is wrapped into a list, so ["A",
        // "B"] runs the step twice and "A" runs it once.
        for (const QJsonValue &target : step["target"].toArray({step["target"]}))
            doStep(document, step, target.toString());
    }

    // Lets the calculation run to its end, as proceed() never asks it to stop.
    struct : RunControl {
        bool proceed(double) override { return true; }
    } control;
    const PipingRun run = calculatePiping(document, control);
    // If the run returns no document, the one left by the steps is written, next to the notices of
    // the run.
    document = run.document.value_or(document);

    QJsonObject units;
    // The units are stored by key, so two units with the same key would leave one entry. The
    // "unitCount" below is taken from the list and would reveal the difference.
    for (const PipingUnit &unit : document.network.units)
        units.insert(unit.key, write(unit, document.network));
    return {{"messages", write(run.notices)},       {"unitCount", int(document.network.units.size())},
            {"keyCounter", document.network.keyCounter}, {"flowRate", write(document.flowRate)},
            {"units", units},                       {"circPump", write(document.circPump)}};
}
