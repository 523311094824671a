#pragma once

#include "PipingDocument.h"

// Chooses the sizes of all pipes except those of circuits, so that the purging velocity in each pipe lies between the
// document's two limits. The velocities follow from the purging flows that are stored in the pipes. If no available
// size meets both limits, a pipe gets one in which the flow is too fast rather than too slow. Fittings keep their size.
//
// Returns false if a pipe would need a larger size than the largest available one.
bool autoSizePipesAndCheckSizesSuffice(PipingDocument &);
