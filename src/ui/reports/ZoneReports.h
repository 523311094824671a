#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // in the order of the dialog

// Returns a report on the zones. Set `withMonths` for the average-block window, which has a single zone. Then the
// detailed form and the form for loads contain the zone's monthly loads. Otherwise, only the detailed form contains
// monthly loads, for each zone that has any.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context);
