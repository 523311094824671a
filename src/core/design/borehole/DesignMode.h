#pragma once

#include "BoreholeDocument.h"

// Switches between the ways to calculate a design: for given temperatures or a given length, and for the design
// day, months or hours.

// Switches between Fixed Length and Fixed Temperature when the user chooses. In Fixed Length, each bore gets the length
// that the user typed before, or else the length that was sized.
void setFixedLength(BoreholeDocument &, bool on);
// Sets the length that the user typed for each bore of a given field, in ft.
void setTypedBoreLength(BoreholeDocument &, double length);

// Switches between the design day, months and hours. Months and hours need a given field. So they switch Fixed Length
// on, with the length that was sized. The design day switches it off again, unless the user had chosen it.
void setDesignMode(BoreholeDocument &, TimeMode);

// Removes the results, except for the total lengths and for the saved results of each design mode.
void clearResults(BoreholeDocument &);
