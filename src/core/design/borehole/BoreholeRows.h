#pragma once

#include "BoreholeDocument.h"

#include "core/design/ResultRow.h"

// The main results as they stand, by the rules of the document's design mode.
SavedResults currentResults(const BoreholeDocument &);

std::vector<ResultRow> resultRows(const BoreholeDocument &, Units);
