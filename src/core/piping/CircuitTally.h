#pragma once

#include "PipingDocument.h"

// The number of circuits and their total length. The window's circuit monitor compares the circuits of the network with
// those that the user requires.
struct CircuitTally {
    double length = 0; // the length of all supply and return pipes in ft, without extra lengths
    int number = 0;
};

CircuitTally countCircuits(const PipingDocument &);

// Returns how many circuits, and how many feet of them, the network lacks. Negative values mean that it has more than
// required.
CircuitTally circuitsStillNeeded(const PipingDocument &);
