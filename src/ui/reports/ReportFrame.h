#pragma once

#include "ReportRows.h"

#include "core/base/ProjectInfo.h"
#include "core/base/Units.h"

// What the loads window of a design selects heat pumps from and for.
struct DefaultPumps {
    QString manufacturer, series;
    Sides<double> airTemp, waterTemp; // design load temperatures, °F
    bool averageBlock;                // else the zone manager
};

// What a report needs beside its document.
struct PrintContext {
    Units units = Units::English;
    QImage logo; // Shell::reportLogo
    std::optional<DefaultPumps> loads; // of a linked design
    bool resultsCurrent = true;        // else a design's report says that they are out of date
};

// What all reports have around their own blocks.
namespace report {

// Without blocks yet: the product's name, the title and the logo on the first page, logo and page number in the footer.
Report frame(const QString &name, const QString &windowTitle, const QString &title, const QImage &logo);

QString titleOf(const Words &subject);                              // "Zone Report"
QString dated(const QString &title, const QString &dash = "  -  "); // with the day of printing

struct Entry {
    Words caption;
    QString value;
    Look look = Look::Text;
};
Row panelRow(const QString &name, const std::vector<Entry> &entries); // one, two or three side by side
Table panel(std::vector<Row> rows);
std::vector<Row> clientRows(const ProjectInfo &project); // name, address, phone, fax, e-mail
Table projectPanel(const ProjectInfo &project);          // project, designer, dates and client

void addComments(Report &report, const QString &comments); // nothing without any

}
