#pragma once

#include <QString>

class QWidget;

// The control of that name in the window; a missing one is a fault of the program and ends it.
QWidget *findControl(QWidget *window, const QString &name);

// The text over two lines of about the same length, for a narrow column.
QString folded(const QString &text);

// How an element of a control array is named: element("LOGainsText", 3) is "LOGainsText(3)".
QString element(const QString &array, int index);

// Gives a label, button, check box, group, box or window its text as it stands: no HTML, "&" is a character.
void setCaption(QWidget *control, const QString &text);
