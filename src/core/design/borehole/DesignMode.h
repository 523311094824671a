#pragma once

#include "BoreholeDocument.h"

// Two choices of the user decide how a design is calculated. The first is between given temperatures and a given
// length. The second is between the design day, months and hours. These functions switch from one to another.

// Call this when the user switches Fixed Length on or off. When it is switched on, the bores get the length that the
// user typed before. Without a typed length, they get that of the last given field, or else the sized length. See
// FormerBoreLengths.
void setFixedLength(BoreholeDocument &, bool on);
// Call this when the user has typed the length of the bores of a given field, in ft. It is used again when the user
// switches Fixed Length on the next time. But if only a simulation needs the given field, the length is kept only until
// the field is sized anew.
void setTypedBoreLength(BoreholeDocument &, double length);

// Call this when the user chooses between design day, months and hours. Simulations of months and hours need bores with
// a fixed length, so they switch Fixed Length on, normally with the sized length. The design day switches it off again,
// unless the user had switched it on.
void setDesignMode(BoreholeDocument &, TimeMode);

// Removes the results and the shares of cooling tower and boiler. Keeps the total lengths, and the results in `saved`.
void clearResults(BoreholeDocument &);
