#pragma once

#include "ReportFrame.h"

#include "core/loads/LoadsDocument.h"

enum class ZoneForm { Concise, Detailed, Equipment, Loads, Names }; // forms of the report, as in the dialog

// Returns a report on the zones. `withMonths` adds the monthly loads of the first zone to the detailed form and to the
// form for loads. The average-block window uses this, because it has a single zone. Without `withMonths` the detailed
// form has the monthly loads of each zone that has any.
report::Report zoneReport(const LoadsDocument &loads, ZoneForm form, bool withMonths, const PrintContext &context);
