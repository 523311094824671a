#include "WholeClicks.h"

#include <QAbstractButton>
#include <QApplication>
#include <QMouseEvent>

WholeClicks::WholeClicks(QObject *parent) : QObject(parent)
{
    qApp->installEventFilter(this);
}

static void letGoOfButtons(const QWidget &window)
{
    for (QAbstractButton *button : window.findChildren<QAbstractButton *>()) {
        if (button->isDown())
            button->setDown(false); // else an arrow would go on stepping
    }
}

static void release(QObject *control, const QMouseEvent &press)
{
    QCoreApplication::postEvent(control, new QMouseEvent(QEvent::MouseButtonRelease, press.position(),
                                                         press.scenePosition(), press.globalPosition(), press.button(),
                                                         Qt::NoButton, press.modifiers()));
}

bool WholeClicks::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() == QEvent::WindowBlocked && object->isWidgetType()) {
        letGoOfButtons(*static_cast<QWidget *>(object));
    } else if (event->type() == QEvent::MouseButtonPress) {
        // Before the control gets the press, the box that had the focus is left, which may bring a dialog.
        const bool waited = std::exchange(m_pressed, object->isWindowType()) && object->isWidgetType();
        if (waited && QGuiApplication::mouseButtons() == Qt::NoButton)
            release(object, *static_cast<QMouseEvent *>(event));
    }
    return false;
}
