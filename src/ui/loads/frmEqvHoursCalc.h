#pragma once

#include "core/loads/MonthlyLoads.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/base/LoadsSource.h"

// How many hours a year the peak load would have to run to give the load of twelve months.
class frmEqvHoursCalc : public ChildWindow, public LoadsSource
{
    Q_OBJECT

public:
    explicit frmEqvHoursCalc(Shell &shell);

    void calculate(const YearOfLoads &loads, int side); // shows them with their hours

    void MetricCheck_Click() override { fields.show(units()); }
    void settle() override { fields.settle(); }
    QPoint startPlace(int, QSize free) const override { return {free.width() * 15 / 16, free.height() * 2 / 5}; }
    bool hasLoads() const override { return m_loads.fullLoad > 0 || m_loads.total() > 0; }
    std::optional<int> oneSide() const override { return m_side; }
    QStringList transferTo(Zone &zone, int side) override;

private:
    void followLoads();

    YearOfLoads m_loads;
    int m_side = 0; // theirs, as far as is known
    double m_eqvHours = 0;
    bool m_hoursTyped = false; // else they are those of the loads
    FieldSet fields{this};
};
