#pragma once

#include "core/base/ProjectInfo.h"
#include "core/design/borehole/ModeComparison.h"
#include "platform/Report.h"

// Returns a report that compares the results of a bore field in its three design modes.
report::Report compareReport(const ProjectInfo &project, const std::vector<ComparedResult> &results,
                             bool resultsCurrent = true);
