#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // in the order of the dialog that asks for one

// What the printing loads window shows of its zones.
struct ZonesShown {
    bool months; // the monthly loads of its one zone, as the average-block window does
    bool hours;  // full-load hours and days a week
};

report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, ZonesShown shown, const PrintContext &context);
