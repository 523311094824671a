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

// `name` becomes Row::name.
Row textRow(const QString &name, const Words &text); // a text in the first column, such as a caption without a colon
Row valueRow(const QString &name, const Words &caption, const QString &value); // adds a colon to the caption
Row valuesRow(const QString &name, const Words &caption, const QStringList &values);
Row resultRow(const QString &name, const Words &caption, const QStringList &values); // bold values above a thin line
Row headRow(const std::vector<Words> &heads); // bold heads for the columns of values
// Returns a row with two column heads, in the colours of cooling and heating.
Row sideHeads(const Words &cooling, const Words &heating, const QString &caption = {});
Row headingAcross(int columns, const Words &text, Look look = Look::Text); // for the rows below it

Row afterGap(Row row);
Row indented(Row row);
Row ruled(Row row);
Row emphasised(Row row); // bold, on a coloured background

// The widths of the columns in a table made by form(), in proportion to each other.
inline constexpr int captionShare = 9, valueShare = 4;
// Returns a table with captions at the left and values at the right. Its longest row determines the number of columns,
// also if that row is added later by withHeads() or append().
Table form(const Words &title, std::vector<Row> rows);
Table withHeads(Table table, std::vector<Row> heads); // prints these column headings above the rows
void append(Table &table, const std::vector<Row> &rows);
Table without(Table table, const QStringList &rowNames);
Table only(Table table, const QStringList &rowNames);
Table titled(Table table, const Words &title);
Table untitled(Table table);
// Makes a form ready to take the whole width of the page. Its values move to the left, so that they are near their
// captions.
Table arrangedForFullWidth(Table table);
// Sets the share of a table. Tables side by side divide the page width in proportion to their shares.
Table withShareOfWidth(Table table, int share);
Table inSmallType(Table table);
Tables inSmallType(Tables tables);

}
