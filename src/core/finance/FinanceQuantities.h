/*
 * Turns stored values of a cost analysis into the numbers and unit names that the user sees.
 * Amounts are stored in English units, and a factor leads from there to the metric number, while
 * efficiencies are stored without a unit and may have a factor for the English display as well.
 * Prices are built from the quantity they are paid for with priceOf, often after countedIn has
 * changed the unit's name, so a corrected factor reaches both the amount and its price. Everything
 * is a compile-time constant without shared state.
 */
#pragma once

#include "core/base/Units.h"

// Units and number formats for the values of a cost analysis, in the window, in charts and in reports.
namespace quantity {

// Returns the quantity for a price in dollars per unit of another quantity, such as $/ft².
constexpr Quantity priceOf(const Quantity &unit, const char *pattern = "###0.00", const char *form = "$ / %1")
{
    // A price converts inversely to its unit, so that amount times price stays the same. With
    // floorArea, 1 / (1 / 10.76) turns $2.00 per ft² into $21.52 per m². The unit's factor must
    // not be 0.
    Quantity price{.factor = 1 / unit.factor, .english = pattern, .metric = pattern,
                   .englishUnit = unit.englishUnit, .metricUnit = unit.metricUnit};
    price.unitForm = form;
    return price;
}

// Changes only the unit names of a copy; factor and patterns stay. Prices need this because an
// amount is in gallons, but a price is per gallon.
constexpr Quantity countedIn(Quantity quantity, Text english, Text metric)
{
    quantity.englishUnit = english;
    quantity.metricUnit = metric;
    return quantity;
}

inline constexpr Quantity money{.english = "#,###,##0.00", .metric = "#,###,##0.00",
                                .englishUnit = Text::Currency, .metricUnit = Text::Currency};
inline constexpr Quantity wholeYears{.english = "###0", .metric = "###0",
                                     .englishUnit = Text::UnitYear, .metricUnit = Text::UnitYear};
inline constexpr Quantity analysisPeriod = countedIn(wholeYears, Text::UnitYears, Text::UnitYears);
inline constexpr Quantity yearlyHours{.english = "###0", .metric = "###0",
                                      .englishUnit = Text::UnitHours, .metricUnit = Text::UnitHours};
inline constexpr Quantity percentage = asTyped(percent);
// 0.063082 l/s are 1 gpm and 3.5172 kW are 1 ton, so 3 gpm/ton become about 0.0538 l/s per kW.
// Such small metric numbers need four decimals.
inline constexpr Quantity waterUsage
    = asTyped({.factor = 0.063082 / 3.5172, .english = "###0.00", .metric = "###0.0000",
               .englishUnit = Text::WaterGpmPerTon, .metricUnit = Text::LitresPerSecondPerKilowatt});
inline constexpr Quantity emissionRate = asTyped({.factor = 1 / 2.2046225, .english = "###0.0", .metric = "###0.0",
                                                  .englishUnit = Text::UnitPounds, .metricUnit = Text::UnitKilograms,
                                                  .unitForm = "%1 / kWh"});

// Efficiencies are stored as a COP or as a fraction of 1. These quantities show them as manufacturers state them.
inline constexpr Quantity statedAsCOP = asTyped({.english = "###0.0", .metric = "###0.0",
                                                 .englishUnit = Text::COP, .metricUnit = Text::COP});
// Only the English number is multiplied: a stored COP of 5 appears as an EER of about 17.1, but
// stays 5.0 in metric units.
inline constexpr Quantity statedAsEER = asTyped({.english = "###0.0", .metric = "###0.0",
                                                 .englishUnit = Text::EER, .metricUnit = Text::COP,
                                                 .englishFactor = BtuPerWh});
// Both factors are needed, one for each unit system. A stored 0.85 appears as 85.0 in both.
inline constexpr Quantity statedAsPercent
    = asTyped({.factor = 100, .english = "###0.0", .metric = "###0.0",
               .englishUnit = Text::ThirdPercent, .metricUnit = Text::ThirdPercent, .englishFactor = 100});
// The English number falls as efficiency rises, hence the inverse: a COP of 5 gives 12 / 3.412 /
// 5, about 0.70 kW/ton.
inline constexpr Quantity statedAsKilowattsPerTon
    = asTyped({.factor = 1, .english = "###0.00", .metric = "###0.0",
               .englishUnit = Text::KilowattsPerTon, .metricUnit = Text::COP, .englishFactor = 12 / BtuPerWh,
               .englishInverse = true});

// Floor space and prices per area are both converted with the rounded factor of 10.76 ft²/m². If only one of them used
// the exact factor, their product would differ between English and metric units.
inline constexpr Quantity roomArea{.factor = 1 / 10.7639104, .english = "###0.0", .metric = "###0.0",
                                   .englishUnit = Text::SquareFeet, .metricUnit = Text::SquareMetres};
inline constexpr Quantity floorArea{.factor = 1 / 10.76, .english = "###0.0", .metric = "###0.0",
                                    .englishUnit = Text::SquareFeet, .metricUnit = Text::SquareMetres};
inline constexpr Quantity floorSpace{.factor = floorArea.factor, .english = "#,###,##0", .metric = "#,###,##0",
                                     .englishUnit = Text::SquareFeet, .metricUnit = Text::SquareMetres};
inline constexpr Quantity costPerArea = asTyped(priceOf(floorArea)), costPerLength = asTyped(priceOf(length));
inline constexpr Quantity leasePerArea = asTyped(priceOf(floorArea, "###0.00", "$ / (%1 * yr)"));
inline constexpr Quantity maintenancePerArea = asTyped(priceOf(floorArea, "###0.00", "$ / %1 / yr"));

// FinanceRows.cpp formats its amounts with this English pattern and rounds them to one decimal. If
// the decimals change here, amountDecimals there must change too, or rounded parts may no longer
// add up to their total.
inline constexpr Quantity kilowattHours{.english = "#,##0.0", .metric = "#,##0.0",
                                        .englishUnit = Text::UnitKilowattHours, .metricUnit = Text::UnitKilowattHours};
inline constexpr Quantity gallons{.factor = litresPerGallon, .english = "#,##0.0", .metric = "#,##0.0",
                                  .englishUnit = Text::UnitGallons, .metricUnit = Text::UnitLitres};
inline constexpr Quantity therms{.factor = 29.3001111, .english = "#,##0.0", .metric = "#,##0.0",
                                 .englishUnit = Text::UnitTherm, .metricUnit = Text::UnitKilowattHours};
inline constexpr Quantity shortTons{.factor = 0.907185, .english = "#,##0.0", .metric = "#,##0.0",
                                    .englishUnit = Text::UnitTons, .metricUnit = Text::UnitTonnes};

inline constexpr Quantity pricePerKilowattHour = asTyped(priceOf(kilowattHours));
inline constexpr Quantity pricePerTherm = asTyped(priceOf(therms));
inline constexpr Quantity pricePerGallon = asTyped(priceOf(countedIn(gallons, Text::UnitGallon, Text::UnitLitre)));
inline constexpr Quantity propanePrice = asTyped(pricePerGallon, "###0.000");
// Two decimals would show a price of $0.004 per gallon as 0.00.
inline constexpr Quantity waterPrice
    = asTyped(priceOf(countedIn(gallons, Text::UnitGallon, Text::UnitLitre), "###0.0000"));
inline constexpr Quantity pricePerTon = asTyped(priceOf(countedIn(shortTons, Text::UnitTon, Text::UnitTonne)));
inline constexpr Quantity heatIncentive = asTyped(priceOf(totalLoad, money.english));
inline constexpr Quantity costPerProject = priceOf(countedIn(money, Text::Project, Text::Project), money.english);

}
