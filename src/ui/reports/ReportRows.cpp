#include "ReportRows.h"

namespace report {

Row valueRow(const QString &name, const Words &caption, const QString &value)
{
    return valuesRow(name, caption, {value});
}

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
    return captionedRow({}, {}, QStringList(heads.begin(), heads.end()), Look::Strong);
}

Row sideHeads(const Words &cooling, const Words &heating, const QString &caption)
{
    return {{}, {{caption}, {cooling, Look::Cooling}, {heating, Look::Heating}}};
}

Row lineRow(const QString &name, const Words &text, int columns, Look look)
{
    return {name, {{text, look, columns}}};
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
    for (Cell &cell : row.cells)
        cell.look = Look::Strong;
    return row;
}

Table form(const Words &title, std::vector<Row> rows, std::vector<Row> heads)
{
    static constexpr int captionShare = 9, valueShare = 4;
    Table table{title, {{captionShare}}, std::move(heads), std::move(rows)};
    size_t columns = 1;
    for (const std::vector<Row> *part : {&table.heads, &table.rows}) {
        for (const Row &row : *part) {
            size_t spanned = 0;
            for (const Cell &cell : row.cells)
                spanned += cell.span;
            columns = std::max(columns, spanned);
        }
    }
    table.columns.resize(columns, {valueShare, Qt::AlignRight});
    return table;
}

void append(Table &table, const std::vector<Row> &rows)
{
    table.rows.insert(table.rows.end(), rows.begin(), rows.end());
}

Table without(Table table, const QStringList &rowNames)
{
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
    const int values = int(table.columns.size()) - 1;
    table.columns.assign(1 + values, {3});
    table.columns.front().share = 2 * values;
    return table;
}

Table withShare(Table table, int share)
{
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
