/*
 * Declares the function that lists a horizontal design's results for display.
 */
#pragma once

#include "HorizontalDocument.h"

#include "core/design/ResultRow.h"

#include <vector>

std::vector<ResultRow> resultRows(const HorizontalDocument &, Units);
