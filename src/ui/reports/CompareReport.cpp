/*
 * Lays out results in one table with a column for every time mode, first those of cooling and then
 * those of heating. Two rows of heads are built in step for this, and each result then becomes a
 * row below them. The project panel comes first, then a note if the results are out of date, then
 * the table.
 */
#include "CompareReport.h"

#include "ReportFrame.h"

#include "core/base/TextLists.h"

using namespace report;
using modResource::GetResString;

Report compareReport(const ProjectInfo &project, const std::vector<ComparedResult> &results, bool resultsCurrent)
{
    // There is some space above each of these results. The names are those of ComparedResult::control.
    static const QStringList beginGroups{"CASoilTempChangeLabel", "CAUnitInletLabel", "CATotalCapacityLabel",
                                         "equipFlowRateLabel"};
    // The empty cell in both rows stands above the column of captions.
    Row sides{.cells = {emptyCell}}, modes{.cells = {emptyCell}};
    for (const int side : {cooling, heating}) {
        const int columns = int(textList::timeModes.size());
        // The head of a side spans as many columns as there are modes, so it covers exactly the
        // cells added below.
        sides.cells.push_back({GetResString(textList::sideHeads[side]), sideLooks[side], columns, Qt::AlignHCenter});
        for (const Text mode : textList::timeModes)
            modes.cells.push_back({GetResString(mode), sideLooks[side]});
    }
    Table table = withHeads(form({}, {}), {sides, ruled(modes)});
    for (Column &column : table.columns)
        column.share = Column::fitted;
    for (const ComparedResult &result : results) {
        // The texts are taken in their stored order, so they must follow the order of the heads:
        // all modes of cooling, then all modes of heating.
        table.rows.push_back(resultRow(result.control, result.caption, {result.text.begin(), result.text.end()}));
        table.rows.back().gap = beginGroups.contains(result.control);
    }

    const QString title = GetResString(Text::DesignMethodResultsComparison);
    Report report = emptyReport("rptCompare", title, title, {});
    report.product.clear();
    report.pageNumbers = PageNumbers::IfSeveralPages;
    report.add(projectPanel(project));
    if (!resultsCurrent)
        report.add(Paragraph{.text = GetResString(Text::ResultsOutOfDate), .look = Look::Strong});
    report.add(table);
    return report;
}
