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

// The values in a row of the table: those of the three modes for cooling, then the same for heating
static constexpr int modes = 3, values = 2 * modes;
static constexpr int captionIndex = values; // the index of a caption's label, whose array also has those of the values

static QLabel *rowLabel(const QString &name)
{
    QLabel *made = label(name);
    made->setProperty("row", true);
    made->setIndent(0);
    return made;
}

static void addCaption(QGridLayout *table, int row, const QString &name)
{
    table->addWidget(rowLabel(name), row, 0);
}

// Adds the label for a value, in the colour of its mode. The heading of a column is made in the same way.
static QLabel *addValue(QGridLayout *table, int row, int value, const QString &name)
{
    const QColor colourOfMode[modes]{colours::text, colours::monthly, colours::hourly};
    QLabel *made = rowLabel(name);
    bold(made);
    colour(made, colourOfMode[value % modes]);
    made->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    made->setMinimumWidth(numberWidth(made, "0000000.00"));
    table->addWidget(made, row, 1 + value);
    return made;
}

static void addHeads(QGridLayout *table)
{
    const char *names[values]{"designDayLbl", "monthlyLbl", "hourlyLbl", "designDayLbl2", "monthlyLbl2", "hourlyLbl2"};
    for (const int side : {cooling, heating})
        table->addWidget(sideHeading(elementName("CATopLabel", side), side, GetResString(textList::sideHeads[side])), 0,
                         1 + modes * side, 1, modes, Qt::AlignCenter);
    addCaption(table, 1, {});
    for (int value = 0; value < values; ++value)
        addValue(table, 1, value, names[value])->setText(GetResString(textList::timeModes[value % modes]));
}

// Returns the table with empty labels, which SetSwitchVariables() fills, and with the note below it.
QFrame *frmCompareResults::makeTable()
{
    auto *frame = new QFrame;
    frame->setObjectName("compareFrame");
    frame->setProperty("sheet", true);
    auto *table = new QGridLayout(frame);
    table->setContentsMargins(16, 12, 16, 16);
    table->setSpacing(0);
    addHeads(table);
    const std::vector<ComparedResult> rows = compareModes({}, units()); // without results, only to know the rows
    int place = 2;
    for (const ComparedResult &row : rows) {
        addCaption(table, place, elementName(row.control, captionIndex));
        for (int value = 0; value < values; ++value)
            addValue(table, place, value, elementName(row.control, value));
        ++place;
    }
    m_outOfDate = label("outOfDateLbl", GetResString(Text::ResultsOutOfDate));
    bold(m_outOfDate);
    m_outOfDate->hide();
    table->addWidget(m_outOfDate, place, 0, 1, 1 + values);
    table->setColumnStretch(0, 1);
    table->setColumnMinimumWidth(1 + modes, fontMetrics().averageCharWidth() * 18); // space between cooling and heating
    table->setRowStretch(place + 1, 1);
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
    for (const ComparedResult &row : m_results) {
        const auto show = [&](int index, const QString &text) {
            setCaption(requireControl(this, elementName(row.control, index)), text);
        };
        show(captionIndex, row.caption);
        for (int value = 0; value < values; ++value)
            show(value, row.text[value]);
    }
    growToContent();
}

void frmCompareResults::Form_Activate()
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

frmCompareResults *frmCompareResults::compare(Shell &shell, const QString &designCaption,
                                              const ProjectInfo &project, const std::array<SavedResults, 3> &saved,
                                              Units units, std::function<bool()> current)
{
    auto *open = qobject_cast<frmCompareResults *>(shell.window("frmCompareResults"));
    frmCompareResults *window = open ? open : new frmCompareResults(shell);
    window->m_project = project;
    window->SetSwitchVariables(saved, units);
    window->m_isCurrent = std::move(current);
    window->Form_Activate();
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
