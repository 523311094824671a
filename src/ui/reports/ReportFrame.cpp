/*
 * Makes the parts that surround the content of a report: the empty report with its titles, logos
 * and width, the panel with project and client, and the comments. A report starts from
 * emptyReport(), and the other functions make titles or rows for it or add to it. panelRow() and
 * panel() belong together, because the rows rely on the six columns that the panel defines.
 */
#include "ReportFrame.h"

#include "platform/TextLibrary.h"

#include <QHash>

using modResource::GetResString;

namespace report {

// The widths of texts and tables, in twips, in the reports that don't have the usual width.
static const QHash<QString, int> unusualWidths{
    {"rptBHLoads", 9000},       {"rptBHLoadsTemps", 9000},  {"rptBHTemp2", 9015}, {"rptBHResidential", 9018},
    {"rptSWShort", 8970},       {"rptSWResidential", 8985}, {"rptZoneSM", 8985},  {"rptCompare", 9165},
};

Report emptyReport(const QString &name, const QString &windowTitle, const QString &title, const QImage &logo)
{
    // A name that isn't in unusualWidths gets the usual width without any warning, so a renamed
    // report also needs its entry there renamed.
    return {.name = name,
            .windowTitle = windowTitle,
            .fontFamily = GetResString(Text::ReportFontName),
            .product = GetResString(Text::ProgramName),
            .title = title,
            .logo = logo,
            .footerLogo = modResource::GetResPicture(Picture::DeveloperLogo, modResource::scaleForPaper),
            .width = unusualWidths.value(name, Report::usualWidth)};
}

QString titleOf(const Words &subject)
{
    return subject + ' ' + GetResString(Text::Report);
}

QString dated(const QString &title)
{
    return title + "  -  " + shortDate(now().date());
}

// The widths of the panel's columns. Rows can have one, two or three entries, and `panelSpans` says how many
// columns their captions and values take.
static constexpr int panelColumns[]{1900, 1750, 800, 1250, 550, 2700};
// Each list adds up to the six columns. With two entries, the cells are 1900, 1750 + 800 = 2550,
// 1250 + 550 = 1800 and 2700 wide.
static const std::vector<int> panelSpans[]{{1, 5}, {1, 2, 2, 1}, {1, 1, 1, 1, 1, 1}};

Row panelRow(const QString &name, const std::vector<Entry> &entries)
{
    Row row{name};
    // The list is chosen by the number of entries less one, so there must be one, two or three
    // entries. Each entry then uses up two spans, first for its caption and then for its value.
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
    return {panelRow("ClientName", {{Text::ClientName, project.clientName, Look::Strong}}),
            panelRow("AddressLine1", {{Text::AddressLine1, project.addressLine1}}),
            panelRow("AddressLine2", {{Text::AddressLine2, project.addressLine2}}),
            panelRow("City", {{Text::City, project.city}, {Text::PhoneCaption, project.phone}}),
            panelRow("State", {{Text::State, project.state}, {Text::Fax, project.fax}}),
            panelRow("Zip", {{Text::Zip, project.zip}, {Text::Email, project.email}})};
}

Table projectPanel(const ProjectInfo &project)
{
    Table table = panel({panelRow("ProjectName", {{Text::ProjectName, project.projectName, Look::Strong}}),
                         panelRow("DesignerName", {{Text::DesignerName, project.designerName}}),
                         panelRow("Date", {{Text::Date, shortDate(project.currentDate)},
                                           {Text::ProjectStartDate, shortDate(project.projectStartDate)}})});
    // The client's rows also span six columns, so append() adds no columns to the panel.
    append(table, clientRows(project));
    return table;
}

void addComments(Report &report, const QString &comments)
{
    // Comments of nothing but spaces or line breaks count as none. Other comments are printed as
    // they were entered, including blanks at their ends.
    if (comments.trimmed().isEmpty())
        return;
    report.add(Chapter{GetResString(Text::Comments)});
    report.add(Paragraph{.text = comments, .framed = true});
}

}
