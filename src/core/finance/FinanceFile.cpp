#include "FinanceFile.h"

#include "core/base/DocumentLines.h"
#include "core/base/Folders.h"
#include "core/base/Numbers.h"

#include <algorithm>
#include <cmath>
#include <span>

using modResource::GetResString;

namespace {

constexpr const char *headWords = "Korvane Finance Data File Version ";
constexpr FirstVersion withTaxesAndLoop{7, 3};

// The columns of the cost table in a file. Here water comes before biomass, unlike in the list of utilities.
constexpr std::array costColumns{Fuel::Electricity, Fuel::FuelOil, Fuel::NaturalGas, Fuel::Propane,
                                 Fuel::Wood,        Fuel::Coal,    Fuel::Water,      Fuel::Biomass};

enum class Kind { Analysis, Defaults };

// The two words with which a file stores a flag. When reading, any other word means `otherwise`. With onUnlessFalse,
// for example, a flag is off only if its line says "False".
struct FlagWords {
    const char *on, *off;
    bool otherwise = false;
};
constexpr FlagWords digit{"1", "0"}, spacedDigit{" 1 ", " 0 "}; // the spaces are compared, too
constexpr FlagWords trueOrFalse{"True", "False"}, onUnlessFalse{"True", "False", true};

// The following functions write lines, or read them and check their values.

template <ReaderOrWriter File> bool flagLine(File &file, bool value, const FlagWords &words)
{
    QString word = value ? words.on : words.off;
    file.line(word);
    return word == words.on || (words.otherwise && word != words.off);
}

// Writes values that are calculated from others. When reading, their lines are skipped.
template <ReaderOrWriter File> void writeOrSkipResults(File &file, std::initializer_list<double> values)
{
    for (const double value : values)
        file.writeOrSkipLine(formatForFileOrThrow(value));
}

template <ReaderOrWriter File> void wholeNumberLine(File &file, int &value)
{
    double read = value;
    file.line(read);
    value = toInt16(read);
}

template <ReaderOrWriter File> int lineUpTo(File &file, int value, int last)
{
    lineBetween(file, value, 0, last);
    return value;
}

// Writes `most` as the number of entries that follow. When reading, returns the number in the file, which may be
// smaller.
template <ReaderOrWriter File> int countLine(File &file, int most)
{
    return lineUpTo(file, most, most);
}

// Writes or reads a rate in percent a year. A rate of -100 % or less is refused, because no present values can be
// calculated with it.
template <ReaderOrWriter File> void rateLine(File &file, double &percent)
{
    double read = percent;
    file.line(read);
    if (read <= -100)
        throw RuntimeError(RuntimeError::InvalidCall);
    percent = read;
}

// Writes the name of a choice, or reads it and returns the choice that `find` finds by this name.
template <ReaderOrWriter File, class Choice>
Choice nameLine(File &file, Choice choice, std::optional<Choice> find(const QString &))
{
    QString name = nameOf(choice);
    file.line(name);
    if (const std::optional<Choice> found = find(name))
        return *found;
    throw RuntimeError(RuntimeError::TypeMismatch);
}

// Writes or reads the inputs of one side of a system. Its results are written, but not read.
template <ReaderOrWriter File>
void readOrWriteSide(File &file, SystemDetails &system, const SystemResults &results, int side)
{
    system.equipmentName[side] = nameLine(file, system.equipmentName[side], equipmentNamed);
    system.fuelType[side] = nameLine(file, system.fuelType[side], fuelNamed);
    wholeNumberLine(file, system.eqvFullLoadHours[side]);
    file.line(system.installedCapacity[side]);
    file.line(system.unitEfficiency[side]);
    writeOrSkipResults(file, {system.circulationPumpInputPower(side)});
    for (Sides<double> *input : {&system.circulationPumpMotorEfficiency, &system.circulationPumpPower,
                                 &system.annualAdditionalPower, &system.installationArea, &system.waterUsage})
        file.line((*input)[side]);
    const double annualOtherEnergy = 0; // always 0, but files have a line for it
    writeOrSkipResults(
        file,
        {results.annualCO2Amount[side], results.annualCO2Cost[side], results.annualFuelAmount[side], annualOtherEnergy,
         results.annualOtherEnergyCO2Amount[side], results.annualOtherEnergyCost[side], results.annualPower[side],
         results.annualPowerCO2Amount[side], results.annualPowerCost[side], results.annualWaterAmount[side],
         results.annualWaterCost[side], results.lifecycleCO2Cost[side], results.lifecycleOtherEnergyCost[side],
         results.lifecyclePowerCost[side], results.lifecycleWaterCost[side]});
}

// Writes or reads the inputs of a system, below a line with a heading. Its results are written, but not read.
template <ReaderOrWriter File>
void readOrWriteSystem(File &file, Text heading, SystemDetails &system, const SystemResults &results)
{
    file.writeOrSkipLine(GetResString(heading));
    const Sides<double> annualOtherEnergy{}; // always 0, but files have a line for it
    for (const Sides<double> &sides :
         {results.annualWaterAmount, results.annualWaterCost, results.lifecycleWaterCost, results.annualPower,
          results.annualPowerCost, results.lifecyclePowerCost, annualOtherEnergy, results.annualOtherEnergyCost,
          results.lifecycleOtherEnergyCost, results.annualCO2Amount, results.annualCO2Cost, results.lifecycleCO2Cost})
        writeOrSkipResults(file, {total(sides)});
    for (int side : {cooling, heating})
        readOrWriteSide(file, system, results, side);
}

template <ReaderOrWriter File> void writeOrSkipCostTotals(File &file, const CostSummary &summary)
{
    const AnnualCosts &annual = summary.annual;
    const LifeCycleCosts &lifecycle = summary.lifecycle;
    writeOrSkipResults(file, {annual.CO2Emissions, annual.Energy, annual.Maintenance, annual.MechanicalRoomLease,
                              annual.Total, annual.Water});
    writeOrSkipResults(file, {lifecycle.CO2Emissions, lifecycle.Energy, lifecycle.Installation, lifecycle.Maintenance,
                              lifecycle.MechanicalRoomLease, lifecycle.Salvage, lifecycle.Total, lifecycle.Water});
}

// Writes or reads the inputs of all systems. The full-load hours of conventional systems are written, but not kept when
// reading, because they are always those of the heat pumps.
template <ReaderOrWriter File> void readOrWriteSystems(File &file, FinanceDocument &document)
{
    const FinanceResults &results = document.results;
    readOrWriteSystem(file, Text::GeothermalTab, document.geoSystem, results.geoSystem);
    readOrWriteSystem(file, Text::HybridType, document.hybridSystem, results.hybridSystem);
    writeOrSkipCostTotals(file, results.geo);
    const int systemCount = countLine(file, numberOfAlternateSystems);
    for (int index = 0; index < systemCount; ++index) {
        SystemDetails system = document.conventionalSystem(index);
        readOrWriteSystem(file, Text::Alternate, system, results.alternates[index].system);
        writeOrSkipCostTotals(file, results.alternates[index]);
        system.eqvFullLoadHours = {};
        document.alternateSystem[index] = system;
    }
}

template <ReaderOrWriter File> void readOrWriteUtilities(File &file, FinanceDocument &document)
{
    const int utilityCount = countLine(file, utilities.size());
    for (const Fuel fuel : std::span(utilities).first(utilityCount)) {
        UtilityCostInfo &utility = document.utility[fuel];
        file.writeOrSkipLine(nameOf(fuel));
        rateLine(file, utility.inflationRate);
        for (int season : {cooling, heating}) {
            file.line(utility.cost[season]);
            file.line(utility.nightCost[season]);
        }
    }
}

// Writes which entry of the cost table the user has selected in the window: its row and its column. When reading, these
// two numbers must be valid, but they are ignored, because the window always opens with the first entry.
template <ReaderOrWriter File> void writeOrSkipSelectedCostEntry(File &file, const FinanceDocument &document)
{
    lineUpTo(file, int(document.currentCostSystem), numberOfCostSystems - 1);
    lineUpTo(file, std::ranges::find(costColumns, document.currentCostFuelType) - costColumns.begin(),
             costColumns.size() - 1);
}

// How much of the cost table a file contains.
struct CostTableSize {
    int rows;
    std::span<const Fuel> columns;
};

// Writes or reads the costs of installing and maintaining each kind of equipment, for each fuel that it can use.
// Returns the size of the table in the file. The caller needs it for further costs of the same entries, which are
// stored later in the file.
template <ReaderOrWriter File> CostTableSize readOrWriteCostTable(File &file, FinanceDocument &document)
{
    const int rowCount = countLine(file, numberOfCostSystems);
    const int columnCount = countLine(file, costColumns.size());
    const CostTableSize size{rowCount, std::span(costColumns).first(columnCount)};
    writeOrSkipSelectedCostEntry(file, document); // in the window, the user selects an entry to see its costs
    for (int row = 0; row < size.rows; ++row) {
        file.writeOrSkipLine(nameOf(Equipment(row)));
        for (const Fuel fuel : size.columns) {
            EquipmentCosts &costs = document.systemTypeCosts[Equipment(row)][fuel];
            // Files have a line for a salvage value here, but this table has no salvage values.
            const double salvageValue = 0;
            file.writeOrSkipLine(nameOf(fuel));
            file.line(costs.installationCost);
            file.line(costs.maintenanceCost);
            writeOrSkipResults(file, {salvageValue});
        }
    }
    return size;
}

template <ReaderOrWriter File>
void readOrWriteReplacementAndControls(File &file, FinanceDocument &document, const CostTableSize &size)
{
    for (int row = 0; row < size.rows; ++row) {
        for (const Fuel fuel : size.columns) {
            EquipmentCosts &costs = document.systemTypeCosts[Equipment(row)][fuel];
            wholeNumberLine(file, costs.replacementPeriod);
            file.line(costs.controlsCost);
        }
    }
}

template <ReaderOrWriter File> void readOrWriteBuildingAndCredits(File &file, FinanceDocument &document)
{
    file.line(document.co2Data.cost);
    wholeNumberLine(file, document.co2Data.delay);
    for (double *value : {&document.co2Data.rate, &document.floorSpace, &document.buildingCost, &document.leaseRate})
        file.line(*value);
    file.writeOrSkipLine(GetResString(Text::Incentives));
    file.line(document.taxData.fixedTaxCredit);
    file.line(document.taxData.percentageTaxCredit);
    wholeNumberLine(file, document.taxData.conventionalDepreciationSchedule);
}

// Writes or reads the inputs for taxes and for the ground loop. An analysis contains the loop's length and its area. A
// file with default values contains only the one with which the loop's cost is calculated.
template <ReaderOrWriter File> void readOrWriteTaxesAndLoop(File &file, FinanceDocument &document, Kind kind)
{
    const bool analysis = kind == Kind::Analysis;
    TaxIncentives &tax = document.taxData;
    wholeNumberLine(file, tax.geothermalDepreciationSchedule);
    for (double *value : {&tax.firstYearPercentageTaxCredit, &tax.percentageTaxRate, &tax.renewableHeatIncentive})
        file.line(*value);
    // Files with default values store every flag as "1" or "0". In an analysis, the first two flags are " 1 " or " 0 "
    // with spaces, and the third one is "True" or "False".
    for (bool *check : {&document.macrsCheck, &document.salvageCheck})
        *check = flagLine(file, *check, analysis ? spacedDigit : digit);
    file.line(document.subsurfaceCostPerLength);
    file.line(document.subsurfaceCostPerArea);
    const bool costByLength = flagLine(file, !document.costByArea, analysis ? trueOrFalse : digit);
    document.costByArea = !costByLength;
    if (analysis || !document.costByArea)
        file.line(document.totalPipeLength);
    if (analysis || document.costByArea)
        file.line(document.totalExcavatedArea);
}

// Writes or reads the rates, prices and costs. Analyses and files with default values both contain them, but analyses
// have some more lines.
template <ReaderOrWriter File> void readOrWriteRatesAndCosts(File &file, FinanceDocument &document, Kind kind)
{
    rateLine(file, document.discountRate);
    lineBetween(file, document.numberOfYears, 1, FinanceInputs::mostYears);
    if (kind == Kind::Analysis)
        countLine(file, numberOfAlternateSystems); // analyses also have this line before the inputs of the systems
    lineBetween(file, document.currentSystem, 0, numberOfAlternateSystems - 1);
    document.currentUtility = Fuel(lineUpTo(file, int(document.currentUtility), utilities.size() - 1));
    readOrWriteUtilities(file, document);
    const CostTableSize size = readOrWriteCostTable(file, document);
    readOrWriteBuildingAndCredits(file, document);
    if (kind == Kind::Analysis) {
        // The analysis period is either imported or typed (Manual), and each of these two options has a line. An option
        // is chosen unless its line says "False". If both are chosen, Manual wins.
        const bool imported = flagLine(file, document.importedPeriod, onUnlessFalse);
        const bool manual = flagLine(file, !document.importedPeriod, onUnlessFalse);
        document.importedPeriod = imported && !manual;
        // The entry of the cost table that the user has selected in the window. The cost table in the file has it, too.
        writeOrSkipSelectedCostEntry(file, document);
    }
    file.since(withTaxesAndLoop, [&] {
        readOrWriteTaxesAndLoop(file, document, kind);
        readOrWriteReplacementAndControls(file, document, size);
        rateLine(file, document.maintenanceInflationRate);
    });
}

template <ReaderOrWriter File> void readOrWriteAnalysis(File &file, FinanceDocument &document)
{
    QString head = versionLine(headWords);
    file.line(head);
    if (!head.startsWith(headWords))
        throw RuntimeError(RuntimeError::TypeMismatch);
    readOrWriteSystems(file, document);
    readOrWriteRatesAndCosts(file, document, Kind::Analysis);
}

template <ReaderOrWriter File> void readOrWriteDefaults(File &file, FinanceDocument &document)
{
    defaultsHead(file, "Finance");
    readOrWriteRatesAndCosts(file, document, Kind::Defaults);
    if (file.hasMoreLines())
        file.line(document.kindOfPricedLoop);
}

// Writes or reads the lines about the last import. Older files end before some of these lines or before all. The values
// of missing lines stay as they are.
template <ReaderOrWriter File> void readOrWriteLastImport(File &file, FinanceDocument &document)
{
    for (QString *kind : {&document.importedKind, &document.kindOfPricedLoop}) {
        if (file.hasMoreLines())
            file.line(*kind);
    }
    if (file.hasMoreLines())
        file.line(document.importedPeakOnly[cooling], document.importedPeakOnly[heating]);
}

// Returns whether the tower (for cooling) or the boiler (for heating) of the imported design served only the peak load.
// An import then gives the heat pumps the whole peak load, so they are as large as a conventional system.
bool servedOnlyPeakLoad(const FinanceInputs &inputs, int side)
{
    const double heatPumps = inputs.geoSystem.installedCapacity[side];
    const auto isAsLarge = [&](const SystemDetails &conventional) {
        const double capacity = conventional.installedCapacity[side];
        return std::abs(heatPumps - capacity) <= 1e-6 * capacity;
    };
    const bool isInstalled = inputs.hybridSystem.installedCapacity[side] > 0;
    return isInstalled && std::ranges::any_of(inputs.alternateSystem, isAsLarge);
}

// Finds out what older files don't say about the imported design: its kind, and whether its tower and boiler served
// only the peak load.
void deduceKindAndPeakOnlyOfImport(FinanceDocument &document)
{
    constexpr int lineWithKind = 1; // of a design's file, counted from 0
    try {
        document.importedKind = document.kindOfPricedLoop = readLines(document.importedDesign).value(lineWithKind);
    } catch (const RuntimeError &) {
        // The design's file can't be read, so its kind stays unknown.
    }
    for (const int side : {cooling, heating})
        document.importedPeakOnly[side] = servedOnlyPeakLoad(document, side);
}

// Clears or replaces values that a system can't have, such as the circulation pumps of a conventional system. A file
// may contain such values, but no window shows them, so they would change the results unnoticed.
void resetImpossibleInputs(FinanceInputs &inputs)
{
    const auto clearInputs = [](SystemDetails &system) {
        system.circulationPumpPower = system.circulationPumpMotorEfficiency = {};
        for (int side : {cooling, heating})
            system.replaceUnusableFuel(side);
    };
    clearInputs(inputs.hybridSystem);
    std::ranges::for_each(inputs.alternateSystem, clearInputs);
    inputs.geoSystem.equipmentName.fill(Equipment::GeothermalHeatPump);
    inputs.geoSystem.fuelType.fill(Fuel::Electricity);
    inputs.geoSystem.waterUsage = {};
}

}

FinanceDocument openFinanceFile(const QString &path)
{
    FinanceDocument document;
    readDocumentLines(path, LineReader::Numbers::Leading, [&](LineReader &file) {
        readOrWriteAnalysis(file, document);
        if (file.hasMoreLines()) // older files end before the path of the imported design
            document.importedDesign = fileAtRelativePath(file.next(), path);
        deduceKindAndPeakOnlyOfImport(document);
        readOrWriteLastImport(file, document); // replaces what was deduced, except in older files without these lines
    });
    resetImpossibleInputs(document);
    if (document.importedPeriod) // the analysis period is the prediction time of the imported design
        document.importedYears = document.numberOfYears;
    document.markNonDefaultHoursAndCapacityAsTyped();
    return document;
}

void saveFinanceFile(const FinanceDocument &document, const QString &path)
{
    FinanceDocument written = document;
    LineWriter file;
    readOrWriteAnalysis(file, written);
    file.line(relativePathTo(document.importedDesign, path));
    readOrWriteLastImport(file, written);
    file.save(path);
}

void ReadINIFile(FinanceDocument &document, const QString &path)
{
    readDocumentLines(path, LineReader::Numbers::Leading,
                      [&](LineReader &file) { readOrWriteDefaults(file, document); });
}

void saveINIFile(const FinanceDocument &document, const QString &path)
{
    FinanceDocument written = document;
    LineWriter file;
    readOrWriteDefaults(file, written);
    file.save(path);
}
