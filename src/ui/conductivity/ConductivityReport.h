#pragma once

#include "core/conductivity/ConductivityDocument.h"
#include "ui/reports/ReportFrame.h"

// The account of an analysed test: results, inputs, four graphs, data quality, comments, and how the method works.
report::Report conductivityReport(const ConductivityDocument &, const PrintContext &);
