#pragma once

class QWidget;

// Moves the focus when the user presses Enter: to the next box, list, option or check box in the order of the Tab key.
// Buttons are skipped, except in dialogs. After the last control of a page, the first one follows.
void focusNextInput(QWidget *control);

// Gives a control the focus, selects its text, and scrolls to it if necessary.
void focusInput(QWidget *control);

// Makes Enter move the focus from `control` to `next`, whatever the order of the Tab key is.
void setEnterTarget(QWidget *control, QWidget *next);

// Makes Enter stop at this button. Without this call, Enter skips the button, unless it is in a dialog.
void makeEnterStopAt(QWidget *button);
