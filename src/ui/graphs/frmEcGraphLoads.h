#pragma once

#include "GraphWindow.h"

struct MonthlyLoads;

// The totals and peaks of the twelve months, as they were when the window opened.
class frmEcGraphLoads : public GraphWindow
{
    Q_OBJECT

public:
    frmEcGraphLoads(Shell &shell, const MonthlyLoads &loads, Units units);

private:
    void showViews() override;
};
