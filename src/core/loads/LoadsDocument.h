#pragma once

#include "Zone.h"

#include "core/base/KnownFile.h"
#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"

#include <optional>

// The faults of zones and heat pumps that Calculate found the last time. Calculate warns only of faults that aren't
// listed here.
struct ShownWarnings {
    QStringList sidesWithoutCapacity, sidesWithoutPower;
    QStringList unfitted, overloaded, missing;
    QStringList withoutHours; // sides of zones without full-load hours
};

// The state of the panel in which the monthly loads of the first zone are edited.
struct OpenMonths {
    Zone before;        // the zone that Cancel restores
    Sides<bool> givenSides{}; // whether a pasted table gave the side's loads, so that empty months mean "no load"
};

// The temperatures and the flow of the fluid that enters the heat pumps, as the user entered them. They can be typed in
// the window of a design or in a loads window. Designs that are linked to the loads window later take over only values
// that were typed there.
struct EnteringFluid {
    Sides<double> inletTemp{90, 40}; // °F
    double flowRate = 3;             // gpm per ton
    Typed inletTyped;                // whether the temperatures were typed in a loads window
    bool flowTyped = false;          // the same for the flow
};

// The zones, and the conditions for which their heat pumps are chosen.
struct Loads : EnteringFluid {
    std::vector<Zone> ZoneList;
    int zoneCount = 0;                        // the number in the last default name, such as "Zone 3"
    int selectedZone = 0;
    bool includesHourlyData = false;
    QString activeSeries;                     // the maker's name directly followed by the series' name
    QString workingZoneFile, workingZoneDirectory;
    bool workingFileCheck = false;            // whether the zones have a file
    KnownFile knownZoneFile;                  // the content of the zones' file, to notice changes by others
    bool fromOtherDesign = false;             // whether the zones were copied from another design
    bool modified = false;                    // whether the zones differ from their file
    Sides<double> inletLoadAirTemp{67, 70}, inletLoadWaterTemp{55, 100}; // °F, on the building's side

    ShownWarnings shownWarnings;
    std::optional<OpenMonths> openMonths;

    int zoneNumber() const { return int(ZoneList.size()); }
};

// The temperatures of the fluid that enters and leaves the heat pumps, in °F.
struct LoopTemperatures {
    Sides<double> inletTemp{}, outletTemp{};
};

// The document of a loads window. Its loads belong to a design, or to no design yet.
struct LoadsDocument : ProjectInfo, Loads {
    std::optional<LoopTemperatures> reached; // by a field whose size the user fixed; empty if the size is calculated
    QString designName; // the title of the design's window; empty without a design
    QString designFile; // the design's full path; empty if the design isn't saved yet
    // Whether the design's file names Average Block Loads. In Residential mode the Zone Manager shows such loads, too.
    bool ofAverageBlock = false;

    bool isAverageBlock() const { return ofAverageBlock && zoneNumber() <= 1; }
    QString designFileName() const { return designFile.section('/', -1); }
    // Return the entering temperatures at which the heat pumps are rated: those that a field of fixed size reaches, or
    // else those that the user typed.
    const Sides<double> &ratingTemps() const { return reached ? reached->inletTemp : inletTemp; }
    Sides<double> &ratingTemps() { return reached ? reached->inletTemp : inletTemp; }
};
