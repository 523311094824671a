/*
 * Prepares a Qt application without a screen and with a temporary documents folder, and then runs
 * the benchmarks chosen on the command line.
 */
#include "core/base/Folders.h"
#include "platform/TextLibrary.h"

#include <QApplication>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

int main(int argc, char **argv)
{
    // Has to be set before the QApplication exists, because its constructor chooses the platform
    // plugin.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_LOGGING_RULES", "default.warning=false"); // Qt's offscreen plugin writes a warning for every window
    const QApplication app(argc, argv);
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    const QTemporaryDir documents;
    setDocumentsFolder(documents.path());
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return 1;
    benchmark::RunSpecifiedBenchmarks();
}
