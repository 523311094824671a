/*
 * Builds the rows and tables of reports from plain values. Most functions take a row or table by
 * value and return the changed copy, so calls can be nested; append() changes its table in place.
 * form(), withHeads() and append() all end in addMissingColumns(), which keeps the columns in step
 * with the longest row.
 */
#include "ReportRows.h"

namespace report {

Row textRow(const QString &name, const Words &text)
{
    return {name, {{text}}};
}

Row valueRow(const QString &name, const Words &caption, const QString &value)
{
    return valuesRow(name, caption, {value});
}

// Adds no colon itself, so that headRow() can share it with the rows that have captions.
static Row captionedRow(const QString &name, const QString &caption, const QStringList &values, Look look)
{
    Row row{name, {{caption}}};
    for (const QString &value : values)
        row.cells.push_back({value, look});
    return row;
}

Row valuesRow(const QString &name, const Words &caption, const QStringList &values)
{
    return captionedRow(name, withColon(caption), values, Look::Text);
}

Row resultRow(const QString &name, const Words &caption, const QStringList &values)
{
    return ruled(captionedRow(name, withColon(caption), values, Look::Strong));
}

Row headRow(const std::vector<Words> &heads)
{
    // The empty caption takes up the first column, so the heads stand above the values.
    return captionedRow({}, {}, QStringList(heads.begin(), heads.end()), Look::Strong);
}

Row sideHeads(const Words &cooling, const Words &heating, const QString &caption)
{
    return {.cells = {{caption}, {cooling, Look::Cooling}, {heating, Look::Heating}}};
}

Row headingAcross(int columns, const Words &text, Look look)
{
    return {.cells = {{.text = text, .look = look, .span = columns}}};
}

Row afterGap(Row row)
{
    row.gap = true;
    return row;
}

Row indented(Row row)
{
    row.indented = true;
    return row;
}

Row ruled(Row row)
{
    row.rule = true;
    return row;
}

Row emphasised(Row row)
{
    row.tint = true;
    // This replaces the look of the cells present now, including the colours of cooling and
    // heating. Cells added later stay plain.
    for (Cell &cell : row.cells)
        cell.look = Look::Strong;
    return row;
}

// Adds columns for values until the table has enough of them for its longest row.
static void addMissingColumns(Table &table)
{
    // Counting starts from the present columns, so none are ever removed. A cell counts with its
    // span: a heading across two columns needs two. A form with a caption and two values gets the
    // shares 9, 4 and 4.
    size_t columns = table.columns.size();
    for (const std::vector<Row> *part : {&table.heads, &table.rows}) {
        for (const Row &row : *part) {
            size_t spanned = 0;
            for (const Cell &cell : row.cells)
                spanned += cell.span;
            columns = std::max(columns, spanned);
        }
    }
    table.columns.resize(columns, {valueShare, Qt::AlignRight});
}

Table form(const Words &title, std::vector<Row> rows)
{
    Table table{.title = title, .columns = {{captionShare}}, .rows = std::move(rows)};
    addMissingColumns(table);
    return table;
}

Table withHeads(Table table, std::vector<Row> heads)
{
    table.heads = std::move(heads);
    addMissingColumns(table);
    return table;
}

void append(Table &table, const std::vector<Row> &rows)
{
    table.rows.insert(table.rows.end(), rows.begin(), rows.end());
    addMissingColumns(table);
}

Table without(Table table, const QStringList &rowNames)
{
    // Names that don't occur are ignored. The columns stay as they are, even if the longest row is
    // removed.
    std::erase_if(table.rows, [&](const Row &row) { return rowNames.contains(row.name); });
    return table;
}

Table only(Table table, const QStringList &rowNames)
{
    std::erase_if(table.rows, [&](const Row &row) { return !rowNames.contains(row.name); });
    return table;
}

Table titled(Table table, const Words &title)
{
    table.title = title;
    return table;
}

Table untitled(Table table)
{
    return titled(std::move(table), {});
}

Table arrangedForFullWidth(Table table)
{
    // The captions get two fifths of the width, and the columns of values divide the rest.
    const int values = int(table.columns.size()) - 1;
    // For two columns of values the shares become 4, 3 and 3. The table needs all its rows
    // beforehand, because a column added later would get the share and alignment of an ordinary
    // form.
    table.columns.assign(1 + values, {.share = 3});
    table.columns.front().share = 2 * values;
    return table;
}

Table withShareOfWidth(Table table, int share)
{
    // This is the share of the table among its neighbours, not that of a column within it.
    table.share = share;
    return table;
}

Table inSmallType(Table table)
{
    table.small = true;
    return table;
}

Tables inSmallType(Tables tables)
{
    for (Table &table : tables)
        table.small = true;
    return tables;
}

}
