#pragma once

#include "PipingDocument.h"
#include "PipingNotice.h"

#include "core/base/RunControl.h"

#include <optional>

struct PipingRun {
    std::optional<PipingDocument> document; // none: it failed or was cancelled, and nothing changes
    std::vector<PipingNotice> notices;      // to show in this order
    bool complete = false;                  // a document, flows in every root, and what Auto-Size was asked for
};

// Calculate: the flows, pressure drops and volumes of all elements in all flow cases, and the duty of the pumps; with
// the document's automation also the purging flow and the sizes of the headers. A root with a fault has no flows.
PipingRun calculatePiping(PipingDocument, RunControl &);

// Whether it would find the same again for a document that has changed since it was calculated.
bool keepsPipingResults(const PipingDocument &now, const PipingDocument &calculated);
