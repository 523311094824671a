#pragma once

class QWidget;

// Moves the focus when the user presses Enter: to the next box, list, option or check box in the order of the Tab key.
// Buttons are skipped, except in dialogs. After the last control of a page, the first one follows.
void focusNextInput(QWidget *control);

// These functions change where the focus goes when the user presses Enter. The first one moves it from `control` to
// `next`. The second one makes the focus stop at `button`, which is skipped otherwise.
void setEnterTarget(QWidget *control, QWidget *next);
void makeEnterStopAt(QWidget *button);
