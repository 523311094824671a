#pragma once

#include "ConductivityDocument.h"

#include "core/base/LineFile.h"

// The points of an analysed test as a data file, under a name with the present time.
FileContent encodeAnalysis(const ConductivityDocument &, const QString &projectFileName, Units);
