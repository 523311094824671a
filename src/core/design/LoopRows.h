#pragma once

#include "ResultRow.h"
#include "SizingResults.h"

#include <vector>

// What heat pumps and loop do at the design loads: shown alike in every design.
struct LoopFigures {
    Sides<double> inletTemp, outletTemp;      // °F
    Sides<double> totalCapacity, peakLoad;    // kBtu/h
    Sides<double> peakDemand;                 // kW
    Sides<double> pumpCOP, systemCOP;
    Sides<double> systemFlowRate;             // gpm
    Sides<bool> inletOutOfRange;              // of the heat pumps' ratings
    Sides<bool> withoutTemperatures, withoutPerformance, withoutCapacity;
};
LoopFigures loopFigures(const DesignDocument &, const SizingResults &);
std::vector<ResultRow> loopRows(const LoopFigures &, Units);

Sides<QString> texts(const Sides<double> &, const Quantity &, Units, const Sides<bool> &missing = {}); // reads "N/A"
