#pragma once

#include "core/loads/MonthlyLoads.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/base/LoadsSource.h"

// The calculator for equivalent full-load hours: the number of hours at the peak load that gives the total load of a
// year.
class frmEqvHoursCalc : public ChildWindow, public LoadsSource
{
    Q_OBJECT

public:
    explicit frmEqvHoursCalc(Shell &shell);

    void showHoursOf(const YearOfLoads &loads, int side); // shows these loads and their full-load hours

    void MetricCheck_Click() override { fields.show(units()); }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    QPoint initialPosition(int, QSize room) const override { return {room.width() * 15 / 16, room.height() * 2 / 5}; }
    bool hasLoads() const override { return m_loads.fullLoad > 0 || m_loads.total() > 0; }
    std::optional<int> sideOfLoads() const override { return m_side; }
    [[nodiscard]] QStringList copyLoadsTo(Zone &zone, int side) override;

private:
    void calculateHoursUnlessTyped();
    void replaceTypedHours();

    YearOfLoads m_loads;
    int m_side = 0; // the side that is proposed when the loads are copied to a zone: cooling or heating
    double m_eqvHours = 0;
    bool m_hoursTyped = false; // whether the user typed m_eqvHours; if not, they are calculated from the loads
    FieldSet fields{this};
};
