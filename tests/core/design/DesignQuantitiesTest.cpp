/*
 * Checks the conversion of single quantities from English to metric units, with a tolerance
 * relative to the expected value. A head loss per equal length is a plain ratio and keeps its
 * number, while one per 100 ft converts its head alone: 4 ft become 1.2192 m.
 */
#include "core/design/DesignQuantities.h"
#include "core/design/TimeStepFile.h"

#include <gtest/gtest.h>

TEST(DesignQuantities, areConvertedToMetricUnits)
{
    const struct {
        const char *name;
        const Quantity &quantity;
        double english, metric;
    } rows[] = {{"trench width, in and cm", quantity::inches, 8, 20.32},
                {"heat per length, Btu/(h·ft) and W/m", quantity::heatPerLength, 100, 96.152},
                {"a circuit's head, ft in 100 ft and m in 100 m", quantity::circuitHeadLoss, 4, 4},
                {"a header's head, ft and m in 100 ft", quantity::headerHeadLoss, 4, 1.2192}};
    for (const auto &row : rows)
        EXPECT_NEAR(row.quantity.shown(row.english, Units::Metric), row.metric, 1e-4 * row.metric) << row.name;
}
