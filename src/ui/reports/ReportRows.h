#pragma once

#include "core/base/Words.h"
#include "platform/Report.h"

#include <QStringList>

// The rows and tables that reports are made of, so that all of them look like one program's:
//
//     report.add(Chapter{GetResString(Text::InputParameters)});
//     report.add(Tables{form(Text::Fluid, {valueRow("Density", Text::Density, "62.4 lb/ft^3"), ...}),
//                       form(Text::Soil, {...})});
namespace report {

inline constexpr Look sideLooks[]{Look::Cooling, Look::Heating};

Row valueRow(const QString &name, const Words &caption, const QString &value); // the caption gets its colon
Row valuesRow(const QString &name, const Words &caption, const QStringList &values);
Row resultRow(const QString &name, const Words &caption, const QStringList &values); // bold values on a hairline
Row headRow(const std::vector<Words> &heads); // bold, over the columns of values
Row sideHeads(const Words &cooling, const Words &heating, const QString &caption = {}); // in the sides' colours
Row lineRow(const QString &name, const Words &text, int columns, Look look = Look::Text); // over all of them

Row afterGap(Row row);
Row indented(Row row);
Row ruled(Row row);
Row emphasised(Row row); // bold, on a fill

// Captions at the left, and as many columns of values at the right as the longest row has.
Table form(const Words &title, std::vector<Row> rows, std::vector<Row> heads = {});
void append(Table &table, const std::vector<Row> &rows);
Table without(Table table, const QStringList &rowNames);
Table only(Table table, const QStringList &rowNames);
Table titled(Table table, const Words &title);
Table untitled(Table table);
Table alone(Table table);                // a form over the whole width: its values stand near their captions
Table withShare(Table table, int share); // of the width, beside other tables
Table inSmallType(Table table);
Tables inSmallType(Tables tables);

}
