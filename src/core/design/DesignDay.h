#pragma once

#include "HybridSystem.h"

#include "core/base/Notice.h"
#include "core/design/DesignDocument.h"

// The loads, heat pumps and loop flow of the design day, with which the sizing of every kind of field begins.
struct DesignDay : modCalculations::HybridSystem {
    Sides<int> peakBlock{};
    Sides<double> unreducedPeakLoad{}, peakLoad{}; // kBtu/h, before and after the share of tower and boiler
    Sides<double> loadFactor{};                    // the day's average of the heat for the ground over peakLoad
    Sides<double> unreducedPeakDemand{}, peakDemand{}; // kW, with the loads before and after the share
    Sides<double> totalCapacity{};                 // kBtu/h
    Sides<double> pumpCOP{}, systemCOP{};
    Sides<double> systemFlowRate{};                // gpm
};

bool exceedsResidentialLimit(const Sides<double> &peakLoad); // kBtu/h

// Sums up the document's zones. False, with a notice, when there is nothing to size for. A residential design beyond
// its limit is left with loads of 0.
bool sumDesignDay(DesignDay &, const DesignDocument &, std::vector<Notice> &);

// Takes the share off the peaks, then finds the year's heat, tower, boiler and flow. Returns the temperatures at which
// the fluid leaves the heat pumps, which carry the whole load.
Sides<double> balanceDesignDay(DesignDay &, const DesignDocument &, const HybridShare &, double coolingRange);

// With heat pumps that draw more power than they give heat no ground can be sized for heating. Names their zones; false
// without any.
bool hasImpossibleHeatPumps(const std::vector<Zone> &, std::vector<Notice> &);

// What the files of earlier versions lack of a design day.
void restoreFromZones(DesignDay &, const std::vector<Zone> &);

// The same loads with heat pumps that were rated anew for these entering temperatures.
Sides<double> rateDesignDay(DesignDay &, const DesignDocument &, const HybridShare &, const std::vector<Zone> &,
                            const Sides<double> &inletTemp);
