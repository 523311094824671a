#pragma once

#include "core/conductivity/HourlyPoints.h"
#include "ui/graphs/GraphWindow.h"

#include <QPointer>

class frmConductivity;

// The graphs of a conductivity test. It holds a copy of the points, so it outlives the analyser.
class frmEcGraph2DTC : public GraphWindow
{
    Q_OBJECT

public:
    frmEcGraph2DTC(Shell &shell, frmConductivity &analyser); // stands beside it

    void serve(frmConductivity &analyser);                // Import runs its import, as long as it is open
    void showTest(std::vector<HourlyPoint> points, Units); // as temperature over time, with the fit
    void hideFit();

    QPoint startPlace(int, QSize) const override { return m_startPlace; }
    void MetricCheck_Click() override { showViews(); }

private:
    enum View { temperature, logTemperature, power, flow };

    void standBeside(const QWidget *frame);
    void viewClicked(int view) override;
    void showViews() override;

    QPointer<frmConductivity> m_analyser;
    QToolButton *m_import;
    QCheckBox *m_showFit;
    QPoint m_startPlace;
    std::vector<HourlyPoint> m_points;
};
