#include "NumberBox.h"

#include <QFocusEvent>

bool comesBack(const QFocusEvent &focusOut)
{
    const Qt::FocusReason reason = focusOut.reason();
    return reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason || reason == Qt::MenuBarFocusReason;
}

NumberBox::NumberBox(const QString &name)
{
    setObjectName(name);
    setAlignment(Qt::AlignRight);
}

void NumberBox::focusInEvent(QFocusEvent *event)
{
    QLineEdit::focusInEvent(event);
    if (event->reason() != Qt::MouseFocusReason && !m_cursorPlaced && !isModified() && !isReadOnly())
        selectAll();
}

void NumberBox::focusOutEvent(QFocusEvent *event)
{
    QLineEdit::focusOutEvent(event);
    m_cursorPlaced = m_cursorPlaced && comesBack(*event);
}

void NumberBox::mousePressEvent(QMouseEvent *event)
{
    m_cursorPlaced = true;
    m_doubleClicked = false;
    QLineEdit::mousePressEvent(event);
}

// Selects the whole number. Qt takes "20.5" for two words, and would select only "20" or "5".
void NumberBox::mouseDoubleClickEvent(QMouseEvent *event)
{
    QLineEdit::mouseDoubleClickEvent(event);
    selectAll();
    m_doubleClicked = true;
}

void NumberBox::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_doubleClicked)
        QLineEdit::mouseMoveEvent(event);
}

void NumberBox::contextMenuEvent(QContextMenuEvent *event)
{
    m_cursorPlaced = true; // the menu's commands, such as Copy, need the present selection
    QLineEdit::contextMenuEvent(event);
}
