#pragma once

#include "PipingDocument.h"
#include "PipingNotice.h"

#include "core/base/RunControl.h"

#include <optional>

struct PipingRun {
    std::optional<PipingDocument> document; // empty if the calculation failed or was cancelled
    std::vector<PipingNotice> notices;      // in the order in which to show them
    bool complete = false;                  // all roots have flows, and Auto-Size kept to the limits
};

// Calculates the flows, pressure drops and volumes of all elements in all flow cases, and the flow and head of the
// pumps. If the document asks for it, the purging flow and the sizes of the headers are found, too. A root with a fault
// gets no flows, and a notice names the fault.
PipingRun calculatePiping(PipingDocument, RunControl &);

// Returns whether the results are still current: whether a calculation of the changed document would give the same.
bool arePipingResultsCurrent(const PipingDocument &current, const PipingDocument &calculated);
