#pragma once

#include "HeatPump.h"

#include <QStringList>

// Calculates the coefficients of a heat pump from its ratings and corrections, by fitting curves through these points.

enum class FitFault {
    None,
    TooFewPoints,   // ratings need two points, corrections need three
    UnusablePoints, // one of the first three corrections has a factor of 0 or less
    RepeatedPoints  // two points have the same temperature or flow
};
QString fitMessage(FitFault);

// Each function fits several curves. If a curve can't be fitted, it keeps its coefficients, and the others are still
// fitted. The result is the first fault.
FitFault fitRatings(pump &, int side); // capacity and power by water temperature, and the factors for the water flow
FitFault fitTemperatureCorrections(pump &);  // corrections for the temperature on the building's side
FitFault fitFlowCorrections(pump &);         // corrections for the flow on the building's side

enum PumpFit { CoolingSource, HeatingSource, LoadTemperatures, LoadFlows };
inline constexpr std::array allFits{CoolingSource, HeatingSource, LoadTemperatures, LoadFlows};
FitFault calculateCoefficients(pump &, PumpFit);

// Returns whether a new fit would change the pump's curves. Tiny changes are ignored, because coefficients may be
// rounded.
bool needsFit(const pump &, PumpFit);
QString notFittedMessage(const QStringList &pumpNames);

// Converts the coefficients to temperatures in °C and capacities in kW. Only for showing them: the factors of the
// conversion are rounded.
coefficients DisplayCoefficientsMetric(const coefficients &);
