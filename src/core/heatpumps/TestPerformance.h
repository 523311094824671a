#pragma once

#include "PerformanceModel.h"

// The conditions under which the user tests one unit of a heat pump, for cooling and for heating.
struct TestConditions {
    Sides<double> sourceEWT{}, sourceFlow{}; // °F, gpm
    Sides<double> loadELT{}, loadFlow{};     // °F, cfm or gpm
};

// Returns test conditions from the middle of the pump's ratings.
TestConditions defaultTestConditions(const pump &);

Sides<SideRating> CalculateTestPerformance(const pump &, const TestConditions &);
