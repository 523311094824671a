#pragma once

#include "Zone.h"

#include "core/base/KnownFile.h"
#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"
#include "core/heatpumps/CatalogueEdits.h"

#include <optional>

// A side of a zone whose heat pumps are too small, with the values that tell these pumps from others. If no heat pump
// serves this side, only the name is set.
struct OverloadedSide {
    QString name; // such as "Zone 2 (Heating)"
    int number = 0;
    QString curves;           // of a catalogue pump: its MiniPump::curves, which stay if the pump is renamed
    double typedCapacity = 0; // of a pump that was entered by hand, in kBtu/h
    bool operator==(const OverloadedSide &) const = default;
};

// The faults of zones and heat pumps that the last calculation found. Calculate warns only of faults that aren't listed
// here yet.
struct ShownWarnings {
    // Sides of zones, such as "Zone 2 (Heating)".
    QStringList sidesWithoutCapacity, sidesWithoutPower, sidesWithoutFullLoadHours;
    QList<OverloadedSide> overloadedSides;
    QStringList pumpsNeedingFit;     // names of heat pumps whose curves don't fit their ratings
    QStringList missingPumpMessages; // the whole messages about heat pumps that the catalogue lacks
};

// The state of the panel in which the user edits the monthly loads of the first zone.
struct OpenMonths {
    Zone before; // the zone as it was when the panel was opened; Cancel restores it
    // Whether the user pasted a table with the side's loads. If so, empty months mean that the side has no load.
    Sides<bool> givenSides{};
};

// The temperatures and the flow of the fluid that enters the heat pumps, as the user entered them. The user can type
// these values in the window of a design or in a loads window. If a design is linked to a loads window later, it takes
// over only the values that were typed in the loads window.
struct EnteringFluid {
    Sides<double> inletTemp{90, 40}; // °F
    double flowRate = 3;             // gpm per ton
    Typed inletFromLoadsWindow;       // whether the user typed the temperatures in a loads window
    bool flowFromLoadsWindow = false; // whether the user typed the flow in a loads window

    void setEnteringFluid(const EnteringFluid &fluid) { *this = fluid; }
};

// Returns whether a given field has probably reached this inlet temperature from a file. Such a temperature has more
// decimals than users type, or is 0 for a side without load. Earlier versions saved it in zone files and defaults files.
inline bool isReachedByGivenField(double inletTemp)
{
    return inletTemp == 0 || !quantity::temperature.looksTyped(inletTemp);
}

// The zones, and what the program knows only about them. When the zones are removed, all of this is reset.
struct PresentZones {
    std::vector<Zone> ZoneList;
    int zoneCount = 0; // the number of the zone that was added last: 3 for "Zone 3"; zoneNumber() counts the zones
    bool includesHourlyData = false;
    bool modified = false; // whether the zones differ from their file, apart from renamedPumps
    // The changes in the catalogue, in their order, that renamed heat pumps of these zones. The file of the zones still
    // has the former names.
    std::vector<RenamedSeries> renamedPumps;
    ShownWarnings shownWarnings;
    std::optional<OpenMonths> openMonths;

    int zoneNumber() const { return int(ZoneList.size()); } // returns how many zones there are
    bool differsFromFile() const { return modified || !renamedPumps.empty(); }
};

// The zones, their file, and the conditions for which their heat pumps are chosen.
struct Loads : EnteringFluid, PresentZones {
    int selectedZone = 0;
    QString activeSeries; // the key of the series from which pumps are chosen: the maker's name and the series' name
    // The name and the folder of the zones' file. If the zones have no file, the name is empty. After the loads window
    // was closed, a design has no zones, but still names the file with which it will be opened next time.
    QString workingZoneFile, workingZoneDirectory;
    KnownFile knownZoneFile;      // remembers the content of the zones' file, to notice changes by other programs
    bool fromOtherDesign = false; // whether the zones were copied from another design
    // Whether a design's file says that the zones were entered in Average Block Loads. The window alone doesn't show
    // this, because in Residential mode the Zone Manager edits such zones, too.
    bool ofAverageBlock = false;
    // The temperatures in °F with which air or water enters the heat pumps on the building's side.
    Sides<double> inletLoadAirTemp{67, 70}, inletLoadWaterTemp{55, 100};

    bool hasZoneFile() const { return !workingZoneFile.isEmpty(); }
    void forgetZoneFile() { workingZoneFile.clear(); }
    bool isAverageBlock() const { return ofAverageBlock && zoneNumber() <= 1; }
};

// Copies the loads of a document to another one, which keeps its project details and its design.
inline void copyLoads(const Loads &from, Loads &to)
{
    to = from;
}

// The temperatures of the fluid that enters and leaves the heat pumps, in °F.
struct LoopTemperatures {
    Sides<double> inletTemp{}, outletTemp{};

    // Changes an inlet temperature. The outlet temperature changes by the same difference.
    void moveInlet(int side, double temperature)
    {
        outletTemp[side] += temperature - inletTemp[side];
        inletTemp[side] = temperature;
    }
};

// The document of a loads window. Its loads belong to a design, or to no design yet.
struct LoadsDocument : ProjectInfo, Loads {
    // The temperatures that the field reaches if the user has fixed its size. Empty if the size is calculated.
    std::optional<LoopTemperatures> givenFieldTemps;
    QString designName; // the title of the design's window; empty if the loads belong to no design
    QString designFile; // the design's full path; empty if the design isn't saved yet

    bool belongsToDesign() const { return !designName.isEmpty(); }
    QString designFileName() const { return designFile.section('/', -1); }
    // Removes the zones and all that is known only about them. The name of their file stays.
    void removeZones()
    {
        static_cast<PresentZones &>(*this) = {};
        if (!belongsToDesign())
            ofAverageBlock = false;
    }
    // Return the entering temperatures at which the heat pumps are rated: those that a field of fixed size reaches, or
    // else those that the user typed.
    const Sides<double> &ratingTemps() const { return givenFieldTemps ? givenFieldTemps->inletTemp : inletTemp; }
    Sides<double> &ratingTemps() { return givenFieldTemps ? givenFieldTemps->inletTemp : inletTemp; }
};
