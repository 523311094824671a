#include "CostLines.h"

QString CostLine::caption() const
{
    return modResource::GetResStrings(words).join(":  ");
}

QString CostLine::printedCaption() const
{
    return printedAs ? modResource::GetResString(*printedAs) : modResource::GetResStrings(words).join(printedSeparator);
}

double CostLine::costIn(const CostSummary &summary, Period period) const
{
    // `member` may be a fixed cost, which AnnualCosts doesn't have. In this copy, the fixed costs are 0.
    const LifeCycleCosts annual{summary.annual};
    return period == Period::Annual ? annual.*member : summary.lifecycle.*member;
}

const std::vector<CostLine> &variableCostLines()
{
    static const std::vector<CostLine> lines{
        {"Energy", {Text::Energy}, &LifeCycleCosts::Energy, 5, 0},
        {"CO2Emissions", {Text::CO2Emissions}, &LifeCycleCosts::CO2Emissions, 6, 1},
        {"Water", {Text::Water}, &LifeCycleCosts::Water, 13, 12},
        {"Maintenance", {Text::Maintenance}, &LifeCycleCosts::Maintenance, 7, 2},
        {"LeaseValue", {Text::MechanicalRoomLease}, &LifeCycleCosts::MechanicalRoomLease, 8, 3}};
    return lines;
}

// Returns the lines of the cost tables for costs that don't recur every year, such as the installation. The window
// shows the cost of a line in its `lifecycleBox`, for example in the box "lblGeothermalCosts(14)".
const std::vector<CostLine> &fixedCostLines()
{
    static const std::vector<CostLine> lines{
        {.name = "InstallationSubsurface", .words = {Text::Installation, Text::Subsurface},
         .member = &LifeCycleCosts::SubsurfaceEquipmentCost, .lifecycleBox = 14, .geothermalOnly = true},
        {.name = "InstallationEquipment", .words = {Text::Installation, Text::Equipment},
         .member = &LifeCycleCosts::Installation, .lifecycleBox = 9},
        {.name = "InstallationControls", .words = {Text::Installation, Text::Controls},
         .member = &LifeCycleCosts::controlsInstallationCost, .lifecycleBox = 15},
        {.name = "Incentives", .words = {Text::TaxCredits},
         .member = &LifeCycleCosts::totalTaxCredit, .lifecycleBox = 16, .credit = true, .geothermalOnly = true,
         .printedAs = Text::TaxIncentives},
        {.name = "Depreciation", .words = {Text::Depreciation},
         .member = &LifeCycleCosts::depreciation, .lifecycleBox = 17, .credit = true},
        {.name = "EquipmentReplacement", .words = {Text::Equipment, Text::Replacement},
         .member = &LifeCycleCosts::replacementCost, .lifecycleBox = 18,
         .printedSeparator = " "}, // reports print "Equipment Replacement", without the usual dash
        {.name = "SalvageValue", .words = {Text::Salvage},
         .member = &LifeCycleCosts::Salvage, .lifecycleBox = 10, .credit = true}};
    return lines;
}

CostLine totalLine(Period period)
{
    const Text caption = period == Period::Annual ? Text::AnnualTotal : Text::LifecycleTotal;
    return {.name = "Total", .words = {caption}, .member = &LifeCycleCosts::Total, .lifecycleBox = 11, .annualBox = 4,
            .printedAs = Text::TotalHead};
}
