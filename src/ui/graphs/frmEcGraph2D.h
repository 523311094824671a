#pragma once

#include "GraphWindow.h"

#include "core/design/TimeStep.h"

#include <functional>
#include <optional>
#include <vector>

class QLabel;

// The time steps that a graph shows.
struct GraphedSteps {
    QList<TimeStep> steps;
    bool hourly = false;      // else months
    Units units = Units::English; // to show them in
    QString fileName;         // of the data file that holds them too
    QString design;           // caption of the design they belong to
    std::function<bool()> current = [] { return true; }; // they still do
    bool inletOnly = false;   // only the entering temperature at the peak load is known
    std::optional<TimeStep> afterwards = {}; // has the temperatures that the last step led to
};

// Temperatures, heat and power over the time of a simulation, of a design or from a data file.
class frmEcGraph2D : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmEcGraph2D(Shell &shell); // empty, to import into
    frmEcGraph2D(Shell &shell, const GraphedSteps &results);

    void Form_Activate() override;

private:
    void CreateGraph(const GraphedSteps &results);
    void showViews() override;
    void cmdImport_Click();
    void cmdClear_Click();
    void cmdSave_Click();
    void enable(bool allSeries, bool options); // the entering temperature's box always is

    std::function<bool()> m_current;
    QLabel *lblFileName;
    QToolButton *cmdImport, *cmdClear, *cmdPrint, *cmdSave;
};
