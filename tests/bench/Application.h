#pragma once

#include <QApplication>

// For benchmarks of what a window shows; they share one headless application.
inline void startApplication()
{
    static int count = 1;
    static char name[] = "bench", *names[] = {name};
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_LOGGING_RULES", "default.warning=false"); // the headless plugin speaks at every window
    static auto *application = new QApplication(count, names);
    application->processEvents();
}
