#include "ClicksAndKeys.h"

#include "NumberBox.h"

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QGroupBox>
#include <QMessageBox>
#include <QMouseEvent>
#include <QRadioButton>
#include <QSlider>

ClicksAndKeys::ClicksAndKeys(QObject *parent) : QObject(parent)
{
    qApp->installEventFilter(this);
}

static void releaseButtons(const QWidget &window)
{
    for (QAbstractButton *button : window.findChildren<QAbstractButton *>()) {
        if (button->isDown())
            button->setDown(false); // otherwise an arrow button would keep changing its number
    }
}

// Completes a click whose release was lost. A press first takes the focus from another box, which may open a dialog. If
// the user releases the mouse button meanwhile, the control gets the press afterwards, but never the release.
void ClicksAndKeys::completeClick(QObject *control, const QMouseEvent &press)
{
    if (!m_undeliveredPresses.removeOne(press.timestamp()) || QGuiApplication::mouseButtons() != Qt::NoButton)
        return;
    QCoreApplication::postEvent(control,
                                new QMouseEvent(QEvent::MouseButtonRelease, press.position(), press.scenePosition(),
                                                press.globalPosition(), press.button(), Qt::NoButton,
                                                press.modifiers()));
    // The dialog may have taken the second click of a double click, too.
    if (auto *box = qobject_cast<NumberBox *>(control))
        QMetaObject::invokeMethod(box, &NumberBox::selectAll, Qt::QueuedConnection);
}

static bool isAltWithCharacter(const QKeyEvent &key)
{
    return (key.modifiers() & (Qt::AltModifier | Qt::ControlModifier)) == Qt::AltModifier // AltGr can be Alt with Ctrl
        && !key.text().isEmpty() && key.text().front().isPrint();
}

bool isEnter(const QKeyEvent &key)
{
    return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
}

// Group boxes are included, because on some desktops Enter changes them as it changes check boxes.
bool isChoice(const QWidget &control)
{
    const auto *list = qobject_cast<const QComboBox *>(&control);
    return qobject_cast<const QRadioButton *>(&control) || qobject_cast<const QCheckBox *>(&control) ||
        qobject_cast<const QGroupBox *>(&control) || (list && !list->isEditable());
}

// Lets Enter press a button of a dialog. Passes Enter on a choice, and Alt with a character, on to the window. Returns
// true if the control itself must not get the key.
static bool interceptKey(QWidget &control, QKeyEvent &key)
{
    const bool choice = isChoice(control), enter = isEnter(key);
    if (auto *button = qobject_cast<QAbstractButton *>(&control);
        button && enter && !choice && qobject_cast<QDialog *>(control.window())) {
        if (!key.isAutoRepeat())
            button->click();
        return true;
    }
    const bool passes =
        (enter && choice) || (isAltWithCharacter(key) && control.testAttribute(Qt::WA_InputMethodEnabled));
    if (passes)
        key.ignore();
    return passes;
}

// Returns whether the key would close a message that opened while the user was typing into a box.
bool ClicksAndKeys::closesMessageWhileTyping(const QWidget &control, const QKeyEvent &key)
{
    const auto *dialog = qobject_cast<const QMessageBox *>(control.window());
    const bool message = dialog && dialog->buttons().size() == 1; // a message with several buttons is a question
    const bool typing = message ? !m_typing.hasExpired() : control.testAttribute(Qt::WA_InputMethodEnabled);
    if (typing)
        m_typing.setRemainingTime(1000);
    return message && typing && (isEnter(key) || key.key() == Qt::Key_Space);
}

static bool changesWithWheel(const QWidget &control)
{
    return qobject_cast<const QComboBox *>(&control) || qobject_cast<const QSlider *>(&control);
}

bool ClicksAndKeys::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress && object->isWindowType())
        m_undeliveredPresses.append(static_cast<QMouseEvent *>(event)->timestamp());
    if (!object->isWidgetType())
        return false;
    QWidget &control = *static_cast<QWidget *>(object);
    if (event->type() == QEvent::WindowBlocked)
        releaseButtons(control);
    else if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
        completeClick(object, *static_cast<QMouseEvent *>(event));
    if (event->type() == QEvent::Wheel && changesWithWheel(control)) {
        event->ignore(); // passes the event on to the page, which scrolls
        return true;
    }
    if (event->type() != QEvent::KeyPress)
        return false;
    auto &key = *static_cast<QKeyEvent *>(event);
    return closesMessageWhileTyping(control, key) || interceptKey(control, key);
}
