#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"
#include "core/base/Units.h"

// A model of test unit, which tells its flow by a pressure drop: gpm = a + b * psi + c * psi².
struct TCUnit {
    QString name;
    std::array<double, 3> flowCoefficients{};

    bool operator==(const TCUnit &) const = default;
};

inline constexpr int ownTestUnit = 0; // "Other", the first of every list: the user fits its coefficients

namespace quantity {
// a, b and c; in metric units they give L/s from kPa
inline constexpr std::array<Quantity, 3> flowCoefficient{{{0, 0.0630902, "###0.000", "###0.00000"},
                                                          {0, 0.0091505, "###0.000", "###0.00000"},
                                                          {0, 0.0013272, "###0.000", "###0.00000"}}};
}

struct TestUnitTable {
    std::vector<TCUnit> units; // "Other" alone when the file is missing or broken
    std::vector<Notice> notices;
};

TestUnitTable ReadModelCoefficients(const QString &path);

double flowRate(const LoggedTest &, size_t row, const TCUnit &); // gpm; 0 without flow data
