#pragma once

#include "core/base/Units.h"

#include <limits>

// The quantities that the editor for heat pumps shows, and the rules of its boxes.
namespace pumpQuantity {
inline constexpr Quantity temperature{.factor = 5 / 9.0, .english = "###0.0", .metric = "###0.0",
                                      .englishUnit = Text::InFahrenheit, .metricUnit = Text::InCelsius, .offset = 32};
inline constexpr Quantity capacity{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0",
                                   .englishUnit = Text::InKBtuPerHourRating, .metricUnit = Text::InKilowatts};
inline constexpr Quantity power{.english = "###0.00", .metric = "###0.00",
                                .englishUnit = Text::InKilowatts, .metricUnit = Text::InKilowatts};
inline constexpr Quantity factor{.english = "###0.000", .metric = "###0.000"};
}

namespace pumpRule {
using namespace pumpQuantity;

inline constexpr double most = std::numeric_limits<double>::max();

inline constexpr FieldRule ratingFlow{.quantity = &quantity::flow, .low = -most, .high = most, .emptied = 0};
inline constexpr FieldRule sourceTemperature[]{zeroTo(temperature, 212).outOfRangeBecomes(90),
                                               zeroTo(temperature, 212).outOfRangeBecomes(50)};
// In the tables of ratings and corrections, 0 means that the value is missing.
inline constexpr FieldRule ratedCapacity = fromZero(capacity), ratedPower = fromZero(power);
inline constexpr FieldRule loadTemperature{
    .quantity = &temperature, .low = 0, .high = 212, .emptied = 0, .zeroPattern = "###0.0"};
inline constexpr FieldRule percent{
    .quantity = &quantity::percent, .low = 0, .high = 10000, .outside = 100, .emptied = 0, .zeroPattern = "###0"};
inline constexpr FieldRule correction = fromZero(factor).outOfRangeBecomes(1);
// Rules for the flow on the load side, by PumpType: air for water-to-air, a liquid for water-to-water.
inline constexpr FieldRule loadFlow[]{zeroTo(quantity::airFlow, 1e6).outOfRangeBecomes(0),
                                      zeroTo(quantity::flow, 1e6).outOfRangeBecomes(0)};
inline constexpr FieldRule testTemperature = zeroTo(temperature, 212).outOfRangeBecomes(55),
                           testFlow = zeroTo(quantity::flow, most).outOfRangeBecomes(1);
inline constexpr FieldRule testLoadTemperature = zeroTo(temperature, 212).outOfRangeBecomes(68);
}
