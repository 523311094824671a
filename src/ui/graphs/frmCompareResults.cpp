#include "frmCompareResults.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"
#include "ui/reports/CompareReport.h"
#include "ui/reports/ReportWindow.h"

#include <QFrame>
#include <QGridLayout>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

// Each row of the table has a caption and six values: those of the three modes for cooling, then the same for heating.
static constexpr int modes = 3, valuesPerRow = 2 * modes;
enum TableColumn { CaptionColumn, FirstCoolingColumn, FirstHeatingColumn = FirstCoolingColumn + modes };
enum TableRow { SideHeadRow, ModeHeadRow, FirstResultRow };
// The index of a caption's label, whose array also has those of the values.
static constexpr int captionIndex = valuesPerRow;

static QLabel *rowLabel(const QString &name)
{
    QLabel *made = label(name);
    made->setProperty("row", true);
    made->setIndent(0);
    return made;
}

static void addCaption(QGridLayout *table, int row, const QString &name)
{
    table->addWidget(rowLabel(name), row, CaptionColumn);
}

// Adds an empty label for a value, in the colour of its mode. `value` says which of the row's six values it is, from 0
// to 5. The heading of a column is made in the same way.
static QLabel *addValueLabel(QGridLayout *table, int row, int value, const QString &objectName)
{
    const QColor colourOfMode[modes]{colours::text, colours::monthly, colours::hourly};
    QLabel *made = rowLabel(objectName);
    bold(made);
    colour(made, colourOfMode[value % modes]);
    made->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    made->setMinimumWidth(numberWidth(made, "0000000.00"));
    table->addWidget(made, row, FirstCoolingColumn + value);
    return made;
}

static void addHeads(QGridLayout *table)
{
    const char *names[valuesPerRow]{"designDayLbl",  "monthlyLbl",  "hourlyLbl",
                                    "designDayLbl2", "monthlyLbl2", "hourlyLbl2"};
    for (const int side : {cooling, heating})
        table->addWidget(sideHeading(elementName("CATopLabel", side), side, GetResString(textList::sideHeads[side])),
                         SideHeadRow, side == cooling ? FirstCoolingColumn : FirstHeatingColumn, 1, modes,
                         Qt::AlignCenter);
    addCaption(table, ModeHeadRow, {});
    for (int value = 0; value < valuesPerRow; ++value)
        addValueLabel(table, ModeHeadRow, value, names[value])
            ->setText(GetResString(textList::timeModes[value % modes]));
}

// Makes the table that compares the three modes of a design: design day, monthly and hourly. A row shows one result
// with six values, those of the modes for cooling and then the same for heating. SetSwitchVariables() fills the empty
// labels later.
QFrame *frmCompareResults::makeTable()
{
    auto *frame = new QFrame;
    frame->setObjectName("compareFrame");
    frame->setProperty("sheet", true);
    auto *table = new QGridLayout(frame);
    table->setContentsMargins(16, 12, 16, 16);
    table->setSpacing(0);
    addHeads(table);
    const std::vector<ComparedResult> results = compareModes({}, units()); // without values, only to know the rows
    int row = FirstResultRow;
    for (const ComparedResult &result : results) {
        addCaption(table, row, elementName(result.control, captionIndex));
        for (int value = 0; value < valuesPerRow; ++value)
            addValueLabel(table, row, value, elementName(result.control, value));
        ++row;
    }
    m_outOfDate = label("outOfDateLbl", GetResString(Text::ResultsOutOfDate));
    bold(m_outOfDate);
    m_outOfDate->hide();
    table->addWidget(m_outOfDate, row, CaptionColumn, 1, 1 + valuesPerRow);
    table->setColumnStretch(CaptionColumn, 1);
    // The numbers are aligned to the right, so a wider column leaves a space between cooling and heating.
    table->setColumnMinimumWidth(FirstHeatingColumn, fontMetrics().averageCharWidth() * 18);
    table->setRowStretch(row + 1, 1);
    return frame;
}

frmCompareResults::frmCompareResults(Shell &shell) : ChildWindow(shell, "frmCompareResults")
{
    setWindowIcon(QIcon(":/icons/compare.svg"));
    QFrame *table = makeTable();
    QToolButton *cmdPrint = iconCommand("cmdPrint", "print", Text::Print, &frmCompareResults::print);
    QPushButton *cmdOK = button("cmdOK", GetResString(Text::Close));
    connect(cmdOK, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, table, {cmdPrint}, {cmdOK}, InSmallWindow::ContentShrinks);
}

void frmCompareResults::SetSwitchVariables(const std::array<SavedResults, 3> &saved, Units units)
{
    m_results = compareModes(saved, units);
    showResults();
}

void frmCompareResults::showResults()
{
    for (const ComparedResult &row : m_results) {
        const auto show = [&](int index, const QString &text) {
            setCaption(requireControl(this, elementName(row.control, index)), text);
        };
        show(captionIndex, row.caption);
        for (int value = 0; value < valuesPerRow; ++value)
            show(value, row.text[value]);
    }
    growToContent();
}

void frmCompareResults::Form_Activate()
{
    showOrHideOutOfDateNote();
}

void frmCompareResults::showOrHideOutOfDateNote()
{
    if (!m_isCurrent)
        return;
    m_outOfDate->setVisible(!m_isCurrent());
    growToContent();
}

void frmCompareResults::print()
{
    ReportWindow::updateOrOpen(this, compareReport(m_project, m_results, m_isCurrent()), ReportWindow::usualSize);
}

frmCompareResults *frmCompareResults::showComparison(Shell &shell, const QString &designCaption,
                                                     const ProjectInfo &project,
                                                     const std::array<SavedResults, 3> &saved, Units units,
                                                     std::function<bool()> current)
{
    auto *open = qobject_cast<frmCompareResults *>(shell.window("frmCompareResults"));
    frmCompareResults *window = open ? open : new frmCompareResults(shell);
    window->m_project = project;
    window->SetSwitchVariables(saved, units); // compares the results and shows them in the table
    window->m_isCurrent = std::move(current);
    window->showOrHideOutOfDateNote();
    // The caption begins with the kind of design, which is replaced: "Borehole Design Project - Harbour Office".
    QString title = designCaption;
    for (const Text design : {Text::BoreholeDesignProject, Text::EnergyPileDesignProject})
        title.replace(GetResString(design), GetResString(Text::DesignMethodResultsComparison));
    window->setWindowTitle(title);
    if (open)
        shell.activate(window);
    else
        shell.show(window);
    return window;
}
