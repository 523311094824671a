#include "InputsReport.h"

#include "core/finance/FinanceRows.h"
#include "core/finance/InputRules.h"
#include "ui/reports/ReportRows.h"

using modResource::GetResString;
using namespace report;

QString conventionalTitle(int index)
{
    return GetResString(Text::AlternateSystem) + ' ' + QString::number(index + 1);
}

namespace {

QString installationCosts(Text part)
{
    return GetResString(Text::InstallationCosts) + " - " + GetResString(part);
}

// The captions of the report's rows with the costs of equipment. Initially they are the same as in the finance window.
struct CostCaptions {
    Words installation = input::installation.caption, controls = input::controls.caption,
          replacement = input::replacement.caption;
};

CostCaptions geothermalCaptions(const Words &installation)
{
    return {installation, installationCosts(Text::Controls),
            GetResString(Text::Equipment) + ' ' + GetResString(Text::Replacement)};
}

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
    Table depreciation(bool withConventionalSchedule) const;
    Table energyPrices() const;
    Table inflationRates() const;

private:
    static Table tableBySide(Text title, const std::vector<Row> &rows)
    {
        return withHeads(form(title, rows), {ruled(sideHeads(Text::CoolingHead, Text::HeatingHead))});
    }
    QStringList texts(const FieldRule &rule, double value) const { return {rule.text(value, m_units)}; }
    template <class Number> QStringList texts(const FieldRule &rule, const Sides<Number> &values) const
    {
        return texts(rule, values[cooling]) + texts(rule, values[heating]);
    }
    template <class Owner, class Value>
    Row row(const QString &name, const FinanceInput<Owner, Value> &input, const Owner &owner,
            const Words &caption = {}) const
    {
        return valuesRow(name, withDetail(caption.isEmpty() ? Words(input.caption) : caption,
                                          input.rule.quantity->unit(m_units)),
                         texts(input.rule, owner.*input.member));
    }
    Row row(const QString &name, const input::Efficiency &, const SystemDetails &) const;
    template <class Choice> static Row row(const QString &name, Text caption, const Sides<Choice> &choices)
    {
        return valuesRow(name, caption, {nameOf(choices[cooling]), nameOf(choices[heating])});
    }
    std::vector<Row> costRows(const QString &prefix, const std::vector<EquipmentCosts> &columns,
                              const CostCaptions &) const;
    Table withCosts(Table, const QString &prefix, const SystemDetails &, const CostCaptions & = {}) const;

    const FinanceInputs &m_inputs;
    const Units m_units;
};

Row InputTables::row(const QString &name, const input::Efficiency &efficiency, const SystemDetails &system) const
{
    const auto text
        = [&](int side) { return efficiency.stated(system, side).text(system.unitEfficiency[side], m_units); };
    return valuesRow(name, withDetail(efficiency.caption, unitsOf(efficiency, system, m_units)),
                     {text(cooling), text(heating)});
}

// Returns the rows with the costs of equipment. Each of `columns` fills one column with values.
std::vector<Row> InputTables::costRows(const QString &prefix, const std::vector<EquipmentCosts> &columns,
                                       const CostCaptions &captions) const
{
    const auto across = [&](const char *name, const auto &input, const Words &caption) {
        QStringList values;
        for (const EquipmentCosts &costs : columns)
            values += texts(input.rule, costs.*input.member);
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
    append(table, costRows(prefix, {m_inputs.costsOf(system, cooling), m_inputs.costsOf(system, heating)}, captions));
    return table;
}

Table InputTables::heatPumpCosts() const
{
    return form(Text::Equipment, costRows("Geothermal", {m_inputs.costsOf(m_inputs.geoSystem, cooling)},
                                          geothermalCaptions(installationCosts(Text::Equipment))));
}

Table InputTables::heatPumps() const
{
    const SystemDetails &system = m_inputs.geoSystem;
    const Sides<double> inputPower{system.circulationPumpInputPower(cooling),
                                   system.circulationPumpInputPower(heating)};
    return tableBySide(Text::PrimaryGeothermalInputs, {
        row("FullLoadHours", input::hours, system),
        row("PeakCapacity", input::peakCapacity, system),
        row("AverageHeatPumpEfficiency", input::heatPumpEfficiency, system),
        valuesRow("CircPumpInputPower", withDetail(Text::CirculationPumpInputPower, quantity::typedPower.unit(m_units)),
                  texts(fromZero(quantity::typedPower), inputPower)),
        row("PumpPower", input::pumpPower, system),
        row("PumpMotorEfficiency", input::motorEfficiency, system),
        row("AdditionalPower", input::additionalPower, system),
        row("InstallationArea", input::heatPumpRoom, system)});
}

Table InputTables::groundLoop() const
{
    const auto &price = m_inputs.costByArea ? input::excavationPrice : input::pipePrice;
    return form(Text::Subsurface,
                {row("InstalledPipeLength", input::loopSize(m_inputs), m_inputs),
                 row("SubsurfaceInstallationCosts", price, m_inputs, installationCosts(Text::Subsurface))});
}

Table InputTables::hybridComponent() const
{
    const SystemDetails &system = m_inputs.hybridSystem;
    const Table table = tableBySide(Text::HybridGeothermalInputs, {
        row("HybridType", Text::HybridType, system.equipmentName),
        row("HybridFuelType", Text::FuelType, system.fuelType),
        row("HybridFullLoadHours", input::hours, system),
        row("HybridSystemCapacity", input::hybridCapacity, system),
        row("HybridUnitEfficiency", input::hybridEfficiency, system),
        row("HybridAdditionalPower", input::additionalPower, system),
        row("HybridInstallationArea", input::hybridRoom, system),
        row("HybridWaterUsageRate", input::waterRate, system)});
    return withCosts(table, "Hybrid", system, geothermalCaptions(input::installation.caption));
}

Table InputTables::conventionalSystem(int index) const
{
    const SystemDetails system = m_inputs.conventionalSystem(index); // a copy with the heat pumps' full-load hours
    const QString prefix = "Alt" + QString::number(index + 1);
    const Table table = tableBySide(Text::AlternateSystemInputs, {
        row(prefix + "Type", Text::EquipmentType, system.equipmentName),
        row(prefix + "FuelType", Text::PowerSource, system.fuelType),
        row(prefix + "FullLoadHours", input::hours, system),
        row(prefix + "SystemCapacity", input::installedCapacity, system),
        row(prefix + "UnitEfficiency", input::conventionalEfficiency, system),
        row(prefix + "AdditionalPower", input::extraPower, system),
        row(prefix + "InstallationArea", input::conventionalRoom, system),
        row(prefix + "WaterUsageRate", input::waterRate, system)});
    return withCosts(table, prefix, system);
}

Table InputTables::periodAndSalvage() const
{
    return form(Text::Analysis,
                {valueRow("AnalysisPeriod", Text::AnalysisPeriod, periodText(m_inputs)),
                 valueRow("SalvageValueCalculations", Text::SalvageValueCalculations,
                          GetResString(m_inputs.salvageCheck ? Text::On : Text::Off))});
}

Table InputTables::emissionCosts() const
{
    return form(Text::EmissionsCosts, {row("EmissionsRate", input::co2Rate, m_inputs.co2Data),
                                       row("CO2EmissionsCost", input::co2Cost, m_inputs.co2Data),
                                       row("InitiationDelay", input::co2Delay, m_inputs.co2Data)});
}

Table InputTables::buildingCosts() const
{
    return form(Text::AverageBuildingCosts, {row("StructureFloorSpace", input::totalFloorSpace, m_inputs),
                                            row("ConstructionCosts", input::buildingCost, m_inputs),
                                            row("LeaseValue", input::leaseRate, m_inputs)});
}

Table InputTables::taxCredits() const
{
    return form(Text::TaxIncentives, {row("InvestmentTaxCredit", input::investmentCredit, m_inputs.taxData),
                                      row("FixedTaxCredit", input::fixedCredit, m_inputs.taxData)});
}

Table InputTables::depreciation(bool withConventionalSchedule) const
{
    const TaxIncentives &tax = m_inputs.taxData;
    const auto years = [this](int schedule) {
        return quantity::wholeYears.text(schedule, m_units) + ' ' + quantity::wholeYears.unit(m_units);
    };
    const QString geothermal = m_inputs.macrsCheck ? GetResString(Text::MACRS)
                                                   : GetResString(Text::StraightLineDepreciation) + " - "
                                                         + years(tax.geothermalDepreciationSchedule);
    std::vector<Row> rows{
        row("TaxRate", input::taxRate, tax), row("BonusDepreciation", input::bonusDepreciation, tax),
        valueRow("GeothermalDepreciationSchedule", input::geothermalSchedule.caption, geothermal)};
    if (withConventionalSchedule) {
        rows.push_back(valueRow("ConventionalDepreciationSchedule", input::conventionalSchedule.caption,
                                years(tax.conventionalDepreciationSchedule)));
    }
    rows.push_back(row("RHI", input::renewableHeat, tax)); // the heat incentive has no table of its own in reports
    return form(Text::DepreciationSchedule, rows);
}

Table InputTables::energyPrices() const
{
    std::vector<Row> rows;
    for (const Fuel fuel : utilities)
        rows.push_back(row("Costs" + QString::number(int(fuel)), input::price(fuel), m_inputs.utility[fuel]));
    Row heads = headRow({Text::SummerHead, Text::WinterHead});
    heads.cells.front() = {GetResString(Text::EnergySource), Look::Strong};
    return withHeads(form(Text::RatesForCommonFuels, rows), {ruled(heads)});
}

Table InputTables::inflationRates() const
{
    const auto rate = [this](const QString &name, Text caption, double percent) {
        return valuesRow(name, caption, texts(input::rate, percent));
    };
    std::vector<Row> rows{
        rate("OverallDiscountRate", input::discountRate.caption, m_inputs.discountRate),
        rate("MaintenanceInflationRate", input::maintenanceInflation.caption, m_inputs.maintenanceInflationRate)};
    for (const Fuel fuel : utilities) {
        rows.push_back(rate("InflationRate" + QString::number(int(fuel)), factsOf(fuel).name,
                            m_inputs.utility[fuel].inflationRate));
    }
    return form(withDetail(Text::AnnualInflationRates, input::rate.quantity->unit(m_units)), rows);
}

}

void addInputs(Report &report, const FinanceInputs &inputs, Units units, bool withConventionalSystems)
{
    const InputTables tables(inputs, units);
    report.add(Chapter{GetResString(Text::GeothermalSystemInputs)});
    for (const Table &table :
         {tables.heatPumps(), tables.groundLoop(), tables.heatPumpCosts(), tables.hybridComponent()})
        report.add(table);
    report.add(Chapter{GetResString(Text::CostInputs)});
    for (const Table &table :
         {tables.periodAndSalvage(), tables.emissionCosts(), tables.buildingCosts(), tables.taxCredits(),
          tables.depreciation(withConventionalSystems), tables.energyPrices(), tables.inflationRates()})
        report.add(table);
    if (!withConventionalSystems)
        return;
    for (int index = 0; index < numberOfAlternateSystems; ++index) {
        if (inputs.alternateSystem[index].inUse()) {
            report.add(Chapter{conventionalTitle(index)});
            report.add(tables.conventionalSystem(index));
        }
    }
}
