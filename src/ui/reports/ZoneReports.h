#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

// The forms of a report on zones, in the order in which askZoneReportForm() offers them to the user.
enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names };

// Returns a report on the zones. Normally, only the form Detailed contains monthly loads, for each zone that has any.
//
// `isAverageBlock` is whether the loads are those of the average-block window, which has a single zone. The forms
// Detailed and Loads then always contain the table of this zone's monthly loads.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool isAverageBlock, const PrintContext &context);
