#pragma once

#include "core/base/Texts.h"

#include <QWidget>

class QBoxLayout;
class QLineEdit;

// The icons at the top of a window, in groups from the left, and what stands at the right end.
class CommandRow : public QWidget
{
    Q_OBJECT

public:
    explicit CommandRow(QWidget *window);

    void add(const QList<QWidget *> &commands); // to the last group
    void addGroup(const QList<QWidget *> &commands);
    void addRight(QWidget *widget);
    QLineEdit *addFileBox(const QString &name, Text caption = noText); // shows the name of a file of the document

private:
    QBoxLayout *m_commands, *m_row;
};

void showFile(QLineEdit *fileBox, const QString &path); // its name, or "None"; the path as tool tip
