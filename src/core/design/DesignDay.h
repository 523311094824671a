#pragma once

#include "HybridSystem.h"

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"

#include <optional>

// The loads, heat pumps and loop flow of the design day. Every calculation of a field begins with them.
struct DesignDay : modCalculations::HybridSystem {
    Sides<int> peakBlock{};
    // The peak loads in kBtu/h: first the whole loads, then what cooling tower and boiler leave to the ground loop.
    Sides<double> unreducedPeakLoad{}, peakLoad{};
    Sides<double> loadFactor{};                    // mean load of the day divided by peakLoad
    // The power of the heat pumps in kW: first for the whole loads, then for what is left to the ground loop.
    Sides<double> unreducedPeakDemand{}, peakDemand{};
    Sides<double> totalCapacity{};                 // kBtu/h
    Sides<double> pumpCOP{}, systemCOP{};
    Sides<double> systemFlowRate{};                // gpm
};

// Returns whether a peak load in kBtu/h is too large for a house. Such loads aren't calculated in Residential mode.
bool exceedsResidentialLimit(const Sides<double> &peakLoad);

// Returns a notice if a design in Residential mode, which is made for houses, has too large a peak load in kBtu/h, or
// nearly so.
std::optional<Notice> noticeOfLargeResidentialLoad(const Sides<double> &peakLoad);

// Adds up the loads and heat pumps of the zones. Returns false and adds a notice if there is no load.
bool sumLoadsAndPumpsOrNotify(DesignDay &, const std::vector<Zone> &, std::vector<Notice> &);

// Call this after sumLoadsAndPumpsOrNotify. Subtracts the share of cooling tower and boiler from the peak loads. Then
// calculates the remaining values: annual loads, COP, flow, tower and boiler. Returns the temperatures in °F at which
// the fluid leaves the heat pumps. These depend on the whole load, because tower and boiler relieve the ground, but not
// the heat pumps.
Sides<double> applyShareAndCalculateDayAndOutletTemps(DesignDay &, const DesignDocument &, const HybridShare &);

// Returns false and adds a warning with the names of the zones if a heat pump draws more power in heating than the heat
// that it delivers. Such a heat pump was entered wrongly, because the delivered heat includes its power. No ground loop
// can be sized for it.
bool canPumpsHeatOrNotify(const std::vector<Zone> &, std::vector<Notice> &);

// Calculates the total capacity and the annual loads from the zones. Call this after opening a file of an earlier
// version, which lacks both.
void restoreCapacityAndAnnualLoad(DesignDay &, const std::vector<Zone> &);

// Calculates capacity, power and COP again for heat pumps that were rated at other inlet temperatures. The loads stay
// the same. Returns the temperatures in °F at which the fluid leaves the heat pumps.
Sides<double> rerateDayAndCalculateOutletTemps(DesignDay &, const DesignDocument &, const HybridShare &,
                                               const std::vector<Zone> &, const Sides<double> &inletTemp);
