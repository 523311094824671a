#pragma once

#include <array>

// The quantities that the tree and the review table can show for an element. The element's two pipes have their own
// values for the first eight. The branch pressure drop and the group name belong to the whole element. The group name
// must stay the last one, because displayQuantityCount follows from it.
enum DisplayQuantity : int {
    displaySize, displayType, displayLength, displayFlowRate, displayVelocity, displayReynoldsNumber, displayVolume,
    displayPressureDrop, displayBranchPressureDrop, displayGroupName
};
inline constexpr int displayQuantityCount = displayGroupName + 1;

struct DisplayOptions {
    bool pipePairs = false, circuits = false; // whether quantities are shown for pipe pairs and for circuits
    std::array<bool, 2> pipes{};              // whether the supply and the return pipe are shown; index: PipeSide
    std::array<bool, displayQuantityCount> quantities{};
};

// How the Layout tab shows a network. Project files don't store these settings.
struct LayoutSettings {
    bool panesSideBySide = true; // whether the tree is beside the property window, not above it
    bool circuitMonitorShown = false;
    bool reviewShown = false; // whether the review table is shown in place of the tree
    bool displayPanelShown = false; // whether the panel with the display options is open beside the tree
    DisplayOptions display;
};
