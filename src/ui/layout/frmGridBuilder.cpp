#include "frmGridBuilder.h"

#include "BuildPane.h"

#include "core/base/Folders.h"
#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "platform/Chart.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "ui/base/DesignChoice.h"
#include "ui/base/Form.h"
#include "ui/base/GridTarget.h"
#include "ui/base/ReviewTable.h"
#include "ui/base/Table.h"

#include <QDir>
#include <QFileInfo>
#include <QHeaderView>
#include <QLineEdit>
#include <QPushButton>
#include <QStackedWidget>
#include <QToolButton>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr const Quantity &coordinateQuantity = quantity::exactLength;
static constexpr FieldRule coordinate{&coordinateQuantity, -unlimited, unlimited, 0};
static constexpr FieldRule group = countTo(32767);

frmGridBuilder::frmGridBuilder(Shell &shell)
    : ChildWindow(shell, "frmGridBuilder"), m_lists(new QStackedWidget), lstGrid(new Table("lstGrid", 0)),
      lsvGrid(new ReviewTable("lsvGrid")), ecGraph1(new Chart)
{
    setWindowTitle(GetResString(Text::GridBuilder));
    setWindowIcon(QIcon(":/icons/grid-builder.svg"));

    QLayout *fileCommands = makeFileCommands();
    auto *left = new PageColumn;
    left->layout()->setContentsMargins(0, 0, 14, 0);
    left->add(makePointList(), 1);
    frmAutoBuild = new BuildPane(fields, [this] { addChosenLayout(); });
    left->add(frmAutoBuild);
    ecGraph1->setObjectName("ecGraph1");
    auto *columns = new QHBoxLayout;
    columns->setSpacing(0);
    columns->addWidget(new PanelArea(left));
    columns->addWidget(ecGraph1, 1);
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(12, 8, 12, 12);
    rows->addLayout(fileCommands);
    rows->addLayout(columns, 1);

    connect(lstGrid, &Table::itemSelectionChanged, this, [this] { fields.show(); });
    // Each typed digit marks the points as modified. If the finished entry is refused, the mark is undone, too.
    fields.onRefusedEntryRestore(m_modified);
    RefreshPointList();
    // The columns "Point" and "Group" are only as wide as their texts, so that the coordinates get more room.
    for (const int narrow : {0, 3})
        lstGrid->horizontalHeader()->setSectionResizeMode(narrow, QHeaderView::ResizeToContents);
    constexpr int fewestRows = 4; // in a low window, the left side scrolls before the list gets lower than this
    m_lists->setMinimumHeight(lstGrid->horizontalHeader()->sizeHint().height() +
                              fewestRows * lstGrid->verticalHeader()->defaultSectionSize());
}

// Returns a row with the commands for the whole grid and the name of its file.
QLayout *frmGridBuilder::makeFileCommands()
{
    const auto fileName = [this] {
        const QString name = pathInGridFiles();
        return name.isEmpty() ? QFileInfo(m_file.path()).fileName() : name;
    };
    // Tab goes through the controls in the order in which they are made.
    auto *files = new QHBoxLayout;
    files->setSpacing(8);
    files->addWidget(iconCommand("cmdOpenFile", "open", Text::Open, &frmGridBuilder::cmdOpenFile_Click));
    files->addWidget(iconCommand("cmdSaveFile", "save", Text::Save, &frmGridBuilder::cmdSaveFile_Click));
    files->addWidget(
        fields.control(iconCommand("cmdPrint", "print", Text::PrintGraph, &frmGridBuilder::cmdPrint_Click))
            .enabledWhile([this] { return !m_points.empty(); }));
    files->addWidget(
        iconCommand("cmdExportGrid", "borehole", Text::ExportGrid, &frmGridBuilder::cmdExportGrid_Click));
    files->addWidget(fields.output(mutedLabel("txtGridFile"), fileName));
    files->addStretch();
    QPushButton *close = button("cmdGridBuilder(0)", GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &frmGridBuilder::closeByButton);
    files->addWidget(close);
    return files;
}

// The button Close also asks whether to save a grid that hasn't changed since it was saved. The window's close box only
// asks about unsaved points.
void frmGridBuilder::closeByButton()
{
    const bool isSaved = !m_file.path().isEmpty() && !hasUnsavedPoints();
    if (!isSaved || mayLeaveGridAfterSaveQuestion())
        close();
}

// Returns the section with the points. lstGrid is the list in which the user edits them. After a click on Review the
// table lsvGrid takes its place, which can only be read.
Section *frmGridBuilder::makePointList()
{
    const auto command = [this](const char *name, const char *icon, Text tip, void (frmGridBuilder::*work)()) {
        return fields.control(iconCommand(name, icon, tip, work));
    };
    const auto hasPoints = [this] { return !m_points.empty(); };
    const auto showsList = [this] { return !showsReviewTable(); };
    auto *frmGrid = new Section("frmGrid", GetResString(Text::CoordinateList));
    frmGrid->line(
        {command("cmdGridPoint(0)", "add", Text::AddNewGridPoint, &frmGridBuilder::insertEmptyPoint)
             .enabledWhile(showsList),
         command("cmdGridPoint(1)", "remove", Text::RemoveGridPoint, &frmGridBuilder::removeSelectedPoints)
             .enabledWhile(showsList)
             .enabledWhile(hasPoints),
         command("cmdGridPoint(2)", "clear", Text::Clear, &frmGridBuilder::removeAllAfterPrompt)
             .enabledWhile(showsList)
             .enabledWhile(hasPoints),
         command("cmdReview", "summary", Text::Review, &frmGridBuilder::cmdReview_Click).enabledWhile(hasPoints)});
    lstGrid->setSelectionMode(QAbstractItemView::ExtendedSelection);
    lsvGrid->setSelectionMode(QAbstractItemView::ExtendedSelection);
    lsvGrid->horizontalHeader()->setSectionResizeMode(QHeaderView::Stretch);
    m_lists->addWidget(lstGrid);
    m_lists->addWidget(lsvGrid);
    frmGrid->wide(m_lists, 1);
    addPointBoxes(frmGrid);
    return frmGrid;
}

void frmGridBuilder::addPointBoxes(Section *section)
{
    const auto box = [this](const char *name, auto value, const FieldRule &rule, const char *longest) -> QWidget * {
        return fields.bind(numberBox(name, noSide, longest), at([this] { return selectedPoint(); }, value), rule)
            .onEachChange([this] { m_modified = true; })
            .onFinished([this] { RefreshPointList(); });
    };
    QWidget *x = box("txtGridCoordinates(0)", &GridPoint::x, coordinate, longestCoordinate);
    QWidget *y = box("txtGridCoordinates(1)", &GridPoint::y, coordinate, longestCoordinate);
    QWidget *number = box("txtGroup(0)", &GridPoint::group, group, "00000");
    section->line(
        {caption({}, Text::CoordinateX), x, caption({}, Text::CoordinateY), y, caption({}, Text::Group), number});
    fields.setEnterOrder({x, y, number});
    lstGrid->focusOnDoubleClick({x, x, y, number}); // a point's number can't be edited, so its cell leads to X
}

GridPoint *frmGridBuilder::selectedPoint()
{
    // While the review table is shown, no point can be edited. So no point is returned.
    const int row = showsReviewTable() ? -1 : lstGrid->selectedRow();
    return row >= 0 && row < int(m_points.size()) ? &m_points[size_t(row)] : nullptr;
}

void frmGridBuilder::select(int point)
{
    if (point < 0) {
        lstGrid->clearSelection();
        return;
    }
    lstGrid->setCurrentCell(point, 0, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    lstGrid->scrollToItem(lstGrid->item(point, 0));
}

void frmGridBuilder::updateAfterChange(int selected)
{
    m_modified = true;
    RefreshPointList();
    select(selected);
}

// Returns a row of texts for each point: its number, X, Y and group.
QList<QStringList> frmGridBuilder::pointRows(const Quantity &coordinate) const
{
    QList<QStringList> rows;
    for (const GridPoint &point : m_points)
        rows.append({QString::number(rows.size() + 1), coordinate.text(point.x, units()),
                     coordinate.text(point.y, units()), QString::number(point.group)});
    return rows;
}

QStringList frmGridBuilder::pointHeads() const
{
    const QString unit = '\n' + coordinateQuantity.unit(units());
    return {GetResString(Text::Point) + '\n', GetResString(Text::CoordinateX) + unit,
            GetResString(Text::CoordinateY) + unit, GetResString(Text::Group) + '\n'};
}

// Shows the present points everywhere in the window: in both tables, in the plot and in the boxes.
void frmGridBuilder::RefreshPointList()
{
    lstGrid->setHeads(pointHeads());
    lstGrid->setRows(pointRows(coordinateQuantity));
    FillReviewTable();
    PlotGridPoints();
    fields.show(units());
}

void frmGridBuilder::PlotGridPoints()
{
    if (m_points.empty()) {
        ecGraph1->clear();
        return;
    }
    std::map<int, ChartSeries> groups;
    for (const GridPoint &point : m_points) {
        if (point.group < 1) // a grid file can have points without a group, which aren't drawn
            continue;
        ChartSeries &series = groups[point.group];
        series.x.push_back(coordinateQuantity.shown(point.x, units()));
        series.y.push_back(coordinateQuantity.shown(point.y, units()));
    }
    ChartData data{GetResString(Text::PlotOfGridPoints), plotAxis(Text::CoordinateX, &GridPoint::x),
                   {plotAxis(Text::CoordinateY, &GridPoint::y)}, {}};
    data.toScale = true;
    static const QRgb colours[]{0x4B0082, 0xFF0000, 0x008000, 0x9932CC, 0xFF00FF,
                                0x7FFFD4, 0xFFE4B5, 0x008B8B, 0x00FF7F, 0xFFC0CB};
    constexpr QRgb black = 0; // for all further groups
    for (auto &[number, series] : groups) {
        series.name = QString("%1").arg(number, 3, 10, QChar('0'));
        series.pen = QColor(number <= int(std::size(colours)) ? colours[number - 1] : black);
        series.shape = ChartSeries::Points;
        data.series.push_back(std::move(series));
    }
    ecGraph1->setData(std::move(data));
}

// Returns an axis for all points, with a tenth of their range as space at both ends.
ChartAxis frmGridBuilder::plotAxis(Text name, double GridPoint::*coordinate) const
{
    const auto [lowest, highest] = std::ranges::minmax(m_points, {}, coordinate);
    const double low = coordinateQuantity.shown(lowest.*coordinate, units());
    const double high = coordinateQuantity.shown(highest.*coordinate, units());
    const double range = high > low ? high - low : 2;
    const double space = range / 10;
    return {withDetail(name, coordinateQuantity.unit(units())), low - space, high + space};
}

bool frmGridBuilder::showsReviewTable() const
{
    return m_lists->currentWidget() == lsvGrid;
}

void frmGridBuilder::FillReviewTable()
{
    if (!showsReviewTable())
        return;
    const Quantity &rounded = quantity::length; // has one decimal less than the list of points
    lsvGrid->setTable({pointHeads(), pointRows(rounded)}, {.textColumns = 0});
    lsvGrid->clearSelection();
    lsvGrid->scrollToTop();
}

// Remembers the group of the selected point. The next new point gets the same group.
void frmGridBuilder::rememberGroup()
{
    if (const GridPoint *selected = selectedPoint())
        m_group = selected->group;
}

void frmGridBuilder::insertEmptyPoint()
{
    if (m_points.size() >= maxGridPoints)
        throw RuntimeError(RuntimeError::Overflow);
    rememberGroup();
    const int count = int(m_points.size());
    const int row = selectedPoint() ? lstGrid->selectedRow() + 1 : count;
    // The ID never changes, also if other points are inserted or removed. It isn't the number in the list.
    m_points.insert(m_points.begin() + row, {.group = m_group, .ID = count + 1});
    updateAfterChange(row);
    auto *x = findChild<QLineEdit *>("txtGridCoordinates(0)");
    x->setFocus();
    x->selectAll();
}

void frmGridBuilder::removeSelectedPoints()
{
    QList<int> rows;
    for (const QModelIndex &row : lstGrid->selectionModel()->selectedRows())
        rows.append(row.row());
    if (rows.isEmpty())
        return;
    rememberGroup();
    std::sort(rows.begin(), rows.end());
    for (auto row = rows.crbegin(); row != rows.crend(); ++row)
        m_points.erase(m_points.begin() + *row);
    updateAfterChange(m_points.empty() ? -1 : std::max(0, rows.first() - 1));
}

void frmGridBuilder::removeAllAfterPrompt()
{
    const auto buttons = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel;
    if (message(GetResString(Text::DeleteAll), QMessageBox::Question, buttons, GetResString(Text::SaveDialog)) !=
        QMessageBox::Yes)
        return;
    rememberGroup();
    m_points.clear();
    m_file = {}; // the next points are a new grid, which won't be saved to the former file
    updateAfterChange(-1);
    m_modified = false; // the empty grid needn't be saved
}

void frmGridBuilder::addChosenLayout()
{
    const int formerCount = int(m_points.size());
    const bool allDiffer = addLayoutIfPlacesAreFree(m_points, frmAutoBuild->options, units());
    if (!allDiffer)
        message(GetResString(Text::RepeatPointDetected));
    else if (int(m_points.size()) > formerCount)
        updateAfterChange(formerCount); // selects the first new point
}

// Changes between the list of points and the review table.
void frmGridBuilder::cmdReview_Click()
{
    m_lists->setCurrentWidget(showsReviewTable() ? static_cast<QWidget *>(lstGrid) : lsvGrid);
    FillReviewTable();
}

void frmGridBuilder::cmdPrint_Click()
{
    const auto paint = [this](QPainter &painter, const QRectF &page, int) { ecGraph1->paint(painter, page); };
    if (message(GetResString(Text::PrintGraph) + "?", QMessageBox::Question, QMessageBox::Ok | QMessageBox::Cancel)
        == QMessageBox::Ok)
        printPages(1, paint, windowTitle());
}

bool frmGridBuilder::saveGridAs()
{
    const QString folder = programPath("Grid Files");
    QDir().mkpath(folder);
    const bool hasFile = !m_file.path().isEmpty();
    const QFileInfo last(m_file.path());
    const QString path = saveFileDialog({.folder = hasFile ? last.path() : folder,
                                         .name = hasFile ? last.fileName() : GetResString(Text::Untitled) + ".txt",
                                         .filter = gridFileTypes,
                                         .chosenFilter = FileChoice::lastFilter,
                                         .opened = m_file}); // warns if another program has changed this file
    if (path.isEmpty())
        return false;
    WriteGridFile(path, m_points, units());
    m_file = KnownFile(path);
    m_modified = false;
    return true;
}

// Replaces the points by those of a file. It must lie in the folder "Grid Files", because borehole designs find their
// grid by its name in this folder.
void frmGridBuilder::cmdOpenFile_Click()
{
    const bool mayReplacePoints = mayClose(); // asks whether to save the present points
    if (!mayReplacePoints)
        return;
    const QString folder = programPath("Grid Files");
    const QString path = openFileDialog({folder, "", gridFileTypes, FileChoice::lastFilter});
    if (path.isEmpty())
        return;
    const bool isInFolder = !windowsPathInFolderOrEmpty(folder, path).isEmpty();
    if (!isInFolder) {
        message(GetResString(Text::MustSelectFromGridFiles));
        return;
    }
    const KnownFile known(path); // before the file is read, so that a later change of the file is noticed
    const GridFileResult file = ReadGridFile(path);
    for (const Notice &notice : file.notices)
        message(notice);
    if (!file.grid)
        return;
    m_points = file.grid->points;
    m_file = known;
    constexpr int firstPoint = 0;
    updateAfterChange(firstPoint); // shows the points and selects the first one
    m_modified = false;            // the points are as in the file
}

QString frmGridBuilder::pathInGridFiles() const
{
    return m_file.path().isEmpty() ? QString() : windowsPathInFolderOrEmpty(programPath("Grid Files"), m_file.path());
}

// Lets the user choose an open borehole design, and gives it the saved file of the grid.
void frmGridBuilder::exportGridToDesign()
{
    const QString name = pathInGridFiles();
    const Text refusal = m_points.empty()       ? Text::NoGridPointsToExport
        : m_file.path().isEmpty() || m_modified ? Text::SaveGridBeforeExport
        : name.isEmpty()                        ? Text::MustSelectFromGridFiles
        : m_file.state() != KnownFile::Same     ? Text::GridFileChangedSince
                                                : noText;
    if (refusal != noText) {
        message(GetResString(refusal));
        return;
    }
    if (const QString equalPoints = listPointsEqualInFile(m_points, units()); !equalPoints.isEmpty()) {
        message(GetResString(Text::PointsSharePlace).arg(equalPoints));
        return;
    }
    if (auto *design = dynamic_cast<GridTarget *>(chooseBoreholeDesign(m_shell)))
        design->importGridBuilder(name);
}

bool frmGridBuilder::hasUnsavedPoints() const
{
    return m_modified && !(m_points.empty() && m_file.path().isEmpty());
}

bool frmGridBuilder::mayClose()
{
    return !hasUnsavedPoints() || mayLeaveGridAfterSaveQuestion();
}

bool frmGridBuilder::mayLeaveGridAfterSaveQuestion()
{
    const auto buttons = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel;
    const auto answer = message(GetResString(Text::SaveGridQuestion) + "?", QMessageBox::Question, buttons);
    if (answer != QMessageBox::Yes)
        return answer == QMessageBox::No;
    bool saved = false;
    runAndShowError([&] { saved = saveGridAs(); });
    return saved;
}
