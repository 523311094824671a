#pragma once

#include "core/loads/LoadsHost.h"

struct FluidInputs {
    int fluidType = 0;               // 0 water ... 6 calcium chloride, 7 named by the user
    QString fluidName;               // of type 7
    double percentAntifreeze = 100;
    bool percentByWeight = true;
    double freezePoint = 32;         // °F
    double specificHeat = 1;         // Btu/(lb·°F)
    double fluidDensity = 62.4;      // lb/ft³
    double fluidDesignTemperature = 32; // °F
    bool automaticEntry = false;     // properties come from the antifreeze table
    bool operator==(const FluidInputs &) const = default;
};

// What the borehole, horizontal and surface-water designs share. Each kind sets its own start values.
struct DesignDocument : LoadsHost {
    QString linkType;                // "frmAvgBlock", "frmZoneManage" or empty
    int myID = 0;                    // borehole 1 to 50, surface water 51 to 100, horizontal 101 to 150
    bool currentFileCheck = false;   // the document has a file
    double numberOfYears = 1;
    double pumpMotorEfficiency = 85; // percent
    std::array<double, 7> extraKW{}; // kW
    Sides<double> outletTemp{95, 34}; // °F
    FluidInputs fluid;
    bool resultsCurrent = false;     // the results belong to the inputs
    int loadsSelectedZone = 0;       // what the linked loads window showed
    bool loadsSaveEnabled = false;
};
