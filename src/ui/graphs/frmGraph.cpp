#include "frmGraph.h"

#include "core/base/Clock.h"
#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/CommandRow.h"
#include "ui/base/Form.h"

#include <QDir>
#include <QPushButton>

using modResource::GetResString;

namespace {

enum Axis { Temperature, Energy };

const struct {
    const char *name, *colour;
    Axis axis;
} resultSeries[]{
    {"Q", "#006400", Energy},
    {"Power", "#FFC0CB", Energy},
    {"Borewall Temperature", "#808000", Temperature},
    {"Fluid Temperature, Tf", "#0000FF", Temperature},
    {"Exit WT", "#000000", Temperature},
    {"EWT", "#000080", Temperature},
    {"Minimum EWT", "#800080", Temperature},
    {"Maximum EWT", "#FFA500", Temperature},
};

}

// Makes an empty graph of monthly results in English units. Captions that aren't in the program's table of texts are
// written here.
frmGraph::frmGraph(Shell &shell) : GraphWindow(shell, "frmGraph", Text::GraphOfResults, "MSChart1")
{
    const auto add = [this](const QString &name, const QString &caption, std::function<void()> work) {
        QPushButton *made = button(name, caption);
        connect(made, &QPushButton::clicked, this, [this, work] { runCommand(work); });
        commands().add({made});
    };
    add("cmdPrintGraph", GetResString(Text::Print), [this] { cmdPrintGraph_Click(); });
    // A second click on one of these buttons removes the legend or the title.
    add("cmdAddLegend", "Add Legend", [this] {
        legendShown = !legendShown;
        chart->showLegend(legendShown);
    });
    add("cmdAddTitle", "Add Title", [this] {
        titleShown = !titleShown;
        chart->showTitle(titleShown);
    });
    add("Command1", "Save as Bitmap", [this] { Command1_Click(); });

    ChartData data;
    data.title = "Monthly Results";
    data.x = {.title = "Time (Months)", .low = 0, .high = 12, .cycles = {12}}; // marks at whole years or parts of them
    data.y = {{GetResString(Text::TemperatureAxisEnglish)}, {GetResString(Text::EnergyAxisEnglish)}};
    for (const auto &[name, colour, axis] : resultSeries) {
        addViewCheckBox(name, colour);
        data.series.push_back({.name = name, .pen = QPen(QColor(colour), 2), .yAxis = axis, .visible = false});
    }
    chart->setData(std::move(data));
    chart->showLegend(legendShown);
    chart->showTitle(titleShown);
}

void frmGraph::showChosenViews()
{
    for (int series = 0; series < views.size(); ++series)
        chart->showSeries(series, shows(series));
}

void frmGraph::cmdPrintGraph_Click()
{
    const auto paint = [this](QPainter &painter, const QRectF &page, int) { chart->paint(painter, page); };
    try {
        printPages(1, paint, windowTitle());
    } catch (const RuntimeError &) {
        message("The form can't be printed.");
    }
}

// Asks for a file name and saves the graph there as a bitmap. The chosen filter adds the ending ".bmp" to the name.
void frmGraph::Command1_Click()
{
    const QString folder = programPath("Graph Images");
    QDir().mkpath(folder);
    const QString name = "KVNImage_" + now().toString("ddMMyy_hhmmss");
    const QString path = saveFileDialog({folder, name, "All Files (*.*)|*.*|Bitmap Files(*.bmp)|*.bmp",
                                         FileChoice::lastFilter});
    if (!path.isEmpty())
        savePicture(chart->picture(), path);
}
