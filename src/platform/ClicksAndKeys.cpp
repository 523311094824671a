#include "ClicksAndKeys.h"

#include "NumberBox.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QGroupBox>
#include <QHeaderView>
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
            // An arrow button that stays pressed would keep changing its number.
            button->setDown(false);
    }
}

// Posts the release of the mouse button to a control that would never get it. This happens if the press takes the focus
// from another box, and this box opens a dialog. The user then releases the mouse button over the dialog. The control
// gets its press only after the dialog was closed, and would wait for the release.
void ClicksAndKeys::postReleaseIfDialogGotIt(QObject *control, const QMouseEvent &press)
{
    const bool isFirstDelivery = m_undeliveredPresses.removeOne(press.timestamp()); // parents can get the press, too
    const bool isAlreadyReleased = QGuiApplication::mouseButtons() == Qt::NoButton;
    if (!isFirstDelivery || !isAlreadyReleased)
        return;
    QCoreApplication::postEvent(control,
                                new QMouseEvent(QEvent::MouseButtonRelease, press.position(), press.scenePosition(),
                                                press.globalPosition(), press.button(), Qt::NoButton,
                                                press.modifiers()));
    // A double click selects the whole number. The dialog may have received the second click, so the number is selected
    // here.
    if (auto *box = qobject_cast<NumberBox *>(control))
        QMetaObject::invokeMethod(box, &NumberBox::selectAll, Qt::QueuedConnection);
}

static bool isAltWithCharacter(const QKeyEvent &key)
{
    // AltGr types characters, so it must not match. Some systems report AltGr as Alt with Ctrl.
    return (key.modifiers() & (Qt::AltModifier | Qt::ControlModifier)) == Qt::AltModifier
        && !key.text().isEmpty() && key.text().front().isPrint();
}

bool isEnter(const QKeyEvent &key)
{
    return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
}

bool isNavigationKey(const QKeyEvent &key)
{
    return key.key() >= Qt::Key_Home && key.key() <= Qt::Key_PageDown;
}

// Group boxes are included, because Enter changes their check mark on some desktops.
bool isChoice(const QWidget &control)
{
    const auto *list = qobject_cast<const QComboBox *>(&control);
    return qobject_cast<const QRadioButton *>(&control) || qobject_cast<const QCheckBox *>(&control) ||
        qobject_cast<const QGroupBox *>(&control) || (list && !list->isEditable());
}

// Returns whether the user can type text into this control.
static bool isForTyping(const QWidget &control)
{
    return control.testAttribute(Qt::WA_InputMethodEnabled);
}

// Lets Enter press a button of a dialog. Passes other keys on to the window: Enter on an option, a check box or a list,
// and Alt with a character. Returns false if the key is for the control itself.
static bool clickButtonOrLeaveKeyToWindow(QWidget &control, QKeyEvent &key)
{
    const bool choice = isChoice(control), enter = isEnter(key);
    auto *button = qobject_cast<QAbstractButton *>(&control);
    const bool isInDialog = qobject_cast<QDialog *>(control.window());
    if (button && !choice && isInDialog && enter) {
        if (!key.isAutoRepeat())
            button->click();
        return true;
    }
    const bool isShortcut = isAltWithCharacter(key) && isForTyping(control);
    const bool isForWindow = (enter && choice) || isShortcut;
    if (isForWindow)
        key.ignore();
    return isForWindow;
}

// Returns whether a message has only one button. A message box with several buttons is a question.
static bool isPlainMessage(const QWidget *window)
{
    const auto *box = qobject_cast<const QMessageBox *>(window);
    return box && box->buttons().size() == 1;
}

// Returns whether the user is typing into a box, or was still doing so when a message opened.
bool ClicksAndKeys::isTyping(const QWidget &control) const
{
    return isPlainMessage(control.window()) ? !m_typing.hasExpired() : isForTyping(control);
}

// Handles a key before the control gets it. Returns true if the control must not get the key.
bool ClicksAndKeys::handleKeyFirst(QWidget &control, QKeyEvent &key)
{
    const bool typing = isTyping(control);
    if (typing)
        m_typing.setRemainingTime(1000);
    const bool closesMessage = isPlainMessage(control.window()) && (isEnter(key) || key.key() == Qt::Key_Space);
    const bool isMeantForNextBox = typing && closesMessage;
    return isMeantForNextBox || clickButtonOrLeaveKeyToWindow(control, key);
}

// Returns whether this control shows the rows of a list in which the user can choose several by dragging the mouse.
static bool choosesRowsByDragging(const QWidget &control)
{
    const auto *list = qobject_cast<const QAbstractItemView *>(control.parentWidget());
    return list && list->viewport() == &control && list->selectionMode() == QAbstractItemView::ExtendedSelection
           && !qobject_cast<const QHeaderView *>(list);
}

// Returns true if the control must not get this movement or release, because the mouse has only slipped a little during
// a click. A list would otherwise also choose the neighbouring row. So it gets the release at the place of the press.
bool ClicksAndKeys::ignoreSlipOfMouse(QWidget &control, const QMouseEvent &event)
{
    const bool isRelease = event.type() == QEvent::MouseButtonRelease;
    const bool isPressed = isRelease || event.buttons() != Qt::NoButton;
    const QPointF slip = event.globalPosition() - m_pressedAt;
    m_isDragging = m_isDragging || slip.manhattanLength() >= QApplication::startDragDistance();
    if (!isPressed || m_isDragging || slip.isNull() || !choosesRowsByDragging(control))
        return false;
    if (isRelease) {
        QMouseEvent release(event.type(), event.position() - slip, event.scenePosition() - slip, m_pressedAt,
                            event.button(), event.buttons(), event.modifiers());
        QCoreApplication::sendEvent(&control, &release); // calls this function again, but without a slip
    }
    return true;
}

static bool changesWithWheel(const QWidget &control)
{
    return qobject_cast<const QComboBox *>(&control) || qobject_cast<const QSlider *>(&control);
}

// Gets each event of the program before its receiver does. Makes clicks and keys work as users expect. Returns true if
// the receiver must not get the event.
bool ClicksAndKeys::eventFilter(QObject *object, QEvent *event)
{
    // If a dialog opens while the mouse button is down, only the dialog notices the release, and the pressed control
    // would stay pressed. If the control got the press before the dialog opened, it is released at WindowBlocked below.
    //
    // But the window gets each press before the control does, and this can open the dialog: a message from the box that
    // loses the focus. The control then gets the press after the dialog was closed. So the press is remembered until
    // then, and postReleaseIfDialogGotIt() lets a release follow it.
    if (object->isWindowType() && event->type() == QEvent::MouseButtonPress)
        m_undeliveredPresses.append(static_cast<QMouseEvent *>(event)->timestamp());
    if (!object->isWidgetType())
        return false;

    QWidget &control = *static_cast<QWidget *>(object);
    switch (event->type()) {
    case QEvent::WindowBlocked: // a dialog has opened
        releaseButtons(control);
        return false;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        m_pressedAt = static_cast<QMouseEvent *>(event)->globalPosition();
        m_isDragging = false;
        postReleaseIfDialogGotIt(object, *static_cast<QMouseEvent *>(event));
        return false;
    case QEvent::MouseMove:
    case QEvent::MouseButtonRelease:
        return ignoreSlipOfMouse(control, *static_cast<QMouseEvent *>(event));
    case QEvent::Wheel:
        if (!changesWithWheel(control))
            return false;
        event->ignore(); // the page scrolls instead
        return true;
    case QEvent::KeyPress:
        return handleKeyFirst(control, *static_cast<QKeyEvent *>(event));
    default:
        return false;
    }
}
