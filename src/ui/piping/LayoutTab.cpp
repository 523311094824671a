#include "LayoutTab.h"

#include "CircuitMonitor.h"
#include "ElementIcon.h"
#include "OptionMenus.h"
#include "PipingTree.h"
#include "PropertyWindow.h"
#include "TableExport.h"
#include "TreeMenu.h"
#include "frmPiping.h"

#include "core/piping/ElementTexts.h"
#include "core/piping/PumpLinks.h"
#include "platform/ClicksAndKeys.h"
#include "ui/base/Form.h"
#include "ui/base/ReviewTable.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QContextMenuEvent>
#include <QPushButton>
#include <QSplitter>
#include <QStackedWidget>
#include <QToolButton>

using modResource::GetResString;

// The initial sizes of the tree and the property window, in proportion to each other. The first list is for panes side
// by side, the second for one above the other.
static const QList<int> sizesSideBySide{1000, 720}, sizesStacked{1000, 1000};

LayoutTab::LayoutTab(frmPiping &window)
    : m_window(window), m_settings(window.settings()), m_treeMenu(new TreeMenu(window)),
      m_displayMenu(makeDisplayMenu(window)), TreeView1(new PipingTree("TreeView1", window.document())),
      lsvReview(new ReviewTable("lsvReview")), m_views(new QStackedWidget), m_panes(new QSplitter),
      m_sizesInOtherArrangement(sizesStacked)
{
    setObjectName("frmLayout");
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(16, 16, 16, 16);
    column->setSpacing(6);
    auto *commands = new Section("lblPipingTitle(4)", GetResString(Text::LayoutDesignAndOptimization));
    commands->wide(makeCommands());
    column->addWidget(commands);
    column->addWidget(makeCircuitMonitor(window));
    column->addWidget(m_panes, 1);

    m_panes->setObjectName("pbTreeView");
    m_panes->setChildrenCollapsible(false);
    m_panes->setHandleWidth(8);
    m_panes->addWidget(makeElementPane());
    m_panes->addWidget(makePropertyPane());
    m_panes->setSizes(sizesSideBySide);

    connectTree();
    lsvReview->setRowIcons([this](int row) { return elementIcon(m_window.document(), m_reviewKeys.value(row)); });
    connect(lsvReview, &ReviewTable::rowChosen, this, [this](int row) {
        const QString key = m_reviewKeys[row]; // a copy, because select() fills m_reviewKeys anew
        m_window.select(key);
    });
    // eventFilter() handles clicks and keys in the tree and in the review table, such as the right click for the menu.
    for (QWidget *view : QList<QWidget *>{TreeView1, TreeView1->viewport(), lsvReview, lsvReview->viewport()})
        view->installEventFilter(this);
    window.fields.onShow([this] {
        arrangePanes();
        showElements();
    });
}

// Returns the row of buttons above the tree.
QWidget *LayoutTab::makeCommands()
{
    QWidget *calculate = makeCalculateButton();
    QWidget *add = menuButton("cmdTreeMenu", "add", GetResString(Text::Add), m_treeMenu);
    QWidget *purging =
        menuButton("cmdPurgingOptions", "purge", GetResString(Text::PurgingOptions), makePurgingMenu(m_window));
    QToolButton *review = m_window.iconCommand("cmdReview", "summary", Text::Review, [this] {
        m_settings.reviewShown = !m_settings.reviewShown;
        m_settings.displayPanelShown = false; // like most commands, Review closes the panel with the display options
    });
    QWidget *display = menuButton("cmdDisplayOptions", "display", GetResString(Text::Display), m_displayMenu);
    QWidget *exporting = m_window.iconCommand("cmdExportReview", "export", Text::ExportFile, [this] {
        exportTableToChosenFile(*lsvReview, m_window.remarksOnResults());
    });

    FieldSet &fields = m_window.fields;
    review->setCheckable(true);
    fields.onShow([this, review] { review->setChecked(m_settings.reviewShown); });
    fields.control(purging).shownWhile([this] { return m_window.document().flowCase == purgeFlow; });
    fields.control(exporting).shownWhile([this] { return m_settings.reviewShown; });

    auto *commands = new QWidget;
    auto *row = new QHBoxLayout(commands);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    for (QWidget *command : QList<QWidget *>{calculate, add, purging, review, display, exporting})
        row->addWidget(command);
    row->addStretch();
    row->addWidget(makeCircuitMonitorSwitch());
    row->addWidget(makePaneDirectionSwitch());
    return commands;
}

// Returns the button that shows or hides the circuit monitor.
QWidget *LayoutTab::makeCircuitMonitorSwitch()
{
    QToolButton *monitor = settingButton("cmdShowCircuitMonitor", "monitor", "*Toggle Circuit Monitor",
                                         m_settings.circuitMonitorShown);
    monitor->setCheckable(true);
    m_window.fields.onShow([this, monitor] { monitor->setChecked(m_settings.circuitMonitorShown); });
    return monitor;
}

// Returns the button that puts the panes side by side, or one above the other. Its icon shows the arrangement after the
// next click.
QWidget *LayoutTab::makePaneDirectionSwitch()
{
    QToolButton *direction = settingButton("cmdTreeViewPaneDirection", "panes-stacked", "*Toggle View Direction",
                                           m_settings.panesSideBySide);
    m_window.fields.onShow([this, direction, stacked = direction->icon(), beside = QIcon(":/icons/panes-beside.svg")] {
        direction->setIcon(m_settings.panesSideBySide ? stacked : beside);
    });
    return direction;
}

// Returns a button that switches this setting on and off.
QToolButton *LayoutTab::settingButton(const QString &name, const QString &icon, const QString &tip, bool &setting)
{
    QToolButton *made = iconButton(name, icon, tip);
    connect(made, &QToolButton::clicked, this, [this, &setting] { m_window.runCommand([&] { setting = !setting; }); });
    return made;
}

QWidget *LayoutTab::makeCalculateButton()
{
    static constexpr std::array byAutomation{Text::Calculate, Text::AutoFlow, Text::AutoSize};
    return m_window.fields.output(m_window.calculateCommand("cmdCalculate"), [this] {
        return GetResString(byAutomation[size_t(m_window.document().purgeAutomation)]);
    });
}

QToolButton *LayoutTab::menuButton(const QString &name, const QString &icon, const QString &tip, QMenu *menu)
{
    QToolButton *made = iconButton(name, icon, tip);
    connect(made, &QToolButton::clicked, this,
            [this, made, menu] { openMenuAndCloseDisplayPanel(menu, made->mapToGlobal(made->rect().bottomLeft())); });
    return made;
}

// Opens a menu. The panel for the display options closes, as it does for Review and Calculate. Only the tree's menu
// leaves it open.
void LayoutTab::openMenuAndCloseDisplayPanel(QMenu *menu, const QPoint &place)
{
    m_window.runCommand([&] {
        if (menu != m_treeMenu)
            m_settings.displayPanelShown = false;
    });
    menu->popup(place);
}

QWidget *LayoutTab::makeElementPane()
{
    m_views->addWidget(TreeView1);
    m_views->addWidget(lsvReview);
    auto *pane = new QWidget;
    auto *row = new QHBoxLayout(pane);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    row->addWidget(m_views, 1);
    row->addWidget(makeDisplayOptionsPanel(m_window));
    return pane;
}

// Returns the pane with the list of flow cases and, below it, the property window.
QWidget *LayoutTab::makePropertyPane()
{
    auto *flowCase =
        m_window.fields.list("FlowRateTypeCombo", flowCaseNames, &m_window.document().flowCase)
            .withoutInputChanged() // the flow case only selects which results are shown
            .onFinished([this](double formerCase) {
                // A pump's values are replaced by those of the new case, unless the user typed them. They were typed if
                // they differ from the results of the former case.
                applyFlowCaseToPumps(m_window.document(), FlowCase(formerCase));
            })
            .as<QComboBox>();
    // The list itself stores the flow case. chooseFlowCase() does the rest: it shows the tree's selected element in the
    // property window, and switches Auto-Flow and Auto-Size off, or on again for purging. `activated` is also emitted
    // if the user picks the same case again.
    connect(flowCase, &QComboBox::activated, this, [this](int chosen) {
        m_window.runCommand([&] { m_window.chooseFlowCase(FlowCase(chosen)); });
    });

    auto *properties = new PropertyWindow(m_window.document(), [this] { m_window.edited(); });
    m_window.fields.onShow(
        [this, properties] { properties->showElement(m_window.keyInPropertyWindow(), m_window.units()); });
    m_window.onSettle([properties] { properties->settle(); });

    auto *pane = new QWidget;
    pane->setObjectName("pbBottom");
    auto *column = new QVBoxLayout(pane);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(6);
    column->addWidget(flowCase);
    column->addWidget(properties, 1);
    return pane;
}

void LayoutTab::connectTree()
{
    connect(TreeView1, &PipingTree::chosen, &m_window, &frmPiping::select);
    connect(TreeView1, &PipingTree::navigated, m_treeMenu, &TreeMenu::resetPlaceForNewElements);
    connect(TreeView1, &PipingTree::renamed, m_treeMenu, &TreeMenu::renameElement);
    connect(TreeView1, &PipingTree::dropped, m_treeMenu, &TreeMenu::moveBranch);
    // From then on, a click on the name of the selected element doesn't begin to rename it, but F2 still does.
    connect(m_treeMenu, &TreeMenu::circuitAddedAtRootLevel, this,
            [this] { TreeView1->setEditTriggers(QAbstractItemView::EditKeyPressed); });
    connect(&m_window, &frmPiping::networkReplaced, TreeView1, &PipingTree::expandAllAndScrollToTop);
    m_window.onSettle([this] { TreeView1->acceptOpenEditor(); });
}

// Opens the display menu as soon as the view has handled the double click. The first click of a double click on a name
// begins to rename the element, and the view cancels this only then.
void LayoutTab::openDisplayMenuAfterDoubleClick(const QMouseEvent &click)
{
    const QPoint place = click.globalPosition().toPoint();
    QMetaObject::invokeMethod(
        this, [this, place] { openMenuAndCloseDisplayPanel(m_displayMenu, place); }, Qt::QueuedConnection);
}

static bool isClickOrArrowKey(const QEvent &event)
{
    return event.type() == QEvent::MouseButtonPress
           || (event.type() == QEvent::KeyPress && isNavigationKey(static_cast<const QKeyEvent &>(event)));
}

// Handles clicks and keys in the tree and in the review table, before these do. A right click in the tree opens its
// menu. A double click in either of them opens the menu in which the user chooses the quantities to display.
bool LayoutTab::eventFilter(QObject *object, QEvent *event)
{
    const bool inTree = object == TreeView1 || object == TreeView1->viewport();
    if (event->type() == QEvent::ContextMenu && inTree) {
        openMenuAndCloseDisplayPanel(m_treeMenu, static_cast<QContextMenuEvent *>(event)->globalPos());
        return true;
    }
    // New elements go below the selected one. But right after a circuit was added or an element deleted, they go to the
    // same place as that one, until the user clicks or presses an arrow key. For the tree, connectTree() does the same.
    const bool inReview = object == lsvReview || object == lsvReview->viewport();
    if (inReview && isClickOrArrowKey(*event))
        m_treeMenu->resetPlaceForNewElements();
    if (event->type() == QEvent::MouseButtonDblClick) {
        const auto &click = *static_cast<QMouseEvent *>(event);
        const QPoint place = click.position().toPoint();
        const bool onBranchArrow = inTree && place.x() < TreeView1->visualRect(TreeView1->indexAt(place)).left();
        if (click.button() == Qt::LeftButton && !onBranchArrow) // the arrow opens and closes a branch of the tree
            openDisplayMenuAfterDoubleClick(click);
    }
    return false;
}

void LayoutTab::showElements()
{
    const auto caption = [this, units = m_window.units()](const PipingUnit &unit) {
        return elementCaption(unit, m_settings.display, m_window.document().flowCase, units);
    };
    if (m_settings.reviewShown) {
        fillReviewTable();
        m_views->setCurrentWidget(lsvReview);
    } else {
        m_views->setCurrentWidget(TreeView1);
        TreeView1->showNetwork(caption, m_window.selectedKey());
    }
}

void LayoutTab::fillReviewTable()
{
    const ElementReview review = tableOfElements(m_window.document(), m_settings.display, m_window.units());
    m_reviewKeys = review.keys;
    // The last argument is the column by which the new rows are sorted, if the user has sorted the table before. It is
    // the last column with words: the group name if it is shown, or else the element's name.
    lsvReview->setTable(review.table, {.textColumns = review.textColumns, .sortColumn = review.textColumns - 1});
    lsvReview->selectUnsortedRow(int(m_reviewKeys.indexOf(m_window.selectedKey())));
    lsvReview->viewport()->update(); // repaints the icons, which show whether an element has a pump
}

// Puts the panes side by side or one above the other, as the setting says. Each arrangement keeps its own sizes.
void LayoutTab::arrangePanes()
{
    const Qt::Orientation direction = m_settings.panesSideBySide ? Qt::Horizontal : Qt::Vertical;
    if (direction == m_panes->orientation())
        return;
    // Until the tab is shown for the first time, the panes are side by side and have no real sizes.
    const QList<int> presentSizes = isVisible() ? m_panes->sizes() : sizesSideBySide;
    m_panes->setOrientation(direction);
    m_panes->setSizes(m_sizesInOtherArrangement);
    m_sizesInOtherArrangement = presentSizes;
}
