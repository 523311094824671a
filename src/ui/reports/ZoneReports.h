#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // forms of the report, as in the dialog

// Returns a report on the zones. Set `withMonths` for the average-block window, which has a single zone. Then the
// detailed form and the form for loads contain the zone's monthly loads. For other windows only the detailed form has
// monthly loads: those of each zone that has any.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context);
