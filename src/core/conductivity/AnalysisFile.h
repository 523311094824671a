#pragma once

#include "ConductivityDocument.h"

#include "core/base/LineFile.h"

// Returns a data file with the hourly points of an analysed test. The file's name contains the present time.
FileContent encodeAnalysis(const ConductivityDocument &, const QString &projectFileName, Units);
