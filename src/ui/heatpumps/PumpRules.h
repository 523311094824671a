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

// Returns the rule for a box in the tables of ratings and corrections. In these tables, 0 means that the value is
// missing.
constexpr FieldRule cell(const Quantity &quantity, double high, double outside, const char *zero = nullptr)
{
    FieldRule rule = zeroTo(quantity, high).otherwise(outside).emptiedAs(0);
    rule.zeroPattern = zero;
    return rule;
}

inline constexpr FieldRule ratingFlow = FieldRule{&quantity::flow, -most, most, 0}.emptiedAs(0);
inline constexpr FieldRule sourceTemperature[]{zeroTo(temperature, 212).otherwise(90),
                                               zeroTo(temperature, 212).otherwise(50)};
inline constexpr FieldRule ratedCapacity = cell(capacity, most, 0), ratedPower = cell(power, most, 0);
inline constexpr FieldRule loadTemperature = cell(temperature, 212, 0, "###0.0");
inline constexpr FieldRule percent = cell(quantity::percent, 10000, 100, "###0");
inline constexpr FieldRule correction = cell(factor, most, 1);
// Rules for the flow on the load side, by PumpType: air for water-to-air, a liquid for water-to-water.
inline constexpr FieldRule loadFlow[]{zeroTo(quantity::airFlow, 1e6).otherwise(0),
                                      zeroTo(quantity::flow, 1e6).otherwise(0)};
inline constexpr FieldRule testTemperature = zeroTo(temperature, 212).otherwise(55),
                           testFlow = zeroTo(quantity::flow, most).otherwise(1);
inline constexpr FieldRule testLoadTemperature = zeroTo(temperature, 212).otherwise(68);
}
