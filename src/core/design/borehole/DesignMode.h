#pragma once

#include "BoreholeDocument.h"

// What a design is calculated for: lengths or temperatures, of a design day or of months or hours.

// Fixed Length, as the user chooses, or Fixed Temperature. The length is that of the field as it was sized, unless the
// user has given one.
void setFixedLength(BoreholeDocument &, bool on);
void giveBoreLength(BoreholeDocument &, double length); // ft

// Months and hours need a given field, so they switch Fixed Length on, with the field as it was sized. The design day
// brings Fixed Temperature back, unless the user had left it.
void setDesignMode(BoreholeDocument &, TimeMode);

// No results, but the lengths and what was saved of each mode stay.
void clearResults(BoreholeDocument &);
