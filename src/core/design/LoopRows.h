#pragma once

#include "ResultRow.h"
#include "SizingResults.h"

#include <vector>

// The values of heat pumps and ground loop at the design loads, which all kinds of design show in the same way.
struct LoopValues {
    Sides<double> inletTemp, outletTemp;      // °F
    Sides<double> totalCapacity, peakLoad;    // kBtu/h
    Sides<double> peakDemand;                 // kW
    Sides<double> pumpCOP, systemCOP;
    Sides<double> systemFlowRate;             // gpm
    Sides<bool> inletOutOfRange;              // outside the heat pumps' ratings
    Sides<bool> withoutTemperatures, withoutPerformance, withoutCapacity;
};
LoopValues loopValues(const DesignDocument &, const SizingResults &);
std::vector<ResultRow> loopRows(const LoopValues &, Units);

// Converts the values for cooling and heating to text, with "N/A" for a missing one.
Sides<QString> sideTexts(const Sides<double> &, const Quantity &, Units, const Sides<bool> &missing = {});
