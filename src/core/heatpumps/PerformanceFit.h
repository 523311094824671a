#pragma once

#include "HeatPump.h"

#include <QStringList>

// The functions in this file fit a heat pump's curves to its ratings and corrections. FitFault says why a curve
// couldn't be fitted.

enum class FitFault {
    None,
    // A curve of ratings needs two points, and a curve of corrections three. The message always asks for three.
    TooFewPoints,
    UnusablePoints, // one of the first three corrections has a negative point, or a factor of 0 or less
    RepeatedPoints  // several points have the same temperature or flow
};
QString fitMessage(FitFault);

// Each of these functions fits several curves. A curve that can't be fitted keeps its coefficients, and the others are
// still fitted. The result is the first fault.

// Fits the curves of capacity and power over the water temperature. Also calculates the factors for the second rating
// flow.
FitFault fitRatings(pump &, int side);

// These two functions fit the curves that correct capacity and power for the conditions on the building's side.
FitFault fitTemperatureCorrections(pump &);
FitFault fitFlowCorrections(pump &);

enum PumpFit { CoolingSource, HeatingSource, LoadTemperatures, LoadFlows };
inline constexpr std::array allFits{CoolingSource, HeatingSource, LoadTemperatures, LoadFlows};
FitFault calculateCoefficients(pump &, PumpFit);

// Returns whether a new fit would change the pump's curves noticeably. Tiny changes are ignored, because coefficients
// from files may be rounded.
bool needsFit(const pump &, PumpFit);
QString notFittedMessage(const QStringList &pumpNames);

// Converts the coefficients to temperatures in °C and capacities in kW. Use the result only to show it: its conversion
// factors are rounded.
coefficients DisplayCoefficientsMetric(const coefficients &);
