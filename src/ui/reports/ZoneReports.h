#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // in the order of the dialog that asks for one

// The average-block window prints the monthly loads of its one zone, too; the detailed form has those of all zones.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context);
