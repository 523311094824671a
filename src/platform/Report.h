#pragma once

#include <QImage>
#include <QString>
#include <functional>
#include <optional>
#include <variant>
#include <vector>

class QPainter;

// The content of a printed report: texts, tables and drawings, which are placed on the pages from top to bottom. A
// report has its own copies of all values, so it stays the same when the document is changed or closed. Lengths are in
// twips, 1/1440 inch. Texts are plain text, in which "&", "<" and "%" have no special meaning.
namespace report {

inline constexpr double twipsPerInch = 1440;

enum class Look { Text, Strong, Unit, Muted, Cooling, Heating };

// A cell of a table. A text that is too wide for its cell first uses free space of the neighbouring cell, and then
// continues on the next line. A text with a number that is too wide for one line is printed smaller.
struct Cell {
    QString text;
    Look look = Look::Text;
    int span = 1;                       // how many columns the cell covers
    std::optional<Qt::Alignment> align; // if missing, the column's alignment is used
};

inline const Cell emptyCell;

struct Row {
    QString name; // a name by which short reports and tests find the row, such as "GroundTemp"
    std::vector<Cell> cells;
    bool gap = false;  // adds some space above the row
    bool rule = false; // draws a line below the row
    bool tint = false;
    bool indented = false;
    bool keepWithNext = false; // whether the next row must be on the same page

    QStringList texts() const;
};

struct Column {
    // The value of `share` for a column that is as wide as its texts. Other columns divide the rest of the width in
    // proportion to their shares. If all columns are fitted, each gets an equal part of the rest.
    static constexpr int fitted = 0;

    int share = 1;
    Qt::Alignment align = Qt::AlignLeft;

    // Whether the texts of this column may continue on the next line. If the table is too wide, such columns get
    // narrower before the others. Only fitted columns can get narrower in this way.
    bool mayWrap = false;
};

// A table that is at most half a page long stays on one page. A longer table can continue on the next page, where its
// headings are repeated. Panels, tables with `keepWithNext` and tables side by side only continue there if they are
// taller than a page, and without headings.
struct Table {
    QString title; // printed on a coloured band
    std::vector<Column> columns;
    std::vector<Row> heads, rows;
    int share = 1; // tables side by side divide the width in proportion to their shares
    bool small = false;
    bool panel = false;        // draws a coloured background
    bool keepWithNext = false; // whether the next block must be on the same page

    // The number of further rows below `rows`, for a table with very many rows, such as one for each hour.
    // `makeFurtherRow` returns one of them. It is called only when the page with this row is drawn, so that long
    // reports open fast. Each further row must fit on one line. Tables that are only divided if they are taller than a
    // page can't have further rows.
    int furtherRowCount = 0;
    std::function<Row(int)> makeFurtherRow;
};

using Tables = std::vector<Table>; // tables side by side

struct Chapter { // a heading above the next block
    QString title;
};

struct Paragraph { // a text that may continue on the next page
    QString text;
    bool framed = false;
    Look look = Look::Text;
    Qt::Alignment align = Qt::AlignLeft;
    bool small = false;
};

struct Figure { // a framed drawing in the middle of the page
    QSize size;

    // Draws the figure. The function needs its own copy of the data, because the document may be closed before the page
    // is drawn.
    std::function<void(QPainter &, const QRectF &)> paint;
    bool keepWithNext = false;
};

// The next block begins a new page. This has no effect at the top of a page.
struct PageBreak {};

// Whether the pages have numbers. With IfSeveralPages, a report that has only one page shows no number.
enum class PageNumbers { IfSeveralPages, Always };

using Block = std::variant<Chapter, Table, Tables, Paragraph, Figure, PageBreak>;

struct Report {
    static constexpr int usualWidth = 8955;

    QString name; // identifies the kind of report, such as "rptBHShort"
    QString windowTitle;
    QString fontFamily;
    QString product, title; // the texts at the top of the first page
    QImage logo;            // the picture at the right of the title
    QImage footerLogo;
    PageNumbers pageNumbers = PageNumbers::Always;
    int width = usualWidth; // of all texts and tables
    int bottomMargin = 1440;
    std::vector<Block> blocks;

    void add(Block block);

    // Returns the first row with this name in any table, or null.
    const Row *row(const QString &name) const;
};

}
