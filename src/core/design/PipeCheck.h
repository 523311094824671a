#pragma once

#include "DesignDocument.h"

#include "core/base/Notice.h"

// Says so when the pipe is none of the catalogue, as one of an older file may be: it is calculated with the diameters
// that it has. False when it has none or is wider inside than outside.
bool checkPipe(const PipeInputs &, std::vector<Notice> &);

bool hasTypedDiameter(const PipeInputs &, PipeFace); // it reads other than that of the size and type chosen
