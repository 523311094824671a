#pragma once

#include "HeatPump.h"

#include <QStringList>

// Turns a pump's rating and correction points into the coefficients of its performance model.

enum class FitFault {
    None,
    TooFewPoints,   // a curve needs three
    UnusablePoints, // one of the first three has a factor of 0 or less
    RepeatedPoints  // the same temperature or flow twice
};
QString fitMessage(FitFault);

// Each fits what it can; a curve that cannot be fitted keeps its coefficients. Returns the first fault.
FitFault fitSource(pump &, int side);  // capacity and power over the entering water temperature, and the flow factors
FitFault fitLoadTemperature(pump &);   // corrections for the entering load temperature
FitFault fitLoadFlow(pump &);          // corrections for the load flow

enum PumpFit { CoolingSource, HeatingSource, LoadTemperatures, LoadFlows };
inline constexpr std::array allFits{CoolingSource, HeatingSource, LoadTemperatures, LoadFlows};
FitFault applyFit(pump &, PumpFit);

// Whether the fit would move the pump's curves at their points by more than rounded coefficients do.
bool needsFit(const pump &, PumpFit);
QString notFittedMessage(const QStringList &pumpNames);

// The coefficients as they read for temperatures in °C and capacities in kW, with the usual rounded factors.
coefficients DisplayCoefficientsMetric(const coefficients &);
