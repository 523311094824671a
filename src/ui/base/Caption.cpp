/*
 * Helpers that find a window's controls by object name and give them text, whatever kind of
 * control they are.
 */
#include "Caption.h"

#include <QAbstractButton>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <cmath>

QWidget *requireControl(QWidget *window, const QString &name)
{
    auto *control = window->findChild<QWidget *>(name);
    if (!control)
        qFatal("%s has no control %s", qPrintable(window->objectName()), qPrintable(name));
    return control;
}

QString onTwoLines(const QString &text)
{
    // Picks the blank nearest the middle; doubling its index avoids halving an odd length. In "ab
    // cd efgh" (10 characters) the blanks at 2 and 5 score 6 and 0, so the second becomes the line
    // break. On a tie the earlier blank wins, and text without a blank stays on one line.
    qsizetype fold = -1;
    for (qsizetype blank = text.indexOf(' '); blank >= 0; blank = text.indexOf(' ', blank + 1)) {
        if (fold < 0 || std::abs(2 * blank - text.size()) < std::abs(2 * fold - text.size()))
            fold = blank;
    }
    return fold < 0 ? text : QString(text).replace(fold, 1, '\n');
}

QString elementName(const QString &array, int index)
{
    return array + '(' + QString::number(index) + ')';
}

void setCaption(QWidget *control, const QString &text)
{
    if (auto *label = qobject_cast<QLabel *>(control)) {
        label->setTextFormat(Qt::PlainText);
        label->setText(text);
    } else if (auto *button = qobject_cast<QAbstractButton *>(control)) {
        // Qt shows "&&" as a single "&", so "R&D" must be passed as "R&&D".
        button->setText(QString(text).replace('&', "&&"));
    } else if (auto *group = qobject_cast<QGroupBox *>(control)) {
        group->setTitle(QString(text).replace('&', "&&"));
    } else if (auto *box = qobject_cast<QLineEdit *>(control)) {
        box->setText(text);
    } else {
        control->setWindowTitle(text);
    }
}
