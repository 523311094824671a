#pragma once

#include "core/calc/HybridSystem.h"

using modCalculations::HybridShare; // what an optional cooling tower and boiler take over
