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
constexpr Version withTaxesAndLoop{7, 3};

// The columns of the cost table in a file. Here water comes before biomass, unlike in the list of utilities.
constexpr std::array costColumns{Fuel::Electricity, Fuel::FuelOil, Fuel::NaturalGas, Fuel::Propane,
                                 Fuel::Wood,        Fuel::Coal,    Fuel::Water,      Fuel::Biomass};

enum class Kind { Analysis, Defaults };

// The two words with which a file stores a flag. When reading, any other word means `otherwise`.
struct FlagWords {
    const char *on, *off;
    bool otherwise = false;
};
constexpr FlagWords digit{"1", "0"}, checkDigit{" 1 ", " 0 "};
constexpr FlagWords onlyIfTrue{"True", "False"}, unlessFalse{"True", "False", true};

template <ReaderOrWriter File> bool flag(File &file, bool value, const FlagWords &words)
{
    QString word = value ? words.on : words.off;
    file.line(word);
    return word == words.on || (words.otherwise && word != words.off);
}

// Writes values that are calculated from others. When reading, their lines are skipped.
template <ReaderOrWriter File> void computed(File &file, std::initializer_list<double> values)
{
    for (const double value : values)
        file.lineReadersSkip(fileNumber(value));
}

template <ReaderOrWriter File> void whole(File &file, int &value)
{
    double read = value;
    file.line(read);
    value = toInt16(read);
}

template <ReaderOrWriter File> int upTo(File &file, int value, int last)
{
    lineBetween(file, value, 0, last);
    return value;
}

template <ReaderOrWriter File> int count(File &file, int most)
{
    return upTo(file, most, most);
}

template <ReaderOrWriter File> void rate(File &file, double &percent)
{
    double read = percent;
    file.line(read);
    if (read <= -100)
        throw RuntimeError(RuntimeError::InvalidCall);
    percent = read;
}

template <ReaderOrWriter File, class Choice>
Choice named(File &file, Choice choice, std::optional<Choice> find(const QString &))
{
    QString name = nameOf(choice);
    file.line(name);
    if (const std::optional<Choice> found = find(name))
        return *found;
    throw RuntimeError(RuntimeError::TypeMismatch);
}

template <ReaderOrWriter File> void sideBlock(File &file, SystemDetails &system, const SystemResults &results, int side)
{
    system.equipmentName[side] = named(file, system.equipmentName[side], equipmentNamed);
    system.fuelType[side] = named(file, system.fuelType[side], fuelNamed);
    whole(file, system.eqvFullLoadHours[side]);
    file.line(system.installedCapacity[side]);
    file.line(system.unitEfficiency[side]);
    computed(file, {system.circulationPumpInputPower(side)});
    for (Sides<double> *input : {&system.circulationPumpMotorEfficiency, &system.circulationPumpPower,
                                 &system.annualAdditionalPower, &system.installationArea, &system.waterUsage})
        file.line((*input)[side]);
    const double annualOtherEnergy = 0;
    computed(file, {results.annualCO2Amount[side], results.annualCO2Cost[side], results.annualFuelAmount[side],
                    annualOtherEnergy, results.annualOtherEnergyCO2Amount[side], results.annualOtherEnergyCost[side],
                    results.annualPower[side], results.annualPowerCO2Amount[side], results.annualPowerCost[side],
                    results.annualWaterAmount[side], results.annualWaterCost[side], results.lifecycleCO2Cost[side],
                    results.lifecycleOtherEnergyCost[side], results.lifecyclePowerCost[side],
                    results.lifecycleWaterCost[side]});
}

template <ReaderOrWriter File>
void systemRecord(File &file, Text name, SystemDetails &system, const SystemResults &results)
{
    file.lineReadersSkip(GetResString(name));
    const Sides<double> annualOtherEnergy{};
    for (const Sides<double> &sides :
         {results.annualWaterAmount, results.annualWaterCost, results.lifecycleWaterCost, results.annualPower,
          results.annualPowerCost, results.lifecyclePowerCost, annualOtherEnergy, results.annualOtherEnergyCost,
          results.lifecycleOtherEnergyCost, results.annualCO2Amount, results.annualCO2Cost, results.lifecycleCO2Cost})
        computed(file, {total(sides)});
    for (int side : {cooling, heating})
        sideBlock(file, system, results, side);
}

template <ReaderOrWriter File> void costRecords(File &file, const CostSummary &summary)
{
    const AnnualCosts &annual = summary.annual;
    const LifeCycleCosts &lifecycle = summary.lifecycle;
    computed(file, {annual.CO2Emissions, annual.Energy, annual.Maintenance, annual.MechanicalRoomLease, annual.Total,
                    annual.Water});
    computed(file, {lifecycle.CO2Emissions, lifecycle.Energy, lifecycle.Installation, lifecycle.Maintenance,
                    lifecycle.MechanicalRoomLease, lifecycle.Salvage, lifecycle.Total, lifecycle.Water});
}

template <ReaderOrWriter File> void systems(File &file, FinanceDocument &document)
{
    const FinanceResults &results = document.results;
    systemRecord(file, Text::GeothermalTab, document.geoSystem, results.geoSystem);
    systemRecord(file, Text::HybridType, document.hybridSystem, results.hybridSystem);
    costRecords(file, results.geo);
    const int systemCount = count(file, numberOfAlternateSystems);
    for (int index = 0; index < systemCount; ++index) {
        SystemDetails system = document.conventionalSystem(index);
        systemRecord(file, Text::Alternate, system, results.alternates[index].system);
        costRecords(file, results.alternates[index]);
        system.eqvFullLoadHours = {};
        document.alternateSystem[index] = system;
    }
}

template <ReaderOrWriter File> void utilityRecords(File &file, FinanceDocument &document)
{
    const int utilityCount = count(file, utilities.size());
    for (const Fuel fuel : std::span(utilities).first(utilityCount)) {
        UtilityCostInfo &utility = document.utility[fuel];
        file.lineReadersSkip(nameOf(fuel));
        rate(file, utility.inflationRate);
        for (int season : {cooling, heating}) {
            file.line(utility.cost[season]);
            file.line(utility.nightCost[season]);
        }
    }
}

// Reads or writes the lines that say which entry of the cost table the window showed. Values that are read are checked,
// but not used, because the window always opens with the first entry.
template <ReaderOrWriter File> void shownCostEntry(File &file, const FinanceDocument &document)
{
    upTo(file, int(document.currentCostSystem), numberOfCostSystems - 1);
    upTo(file, std::ranges::find(costColumns, document.currentCostFuelType) - costColumns.begin(),
         costColumns.size() - 1);
}

// How much of the cost table a file contains.
struct CostTableSize {
    int rows;
    std::span<const Fuel> columns;
};

template <ReaderOrWriter File> CostTableSize costTable(File &file, FinanceDocument &document)
{
    const CostTableSize size{count(file, numberOfCostSystems),
                             std::span(costColumns).first(count(file, costColumns.size()))};
    shownCostEntry(file, document);
    for (int row = 0; row < size.rows; ++row) {
        file.lineReadersSkip(nameOf(Equipment(row)));
        for (const Fuel fuel : size.columns) {
            EquipmentCosts &costs = document.systemTypeCosts[Equipment(row)][fuel];
            // Files have a line for a salvage value here, but this table has no salvage values.
            const double salvageValue = 0;
            file.lineReadersSkip(nameOf(fuel));
            file.line(costs.installationCost);
            file.line(costs.maintenanceCost);
            computed(file, {salvageValue});
        }
    }
    return size;
}

template <ReaderOrWriter File> void replacementRows(File &file, FinanceDocument &document, const CostTableSize &size)
{
    for (int row = 0; row < size.rows; ++row) {
        for (const Fuel fuel : size.columns) {
            EquipmentCosts &costs = document.systemTypeCosts[Equipment(row)][fuel];
            whole(file, costs.replacementPeriod);
            file.line(costs.controlsCost);
        }
    }
}

template <ReaderOrWriter File> void buildingAndCredits(File &file, FinanceDocument &document)
{
    file.line(document.co2Data.cost);
    whole(file, document.co2Data.delay);
    for (double *value : {&document.co2Data.rate, &document.floorSpace, &document.buildingCost, &document.leaseRate})
        file.line(*value);
    file.lineReadersSkip(GetResString(Text::Incentives));
    file.line(document.taxData.fixedTaxCredit);
    file.line(document.taxData.percentageTaxCredit);
    whole(file, document.taxData.conventionalDepreciationSchedule);
}

template <ReaderOrWriter File> void taxesAndLoop(File &file, FinanceDocument &document, Kind kind)
{
    const bool analysis = kind == Kind::Analysis;
    TaxIncentives &tax = document.taxData;
    whole(file, tax.geothermalDepreciationSchedule);
    for (double *value : {&tax.firstYearPercentageTaxCredit, &tax.percentageTaxRate, &tax.renewableHeatIncentive})
        file.line(*value);
    for (bool *check : {&document.macrsCheck, &document.salvageCheck})
        *check = flag(file, *check, analysis ? checkDigit : digit);
    file.line(document.subsurfaceCostPerLength);
    file.line(document.subsurfaceCostPerArea);
    document.costByArea = !flag(file, !document.costByArea, analysis ? onlyIfTrue : digit);
    if (analysis || !document.costByArea)
        file.line(document.totalPipeLength);
    if (analysis || document.costByArea)
        file.line(document.totalExcavatedArea);
}

template <ReaderOrWriter File> void settings(File &file, FinanceDocument &document, Kind kind)
{
    rate(file, document.discountRate);
    lineBetween(file, document.numberOfYears, 1, FinanceInputs::mostYears);
    if (kind == Kind::Analysis)
        count(file, numberOfAlternateSystems);
    lineBetween(file, document.currentSystem, 0, numberOfAlternateSystems - 1);
    document.currentUtility = Fuel(upTo(file, int(document.currentUtility), utilities.size() - 1));
    utilityRecords(file, document);
    const CostTableSize size = costTable(file, document);
    buildingAndCredits(file, document);
    if (kind == Kind::Analysis) {
        const bool imported = flag(file, document.importedPeriod, unlessFalse);
        const bool manual = flag(file, !document.importedPeriod, unlessFalse);
        document.importedPeriod = imported && !manual;
        shownCostEntry(file, document);
    }
    file.since(withTaxesAndLoop, [&] {
        taxesAndLoop(file, document, kind);
        replacementRows(file, document, size);
        rate(file, document.maintenanceInflationRate);
    });
}

template <ReaderOrWriter File> void analysisLines(File &file, FinanceDocument &document)
{
    QString head = versionLine(headWords);
    file.line(head);
    if (!head.startsWith(headWords))
        throw RuntimeError(RuntimeError::TypeMismatch);
    systems(file, document);
    settings(file, document, Kind::Analysis);
}

template <ReaderOrWriter File> void defaultsLines(File &file, FinanceDocument &document)
{
    defaultsHead(file, "Finance");
    settings(file, document, Kind::Defaults);
    if (file.hasMoreLines())
        file.line(document.pricedKind);
}

template <ReaderOrWriter File> void lastImport(File &file, FinanceDocument &document)
{
    for (QString *kind : {&document.importedKind, &document.pricedKind}) {
        if (file.hasMoreLines()) // older files end before these lines
            file.line(*kind);
    }
    if (file.hasMoreLines())
        file.line(document.importedPeakOnly[cooling], document.importedPeakOnly[heating]);
}

// Finds out which kind of design was imported last, and whether its tower and boiler served only the peak load. Older
// files don't say this. The kind is taken from the design's own file. If the heat pumps are as large as a conventional
// system although there is a tower or boiler, this equipment served only the peak load.
void reconstructLastImport(FinanceDocument &document)
{
    try {
        document.importedKind = document.pricedKind = readLines(document.importedDesign).value(1);
    } catch (const RuntimeError &) {
        // The design's file can't be read, so its kind stays unknown.
    }
    for (const int side : {cooling, heating}) {
        document.importedPeakOnly[side] = document.hybridSystem.installedCapacity[side] > 0
            && std::ranges::any_of(document.alternateSystem, [&](const SystemDetails &system) {
                   const double peak = system.installedCapacity[side];
                   return std::abs(document.geoSystem.installedCapacity[side] - peak) <= 1e-6 * peak;
               });
    }
}

// Clears values that a system can't have, such as the circulation pumps of a conventional system. A file may contain
// such values, but no window shows them, so they would change the results unnoticed.
void clearUnusedInputs(FinanceInputs &inputs)
{
    const auto withoutLoop = [](SystemDetails &system) {
        system.circulationPumpPower = system.circulationPumpMotorEfficiency = {};
        for (int side : {cooling, heating})
            system.setEquipmentAndFitFuel(side, system.equipmentName[side]);
    };
    withoutLoop(inputs.hybridSystem);
    std::ranges::for_each(inputs.alternateSystem, withoutLoop);
    inputs.geoSystem.equipmentName.fill(Equipment::GeothermalHeatPump);
    inputs.geoSystem.fuelType.fill(Fuel::Electricity);
    inputs.geoSystem.waterUsage = {};
}

}

FinanceDocument openFinanceFile(const QString &path)
{
    FinanceDocument document;
    readDocumentLines(path, LineReader::Numbers::Leading, [&](LineReader &file) {
        analysisLines(file, document);
        if (file.hasMoreLines()) // older files end before the path of the imported design
            document.importedDesign = fileAtRelativePath(file.next(), path);
        reconstructLastImport(document);
        lastImport(file, document);
    });
    clearUnusedInputs(document);
    if (document.importedPeriod)
        document.importedYears = document.numberOfYears;
    document.markTypedHoursAndCapacity();
    return document;
}

void saveFinanceFile(const FinanceDocument &document, const QString &path)
{
    FinanceDocument written = document;
    LineWriter file;
    analysisLines(file, written);
    file.line(relativePathTo(document.importedDesign, path));
    lastImport(file, written);
    file.save(path);
}

void ReadINIFile(FinanceDocument &document, const QString &path)
{
    readDocumentLines(path, LineReader::Numbers::Leading, [&](LineReader &file) { defaultsLines(file, document); });
}

void saveINIFile(const FinanceDocument &document, const QString &path)
{
    FinanceDocument written = document;
    LineWriter file;
    defaultsLines(file, written);
    file.save(path);
}
