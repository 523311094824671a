#pragma once

class DesignWindow;

struct PowerTabOptions {
    bool coolingTower = true;       // adds the section for a cooling tower's pump and fan
    bool shortInResidential = true; // hides the cooling tower in Residential mode
};

// Adds the tab for the electrical power that a design needs in addition to its heat pumps.
void addPowerTab(DesignWindow &window, const PowerTabOptions &options = {});
