#pragma once

// How long the trench of a slinky coil is, in ft for each 250 ft of a trench with one straight pipe. Pitch of the loops
// in inches; part load in percent.
double slinkyFactor(double pitch, double partLoad);
