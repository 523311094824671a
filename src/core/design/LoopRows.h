#pragma once

#include "ResultRow.h"
#include "SizingResults.h"

#include <vector>

// The values of heat pumps and ground loop at the design loads. All kinds of design show them in the same rows.
struct LoopValues {
    Sides<double> inletTemp, outletTemp;      // °F
    Sides<double> totalCapacity, peakLoad;    // kBtu/h
    Sides<double> peakDemand;                 // kW
    Sides<double> pumpCOP, systemCOP;
    Sides<double> systemFlowRate;             // gpm
    Sides<bool> inletOutOfRange;              // whether inletTemp lies outside the range of the heat pumps' ratings
    // Whether "N/A" is shown in place of the temperatures, of power and COP, or of the total capacity.
    Sides<bool> withoutTemperatures, withoutPerformance, withoutCapacity;
};
LoopValues loopValues(const DesignDocument &, const SizingResults &);
std::vector<ResultRow> loopRows(const LoopValues &, Units);

// Returns the texts that show the values for cooling and heating: numbers in these units, or "N/A" for a missing value.
Sides<QString> sideTexts(const Sides<double> &, const Quantity &, Units, const Sides<bool> &missing = {});
