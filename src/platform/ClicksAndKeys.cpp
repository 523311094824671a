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

static void letGoOfButtons(const QWidget &window)
{
    for (QAbstractButton *button : window.findChildren<QAbstractButton *>()) {
        if (button->isDown())
            button->setDown(false); // else an arrow would go on stepping
    }
}

// Before a control gets a press, the box that had the focus is left, which may bring a dialog with presses of its own.
void ClicksAndKeys::completeClick(QObject *control, const QMouseEvent &press)
{
    if (!m_pressed.removeOne(press.timestamp()) || QGuiApplication::mouseButtons() != Qt::NoButton)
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
    return (key.modifiers() & (Qt::AltModifier | Qt::ControlModifier)) == Qt::AltModifier // AltGr may be both
        && !key.text().isEmpty() && key.text().front().isPrint();
}

bool isEnter(const QKeyEvent &key)
{
    return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
}

// A group box takes Enter too where options do.
bool isChoice(const QWidget &control)
{
    const auto *list = qobject_cast<const QComboBox *>(&control);
    return qobject_cast<const QRadioButton *>(&control) || qobject_cast<const QCheckBox *>(&control) ||
        qobject_cast<const QGroupBox *>(&control) || (list && !list->isEditable());
}

// True when the control itself mustn't get the key.
static bool takeKey(QWidget &control, QKeyEvent &key)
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

// Whether the key goes on with what was typed into a box and would close the message that has come between.
bool ClicksAndKeys::isTypedOn(const QWidget &control, const QKeyEvent &key)
{
    const auto *dialog = qobject_cast<const QMessageBox *>(control.window());
    const bool message = dialog && dialog->buttons().size() == 1; // else it is a question
    const bool typing = message ? !m_typing.hasExpired() : control.testAttribute(Qt::WA_InputMethodEnabled);
    if (typing)
        m_typing.setRemainingTime(1000);
    return message && typing && (isEnter(key) || key.key() == Qt::Key_Space);
}

static bool turnsWithTheWheel(const QWidget &control)
{
    return qobject_cast<const QComboBox *>(&control) || qobject_cast<const QSlider *>(&control);
}

bool ClicksAndKeys::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress && object->isWindowType())
        m_pressed.append(static_cast<QMouseEvent *>(event)->timestamp());
    if (!object->isWidgetType())
        return false;
    QWidget &control = *static_cast<QWidget *>(object);
    if (event->type() == QEvent::WindowBlocked)
        letGoOfButtons(control);
    else if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
        completeClick(object, *static_cast<QMouseEvent *>(event));
    if (event->type() == QEvent::Wheel && turnsWithTheWheel(control)) {
        event->ignore(); // it goes on to the page
        return true;
    }
    if (event->type() != QEvent::KeyPress)
        return false;
    auto &key = *static_cast<QKeyEvent *>(event);
    return isTypedOn(control, key) || takeKey(control, key);
}
