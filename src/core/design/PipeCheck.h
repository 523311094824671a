#pragma once

#include "DesignDocument.h"

#include "core/base/Notice.h"

// Checks the diameters of the pipe. Returns false and adds a notice if a diameter is missing or the inner one is larger
// than the outer one. Also adds a notice if the catalogue lacks the pipe, which happens in older files. The calculation
// then uses the stored diameters.
bool checkPipe(const PipeInputs &, std::vector<Notice> &);

// Returns whether the pipe has another diameter than the catalogue gives for its size and type.
bool hasTypedDiameter(const PipeInputs &, PipeFace);
