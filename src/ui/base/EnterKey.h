#pragma once

class QWidget;

// Enter leads from a box, list, option or tick to the one that the Tab key reaches next, past buttons, and from the
// last one of a page to its first. In a dialog it stops at buttons, too.
void moveOn(QWidget *control);

// Exceptions
void enterGoesTo(QWidget *control, QWidget *next);
void enterStopsAt(QWidget *button);
