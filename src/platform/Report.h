#pragma once

#include <QImage>
#include <QString>
#include <functional>
#include <optional>
#include <variant>
#include <vector>

class QPainter;

// A printed report as a value: blocks of finished texts that flow down the pages. It points into no document, so it
// outlives what it tells of. Lengths are twips. Texts are plain: "&", "<" and "%p" are characters.
namespace report {

inline constexpr double twipsPerInch = 1440;

enum class Look { Text, Strong, Unit, Muted, Cooling, Heating };

// A text that is too wide takes the room that its neighbour leaves free, and then wraps. A number is set smaller.
struct Cell {
    QString text;
    Look look = Look::Text;
    int span = 1;                       // columns
    std::optional<Qt::Alignment> align; // else that of its first column
};

struct Row {
    QString name; // by which short forms drop it and tests find it: "GroundTemp"
    std::vector<Cell> cells;
    bool gap = false;  // above it, between groups of rows
    bool rule = false; // below it
    bool tint = false;
    bool indented = false;
    bool withNext = false; // no page ends behind it

    QStringList texts() const;
};

struct Column {
    static constexpr int fitted = 0; // as wide as its texts; the other columns share the rest, or else all do

    int share = 1;
    Qt::Alignment align = Qt::AlignLeft;
    bool yields = false; // a fitted one whose texts wrap before the others get narrower
};

// Up to half a page it stays whole. A longer one breaks between rows and repeats its heads.
struct Table {
    QString title; // on a band
    std::vector<Column> columns;
    std::vector<Row> heads, rows;
    int share = 1; // of the width, beside other tables
    bool small = false;
    bool panel = false;    // on a fill
    bool withNext = false; // no page ends behind it, nor behind the tables beside it
    int steps = 0;         // so many further rows of one line are made only when their page is painted
    std::function<Row(int)> step;
};

using Tables = std::vector<Table>; // side by side; they move to the next page together

struct Chapter { // stays with what follows
    QString title;
};

struct Paragraph { // breaks between lines
    QString text;
    bool framed = false;
    Look look = Look::Text;
    Qt::Alignment align = Qt::AlignLeft;
    bool small = false;
};

struct Figure { // centred, in a frame
    QSize size;
    std::function<void(QPainter &, const QRectF &)> paint; // owns what it paints
    bool withNext = false;
};

struct PageBreak {}; // makes no empty page

enum class PageNumbers { OfSeveral, Always }; // a single page may do without

using Block = std::variant<Chapter, Table, Tables, Paragraph, Figure, PageBreak>;

struct Report {
    QString name, windowTitle;
    QString face;
    QString product, title;   // the head of the first page
    QImage logo;              // at its right
    QImage productLogo;       // stands for the product's name
    QImage footerLogo;
    PageNumbers pageNumbers = PageNumbers::Always;
    int width = 8955, bottomMargin = 1440;
    std::vector<Block> blocks;

    void add(Block block);
    const Row *row(const QString &name) const; // the first of that name, heads included; or null
};

}
