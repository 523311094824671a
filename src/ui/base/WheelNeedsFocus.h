#pragma once

class QWidget;

// The mouse wheel turns this list or slider only while it has the focus: scrolling a page changes no input.
void wheelNeedsFocus(QWidget *control);
