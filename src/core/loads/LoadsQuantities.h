/*
 * Turns a zone's stored numbers into the numbers, decimals and unit names shown in English or
 * metric units. Loads, flows and temperatures are stored in English units, so `factor` leads from
 * these to the metric value. `englishFactor` is set where the stored unit differs from the English
 * one on display, as for cooling efficiencies and monthly peaks.
 */
#pragma once

#include "core/base/Units.h"

// The units and formats in which the loads windows and their reports show a zone's values.
namespace quantity {
// The offset comes off before scaling: 90 °F becomes (90 - 32) * 5 / 9 = 32.2 °C. So this doesn't
// suit temperature differences.
inline constexpr Quantity inletTemp{.factor = 5 / 9.0, .english = "###0.0", .metric = "###0.0",
                                    .englishUnit = Text::UnitInletEnglish, .metricUnit = Text::UnitInletMetric,
                                    .offset = 32};
// 100 kBtu/h are shown as 29.3 kW.
inline constexpr Quantity blockLoad{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0",
                                    .englishUnit = Text::InKBtuPerHour, .metricUnit = Text::InKilowatts};
inline constexpr Quantity fullLoadHours{.english = "###0", .metric = "###0",
                                        .englishUnit = Text::UnitHours, .metricUnit = Text::UnitHours};
inline constexpr Quantity hoursOfDay{.english = "###0.0", .metric = "###0.0",
                                     .englishUnit = Text::UnitHours, .metricUnit = Text::UnitHours};
// The full-load hours as a percentage of the year, as Residential windows show them.
inline constexpr Quantity runningTime{.factor = 1 / 87.6, .english = "###0.00", .metric = "###0.00",
                                      .englishFactor = 1 / 87.6, .unitForm = "%"};
// Converts like blockLoad, so that a capacity and the load it must cover stay comparable in both
// systems.
inline constexpr Quantity pumpCapacity{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0",
                                       .englishUnit = Text::CapacityEnglish, .metricUnit = Text::CapacityMetric};
// Needs no factor, because electric power is in kW even beside English capacities.
inline constexpr Quantity pumpPower{.english = "###0.00", .metric = "###0.00",
                                    .englishUnit = Text::PowerInKilowatts, .metricUnit = Text::PowerInKilowatts};
// Stored as COP: 4 is shown as 4 * 3.412 = 13.6 in English units, but as 4.0 in metric ones.
inline constexpr Quantity coolingEfficiency{.english = "###0.0", .metric = "###0.0",
                                            .englishUnit = Text::EEROrCOP, .metricUnit = Text::COP,
                                            .englishFactor = BtuPerWh};
inline constexpr Quantity typedCoolingEfficiency{.english = "###0.0", .metric = "###0.0",
                                                 .englishUnit = Text::EER, .metricUnit = Text::COP,
                                                 .englishFactor = BtuPerWh};
// Without `englishFactor`, because heating is given as COP in both systems.
inline constexpr Quantity heatingEfficiency{.english = "###0.0", .metric = "###0.0",
                                            .englishUnit = Text::COP, .metricUnit = Text::COP};
// Only the volume is converted, not the time: 10 gallons become 37.9 litres.
inline constexpr Quantity pumpFlow{.factor = litresPerGallon, .english = "###0.0", .metric = "###0.0",
                                   .englishUnit = Text::FlowRateEnglish, .metricUnit = Text::FlowRateMetric};
// With a single decimal, 0.28 and 0.33 would look the same.
inline constexpr Quantity partLoadFactor{.english = "###0.00", .metric = "###0.00",
                                         .englishUnit = Text::PartialLoadFactor, .metricUnit = Text::PartialLoadFactor};
// Stored in kBtu, unlike monthPeak, so the English value needs no scaling; 1000 kBtu become 293
// kWh.
inline constexpr Quantity monthTotal{.factor = kWhPerKBtu, .english = "###0", .metric = "###0",
                                     .englishUnit = Text::UnitKBtu, .metricUnit = Text::UnitKilowattHours};
// Stored in Btu/h.
inline constexpr Quantity monthPeak{.factor = 0.0002931, .english = "###0", .metric = "###0",
                                    .englishUnit = Text::UnitKBtuPerHour, .metricUnit = Text::LoadUnitKilowatts,
                                    .englishFactor = 0.001, .decimalBelow100 = true};
}
