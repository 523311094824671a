#pragma once

#include <QString>
#include <functional>
#include <vector>

// One hour of the last hourly simulation, as it leaves it in "APS_tempData.txt".
struct ApsHour {
    double hour = 0, heatingPower = 0, coolingPower = 0, heatingCOP = 0, coolingCOP = 0; // kW
    double enteringWater = 0, exitWater = 0;                                             // °C
};
std::vector<ApsHour> ReadAPSTempData();

// Makes "newAPSFile.aps" in the program folder. partialDay is asked when the hours don't fill whole days; its answer
// false ends the export. Returns whether the file was made.
bool WriteAPSFile(const std::function<bool()> &partialDay);

// The converter from the XML file to the .aps file comes with another program; without it the export fails.
using ApsTransform = std::function<void(const QString &xmlPath, const QString &apsPath)>;
void setApsTransform(ApsTransform);
