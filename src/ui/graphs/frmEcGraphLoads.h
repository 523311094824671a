#pragma once

#include "GraphWindow.h"

struct MonthlyLoads;

// A graph of the total and peak loads of each month. It doesn't change when the loads change later.
class frmEcGraphLoads : public GraphWindow
{
    Q_OBJECT

public:
    frmEcGraphLoads(Shell &shell, const MonthlyLoads &loads, Units units);

private:
    void showChosenViews() override;
};
