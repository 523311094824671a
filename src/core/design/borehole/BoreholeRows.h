#pragma once

#include "BoreholeDocument.h"

#include "core/design/ResultRow.h"

// Returns the main results as the document's design mode defines them.
SavedResults currentResults(const BoreholeDocument &);

std::vector<ResultRow> resultRows(const BoreholeDocument &, Units);
