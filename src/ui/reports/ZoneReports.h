#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // in the order of the dialog that asks for one

// With the monthly loads of its one zone where the average-block window prints.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context);
