/*
 * Shows the curves of a conductivity test from its own copy of the points. The points, the ticked
 * views, the fit option and the units meet in showChosenViews(), which has testChart() build the
 * whole chart anew. The note on an outdated line is updated separately, because an input can
 * change while the curves stay the same. Imports go to the window that setImportTarget() stored
 * last.
 */
#include "frmEcGraph2DTC.h"

#include "TestChart.h"
#include "frmConductivity.h"

#include "core/base/Texts.h"
#include "ui/base/CommandRow.h"

#include <QToolButton>

using modResource::GetResString;

frmEcGraph2DTC::frmEcGraph2DTC(Shell &shell, frmConductivity &analyser)
    : GraphWindow(shell, "frmEcGraph2DTC", Text::ThermalConductivityGraph, "ecGraph1")
{
    // Reads m_analyser at the click, so the command follows a later setImportTarget().
    m_import = iconCommand("TCImportCommand", "import", Text::ImportData,
                       [this] { m_analyser->runCommand([this] { m_analyser->TCImportCommand_Click(); }); });
    const QString picture = "Thermal Conductivity/Thermal Conductivity Graph Images/TCGraph01.bmp";
    commands().add({m_import, printCommand("TCPrintCommand"), saveCommand("TCSaveCommand", picture)});
    // in the order of the enum View
    addViewCheckBox(Text::TempVsTime, testColours::temperature);
    addViewCheckBox(Text::TempVsLogTime, testColours::temperature);
    addViewCheckBox(Text::PowerVsTimeView, testColours::power);
    addViewCheckBox(Text::FlowRateVsTime, testColours::flow);
    addTitleAndLegendOptions();
    m_showFit = addOption(Text::ShowFit);
    // Needs the view boxes and m_showFit made above. There are no points yet; replaceTest() brings
    // them.
    showTemperatureWithFit();
    setImportTarget(analyser);
    resizeAndSetStartPlaceBeside(analyser.parentWidget());
}

// Makes the graph as wide as the room to the right of the analyser allows. The graph will open there. `frame` is the
// frame that the workspace draws around the analyser's window.
void frmEcGraph2DTC::resizeAndSetStartPlaceBeside(const QWidget *frame)
{
    constexpr int narrowest = 600, margins = 8;
    if (!frame)
        return;
    m_startPlace = frame->geometry().topRight() + QPoint(margins / 2, 0);
    // For example, a frame 760 wide at x = 0 has its last pixel at 759, so the graph starts at
    // 763. In a workspace 1600 wide, this leaves 1600 - 763 - 8 = 829.
    const int room = frame->parentWidget()->width() - m_startPlace.x() - margins;
    // The minimum wins over the room: if only 400 is left, the graph is still 600 wide.
    resize(std::max(narrowest, std::min(room, sizeHint().width())), sizeHint().height());
}

void frmEcGraph2DTC::setImportTarget(frmConductivity &analyser)
{
    m_analyser = &analyser;
    m_import->setEnabled(true);
    connect(&analyser, &ChildWindow::closed, this, [this] { m_import->setEnabled(false); });
}

void frmEcGraph2DTC::replaceTest(std::vector<HourlyPoint> points, Units units)
{
    m_points = std::move(points);
    m_fitOutdated = false;
    setUnits(units);
    showChosenViews();
}

void frmEcGraph2DTC::showTemperatureWithFit()
{
    m_showFit->setChecked(true);
    showAlone(temperature);
}

// The fitted values stay in m_points, so ticking the option again brings the line back without a
// new analysis.
void frmEcGraph2DTC::hideFit()
{
    m_showFit->setChecked(false);
    showChosenViews();
}

void frmEcGraph2DTC::setFitOutdated(bool outdated)
{
    m_fitOutdated = outdated;
    showOrRemoveNote();
}

void frmEcGraph2DTC::showOrRemoveNote()
{
    // The note concerns only the fitted line, so a graph of power or flow alone doesn't get it.
    const bool showsFit = m_showFit->isChecked() && (shows(temperature) || shows(logTemperature));
    chart->showNote(showsFit && m_fitOutdated ? GetResString(Text::ResultsOutOfDate) : QString());
}

// The graph with the logarithmic time axis is always shown alone. The other three can be combined.
void frmEcGraph2DTC::viewClicked(int view)
{
    // If the logarithmic view was just unticked, or another view was clicked, the code below
    // applies. Ticking power beside the logarithmic view thus leaves only power.
    if (view == logTemperature && shows(view))
        return showAlone(view);
    views[logTemperature]->setChecked(false);
    showChosenViews();
}

void frmEcGraph2DTC::showChosenViews()
{
    const TestView view{.temperature = shows(temperature) || shows(logTemperature),
                        .logarithmic = shows(logTemperature),
                        .power = shows(power),
                        .flow = shows(flow),
                        .fit = m_showFit->isChecked()};
    chart->setData(testChart(m_points, view, units()));
    showOrRemoveNote();
}
