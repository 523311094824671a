#pragma once

#include <QString>
#include <functional>
#include <vector>

// The results of one hour of a simulation. Each hourly simulation writes them to "APS_tempData.txt" in the program
// folder, from where they can be exported to an .aps file.
struct ApsHour {
    double heatingPower = 0, coolingPower = 0; // kW
    double heatingCOP = 0, coolingCOP = 0;
    double enteringWater = 0, exitWater = 0;   // °C
};
std::vector<ApsHour> ReadAPSTempData();

// Writes these hours to "newAPSFile.aps" in the program folder. If the hours don't fill whole days, the user is asked
// whether to continue. Returns false if the user declines.
bool WriteAPSFile(const std::function<bool(const QString &question)> &askToContinue);

// The function that converts an XML file to an .aps file. It belongs to another program. Without it, WriteAPSFile
// throws FileNotFound.
using ApsTransform = std::function<void(const QString &xmlPath, const QString &apsPath)>;
void setApsTransform(ApsTransform);
