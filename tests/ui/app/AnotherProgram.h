#pragma once

#include <QApplication>
#include <QWidget>

// Simulates that the user goes to another program and comes back.
inline void lookAtAnotherProgram(QWidget &mainWindow)
{
    QWidget other;
    other.show();
    other.activateWindow();
    QCoreApplication::processEvents();
    QEvent away(QEvent::ApplicationDeactivate);
    QCoreApplication::sendEvent(qApp, &away);
    mainWindow.activateWindow();
    QCoreApplication::processEvents();
}
