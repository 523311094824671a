#pragma once

#include "ProjectReports.h"
#include "ZoneReports.h"

// Dialogs in which the user chooses the form of a report. They return nothing if nothing is to be printed.

// `last` is the form that was chosen last. The dialog preselects this form and then stores the user's choice in `last`.
// In Residential mode there is only one form.
std::optional<ProjectForm> askProjectReportForm(ProjectForm &last, bool withLoadsAndTemperatures, bool residential);

// `last` is the form that was printed last. If the user closes the dialog with its close box, this form is
// printed again. Cancel prints nothing.
std::optional<ZoneForm> askZoneReportForm(std::optional<ZoneForm> last, bool averageBlock);
