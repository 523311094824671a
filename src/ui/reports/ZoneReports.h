#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsHost.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // in the order of the dialog that asks for one

// What the printing loads window shows of its zones.
struct ZonesShown {
    bool months; // the monthly loads of its one zone, as the average-block window does
    bool hours;  // in plain hours; reports always have them so
};

report::Report zoneReport(const LoadsHost &loads, ZoneForm form, ZonesShown shown, const PrintContext &context);
