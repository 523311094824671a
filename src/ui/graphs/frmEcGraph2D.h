#pragma once

#include "GraphWindow.h"

#include "core/design/TimeStep.h"

#include <functional>
#include <optional>
#include <vector>

class QLabel;

// The monthly or hourly results that a graph shows. They come from a simulation or from a data file.
struct GraphedSteps {
    QList<TimeStep> steps;
    bool hourly = false;                                 // if false, each step is a month
    Units units = Units::English;                        // the units in which the graph shows the values
    QString fileName;                                    // name of the data file with these results
    QString design;                                      // title of the design's window
    std::function<bool()> current = [] { return true; }; // whether the results are still current
    // If true, the steps contain only the entering water temperature at the peak load.
    bool inletOnly = false;
    std::optional<TimeStep> afterwards = {}; // the temperatures at the end of the last step
};

// A graph of temperatures, heat and power over time. The values come from a design's simulation or from a data file.
class frmEcGraph2D : public GraphWindow
{
    Q_OBJECT

public:
    explicit frmEcGraph2D(Shell &shell); // empty until the user imports a data file
    frmEcGraph2D(Shell &shell, const GraphedSteps &results);

    void Form_Activate() override;

private:
    void CreateGraph(const GraphedSteps &results);
    void showChosenViews() override;
    void cmdImport_Click();
    void cmdClear_Click();
    void cmdSave_Click();
    void setCurvesExceptInletEnabled(bool enabled); // the box for the entering water temperature is always enabled
    void setOptionsEnabled(bool enabled);
    void showOrRemoveOutOfDateNote();

    bool m_hasCurves = false;
    std::function<bool()> m_isCurrent;
    QLabel *lblFileName;
    QToolButton *cmdImport, *cmdClear, *cmdPrint, *cmdSave;
};
