#pragma once

#include "Zone.h"

#include "core/base/KnownFile.h"
#include "core/base/ProjectInfo.h"

#include <optional>

// What every window that holds zones has: the two loads windows and the three design windows.
struct LoadsHost : ProjectInfo {
    std::vector<Zone> ZoneList;
    int zoneCount = 0;                        // the number behind the last default name
    bool includesHourlyData = false;
    QString activeSeries;                     // maker's name directly followed by the series' name
    QString workingZoneFile, workingZoneDirectory;
    bool workingFileCheck = false;            // the zones have a file
    KnownFile knownZoneFile;                  // which counts while they have one
    QString FileName, directoryName;
    Sides<double> inletTemp{90, 40};          // fluid entering the heat pumps, °F
    double flowRate = 3;                      // gpm per ton
    Sides<double> inletLoadAirTemp{67, 70}, inletLoadWaterTemp{55, 100}; // °F

    // What the given field of the linked design reaches. Heat pumps are rated there, while inletTemp stays as typed.
    std::optional<Sides<double>> fieldTemp;

    int zoneNumber() const { return int(ZoneList.size()); }
    const Sides<double> &ratedAt() const { return fieldTemp ? *fieldTemp : inletTemp; }
};

// What a loads window edits.
struct LoadsDocument : LoadsHost {
    int designLinkID = 0;  // the design that the window serves, 0 for none
    QString designFile;    // its full path; empty while it has no file
    bool modified = false; // zones differ from their file
};
