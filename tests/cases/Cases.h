#pragma once

#include <QDir>
#include <QJsonObject>
#include <vector>

// A worked example: the state of a document under the names of its members, what is run, and what must come out.
struct Case {
    QString function;
    QJsonObject in, out;
    QDir folder; // files that the case names lie relative to it
};

// One function a subject runs its cases and writes down all that came out; Comparison.h tells how that is compared.
QJsonObject runBoreholeCase(const Case &example);
QJsonObject runPipingCase(const Case &example);
QJsonObject runConductivityCase(const Case &example);
QJsonObject runFinanceCase(const Case &example);

struct CaseOutcome {
    QString id;
    QString difference; // the first one; empty when all agrees
};
std::vector<CaseOutcome> runCases(const QString &path); // throws for a file that holds none
