#pragma once

#include "core/base/Words.h"
#include "platform/Report.h"

#include <QStringList>

// These functions make the rows and tables of reports, so that all reports look alike:
//
//     report.add(Chapter{GetResString(Text::InputParameters)});
//     report.add(Tables{form(Text::Fluid, {valueRow("Density", Text::Density, "62.4 lb/ft^3"), ...}),
//                       form(Text::Soil, {...})});
namespace report {

inline constexpr Look sideLooks[]{Look::Cooling, Look::Heating};

Row valueRow(const QString &name, const Words &caption, const QString &value); // adds a colon to the caption
Row valuesRow(const QString &name, const Words &caption, const QStringList &values);
Row resultRow(const QString &name, const Words &caption, const QStringList &values); // bold values above a thin line
Row headRow(const std::vector<Words> &heads); // bold heads for the columns of values
// Returns two heads in the colours of cooling and heating.
Row sideHeads(const Words &cooling, const Words &heating, const QString &caption = {});
Row lineRow(const QString &name, const Words &text, int columns, Look look = Look::Text); // one text across the columns

Row afterGap(Row row);
Row indented(Row row);
Row ruled(Row row);
Row emphasised(Row row); // bold, on a coloured background

// Returns a table with captions at the left and values at the right. The longest row determines the number of columns.
Table form(const Words &title, std::vector<Row> rows, std::vector<Row> heads = {});
void append(Table &table, const std::vector<Row> &rows);
Table without(Table table, const QStringList &rowNames);
Table only(Table table, const QStringList &rowNames);
Table titled(Table table, const Words &title);
Table untitled(Table table);
// Makes a table ready to take the whole width of the page. The values move to the left, so that they are near their
// captions.
Table arrangedForFullWidth(Table table);
Table withShare(Table table, int share); // sets the table's share of the page width beside other tables
Table inSmallType(Table table);
Tables inSmallType(Tables tables);

}
