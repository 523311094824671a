#pragma once

#include "core/base/Texts.h"

#include <QWidget>

class QBoxLayout;
class QLineEdit;

// The row at the top of a window: groups of icons at the left, and other controls, such as the file name, at the right.
class CommandRow : public QWidget
{
    Q_OBJECT

public:
    explicit CommandRow(QWidget *window);

    void add(const QList<QWidget *> &commands); // adds icons to the last group of icons
    void addGroup(const QList<QWidget *> &commands);
    void addRight(QWidget *widget);
    QLineEdit *addFileNameDisplay(const QString &name, Text caption = noText); // adds a read-only box for a file name

private:
    QBoxLayout *m_commands, *m_row;
};

// Shows the name of the file in the box, or "None" if the path is empty. The tool tip shows the whole path.
void showFile(QLineEdit *fileBox, const QString &path);
