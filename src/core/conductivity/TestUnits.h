#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"
#include "core/base/Units.h"

// A model of test unit. Its flow is calculated from a pressure drop: gpm = a + b * psi + c * psi².
struct TCUnit {
    QString name;
    std::array<double, 3> flowCoefficients{};

    bool operator==(const TCUnit &) const = default;
};

// The index of "Other", the first model of every list. Its coefficients are fitted to points that the user enters.
inline constexpr int ownTestUnit = 0;

namespace quantity {
// For the coefficients a, b and c. In metric units they calculate L/s from kPa.
inline constexpr std::array<Quantity, 3> flowCoefficient{{{0, 0.0630902, "###0.000", "###0.00000"},
                                                          {0, 0.0091505, "###0.000", "###0.00000"},
                                                          {0, 0.0013272, "###0.000", "###0.00000"}}};
}

struct TestUnitTable {
    std::vector<TCUnit> units; // only "Other" if the file is missing or damaged
    std::vector<Notice> notices;
};

TestUnitTable ReadModelCoefficients(const QString &path);

double flowRate(const LoggedTest &, size_t row, const TCUnit &); // gpm; 0 without flow data
