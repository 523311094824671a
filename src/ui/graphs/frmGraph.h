#pragma once

#include "GraphWindow.h"

// A simple graph of monthly results with four buttons. No command opens this window, and it never gets any data, so it
// only shows empty axes.
class frmGraph : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmGraph(Shell &shell);

private:
    void showChosenViews() override;
    void cmdPrintGraph_Click();
    void Command1_Click();

    bool legendShown = false, titleShown = false;
};
