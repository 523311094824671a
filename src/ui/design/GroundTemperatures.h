#pragma once

#include "core/design/DesignDocument.h"

#include <functional>

class DesignWindow;
class PageColumn;
class Section;

// Adds the section with the undisturbed temperature.
void addGroundTemperature(DesignWindow &window, PageColumn *column, const std::function<double *()> &temperature,
                          const std::function<void()> &changed = [] {});

// Add rows to a section: the swing over the year with its warmest and coldest day, and what it is at the depth of the
// pipes in summer and winter.
void addYearlyWave(DesignWindow &window, Section *section, YearlyWave &wave);
void addTemperaturesAtDepth(DesignWindow &window, Section *section, const std::function<Sides<double>()> &temperatures);
