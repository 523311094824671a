#pragma once

#include <QPersistentModelIndex>
#include <QTableWidget>

class QComboBox;

// Makes a table look like a list: striped rows without a grid. The user can select one row.
void showAsList(QTableView *table);

// A read-only list with several columns. Words are aligned left, numbers right. To change a row, the user selects it
// and edits its values in separate boxes. Typed letters select a row only while the current column contains words.
class Table : public QTableWidget
{
    Q_OBJECT

public:
    // textColumns: how many columns at the left contain words. The others contain numbers.
    explicit Table(const QString &name, int textColumns = 1);

    void setHeads(const QStringList &heads); // a head can have a second line for the unit
    void setRows(const QList<QStringList> &rows); // keeps the selection
    int selectedRow() const;                 // -1 if no row is selected
    // Makes a double click on a cell select its row and give the focus to the box of its column, in which the value is
    // edited. listOfDisabledBoxes: opens if this box is disabled, because the values follow from the choice in this list.
    void focusOnDoubleClick(const QList<QWidget *> &boxOfColumn, QComboBox *listOfDisabledBoxes = nullptr);
    void keyboardSearch(const QString &typed) override;
    QSize minimumSizeHint() const override;  // wide enough for all numbers, but not for long words

protected:
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    int m_textColumns;
    QList<QWidget *> m_boxOfColumn; // empty if a double click does nothing special
    QComboBox *m_listOfDisabledBoxes = nullptr;
    QPersistentModelIndex m_doubleClicked; // only until the mouse button is released
};
