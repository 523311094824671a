#pragma once

#include <array>

// Quantities that the tree and the review table can show for an element. Each of the element's two pipes has its
// own values for the first eight.
enum DisplayQuantity : int {
    displaySize, displayType, displayLength, displayFlowRate, displayVelocity, displayReynoldsNumber, displayVolume,
    displayPressureDrop, displayBranchPressureDrop, displayGroupName
};
inline constexpr int displayQuantityCount = displayGroupName + 1;

struct DisplayOptions {
    bool pipePairs = false, circuits = false; // the kinds of element that show quantities
    std::array<bool, 2> pipes{};              // by PipeSide
    std::array<bool, displayQuantityCount> quantities{};
};

// How the Layout tab shows a network. Project files don't store these settings.
struct LayoutSettings {
    bool panesSideBySide = true; // if not, the tree is above the property window
    bool circuitMonitorShown = false;
    bool reviewShown = false; // in place of the tree
    bool multiSelectShown = false;
    DisplayOptions display;
};
