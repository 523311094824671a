/*
 * Tests the worked examples and the comparison they rely on. Each JSON file in the fixtures folder
 * becomes one test, found at run time, so a new file needs no new code here. The comparison has
 * its own table of small JSON texts, since an error in it could hide wrong results in the
 * examples.
 */
#include "Cases.h"
#include "Comparison.h"

#include <QJsonDocument>
#include <gtest/gtest.h>

class WorkedExamples : public testing::TestWithParam<QString> {};

TEST_P(WorkedExamples, ComeOut)
{
    // EXPECT_EQ goes on after a failure, so one run shows the wrong cases of the whole file.
    for (const CaseOutcome &outcome : runCases(FIXTURES "/" + GetParam()))
        EXPECT_EQ(outcome.difference, "")
            << qPrintable(outcome.id)
            << "\nIf the new results are right, see \"A changed formula\" in docs/architecture.md.";
}

INSTANTIATE_TEST_SUITE_P(Cases, WorkedExamples, testing::ValuesIn(QDir(FIXTURES).entryList({"*.json"})),
                         [](const auto &file) { return file.param.chopped(5).replace('-', '_').toStdString(); });

TEST(Comparison, TellsTheFirstDifference)
{
    // The tolerance below is 1e-3, so 100 allows a difference of 0.1: 100.09 agrees and 100.2 does
    // not. For 0 the fixed limit of 1e-6 counts, and 9e-7 agrees.
    const struct {
        const char *expected, *actual, *difference;
    } rows[] = {
        {R"({"a": [100, 0, true], "b": {}})", R"({"a": [100.09, 9e-7, 1], "b": {"c": 1}, "d": 2})", ""},
        {R"({"a": {"b": [1, 100]}})", R"({"a": {"b": [1, 100.2]}})", "a.b(1): 100.2 instead of 100"},
        {R"({"a": 0})", R"({})", "a: nothing instead of 0"},
        {R"({"a": 0})", R"({"a": null})", "a: null instead of 0"},
        {R"({"a": []})", R"({"a": [7]})", "a: [7] instead of []"},
        {R"({"a": "x"})", R"({"a": "y"})", R"(a: "y" instead of "x")"},
        {R"({"a": [{"year": 2, "b": 5}]})", R"({"a": [{"year": 1, "b": 5}, {"year": 2, "b": 6}]})",
         "a(year 2).b: 6 instead of 5"},
        {R"({"a": [{"hour": 2}]})", R"({"a": [{"hour": 1}]})", R"(a(hour 2): nothing instead of {"hour":2})"},
    };
    const auto parsed = [](const char *json) { return QJsonDocument::fromJson(json).object(); };
    for (const auto &row : rows)
        EXPECT_EQ(firstDifference(parsed(row.expected), parsed(row.actual), 1e-3), row.difference) << row.expected;
}
