#pragma once

#include <QWidget>

class frmPiping;
class PipingTree;
class QMenu;
class QSplitter;
class QStackedWidget;
class QToolButton;
class ReviewTable;
class TreeMenu;
struct LayoutSettings;

// Where the network is built and its results are read: commands, the circuit monitor, and the tree or the review table
// beside the property window.
class LayoutTab : public QWidget
{
    Q_OBJECT

public:
    explicit LayoutTab(frmPiping &window);

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    QLayout *makeCommands();
    QWidget *makeCalculateButton();
    QToolButton *menuButton(const QString &name, const QString &icon, const QString &tip, QMenu *menu);
    QWidget *makeElementPane();
    QWidget *makePropertyPane();
    void connectTree();
    void openMenu(QMenu *menu, const QPoint &place);
    void showElements();
    void showReview();
    void arrangePanes();

    frmPiping &m_window;
    LayoutSettings &m_settings;
    TreeMenu *m_treeMenu;
    QMenu *m_displayMenu;
    PipingTree *TreeView1;
    ReviewTable *lsvReview;
    QStringList m_reviewKeys; // of its rows
    QStackedWidget *m_views;
    QSplitter *m_panes;
    QList<int> m_otherSizes; // of the panes in the other direction
};
