#include "PipingFile.h"

#include "CircuitTally.h"
#include "FittingCatalogue.h"
#include "PumpLinks.h"

#include "core/base/DocumentLines.h"
#include "core/calc/PipeSizes.h"

#include <QFileInfo>
#include <QHash>
#include <QSet>
#include <limits>

// Each of the following functions reads or writes some lines of a file. It reads them if `file` is a LineReader and
// writes them if `file` is a LineWriter, see LineFile.h. When writing, the values are const, so their types are `auto`.

static constexpr int largestWhole = std::numeric_limits<qint16>::max();

// Writes a line that no reader needs, such as a value that is calculated from others. When reading, skips the line.
template <ReaderOrWriter File> static void writeOrSkip(File &file, const auto &value)
{
    if constexpr (File::reading)
        file.next();
    else
        file.line(value);
}

// Reads or writes a number that is the same in all files. Throws an error if another number is read.
static void readOrWriteFixedNumber(ReaderOrWriter auto &file, int count)
{
    lineBetween(file, count, count, count);
}

// Reads or writes a line with fixed words, such as "Fluids Tab". Throws TypeMismatch if other words are read. The
// values in a file have no names, so this is the only way to notice that the lines before were misread.
template <ReaderOrWriter File> static void readOrWriteFixedWords(File &file, const QString &words)
{
    QString read = words;
    file.line(read);
    if (read.trimmed() != words)
        throw RuntimeError(RuntimeError::TypeMismatch);
}

// Reads or writes a flag as a line with 1 or 0. When reading, any other number than 1 means false. This is different
// for the flags that are read with file.line(): there, any other number than 0 means true.
template <ReaderOrWriter File> static void readOrWriteZeroOrOne(File &file, auto &flag)
{
    double number = flag;
    file.line(number);
    if constexpr (File::reading)
        flag = number == 1;
}

// Reads or writes a line with an index in a list of `count` entries. An index out of range becomes 0.
template <ReaderOrWriter File, class Choice>
static void readOrWriteIndexOrZero(File &file, Choice &choice, size_t count)
{
    int read = choice >= 0 && size_t(choice) < count ? int(choice) : 0;
    file.line(read);
    if constexpr (File::reading)
        choice = Choice(read >= 0 && size_t(read) < count ? read : 0);
}

static void readOrWriteWholeNumber(ReaderOrWriter auto &file, auto &number)
{
    lineBetween(file, number, -largestWhole - 1, largestWhole);
}

static void readOrWriteSizeAndType(ReaderOrWriter auto &file, auto &size, auto &type)
{
    lineBetween(file, size, 0, modPipeDiameterList::sizeCount - 1);
    lineBetween(file, type, 0, modPipeDiameterList::typeCount - 1);
}

static void readOrWriteEach(ReaderOrWriter auto &file, auto &...values)
{
    (file.line(values), ...);
}

static void readOrWriteFlows(ReaderOrWriter auto &file, auto &flows)
{
    for (auto &flow : flows)
        readOrWriteEach(file, flow.flowRate, flow.velocity, flow.reynoldsNumber, flow.pressureDrop,
                        flow.resistanceCoefficient);
}

static void readOrWritePipe(ReaderOrWriter auto &file, auto &pipe)
{
    readOrWriteEach(file, pipe.name, pipe.length);
    readOrWriteSizeAndType(file, pipe.pipeSize, pipe.pipeType);
    readOrWriteEach(file, pipe.extraEqvLength, pipe.pipeDiameter[pipeOutside], pipe.pipeDiameter[pipeInside]);
    writeOrSkip(file, pipe.CalculateVolume());
    readOrWriteFlows(file, pipe.pipeFlowInfo);
}

static void readOrWriteFitting(ReaderOrWriter auto &file, auto &fitting)
{
    lineBetween(file, fitting.fittingTypeID, PipeFitting::none, catalogueFittingCount - 1);
    file.line(fitting.name);
    readOrWriteSizeAndType(file, fitting.pipeSize, fitting.pipeType);
    readOrWriteEach(file, fitting.eqvLength, fitting.volume);
    readOrWriteFlows(file, fitting.fittingFlowInfo);
}

static void readOrWriteResults(ReaderOrWriter auto &file, auto &unit)
{
    constexpr int linesOfACase = 10;
    readOrWriteFixedNumber(file, flowCases.size());
    for (auto &results : unit.flowResults) {
        readOrWriteEach(file, results.localEquivalentResistanceCoefficient,
                        results.childEquivalentResistanceCoefficient, results.totalEquivalentResistanceCoefficient,
                        results.childPressureDrop, results.localEquivalentFlowRate, results.childEquivalentFlowRate,
                        results.localPressureDrop, results.childPressureDropMax, results.branchTotalPressureDrop);
        writeOrSkip(file, 0); // an unused line for an additional pressure drop
    }
    // Files have room for a fourth flow case, which isn't used.
    for (int line = 0; line < linesOfACase; ++line)
        writeOrSkip(file, 0);
}

// The names of the elements' circulation pumps, by the keys of the elements. The pumps themselves are at the end of the
// file, with the keys of their elements. Only if such a key is wrong, the name is needed to find the element.
using PumpNames = QHash<QString, QString>;

template <ReaderOrWriter File>
static void readOrWriteUnit(File &file, auto &unit, const PipingDocument &document, PumpNames &pumpNames)
{
    lineBetween(file, unit.unitType, 0, UnitType::ReverseReturn); // a line with a number from 0 to ReverseReturn
    file.line(unit.name);
    writeOrSkip(file, unit.name); // an unused line for the element's caption
    file.line(unit.groupName);
    writeOrSkip(file, 1); // an unused line for the element's configuration, always 1
    file.line(unit.key);
    if (File::reading && (unit.key.isEmpty() || document.network.find(unit.key)))
        throw RuntimeError(RuntimeError::DamagedFile);
    readOrWriteEach(file, unit.localFluidVolume, unit.childFluidVolume, unit.branchTotalFluidVolume);
    bool hasPump = pumpNames.contains(unit.key);
    QString pumpName = pumpNames.value(unit.key);
    readOrWriteEach(file, hasPump, pumpName);
    if (hasPump)
        pumpNames.insert(unit.key, pumpName);
    readOrWriteResults(file, unit);

    readOrWriteFixedNumber(file, pipeSides.size());
    for (auto &pipe : unit.pipeSection)
        readOrWritePipe(file, pipe);
    // The number only says whether the element can have end fittings. Files contain all three lists in any case.
    lineBetween(file, unit.fittingCategoryCount, categoriesWithoutEndFittings, categoriesWithEndFittings);
    for (auto &fittings : unit.fittingList)
        file.entries(file.count(fittings), fittings, [&](auto &fitting) { readOrWriteFitting(file, fitting); });
}

template <ReaderOrWriter File>
static void readOrWriteElementsWithoutTree(File &file, auto &document, PumpNames &pumpNames)
{
    const int count = file.count(document.network.units);
    if (count > PipingNetwork::mostElements)
        throw RuntimeError(RuntimeError::Overflow);
    for (int place = 0; place < count; ++place) {
        if constexpr (File::reading) {
            PipingUnit unit;
            readOrWriteUnit(file, unit, document, pumpNames);
            document.network.addUnattached(std::move(unit));
        } else {
            readOrWriteUnit(file, document.network.units[place], document, pumpNames);
        }
    }
}

static void readOrWriteRequiredCircuitsAndSelection(ReaderOrWriter auto &file, auto &document)
{
    file.line(document.requiredCircuitLength);
    readOrWriteWholeNumber(file, document.requiredCircuitNumber);
    for (const CircuitTally &tally : {countCircuits(document), circuitsStillNeeded(document)}) {
        writeOrSkip(file, tally.length);
        writeOrSkip(file, tally.number);
    }
    readOrWriteIndexOrZero(file, document.workingElementIndex, document.network.units.size());
    readOrWriteIndexOrZero(file, document.flowCase, flowCases.size());
}

static void readOrWriteVelocityLimitsAndFluid(ReaderOrWriter auto &file, auto &document)
{
    auto &fluid = document.fluid;
    readOrWriteEach(file, document.purgingVelocityLimits[minimumVelocity],
                    document.purgingVelocityLimits[maximumVelocity], fluid.automaticEntry);
    lineBetween(file, fluid.fluidType, 0, fluidNamedByUser);
    readOrWriteEach(file, fluid.freezePoint, fluid.percentAntifreeze, fluid.fluidDensity, fluid.specificHeat,
                    fluid.fluidViscosity);
    writeOrSkip(file, antifreezeSpecificGravity(fluid.fluidType));
    readOrWriteZeroOrOne(file, fluid.percentByWeight);
}

static void readOrWritePresets(ReaderOrWriter auto &file, auto &presets)
{
    for (auto &preset : presets) {
        lineBetween(file, preset.returnType, 0, directReturn);
        readOrWriteWholeNumber(file, preset.sectionOutletNumber);
        readOrWriteEach(file, preset.sectionOutletSeparation, preset.sectionOutletExtraSeparation);
        readOrWriteSizeAndType(file, preset.sectionOutletPipeSize, preset.sectionOutletPipeType);
        readOrWriteEach(file, preset.leadPipeDistance, preset.leadPipeExtraDistance);
        readOrWriteSizeAndType(file, preset.leadPipeSize, preset.leadPipeType);
    }
    auto &module = presets[ghxModule];
    readOrWriteSizeAndType(file, module.circuitPipeSize, module.circuitPipeType);
    readOrWriteEach(file, module.oneWayCircuitLength, module.oneWayCircuitExtraLength);
    readOrWriteWholeNumber(file, module.circuitsPerParallelLoop);
    readOrWriteWholeNumber(file, module.circuitsPerOneWayLength);
}

static void readOrWritePump(ReaderOrWriter auto &file, auto &pump)
{
    file.line(pump.name);
    writeOrSkip(file, pump.inputPower());
    readOrWriteEach(file, pump.pumpPower, pump.pumpMotorEfficiency, pump.flowRate, pump.pressureDrop,
                    pump.associatedName, pump.associationKey);
    for (auto &coefficient : pump.coefficients)
        file.line(coefficient);
}

// Returns the time in digits. In the user's own format it can have a special blank, which Windows-1252 lacks. The whole
// file would then be written as UTF-8, and other programs would show its letters wrongly.
static QString presentTime()
{
    return now().toString("yyyy-MM-dd HH:mm");
}

static void readOrWriteProject(ReaderOrWriter auto &file, auto &document, PumpNames &pumpNames)
{
    writeOrSkip(file, versionLine("Korvane Piping Data File Version "));
    writeOrSkip(file, presentTime());
    writeOrSkip(file, QString());
    readOrWriteElementsWithoutTree(file, document, pumpNames);

    readOrWriteFixedWords(file, "Layout Tab");
    readOrWriteRequiredCircuitsAndSelection(file, document);

    readOrWriteFixedWords(file, "Fluids Tab");
    for (auto &flowRate : document.flowRate)
        file.line(flowRate);
    readOrWriteVelocityLimitsAndFluid(file, document);

    readOrWriteFixedWords(file, "Automation Tab");
    readOrWritePresets(file, document.presets);
    writeOrSkip(file, listedPipeSizeCount);
    for (auto &available : document.availablePipeSizes)
        file.line(available);

    readOrWriteFixedWords(file, "Circulation Pumps Tab");
    const int pumpCount = file.count(document.circPump);
    writeOrSkip(file, pumpCount); // files contain this number twice, so a reader skips the second one
    file.entries(pumpCount, document.circPump, [&](auto &pump) { readOrWritePump(file, pump); });
}

// Reads or writes the defaults file, with the settings for the next new window. Its titles, such as "Layout Tab",
// aren't checked when reading.
static void readOrWriteDefaults(ReaderOrWriter auto &file, auto &document, auto &layout)
{
    defaultsHead(file, "Fluid Dynamics Module " + presentTime());
    writeOrSkip(file, QString(" ")); // an unused line
    readOrWriteZeroOrOne(file, layout.panesSideBySide);
    readOrWriteZeroOrOne(file, layout.circuitMonitorShown);

    writeOrSkip(file, QString("Layout Tab"));
    readOrWriteIndexOrZero(file, document.flowCase, flowCases.size());

    // The user chooses for which pipes and elements the window displays values, and which values, such as the size and
    // the flow rate. Only the first choice is stored. So a new window displays no values at first.
    writeOrSkip(file, QString("Menu Items"));
    auto &display = layout.display;
    for (auto *shown : {&display.pipes[supplyPipe], &display.pipes[returnPipe], &display.pipePairs, &display.circuits})
        readOrWriteZeroOrOne(file, *shown);

    writeOrSkip(file, QString("Fluids Tab"));
    readOrWriteVelocityLimitsAndFluid(file, document);

    writeOrSkip(file, QString("Automation Tab"));
    readOrWritePresets(file, document.presets);
    for (auto &available : document.availablePipeSizes)
        readOrWriteZeroOrOne(file, available);
}

static bool wouldOverwriteItsOwnTree(const QString &path)
{
    return path.endsWith(".xml", Qt::CaseInsensitive);
}

static PumpNames pumpNamesOf(const PipingDocument &document)
{
    PumpNames names;
    for (const CirculationPumpInfo &pump : document.circPump) {
        if (!pump.associationKey.isEmpty())
            names.insert(pump.associationKey, pump.name);
    }
    return names;
}

void savePipingFile(const PipingDocument &document, const QString &path)
{
    if (wouldOverwriteItsOwnTree(path))
        throw RuntimeError::withMessage(
            RuntimeError::InvalidCall,
            "A piping project can't be saved as an .xml file: its tree is saved under that name.");
    LineWriter project;
    PumpNames pumpNames = pumpNamesOf(document);
    readOrWriteProject(project, document, pumpNames);
    std::vector<FileContent> files;
    if (!document.network.units.empty())
        files.push_back({nodeTreePath(path), encodeNodeTree(document.network)});
    files.push_back({path, project.bytes()});
    writeAllFilesOrNone(files);
}

bool wouldReplaceForeignTree(const PipingDocument &document, const QString &path)
{
    const QString tree = nodeTreePath(path);
    const bool writesTree = !document.network.units.empty() && !wouldOverwriteItsOwnTree(path);
    if (!writesTree || !QFileInfo::exists(tree))
        return false;
    // If there is no project file yet, the tree file beside it must belong to something else.
    return !QFileInfo::exists(path) || !isNodeTreeFile(tree);
}

// Earlier versions gave elements new keys when their branch was dragged to the top level of the tree, but their pumps
// kept the old keys. Such a pump is linked again to the element that names it. If several elements without a pump name
// it, it isn't clear which one is meant.
static void findElementsOfLostPumps(PipingDocument &document, const PumpNames &pumpNames)
{
    for (CirculationPumpInfo &pump : document.circPump) {
        const bool isLost = !pump.associationKey.isEmpty() && !document.network.find(pump.associationKey);
        if (!isLost)
            continue;
        QStringList elements = pumpNames.keys(pump.name);
        elements.removeIf([&](const QString &key) { return pumpOf(document, key); });
        if (elements.size() == 1)
            pump.associationKey = elements.first();
    }
}

// Unlinks pumps whose element doesn't exist or already has another pump.
static void removeInvalidPumpLinks(PipingDocument &document)
{
    QSet<QString> served;
    for (CirculationPumpInfo &pump : document.circPump) {
        if (document.network.find(pump.associationKey) && !served.contains(pump.associationKey)) {
            served.insert(pump.associationKey);
        } else {
            pump.associationKey.clear();
            pump.associatedName.clear();
        }
    }
}

TreeFault openPipingFile(PipingDocument &document, const QString &path)
{
    PipingDocument read;
    read.fluid = document.fluid; // keeps the fluid's name and design temperature, which files don't contain
    PumpNames pumpNames;
    readDocumentLines(path, LineReader::Numbers::Leading,
                      [&](LineReader &file) { readOrWriteProject(file, read, pumpNames); });
    findElementsOfLostPumps(read, pumpNames);
    removeInvalidPumpLinks(read);
    const TreeFault fault =
        read.network.units.empty() ? TreeFault::None : readNodeTree(read.network, nodeTreePath(path));
    document = std::move(read);
    return fault;
}

void savePipingDefaults(const PipingDocument &document, const LayoutSettings &layout, const QString &path)
{
    LineWriter file;
    readOrWriteDefaults(file, document, layout);
    file.save(path);
}

void readPipingDefaults(PipingDocument &document, LayoutSettings &layout, const QString &path)
{
    readDocumentLines(path, LineReader::Numbers::Leading,
                      [&](LineReader &file) { readOrWriteDefaults(file, document, layout); });
}
