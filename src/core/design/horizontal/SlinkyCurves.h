#pragma once

// The curves are valid for these distances from loop to loop, in inches.
inline constexpr double smallestLoopPitch = 10, largestLoopPitch = 56;

inline constexpr double straightPipeOfSlinkyFactor = 250; // ft

// Returns how many feet of trench a slinky coil needs if a single straight pipe would need 250 ft. `pitch` is the
// distance from loop to loop in inches. `partLoad` is the mean load of the day in percent of the peak load.
double slinkyFactor(double pitch, double partLoad);
