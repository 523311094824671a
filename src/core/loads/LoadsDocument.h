#pragma once

#include "Zone.h"

#include "core/base/KnownFile.h"
#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"

#include <optional>

// What Calculate has said of the zones' heat pumps, so that it says it once.
struct ToldOfPumps {
    QStringList withoutCapacity, withoutPower;
    QStringList unfitted, overloaded, missing;
    QStringList withoutHours; // and of zones without full-load hours
};

// The monthly loads of the first zone while they are edited.
struct OpenMonths {
    Zone before;        // Cancel goes back to it
    Sides<bool> told{}; // by a pasted table: a side without any month has no load
};

// The fluid that enters the heat pumps, as entered. What was typed in a loads window counts for every design that gets
// its loads from there.
struct EnteringFluid {
    Sides<double> inletTemp{90, 40}; // °F
    double flowRate = 3;             // gpm per ton
    Typed inletTyped;                // in a loads window, as the flow
    bool flowTyped = false;
};

// Zones and the conditions that their heat pumps are chosen for.
struct Loads : EnteringFluid {
    std::vector<Zone> ZoneList;
    int zoneCount = 0;                        // the number behind the last default name
    int selectedZone = 0;
    bool includesHourlyData = false;
    QString activeSeries;                     // maker's name directly followed by the series' name
    QString workingZoneFile, workingZoneDirectory;
    bool workingFileCheck = false;            // the zones have a file
    KnownFile knownZoneFile;                  // which counts while they have one
    bool ofVariant = false;                   // copied from another design, which keeps their file
    bool modified = false;                    // zones differ from their file
    Sides<double> inletLoadAirTemp{67, 70}, inletLoadWaterTemp{55, 100}; // °F

    ToldOfPumps told;
    std::optional<OpenMonths> openMonths;

    int zoneNumber() const { return int(ZoneList.size()); }
};

// Of fluid that enters and leaves the heat pumps, °F.
struct LoopTemperatures {
    Sides<double> inletTemp{}, outletTemp{};
};

// What a loads window shows: the loads of a design, or some that no design has.
struct LoadsDocument : ProjectInfo, Loads {
    std::optional<LoopTemperatures> reached; // by the design's field, exactly while that is given
    QString designName; // the title of its window; empty for loads that no design has
    QString designFile; // its full path; empty while it has none
    bool ofAverageBlock = false; // the design's file says so; in Residential the zone manager shows it all the same

    bool isAverageBlock() const { return ofAverageBlock && zoneNumber() <= 1; }
    QString designFileName() const { return designFile.section('/', -1); }
    // The temperatures that count: heat pumps are rated there.
    const Sides<double> &ratedAt() const { return reached ? reached->inletTemp : inletTemp; }
    Sides<double> &ratedAt() { return reached ? reached->inletTemp : inletTemp; }
};
