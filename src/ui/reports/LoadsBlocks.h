#pragma once

#include "ReportRows.h"

#include "core/loads/LoadsDocument.h"

// These functions return tables with the loads of a zone, for reports on designs and on zones. If `zone` is null, the
// tables have captions, but no values.
namespace report {

QString loadUnit(Units units); // in parentheses, such as "(kBtu/hr)"
// Returns two tables: the loads of the design day, and beside them the full-load hours and the days per week.
Tables designDayLoadsAndFullLoadHours(const Zone *zoneOrNull, Units units);
// Returns a table with a row for each month, and below them the totals and the hours at peak.
Table monthlyLoads(const Zone *zone, Units units);
// Returns a table that says whether there are hourly loads, and names their file.
Table hourlyLoadsFileTable(const LoadsDocument *loads);

}
