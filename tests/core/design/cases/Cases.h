#pragma once

#include <QString>
#include <vector>

// Worked examples in a file: the state of a design under the names of its members, what is run, and what must come out.
struct CaseOutcome {
    QString id;
    QString difference; // the first one; empty when all agrees
};
std::vector<CaseOutcome> runCases(const QString &path); // throws for a file that holds none
