#pragma once

#include "BoreholeDocument.h"

// Returns the text that describes the field and its g-function in an input file of the building simulation EnergyPlus.
QByteArray encodeIdf(const BoreholeDocument &);
