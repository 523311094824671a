#pragma once

#include "BoreholeDocument.h"

#include "core/design/ShownResult.h"

// The main results as they stand, by the rules of the document's design mode.
SavedResults currentResults(const BoreholeDocument &);

std::vector<ShownResult> resultRows(const BoreholeDocument &, Units);
