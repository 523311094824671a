#pragma once

#include "GraphWindow.h"

// A plain graph of monthly results with four buttons. No command opens it and nothing fills it: it shows its axes.
class frmGraph : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmGraph(Shell &shell);

private:
    void showViews() override;
    void cmdPrintGraph_Click();
    void Command1_Click();

    bool legendShown = false, titleShown = false;
};
