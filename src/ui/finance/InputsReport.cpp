/*
 * Adds the chapters of a report that list the inputs of the analysis. addInputs creates an
 * InputTables object and adds the tables that its methods return, in the order in which they are
 * printed. Most rows are made from the same input descriptions as the boxes in the finance window,
 * so both share caption, unit and rule. The methods only read the inputs, and each builds its
 * table independently of the others.
 */
#include "InputsReport.h"

#include "core/finance/FinanceRows.h"
#include "core/finance/InputRules.h"
#include "ui/reports/ReportRows.h"

using modResource::GetResString;
using namespace report;

// `index` starts at 0, the number in the title at 1. The reports with results use this title too.
QString conventionalTitle(int index)
{
    return GetResString(Text::AlternateSystem) + ' ' + QString::number(index + 1);
}

namespace {

// Joins the general caption for installation costs with the part that is installed, for rows whose
// table title doesn't make this clear.
QString installationCosts(Text part)
{
    return GetResString(Text::InstallationCosts) + " - " + GetResString(part);
}

// The captions of the report's rows with the costs of equipment. Initially they are the same as in the finance window.
struct CostCaptions {
    // These defaults apply to the conventional systems, for which withCosts is called without
    // captions.
    Words installation = input::installation.caption, controls = input::controls.caption,
          replacement = input::replacement.caption;
};

// The caption for installation is a parameter because it differs between the heat pumps and the
// hybrid component, while the other two are the same for both. Maintenance is missing here, as
// costRows takes its caption directly from the input.
CostCaptions geothermalCaptions(const Words &installation)
{
    return {installation, installationCosts(Text::Controls),
            GetResString(Text::Equipment) + ' ' + GetResString(Text::Replacement)};
}

// Each row has to bring two values, cooling before heating, to match the heads.
Table tableBySide(Text title, const std::vector<Row> &rows)
{
    return withHeads(form(title, rows), {ruled(sideHeads(Text::CoolingHead, Text::HeatingHead))});
}

// Returns the row for a choice, such as the fuel, with the names of what is chosen for cooling and for heating.
template <class Choice> Row choiceRow(const QString &name, Text caption, const Sides<Choice> &choices)
{
    return valuesRow(name, caption, {nameOf(choices[cooling]), nameOf(choices[heating])});
}

// Makes one table per method. The object keeps a reference to the inputs, so they have to outlive
// it, and the units in which all its values are written.
class InputTables
{
public:
    InputTables(const FinanceInputs &inputs, Units units) : m_inputs(inputs), m_units(units) {}

    Table heatPumps() const;
    Table groundLoop() const;
    Table heatPumpCosts() const;
    Table hybridComponent() const;
    Table conventionalSystem(int index) const;
    Table periodAndSalvage() const;
    Table emissionCosts() const;
    Table buildingCosts() const;
    Table taxCredits() const;
    // Without the conventional schedule, the table leaves out the row that concerns only the
    // conventional systems.
    Table depreciation(bool withConventionalSchedule) const;
    Table energyPrices() const;
    Table inflationRates() const;

private:
    // Return the cells of a row: one for a single value, or two for cooling and heating.
    QStringList cells(const FieldRule &rule, double value) const { return {rule.text(value, m_units)}; }
    // Calls the function above for each side and joins the results, with cooling first. Sides of
    // whole numbers work as well, because each value is converted to double.
    template <class Number> QStringList cells(const FieldRule &rule, const Sides<Number> &values) const
    {
        return cells(rule, values[cooling]) + cells(rule, values[heating]);
    }

    // Returns the row for an input that `owner` stores. `name` identifies the row in the report and isn't printed.
    template <class Owner, class Value>
    Row inputRow(const QString &name, const FinanceInput<Owner, Value> &input, const Owner &owner,
                 const Words &caption = {}) const
    {
        // An empty caption, the default, means that the row is called the same as in the window.
        const Words printed = caption.isEmpty() ? Words(input.caption) : caption;
        // The unit is added to the caption, so the cells contain just numbers. Unit and numbers
        // both follow m_units and have to be changed together.
        return valuesRow(name, withDetail(printed, input.rule.quantity->unit(m_units)),
                         cells(input.rule, owner.*input.member));
    }
    // Returns the row for the efficiencies of a system. Their units can differ, such as EER for cooling and COP for
    // heating.
    Row efficiencyRow(const QString &name, const input::Efficiency &, const SystemDetails &) const;
    std::vector<Row> costRows(const QString &prefix, const std::vector<EquipmentCosts> &columns,
                              const CostCaptions &) const;
    // Returns the table with further rows: the costs of the system's equipment.
    Table withCosts(Table, const QString &prefix, const SystemDetails &, const CostCaptions & = {}) const;

    const FinanceInputs &m_inputs;
    const Units m_units;
};

Row InputTables::efficiencyRow(const QString &name, const input::Efficiency &efficiency,
                               const SystemDetails &system) const
{
    // Each side is written by its own rule, since cooling and heating can be stated in different
    // quantities. That is why inputRow, which has one rule for the whole row, can't be used here.
    const auto text
        = [&](int side) { return efficiency.stated(system, side).text(system.unitEfficiency[side], m_units); };
    return valuesRow(name, withDetail(efficiency.caption, unitsOf(efficiency, system, m_units)),
                     {text(cooling), text(heating)});
}

// Returns the rows with the costs of equipment. Each of `columns` fills one column with values.
std::vector<Row> InputTables::costRows(const QString &prefix, const std::vector<EquipmentCosts> &columns,
                                       const CostCaptions &captions) const
{
    // Collects one value from each element of `columns`. One element makes a row with a single
    // value, two make a row for cooling and heating. With the prefix "Hybrid", the first row is
    // named "HybridInstallationCosts".
    const auto across = [&](const char *name, const auto &input, const Words &caption) {
        QStringList values;
        for (const EquipmentCosts &costs : columns)
            values += cells(input.rule, costs.*input.member);
        return valuesRow(prefix + name, withDetail(caption, input.rule.quantity->unit(m_units)), values);
    };
    return {across("InstallationCosts", input::installation, captions.installation),
            across("ControlsCosts", input::controls, captions.controls),
            across("MaintenanceCosts", input::maintenance, input::maintenance.caption),
            across("ReplacementPeriod", input::replacement, captions.replacement)};
}

Table InputTables::withCosts(Table table, const QString &prefix, const SystemDetails &system,
                             const CostCaptions &captions) const
{
    // The costs are passed in the order of the table's heads, cooling and then heating. The table
    // is a parameter by value, so the rows are added to a copy.
    append(table, costRows(prefix, {m_inputs.costsOf(system, cooling), m_inputs.costsOf(system, heating)}, captions));
    return table;
}

Table InputTables::heatPumpCosts() const
{
    // The costs of the heat pumps are printed as one column, which is read from the cooling side.
    // They are in a table of their own, because the table of the other heat pump inputs has two
    // columns.
    return form(Text::Equipment, costRows("Geothermal", {m_inputs.costsOf(m_inputs.geoSystem, cooling)},
                                          geothermalCaptions(installationCosts(Text::Equipment))));
}

Table InputTables::heatPumps() const
{
    const SystemDetails &system = m_inputs.geoSystem;
    // This power is calculated from the system and not stored in a member, so inputRow can't read
    // it. Both sides are put into a Sides object, which `cells` then writes like typed values.
    const Sides<double> inputPower{system.circulationPumpInputPower(cooling),
                                   system.circulationPumpInputPower(heating)};
    return tableBySide(Text::PrimaryGeothermalInputs, {
        inputRow("FullLoadHours", input::hours, system),
        inputRow("PeakCapacity", input::peakCapacity, system),
        efficiencyRow("AverageHeatPumpEfficiency", input::heatPumpEfficiency, system),
        valuesRow("CircPumpInputPower", withDetail(Text::CirculationPumpInputPower, quantity::typedPower.unit(m_units)),
                  cells(fromZero(quantity::typedPower), inputPower)),
        inputRow("PumpPower", input::pumpPower, system),
        inputRow("PumpMotorEfficiency", input::motorEfficiency, system),
        inputRow("AdditionalPower", input::additionalPower, system),
        inputRow("InstallationArea", input::heatPumpRoom, system)});
}

Table InputTables::groundLoop() const
{
    // The price has to be on the same basis as the size: excavation by area, or pipe by length.
    // loopSize makes the same choice for the row above the price.
    const auto &price = m_inputs.costByArea ? input::excavationPrice : input::pipePrice;
    return form(Text::Subsurface,
                {inputRow("InstalledPipeLength", input::loopSize(m_inputs), m_inputs),
                 inputRow("SubsurfaceInstallationCosts", price, m_inputs, installationCosts(Text::Subsurface))});
}

Table InputTables::hybridComponent() const
{
    const SystemDetails &system = m_inputs.hybridSystem;
    const Table table = tableBySide(Text::HybridGeothermalInputs, {
        choiceRow("HybridType", Text::HybridType, system.equipmentName),
        choiceRow("HybridFuelType", Text::FuelType, system.fuelType),
        inputRow("HybridFullLoadHours", input::hours, system),
        inputRow("HybridSystemCapacity", input::hybridCapacity, system),
        efficiencyRow("HybridUnitEfficiency", input::hybridEfficiency, system),
        inputRow("HybridAdditionalPower", input::additionalPower, system),
        inputRow("HybridInstallationArea", input::hybridRoom, system),
        inputRow("HybridWaterUsageRate", input::waterRate, system)});
    // The installation costs keep the caption of the window here. Controls and replacement get the
    // longer captions that the heat pumps have too.
    return withCosts(table, "Hybrid", system, geothermalCaptions(input::installation.caption));
}

Table InputTables::conventionalSystem(int index) const
{
    const SystemDetails system = m_inputs.conventionalSystem(index); // a copy with the heat pumps' full-load hours
    // The detailed report can contain several conventional systems with the same rows. The prefix
    // keeps their names apart: index 1 gives "Alt2FullLoadHours".
    const QString prefix = "Alt" + QString::number(index + 1);
    const Table table = tableBySide(Text::AlternateSystemInputs, {
        choiceRow(prefix + "Type", Text::EquipmentType, system.equipmentName),
        choiceRow(prefix + "FuelType", Text::PowerSource, system.fuelType),
        inputRow(prefix + "FullLoadHours", input::hours, system),
        inputRow(prefix + "SystemCapacity", input::installedCapacity, system),
        efficiencyRow(prefix + "UnitEfficiency", input::conventionalEfficiency, system),
        inputRow(prefix + "AdditionalPower", input::extraPower, system),
        inputRow(prefix + "InstallationArea", input::conventionalRoom, system),
        inputRow(prefix + "WaterUsageRate", input::waterRate, system)});
    // Without captions as an argument, the cost rows are called the same as in the window.
    return withCosts(table, prefix, system);
}

Table InputTables::periodAndSalvage() const
{
    // Both values are words rather than numbers with a rule, so they are passed as finished text.
    return form(Text::Analysis,
                {valueRow("AnalysisPeriod", Text::AnalysisPeriod, periodText(m_inputs)),
                 valueRow("SalvageValueCalculations", Text::SalvageValueCalculations,
                          GetResString(m_inputs.salvageCheck ? Text::On : Text::Off))});
}

Table InputTables::emissionCosts() const
{
    return form(Text::EmissionsCosts, {inputRow("EmissionsRate", input::co2Rate, m_inputs.co2Data),
                                       inputRow("CO2EmissionsCost", input::co2Cost, m_inputs.co2Data),
                                       inputRow("InitiationDelay", input::co2Delay, m_inputs.co2Data)});
}

Table InputTables::buildingCosts() const
{
    return form(Text::AverageBuildingCosts, {inputRow("StructureFloorSpace", input::totalFloorSpace, m_inputs),
                                            inputRow("ConstructionCosts", input::buildingCost, m_inputs),
                                            inputRow("LeaseValue", input::leaseRate, m_inputs)});
}

Table InputTables::taxCredits() const
{
    // Both credits are printed, even one that is 0. In the window, typing one credit sets the
    // other to 0.
    return form(Text::TaxIncentives, {inputRow("InvestmentTaxCredit", input::percentageTaxCredit, m_inputs.taxData),
                                      inputRow("FixedTaxCredit", input::fixedTaxCredit, m_inputs.taxData)});
}

Table InputTables::depreciation(bool withConventionalSchedule) const
{
    const TaxIncentives &tax = m_inputs.taxData;
    // Writes a number of years together with its unit, because it stands inside a longer text or
    // in a row whose caption has no unit.
    const auto years = [this](int schedule) {
        return quantity::wholeYears.text(schedule, m_units) + ' ' + quantity::wholeYears.unit(m_units);
    };
    // The number of years counts only for straight-line depreciation. With a stored schedule of 20
    // years, the cell has the name of this method, a dash and 20 with its unit. With MACRS the
    // stored number is ignored and just the name is printed.
    const QString geothermal = m_inputs.macrsCheck ? GetResString(Text::MACRS)
                                                   : GetResString(Text::StraightLineDepreciation) + " - "
                                                         + years(tax.geothermalDepreciationSchedule);
    std::vector<Row> rows{
        inputRow("TaxRate", input::taxRate, tax), inputRow("BonusDepreciation", input::bonusDepreciation, tax),
        valueRow("GeothermalDepreciationSchedule", input::geothermalSchedule.caption, geothermal)};
    // The row is added at this point so that it follows the geothermal schedule and comes before
    // the heat incentive.
    if (withConventionalSchedule) {
        rows.push_back(valueRow("ConventionalDepreciationSchedule", input::conventionalSchedule.caption,
                                years(tax.conventionalDepreciationSchedule)));
    }
    rows.push_back(inputRow("RHI", input::renewableHeat, tax)); // the heat incentive has no table of its own in reports
    return form(Text::DepreciationSchedule, rows);
}

Table InputTables::energyPrices() const
{
    std::vector<Row> rows;
    // Each fuel gives a row with its summer and winter prices. The row's name ends with the number
    // of the fuel in its enum, so a new order of the enum would change the names.
    for (const Fuel fuel : utilities)
        rows.push_back(inputRow("Costs" + QString::number(int(fuel)), input::price(fuel), m_inputs.utility[fuel]));
    Row heads = headRow({Text::SummerHead, Text::WinterHead});
    // The first head stands above the captions. Here it gets a text of its own, because the
    // captions are names of energy sources.
    heads.cells.front() = {GetResString(Text::EnergySource), Look::Strong};
    return withHeads(form(Text::RatesForCommonFuels, rows), {ruled(heads)});
}

Table InputTables::inflationRates() const
{
    // These rates are plain numbers in several members, so they share one rule, input::rate. The
    // captions have no unit, because the title of the table states it once for all rows.
    const auto rate = [this](const QString &name, Text caption, double percent) {
        return valuesRow(name, caption, cells(input::rate, percent));
    };
    std::vector<Row> rows{
        rate("OverallDiscountRate", input::discountRate.caption, m_inputs.discountRate),
        rate("MaintenanceInflationRate", input::maintenanceInflation.caption, m_inputs.maintenanceInflationRate)};
    for (const Fuel fuel : utilities) {
        // The caption is the name of the fuel. As with the prices, the number of the fuel
        // completes the name of the row.
        rows.push_back(rate("InflationRate" + QString::number(int(fuel)), factsOf(fuel).name,
                            m_inputs.utility[fuel].inflationRate));
    }
    return form(withDetail(Text::AnnualInflationRates, input::rate.quantity->unit(m_units)), rows);
}

}

void addInputs(Report &report, const FinanceInputs &inputs, Units units, bool withConventionalSystems)
{
    // The object is used only within this function, so its reference to `inputs` stays valid.
    const InputTables tables(inputs, units);
    report.add(Chapter{GetResString(Text::GeothermalSystemInputs)});
    for (const Table &table :
         {tables.heatPumps(), tables.groundLoop(), tables.heatPumpCosts(), tables.hybridComponent()})
        report.add(table);
    report.add(Chapter{GetResString(Text::CostInputs)});
    // The flag for the conventional systems also decides whether their depreciation schedule is
    // listed, although that table belongs to the general cost inputs.
    for (const Table &table :
         {tables.periodAndSalvage(), tables.emissionCosts(), tables.buildingCosts(), tables.taxCredits(),
          tables.depreciation(withConventionalSystems), tables.energyPrices(), tables.inflationRates()})
        report.add(table);
    if (!withConventionalSystems)
        return;
    for (int index = 0; index < numberOfAlternateSystems; ++index) {
        // Systems that aren't in use get no chapter. The others keep the number of their index, so
        // the numbers can have gaps, as in the detailed report with results.
        if (inputs.alternateSystem[index].inUse()) {
            report.add(Chapter{conventionalTitle(index)});
            report.add(tables.conventionalSystem(index));
        }
    }
}
