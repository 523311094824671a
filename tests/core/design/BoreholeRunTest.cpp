#include "cases/Cases.h"

#include <gtest/gtest.h>

TEST(BoreholeRun, WorkedExamplesComeOut)
{
    for (const CaseOutcome &outcome : runCases(FIXTURES "/borehole.json"))
        EXPECT_EQ(outcome.difference, "") << qPrintable(outcome.id);
}
