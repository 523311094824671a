#pragma once

#include "BoreholeDocument.h"

#include "core/design/ResultRow.h"

// Returns the main results for the design mode that the user has chosen. For example, the inlet temperatures are those
// of the design day, or the extremes of a simulation.
SavedResults currentResults(const BoreholeDocument &);

std::vector<ResultRow> resultRows(const BoreholeDocument &, Units);
