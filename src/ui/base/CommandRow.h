#pragma once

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
    QLineEdit *addFileBox(const QString &name); // shows the name of the document's file

private:
    QBoxLayout *m_commands, *m_row;
};
