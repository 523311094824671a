#pragma once

#include "ReportRows.h"

#include "core/loads/LoadsDocument.h"

// Tables with the loads of a zone, for reports on designs and on zones. If `zone` is null, the
// tables have captions, but no values.
namespace report {

QString loadUnit(Units units);        // in parentheses, such as "(kBtu/hr)"
QString nameOf(const MiniPump &pump); // empty if the user hasn't chosen or named a pump
// Returns two tables: the loads of the design day, and beside them the full-load hours and the days per week.
Tables designDayLoads(const Zone *zone, Units units);
Table monthlyLoads(const Zone *zone, Units units);
Table hourlyLoadsTable(const LoadsDocument *loads);

}
