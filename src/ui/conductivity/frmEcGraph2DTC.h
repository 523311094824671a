#pragma once

#include "core/conductivity/HourlyPoints.h"
#include "ui/graphs/GraphWindow.h"

#include <QPointer>

class frmConductivity;

// The window with the graphs of a conductivity test. It has its own copy of the points, so it can stay open after
// the analyser's window was closed.
class frmEcGraph2DTC : public GraphWindow
{
    Q_OBJECT

public:
    frmEcGraph2DTC(Shell &shell, frmConductivity &analyser); // the graph opens beside the analyser

    // Sets the window into which the Import command imports a test. When that window is closed, the command is
    // disabled.
    void setImportTarget(frmConductivity &analyser);
    void replaceTest(std::vector<HourlyPoint> points, Units); // the views that the user has chosen stay
    void showTemperatureWithFit();                            // instead of the chosen views
    void hideFit();
    // Tells the graph whether the user has changed an input since the line was fitted. While an outdated line is shown,
    // the graph says so.
    void setFitOutdated(bool outdated);

    QPoint initialPosition(int, QSize) const override { return m_startPlace; }
    void MetricCheck_Click() override { showChosenViews(); }

private:
    enum View { temperature, logTemperature, power, flow };

    void resizeAndSetStartPlaceBeside(const QWidget *frame);
    void viewClicked(int view) override;
    void showChosenViews() override;
    void showOrRemoveNote();

    QPointer<frmConductivity> m_analyser;
    QToolButton *m_import;
    QCheckBox *m_showFit;
    QPoint m_startPlace;
    std::vector<HourlyPoint> m_points;
    bool m_fitOutdated = false;
};
