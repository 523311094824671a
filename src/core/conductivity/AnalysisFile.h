#pragma once

#include "ConductivityDocument.h"

#include "core/base/LineFile.h"

// Returns a text file with the readings of each hour and the fitted line, for the user to open in other programs. The
// file's name contains the present time.
FileContent encodeAnalysis(const ConductivityDocument &, const QString &projectFileName, Units);
