#pragma once

#include "core/base/ProjectInfo.h"
#include "core/design/borehole/ModeComparison.h"
#include "platform/Report.h"

// The results of a bore field in its three design modes side by side.
report::Report compareReport(const ProjectInfo &project, const std::vector<ComparedResult> &results,
                             bool current = true);
