#pragma once

#include <array>

// What captions and the review table can tell of an element. The first eight are told of each pipe.
enum DisplayQuantity : int {
    displaySize, displayType, displayLength, displayFlowRate, displayVelocity, displayReynoldsNumber, displayVolume,
    displayPressureDrop, displayBranchPressureDrop, displayGroupName
};
inline constexpr int displayQuantityCount = displayGroupName + 1;

struct DisplayOptions {
    bool pipePairs = false, circuits = false; // the kinds that carry quantities and have a row
    std::array<bool, 2> pipes{};              // by PipeSide
    std::array<bool, displayQuantityCount> quantities{};
};

// How the engineer likes to look at a network. No project holds it.
struct LayoutSettings {
    bool panesSideBySide = true; // else the tree stands above the property window
    bool circuitMonitorShown = false;
    bool reviewShown = false; // in place of the tree
    bool multiSelectShown = false;
    DisplayOptions display;
};
