#pragma once

#include "LoggedTest.h"

#include "core/base/Notice.h"
#include "core/base/Units.h"

// A model of test unit: the device that pumps and heats the fluid during a test. The flow in gpm is calculated from a
// pressure drop in psi: flow = a + b * drop + c * drop².
struct TCUnit {
    QString name;
    std::array<double, 3> flowCoefficients{};

    bool operator==(const TCUnit &) const = default;
};

// The index of "Other", the first model in every list of test units. Its coefficients are fitted to points that the
// user enters.
inline constexpr int ownTestUnit = 0;

namespace quantity {
// The units of the coefficients a, b and c. In metric units, the coefficients give the flow in L/s for a drop in kPa.
inline constexpr std::array<Quantity, 3> flowCoefficient{{
    {.factor = 0.0630902, .english = "###0.000", .metric = "###0.00000"},
    {.factor = 0.0091505, .english = "###0.000", .metric = "###0.00000"},
    {.factor = 0.0013272, .english = "###0.000", .metric = "###0.00000"},
}};
}

struct TestUnitTable {
    std::vector<TCUnit> units; // contains only "Other" if the file is missing or damaged
    std::vector<Notice> notices;
};

// Reads the list of test units. Doesn't throw if the file is missing or damaged.
TestUnitTable ReadModelCoefficients(const QString &path);

// Returns the flow in gpm at the time of a row. Returns 0 if the logger's file has no data on the flow.
double flowRate(const LoggedTest &, size_t row, const TCUnit &testDevice);
