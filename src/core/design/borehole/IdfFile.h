#pragma once

#include "BoreholeDocument.h"

// Writes the field with its g-function into "GFunct5.idf" of the program folder, as an object of a building
// simulation's input file. False when the last calculation failed.
bool IDFout(const BoreholeDocument &);
