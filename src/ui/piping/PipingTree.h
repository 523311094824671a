#pragma once

#include "PipingTreeModel.h"

#include <QElapsedTimer>
#include <QSet>
#include <QTreeView>
#include <optional>

// The tree of a piping network. It changes nothing itself: it tells what the user did and is shown anew.
//
// A module of N circuits is N + 1 levels deep, so the view follows its rows sideways.
class PipingTree : public QTreeView
{
    Q_OBJECT

public:
    PipingTree(const QString &name, const PipingDocument &document);

    void showNetwork(const PipingTreeModel::Captions &caption, const QString &selectedKey);
    void openAll();  // and goes to the top
    void settle();   // takes the name that is being typed
    QModelIndex indexOf(const QString &key) const { return m_model->indexOf(key); }

    void scrollTo(const QModelIndex &index, ScrollHint hint = EnsureVisible) override;

signals:
    // An empty key stands for the empty space below the rows.
    void chosen(const QString &key);
    void renamed(const QString &key, const QString &name);
    void dropped(const QString &key, const QString &targetKey); // when the drag is over

protected:
    void selectionChanged(const QItemSelection &selected, const QItemSelection &deselected) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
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
    void takeShape();
    void measureCaptions();
    int leftOf(const QModelIndex &index) const; // of its picture, in the scrolled width
    bool isInSight(int left) const;
    void bringIntoSight(int left);
    void followRows();
    void markTarget(std::optional<QPoint> pointer);

    PipingTreeModel *m_model;
    QSet<QString> m_closed;          // keys of the branches that the user closed
    int m_neededWidth = 0;
    bool m_showing = false;          // the program selects and scrolls, not the user
    bool m_scrolledAcross = false;   // by the user
    QString m_pressed; // key of the element under the mouse button
    QElapsedTimer m_sincePress;
    std::optional<QPoint> m_pointer; // during a drag
    std::optional<QString> m_dropTarget;
};
