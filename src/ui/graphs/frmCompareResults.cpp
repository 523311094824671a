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

static constexpr int captionIndex = 6;

static QLabel *addCell(QGridLayout *table, const QString &name, int row, int column, const QColor &text = {})
{
    QLabel *made = label(name);
    made->setProperty("row", true);
    made->setIndent(0);
    if (column > 0) {
        bold(made);
        colour(made, text);
        made->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        made->setMinimumWidth(numberWidth(made, "0000000.00"));
    }
    table->addWidget(made, row, column);
    return made;
}

frmCompareResults::frmCompareResults(Shell &shell) : ChildWindow(shell, "frmCompareResults")
{
    setWindowIcon(QIcon(":/icons/compare.svg"));
    auto *compareFrame = new QFrame;
    compareFrame->setObjectName("compareFrame");
    compareFrame->setProperty("sheet", true);
    auto *table = new QGridLayout(compareFrame);
    table->setContentsMargins(16, 12, 16, 16);
    table->setSpacing(0);
    for (const int side : {cooling, heating})
        table->addWidget(sideHeading(elementName("CATopLabel", side), side, GetResString(textList::sideHeads[side])), 0,
                         1 + 3 * side, 1, 3, Qt::AlignCenter);
    const QColor colourOf[]{colours::text, colours::monthly, colours::hourly};
    const char *heads[]{"designDayLbl", "monthlyLbl", "hourlyLbl", "designDayLbl2", "monthlyLbl2", "hourlyLbl2"};
    addCell(table, {}, 1, 0);
    for (int column = 0; column < 6; ++column)
        addCell(table, heads[column], 1, column + 1, colourOf[column % 3])
               ->setText(GetResString(textList::timeModes[column % 3]));
    int place = 2;
    for (const ComparedResult &row : compareModes({}, units())) {
        addCell(table, elementName(row.control, captionIndex), place, 0);
        for (int column = 0; column < 6; ++column)
            addCell(table, elementName(row.control, column), place, column + 1, colourOf[column % 3]);
        ++place;
    }
    m_outOfDate = label("outOfDateLbl", GetResString(Text::ResultsOutOfDate));
    bold(m_outOfDate);
    m_outOfDate->hide();
    table->addWidget(m_outOfDate, place++, 0, 1, 7);
    table->setColumnStretch(0, 1);
    table->setColumnMinimumWidth(4, fontMetrics().averageCharWidth() * 18); // space between cooling and heating
    table->setRowStretch(place, 1);

    QToolButton *cmdPrint = iconCommand("cmdPrint", "print", Text::Print, &frmCompareResults::print);
    QPushButton *cmdOK = button("cmdOK", GetResString(Text::Close));
    connect(cmdOK, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, compareFrame, {cmdPrint}, {cmdOK}, InSmallWindow::ContentShrinks);
}

void frmCompareResults::SetSwitchVariables(const std::array<SavedResults, 3> &saved, Units units)
{
    m_results = compareModes(saved, units);
    for (const ComparedResult &row : m_results) {
        const auto show = [&](int index, const QString &text) {
            setCaption(requireControl(this, elementName(row.control, index)), text);
        };
        show(captionIndex, row.caption);
        for (int column = 0; column < 6; ++column)
            show(column, row.text[column]);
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
    ReportWindow::replace(this, compareReport(m_project, m_results, m_isCurrent()), ReportWindow::usualSize);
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
