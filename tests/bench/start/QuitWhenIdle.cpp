#include <QCoreApplication>
#include <QTimer>
#include <unistd.h>

// Loaded into the program by the start benchmark: ends it as soon as it waits for the user.
static void quitWhenIdle()
{
    QTimer::singleShot(0, [] {
        QCoreApplication::processEvents();
        _exit(0);
    });
}
Q_COREAPP_STARTUP_FUNCTION(quitWhenIdle)
