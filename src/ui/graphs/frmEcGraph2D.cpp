#include "frmEcGraph2D.h"

#include "GraphOptions.h"

#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/design/TimeStepFile.h"
#include "platform/Chart.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QDir>
#include <QPainter>
#include <QToolButton>
#include <QVBoxLayout>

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

// In the order of the check boxes.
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

QIcon lineIcon(const QColor &colour)
{
    QPixmap line(30, 12);
    line.fill(Qt::transparent);
    QPainter(&line).fillRect(0, 5, 30, 3, colour);
    return line;
}

}

frmEcGraph2D::frmEcGraph2D(Shell &shell)
    : ChildWindow(shell, "frmEcGraph2D"), ecGraph1(new Chart), lblFileName(unitLabel("lblFileName")),
      cmdImport(iconButton("cmdImport", "import", GetResString(Text::ImportData))),
      cmdClear(iconButton("cmdClear", "clear", GetResString(Text::ClearGraph))),
      cmdPrint(iconButton("cmdPrint", "print", GetResString(Text::PrintGraph))),
      cmdSave(iconButton("cmdSave", "save", GetResString(Text::SaveImage)))
{
    setWindowTitle(GetResString(Text::GraphOfResults));
    setWindowIcon(QIcon(":/icons/graph.svg"));
    ecGraph1->setObjectName("ecGraph1");

    auto *commands = new QHBoxLayout;
    commands->setSpacing(8);
    for (QToolButton *command : {cmdImport, cmdClear, cmdPrint, cmdSave})
        commands->addWidget(command);
    commands->addStretch();
    commands->addWidget(lblFileName);
    connect(cmdImport, &QToolButton::clicked, this, [this] { attempt([this] { cmdImport_Click(); }); });
    connect(cmdClear, &QToolButton::clicked, this, &frmEcGraph2D::cmdClear_Click);
    connect(cmdPrint, &QToolButton::clicked, this, [this] { attempt([this] { cmdPrint_Click(); }); });
    connect(cmdSave, &QToolButton::clicked, this, [this] { attempt([this] { cmdSave_Click(); }); });

    auto *frmGraph = new Section("frmGraph", GetResString(Text::GraphData));
    for (int i = 0; i < int(std::size(graphSeries)); ++i) {
        QCheckBox *box = checkBox(element("GRGraphCheck", i), GetResString(graphSeries[i].name));
        box->setIcon(lineIcon(graphSeries[i].colour));
        box->setIconSize({30, 12});
        connect(box, &QCheckBox::clicked, this, [this, i] { GRGraphCheck_Click(i); });
        GRGraphCheck.push_back(box);
        frmGraph->wide(box);
    }
    frmGraph->gap();
    for (const Text text : {Text::ShowTitle, Text::ShowLegend}) {
        QCheckBox *box = checkBox(element("chkGROption", int(chkGROption.size())), GetResString(text));
        box->setChecked(true);
        chkGROption.push_back(box);
        frmGraph->wide(box);
    }
    connect(chkGROption[0], &QCheckBox::clicked, ecGraph1, &Chart::showTitle);
    connect(chkGROption[1], &QCheckBox::clicked, ecGraph1, &Chart::showLegend);

    auto *left = new QVBoxLayout;
    left->addLayout(commands);
    left->addWidget(ecGraph1, 1);
    auto *right = new QVBoxLayout;
    right->addWidget(frmGraph);
    right->addStretch();
    auto *columns = new QHBoxLayout(this);
    columns->setContentsMargins(12, 8, 12, 12);
    columns->setSpacing(14);
    columns->addLayout(left, 1);
    columns->addLayout(right);

    for (QToolButton *command : {cmdClear, cmdPrint, cmdSave})
        command->setEnabled(false);
    enable(false, true, false);
}

frmEcGraph2D::frmEcGraph2D(Shell &shell, const GraphedSteps &results) : frmEcGraph2D(shell)
{
    setWindowTitle(windowTitle() + " - " + results.design);
    CreateGraph(results);
    enable(!results.inletOnly, true, true);
    cmdImport->setEnabled(!results.inletOnly);
}

void frmEcGraph2D::enable(bool all, bool inletBox, bool options)
{
    for (QCheckBox *box : GRGraphCheck)
        box->setEnabled(all);
    GRGraphCheck[inlet]->setEnabled(all || inletBox);
    for (QCheckBox *box : chkGROption)
        box->setEnabled(options);
}

void frmEcGraph2D::CreateGraph(const GraphedSteps &results)
{
    const bool metric = results.units == Units::Metric;
    const QString time = GetResString(Text::Time);
    ChartData data;
    data.title = GetResString(results.hourly ? Text::HourlyData : Text::MonthlyData);
    data.x = results.hourly ? ChartAxis{time + " (" + GetResString(Text::Hours) + ")", 0, results.steps.size(), 8760}
                            : ChartAxis{time + GetResString(Text::InMonths), 0, results.steps.size(), 12};
    data.y = {{GetResString(metric ? Text::TemperatureAxisMetric : Text::TemperatureAxisEnglish)},
              {GetResString(metric ? Text::EnergyAxisMetric : Text::EnergyAxisEnglish)}};
    for (const GraphSeries &shown : graphSeries) {
        ChartSeries series{GetResString(shown.name), {},        {}, QPen(QColor(shown.colour), 2),
                           ChartSeries::Line,        shown.axis};
        for (size_t step = results.hourly ? 0 : 1; step < results.steps.size(); ++step) {
            series.x.push_back(double(step + 1));
            series.y.push_back(shown.quantity.shown(shown.value(results.steps[step]), results.units));
        }
        series.visible = data.series.size() == inlet;
        GRGraphCheck[data.series.size()]->setChecked(series.visible);
        data.series.push_back(std::move(series));
    }
    ecGraph1->setData(std::move(data));
    lblFileName->setText(results.fileName);
    for (QToolButton *command : {cmdPrint, cmdSave})
        command->setEnabled(true);
}

void frmEcGraph2D::GRGraphCheck_Click(int index)
{
    if (!cmdPrint->isEnabled()) // nothing is drawn
        return;
    ecGraph1->showSeries(index, GRGraphCheck[index]->isChecked());
    if (index == heat && GRGraphCheck[heat]->isChecked())
        ecGraph1->setLow(Energy, -100);
}

void frmEcGraph2D::cmdImport_Click()
{
    const std::optional<int> kind = Graph2DOptions();
    if (!kind)
        return;
    const bool hourly = *kind == 1;
    const QString folder = programPath(hourly ? "Hourly Data" : "Monthly Data");
    const QString path = openFileDialog({folder, "", "All Files (*.*)|*.*|Text Files(*.txt)|*.txt", 2});
    if (path.isEmpty())
        return;
    const QString name = relativeName(folder, path);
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
    enable(true, true, true);
    cmdClear->setEnabled(true);
}

void frmEcGraph2D::cmdClear_Click()
{
    ecGraph1->clear();
    setWindowTitle(GetResString(Text::GraphOfResults));
    for (QToolButton *command : {cmdClear, cmdPrint, cmdSave})
        command->setEnabled(false);
}

void frmEcGraph2D::cmdPrint_Click()
{
    const std::optional<int> choice = Graph2DPrintOptions();
    if (!choice)
        return;
    const bool all = *choice == 1;
    const auto answer = message(GetResString(all ? Text::PrintAllGraphs : Text::PrintCurrentGraph) + "?",
                                QMessageBox::Question, QMessageBox::Ok | QMessageBox::Cancel);
    if (answer != QMessageBox::Ok)
        return;

    std::vector<QCheckBox *> views; // one page each
    std::copy_if(GRGraphCheck.begin(), GRGraphCheck.end(), std::back_inserter(views),
                 [&](QCheckBox *box) { return all && box->isEnabled(); });
    printPages(this, all ? int(views.size()) : 1, [&](QPainter &painter, const QRectF &page, int number) {
        for (int i = 0; all && i < int(GRGraphCheck.size()); ++i) {
            GRGraphCheck[i]->setChecked(GRGraphCheck[i] == views[number]);
            GRGraphCheck_Click(i);
        }
        ecGraph1->paint(painter, page);
    });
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
        savePicture(ecGraph1->picture(), path);
}
