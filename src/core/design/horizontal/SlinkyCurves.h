#pragma once

// Returns how many feet of trench a slinky coil needs in place of 250 ft of trench with a single straight pipe. The
// pitch of the loops is in inches, the part load in percent.
double slinkyFactor(double pitch, double partLoad);
