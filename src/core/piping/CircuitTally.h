#pragma once

#include "PipingDocument.h"

// What the circuit monitor compares: the circuits that the design needs and those that the network has.
struct CircuitTally {
    double length = 0; // ft, of both pipes, without extra lengths
    int number = 0;
};

CircuitTally includedCircuits(const PipingDocument &);
CircuitTally remainingCircuits(const PipingDocument &); // below 0: more than required
