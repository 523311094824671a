#pragma once

#include <QDir>
#include <QJsonObject>
#include <vector>

// A worked example: the function that is run, the values of a document by the names of its members, and the expected
// results.
struct Case {
    QString function;
    QJsonObject in, out;
    QDir folder; // the case names its files relative to this folder
};

// These functions run a case and return all its results. There is one function for each subject.
QJsonObject runBoreholeCase(const Case &example);
QJsonObject runPipingCase(const Case &example);
QJsonObject runConductivityCase(const Case &example);
QJsonObject runFinanceCase(const Case &example);

struct CaseOutcome {
    QString id;
    QString difference; // the first wrong result, or empty if all results are right
};
std::vector<CaseOutcome> runCases(const QString &path); // throws an error if the file has no cases
