#pragma once

#include "BoreholeResults.h"

#include "core/base/Units.h"

// A row of the table that compares the results of the three design modes. The names of its labels consist of `control`
// and a number: (0) to (5) for the values, (6) for the caption.
struct ComparedResult {
    QString control, caption;
    // The cooling values for design day, months and hours, then the same for heating. A missing value is shown as "--".
    // So is a value of 0, unless it is a temperature.
    std::array<QString, 6> text;
};

std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units);
