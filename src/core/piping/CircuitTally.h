#pragma once

#include "PipingDocument.h"

// How many circuits there are and how long they are together. The circuit monitor compares the circuits of the network
// with those that the design needs.
struct CircuitTally {
    double length = 0; // ft of pipe, supply and return, without extra lengths
    int number = 0;
};

CircuitTally countCircuits(const PipingDocument &);

// Returns the circuits that the design needs besides those of the network. Negative values mean that the
// network has more than required.
CircuitTally circuitsStillNeeded(const PipingDocument &);
