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
    const auto icon = [this](const char *name, const char *picture, Text tip, void (frmImport1::*work)()) {
        return fields.onClick(iconButton(name, picture, GetResString(tip)), [this, work] { (this->*work)(); });
    };
    Rows rows(fields, new Section("fraImport", GetResString(Text::ImportData)));
    rows.section()->line({icon("cmdImport(2)", "open", Text::Open, &frmImport1::ReadImportFile),
                          icon("cmdImport(3)", "import", Text::ImportData, &frmImport1::pasteTable)});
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
    fields.onRefusedEntryRestore(m_loads);
    showSide(cooling);
}

QWidget *frmImport1::monthTable()
{
    enum { MonthColumn, TotalColumn, PeakColumn, FactorColumn };
    enum { TitleRow, UnitRow, FirstMonthRow, YearRow = FirstMonthRow + 12, HoursRow };
    auto *table = new QWidget;
    auto *grid = new QGridLayout(table);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(4);
    grid->setColumnStretch(FactorColumn + 1, 1);
    const auto figures = [this] { return summariseYear(m_loads, m_side); };
    QList<QList<QWidget *>> columns;
    const auto addColumn = [&](int column, Text title, const char *array, auto &loads, const Quantity &quantity) {
        grid->addWidget(label({}, GetResString(title)), TitleRow, column, Qt::AlignRight);
        grid->addWidget(fields.output(mutedLabel({}), bracketedUnitOf(quantity)), UnitRow, column, Qt::AlignRight);
        QList<QWidget *> boxes;
        for (int month = 0; month < 12; ++month) {
            QLineEdit *box =
                numberBox(elementName(array, month), cooling, column == TotalColumn ? "00000000.0" : "00000.00");
            boxes.append(fields.bind(box, [this, &loads, month] { return &loads[month][m_side]; }, fromZero(quantity))
                             .onEachChange([this] { updateHours(); }));
            grid->addWidget(box, FirstMonthRow + month, column);
        }
        columns.append(boxes);
    };
    const auto addResult = [&](const char *name, int row, int column, const Readout &shown) {
        QLabel *result = label(name);
        result->setContentsMargins(0, 0, 8, 0); // aligns the result with the numbers in the boxes above
        grid->addWidget(fields.output(result, shown), row, column, Qt::AlignRight);
    };

    addColumn(TotalColumn, Text::Total, "lblTotal", m_loads.totalLoads, quantity::totalLoad);
    addColumn(PeakColumn, Text::Peak, "lblPeak", m_loads.peakLoads, peak);
    fields.allowPastingTables(columns, readPastedColumns);
    connect(&fields, &FieldSet::pasted, this, [this] { m_loads.givenSides[m_side] = true; });
    grid->addWidget(label({}, GetResString(Text::Monthly)), TitleRow, FactorColumn, Qt::AlignRight);
    grid->addWidget(label({}, GetResString(Text::LoadFactor)), UnitRow, FactorColumn, Qt::AlignRight);
    for (int month = 0; month < 12; ++month) {
        grid->addWidget(label({}, GetResString(textList::months[month])), FirstMonthRow + month, MonthColumn);
        QLabel *factor = label(elementName("lblPLF", month));
        grid->addWidget(fields.output(factor, [this, month] { return loadFactorText(month); }), FirstMonthRow + month,
                        FactorColumn, Qt::AlignRight);
        fields.onShow([=, box = grid->itemAtPosition(FirstMonthRow + month, PeakColumn)->widget()] {
            // The numbers that determine the design day are bold.
            const YearSummary year = figures();
            bold(box, month == year.peakMonth && year.peakMax > 0);
            bold(factor, month == year.designMonth() && year.loadFactor() > 0);
        });
    }
    grid->addWidget(caption({}, Text::TotalMax), YearRow, MonthColumn);
    addResult("lblTotal(12)", YearRow, TotalColumn, {[figures] { return figures().total(); }, quantity::totalLoad});
    addResult("lblPeak(12)", YearRow, PeakColumn, {[figures] { return figures().peakMax; }, peak});
    grid->addWidget(caption({}, Text::FullLoadHours), HoursRow, MonthColumn);
    addResult("lblHours", HoursRow, TotalColumn, {[this] { return m_loads.eqvHours[m_side]; }, quantity::count});
    grid->addWidget(mutedLabel({}, GetResString(Text::UnitHours)), HoursRow, PeakColumn);
    return table;
}

QString frmImport1::loadFactorText(int month) const
{
    const double load = m_loads.totalLoads[month][m_side], highest = m_loads.peakLoads[month][m_side] / 1000;
    return highest == 0 ? "0" : formatNumber(loadFactor(load, highest, month), "###0.00");
}

void frmImport1::showSide(int side)
{
    m_side = side;
    for (const int i : {0, 1})
        mark(requireControl(this, elementName("cmdCoolHeat", i)), "chosen", i == side);
    for (int month = 0; month < 12; ++month)
        for (const char *array : {"lblTotal", "lblPeak"})
            mark(requireControl(this, elementName(array, month)), "side", side);
    fields.show(units());
}

void frmImport1::showLoads(const ImportedLoads &loads)
{
    m_loads = loads;
    showSide(0);
}

void frmImport1::show(Shell &shell, const ImportedLoads &loads)
{
    shell.command("mnuMonthlyLoadsImport")->trigger();
    if (auto *importer = dynamic_cast<frmImport1 *>(shell.window("frmImport1")))
        importer->showLoads(loads);
}

void frmImport1::updateHours()
{
    m_loads.eqvHours[m_side] = summariseYear(m_loads, m_side).eqvHours();
}

void frmImport1::ReadImportFile()
{
    const QString path = openFileDialog({programPath("Loads Files"), "",
                                         "Trane Files (*.gt*)|*.gt*|Trane 700 Files (*.gt1)|*.gt1|"
                                         "Trane System Analyzer Files (*.gth)|*.gth|All Files (*.*)|*.*"});
    if (path.isEmpty())
        return;
    const LoadsFileType type = loadsFileType(path);
    if (type == LoadsFileType::SystemAnalyzer || type == LoadsFileType::Trace700)
        showLoads(readLoadsFile(path));
    else
        message(GetResString(Text::UnrecognizedLoadsFileType) + ' ' + GetResString(Text::TablesImportedInLoads));
}

void frmImport1::pasteTable()
{
    ImportedLoads loads = m_loads;
    if (!pasteMonths(loads, loads.givenSides, units()))
        return;
    for (const int side : {cooling, heating})
        loads.eqvHours[side] = summariseYear(loads, side).eqvHours();
    loads.path.clear();
    loads.type = LoadsFileType::Unknown;
    showLoads(loads);
}

void frmImport1::openInHoursCalculator()
{
    m_shell.command("mnuEqvHours")->trigger();
    if (auto *calculator = dynamic_cast<frmEqvHoursCalc *>(m_shell.window("frmEqvHoursCalc")))
        calculator->showHoursOf(summariseYear(m_loads, m_side), m_side);
}

QStringList frmImport1::copyLoadsTo(Zone &zone, int)
{
    return setImportedLoadsAndDesignDay(zone, m_loads);
}
