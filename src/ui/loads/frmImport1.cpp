/*
 * Lets the user bring in, edit and summarise twelve monthly totals and peaks for cooling and for
 * heating. The loads of both sides are in m_loads, and m_side selects the side that boxes, load
 * factors and yearly results show. These read both members through callbacks at each display, so
 * code that replaces the loads goes through showSide(), which refreshes the fields. Typing changes
 * m_loads directly and then recalculates the full-load hours. From here the loads go on to the
 * hours calculator or into a zone.
 */
#include "frmImport1.h"

#include "LoadsRules.h"
#include "PastedMonths.h"
#include "frmEqvHoursCalc.h"

#include "core/base/Folders.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/loads/MonthlyLoads.h"
#include "core/loads/PastedLoads.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"

#include <QAction>
#include <QFileInfo>
#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

// Peak loads are stored in Btu/h, but shown in kBtu/h in English units.
static constexpr Quantity peak{.factor = 0.0002931, .english = "###0.0", .metric = "###0.0",
                               .englishUnit = Text::UnitKBtuPerHour, .metricUnit = Text::LoadUnitKilowatts,
                               .englishFactor = 0.001};

// Any type other than these two gives an empty text, as after a paste from the clipboard, which
// sets the type to Unknown.
static QString programNameOf(LoadsFileType type)
{
    const QString maker = GetResString(Text::Trane) + ' ';
    return type == LoadsFileType::SystemAnalyzer ? maker + GetResString(Text::SystemAnalyzer)
           : type == LoadsFileType::Trace700     ? maker + GetResString(Text::Trace700)
                                                 : QString();
}

frmImport1::frmImport1(Shell &shell) : ChildWindow(shell, "frmImport1")
{
    setWindowTitle(GetResString(Text::ImportLoads));
    setWindowIcon(QIcon(":/icons/import.svg"));
    Rows rows(fields, new Section("fraImport", GetResString(Text::ImportData)));
    rows.section()->line({fields.onClick(iconButton("cmdImport(2)", "open", GetResString(Text::Open)),
                                         [this] { ReadImportFile(); }),
                          fields.onClick(iconButton("cmdImport(3)", "import", GetResString(Text::ImportData)),
                                         [this] { importFromClipboard(); })});
    rows.note("lblTitle(2)", Text::Filename, [this] { return QFileInfo(m_loads.path).fileName(); });
    rows.note("lblTitle(3)", Text::GeneratedBy, [this] { return programNameOf(m_loads.type); });
    for (const Side side : {cooling, heating})
        rows.button(elementName("cmdCoolHeat", side), textList::sides[side], [this, side] { showSide(side); });
    rows.section()->wide(monthTable());

    QPushButton *close = button("cmdImport(1)", GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, rows.section(),
               {fields.onClick(button("cmdImport(4)", GetResString(Text::Modify)), [this] { openInHoursCalculator(); }),
                fields.onClick(button("cmdImport(0)", GetResString(Text::Clear)), [this] { showLoads({}); })},
               {close});
    // Typing in a box changes a load and, through updateHours(), also the full-load hours. So all
    // of m_loads is restored after a refused entry; otherwise hours that came from a file would be
    // lost.
    fields.onRefusedEntryRestore(m_loads);
    // This must stay after the table and the buttons have been made, because showSide() looks them
    // up by name.
    showSide(cooling);
}

// The places in the table of months.
enum TableColumn { MonthColumn, TotalColumn, PeakColumn, FactorColumn };
// The months take the rows 2 to 13, so YearRow is 2 + 12 = 14 and HoursRow is 15.
enum TableRow { TitleRow, UnitRow, FirstMonthRow, YearRow = FirstMonthRow + 12, HoursRow };

QWidget *frmImport1::monthTable()
{
    auto *table = new QWidget;
    auto *grid = new QGridLayout(table);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(4);
    // The empty column to the right of the load factors takes the spare width, so the other
    // columns stay close together.
    grid->setColumnStretch(FactorColumn + 1, 1);
    for (int month = 0; month < 12; ++month)
        grid->addWidget(label({}, GetResString(textList::months[month])), FirstMonthRow + month, MonthColumn);
    const QList<QWidget *> totals =
        addMonths(grid, TotalColumn, Text::Total, "lblTotal", m_loads.totalLoads, quantity::totalLoad);
    const QList<QWidget *> peaks = addMonths(grid, PeakColumn, Text::Peak, "lblPeak", m_loads.peakLoads, peak);
    fields.allowPastingTables({totals, peaks}, readPastedMonthsOrThrow);
    // A pasted table has all loads of the side that is shown. Its empty months mean that there is no load, whereas
    // months that the user hasn't typed are unknown.
    connect(&fields, &FieldSet::pasted, this, [this] { m_loads.givenSides[m_side] = true; });
    addLoadFactors(grid, peaks);
    addYearResults(grid);
    return table;
}

// Adds a column with twelve boxes, for the monthly totals or peaks of the shown side. Returns the boxes.
QList<QWidget *> frmImport1::addMonths(QGridLayout *grid, int column, Text title, const char *boxes,
                                       std::array<Sides<double>, 12> &loads, const Quantity &quantity)
{
    grid->addWidget(label({}, GetResString(title)), TitleRow, column, Qt::AlignRight);
    grid->addWidget(fields.output(mutedLabel({}), bracketedUnitOf(quantity)), UnitRow, column, Qt::AlignRight);
    QList<QWidget *> added;
    for (int month = 0; month < 12; ++month) {
        const char *longest = column == TotalColumn ? "00000000.0" : "00000.00";
        QLineEdit *box = numberBox(elementName(boxes, month), cooling, longest); // showSide() changes the colour
        // The box gets a function that returns the address, not a fixed address, because the same
        // box serves both sides: after m_side changes, it reads and writes the other element of
        // loads[month]. The array is captured by reference and must therefore live as long as the
        // window, as the arrays in m_loads do.
        fields.bind(box, [this, &loads, month] { return &loads[month][m_side]; }, fromZero(quantity))
            .onEachChange([this] { updateHours(); });
        grid->addWidget(box, FirstMonthRow + month, column);
        added.append(box);
    }
    return added;
}

// Adds the column with the load factors. The two numbers that determine the design day become bold: the largest peak,
// and the load factor of the month with the largest load.
void frmImport1::addLoadFactors(QGridLayout *grid, const QList<QWidget *> &peakBoxes)
{
    grid->addWidget(label({}, GetResString(Text::Monthly)), TitleRow, FactorColumn, Qt::AlignRight);
    grid->addWidget(label({}, GetResString(Text::LoadFactor)), UnitRow, FactorColumn, Qt::AlignRight);
    for (int month = 0; month < 12; ++month) {
        QLabel *factor = label(elementName("lblPLF", month));
        grid->addWidget(fields.output(factor, [this, month] { return loadFactorText(month); }), FirstMonthRow + month,
                        FactorColumn, Qt::AlignRight);
        // The pointer to the box is copied into the function, because the list peakBoxes no longer
        // exists when the function runs later.
        fields.onShow([this, month, factor, peakBox = peakBoxes[month]] {
            const YearSummary year = shownYear();
            // The tests for values above 0 keep a month from becoming bold while the year has no
            // peak or no load factor.
            bold(peakBox, month == year.peakMonth && year.peakMax > 0);
            bold(factor, month == year.monthOfLargestDailyLoad() && year.loadFactor() > 0);
        });
    }
}

// Adds the year's total, largest peak and full-load hours below the months.
void frmImport1::addYearResults(QGridLayout *grid)
{
    // This helper can capture by reference because it is called only within this method. The
    // functions passed to it run later, so they capture just the window.
    const auto addResult = [&](const char *name, int row, int column, const Readout &shown) {
        QLabel *result = label(name);
        result->setContentsMargins(0, 0, 8, 0); // aligns the result with the numbers in the boxes above
        grid->addWidget(fields.output(result, shown), row, column, Qt::AlignRight);
    };
    grid->addWidget(caption({}, Text::TotalMax), YearRow, MonthColumn);
    addResult("lblTotal(12)", YearRow, TotalColumn, {[this] { return shownYear().total(); }, quantity::totalLoad});
    addResult("lblPeak(12)", YearRow, PeakColumn, {[this] { return shownYear().peakMax; }, peak});
    grid->addWidget(caption({}, Text::FullLoadHours), HoursRow, MonthColumn);
    // The stored hours are shown here, not newly calculated ones, so that hours from a file stay
    // visible until a load is changed.
    addResult("lblHours", HoursRow, TotalColumn, {[this] { return m_loads.eqvHours[m_side]; }, quantity::count});
    grid->addWidget(mutedLabel({}, GetResString(Text::UnitHours)), HoursRow, PeakColumn);
}

QString frmImport1::loadFactorText(int month) const
{
    // Dividing by 1000 converts the stored peak from Btu/h to kBtu/h: 48000 becomes 48.
    const double load = m_loads.totalLoads[month][m_side], highest = m_loads.peakLoads[month][m_side] / 1000;
    // A month without a peak gives "0" and never reaches loadFactor(), even if it has a total.
    return highest == 0 ? "0" : formatNumber(loadFactor(load, highest, month), "###0.00");
}

// The side must be set before the fields are shown, since their callbacks use it to find their
// values.
void frmImport1::showSide(int side)
{
    m_side = side;
    for (const int button : {cooling, heating})
        mark(requireControl(this, elementName("cmdCoolHeat", button)), "chosen", button == side);
    // The 24 boxes are shared by both sides, so their mark has to change with the side.
    for (int month = 0; month < 12; ++month)
        for (const char *array : {"lblTotal", "lblPeak"})
            mark(requireControl(this, elementName(array, month)), "side", side);
    fields.show(units());
}

// Replaces the loads of both sides and starts with cooling, whichever side was shown before. The
// Clear button passes empty loads to empty the window.
void frmImport1::showLoads(const ImportedLoads &loads)
{
    m_loads = loads;
    showSide(cooling);
}

// The menu command has to run first, because it opens the window that is then looked up by name.
// If the lookup gives no importer, the loads are not shown.
void frmImport1::show(Shell &shell, const ImportedLoads &loads)
{
    shell.command("mnuMonthlyLoadsImport")->trigger();
    if (auto *importer = dynamic_cast<frmImport1 *>(shell.window("frmImport1")))
        importer->showLoads(loads);
}

// Runs at each change in a box. Only the shown side is recalculated; the other side keeps its
// hours, which may come from a file.
void frmImport1::updateHours()
{
    m_loads.eqvHours[m_side] = shownYear().eqvHours();
}

// Lets the user choose a file, and shows its loads.
void frmImport1::ReadImportFile()
{
    const QString path = openFileDialog({programPath("Loads Files"), "",
                                         "Trane Files (*.gt*)|*.gt*|Trane 700 Files (*.gt1)|*.gt1|"
                                         "Trane System Analyzer Files (*.gth)|*.gth|All Files (*.*)|*.*"});
    if (path.isEmpty())
        return;
    // The type is checked before reading, because the filter for all files lets the user choose
    // anything. After a cancelled dialog or an unrecognized type, the present loads stay.
    const LoadsFileType type = loadsFileType(path);
    if (type == LoadsFileType::SystemAnalyzer || type == LoadsFileType::Trace700)
        showLoads(readLoadsFile(path));
    else
        message(GetResString(Text::UnrecognizedLoadsFileType) + ' ' + GetResString(Text::TablesImportedInLoads));
}

void frmImport1::importFromClipboard()
{
    // The table is read into a copy, so m_loads is unchanged if reading throws an error or finds
    // nothing to import.
    ImportedLoads loads = m_loads;
    const std::optional<int> firstSide = pasteMonthsOrThrow(loads, loads.givenSides, units(), m_side);
    if (!firstSide)
        return;
    // The paste can write to both sides, so the hours of both are calculated here, whereas
    // updateHours() covers one side.
    for (const int side : {cooling, heating})
        loads.eqvHours[side] = summariseYear(loads, side).eqvHours();
    // The table replaces the loads of a file. If the user only pastes months into some boxes, the file stays named.
    loads.path.clear();
    loads.type = LoadsFileType::Unknown;
    m_loads = loads;
    // The side returned by the paste is shown, which may differ from the side shown before.
    showSide(*firstSide);
}

// The calculator works out the hours anew from the loads it receives, so hours that came from a
// file are not carried over.
void frmImport1::openInHoursCalculator()
{
    m_shell.command("mnuEqvHours")->trigger();
    if (auto *calculator = dynamic_cast<frmEqvHoursCalc *>(m_shell.window("frmEqvHoursCalc")))
        calculator->showHoursOf(shownYear(), m_side);
}

// The side is ignored because m_loads has both sides. This matches sideOfLoads(), which proposes
// none.
QStringList frmImport1::copyLoadsTo(Zone &zone, int)
{
    return setZoneLoads(zone, m_loads);
}
