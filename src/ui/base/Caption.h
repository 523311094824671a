#pragma once

#include <QString>

class QWidget;

// Returns the window's control with this name. The program aborts if there is none, because then the code is wrong.
QWidget *requireControl(QWidget *window, const QString &name);

// Returns the text broken into two lines of about the same length, for a narrow column.
QString onTwoLines(const QString &text);

// Returns the name of one control of a control array: elementName("LOGainsText", 3) returns "LOGainsText(3)".
QString elementName(const QString &array, int index);

// Sets the text of a label, button, check box, group, entry box or window. The text is shown as it is: HTML isn't
// interpreted, and "&" doesn't mark a shortcut key.
void setCaption(QWidget *control, const QString &text);
