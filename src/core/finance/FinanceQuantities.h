#pragma once

#include "core/base/Units.h"

// Units and number formats for the values of a cost analysis, in the window, in charts and in reports.
namespace quantity {

// Returns the quantity for a price in dollars per unit of another quantity, such as $/ft².
constexpr Quantity priceOf(const Quantity &unit, const char *pattern = "###0.00", const char *form = "$ / %1")
{
    Quantity price{0, 1 / unit.factor, pattern, pattern, unit.englishUnit, unit.metricUnit};
    price.unitForm = form;
    return price;
}

constexpr Quantity countedIn(Quantity quantity, Text english, Text metric)
{
    quantity.englishUnit = english;
    quantity.metricUnit = metric;
    return quantity;
}

inline constexpr Quantity money{0, 1, "#,###,##0.00", "#,###,##0.00", Text::Currency, Text::Currency};
inline constexpr Quantity wholeYears{0, 1, "###0", "###0", Text::UnitYear, Text::UnitYear};
inline constexpr Quantity analysisPeriod = countedIn(wholeYears, Text::UnitYears, Text::UnitYears);
inline constexpr Quantity yearlyHours{0, 1, "###0", "###0", Text::UnitHours, Text::UnitHours};
inline constexpr Quantity percentage = asTyped(percent);
inline constexpr Quantity waterUsage
    = asTyped({0, 0.063082 / 3.5172, "###0.00", "###0.0000", Text::WaterGpmPerTon, Text::LitresPerSecondPerKilowatt});
inline constexpr Quantity emissionRate = asTyped({.factor = 1 / 2.2046225, .english = "###0.0", .metric = "###0.0",
                                                  .englishUnit = Text::UnitPounds, .metricUnit = Text::UnitKilograms,
                                                  .unitForm = "%1 / kWh"});

// Efficiencies are stored as a COP or as a fraction of 1. These quantities show them as manufacturers state them.
inline constexpr Quantity statedAsCOP = asTyped({0, 1, "###0.0", "###0.0", Text::COP, Text::COP});
inline constexpr Quantity statedAsEER = asTyped({0, 1, "###0.0", "###0.0", Text::EER, Text::COP, BtuPerWh});
inline constexpr Quantity statedAsPercent
    = asTyped({0, 100, "###0.0", "###0.0", Text::ThirdPercent, Text::ThirdPercent, 100});
inline constexpr Quantity statedAsKilowattsPerTon
    = asTyped({.factor = 1, .english = "###0.00", .metric = "###0.0", .englishUnit = Text::KilowattsPerTon,
               .metricUnit = Text::COP, .englishFactor = 12 / BtuPerWh, .englishInverse = true});

// Floor space and prices per area are both converted with the rounded factor of 10.76 ft²/m². If only one of them used
// the exact factor, their product would differ between English and metric units.
inline constexpr Quantity roomArea{0, 1 / 10.7639104, "###0.0", "###0.0", Text::SquareFeet, Text::SquareMetres};
inline constexpr Quantity floorArea{0, 1 / 10.76, "###0.0", "###0.0", Text::SquareFeet, Text::SquareMetres};
inline constexpr Quantity floorSpace{0, floorArea.factor, "#,###,##0", "#,###,##0",
                                     Text::SquareFeet, Text::SquareMetres};
inline constexpr Quantity costPerArea = asTyped(priceOf(floorArea)), costPerLength = asTyped(priceOf(length));
inline constexpr Quantity leasePerArea = asTyped(priceOf(floorArea, "###0.00", "$ / (%1 * yr)"));
inline constexpr Quantity maintenancePerArea = asTyped(priceOf(floorArea, "###0.00", "$ / %1 / yr"));

inline constexpr Quantity kilowattHours{0, 1, "#,##0.0", "#,##0.0", Text::UnitKilowattHours, Text::UnitKilowattHours};
inline constexpr Quantity gallons{0, litresPerGallon, "#,##0.0", "#,##0.0", Text::UnitGallons, Text::UnitLitres};
inline constexpr Quantity therms{0, 29.3001111, "#,##0.0", "#,##0.0", Text::UnitTherm, Text::UnitKilowattHours};
inline constexpr Quantity shortTons{0, 0.907185, "#,##0.0", "#,##0.0", Text::UnitTons, Text::UnitTonnes};

inline constexpr Quantity pricePerKilowattHour = asTyped(priceOf(kilowattHours));
inline constexpr Quantity pricePerTherm = asTyped(priceOf(therms));
inline constexpr Quantity pricePerGallon = asTyped(priceOf(countedIn(gallons, Text::UnitGallon, Text::UnitLitre)));
inline constexpr Quantity propanePrice = asTyped(pricePerGallon, "###0.000");
inline constexpr Quantity waterPrice
    = asTyped(priceOf(countedIn(gallons, Text::UnitGallon, Text::UnitLitre), "###0.0000"));
inline constexpr Quantity pricePerTon = asTyped(priceOf(countedIn(shortTons, Text::UnitTon, Text::UnitTonne)));
inline constexpr Quantity heatIncentive = asTyped(priceOf(totalLoad, money.english));
inline constexpr Quantity costPerProject = priceOf(countedIn(money, Text::Project, Text::Project), money.english);

}
