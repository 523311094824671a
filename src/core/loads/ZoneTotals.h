#pragma once

#include "Zone.h"

// All zones of a project together, one side.
struct ZoneTotals {
    int peakLoadPeriod = 0;   // block of the day with the largest load
    double peakLoad = 0;      // in that block, kBtu/h
    double totalCapacity = 0; // kBtu/h
    double peakDemand = 0;    // of the heat pumps in that block, kW
    double heatPumpCOP = 0;
};

ZoneTotals zoneTotals(const std::vector<Zone> &, int side);
