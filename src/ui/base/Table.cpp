#include "Table.h"

#include "EnterKey.h"

#include <QComboBox>
#include <QGuiApplication>
#include <QHeaderView>
#include <QSignalBlocker>

void showAsList(QTableView *table)
{
    table->setShowGrid(false);
    table->setAlternatingRowColors(true);
    table->setSelectionBehavior(QTableView::SelectRows);
    table->setSelectionMode(QTableView::SingleSelection);
    table->setTabKeyNavigation(false);
    table->setWordWrap(false);
    table->verticalHeader()->hide();
    table->verticalHeader()->setDefaultSectionSize(table->fontMetrics().height() + 8);
    table->horizontalHeader()->setHighlightSections(false);
}

Table::Table(const QString &name, int textColumns) : m_textColumns(textColumns)
{
    setObjectName(name);
    showAsList(this);
    setEditTriggers(NoEditTriggers);
    horizontalHeader()->setSectionsClickable(false);
}

void Table::setHeads(const QStringList &heads)
{
    if (columnCount() != heads.size()) {
        setColumnCount(int(heads.size()));
        for (int column = 0; column < heads.size(); ++column) {
            // Columns of words take the free room. In a table of numbers, all columns share it.
            const bool takesFreeRoom = column < m_textColumns || m_textColumns == 0;
            horizontalHeader()->setSectionResizeMode(
                column, takesFreeRoom ? QHeaderView::Stretch : QHeaderView::ResizeToContents);
        }
    }
    for (int column = 0; column < heads.size(); ++column) {
        auto *head = new QTableWidgetItem(heads[column]);
        head->setTextAlignment((column < m_textColumns ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter);
        setHorizontalHeaderItem(column, head);
    }
    updateGeometry();
}

void Table::setRows(const QList<QStringList> &rows)
{
    const QSignalBlocker blocked(this);
    setRowCount(int(rows.size()));
    for (int row = 0; row < rows.size(); ++row) {
        for (int column = 0; column < rows[row].size(); ++column) {
            QTableWidgetItem *cell = item(row, column);
            if (!cell) {
                cell = new QTableWidgetItem;
                cell->setTextAlignment((column < m_textColumns ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter);
                setItem(row, column, cell);
            }
            cell->setText(rows[row][column]);
        }
    }
}

int Table::selectedRow() const
{
    const auto rows = selectionModel()->selectedRows();
    return rows.isEmpty() ? -1 : rows.first().row();
}

void Table::focusOnDoubleClick(const QList<QWidget *> &boxOfColumn, QComboBox *listOfDisabledBoxes)
{
    m_boxOfColumn = boxOfColumn;
    m_listOfDisabledBoxes = listOfDisabledBoxes;
    connect(this, &Table::doubleClicked, this, [this](const QModelIndex &cell) {
        if (QGuiApplication::keyboardModifiers() == Qt::NoModifier) // with Ctrl or Shift, the user selects several rows
            m_doubleClicked = cell;
    });
}

// Gives the focus to the box of the cell that was double-clicked. This must wait until the mouse button is released,
// because Qt selects other rows if the mouse moves before.
void Table::mouseReleaseEvent(QMouseEvent *event)
{
    QTableWidget::mouseReleaseEvent(event);
    const QPersistentModelIndex cell = std::exchange(m_doubleClicked, {});
    if (!cell.isValid())
        return;
    selectionModel()->setCurrentIndex(cell, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    QWidget *box = m_boxOfColumn[cell.column()];
    if (box->isEnabled() || !m_listOfDisabledBoxes)
        return focusInput(box);
    focusInput(m_listOfDisabledBoxes);
    m_listOfDisabledBoxes->showPopup(); // so the user sees that a number can't be typed here
}

// Selects the next row whose cell in the current column begins with the typed letters. Digits that were meant for a box
// must not select another row, so columns of numbers aren't searched.
void Table::keyboardSearch(const QString &typed)
{
    const int searched = std::max(currentColumn(), 0); // without a current cell, Qt searches the first column
    if (searched < m_textColumns)
        QTableWidget::keyboardSearch(typed);
}

QSize Table::minimumSizeHint() const
{
    const int leastForWords = 14 * fontMetrics().averageCharWidth();
    int width = 2 * frameWidth();
    for (int column = 0; column < columnCount(); ++column)
        width += std::max(horizontalHeader()->sectionSizeHint(column),
                          column < m_textColumns ? leastForWords : sizeHintForColumn(column));
    return {width, QTableWidget::minimumSizeHint().height()};
}
