#include "frmImport1.h"

#include "LoadsRules.h"
#include "PastedMonths.h"
#include "frmEqvHoursCalc.h"

#include "core/base/Folders.h"
#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/loads/MonthlyLoads.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"

#include <QAction>
#include <QFileInfo>
#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

static constexpr Quantity total{0, 0.2931, "###0.0", "###0.0", Text::UnitKBtu, Text::UnitKilowattHours};
static constexpr Quantity peak{0,    0.0002931, "###0.0", "###0.0", Text::UnitKBtuPerHour, Text::LoadUnitKilowatts,
                               0.001}; // stored in Btu/h
static constexpr FieldRule totalRule = rules::atLeast0(total), peakRule = rules::atLeast0(peak);

frmImport1::frmImport1(Shell &shell) : ChildWindow(shell, "frmImport1")
{
    setWindowTitle(GetResString(Text::ImportLoads));
    setWindowIcon(QIcon(":/icons/import.svg"));
    const auto run = [this](QAbstractButton *made, auto work) {
        connect(made, &QAbstractButton::clicked, this, [this, work] {
            fields.settle();
            attempt([this, work] { work(this); });
        });
        return made;
    };
    auto *frame = new Section("fraImport", GetResString(Text::ImportData));
    frame->line(
        {run(iconButton("cmdImport(2)", "open", GetResString(Text::Open)), std::mem_fn(&frmImport1::ReadImportFile)),
         run(iconButton("cmdImport(3)", "import", GetResString(Text::ImportData)),
             std::mem_fn(&frmImport1::pasteTable))});
    frame->row(label("lblTitle(0)", GetResString(Text::Filename) + ':'), label("lblTitle(2)"));
    frame->row(label("lblTitle(1)", GetResString(Text::GeneratedBy) + ':'), label("lblTitle(3)"));
    QList<QWidget *> sides;
    for (const int side : {cooling, heating})
        sides.append(run(button(element("cmdCoolHeat", side), GetResString(textList::sides[side])),
                         [side](frmImport1 *self) { self->showSide(side); }));
    frame->line(sides);

    auto *table = new QWidget;
    auto *grid = new QGridLayout(table);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(4);
    frame->wide(table);
    const Text heads[]{Text::Total, Text::Peak, Text::Monthly};
    for (int column = 0; column < 3; ++column)
        grid->addWidget(label(element("lblTitle", column < 2 ? 4 + 2 * column : 9), GetResString(heads[column])), 0,
                        column + 1, Qt::AlignRight);
    grid->addWidget(unitLabel("lblTitle(5)"), 1, 1, Qt::AlignRight);
    grid->addWidget(unitLabel("lblTitle(7)"), 1, 2, Qt::AlignRight);
    grid->addWidget(label("lblTitle(10)", GetResString(Text::LoadFactor)), 1, 3, Qt::AlignRight);
    for (int month = 0; month < 12; ++month) {
        grid->addWidget(label(element("lblEqvHours", month + 1), GetResString(textList::months[month])), month + 2, 0);
        grid->addWidget(label(element("lblPLF", month)), month + 2, 3, Qt::AlignRight);
    }
    const auto addBoxes = [grid](const char *array, int column, const char *longest) {
        QStringList boxes;
        for (int month = 0; month < 12; ++month) {
            boxes.append(element(array, month));
            grid->addWidget(numberBox(boxes.last(), 0, longest), month + 2, column);
        }
        return boxes;
    };
    const QStringList totals = addBoxes("lblTotal", 1, "00000000.0"), peaks = addBoxes("lblPeak", 2, "00000.00");
    const auto addResult = [grid](const char *name, int row, int column) {
        QLabel *result = label(name);
        result->setContentsMargins(0, 0, 8, 0); // in line with the numbers in the boxes
        grid->addWidget(result, row, column, Qt::AlignRight);
    };
    grid->addWidget(label("lblEqvHours(13)", GetResString(Text::TotalMax) + ':'), 14, 0);
    addResult("lblTotal(12)", 14, 1);
    addResult("lblPeak(12)", 14, 2);
    grid->addWidget(label("lblEqvHours(14)", GetResString(Text::FullLoadHours) + ':'), 15, 0);
    addResult("lblHours", 15, 1);
    grid->addWidget(unitLabel("lblTitle(8)", GetResString(Text::UnitHours)), 15, 2);
    grid->setColumnStretch(4, 1);

    QPushButton *close = button("cmdImport(1)", GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, frame,
               {run(button("cmdImport(4)", GetResString(Text::Modify)), std::mem_fn(&frmImport1::modify)),
                run(button("cmdImport(0)", GetResString(Text::Clear)), [](frmImport1 *self) { self->showLoads({}); })},
               {close});

    const FieldEvents typed{.changed = [this] { edited(); }};
    const auto figures = [this] { return loadFigures(m_loads, m_side); };
    for (int month = 0; month < 12; ++month) {
        fields.bind({totals[month]}, [this, month] { return &m_loads.totalLoads[month][m_side]; }, totalRule, typed);
        fields.bind({peaks[month]}, [this, month] { return &m_loads.peakLoads[month][m_side]; }, peakRule, typed);
        fields.output({element("lblPLF", month)}, [this, month, figures] {
            for (const char *array : {"lblPeak", "lblPLF"})
                bold(findControl(this, element(array, month)), month == figures().month);
            const double load = m_loads.totalLoads[month][m_side], peak = m_loads.peakLoads[month][m_side] / 1000;
            return peak == 0 ? "0" : formatNumber(loadFactor(load, peak, month), "###0.00");
        });
    }
    fields.column(totals);
    fields.column(peaks);
    fields.output({"lblTotal(12)"}, [this, figures] { return total.text(figures().yearTotal, units()); });
    fields.output({"lblPeak(12)"}, [this, figures] { return peak.text(figures().peakMax, units()); });
    fields.output({"lblHours"}, [this] { return formatNumber(m_loads.eqvHours[m_side], "###0"); });
    fields.output({"lblTitle(5)"}, [this] { return '(' + total.unit(units()) + ')'; });
    fields.output({"lblTitle(7)"}, [this] { return '(' + peak.unit(units()) + ')'; });
    fields.output({"lblTitle(2)"}, [this] { return QFileInfo(m_loads.path).fileName(); });
    fields.output({"lblTitle(3)"}, [this] {
        const QString maker = GetResString(Text::Trane) + ' ';
        return m_loads.type == LoadsFileType::SystemAnalyzer ? maker + GetResString(Text::SystemAnalyzer)
               : m_loads.type == LoadsFileType::Trace700     ? maker + GetResString(Text::Trace700)
                                                             : QString();
    });
    showSide(0);
}

void frmImport1::showSide(int side)
{
    m_side = side;
    for (const int i : {0, 1})
        bold(findControl(this, element("cmdCoolHeat", i)), i == side);
    for (int month = 0; month < 12; ++month)
        for (const char *array : {"lblTotal", "lblPeak"})
            mark(findControl(this, element(array, month)), "side", side);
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

void frmImport1::edited()
{
    m_loads.eqvHours[m_side] = loadFigures(m_loads, m_side).eqvHours;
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
        message(GetResString(Text::UnrecognizedLoadsFileType));
}

void frmImport1::pasteTable()
{
    ImportedLoads pasted;
    if (!pasteMonths(pasted, units()))
        return;
    for (const int side : {cooling, heating})
        pasted.eqvHours[side] = loadFigures(pasted, side).eqvHours;
    showLoads(pasted);
}

void frmImport1::modify()
{
    YearOfLoads year{loadFigures(m_loads, m_side).peakMax / 1000};
    for (size_t month = 0; month < 12; ++month)
        year.monthlyLoads[month] = m_loads.totalLoads[month][m_side];
    m_shell.command("mnuEqvHours")->trigger();
    if (auto *calculator = dynamic_cast<frmEqvHoursCalc *>(m_shell.window("frmEqvHoursCalc")))
        calculator->calculate(year);
}

void frmImport1::transferTo(Zone &zone, int) const
{
    setMonthlyLoads(zone, m_loads, m_loads.eqvHours);
}
