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

// The Layout tab, where the user builds the network and reads its results. It has the commands, the circuit monitor,
// the elements as a tree or as a review table, and the property window of the selected element.
class LayoutTab : public QWidget
{
    Q_OBJECT

public:
    explicit LayoutTab(frmPiping &window);

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    QWidget *makeCommands();
    QWidget *makeCircuitMonitorSwitch();
    QWidget *makePaneDirectionSwitch();
    QToolButton *settingButton(const QString &name, const QString &icon, const QString &tip, bool &setting);
    QWidget *makeCalculateButton();
    QToolButton *menuButton(const QString &name, const QString &icon, const QString &tip, QMenu *menu);
    QWidget *makeElementPane();
    QWidget *makePropertyPane();
    void connectTree();
    void openMenuAndCloseDisplayPanel(QMenu *menu, const QPoint &place);
    void openDisplayMenuAfterDoubleClick(const QMouseEvent &click);
    void showElements();
    void fillReviewTable();
    void arrangePanes();

    frmPiping &m_window;
    LayoutSettings &m_settings;
    TreeMenu *m_treeMenu;
    QMenu *m_displayMenu;
    PipingTree *TreeView1;
    ReviewTable *lsvReview;
    QStringList m_reviewKeys; // keys of the elements in the review table, row by row
    QStackedWidget *m_views;
    QSplitter *m_panes;
    // The panes are side by side or one above the other. These are their sizes in the arrangement that isn't shown now.
    QList<int> m_sizesInOtherArrangement;
};
