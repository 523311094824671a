#pragma once

#include <QString>
#include <functional>
#include <vector>

// The results of one hour of a simulation. Each hourly simulation writes its results to "APS_tempData.txt" in the
// program folder. The user can then export them to an .aps file.
struct ApsHour {
    double heatingPower = 0, coolingPower = 0; // kW
    double heatingCOP = 0, coolingCOP = 0;
    double enteringWater = 0, exitWater = 0;   // °C
};

// Returns the hours in "APS_tempData.txt". Throws if the file is missing or damaged.
std::vector<ApsHour> ReadAPSTempData();

// Exports the hours in "APS_tempData.txt" to "newAPSFile.aps" in the program folder. Calls `askToContinue` if the hours
// don't fill whole days. Returns false if the user declines.
bool WriteAPSFile(const std::function<bool(const QString &question)> &askToContinue);

// A function of another program that converts an XML file to an .aps file. Without this function, WriteAPSFile throws
// FileNotFound.
using ApsTransform = std::function<void(const QString &xmlPath, const QString &apsPath)>;
void setApsTransform(ApsTransform);
