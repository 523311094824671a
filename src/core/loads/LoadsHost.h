#pragma once

#include "Zone.h"

#include "core/base/KnownFile.h"
#include "core/base/ProjectInfo.h"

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
    // Fluid entering the heat pumps, °F. In a loads window as typed; in a design whose field is given, what that
    // reaches, see DesignDocument::typedInletTemp.
    Sides<double> inletTemp{90, 40};
    double flowRate = 3;                      // gpm per ton
    Sides<double> inletLoadAirTemp{67, 70}, inletLoadWaterTemp{55, 100}; // °F

    // In a loads window what the given field of the linked design reaches: heat pumps are rated there.
    std::optional<Sides<double>> fieldTemp;

    ToldOfPumps told; // to this design, of these zones
    std::optional<OpenMonths> openMonths;

    int zoneNumber() const { return int(ZoneList.size()); }
    const Sides<double> &ratedAt() const { return fieldTemp ? *fieldTemp : inletTemp; }
};

// What a loads window edits.
struct LoadsDocument : LoadsHost {
    int designLinkID = 0;  // the design that the window serves, 0 for none
    QString designFile;    // its full path; empty while it has no file
    bool modified = false; // zones differ from their file
};
