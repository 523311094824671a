#pragma once

class QWidget;

// Moves the focus when the user presses Enter: to the next box, list, option or check box in the order of the Tab key.
// Buttons are skipped, except in dialogs. After the last control of a page, the first one follows.
void focusNextInput(QWidget *control);

// These functions define exceptions from this order. The first one makes Enter go from `control` to `next`. The second
// one makes Enter stop at `button`, too.
void setEnterTarget(QWidget *control, QWidget *next);
void makeEnterStopAt(QWidget *button);
