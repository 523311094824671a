#pragma once

#include "ProjectReports.h"
#include "ZoneReports.h"

// Dialogs in which the user chooses the form of a report. They return nothing if nothing is to be printed.

// Asks for the form of a report on a design. `last` is the form that was chosen last. The dialog preselects this form
// and then stores the user's choice in `last`. In Residential mode the dialog offers only the concise form, and the
// Residential form is returned for it.
std::optional<ProjectForm> askProjectReportForm(ProjectForm &last, bool withLoadsAndTemperatures, bool residential);

// Asks for the form of a report on the zones. Pass the form that was printed last. The close box of the dialog returns
// this form, so that it is printed again. Cancel returns nothing.
std::optional<ZoneForm> askZoneReportForm(std::optional<ZoneForm> answerIfClosed, bool averageBlock);
