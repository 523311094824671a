/*
 * Holds, as constants, the link between what a user types and where the cost data keeps it,
 * together with the units and limits that apply. A description stores no value itself: code that
 * has one applies its member pointer to an object of the owner, such as SystemDetails or
 * TaxIncentives. The shared rules come first because later constants copy them. Where the answer
 * depends on data, a function chooses or builds the description, as loopSize and price do.
 * Efficiencies have a type of their own, since their units can depend on the side and on the
 * chosen equipment.
 */
#pragma once

#include "FinanceDocument.h"
#include "FinanceQuantities.h"

// Describes an input of the cost analysis: its caption, the member that stores it, and the rule for its values. The
// window's tabs create their boxes from these descriptions, and the reports print the inputs with them.
template <class Owner, class Value> struct FinanceInput {
    Text caption;
    Value Owner::*member;
    FieldRule rule;

    // Returns a copy with another caption but the same member and rule. Both descriptions
    // therefore read and write the same stored value, and a new rule for the first one also
    // changes those made from it.
    constexpr FinanceInput called(Text other) const { return {other, member, rule}; }
};
// Lets the compiler find both types from the member pointer, so the constants below needn't spell
// them out: &TaxIncentives::fixedTaxCredit makes TaxIncentives the owner.
template <class Owner, class Value> FinanceInput(Text, Value Owner::*, FieldRule) -> FinanceInput<Owner, Value>;

namespace input {

using namespace quantity;

// Files can't store a larger whole number than 32767.
inline constexpr FieldRule yearCount{.quantity = &wholeYears, .low = 0, .high = 32767, .nearestLimit = true};
// Percentages are stored as typed, 5 for 5%, and PresentValues divides them by 100. A share is a
// part of a whole and gets the limit 100; a rate is given no such limit.
inline constexpr FieldRule share = amountTo(percentage, 100), rate = fromZero(percentage);
inline constexpr FieldRule period{
    .quantity = &analysisPeriod, .low = 1, .high = FinanceInputs::mostYears, .outside = 1};

// Inputs of a system.
inline constexpr FinanceInput hours{Text::EqvFullLoadHours, &SystemDetails::eqvFullLoadHours,
                                    amountTo(yearlyHours, FinanceInputs::mostHours)};
inline constexpr FinanceInput peakCapacity{Text::PeakCapacity, &SystemDetails::installedCapacity, fromZero(peakLoad)};
inline constexpr FinanceInput hybridCapacity = peakCapacity.called(Text::HybridSystemCapacity);
inline constexpr FinanceInput installedCapacity = peakCapacity.called(Text::InstalledCapacity);
inline constexpr FinanceInput pumpPower{Text::CirculationPumpPower, &SystemDetails::circulationPumpPower,
                                        amountTo(typedShaftPower, 10000)};
// share is a constant, so needed() leaves it as it is for the tax inputs that also use it.
inline constexpr FinanceInput motorEfficiency{Text::MotorEfficiency, &SystemDetails::circulationPumpMotorEfficiency,
                                              share.needed()};
inline constexpr FinanceInput additionalPower{Text::AdditionalPower, &SystemDetails::annualAdditionalPower,
                                              fromZero(typedPower)};
inline constexpr FinanceInput extraPower = additionalPower.called(Text::ExtraPower);
inline constexpr FinanceInput heatPumpRoom{Text::MechRoomInstallationArea, &SystemDetails::installationArea,
                                           fromZero(roomArea)};
inline constexpr FinanceInput hybridRoom = heatPumpRoom.called(Text::MechInstallArea);
// Stored in the same member as heatPumpRoom, but measured by another quantity. called() can't be
// used here because it would keep the rule with roomArea.
inline constexpr FinanceInput conventionalRoom{Text::MechInstallArea, &SystemDetails::installationArea,
                                               fromZero(floorArea)};
// waterUsage means the quantity here. A constant with that name in this namespace would hide it,
// so inputs need names that differ from those of their quantities.
inline constexpr FinanceInput waterRate{Text::WaterUsageRate, &SystemDetails::waterUsage, fromZero(waterUsage)};

// Describes the input for the efficiency of a system. Cooling and heating can have different units, such as EER and
// COP.
struct Efficiency {
    Text caption;
    // Returns a reference, so it must lead to a quantity that outlives the call. The functions
    // below capture nothing, which lets them convert to this plain pointer in a constant.
    const Quantity &(*stated)(const SystemDetails &, int side);
};
inline constexpr Efficiency heatPumpEfficiency{
    Text::AverageHeatPumpEfficiency,
    [](const SystemDetails &, int side) -> const Quantity & { return side == cooling ? statedAsEER : statedAsCOP; }};
inline constexpr Efficiency hybridEfficiency{
    Text::HybridUnitEfficiency, [](const SystemDetails &, int) -> const Quantity & { return statedAsPercent; }};
// Looks up the equipment of the given side, so cooling and heating can differ within one system,
// and the units change when the user chooses other equipment.
inline constexpr Efficiency conventionalEfficiency{
    Text::Efficiency,
    [](const SystemDetails &system, int side) -> auto & { return factsOf(system.equipmentName[side]).efficiency; }};

// Returns the units of both sides, such as "EER, COP".
inline QString unitsOf(const Efficiency &efficiency, const SystemDetails &system, Units units)
{
    const QString first = efficiency.stated(system, cooling).unit(units);
    const QString second = efficiency.stated(system, heating).unit(units);
    // Compares the texts, not the quantities, so a unit that both sides share appears once, as for
    // hybridEfficiency.
    return first == second ? first : first + ", " + second;
}

// Inputs of the ground loop, whose cost is calculated from its length or its area.
inline constexpr FinanceInput pipeLength{Text::TotalPipeLength, &FinanceInputs::totalPipeLength,
                                         fromZero(length).needed()};
inline constexpr FinanceInput excavatedArea{Text::TotalArea, &FinanceInputs::totalExcavatedArea,
                                            fromZero(roomArea).needed()};
inline constexpr FinanceInput pipePrice{Text::CostPerUnitLength, &FinanceInputs::subsurfaceCostPerLength,
                                        fromZero(costPerLength)};
inline constexpr FinanceInput excavationPrice{Text::CostPerExcavatedArea, &FinanceInputs::subsurfaceCostPerArea,
                                              fromZero(costPerArea)};

// Both descriptions have the same type because both members are doubles, and both are constants,
// so the returned reference stays valid. The price isn't chosen here: pipePrice belongs to the
// length and excavationPrice to the area.
inline constexpr const FinanceInput<FinanceInputs, double> &loopSize(const FinanceInputs &inputs)
{
    return inputs.costByArea ? excavatedArea : pipeLength;
}

// Inputs of an entry of the cost table.
inline constexpr FinanceInput installation{Text::Installation, &EquipmentCosts::installationCost,
                                           fromZero(costPerArea)};
inline constexpr FinanceInput controls{Text::Controls, &EquipmentCosts::controlsCost, fromZero(costPerArea)};
inline constexpr FinanceInput maintenance{Text::Maintenance, &EquipmentCosts::maintenanceCost,
                                          fromZero(maintenancePerArea)};
// In PresentValues, a life of 0 means no replacement and no salvage value. With a period of 20
// years, a life of 8 gives replacements in years 8 and 16, and a life of 20 gives none.
inline constexpr FinanceInput replacement{Text::Replacement, &EquipmentCosts::replacementPeriod, yearCount};

// Prices of fuels, and inflation rates.
inline FinanceInput<UtilityCostInfo, Sides<double>> price(Fuel fuel)
{
    // Caption and unit come from the fuel table, so a new fuel needs no entry here. Coal, for
    // example, is shown with its own name and pricePerTon. The member holds the prices for both
    // sides, and one rule serves them.
    return {factsOf(fuel).name, &UtilityCostInfo::cost, fromZero(factsOf(fuel).price)};
}
inline constexpr FinanceInput fuelInflation{Text::FuelInflationRate, &UtilityCostInfo::inflationRate, rate};
// The starting point 0 keeps the divisor in PresentValues, 1 + rate / 100, at 1 or more. A rate of
// 5 divides each year's factor by 1.05.
inline constexpr FinanceInput discountRate{Text::DiscountInflationRate, &FinanceInputs::discountRate, rate};
inline constexpr FinanceInput maintenanceInflation{Text::MaintenanceInflationRate,
                                                   &FinanceInputs::maintenanceInflationRate, rate};

// Inputs for emissions and for the building.
inline constexpr FinanceInput co2Rate{Text::CO2EmissionRate, &CO2Emissions::rate, fromZero(emissionRate)};
inline constexpr FinanceInput co2Cost{Text::CO2EmissionsCost, &CO2Emissions::cost, fromZero(pricePerTon)};
inline constexpr FinanceInput co2Delay{Text::EffectiveInitiationDelay, &CO2Emissions::delay, yearCount};
inline constexpr FinanceInput totalFloorSpace{Text::TotalStructureFloorSpace, &FinanceInputs::floorSpace,
                                              fromZero(floorSpace).needed()};
inline constexpr FinanceInput buildingCost{Text::AverageBuildingConstructionCost, &FinanceInputs::buildingCost,
                                           fromZero(costPerArea)};
inline constexpr FinanceInput leaseRate{Text::LeaseValue, &FinanceInputs::leaseRate, fromZero(leasePerArea)};

// Inputs for taxes and incentives.
inline constexpr FinanceInput percentageTaxCredit{Text::InvestmentTaxCredit, &TaxIncentives::percentageTaxCredit,
                                                  share};
inline constexpr FinanceInput fixedTaxCredit{Text::FixedTaxCredit, &TaxIncentives::fixedTaxCredit,
                                             fromZero(costPerProject)};
inline constexpr FinanceInput taxRate{Text::TaxRate, &TaxIncentives::percentageTaxRate, share};
// The member is named after a tax credit, but the caption presents it as bonus depreciation. The
// investment tax credit is percentageTaxCredit.
inline constexpr FinanceInput bonusDepreciation{Text::FirstYearBonusDepreciation,
                                                &TaxIncentives::firstYearPercentageTaxCredit, share};
// PresentValues::straightLine returns 0 for a schedule of 0. A schedule longer than the period
// counts only in part: 39 years within a period of 20 give 20/39 of the basis, before discounting.
inline constexpr FinanceInput geothermalSchedule{Text::GeothermalDepreciationSchedule,
                                                 &TaxIncentives::geothermalDepreciationSchedule, yearCount};
inline constexpr FinanceInput conventionalSchedule{Text::ConventionalDepreciationSchedule,
                                                   &TaxIncentives::conventionalDepreciationSchedule, yearCount};
inline constexpr FinanceInput renewableHeat{Text::RenewableHeatIncentive, &TaxIncentives::renewableHeatIncentive,
                                            fromZero(heatIncentive)};
}
