#pragma once

#include "ReportRows.h"

#include "core/loads/LoadsDocument.h"

// A zone's loads in the reports of designs and of zones. Without a zone the tables have their captions and no values.
namespace report {

QString loadUnit(Units units); // in brackets
Tables designDayLoads(const Zone *zone, Units units, bool withHours); // beside them full-load hours and days a week
Table monthlyLoads(const Zone *zone, Units units);
Table hourlyNote(const LoadsDocument *loads);

}
