/*
 * Builds a row from two nested layouts. Icons go into the inner one, and the stretch behind it
 * pushes whatever addRight() appends to the right edge, in the order of the calls.
 */
#include "CommandRow.h"

#include "Form.h"

#include <QHBoxLayout>

CommandRow::CommandRow(QWidget *window) : QWidget(window), m_commands(new QHBoxLayout), m_row(new QHBoxLayout(this))
{
    m_commands->setSpacing(4);
    m_row->setContentsMargins(0, 0, 0, 0);
    m_row->setSpacing(8);
    m_row->addLayout(m_commands);
    m_row->addStretch();
}

void CommandRow::add(const QList<QWidget *> &commands)
{
    for (QWidget *command : commands)
        m_commands->addWidget(command);
}

void CommandRow::addGroup(const QList<QWidget *> &commands)
{
    // The gap separates groups, so the first group gets none.
    if (m_commands->count() > 0)
        m_commands->addSpacing(12);
    add(commands);
}

void CommandRow::addRight(QWidget *widget)
{
    m_row->addWidget(widget);
}

QLineEdit *CommandRow::addFileNameDisplay(const QString &name, Text caption)
{
    if (caption != noText)
        addRight(mutedLabel(name + ".caption", modResource::GetResString(caption) + ':'));
    QLineEdit *file = textBox(name);
    file->setReadOnly(true);
    // The Tab key and clicks pass over the box, as the user can't type in it.
    file->setFocusPolicy(Qt::NoFocus);
    file->setFixedWidth(fontMetrics().averageCharWidth() * 28);
    addRight(file);
    return file;
}

void showFile(QLineEdit *fileBox, const QString &path)
{
    // Takes the part after the last slash: "a/b/c.txt" gives "c.txt".
    fileBox->setText(path.isEmpty() ? modResource::GetResString(Text::None) : path.section('/', -1));
    // Makes a name too long for the box show its beginning, not its end.
    fileBox->setCursorPosition(0);
    fileBox->setToolTip(Qt::convertFromPlainText(path)); // shows the path as plain text, not as HTML
}
