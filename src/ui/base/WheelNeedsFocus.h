#pragma once

class QWidget;

// The mouse wheel turns this list, slider or date only while it has the focus: scrolling a page changes no input.
void wheelNeedsFocus(QWidget *control);
