/*
 * Shows a text table that the user can sort, without moving the rows of the stored table. The
 * model keeps the table as it was given, plus a list of row numbers in the order shown, and cells,
 * selection and shown() are looked up through that list. A new table or a new sort order goes
 * through Rows::change, which resets the model and rebuilds the list. The reset drops the
 * selection, so sortBy notes the selected row by its unsorted number and marks it again
 * afterwards.
 */
#include "ReviewTable.h"

#include "Table.h"

#include <QHeaderView>
#include <QLocale>
#include <QScopedValueRollback>
#include <cmath>
#include <numeric>

// Returns the number at the beginning of a cell: 12.5 for "12.5 gpm", 1.25 for the pipe size 1 1/4". Returns nothing if
// the cell begins with a word.
static std::optional<double> numberAtStart(QString text)
{
    // For 1 1/4", the quote is removed, then "1" adds 1 and "1/4" adds 0.25. For "12.5 gpm", the
    // loop stops at "gpm" and keeps 12.5. An empty cell stops it at once, so the sum stays empty.
    std::optional<double> sum;
    for (const QString &word : text.remove('"').split(' ')) {
        const QStringList fraction = word.split('/');
        bool isNumber = false, isFraction = true;
        const double top = QLocale().toDouble(fraction[0], &isNumber);
        const double bottom = fraction.size() > 1 ? fraction[1].toInt(&isFraction) : 1;
        // The finite check rejects a denominator of 0, and also "inf" and "nan", which Qt reads as
        // numbers. A NaN among the sort keys would break the strict order that sorting needs.
        if (!isNumber || !isFraction || !std::isfinite(top / bottom))
            break;
        sum = sum.value_or(0) + top / bottom;
    }
    return sum;
}

class ReviewTable::Rows : public QAbstractTableModel
{
public:
    using QAbstractTableModel::QAbstractTableModel;

    int rowCount(const QModelIndex &parent) const override { return parent.isValid() ? 0 : int(order.size()); }
    int columnCount(const QModelIndex &parent) const override { return parent.isValid() ? 0 : int(table.heads.size()); }

    QVariant data(const QModelIndex &cell, int role) const override
    {
        if (!cell.isValid()) // on Ctrl+C, Qt asks for the current cell, even if there is none
            return {};
        // The view counts rows as shown, while the table and the icon function use the unsorted
        // number.
        const int row = order[cell.row()];
        if (role == Qt::DisplayRole)
            return table.rows[row][cell.column()];
        if (role == Qt::DecorationRole && cell.column() == 0 && icon)
            return icon(row);
        return role == Qt::TextAlignmentRole ? alignment(cell.column()) : QVariant();
    }

    QVariant headerData(int column, Qt::Orientation orientation, int role) const override
    {
        if (orientation == Qt::Vertical)
            return {};
        if (role == Qt::DisplayRole)
            return table.heads.value(column);
        return role == Qt::TextAlignmentRole ? alignment(column) : QVariant();
    }

    // Runs `work` between the two reset calls, so that the view never reads a half-changed table.
    // The order starts again from 0, 1, 2 and so on before sorting, so rows with equal keys stand
    // as in the table, not as the previous sort left them.
    void change(const std::function<void()> &work)
    {
        beginResetModel();
        work();
        order.resize(table.rows.size());
        std::iota(order.begin(), order.end(), 0);
        if (sortColumn)
            sortRows();
        endResetModel();
    }

    TextTable table;
    int textColumns = 0;
    std::function<QIcon(int)> icon;
    // Empty until sortBy is first called; the rows then stand as in the table.
    std::optional<int> sortColumn;
    Qt::SortOrder direction = Qt::DescendingOrder; // the first click on a column's head makes this ascending
    QList<int> order;                              // the numbers of the table's rows in the order shown

private:
    QVariant alignment(int column) const
    {
        return int((column < textColumns ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter);
    }

    // Sorts the rows by the chosen column. In ascending order, numbers come first, by their value, and words follow in
    // alphabetical order. Descending order is the reverse.
    void sortRows()
    {
        // The keys are indexed by unsorted row number, as are the values in `order`. "12.5 gpm"
        // becomes (12.5, "") and "None" becomes (infinity, "none"), so words compare greater than
        // numbers, and among themselves by their text without regard to case.
        std::vector<std::pair<double, QString>> keys;
        for (const QStringList &row : table.rows) {
            const QString &cell = row[*sortColumn];
            // Columns of words skip the number reading, so there "10" comes before "9".
            const auto number = *sortColumn < textColumns ? std::nullopt : numberAtStart(cell);
            keys.emplace_back(number.value_or(std::numeric_limits<double>::infinity()),
                              number ? QString() : cell.toCaseFolded());
        }
        std::ranges::stable_sort(order, [&](int first, int second) {
            return direction == Qt::AscendingOrder ? keys[first] < keys[second] : keys[second] < keys[first];
        });
    }
};

ReviewTable::ReviewTable(const QString &name) : m_rows(new Rows(this))
{
    setObjectName(name);
    setModel(m_rows);
    showAsList(this);
    setHorizontalScrollMode(ScrollPerPixel);
    connect(horizontalHeader(), &QHeaderView::sectionClicked, this, [this](int column) {
        sortBy(column, m_rows->direction == Qt::AscendingOrder ? Qt::DescendingOrder : Qt::AscendingOrder);
    });
}

void ReviewTable::setTable(const TextTable &table, const Columns &columns)
{
    // Passing the same table again leaves the selection alone, which a reset would clear.
    if (table == m_rows->table)
        return;
    // These members must be set inside the callback, because change() sorts with them as soon as
    // it returns.
    m_rows->change([&] {
        m_rows->table = table;
        m_rows->textColumns = columns.textColumns;
        if (m_rows->sortColumn && columns.sortColumn)
            m_rows->sortColumn = columns.sortColumn;
    });
    fitColumns();
}

void ReviewTable::setRowIcons(std::function<QIcon(int)> icon)
{
    // Set the icons before the table, because fitColumns adds room for them only if the function
    // is already there.
    m_rows->icon = std::move(icon);
}

void ReviewTable::sortBy(int column, Qt::SortOrder order)
{
    // If nothing is selected, this is noRow, and after the reset the call below finds nothing to
    // do.
    const int marked = selectedUnsortedRow();
    m_rows->change([&] {
        m_rows->sortColumn = column;
        m_rows->direction = order;
    });
    selectUnsortedRow(marked);
}

TextTable ReviewTable::shown() const
{
    TextTable table{m_rows->table.heads, {}};
    for (const int row : m_rows->order)
        table.rows.append(m_rows->table.rows[row]);
    return table;
}

int ReviewTable::textColumns() const
{
    return m_rows->textColumns;
}

int ReviewTable::selectedUnsortedRow() const
{
    const QItemSelection selection = selectionModel()->selection();
    // The selection holds the row as shown; `order` turns it into the unsorted number.
    return selection.isEmpty() ? noRow : m_rows->order[selection.first().top()];
}

void ReviewTable::selectUnsortedRow(int unsortedRow)
{
    if (unsortedRow == selectedUnsortedRow())
        return;
    // The selection change below calls selectionChanged() before it returns. The flag stops that
    // from emitting rowChosen, which is meant for choices of the user.
    const QScopedValueRollback marking(m_marking, true);
    const bool scrolls = hasAutoScroll();
    setAutoScroll(false); // otherwise the table would scroll to the selected row
    // A number that isn't in `order`, such as noRow, gives an invalid index, which clears the
    // selection.
    selectionModel()->setCurrentIndex(m_rows->index(int(m_rows->order.indexOf(unsortedRow)), 0),
                                      QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    setAutoScroll(scrolls);
}

void ReviewTable::keyboardSearch(const QString &typed)
{
    const int searched = std::max(currentIndex().column(), 0); // without a current cell, Qt searches the first column
    if (searched < textColumns())
        QTableView::keyboardSearch(typed);
}

void ReviewTable::selectionChanged(const QItemSelection &selected, const QItemSelection &deselected)
{
    QTableView::selectionChanged(selected, deselected);
    // Clearing the selection emits nothing.
    if (!m_marking && selectedUnsortedRow() != noRow)
        emit rowChosen(selectedUnsortedRow());
}

// Sets the width of each column for its longest text. Qt's own function is slow, because it lays out every cell.
void ReviewTable::fitColumns()
{
    const TextTable &table = m_rows->table;
    const int margins = 4 * fontMetrics().averageCharWidth(), iconWidth = 2 * fontMetrics().height();
    for (int column = 0; column < table.heads.size(); ++column) {
        QString longest;
        // Texts are compared by their number of characters, and just the longest one is measured
        // in pixels, once for each column.
        for (const QStringList &row : table.rows) {
            if (row[column].size() > longest.size())
                longest = row[column];
        }
        const int texts = fontMetrics().horizontalAdvance(longest) + (column == 0 && m_rows->icon ? iconWidth : 0);
        // With characters 7 pixels wide on average, a text of 100 pixels gives 100 + 28 = 128. A
        // head that needs 140 pixels wins.
        setColumnWidth(column, std::max(texts + margins, horizontalHeader()->sectionSizeHint(column)));
    }
}
