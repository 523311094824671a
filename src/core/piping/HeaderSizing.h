#pragma once

#include "PipingDocument.h"

// Chooses the size of each pipe outside the circuits, so that its purging velocity lies between the
// document's two limits. The velocities follow from the last calculated purging flows. If no size meets both
// limits, the minimum velocity is more important. Fittings keep their size. Returns false if a pipe is too
// fast even in the largest available size.
bool AutoSizePipes(PipingDocument &);
