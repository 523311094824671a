/*
 * Loads the English texts, runs the cases of the file named on the command line, and prints a line
 * for each outcome, then the totals. The exit status is 0 if all cases pass, 1 if some differ, and
 * 2 after a wrong call or an error that ends the run.
 */
#include "Cases.h"

#include "core/base/RuntimeError.h"
#include "platform/TextLibrary.h"

#include <QCoreApplication>
#include <cstdio>

// Runs the worked examples of a file, and prints which of them pass.
int main(int argc, char **argv)
{
    if (argc != 2) {
        fputs("usage: cases.sh FILE.json\n", stderr);
        return 2;
    }
    const QCoreApplication app(argc, argv);
    modResource::LoadResourceLibrary(QLocale::English, PROGRAM_FOLDER);
    try {
        int failed = 0;
        const std::vector<CaseOutcome> outcomes = runCases(QString::fromLocal8Bit(argv[1]));
        for (const CaseOutcome &outcome : outcomes) {
            // An outcome without a difference has passed.
            const bool passed = outcome.difference.isEmpty();
            failed += !passed;
            printf("%s  %s%s%s\n", passed ? "passed" : "FAILED", qPrintable(outcome.id), passed ? "" : ": ",
                   qPrintable(outcome.difference));
        }
        printf("%zu passed, %d failed\n", outcomes.size() - size_t(failed), failed);
        return failed > 0;
    } catch (...) {
        fprintf(stderr, "%s\n", qPrintable(currentError().message()));
        return 2;
    }
}
