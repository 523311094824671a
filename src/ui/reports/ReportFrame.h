#pragma once

#include "ReportRows.h"

#include "core/base/ProjectInfo.h"
#include "core/base/Units.h"

// What the loads window proposes for the heat pumps of new zones.
struct DefaultPumps {
    QString manufacturer, series;
    Sides<double> airTemp, waterTemp; // load temperatures of water-to-air and water-to-water pumps, °F
    bool averageBlock;                // whether the loads window is the average-block window
};

// The information that a report needs in addition to the printed document.
struct PrintContext {
    Units units = Units::English;
    QImage logo;                       // from Shell::reportLogo(); null if there is none
    std::optional<DefaultPumps> loads; // empty if no loads window is linked to the design
    bool resultsCurrent = true;        // if false, a design's report says that its results are out of date
};

// These functions make the parts that all reports have in common, such as the title and the project information.
namespace report {

inline constexpr int narrowBottomMargin = 1000; // makes room for a few more lines on each page

// Returns a report without any content. Its first page has the product's name, the title and the logo at the top. The
// footer has another logo and the page number. `name` also determines the report's width.
Report emptyReport(const QString &name, const QString &windowTitle, const QString &title, const QImage &logo);

QString titleOf(const Words &subject); // "Zone Report"
QString dated(const QString &title);   // adds today's date

struct Entry {
    Words caption;
    QString value;
    Look look = Look::Text;
};
Row panelRow(const QString &name, const std::vector<Entry> &entries); // one, two or three entries side by side
Table panel(std::vector<Row> rows);
std::vector<Row> clientRows(const ProjectInfo &project); // name, address, phone, fax, e-mail
Table projectPanel(const ProjectInfo &project);          // the project, its designer, dates and client

void addComments(Report &report, const QString &comments); // adds nothing if there are no comments

}
