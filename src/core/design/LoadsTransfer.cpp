#include "LoadsTransfer.h"

#include "core/base/Texts.h"

#include <algorithm>

Sides<double> simulatedHoursAtPeak(const Zone &zone)
{
    Sides<double> hours = zone.hoursAtPeak;
    std::ranges::replace(hours, 0.0, 4.0);
    return hours;
}

// What results of two zones are compared by.
static Zone comparable(const Zone &zone, bool everyValue)
{
    Zone counted;
    if (everyValue) {
        counted = zone;
        counted.name.clear();
        counted.hoursAtPeak = simulatedHoursAtPeak(zone);
    } else {
        const MiniPump &pump = zone.pump;
        counted.gains = zone.gains;
        counted.hours = zone.hours;
        counted.days = zone.days;
        counted.pump = {.number = pump.number, .nominalFlow = pump.nominalFlow, .capacity = pump.capacity,
                        .watts = pump.watts, .efficiency = pump.efficiency, .flowRate = pump.flowRate,
                        .plf = pump.plf, .elt = pump.elt, .elf = pump.elf};
    }
    return counted;
}

static std::vector<Zone> numbered(std::vector<Zone> zones)
{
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
    to.inletTemp = from.inletTemp;
    to.flowRate = from.flowRate;
}

bool takeLoads(DesignDocument &design, const LoadsHost &loads, bool everyValue)
{
    const auto alike = [everyValue](const Zone &a, const Zone &b) {
        return comparable(a, everyValue) == comparable(b, everyValue);
    };
    const std::vector<Zone> &held = design.ZoneList, &offered = loads.ZoneList;
    const bool same = std::equal(held.begin(), held.end(), offered.begin(), offered.end(), alike)
                      && design.inletTemp == loads.inletTemp && design.flowRate == loads.flowRate
                      && (!everyValue || design.includesHourlyData == loads.includesHourlyData);
    copyConditions(loads, design);
    return !same;
}

void handOverLoads(const DesignDocument &design, LoadsDocument &loads)
{
    copyConditions(design, loads);
    loads.modified = design.loadsSaveEnabled;
}

void handOverProject(const ProjectInfo &design, ProjectInfo &loads)
{
    ProjectInfo handed = design;
    handed.designerPhone = loads.designerPhone;
    handed.designerEmail = loads.designerEmail;
    handed.comments = loads.comments;
    loads = handed;
}
