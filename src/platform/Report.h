#pragma once

#include <QImage>
#include <QString>
#include <functional>
#include <optional>
#include <variant>
#include <vector>

class QPainter;

// The content of a printed report: blocks of texts and drawings, which are placed on the pages from top to bottom. A
// report has its own copies of all values, so it stays the same when the document is changed or closed. Lengths are in
// twips, 1/1440 inch. Texts are plain text, in which "&", "<" and "%" have no special meaning.
namespace report {

inline constexpr double twipsPerInch = 1440;

enum class Look { Text, Strong, Unit, Muted, Cooling, Heating };

// A text that is too wide for its cell extends into the free space of the neighbouring cell, and then wraps. A number
// that is too wide is printed smaller.
struct Cell {
    QString text;
    Look look = Look::Text;
    int span = 1;                       // number of columns that the cell covers
    std::optional<Qt::Alignment> align; // without a value, the column's alignment is used
};

struct Row {
    QString name; // for example "GroundTemp"; used to leave out rows in short reports, and by tests
    std::vector<Cell> cells;
    bool gap = false;  // leaves some space above the row
    bool rule = false; // draws a line below the row
    bool tint = false;
    bool indented = false;
    bool withNext = false; // keeps the row on the same page as the next row

    QStringList texts() const;
};

struct Column {
    // Value of `share` for a column that is as wide as its texts. The other columns divide the remaining width by their
    // shares. If there are no others, all columns get an equal part of the remaining width.
    static constexpr int fitted = 0;

    int share = 1;
    Qt::Alignment align = Qt::AlignLeft;

    // For fitted columns: if the table is too wide, this column gets narrower before the others do, and its texts wrap.
    bool narrowsFirst = false;
};

// A table that is no longer than half a page stays on one page. A longer table continues on the next page, where its
// heads are repeated.
struct Table {
    QString title; // printed on a coloured band
    std::vector<Column> columns;
    std::vector<Row> heads, rows;
    int share = 1; // part of the page's width that the table gets beside other tables
    bool small = false;
    bool panel = false;    // gives the table a coloured background
    bool withNext = false; // keeps the table, and the tables beside it, on the same page as the next block

    // The number of time steps that follow `rows`. `step` returns the row of a time step. It is only called when the
    // row's page is drawn, so that reports with many steps open fast. Each of these rows must fit on one line.
    int steps = 0;
    std::function<Row(int)> step;
};

using Tables = std::vector<Table>; // tables side by side, on the same page

struct Chapter { // a heading, on the same page as the next block
    QString title;
};

struct Paragraph { // a text that may continue on the next page
    QString text;
    bool framed = false;
    Look look = Look::Text;
    Qt::Alignment align = Qt::AlignLeft;
    bool small = false;
};

struct Figure { // a drawing in the middle of the page, with a frame
    QSize size;

    // Draws the figure. The function must have its own copy of the data, because the document may be closed by then.
    std::function<void(QPainter &, const QRectF &)> paint;
    bool withNext = false;
};

struct PageBreak {}; // the next block begins a new page, unless the present page is still empty

enum class PageNumbers { OfSeveral, Always }; // OfSeveral: a report with one page shows no number

using Block = std::variant<Chapter, Table, Tables, Paragraph, Figure, PageBreak>;

struct Report {
    QString name, windowTitle;
    QString fontFamily;
    QString product, title;   // at the top of the first page
    QImage logo;              // at the right of the title
    QImage productLogo;       // shown instead of the text `product`
    QImage footerLogo;
    PageNumbers pageNumbers = PageNumbers::Always;
    int width = 8955, bottomMargin = 1440;
    std::vector<Block> blocks;

    void add(Block block);
    const Row *row(const QString &name) const; // returns the first row with this name, or null
};

}
