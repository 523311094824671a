#pragma once

#include <QString>
#include <functional>
#include <vector>

// One hour of the last hourly simulation, as "APS_tempData.txt" in the program folder holds it.
struct ApsHour {
    double heatingPower = 0, coolingPower = 0; // kW
    double heatingCOP = 0, coolingCOP = 0;
    double enteringWater = 0, exitWater = 0;   // °C
};
std::vector<ApsHour> ReadAPSTempData();

// Makes "newAPSFile.aps" in the program folder; false: the user declined. Asks when the hours don't fill whole days.
bool WriteAPSFile(const std::function<bool(const QString &question)> &goOn);

// Makes the .aps file from the XML file. It belongs to another program; while it is missing, the export fails.
using ApsTransform = std::function<void(const QString &xmlPath, const QString &apsPath)>;
void setApsTransform(ApsTransform);
