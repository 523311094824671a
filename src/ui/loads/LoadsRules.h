#pragma once

#include "core/loads/LoadsQuantities.h"
#include "core/loads/Zone.h"

// The rules of the entry boxes in the loads windows.
namespace rules {
// Returns the rule for a whole number. A number outside of the range becomes `low`.
inline constexpr FieldRule wholeNumber(const Quantity &quantity, double low, double high)
{
    return {.quantity = &quantity, .low = low, .high = high, .outside = low, .emptied = low};
}

inline constexpr FieldRule inletTemp[2]{upTo(quantity::inletTemp, 212).outOfRangeBecomes(90).zeroBecomes(32),
                                        upTo(quantity::inletTemp, 212).outOfRangeBecomes(40).zeroBecomes(32)};
// The limit of 212 gpm per ton is far above the usual flow rates.
inline constexpr FieldRule flowRate = upTo(quantity::flowPerTon, 212).outOfRangeBecomes(3);
inline constexpr FieldRule hoursOfYear = wholeNumber(quantity::fullLoadHours, 0, hoursPerYear);
// The running time is stored in hours a year, but entered in percent. The limit is 100.5 %.
inline constexpr double hoursPerPercent = hoursPerYear / 100.0;
inline constexpr FieldRule runningTime = wholeNumber(quantity::runningTime, 0, 100.5 * hoursPerPercent);
inline constexpr FieldRule daysPerWeek = zeroTo(quantity::plain, 7).outOfRangeBecomes(7);
inline constexpr FieldRule partLoadFactor{
    .quantity = &quantity::partLoadFactor, .low = 0, .high = 1, .emptied = MiniPump::calculated, .nearestLimit = true};
inline constexpr FieldRule units = countTo(32767);
inline constexpr FieldRule loadTemp = zeroTo(quantity::temperature, 212).outOfRangeBecomes(67);
inline constexpr FieldRule loadWaterFlow = amountTo(quantity::flow, 1e6); // 0 stands for the nominal flow
inline constexpr FieldRule loadAirFlow = amountTo(quantity::airFlow, 1e6);
inline constexpr FieldRule hoursAtPeak =
    zeroTo(quantity::hoursOfDay, 24).outOfRangeBecomes(4).emptiedAs(0); // 0 means unknown

// Returns the rule for the temperature at which air or water enters the heat pumps on the building's side. `usual` is
// stored instead of an entry of 0 or of one above 212 °F. This also applies to 0 °C, because of `aboveLow`.
inline constexpr FieldRule designLoadTemp(double usual)
{
    return {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = usual, .insteadOfZero = usual,
            .aboveLow = true};
}
}
