#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

// Adds the section with the undisturbed ground temperature.
void addGroundTemperature(FieldSet &fields, PageColumn *column, double &temperature);

// Adds rows for the yearly swing of the air temperature and for the warmest and the coldest day of the year, with the
// headings "Summer" and "Winter" between them.
void addYearlyAirTemperature(Rows &rows, YearlyWave &wave);

// Adds a row that shows the calculated ground temperatures at the depth of the pipes, in summer and winter. It needs
// headings for them.
void addTemperaturesAtDepth(Rows &rows, const std::function<Sides<double>()> &temperatures);
