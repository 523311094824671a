#pragma once

#include "BoreholeDocument.h"

// The field with its g-function as an object of a building simulation's input file.
QByteArray encodeIdf(const BoreholeDocument &);
