#pragma once

#include "ProjectReports.h"
#include "ZoneReports.h"

// The questions for the form of a report. Each gives nothing when the user wants none.

// Opens with the form that was chosen last, which it keeps up to date. In Residential mode there is one form.
std::optional<ProjectForm> askProjectForm(ProjectForm &last, bool withLoadsAndTemperatures, bool residential);

// The dialog's close box answers with the form that was printed last, unless Cancel came since.
std::optional<ZoneForm> askZoneForm(std::optional<ZoneForm> last, bool averageBlock);
