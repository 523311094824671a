#pragma once

#include "HybridSystem.h"

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"

// The loads, heat pumps and loop flow of the design day. Every calculation of a field begins with them.
struct DesignDay : modCalculations::HybridSystem {
    Sides<int> peakBlock{};
    Sides<double> unreducedPeakLoad{}, peakLoad{}; // kBtu/h, before and after tower and boiler take their share
    Sides<double> loadFactor{};                    // mean load of the day divided by peakLoad
    Sides<double> unreducedPeakDemand{}, peakDemand{}; // kW, before and after tower and boiler take their share
    Sides<double> totalCapacity{};                 // kBtu/h
    Sides<double> pumpCOP{}, systemCOP{};
    Sides<double> systemFlowRate{};                // gpm
};

bool exceedsResidentialLimit(const Sides<double> &peakLoad); // kBtu/h

// Adds up the loads and heat pumps of the document's zones. Returns false and adds a notice if there is no load to size
// for. If the loads of a residential design exceed the limit, adds a notice and sets the loads to 0.
bool sumDesignDay(DesignDay &, const DesignDocument &, std::vector<Notice> &);

// Subtracts the share of tower and boiler from the peak loads. Then calculates annual loads, tower, boiler and flow.
// Returns the outlet temperatures of the heat pumps in °F. These belong to the whole load, because tower and boiler
// relieve only the ground loop.
Sides<double> completeDesignDay(DesignDay &, const DesignDocument &, const HybridShare &, double coolingRange);

// Returns whether the heat pumps of any zone draw more power in heating than the heat that they deliver. No ground loop
// can be sized for them. Adds a warning with the names of these zones.
bool findImpossibleHeatPumps(const std::vector<Zone> &, std::vector<Notice> &);

// Calculates the total capacity and the annual loads, which files of earlier versions lack.
void restoreCapacityAndAnnualLoad(DesignDay &, const std::vector<Zone> &);

// Calculates the design day again with heat pumps that were rated at other inlet temperatures. The loads stay the same.
// Returns the outlet temperatures of the heat pumps in °F.
Sides<double> reratePumps(DesignDay &, const DesignDocument &, const HybridShare &, const std::vector<Zone> &,
                          const Sides<double> &inletTemp);
