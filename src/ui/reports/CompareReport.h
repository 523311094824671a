#pragma once

#include "core/base/ProjectInfo.h"
#include "core/design/borehole/ModeComparison.h"
#include "platform/Report.h"

// Returns a report that compares the results of a borehole design in its three modes: design day, monthly and hourly.
// If the results are out of date, the report says this.
report::Report compareReport(const ProjectInfo &project, const std::vector<ComparedResult> &results,
                             bool resultsCurrent = true);
