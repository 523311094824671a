#include "core/base/Folders.h"

#include <QCoreApplication>
#include <QEvent>
#include <QMainWindow>
#include <QTimer>

// Linked to the program's own main, this ends it as soon as the main window has been drawn and the next event is due.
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
