#pragma once

#include "CoolingTower.h"

#include "core/base/Texts.h"
#include "core/base/Units.h"

// How the Results tab and the reports show a value of the cooling tower or boiler: its caption and number format.
struct HybridFigure {
    Text english, metric; // captions with the unit
    Quantity quantity;

    QString caption(Units units) const { return textFor(units, metric, english) + ':'; }
};

namespace hybridFigure {
inline constexpr HybridFigure condenserCapacity{
    Text::CondenserCapacityEnglish, Text::CondenserCapacityMetric, quantity::capacity};
inline constexpr HybridFigure towerFlowRate{
    Text::CoolingTowerFlowRateEnglish, Text::CoolingTowerFlowRateMetric, quantity::flow};
inline constexpr HybridFigure coolingRange{
    Text::CoolingRangeEnglish, Text::CoolingRangeMetric, quantity::temperatureDifference};
inline constexpr HybridFigure towerHours{Text::AnnualOperatingHours, Text::AnnualOperatingHours, quantity::count};
inline constexpr HybridFigure boilerCapacity{
    Text::BoilerCapacityEnglish, Text::BoilerCapacityMetric, quantity::capacity};
}

// Returns the text for the hours that the cooling tower runs in a year. Returns "N/A" if the tower takes only peak
// loads, because the hours are calculated for a tower that takes its share all year.
inline QString towerHoursText(const TowerAndBoiler &design, Units units)
{
    return design.peakOnly[cooling] ? modResource::GetResString(Text::NotAvailable)
                                    : hybridFigure::towerHours.quantity.text(design.tower.coolingTowerHours, units);
}
