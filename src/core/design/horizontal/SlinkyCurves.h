#pragma once

// Returns how many feet of trench a slinky coil needs if a single straight pipe would need 250 ft. `pitch` is the
// distance from loop to loop in inches. `partLoad` is in percent.
double slinkyFactor(double pitch, double partLoad);
