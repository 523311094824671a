#include "frmEcGraph2D.h"

#include "GraphOptions.h"

#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/design/TimeStepFile.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/CommandRow.h"
#include "ui/base/Form.h"

#include <QDir>
#include <QToolButton>

using modResource::GetResString;

namespace {

enum Axis { Temperature, Energy };

struct GraphSeries {
    Text name;
    const char *colour;
    Axis axis;
    double (*value)(const TimeStep &);
    const Quantity &quantity;
};

// The curves, in the order of their check boxes.
const GraphSeries graphSeries[]{
    {Text::HeatRateSeries, "#006400", Energy, [](const TimeStep &step) { return step.Qin; }, quantity::heatPerLength},
    {Text::PowerSeries, "#FFC0CB", Energy, [](const TimeStep &step) { return step.PowerIn(); }, quantity::plain},
    {Text::BoreWallSeries, "#FF0000", Temperature, [](const TimeStep &step) { return step.TBoreIn; },
     quantity::temperature},
    {Text::FluidTemperatureSeries, "#008000", Temperature, [](const TimeStep &step) { return step.TfIn; },
     quantity::temperature},
    {Text::AverageExitWT, "#000000", Temperature, [](const TimeStep &step) { return step.ExWTIn; },
     quantity::temperature},
    {Text::AverageEWT, "#4169E1", Temperature, [](const TimeStep &step) { return step.EWTIn; }, quantity::temperature},
    {Text::MinimumEWT, "#800080", Temperature, [](const TimeStep &step) { return step.MinEWTIn; },
     quantity::temperature},
    {Text::MaximumEWT, "#FFA500", Temperature, [](const TimeStep &step) { return step.MaxEWTIn; },
     quantity::temperature},
};
constexpr int heat = 0, inlet = 5;

}

frmEcGraph2D::frmEcGraph2D(Shell &shell)
    : GraphWindow(shell, "frmEcGraph2D", Text::GraphOfResults, "ecGraph1"), lblFileName(mutedLabel("lblFileName")),
      cmdImport(iconCommand("cmdImport", "import", Text::ImportData, &frmEcGraph2D::cmdImport_Click)),
      cmdClear(iconCommand("cmdClear", "clear", Text::ClearGraph, &frmEcGraph2D::cmdClear_Click)),
      cmdPrint(printCommand("cmdPrint")),
      cmdSave(iconCommand("cmdSave", "save", Text::SaveImage, &frmEcGraph2D::cmdSave_Click))
{
    commands().add({cmdImport, cmdClear, cmdPrint, cmdSave});
    commands().addRight(lblFileName);
    for (const GraphSeries &series : graphSeries)
        addViewCheckBox(series.name, series.colour);
    addTitleAndLegendOptions();
    for (QToolButton *command : {cmdClear, cmdPrint, cmdSave})
        command->setEnabled(false);
    setBoxesEnabled(false, false);
}

frmEcGraph2D::frmEcGraph2D(Shell &shell, const GraphedSteps &results) : frmEcGraph2D(shell)
{
    setWindowTitle(windowTitle() + " - " + results.design);
    CreateGraph(results);
    setBoxesEnabled(!results.inletOnly, true);
    cmdImport->setEnabled(!results.inletOnly);
}

void frmEcGraph2D::Form_Activate()
{
    if (m_isCurrent)
        chart->showNote(m_isCurrent() ? QString() : GetResString(Text::ResultsOutOfDate));
}

void frmEcGraph2D::setBoxesEnabled(bool allSeries, bool options)
{
    for (QAbstractButton *box : views)
        box->setEnabled(allSeries);
    views[inlet]->setEnabled(true);
    for (QCheckBox *box : chkGROption)
        box->setEnabled(options);
}

void frmEcGraph2D::CreateGraph(const GraphedSteps &results)
{
    const bool metric = results.units == Units::Metric;
    const QString time = GetResString(Text::Time);
    const size_t end = results.steps.size() + (results.hourly && results.afterwards);
    ChartData data;
    data.title = GetResString(results.hourly ? Text::HourlyData : Text::MonthlyData);
    data.x = results.hourly ? ChartAxis{time + " (" + GetResString(Text::Hours) + ")", 0, end, {24, hoursPerYear}}
                            : ChartAxis{time + GetResString(Text::InMonths), 0, end, {12}};
    data.y = {{GetResString(metric ? Text::TemperatureAxisMetric : Text::TemperatureAxisEnglish)},
              {GetResString(metric ? Text::EnergyAxisMetric : Text::EnergyAxisEnglish)}};
    // A simulation stores each month with the temperatures at the beginning of the month. The graph shows them at the
    // end of the month before, which is the same moment.
    const bool ofMonthBefore = !results.hourly && !results.inletOnly;
    for (const GraphSeries &shown : graphSeries) {
        const bool late = ofMonthBefore && shown.axis == Temperature;
        const bool isInlet = data.series.size() == inlet;
        const QString name = GetResString(isInlet && results.inletOnly ? Text::PeakEWT : shown.name);
        ChartSeries series{name, {}, {}, QPen(QColor(shown.colour), 2), ChartSeries::Line, shown.axis};
        series.x.reserve(end);
        series.y.reserve(end);
        const auto add = [&](const TimeStep &step, size_t number) {
            series.x.push_back(double(number));
            series.y.push_back(shown.quantity.shown(shown.value(step), results.units));
        };
        for (qsizetype step = late || results.inletOnly ? 1 : 0; step < results.steps.size(); ++step)
            add(results.steps[step], late ? step : step + 1);
        if (results.afterwards && shown.axis == Temperature)
            add(*results.afterwards, end);
        series.visible = isInlet;
        views[data.series.size()]->setText(name);
        views[data.series.size()]->setChecked(series.visible);
        data.series.push_back(std::move(series));
    }
    chart->setData(std::move(data));
    m_isCurrent = results.current;
    Form_Activate();
    lblFileName->setText(results.fileName);
    for (QToolButton *command : {cmdPrint, cmdSave})
        command->setEnabled(true);
}

void frmEcGraph2D::showChosenViews()
{
    if (!cmdPrint->isEnabled()) // the graph is empty
        return;
    for (int series = 0; series < views.size(); ++series)
        chart->showSeries(series, shows(series));
    if (shows(heat))
        chart->extendAxisDownTo(Energy, -100);
}

void frmEcGraph2D::cmdImport_Click()
{
    const std::optional<GraphSteps> kind = Graph2DOptions();
    if (!kind)
        return;
    const bool hourly = kind == GraphSteps::Hourly;
    const QString folder = programPath(hourly ? "Hourly Data" : "Monthly Data");
    const QString path =
        openFileDialog({folder, "", "All Files (*.*)|*.*|Text Files(*.txt)|*.txt", FileChoice::lastFilter});
    if (path.isEmpty())
        return;
    const QString name = pathInFolder(folder, path);
    if (name.isEmpty()) {
        message(GetResString(hourly ? Text::MustSelectFromHourlyData : Text::MustSelectFromMonthlyData));
        return;
    }
    if (hourly)
        message(GetResString(Text::MayTakeMomentsToLoad));
    TimeStepFile file;
    try {
        file = readTimeSteps(path);
    } catch (const RuntimeError &) {
        message(GetResString(Text::DataFileVerificationError));
        return;
    }
    if (!file.units) {
        message(GetResString(Text::UnknownUnitsInFile));
        message(GetResString(Text::DataFileVerificationError));
        return;
    }
    if (hourly)
        message(GetResString(Text::CompletedReadingHourlyFile) + GetResString(Text::NumberOfLines) + " = " +
                QString::number(file.steps.size()));

    MetricCheck->setChecked(file.units == Units::Metric);
    CreateGraph({std::move(file.steps), hourly, *file.units, name});
    setWindowTitle(GetResString(Text::GraphData) + " - " + name);
    setBoxesEnabled(true, true);
    cmdClear->setEnabled(true);
}

void frmEcGraph2D::cmdClear_Click()
{
    chart->clear();
    setWindowTitle(GetResString(Text::GraphOfResults));
    for (QToolButton *command : {cmdClear, cmdPrint, cmdSave})
        command->setEnabled(false);
}

void frmEcGraph2D::cmdSave_Click()
{
    const QString folder = programPath("Graph Images");
    QDir().mkpath(folder);
    const QString file = lblFileName->text().section('\\', -1);
    const qsizetype end = file.indexOf(".txt", 0, Qt::CaseInsensitive);
    const QString name = end < 0 ? "Graph1.bmp" : file.first(end) + ".bmp";
    const QString path = saveFileDialog({folder, name, "Pictures (*.bmp)|*.bmp|All files (*.*)|*.*"});
    if (!path.isEmpty())
        savePicture(chart->picture(), path);
}
