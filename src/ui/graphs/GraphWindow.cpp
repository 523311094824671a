#include "GraphWindow.h"

#include "GraphOptions.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/Caption.h"
#include "ui/base/CommandRow.h"
#include "ui/base/Form.h"

#include <QDir>
#include <QPainter>
#include <QRadioButton>
#include <QScopeGuard>
#include <QToolButton>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr QSize sampleSize(30, 12);

static QIcon lineSample(const QColor &colour)
{
    QPixmap line(sampleSize);
    line.fill(Qt::transparent);
    QPainter(&line).fillRect(0, 5, sampleSize.width(), 3, colour);
    return line;
}

static bool hasJpegEnding(const QString &path)
{
    return path.endsWith("jpg", Qt::CaseInsensitive);
}

GraphWindow::GraphWindow(Shell &shell, const QString &name, Text caption, const QString &chartName)
    : ChildWindow(shell, name), chart(new Chart), m_commands(new CommandRow(this)),
      m_panel(new Section("frmGraph", GetResString(Text::GraphData)))
{
    setWindowTitle(GetResString(caption));
    setWindowIcon(QIcon(":/icons/graph.svg"));
    chart->setObjectName(chartName);

    auto *left = new QVBoxLayout;
    left->addWidget(m_commands);
    left->addWidget(chart, 1);
    auto *right = new QVBoxLayout;
    right->addWidget(m_panel);
    right->addStretch();
    auto *columns = new QHBoxLayout(this);
    columns->setContentsMargins(12, 8, 12, 12);
    columns->setSpacing(14);
    columns->addLayout(left, 1);
    columns->addLayout(right);
}

QToolButton *GraphWindow::printCommand(const QString &name)
{
    return iconCommand(name, "print", Text::PrintGraph, [this] {
        showLatestData();
        if (const std::optional<GraphScope> scope = Graph2DPrintOptions())
            Print_Selected(scope == GraphScope::All);
    });
}

QToolButton *GraphWindow::saveCommand(const QString &name, const QString &picture)
{
    return iconCommand(name, "save", Text::SaveImage, [this, picture] { askAndSave(picture); });
}

QCheckBox *GraphWindow::addViewCheckBox(Text text, const QColor &line)
{
    return addViewCheckBox(GetResString(text), line);
}

QCheckBox *GraphWindow::addViewCheckBox(const QString &text, const QColor &line)
{
    QCheckBox *box = checkBox(elementName("GRGraphCheck", int(views.size())), text);
    if (line.isValid()) {
        box->setIcon(lineSample(line));
        box->setIconSize(sampleSize);
    }
    addSelectorOfNextView(box);
    return box;
}

QAbstractButton *GraphWindow::addViewOption(Text text)
{
    addSelectorOfNextView(optionButton(elementName("optGraphType", int(views.size())), GetResString(text)));
    return views.last();
}

// Adds the check box or option button of a view to the panel. The first one selects view 0, and the next one view 1.
void GraphWindow::addSelectorOfNextView(QAbstractButton *selector)
{
    connect(selector, &QAbstractButton::clicked, this,
            [this, view = int(views.size())] { runAndShowError([&] { viewClicked(view); }); });
    views.append(selector);
    m_panel->wide(selector);
}

void GraphWindow::addTitleAndLegendOptions()
{
    m_panel->gap();
    QCheckBox *title = addOptionBox(Text::ShowTitle);
    QCheckBox *legend = addOptionBox(Text::ShowLegend);
    connect(title, &QCheckBox::toggled, chart, &Chart::showTitle);
    connect(legend, &QCheckBox::toggled, chart, &Chart::showLegend);
    title->setChecked(true);
    legend->setChecked(true);
}

QCheckBox *GraphWindow::addOption(Text text)
{
    QCheckBox *box = addOptionBox(text);
    connect(box, &QCheckBox::clicked, this, [this] { runAndShowError([this] { showChosenViews(); }); });
    return box;
}

QCheckBox *GraphWindow::addOptionBox(Text text)
{
    chkGROption.append(checkBox(elementName("chkGROption", int(chkGROption.size())), GetResString(text)));
    m_panel->wide(chkGROption.last());
    return chkGROption.last();
}

bool GraphWindow::shows(int view) const
{
    return views.at(view)->isChecked();
}

void GraphWindow::showAlone(int view)
{
    for (QAbstractButton *selector : views)
        selector->setChecked(selector == views.at(view));
    showChosenViews();
}

// Asks the user for confirmation. Then prints the chart as shown, or all views that are enabled, each on a page of its
// own. The window then goes on showing the last of these views.
void GraphWindow::Print_Selected(bool allViews)
{
    const QString question = GetResString(allViews ? Text::PrintAllGraphs : Text::PrintCurrentGraph) + "?";
    if (message(question, QMessageBox::Question, QMessageBox::Ok | QMessageBox::Cancel) != QMessageBox::Ok)
        return;
    if (!allViews) {
        const auto paint = [this](QPainter &painter, const QRectF &page, int) { chart->paint(painter, page); };
        printPages(1, paint, windowTitle());
        return;
    }
    QList<int> available;
    for (int view = 0; view < views.size(); ++view) {
        if (views[view]->isEnabled())
            available.append(view);
    }
    const auto paintView = [&](QPainter &painter, const QRectF &page, int number) {
        showAlone(available[number]); // the chart can only print the view that it shows
        chart->paint(painter, page);
    };
    printPages(int(available.size()), paintView, windowTitle());
}

// Asks whether to save the chart as shown or all views, and where. Then saves the pictures.
void GraphWindow::askAndSave(const QString &proposedPicture)
{
    showLatestData();
    const std::optional<GraphScope> scope = Graph2DSaveOptions();
    if (!scope)
        return;
    const QFileInfo proposed(programPath(proposedPicture));
    QDir().mkpath(proposed.path());
    const QString filter = "Pictures (*.bmp)|*.bmp|JPEG (*.jpg)|*.jpg|All files (*.*)|*.*";
    const bool savesEachView = scope == GraphScope::All;
    const auto filesToWrite = [&](const QString &chosen) { // the dialog asks before it replaces one of them
        return savesEachView ? numberedPictureFiles(chosen) : QStringList(chosen);
    };
    const QString path = saveFileDialog({.folder = proposed.path(),
                                         .name = proposed.fileName(),
                                         .filter = filter,
                                         .typeDecidesEnding = true},
                                        filesToWrite);
    if (path.isEmpty())
        return;
    if (savesEachView)
        Save_Selected(path); // all views, not only those that are ticked
    else
        savePicture(chart->picture(), path, hasJpegEnding(path) ? "JPG" : "BMP");
}

// Returns a file name for each view. For "Loads.bmp" these are "Loads_001.bmp", "Loads_002.bmp" and so on.
QStringList GraphWindow::numberedPictureFiles(const QString &path) const
{
    const QFileInfo chosen(path);
    QStringList files;
    for (int view = 1; view <= views.size(); ++view) {
        const QString name = chosen.completeBaseName() + "_00" + QString::number(view);
        files.append(chosen.dir().filePath(name + (hasJpegEnding(path) ? ".jpg" : ".bmp")));
    }
    return files;
}

// Saves all views, each as a picture in a file of its own.
void GraphWindow::Save_Selected(const QString &path)
{
    writeAllFilesOrNone(picturesOfAllViews(path));
}

// Returns a picture of each view, with the name of its file. For this, the window shows one view after the other, and
// then again those that it showed before.
std::vector<FileContent> GraphWindow::picturesOfAllViews(const QString &path)
{
    QList<bool> shown;
    for (const QAbstractButton *selector : views)
        shown.append(selector->isChecked());
    const QScopeGuard restore([&] {
        for (int view = 0; view < views.size(); ++view)
            views[view]->setChecked(shown[view]);
        showChosenViews();
    });
    const QStringList files = numberedPictureFiles(path);
    std::vector<FileContent> pictures;
    for (int view = 0; view < views.size(); ++view) {
        showAlone(view);
        pictures.push_back({files[view], encodePicture(chart->picture(), hasJpegEnding(path) ? "JPG" : "BMP")});
    }
    return pictures;
}
