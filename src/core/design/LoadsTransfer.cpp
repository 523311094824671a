/*
 * Copies zones and project data between a design and its loads window. Both directions share
 * copyConditions() for what the two documents have in common, and then treat temperatures and the
 * mark for unsaved changes themselves, since these are stored differently on each side.
 */
#include "LoadsTransfer.h"

#include "core/base/Texts.h"

#include <algorithm>

Sides<double> simulatedHoursAtPeak(const Zone &zone)
{
    Sides<double> hours = zone.hoursAtPeak;
    // Only an exact 0 is replaced, for each side separately: {0, 6} becomes {4, 6}.
    std::ranges::replace(hours, 0.0, 4.0);
    return hours;
}

static std::vector<Zone> numbered(std::vector<Zone> zones)
{
    // Names follow the position in the list, whatever the zones were called before. The source
    // keeps its names, because the list is a copy.
    for (size_t i = 0; i < zones.size(); ++i)
        zones[i].name = modResource::GetResString(Text::Zone) + ' ' + QString::number(i + 1);
    return zones;
}

static void copyConditions(const LoadsHost &from, LoadsHost &to)
{
    to.ZoneList = numbered(from.ZoneList);
    to.zoneCount = to.zoneNumber();
    to.includesHourlyData = from.includesHourlyData;
    to.activeSeries = from.activeSeries;
    to.workingZoneFile = from.workingZoneFile;
    to.workingZoneDirectory = from.workingZoneDirectory;
    to.workingFileCheck = from.workingFileCheck;
    to.knownZoneFile = from.knownZoneFile;
    to.flowRate = from.flowRate;
    to.inletLoadAirTemp = from.inletLoadAirTemp;
    to.inletLoadWaterTemp = from.inletLoadWaterTemp;
    to.told = from.told;
    to.openMonths = from.openMonths;
}

std::optional<Sides<double>> fieldTemp(const DesignDocument &design)
{
    return design.fixedLengthMode ? std::optional(design.inletTemp) : std::nullopt;
}

void copyZonesToDesign(const LoadsDocument &loads, DesignDocument &design)
{
    copyConditions(loads, design);
    design.typedInletTemp() = loads.inletTemp;
    design.loadsSaveEnabled = loads.modified;
}

void copyZonesToWindow(const DesignDocument &design, LoadsDocument &loads)
{
    copyConditions(design, loads);
    loads.inletTemp = design.typedInletTemp();
    loads.fieldTemp = fieldTemp(design);
    loads.modified = design.loadsSaveEnabled;
}

void handOverProject(const ProjectInfo &design, ProjectInfo &loads)
{
    // The assignment at the end replaces everything, so the window's own fields must be put into
    // the copy first.
    ProjectInfo handed = design;
    handed.designerPhone = loads.designerPhone;
    handed.designerEmail = loads.designerEmail;
    handed.comments = loads.comments;
    loads = handed;
}
