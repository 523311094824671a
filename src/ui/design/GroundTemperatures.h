#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

// Adds the section with the undisturbed temperature.
void addGroundTemperature(FieldSet &fields, PageColumn *column, double &temperature);

// Add rows to a section: the swing over the year with its warmest and coldest day, and what it is at the depth of the
// pipes in summer and winter.
void addYearlyWave(Rows &rows, YearlyWave &wave);
void addTemperaturesAtDepth(Rows &rows, const std::function<Sides<double>()> &temperatures);
