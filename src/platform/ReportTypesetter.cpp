#include "ReportTypesetter.h"

#include "Colours.h"

#include "core/base/Units.h"

#include <QFontMetricsF>
#include <QTextLayout>
#include <numeric>

namespace report {

// Font sizes in twips: 195 twips are 9.75 points.
static constexpr int productSize = 285, titleSize = 240, chapterSize = 225, textSize = 195, smallSize = 165;
static constexpr int padding = 60, smallPadding = 40, indent = 200, rowGap = 70, tableGap = 220, hairline = 10;
static constexpr int titleBand = 270, belowTitle = 25, panelPadding = 70, framePadding = 100;
// Columns that make room for wider ones keep at least this width in twips, if possible.
static constexpr double narrowest = 750;
static constexpr QSizeF logoRoom{2250, 765}, smallLogoRoom{1875, 330};

// Returns the width of the text's widest line.
static double widthOf(const QString &text, const QFont &font)
{
    double widest = 0;
    for (const QString &line : text.split('\n', Qt::SkipEmptyParts))
        widest = std::max(widest, QFontMetricsF(font).horizontalAdvance(line));
    return widest;
}

static bool hasLetters(const QString &text)
{
    return std::ranges::any_of(text, [](QChar character) { return character.isLetter(); });
}

// Returns the width of the widest part of the text that must not be broken, even if the text needs a smaller font for
// that. Such a part is a number, or a word that is only a little wider than a line. Wider words may be broken.
static double widthOfWidestPartToKeepWhole(const QString &text, const QFont &font, double lineWidth)
{
    // A longer text without letters may be a line of dashes, which can be broken.
    static constexpr int longestNumber = 40;
    const auto isNumber = [](const QString &part) { return !hasLetters(part) && part.size() <= longestNumber; };
    const double widestWord = 1.15 * lineWidth;
    double widest = 0;
    for (const QString &part : isNumber(text) ? QStringList(text) : text.split(' ')) {
        const double width = widthOf(part, font);
        if (isNumber(part) || width <= widestWord)
            widest = std::max(widest, width);
    }
    return widest;
}

// Divides a text into lines of at most this width. Words that are wider are broken.
static QStringList wrappedLines(const QString &text, const QFont &font, double width)
{
    QTextLayout layout(text, font);
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    option.setUseDesignMetrics(true); // the lines end at the same places on every screen and printer
    layout.setTextOption(option);
    QStringList lines;
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(width);
        QString part = text.mid(line.textStart(), line.textLength());
        while (part.endsWith(' '))
            part.chop(1);
        lines.append(part);
    }
    layout.endLayout();
    return lines;
}

// Returns the font in which the text can be wrapped to the width `room`. That is `usual`, or a smaller font if a number
// or a slightly too wide word needs it.
static QFont fontToKeepNumbersWhole(const QString &text, const QFont &usual, double room)
{
    QFont font = usual;
    const double unbroken = widthOfWidestPartToKeepWhole(text, usual, room);
    if (unbroken > room)
        font.setPixelSize(std::max(1, int(usual.pixelSize() * room / unbroken)));
    return font;
}

// Divides a text into lines that fit between `left` and `right`. Returns each line with its position and its height.
std::vector<Band> Typesetter::lines(const QString &text, const TextStyle &style, double left, double right,
                                    Qt::Alignment align)
{
    static constexpr double rounding = 0.5; // a text that is wider by this isn't wrapped
    const double room = right - left;
    std::vector<Band> all;
    const auto addLine = [&](const QString &line, const QFont &font, double width) {
        const double shift = align & Qt::AlignRight ? room - width : align & Qt::AlignHCenter ? (room - width) / 2 : 0;
        Band band{double(style.lineHeight)};
        if (!line.isEmpty())
            band.marks.push_back({QRectF(left + shift, 0, width, style.lineHeight), style.colour, line, font});
        all.push_back(std::move(band));
    };
    for (QString part : text.split('\n')) {
        part.remove('\r').replace('\t', "    ");
        const double width = widthOf(part, style.font);
        if (width <= room + rounding) {
            addLine(part, style.font, width);
            continue;
        }
        // A number must not be broken. If it is too wide for a line, this part of the text gets a smaller font.
        const QFont font = fontToKeepNumbersWhole(part, style.font, room);
        for (const QString &line : wrappedLines(part, font, room))
            addLine(line, font, widthOf(line, font));
    }
    return all;
}

// Returns the text as a single band. If it doesn't fit between `left` and `right`, the band contains several lines.
Band Typesetter::text(const QString &text, const TextStyle &style, double left, double right, Qt::Alignment align)
{
    Band band;
    for (const Band &line : lines(text, style, left, right, align))
        band.append(line);
    return band;
}

Typesetter::TextStyle Typesetter::style(int size, bool bold, const QColor &colour, int lineHeight, bool italic) const
{
    const auto [known, isNew] = m_fonts.try_emplace({size, bold, italic}, m_fontFamily);
    QFont &font = known->second;
    if (isNew) {
        font.setPixelSize(size);
        font.setBold(bold);
        font.setItalic(italic);
        font.setHintingPreference(QFont::PreferNoHinting);
        // With ligatures, readers of the PDF couldn't find words that have them.
        font.setStyleStrategy(QFont::PreferNoShaping);
    }
    return {font, colour, lineHeight};
}

Typesetter::TextStyle Typesetter::style(Look look, bool small) const
{
    const int size = small ? smallSize : textSize, height = lineHeight(small);
    switch (look) {
    case Look::Strong: return style(size, true, colours::text, height);
    case Look::Unit: return style(size - 15, false, colours::muted, height);
    case Look::Muted: return style(size, false, colours::muted, height, true);
    case Look::Cooling: return style(size, true, colours::side[cooling], height);
    case Look::Heating: return style(size, true, colours::side[heating], height);
    case Look::Text: break;
    }
    return style(size, false, colours::text, height);
}

// Returns the top of the first page: the titles, the logo beside them and a line below.
Band Typesetter::head(const Report &report) const
{
    static constexpr int productHeight = 350, titleHeight = 300, aboveLine = 60, lineThickness = 25; // 1/1440 inch
    const double right = report.logo.isNull() ? m_width : m_width - logoRoom.width() - tableGap;
    Band titles;
    const TextStyle ofProduct = style(productSize, true, colours::accent, productHeight);
    const TextStyle ofTitle = style(titleSize, true, colours::text, titleHeight);
    if (!report.product.isEmpty())
        titles = text(report.product, ofProduct, 0, right, Qt::AlignLeft);
    titles.append(text(report.title, ofTitle, 0, right, Qt::AlignLeft));

    // The titles end at the same height as the logo. They are at this height in reports without a logo, too.
    Band band;
    band.addAt(titles, std::max(0.0, logoRoom.height() - titles.height));
    const QPointF corner(m_width - logoRoom.width(), band.height - logoRoom.height());
    band.addPictureAtBottom(report.logo, {corner, logoRoom}, Qt::RightEdge);
    band.addFill({0, band.height + aboveLine, double(m_width), lineThickness}, colours::accent);
    band.height += aboveLine + lineThickness;
    return band;
}

// Returns a line with the logo and the page number below it. The band is drawn in the bottom margin.
Band Typesetter::footer(const QImage &logo, const QString &pageNumber) const
{
    static constexpr int lineTop = 130, contentTop = 210;
    Band band;
    if (logo.isNull() && pageNumber.isEmpty())
        return band;
    band.addFill({0, lineTop, double(m_width), hairline}, colours::hairline);
    band.addPictureAtBottom(logo, {{0, contentTop}, smallLogoRoom}, Qt::LeftEdge);
    // The number's line is as high as the logo, so that the number is beside the middle of the logo.
    const TextStyle small = style(smallSize, false, colours::muted, int(smallLogoRoom.height()));
    band.addAt(text(pageNumber, small, 0, m_width, Qt::AlignHCenter), contentTop);
    return band;
}

Band Typesetter::chapter(const Chapter &chapter) const
{
    Band band = text(chapter.title, style(chapterSize, true, colours::accent, 280), 0, m_width, Qt::AlignLeft);
    band.keepWithNext = true;
    return band;
}

std::vector<Band> Typesetter::paragraph(const Paragraph &paragraph) const
{
    const double inset = paragraph.framed ? framePadding : padding;
    std::vector<Band> all = lines(paragraph.text, style(paragraph.look, paragraph.small), inset, m_width - inset,
                                  paragraph.align);

    // The first two lines of the paragraph stay on the same page, and so do the last two.
    if (all.size() > 1) {
        all.front().keepWithNext = true;
        all[all.size() - 2].keepWithNext = true;
    }
    if (paragraph.framed)
        addFrame(all);
    return all;
}

// Draws a frame around the lines of a paragraph. The frame has no line where the paragraph continues on the next page.
void Typesetter::addFrame(std::vector<Band> &lines) const
{
    Band top{panelPadding}, bottom{panelPadding};
    top.addFill({0, 0, double(m_width), hairline}, colours::hairline);
    bottom.addFill({0, panelPadding - hairline, double(m_width), hairline}, colours::hairline);
    top.keepWithNext = true;
    lines.back().keepWithNext = true;
    lines.insert(lines.begin(), top);
    lines.push_back(bottom);
    for (Band &line : lines) {
        for (const double x : {0, m_width - hairline})
            line.addFill({x, 0, hairline, line.height}, colours::hairline);
    }
}

Band Typesetter::figure(const Figure &figure) const
{
    const QRectF box({(m_width - figure.size.width()) / 2.0, 0}, figure.size);
    Band band{box.height(), {{.box = box, .drawing = figure.paint}}, figure.keepWithNext};
    for (const double y : {box.top(), box.bottom() - hairline})
        band.addFill({box.left(), y, box.width(), hairline}, colours::hairline);
    for (const double x : {box.left(), box.right() - hairline})
        band.addFill({x, 0, hairline, box.height()}, colours::hairline);
    return band;
}

// Returns the title of a table on its coloured background. `left` and `width` are those of the table.
Band Typesetter::title(const QString &title, double left, double width) const
{
    const TextStyle bold = style(textSize, true, colours::text, titleBand);
    const Band words = text(title, bold, left + padding, left + width - padding, Qt::AlignLeft);
    Band band{words.height + belowTitle};
    band.addFill({left, 0, width, words.height}, colours::band);
    band.addAt(words, 0);
    return band;
}

// Returns for each fitted column the width that its widest text needs, and 0 for the other columns. Texts that cover
// several columns are ignored.
std::vector<double> Typesetter::widthsOfFittedColumns(const Table &table) const
{
    std::vector<double> widths(table.columns.size());
    const int around = 2 * (table.small ? smallPadding : padding);
    for (const std::vector<Row> *rows : {&table.heads, &table.rows}) {
        for (const Row &row : *rows) {
            size_t column = 0;
            for (const Cell &cell : row.cells) {
                if (cell.span == 1 && column < widths.size() && table.columns[column].share == Column::fitted) {
                    const double needed = widthOf(cell.text, style(cell.look, table.small).font) + around;
                    widths[column] = std::max(widths[column], needed);
                }
                column += cell.span;
            }
        }
    }
    return widths;
}

// Makes the columns whose texts may wrap narrower, if all columns together are too wide for the table. `room` is the
// width of the table.
static void narrowColumnsThatMayWrap(std::vector<double> &widths, const std::vector<Column> &columns, double room)
{
    const auto spare = [&](size_t i) { return columns[i].mayWrap ? std::max(0.0, widths[i] - narrowest) : 0; };
    const double lacking = std::accumulate(widths.begin(), widths.end(), -room);
    double allSpare = 0;
    for (size_t i = 0; i < widths.size(); ++i)
        allSpare += spare(i);
    if (lacking <= 0 || allSpare == 0)
        return;
    for (size_t i = 0; i < widths.size(); ++i)
        widths[i] -= spare(i) * std::min(1.0, lacking / allSpare);
}

// Returns the columns of a table. Fitted columns are as wide as their texts if possible, and the others divide the rest
// of the width.
Grid Typesetter::grid(const Table &table, double left, double width) const
{
    std::vector<double> fittedWidth = widthsOfFittedColumns(table); // 0 for the other columns
    // If the table is too wide, columns of texts such as names get narrower first. Long names then take two lines.
    narrowColumnsThatMayWrap(fittedWidth, table.columns, width);
    double sharesOfOthers = 0, neededByOthers = 0;
    for (const Column &column : table.columns) {
        if (column.share != Column::fitted) {
            sharesOfOthers += column.share;
            neededByOthers += narrowest;
        }
    }
    // The fitted columns leave some room for the others, but can always take half of the table's width.
    const double neededByFitted = std::accumulate(fittedWidth.begin(), fittedWidth.end(), 0.0);
    const double roomForFitted = std::min(neededByFitted, std::max(width - neededByOthers, width / 2));
    const double rest = width - roomForFitted;

    Grid made{{left}, table.columns, table.small};
    for (size_t i = 0; i < fittedWidth.size(); ++i) {
        const double fitted = neededByFitted > 0 ? fittedWidth[i] * roomForFitted / neededByFitted : 0;
        double shareOfRest = 0;
        if (sharesOfOthers == 0) // all columns are fitted and divide the rest equally
            shareOfRest = 1.0 / double(fittedWidth.size());
        else if (table.columns[i].share != Column::fitted)
            shareOfRest = table.columns[i].share / sharesOfOthers;
        made.edges.push_back(made.edges.back() + fitted + rest * shareOfRest);
    }
    return made;
}

// Moves the border between the texts of neighbouring cells, if one text is too wide and the other one doesn't need all
// of its space. The free space is between the texts only if the first is left-aligned and the second right-aligned.
void Typesetter::shareFreeSpace(Place &first, Place &second)
{
    const bool freeAfterFirst = first.empty || first.align & Qt::AlignLeft;
    const bool freeBeforeSecond = second.empty || second.align & Qt::AlignRight;
    if (!freeAfterFirst || !freeBeforeSecond)
        return;
    double shift = 0; // to the right
    if (first.spare() < 0 && second.spare() > 0)
        shift = std::min(-first.spare(), second.spare());
    else if (second.spare() < 0 && first.spare() > 0)
        shift = -std::min(-second.spare(), first.spare());
    first.right += shift;
    second.left += shift;
}

// Returns where the text of each cell is. A text that is too wide for its cell can use free space of its neighbours.
std::vector<Typesetter::Place> Typesetter::textPlaces(const Row &row, const Grid &grid) const
{
    const int around = grid.small ? smallPadding : padding;
    std::vector<Place> all;
    size_t column = 0;
    for (const Cell &cell : row.cells) {
        const size_t end = column + cell.span;
        const bool isIndented = column == 0 && row.indented;
        all.push_back({.left = grid.edges.at(column) + around + (isIndented ? indent : 0),
                       .right = grid.edges.at(end) - around,
                       .needed = widthOf(cell.text, style(cell.look, grid.small).font),
                       .align = cell.align.value_or(grid.columns[column].align),
                       .empty = cell.text.isEmpty()});
        column = end;
    }
    for (size_t i = 0; i + 1 < all.size(); ++i)
        shareFreeSpace(all[i], all[i + 1]);
    return all;
}

// Returns a row of a table. It is as high as the cell with the most lines, and a gap above the row is part of it.
Band Typesetter::row(const Row &row, const Grid &grid) const
{
    Band texts{double(lineHeight(grid.small))}; // gets higher if a cell has several lines
    const std::vector<Place> places = textPlaces(row, grid);
    for (size_t i = 0; i < places.size(); ++i) {
        const Cell &cell = row.cells[i];
        const Place &place = places[i];
        if (!place.empty)
            texts.addAt(text(cell.text, style(cell.look, grid.small), place.left, place.right, place.align), 0);
    }

    const double gap = row.gap ? rowGap : 0;
    const double height = gap + texts.height;
    Band band{height, {}, row.keepWithNext};
    if (row.tint) // the background is drawn first, below the texts
        band.addFill(grid.boxOfHeight(texts.height).translated(0, gap), colours::window);
    band.addAt(texts, gap);
    if (row.rule)
        band.addFill(grid.boxOfHeight(hairline).translated(0, height - hairline), colours::hairline);
    return band;
}

Band Typesetter::rows(const std::vector<Row> &rows, const Grid &grid) const
{
    Band band;
    for (const Row &one : rows)
        band.append(row(one, grid));
    return band;
}

Band Typesetter::table(const Table &table, double left, double width) const
{
    const Grid columns = grid(table, left, width);
    Band content = rows(table.heads, columns);
    content.append(rows(table.rows, columns));
    if (!table.panel)
        return content;
    Band panel{content.height + 2 * panelPadding};
    panel.addFill(columns.boxOfHeight(panel.height), colours::window);
    panel.addAt(content, panelPadding);
    return panel;
}

// Returns tables that are side by side, with their titles at the same height.
Band Typesetter::sideBySide(const Tables &tables) const
{
    double shares = 0;
    for (const Table &one : tables)
        shares += one.share;
    const double room = m_width - tableGap * (double(tables.size()) - 1);
    std::vector<double> lefts{0};
    for (const Table &one : tables)
        lefts.push_back(lefts.back() + room * one.share / shares + tableGap);
    const auto rightOf = [&](size_t table) { return lefts[table + 1] - tableGap; };

    Band band;
    for (size_t i = 0; i < tables.size(); ++i) {
        if (tables[i].title.isEmpty())
            continue;
        size_t last = i; // the title also covers the tables at its right that have no title of their own
        while (last + 1 < tables.size() && tables[last + 1].title.isEmpty())
            ++last;
        band.addAt(title(tables[i].title, lefts[i], rightOf(last) - lefts[i]), 0);
    }
    const double belowTitles = band.height;
    for (size_t i = 0; i < tables.size(); ++i)
        band.addAt(table(tables[i], lefts[i], rightOf(i) - lefts[i]), belowTitles);
    band.keepWithNext = std::ranges::any_of(tables, &Table::keepWithNext);
    return band;
}

}
