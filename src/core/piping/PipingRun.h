#pragma once

#include "PipingDocument.h"
#include "PipingNotice.h"

#include "core/base/RunControl.h"

#include <optional>

struct PipingRun {
    std::optional<PipingDocument> document; // empty if the calculation failed or was cancelled
    std::vector<PipingNotice> notices;      // the messages for the user, in the order in which they are shown
    bool complete = false; // whether all trees got their flows, and Auto-Size found a size for each header
};

// Calculates the flows, pressure drops and volumes of all elements in all flow cases, and the flow and head of the
// pumps. The document's `purgeAutomation` says whether the purging flow and the sizes of headers are found, too.
//
// If a tree has a fault, its elements get no flows, and a notice names the fault. Then neither the purging flow nor
// sizes are found. If a tree consists only of a pipe pair, nothing is calculated at all.
PipingRun calculatePiping(PipingDocument, RunControl &);

// Returns whether the results are still current: whether a calculation of `current` would give the same results as that
// of `calculated`.
bool arePipingResultsCurrent(const PipingDocument &current, const PipingDocument &calculated);
