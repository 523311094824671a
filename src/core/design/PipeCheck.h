#pragma once

#include "DesignDocument.h"

#include "core/base/Notice.h"

// Returns whether the pipe has possible diameters. If a diameter is missing, or the inner one is larger than the outer
// one, adds a notice and returns false. Files of earlier versions can have a pipe that isn't made in this size. The
// calculation then uses the stored diameters, and a notice says so.
bool checkDiametersAndNotify(const PipeInputs &, std::vector<Notice> &);

// Returns whether this diameter, inner or outer, differs from the one that the list of pipe sizes has for the pipe.
bool hasTypedDiameter(const PipeInputs &, PipeFace);
