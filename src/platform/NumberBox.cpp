#include "NumberBox.h"

#include <QFocusEvent>

bool comesBack(const QFocusEvent &focusOut)
{
    return focusOut.reason() == Qt::ActiveWindowFocusReason || focusOut.reason() == Qt::PopupFocusReason;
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
    QLineEdit::mousePressEvent(event);
    m_keepsSelection = selectedText() == text(); // by the third press of a triple click
}

// Selects the whole number. Qt takes "20.5" for two words, and would select only "20" or "5".
void NumberBox::mouseDoubleClickEvent(QMouseEvent *event)
{
    QLineEdit::mouseDoubleClickEvent(event);
    selectAll();
    m_keepsSelection = true;
}

void NumberBox::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_keepsSelection)
        QLineEdit::mouseMoveEvent(event);
}

void NumberBox::contextMenuEvent(QContextMenuEvent *event)
{
    m_cursorPlaced = true; // the menu's commands, such as Copy, need the present selection
    QLineEdit::contextMenuEvent(event);
}
