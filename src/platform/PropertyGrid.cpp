#include "PropertyGrid.h"

#include "ClicksAndKeys.h"
#include "Colours.h"
#include "Dialogs.h"
#include "NumberBox.h"

#include "core/base/RuntimeError.h"

#include <QApplication>
#include <QComboBox>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPointer>
#include <QScopedValueRollback>
#include <QScrollBar>
#include <QStyledItemDelegate>
#include <QTimer>
#include <QTreeWidget>
#include <QVBoxLayout>
#include <algorithm>

enum { NameColumn, ValueColumn, Columns };
// The role under which an item of the tree stores the index of its row in m_rows.
static constexpr int placeRole = Qt::UserRole;

static void setBold(QTreeWidgetItem *item, bool bold)
{
    QFont font;
    font.setBold(bold);
    for (const int column : {NameColumn, ValueColumn})
        item->setFont(column, font);
}

// A list of choices in a row. It stays open after a double click on the row: the first click opens it, and the second
// one would close it again.
class RowList : public QComboBox
{
public:
    using QComboBox::QComboBox;

    void showPopup() override
    {
        QComboBox::showPopup();
        m_doubleClick.setRemainingTime(QApplication::doubleClickInterval());
        view()->window()->installEventFilter(this);
    }

    // Returns whether a key is just choosing an entry while the list is closed. More keys can follow.
    bool isChoosingByKey() const { return m_choosingByKey; }

protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        // The grid closes this list after a choice. It asks isChoosingByKey() and waits if the choice was made by a
        // key, because the user may press more keys.
        const QScopedValueRollback choosing(m_choosingByKey, true);
        const int pause = QApplication::keyboardInputInterval();
        const bool isTyping = m_sinceCharacter.isValid() && !m_sinceCharacter.hasExpired(pause);
        if (event->key() == Qt::Key_Space && isTyping) {
            // The space belongs to an entry such as "1 1/4 in.". Qt would open the list.
            view()->keyboardSearch(" ");
            setCurrentIndex(view()->currentIndex().row());
        } else {
            QComboBox::keyPressEvent(event);
        }
        if (!event->text().isEmpty())
            m_sinceCharacter.start();
    }

private:
    // Gets the mouse events of the opened list's window. These are only clicks beside the entries, which would close
    // the list. They are ignored while they can belong to the double click that opened the list.
    bool eventFilter(QObject *, QEvent *event) override
    {
        switch (event->type()) {
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonDblClick: return !m_doubleClick.hasExpired();
        // The release of the mouse button is always ignored. If the click is meant to close the list, the press has
        // already closed it.
        case QEvent::MouseButtonRelease: return true;
        default: return false;
        }
    }

    QDeadlineTimer m_doubleClick;
    QElapsedTimer m_sinceCharacter;
    bool m_choosingByKey = false;
};

class PropertyGrid::Editors : public QStyledItemDelegate
{
public:
    explicit Editors(PropertyGrid &grid) : QStyledItemDelegate(&grid), m_grid(grid) {}

    QWidget *openEditor() const { return m_editor; }
    bool opensLists = true; // whether a list shows its entries as soon as it is made

    QWidget *createEditor(QWidget *parent, const QStyleOptionViewItem &, const QModelIndex &index) const override
    {
        m_place = index.siblingAtColumn(NameColumn).data(placeRole).toInt();
        m_row = m_grid.m_rows.at(m_place);
        if (m_row.choices.isEmpty())
            m_editor = newBox(parent);
        else
            m_editor = newList(parent);
        return m_editor;
    }

    // Does nothing, so that the text in an open editor stays. Qt calls this whenever the rows are shown again, and the
    // user may be typing.
    void setEditorData(QWidget *, const QModelIndex &) const override {}

    void setModelData(QWidget *editor, QAbstractItemModel *, const QModelIndex &) const override
    {
        const auto *list = qobject_cast<QComboBox *>(editor);
        const QString text = list ? list->currentText() : static_cast<QLineEdit *>(editor)->text();
        const bool isEmptiedName = m_row.isName && text.trimmed().isEmpty();
        // An unchanged text isn't stored. The text of a number is rounded, so storing it would change the number. If
        // the user has deleted a name, the former name comes back.
        if (text != m_row.value && !isEmptiedName)
            m_grid.m_entry = {m_place, m_row, text, list ? list->currentIndex() : -1};
    }

    void updateEditorGeometry(QWidget *editor, const QStyleOptionViewItem &option, const QModelIndex &) const override
    {
        editor->setGeometry(option.rect);
    }

    QSize sizeHint(const QStyleOptionViewItem &option, const QModelIndex &index) const override
    {
        return QStyledItemDelegate::sizeHint(option, index).expandedTo({0, option.fontMetrics.height() + 7});
    }

protected:
    // Closes an editor just before it loses the focus. The focus goes to the grid first, so the window remembers the
    // grid as its last control, not the closed editor. QApplication::focusChanged is blocked meanwhile: the workspace
    // would answer this signal by bringing the window back to the front, although the user is leaving it.
    bool eventFilter(QObject *editor, QEvent *event) override
    {
        // While a popup is open, the editor stays open: the focus only goes to the editor's own list.
        if (event->type() == QEvent::FocusAboutToChange && !QApplication::activePopupWidget()) {
            const QSignalBlocker silent(qApp);
            m_grid.settle();
        }
        // A closed list doesn't use Enter, so the tree gets this key and closes the editor.
        const bool isKey = event->type() == QEvent::KeyPress;
        if (isKey && isEnter(*static_cast<QKeyEvent *>(event)) && qobject_cast<QComboBox *>(editor))
            return false;
        return QStyledItemDelegate::eventFilter(editor, event);
    }

private:
    QLineEdit *newBox(QWidget *parent) const
    {
        QLineEdit *box = m_row.isNumber ? new NumberBox({}) : new QLineEdit;
        box->setParent(parent);
        box->setAlignment(Qt::AlignLeft);
        box->setText(m_row.value);
        return box;
    }

    QComboBox *newList(QWidget *parent) const
    {
        auto *list = new RowList(parent);
        list->addItems(m_row.choices);
        list->setCurrentIndex(int(m_row.choices.indexOf(m_row.value)));
        list->setMaxVisibleItems(16);
        list->view()->setMinimumWidth(list->sizeHint().width());
        connect(list, &QComboBox::activated, &m_grid, [this, list] {
            if (!list->isChoosingByKey())
                QMetaObject::invokeMethod(&m_grid, &PropertyGrid::settle, Qt::QueuedConnection);
        });
        if (opensLists) {
            // The entries are shown a moment later, because the list has no position yet.
            QTimer::singleShot(0, list, [list] {
                if (list->isVisible())
                    list->showPopup();
            });
        }
        return list;
    }

    PropertyGrid &m_grid;
    mutable QPointer<QWidget> m_editor;
    mutable PropertyRow m_row;
    mutable int m_place = 0;
};

class PropertyGrid::Tree : public QTreeWidget
{
public:
    explicit Tree(PropertyGrid &grid) : m_grid(grid), m_editors(new Editors(grid))
    {
        setColumnCount(Columns);
        setHeaderHidden(true);
        header()->setStretchLastSection(false);
        header()->setSectionResizeMode(NameColumn, QHeaderView::Stretch);
        setIndentation(12);
        setUniformRowHeights(true);
        // Long names are shortened in the middle, because many of them differ only at their ends.
        setTextElideMode(Qt::ElideMiddle);
        setExpandsOnDoubleClick(false);
        setItemDelegate(m_editors);
        setEditTriggers(EditKeyPressed | AnyKeyPressed);
        connect(this, &QTreeWidget::itemClicked, this, &Tree::toggleOrEdit);
    }

    void settle()
    {
        if (QWidget *editor = m_editors->openEditor(); editor && state() == EditingState) {
            commitData(editor);
            closeEditor(editor, QAbstractItemDelegate::NoHint);
        }
    }

    QSize sizeHint() const override { return {fontMetrics().averageCharWidth() * 68, fontMetrics().height() * 12}; }

protected:
    bool edit(const QModelIndex &index, EditTrigger trigger, QEvent *event) override
    {
        // The user has typed a character, which chooses an entry if the row has a list.
        if (trigger == AnyKeyPressed)
            return editWithListClosed(index, trigger, event);
        return QTreeWidget::edit(index.siblingAtColumn(ValueColumn), trigger, event);
    }

    // Closes the editor first and then applies its value, because a new value can change the rows. Enter and Tab then
    // open the editor of the next row.
    void closeEditor(QWidget *editor, QAbstractItemDelegate::EndEditHint hint) override
    {
        QTreeWidget::closeEditor(editor, QAbstractItemDelegate::NoHint);
        // If the editor was closed with Escape, the next Tab leaves the grid.
        m_tabEditsNext = hint != QAbstractItemDelegate::RevertModelCache;
        if (!m_grid.applyEntryOrShowRefusal())
            return;
        if (hint == QAbstractItemDelegate::EditNextItem || hint == QAbstractItemDelegate::SubmitModelCache) // Enter
            editNext(true);
        else if (hint == QAbstractItemDelegate::EditPreviousItem)
            editNext(false);
    }

    bool focusNextPrevChild(bool next) override
    {
        if (!m_tabEditsNext)
            return QTreeWidget::focusNextPrevChild(next);
        editNext(next);
        return true;
    }

    void focusInEvent(QFocusEvent *event) override
    {
        if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason)
            m_tabEditsNext = false;
        QTreeWidget::focusInEvent(event);
    }

    void currentChanged(const QModelIndex &current, const QModelIndex &previous) override
    {
        settle();
        QTreeWidget::currentChanged(current, previous);
    }

    void keyPressEvent(QKeyEvent *event) override
    {
        auto *list = qobject_cast<QComboBox *>(m_editors->openEditor());
        if (!isEnter(*event) || !currentItem()) {
            QTreeWidget::keyPressEvent(event);
        } else if (state() != EditingState) {
            toggleOrEdit(currentItem());
        } else if (list) { // boxes handle Enter themselves
            commitData(list);
            closeEditor(list, QAbstractItemDelegate::SubmitModelCache);
        }
    }

    void resizeEvent(QResizeEvent *event) override
    {
        // Values get two fifths of the width, but at most 21 characters. In a wide grid, names get at most 52
        // characters and values get all the rest.
        const int width = viewport()->width(), character = fontMetrics().averageCharWidth();
        const int usualWidth = std::min(width * 2 / 5, 21 * character), besideLongNames = width - 52 * character;
        setColumnWidth(ValueColumn, std::max(usualWidth, besideLongNames));
        QTreeWidget::resizeEvent(event);
    }

private:
    // Opens the editor of the next or previous row that can be edited. If there is none, the focus leaves the grid.
    void editNext(bool down)
    {
        QTreeWidgetItem *next = nextEditable(down);
        if (!next) {
            QTreeWidget::focusNextPrevChild(down);
            return;
        }
        setCurrentItem(next);
        editWithListClosed(indexFromItem(next), AllEditTriggers, nullptr);
    }

    // Searches the categories that are open. The first row follows the last one, and the search ends with the row where
    // it began. Returns null if no row can be edited.
    QTreeWidgetItem *nextEditable(bool down) const
    {
        QTreeWidgetItem *start = currentItem() ? currentItem() : topLevelItem(0);
        if (start && start->parent() && !start->parent()->isExpanded())
            start = start->parent();
        QTreeWidgetItem *item = start;
        while (item) {
            QTreeWidgetItem *beside = down ? itemBelow(item) : itemAbove(item);
            item = beside ? beside : down ? topLevelItem(0) : lastRow();
            if (item->flags() & Qt::ItemIsEditable)
                return item;
            if (item == start)
                return nullptr;
        }
        return nullptr;
    }

    // Opens the row's editor. If this is a list, it stays closed, and the user can choose with keys.
    bool editWithListClosed(const QModelIndex &index, EditTrigger trigger, QEvent *event)
    {
        const QScopedValueRollback closed(m_editors->opensLists, false);
        return QTreeWidget::edit(index.siblingAtColumn(ValueColumn), trigger, event);
    }

    QTreeWidgetItem *lastRow() const
    {
        QTreeWidgetItem *category = topLevelItem(topLevelItemCount() - 1);
        return category->isExpanded() ? category->child(category->childCount() - 1) : category;
    }

    void toggleOrEdit(QTreeWidgetItem *item)
    {
        if (!item->parent())
            item->setExpanded(!item->isExpanded());
        else
            edit(indexFromItem(item), AllEditTriggers, nullptr);
    }

    PropertyGrid &m_grid;
    Editors *m_editors;
    bool m_tabEditsNext = false; // whether Tab goes to the next value; if not, it leaves the grid
};

PropertyGrid::PropertyGrid(const QString &name)
    : m_tree(new Tree(*this)), m_title(new QLabel), m_description(new QLabel)
{
    setObjectName(name);
    m_title->setObjectName(name + ".title");
    m_description->setObjectName(name + ".description");
    QFont bold;
    bold.setBold(true);
    m_title->setFont(bold);
    m_description->setWordWrap(true);
    m_description->setAlignment(Qt::AlignTop);
    m_description->setFixedHeight(2 * fontMetrics().lineSpacing() + 2);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(6);
    column->addWidget(m_tree, 1);
    auto *explanation = new QFrame;
    explanation->setProperty("sheet", true);
    column->addWidget(explanation);
    auto *lines = new QVBoxLayout(explanation);
    lines->setContentsMargins(7, 4, 7, 4);
    lines->setSpacing(4);
    for (QLabel *label : {m_title, m_description}) {
        label->setTextFormat(Qt::PlainText);
        // With this policy, a long text doesn't widen the grid.
        label->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        lines->addWidget(label);
    }
    connect(m_tree, &QTreeWidget::currentItemChanged, this, &PropertyGrid::showExplanation);
}

PropertyGrid::~PropertyGrid()
{
    m_tree->disconnect(this);
    // Deletes the object with the editors first. Otherwise an open editor would pass its value to a grid that is
    // already destroyed.
    delete m_tree->itemDelegate();
    delete m_tree;
}

void PropertyGrid::showRows(std::vector<PropertyRow> rows)
{
    // If each row has the same category as before, the tree keeps its items and only their texts change.
    const bool sameCategories = std::ranges::equal(rows, m_rows, {}, &PropertyRow::category, &PropertyRow::category);
    m_rows = std::move(rows);
    if (!sameCategories)
        remakeItems();
    for (size_t place = 0; place < m_rows.size(); ++place)
        updateRowItem(place);
    showExplanation(m_tree->currentItem());
}

// Makes the items of the tree anew. The items of the rows have no texts yet: updateRowItem() sets them afterwards. The
// same categories are open as before, the same row is selected, and the scroll bar stays where it is.
void PropertyGrid::remakeItems()
{
    QStringList open;
    for (int place = 0; place < m_tree->topLevelItemCount(); ++place) {
        if (const QTreeWidgetItem *category = m_tree->topLevelItem(place); category->isExpanded())
            open.append(category->text(NameColumn));
    }
    const QString selectedName = m_tree->currentItem() ? m_tree->currentItem()->text(NameColumn) : QString();
    const int scrolled = m_tree->verticalScrollBar()->value();

    const QSignalBlocker blocked(m_tree);
    m_tree->clear();
    m_items.clear();
    QHash<QString, QTreeWidgetItem *> categories;
    for (const PropertyRow &row : m_rows) {
        QTreeWidgetItem *&category = categories[row.category];
        if (!category) {
            category = new QTreeWidgetItem(m_tree, {row.category});
            category->setFirstColumnSpanned(true);
            category->setBackground(NameColumn, colours::window);
            category->setExpanded(open.contains(row.category));
            setBold(category, true);
        }
        auto *item = new QTreeWidgetItem(category);
        item->setData(NameColumn, placeRole, int(m_items.size()));
        m_items.push_back(item);
        if (row.name == selectedName && category->isExpanded()) // selecting a row would open a closed category
            m_tree->setCurrentItem(item);
    }
    m_tree->doItemsLayout();
    m_tree->verticalScrollBar()->setValue(scrolled);
}

void PropertyGrid::updateRowItem(size_t place)
{
    const PropertyRow &row = m_rows[place];
    QTreeWidgetItem *item = m_items[place];
    item->setText(NameColumn, row.name);
    item->setText(ValueColumn, row.value);
    item->setToolTip(NameColumn, row.name);
    const bool isEditable = row.set != nullptr;
    item->setForeground(ValueColumn, isEditable ? colours::text : colours::muted);
    item->setFlags(item->flags().setFlag(Qt::ItemIsEditable, isEditable));
}

void PropertyGrid::showExplanation(const QTreeWidgetItem *item)
{
    const PropertyRow *row = item && item->parent() ? &m_rows.at(item->data(NameColumn, placeRole).toInt()) : nullptr;
    m_title->setText(row ? row->title : QString());
    m_description->setText(row ? row->description : QString());
}

void PropertyGrid::clearChangeMarks()
{
    for (QTreeWidgetItem *item : m_items)
        setBold(item, false);
}

void PropertyGrid::settle()
{
    m_tree->settle();
}

bool PropertyGrid::applyEntryOrShowRefusal()
{
    const std::optional<Entry> entry = std::exchange(m_entry, {});
    if (!entry)
        return true;
    try {
        entry->row.set(entry->text, entry->choice);
    } catch (...) {
        // The message opens a moment later, because the focus may just be moving to another control.
        QMetaObject::invokeMethod(this, [text = currentError().message()] { message(text); }, Qt::QueuedConnection);
        return false;
    }
    setBold(m_items.at(entry->place), true);
    emit edited();
    return true;
}
