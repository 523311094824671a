#include "NumberBox.h"

#include <QFocusEvent>

bool isFocusLostOnlyForNow(const QFocusEvent &focusOut)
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
    m_cursorPlaced = m_cursorPlaced && isFocusLostOnlyForNow(*event);
}

void NumberBox::mousePressEvent(QMouseEvent *event)
{
    m_cursorPlaced = true;
    QLineEdit::mousePressEvent(event);
    // The third press of a triple click has selected the whole text. It must stay selected while the mouse moves.
    m_keepsSelection = selectedText() == text();
}

// Selects the whole number. Qt would select only "20" or "5" in "20.5", because it takes them for two words.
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
    // When the focus returns from the menu, the selection must still be the same. Commands such as Copy use it.
    m_cursorPlaced = true;
    QLineEdit::contextMenuEvent(event);
}
