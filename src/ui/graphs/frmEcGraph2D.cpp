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
    setCurvesExceptInletEnabled(false);
    setOptionsEnabled(false);
}

frmEcGraph2D::frmEcGraph2D(Shell &shell, const GraphedSteps &results) : frmEcGraph2D(shell)
{
    setWindowTitle(windowTitle() + " - " + results.design);
    CreateGraph(results);
    setCurvesExceptInletEnabled(!results.inletOnly);
    setOptionsEnabled(true);
    cmdImport->setEnabled(!results.inletOnly);
}

void frmEcGraph2D::Form_Activate()
{
    showOrRemoveOutOfDateNote();
}

void frmEcGraph2D::showOrRemoveOutOfDateNote()
{
    if (m_isCurrent)
        chart->showNote(m_isCurrent() ? QString() : GetResString(Text::ResultsOutOfDate));
}

void frmEcGraph2D::setCurvesExceptInletEnabled(bool enabled)
{
    for (QAbstractButton *box : views) {
        if (box != views[inlet])
            box->setEnabled(enabled);
    }
}

void frmEcGraph2D::setOptionsEnabled(bool enabled)
{
    for (QCheckBox *box : chkGROption)
        box->setEnabled(enabled);
}

// Returns the number of the last month or hour on the time axis. The temperatures of an hour are those at its
// beginning. The temperatures that the last hour led to therefore take one hour more.
static qsizetype lastStepOnTimeAxis(const GraphedSteps &results)
{
    return results.steps.size() + (results.hourly && results.afterwards ? 1 : 0);
}

static ChartAxis timeAxis(const GraphedSteps &results)
{
    const double end = double(lastStepOnTimeAxis(results));
    const QString time = GetResString(Text::Time);
    if (results.hourly)
        return {.title = time + " (" + GetResString(Text::Hours) + ")", .low = 0, .high = end,
                .cycles = {24, hoursPerYear}};
    return {.title = time + GetResString(Text::InMonths), .low = 0, .high = end, .cycles = {12}};
}

// Returns one of the curves. Each month or hour is drawn at its number on the time axis, so the first one at 1. Only
// the temperatures of simulated months are drawn one month earlier.
static ChartSeries curveOf(const GraphSeries &shown, const GraphedSteps &results)
{
    ChartSeries curve{.name = GetResString(shown.name), .pen = QPen(QColor(shown.colour), 2), .yAxis = shown.axis};
    curve.x.reserve(size_t(lastStepOnTimeAxis(results)));
    curve.y.reserve(size_t(lastStepOnTimeAxis(results)));
    const auto add = [&](const TimeStep &step, qsizetype place) {
        curve.x.push_back(double(place));
        curve.y.push_back(shown.quantity.shown(shown.value(step), results.units));
    };
    const bool isTemperature = shown.axis == Temperature;
    // A simulation stores each month with the temperatures at its beginning, which is the end of the month before.
    const bool isAtEndOfMonthBefore = isTemperature && !results.hourly && !results.inletOnly;
    // Curves of monthly temperatures begin with the second month, also if there are only inlet temperatures.
    const bool leavesOutFirstMonth = isAtEndOfMonthBefore || results.inletOnly;
    for (qsizetype number = leavesOutFirstMonth ? 2 : 1; number <= results.steps.size(); ++number)
        add(results.steps[number - 1], isAtEndOfMonthBefore ? number - 1 : number);
    if (results.afterwards && isTemperature) // the temperatures at the end of the last month or hour
        add(*results.afterwards, lastStepOnTimeAxis(results));
    return curve;
}

// Shows these results in the graph. At first only the curve of the inlet temperature is visible.
void frmEcGraph2D::CreateGraph(const GraphedSteps &results)
{
    const bool metric = results.units == Units::Metric;
    ChartData data;
    data.title = GetResString(results.hourly ? Text::HourlyData : Text::MonthlyData);
    data.x = timeAxis(results);
    data.y = {{GetResString(metric ? Text::TemperatureAxisMetric : Text::TemperatureAxisEnglish)},
              {GetResString(metric ? Text::EnergyAxisMetric : Text::EnergyAxisEnglish)}};
    for (int i = 0; i < views.size(); ++i) {
        ChartSeries curve = curveOf(graphSeries[i], results);
        curve.visible = i == inlet;
        if (i == inlet && results.inletOnly) // these are the temperatures at the peak load, not averages
            curve.name = GetResString(Text::PeakEWT);
        views[i]->setText(curve.name);
        views[i]->setChecked(curve.visible);
        data.series.push_back(std::move(curve));
    }
    chart->setData(std::move(data));
    m_hasCurves = true;
    m_isCurrent = results.current;
    showOrRemoveOutOfDateNote();
    lblFileName->setText(results.fileName);
    for (QToolButton *command : {cmdPrint, cmdSave})
        command->setEnabled(true);
}

void frmEcGraph2D::showChosenViews()
{
    if (!m_hasCurves)
        return;
    for (int series = 0; series < views.size(); ++series)
        chart->showSeries(series, shows(series));
    static constexpr double heatIntoGround = -100; // the axis also has room for heat that flows into the ground
    if (shows(heat))
        chart->extendAxisDownTo(Energy, heatIntoGround);
}

// Lets the user choose a data file in the folder, and returns its full path. Returns an empty text if the user
// cancelled, or if the file is elsewhere. In that case the user is told so.
static QString chooseDataFileWithin(const QString &folder, bool hourly)
{
    const QString path =
        openFileDialog({folder, "", "All Files (*.*)|*.*|Text Files(*.txt)|*.txt", FileChoice::lastFilter});
    if (path.isEmpty() || !windowsPathInFolderOrEmpty(folder, path).isEmpty())
        return path;
    message(GetResString(hourly ? Text::MustSelectFromHourlyData : Text::MustSelectFromMonthlyData));
    return {};
}

// Reads a data file. If it can't be read or doesn't name its units, tells the user and returns nothing.
static std::optional<TimeStepFile> readDataFileOrShowError(const QString &path)
{
    try {
        TimeStepFile file = readTimeSteps(path);
        if (file.units)
            return file;
        message(GetResString(Text::UnknownUnitsInFile));
    } catch (const RuntimeError &) {
    }
    message(GetResString(Text::DataFileVerificationError));
    return {};
}

void frmEcGraph2D::cmdImport_Click()
{
    const std::optional<GraphSteps> kind = Graph2DOptions(); // asks the user
    if (!kind)
        return;
    const bool hourly = kind == GraphSteps::Hourly;
    const QString folder = programPath(hourly ? "Hourly Data" : "Monthly Data");
    const QString path = chooseDataFileWithin(folder, hourly);
    if (path.isEmpty())
        return;
    if (hourly)
        message(GetResString(Text::MayTakeMomentsToLoad));
    std::optional<TimeStepFile> file = readDataFileOrShowError(path);
    if (!file)
        return;
    if (hourly)
        message(GetResString(Text::CompletedReadingHourlyFile) + GetResString(Text::NumberOfLines) + " = " +
                QString::number(file->steps.size()));

    // The name for the titles, such as "Old\Site A.txt". It isn't empty, because the file was chosen in this folder.
    const QString name = windowsPathInFolderOrEmpty(folder, path);
    MetricCheck->setChecked(file->units == Units::Metric);
    CreateGraph({std::move(file->steps), hourly, *file->units, name});
    setWindowTitle(GetResString(Text::GraphData) + " - " + name);
    setCurvesExceptInletEnabled(true);
    setOptionsEnabled(true);
    cmdClear->setEnabled(true);
}

void frmEcGraph2D::cmdClear_Click()
{
    chart->clear();
    m_hasCurves = false;
    setWindowTitle(GetResString(Text::GraphOfResults));
    for (QToolButton *command : {cmdClear, cmdPrint, cmdSave})
        command->setEnabled(false);
}

void frmEcGraph2D::cmdSave_Click()
{
    const QString folder = programPath("Graph Images");
    QDir().mkpath(folder);
    const QString file = lblFileName->text().section('\\', -1); // without the folders before it
    const qsizetype end = file.indexOf(".txt", 0, Qt::CaseInsensitive);
    const QString name = end < 0 ? "Graph1.bmp" : file.first(end) + ".bmp";
    const QString path = saveFileDialog({folder, name, "Pictures (*.bmp)|*.bmp|All files (*.*)|*.*"});
    if (!path.isEmpty())
        savePicture(chart->picture(), path);
}
