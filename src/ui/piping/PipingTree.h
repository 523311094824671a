#pragma once

#include "PipingTreeModel.h"

#include <QElapsedTimer>
#include <QSet>
#include <QTreeView>
#include <optional>

// The tree of a piping network. It doesn't change the document. It reports the user's actions by signals, and the
// window then calls showNetwork().
//
// Each section of a header is one level deeper than the section before. So when the user scrolls down, the view also
// scrolls sideways to keep the rows in view.
class PipingTree : public QTreeView
{
    Q_OBJECT

public:
    PipingTree(const QString &name, const PipingDocument &document);

    void showNetwork(const PipingTreeModel::Captions &caption, const QString &selectedKey);
    void expandAllAndScrollToTop();
    void acceptOpenEditor(); // ends renaming and keeps the typed name
    QModelIndex indexOf(const QString &key) const { return m_model->indexOf(key); }

    void scrollTo(const QModelIndex &index, ScrollHint hint = EnsureVisible) override;

signals:
    // The user has selected an element. An empty key means the root level, which the user selects by a click on the
    // empty space below the rows.
    void chosen(const QString &key);
    // The user has clicked anywhere in the tree or has pressed an arrow key, even if the same element stays selected.
    // Dragging an element isn't a click.
    void navigated();
    void renamed(const QString &key, const QString &name);
    // The user has dragged an element to another one, or to the root level if the target key is empty.
    void dropped(const QString &key, const QString &targetKey);

protected:
    void selectionChanged(const QItemSelection &selected, const QItemSelection &deselected) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void updateGeometries() override;
    void drawBranches(QPainter *painter, const QRect &area, const QModelIndex &index) const override;
    void drawRow(QPainter *painter, const QStyleOptionViewItem &option, const QModelIndex &index) const override;

    void startDrag(Qt::DropActions) override;
    void dragEnterEvent(QDragEnterEvent *event) override;
    void dragMoveEvent(QDragMoveEvent *event) override;
    void dragLeaveEvent(QDragLeaveEvent *event) override;
    void dropEvent(QDropEvent *event) override;

private:
    QString selectedKey() const;
    void updateStructure();
    void fitWidthToCaptions();
    // Returns the distance in pixels from the left edge of the whole tree to the row's icon.
    int iconPosition(const QModelIndex &index) const;
    bool isInLeftHalf(int left) const;
    void scrollSidewaysUntilInLeftHalf(int left);
    void scrollSidewaysToVisibleRows();
    void setDragPosition(std::optional<QPoint> position);

    PipingTreeModel *m_model;
    QSet<QString> m_closedKeys; // keys of the elements whose branches the user has closed
    int m_neededWidth = 0;
    bool m_changedByProgram = false;     // true while the program selects or scrolls, not the user
    bool m_userScrolledSideways = false; // whether the user has scrolled sideways since the program last did
    QString m_pressedKey;                // key of the element on which a mouse button was pressed
    QElapsedTimer m_sincePress;
    bool m_dragged = false; // whether the user has dragged an element since the last press
    std::optional<QPoint> m_dragPosition; // position of the mouse during a drag
    std::optional<QString> m_dropTarget;  // key of the element to which another one was just dragged
};
