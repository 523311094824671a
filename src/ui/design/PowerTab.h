#pragma once

class DesignWindow;

struct PowerTabOptions {
    bool coolingTower = true; // adds the section for a cooling tower's pump and fan
    // Hides the cooling tower and the additional power in Residential mode. Additional power that isn't 0 stays
    // visible, and so does a cooling tower that has a share of the load or a power.
    bool shortInResidential = true;
};

// Adds the tab for the electrical power that a design needs in addition to its heat pumps.
void addPowerTab(DesignWindow &window, const PowerTabOptions &options = {});
