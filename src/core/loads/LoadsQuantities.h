#pragma once

#include "core/base/Units.h"

// The units and formats in which the loads windows and their reports show a zone's values.
namespace quantity {
inline constexpr Quantity unitInlet{32, 5 / 9.0, "###0.0", "###0.0", Text::UnitInletEnglish, Text::UnitInletMetric};
inline constexpr Quantity blockLoad{0, kWhPerKBtu, "###0.0", "###0.0", Text::InKBtuPerHour, Text::InKilowatts};
inline constexpr Quantity fullLoadHours{0, 1, "###0", "###0", Text::UnitHours, Text::UnitHours};
inline constexpr Quantity hoursOfDay{0, 1, "###0.0", "###0.0", Text::UnitHours, Text::UnitHours};
// The full-load hours as a percentage of the year, as Residential windows show them.
inline constexpr Quantity runningTime{.offset = 0, .factor = 1 / 87.6, .english = "###0.00", .metric = "###0.00",
                                      .englishFactor = 1 / 87.6, .unitForm = "%"};
inline constexpr Quantity pumpCapacity{0, kWhPerKBtu, "###0.0", "###0.0", Text::CapacityEnglish, Text::CapacityMetric};
inline constexpr Quantity pumpPower{0, 1, "###0.00", "###0.00", Text::PowerInKilowatts, Text::PowerInKilowatts};
inline constexpr Quantity coolingEfficiency{0, 1, "###0.0", "###0.0", Text::EEROrCOP, Text::COP, BtuPerWh};
inline constexpr Quantity typedCoolingEfficiency{0, 1, "###0.0", "###0.0", Text::EER, Text::COP, BtuPerWh};
inline constexpr Quantity heatingEfficiency{0, 1, "###0.0", "###0.0", Text::COP, Text::COP};
inline constexpr Quantity pumpFlow{
    0, litresPerGallon, "###0.0", "###0.0", Text::FlowRateEnglish, Text::FlowRateMetric};
inline constexpr Quantity partLoadFactor{0, 1, "###0.00", "###0.00", Text::PartialLoadFactor, Text::PartialLoadFactor};
inline constexpr Quantity monthTotal{0, kWhPerKBtu, "###0", "###0", Text::UnitKBtu, Text::UnitKilowattHours};
inline constexpr Quantity monthPeak{.offset = 0, .factor = 0.0002931, .english = "###0", .metric = "###0",
                                    .englishUnit = Text::UnitKBtuPerHour, .metricUnit = Text::LoadUnitKilowatts,
                                    .englishFactor = 0.001, .decimalBelow100 = true}; // stored in Btu/h
}
