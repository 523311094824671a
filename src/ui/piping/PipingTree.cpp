#include "PipingTree.h"

#include "platform/ClicksAndKeys.h"
#include "ui/base/Style.h"

#include <QDrag>
#include <QDragMoveEvent>
#include <QHeaderView>
#include <QLineEdit>
#include <QMimeData>
#include <QPainter>
#include <QScopedValueRollback>
#include <QScrollBar>
#include <algorithm>

PipingTree::PipingTree(const QString &name, const PipingDocument &document)
    : m_model(new PipingTreeModel(document, this))
{
    setObjectName(name);
    setModel(m_model);
    setHeaderHidden(true);
    header()->setStretchLastSection(false);
    setIndentation(12);
    setIconSize({20, 20});
    setUniformRowHeights(true);
    setExpandsOnDoubleClick(false);
    setEditTriggers(SelectedClicked | EditKeyPressed);
    setDragDropMode(DragDrop);
    setDropIndicatorShown(false);

    connect(m_model, &PipingTreeModel::renamed, this, &PipingTree::renamed);
    connect(this, &QTreeView::collapsed, this, [this](const QModelIndex &row) { m_closedKeys += m_model->keyOf(row); });
    connect(this, &QTreeView::expanded, this, [this](const QModelIndex &row) { m_closedKeys -= m_model->keyOf(row); });
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &PipingTree::scrollSidewaysToVisibleRows);
    // If the tree scrolls during a drag, another row comes under the mouse. It must be marked as the target.
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, [this] { viewport()->update(); });
    connect(horizontalScrollBar(), &QScrollBar::actionTriggered, this, [this] { m_userScrolledSideways = true; });
}

void PipingTree::showNetwork(const PipingTreeModel::Captions &caption, const QString &selected)
{
    const QScopedValueRollback showing(m_changedByProgram, true);
    if (!m_model->structureMatchesDocument())
        updateStructure();
    m_model->updateCaptions(caption);
    fitWidthToCaptions();
    if (selected != selectedKey()) {
        const QModelIndex row = indexOf(selected);
        selectionModel()->setCurrentIndex(row, QItemSelectionModel::ClearAndSelect);
        scrollTo(row);
    }
    viewport()->update();
}

// Builds the rows anew. Branches that the user has closed stay closed, and the same rows stay in view.
void PipingTree::updateStructure()
{
    const int top = verticalScrollBar()->value();
    const QSet<QString> closed = m_closedKeys;
    m_closedKeys.clear();
    m_model->updateStructure();
    expandAll();
    for (const QString &key : closed)
        collapse(indexOf(key)); // also adds the key to m_closedKeys again
    executeDelayedItemsLayout();
    verticalScrollBar()->setValue(top);
}

void PipingTree::expandAllAndScrollToTop()
{
    m_closedKeys.clear();
    // If the new network has the same structure as the old one, showNetwork() doesn't rebuild the tree. So branches
    // that the user has closed must be opened here.
    expandAll();
    scrollToTop();
    horizontalScrollBar()->setValue(0);
}

// Finds the width that the longest row needs. Measuring all captions would take too long. So their widths are estimated
// from the number of letters, and only the caption that seems to reach furthest is measured.
void PipingTree::fitWidthToCaptions()
{
    const int character = fontMetrics().averageCharWidth();
    const auto &nodes = m_model->nodes();
    const auto widest = std::ranges::max_element(nodes, {}, [&](const PipingTreeModel::Node &node) {
        return node.level * indentation() + node.caption.size() * character;
    });
    int needed = 0;
    if (widest != nodes.end()) {
        const int reserve = 6 * character;
        needed = widest->level * indentation() + iconSize().width() + fontMetrics().horizontalAdvance(widest->caption)
                 + reserve;
    }
    if (needed != m_neededWidth) {
        m_neededWidth = needed;
        updateGeometries();
    }
}

void PipingTree::updateGeometries()
{
    const QScopedValueRollback showing(m_changedByProgram, true);
    const int top = verticalScrollBar()->value();
    header()->resizeSection(0, std::max(m_neededWidth, viewport()->width()));
    QTreeView::updateGeometries();
    // The user can scroll one row beyond the last element. A click on the empty space there selects the root level.
    if (QScrollBar *bar = verticalScrollBar(); bar->maximum() > 0) {
        bar->setMaximum(bar->maximum() + 1);
        bar->setValue(top);
    }
}

void PipingTree::acceptOpenEditor()
{
    if (state() != EditingState)
        return;
    for (QLineEdit *editor : viewport()->findChildren<QLineEdit *>()) {
        if (!editor->isHidden()) { // a closed editor stays hidden until Qt deletes it
            commitData(editor);
            closeEditor(editor, QAbstractItemDelegate::NoHint);
        }
    }
}

QString PipingTree::selectedKey() const
{
    return m_model->keyOf(selectedIndexes().value(0));
}

void PipingTree::selectionChanged(const QItemSelection &selected, const QItemSelection &deselected)
{
    QTreeView::selectionChanged(selected, deselected);
    if (!m_changedByProgram)
        emit chosen(selectedKey());
}

// Only the left mouse button opens and closes a branch by its arrow. A right click on the arrow opens the menu of its
// row, as anywhere else on the row.
void PipingTree::mousePressEvent(QMouseEvent *event)
{
    m_pressedKey = m_model->keyOf(indexAt(event->position().toPoint()));
    m_sincePress.start();
    m_dragged = false;
    if (event->button() == Qt::LeftButton) {
        QTreeView::mousePressEvent(event);
    } else {
        emit navigated(); // the menu opens before the mouse button is released
        QAbstractItemView::mousePressEvent(event);
    }
    if (!indexAt(event->position().toPoint()).isValid())
        selectionModel()->clear();
}

// Ignores movements during a short click. A drag begins only if the mouse button is held down for longer.
void PipingTree::mouseMoveEvent(QMouseEvent *event)
{
    constexpr int click = 300; // ms
    if (event->buttons() == Qt::NoButton || m_sincePress.hasExpired(click))
        QTreeView::mouseMoveEvent(event);
}

void PipingTree::mouseReleaseEvent(QMouseEvent *event)
{
    if (!m_dragged)
        emit navigated();
    if (event->button() == Qt::LeftButton)
        QTreeView::mouseReleaseEvent(event);
    else
        QAbstractItemView::mouseReleaseEvent(event);
}

void PipingTree::keyPressEvent(QKeyEvent *event)
{
    if (isNavigationKey(*event))
        emit navigated();
    QTreeView::keyPressEvent(event);
}

int PipingTree::iconPosition(const QModelIndex &index) const
{
    return m_model->node(index).level * indentation();
}

bool PipingTree::isInLeftHalf(int left) const
{
    const int fromEdge = left - horizontalScrollBar()->value();
    return fromEdge >= 0 && fromEdge <= viewport()->width() / 2;
}

void PipingTree::scrollSidewaysUntilInLeftHalf(int left)
{
    if (isInLeftHalf(left))
        return;
    horizontalScrollBar()->setValue(left - viewport()->width() / 8);
    m_userScrolledSideways = false;
}

void PipingTree::scrollTo(const QModelIndex &index, ScrollHint hint)
{
    if (!index.isValid())
        return;
    const QScopedValueRollback showing(m_changedByProgram, true);
    const int sideways = horizontalScrollBar()->value();
    QTreeView::scrollTo(index, hint);
    horizontalScrollBar()->setValue(sideways);
    scrollSidewaysUntilInLeftHalf(iconPosition(index));
}

// Scrolls sideways so that the captions of the visible rows stay in view. Called after scrolling up or down: rows are
// indented by their level in the tree, and there can be thousands of levels.
void PipingTree::scrollSidewaysToVisibleRows()
{
    if (m_changedByProgram)
        return; // the program has scrolled, not the user, and looks after the sideways position itself
    const int leftEdge = horizontalScrollBar()->value();
    const int endOfLeftQuarter = leftEdge + viewport()->width() / 4;
    int leftmostIcon = std::numeric_limits<int>::max();
    bool anyCaptionReadable = false;
    const QModelIndex first = indexAt({0, 0});
    const int bottom = viewport()->height();
    for (QModelIndex row = first; row.isValid() && visualRect(row).top() < bottom; row = indexBelow(row)) {
        leftmostIcon = std::min(leftmostIcon, iconPosition(row));
        // A caption that ends in the left quarter of the view has hardly anything left to read.
        const int captionEnd = iconPosition(row) + sizeHintForIndex(row).width();
        anyCaptionReadable |= captionEnd > endOfLeftQuarter;
    }
    // If the user has scrolled to the right to read the ends of long captions, the view stays there.
    const bool readsCaptionEnds = m_userScrolledSideways && leftmostIcon < leftEdge && anyCaptionReadable;
    if (first.isValid() && !readsCaptionEnds)
        scrollSidewaysUntilInLeftHalf(leftmostIcon);
}

// Draws only the arrow of this row. Qt would also draw an empty cell for each level above the row, and
// there can be thousands of levels.
void PipingTree::drawBranches(QPainter *painter, const QRect &area, const QModelIndex &index) const
{
    if (!m_model->hasChildren(index))
        return;
    QStyleOptionViewItem arrow;
    initViewItemOption(&arrow);
    arrow.rect = QRect(area.right() + 1 - indentation(), area.top(), indentation(), area.height());
    arrow.state = QStyle::State_Enabled | QStyle::State_Item | QStyle::State_Children;
    arrow.state.setFlag(QStyle::State_Open, isExpanded(index));
    style()->drawPrimitive(QStyle::PE_IndicatorBranch, &arrow, painter, this);
}

void PipingTree::drawRow(QPainter *painter, const QStyleOptionViewItem &option, const QModelIndex &index) const
{
    QTreeView::drawRow(painter, option, index);
    const bool isDropTarget = m_dragPosition && index == indexAt(*m_dragPosition);
    if (isDropTarget) {
        painter->setPen(colours::accent);
        painter->drawRect(visualRect(index).adjusted(0, 0, -1, -1));
    }
}

// Lets the user drag the element on which the mouse button was pressed. Then reports where the element was dropped.
void PipingTree::startDrag(Qt::DropActions)
{
    const QString key = m_pressedKey;
    if (key.isEmpty())
        return;
    m_dragged = true;
    auto *drag = new QDrag(this);
    drag->setMimeData(new QMimeData);
    drag->mimeData()->setData("application/x-korvane-piping-element", key.toUtf8());
    drag->setPixmap(indexOf(key).data(Qt::DecorationRole).value<QIcon>().pixmap(iconSize()));

    // Moving the element can open a message, and this must not happen before the drag has ended. So dropEvent() only
    // remembers the target.
    m_dropTarget.reset();
    drag->exec(Qt::MoveAction);
    if (m_dropTarget)
        emit dropped(key, *m_dropTarget);
}

// Accepts an element of this tree at any place. If it can't be moved there, a message says why after the drop.
void PipingTree::dragEnterEvent(QDragEnterEvent *event)
{
    event->setAccepted(event->source() == this);
    if (event->isAccepted())
        setState(DraggingState);
}

void PipingTree::dragMoveEvent(QDragMoveEvent *event)
{
    QTreeView::dragMoveEvent(event); // scrolls when the mouse is near an edge
    event->accept();
    setDragPosition(event->position().toPoint());
}

void PipingTree::dragLeaveEvent(QDragLeaveEvent *event)
{
    QTreeView::dragLeaveEvent(event);
    setDragPosition({});
}

void PipingTree::dropEvent(QDropEvent *event)
{
    stopAutoScroll();
    setState(NoState);
    setDragPosition({});
    event->setAccepted(event->source() == this);
    if (event->isAccepted())
        m_dropTarget = m_model->keyOf(indexAt(event->position().toPoint()));
}

// Marks the row at this position as the target of the drag, or no row if the position is empty.
void PipingTree::setDragPosition(std::optional<QPoint> position)
{
    m_dragPosition = position;
    viewport()->update();
}
