#pragma once

class QWidget;

// Moves the focus when the user presses Enter: to the next box, list, option or check box in the order of the Tab key.
// Buttons are skipped, except in dialogs. After the last control of a page, the first one follows.
void focusNextInput(QWidget *control);

// Exceptions from this order: Enter goes from `control` to `next`, or it also stops at `button`.
void setEnterTarget(QWidget *control, QWidget *next);
void makeEnterStopAt(QWidget *button);
