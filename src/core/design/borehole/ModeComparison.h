#pragma once

#include "BoreholeResults.h"

#include "core/base/Units.h"

// A row of the table that compares the three design modes. Its labels have the name of the control and a number: (0) to
// (5) for the values, (6) for the caption.
struct ComparedResult {
    QString control, caption;
    std::array<QString, 6> text; // cooling for design day, months and hours, then heating; "--" without a result
};

std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units);
