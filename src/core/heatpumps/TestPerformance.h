#pragma once

#include "PerformanceModel.h"

// The conditions that the user chooses to test one unit of a heat pump. Cooling and heating are tested at once.
struct TestConditions {
    Sides<double> sourceEWT{}, sourceFlow{}; // °F, gpm
    Sides<double> loadELT{}, loadFlow{};     // °F, cfm or gpm
};

TestConditions SetTestDefaults(const pump &); // returns conditions in the middle of the pump's ratings

Sides<SideRating> CalculateTestPerformance(const pump &, const TestConditions &);
