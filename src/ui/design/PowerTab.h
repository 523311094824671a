#pragma once

class DesignWindow;

struct PowerTabOptions {
    bool coolingTower = true;       // pump and fan of an optional cooling tower
    bool shortInResidential = true; // circulation pumps only
};

// Adds the tab with the electrical power beside the heat pumps.
void addPowerTab(DesignWindow &window, const PowerTabOptions &options = {});
