#pragma once

#include "PerformanceModel.h"

// One unit at conditions that the user chooses, cooling and heating side by side.
struct TestConditions {
    Sides<double> sourceEWT{}, sourceFlow{}; // °F, gpm
    Sides<double> loadELT{}, loadFlow{};     // °F; cfm or gpm
};

TestConditions SetTestDefaults(const pump &); // from the middle of the pump's ratings

Sides<SideRating> CalculateTestPerformance(const pump &, const TestConditions &);
