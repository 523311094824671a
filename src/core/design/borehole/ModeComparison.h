#pragma once

#include "BoreholeResults.h"

#include "core/base/Units.h"

// A row of the table that sets the three design modes side by side. Its labels are named after the control: (0) to (5)
// the values, (6) the caption.
struct ComparedResult {
    QString control, caption;
    std::array<QString, 6> text; // cooling in design day, monthly and hourly mode, then heating; "--" without a result
};

std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units);
