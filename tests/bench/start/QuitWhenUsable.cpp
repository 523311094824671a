#include "core/base/Folders.h"

#include <QCoreApplication>
#include <QEvent>
#include <QMainWindow>
#include <QTimer>

// Ends the program as soon as the main window is drawn and the next event can be handled. This file is linked to the
// main() of the real program.
class QuitWhenUsable : public QObject
{
    bool eventFilter(QObject *object, QEvent *event) override
    {
        if (event->type() == QEvent::Paint && qobject_cast<QMainWindow *>(object))
            QTimer::singleShot(0, qApp, &QCoreApplication::quit);
        return false;
    }
};

static void watch()
{
    setProgramFolder(PROGRAM_FOLDER);
    static QuitWhenUsable watcher;
    qApp->installEventFilter(&watcher);
}
Q_COREAPP_STARTUP_FUNCTION(watch)
