#pragma once

#include "core/conductivity/ConductivityDocument.h"
#include "ui/reports/ReportFrame.h"

// Returns the report on an analysed test. It contains the results, the inputs, four graphs, the data quality, the
// comments, and an explanation of the method.
report::Report conductivityReport(const ConductivityDocument &, const PrintContext &);
