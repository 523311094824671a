#include "ReportFrame.h"

#include "platform/TextLibrary.h"

using modResource::GetResString;

namespace report {

Report frame(const QString &name, const QString &windowTitle, const QString &title, const QImage &logo)
{
    static constexpr int footerLogo = 32010;
    return {.name = name,
            .windowTitle = windowTitle,
            .face = GetResString(T(1103)),
            .product = GetResString(T(1001)),
            .title = title,
            .logo = logo,
            .footerLogo = modResource::GetResPicture(footerLogo, modResource::scaleForPaper)};
}

QString titleOf(const Words &subject)
{
    return subject + ' ' + GetResString(T(9101));
}

QString dated(const QString &title, const QString &dash)
{
    return title + dash + shortDate(now().date());
}

// The panel's columns are cut so that one, two or three entries can share them.
static constexpr int panelColumns[]{1900, 1750, 800, 1250, 550, 2700};
static const std::vector<int> panelSpans[]{{1, 5}, {1, 2, 2, 1}, {1, 1, 1, 1, 1, 1}};

Row panelRow(const QString &name, const std::vector<Entry> &entries)
{
    Row row{name};
    auto span = panelSpans[entries.size() - 1].begin();
    for (const Entry &entry : entries) {
        row.cells.push_back({withColon(entry.caption), Look::Muted, *span++, Qt::AlignRight});
        row.cells.push_back({entry.value, entry.look, *span++, Qt::AlignLeft});
    }
    return row;
}

Table panel(std::vector<Row> rows)
{
    Table table{.rows = std::move(rows), .panel = true};
    for (const int share : panelColumns)
        table.columns.push_back({share});
    return table;
}

std::vector<Row> clientRows(const ProjectInfo &project)
{
    return {panelRow("ClientName", {{T(2906), project.clientName, Look::Strong}}),
            panelRow("AddressLine1", {{T(2907), project.addressLine1}}),
            panelRow("AddressLine2", {{T(2908), project.addressLine2}}),
            panelRow("City", {{T(2909), project.city}, {T(2912), project.phone}}),
            panelRow("State", {{T(2910), project.state}, {T(2913), project.fax}}),
            panelRow("Zip", {{T(2911), project.zip}, {T(2914), project.email}})};
}

Table projectPanel(const ProjectInfo &project)
{
    Table table = panel({panelRow("ProjectName", {{T(2902), project.projectName, Look::Strong}}),
                         panelRow("DesignerName", {{T(2903), project.designerName}}),
                         panelRow("Date", {{T(2904), shortDate(project.currentDate)},
                                           {T(2905), shortDate(project.projectStartDate)}})});
    std::ranges::move(clientRows(project), std::back_inserter(table.rows));
    return table;
}

void addComments(Report &report, const QString &comments)
{
    if (comments.trimmed().isEmpty())
        return;
    report.add(Chapter{GetResString(T(9108))});
    report.add(Paragraph{.text = comments, .framed = true});
}

}
