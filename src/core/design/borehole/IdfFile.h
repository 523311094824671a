#pragma once

#include "BoreholeDocument.h"

// Returns the field and its g-function as an object for the input file of a building simulation.
QByteArray encodeIdf(const BoreholeDocument &);
