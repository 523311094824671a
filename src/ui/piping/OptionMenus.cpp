/*
 * Builds the menus and the panel in which the user ticks what the Layout tab displays and how
 * purging is adjusted automatically. The display menu and the panel are filled from one list of
 * options, whose pointers lead into the window's settings, so a tick made in one also appears in
 * the other. A tick in a menu is stored through the window's runCommand(), and callbacks
 * registered with the window's fields bring the ticks up to date again. The purging ticks have no
 * variables of their own but are worked out from one state in the document.
 */
#include "OptionMenus.h"

#include "frmPiping.h"

#include "core/piping/ElementTexts.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QLayout>
#include <QMenu>
#include <QPushButton>

using modResource::GetResString;

namespace {
// The menu items and check boxes keep `chosen`, so the setting it points to must outlive them and
// stay in place.
struct Option {
    QString menuItem, checkBox, caption;
    bool *chosen;
};
}

// Returns the options for what the Layout tab displays, in three groups: kinds of elements, pipes, and quantities.
static QList<QList<Option>> displayOptions(DisplayOptions &display)
{
    // The order must follow DisplayQuantity, because one index picks the menu item, the caption
    // and the setting. Index 0, for example, joins "mnuDisplayPipeSize" with the check box
    // numbered 1.
    static constexpr std::array quantityItems{
        "mnuDisplayPipeSize", "mnuDisplayPipeType",     "mnuDisplayLength",
        "mnuDisplayFlowRate", "mnuDisplayVelocity",     "mnuDisplayReynoldsNumber",
        "mnuDisplayVolume",   "mnuDisplayPressureDrop", "mnuDisplayTotalBranchPressureDrop",
        "mnuDisplayGroupName"};
    // This catches a missing or surplus name, but not two names in the wrong order.
    static_assert(quantityItems.size() == displayQuantityCount);
    QList<Option> quantities;
    for (int which = 0; which < displayQuantityCount; ++which)
        quantities.append({quantityItems[which], elementName("lsvMultiSelect", which + 1),
                           displayQuantityName(DisplayQuantity(which)), &display.quantities[which]});
    const QString pipe = GetResString(Text::Pipe);
    // The second pipe is in parentheses, like its values in the tree.
    return {{{"mnuDisplayPipePair", "chkUnitType(0)", GetResString(Text::PipePair), &display.pipePairs},
             {"mnuDisplayCircuit", "chkUnitType(1)", GetResString(Text::Circuit), &display.circuits}},
            {{"mnuDisplaySupply", "chkPipeNumber(0)", pipe + " 1", &display.pipes[supplyPipe]},
             {"mnuDisplayReturn", "chkPipeNumber(1)", '(' + pipe + " 2)", &display.pipes[returnPipe]}},
            quantities};
}

static QMenu *makeMenu(frmPiping &window, const QString &name)
{
    auto *menu = new QMenu(&window);
    menu->setObjectName(name);
    return menu;
}

// The tick is stored as a number: 1 for on, 0 for off. When it is shown, a value other than 0
// counts as on.
static QAction *addCheckItem(frmPiping &window, QMenu *menu, const QString &name, const QString &caption,
                             const FieldValue &tick)
{
    QAction *item = menu->addAction(caption);
    item->setObjectName(name);
    item->setCheckable(true);
    // Qt emits triggered() when the user picks the item, but not when setChecked() is called. So
    // showing the stored value below doesn't store it again.
    QObject::connect(item, &QAction::triggered, &window,
                     [&window, tick](bool on) { window.runCommand([&] { tick.store(double(on)); }); });
    window.fields.onShow([item, tick] { item->setChecked(std::get<double>(tick.read()) != 0); });
    return item;
}

QMenu *makeDisplayMenu(frmPiping &window)
{
    LayoutSettings &settings = window.settings();
    QMenu *menu = makeMenu(window, "mnuPipingDisplayOptionsPopup");
    addCheckItem(window, menu, "mnuDisplayMultiSelect", GetResString(Text::MultiSelect), &settings.displayPanelShown);
    addCheckItem(window, menu, "mnuDisplayReview", GetResString(Text::Review), &settings.reviewShown);
    for (const QList<Option> &group : displayOptions(settings.display)) {
        menu->addSeparator();
        for (const Option &option : group)
            addCheckItem(window, menu, option.menuItem, option.caption, option.chosen);
    }
    return menu;
}

QWidget *makeDisplayOptionsPanel(frmPiping &window)
{
    LayoutSettings &settings = window.settings();
    auto *panel = new Page("frmMultiSelect", 1);
    panel->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Ignored);
    panel->widget()->layout()->setContentsMargins(16, 0, 8, 0); // narrow and low enough for the usual window
    // These options have a FieldSet of their own, because they don't belong to the document. An entry in the window's
    // fields would mark the document as modified.
    auto *ticks = new FieldSet(panel);
    QObject::connect(ticks, &FieldSet::changed, &window, &frmPiping::refresh);
    // The panel's own fields are shown along with the window's. Without this, a tick changed in
    // the menu wouldn't appear in the panel.
    window.fields.onShow([ticks] { ticks->show(); });

    Rows options(*ticks, panel->left(), "frmMultiSelectInside", Text::LayoutDisplayOptions);
    for (const QList<Option> &group : displayOptions(settings.display)) {
        for (const Option &option : group)
            options.check(option.checkBox, option.caption, option.chosen);
        options.gap();
    }
    // This clears the same flag that the menu item "mnuDisplayMultiSelect" switches, and the
    // condition below then hides the panel.
    options.button("lblCloseMultiSelect", Text::Close, [&window] {
        window.settings().displayPanelShown = false;
        window.refresh();
    });
    window.fields.control(panel).shownWhile([&settings] { return settings.displayPanelShown; });
    return panel;
}

// Switching this off stores None, so it also ends automatic sizing if the state was FlowAndSize.
FieldValue autoFlowValue(frmPiping &window)
{
    return {[&window] { return window.document().purgeAutomation != PurgeAutomation::None; },
            [&window](bool on) { window.setPurgeAutomation(on ? PurgeAutomation::Flow : PurgeAutomation::None); }};
}

// Switching this off goes back to Flow, not to None, so the flow is still adjusted. From None,
// that would switch the flow adjustment on.
FieldValue autoSizeValue(frmPiping &window)
{
    return {
        [&window] { return window.document().purgeAutomation == PurgeAutomation::FlowAndSize; },
        [&window](bool on) { window.setPurgeAutomation(on ? PurgeAutomation::FlowAndSize : PurgeAutomation::Flow); }};
}

QMenu *makePurgingMenu(frmPiping &window)
{
    QMenu *menu = makeMenu(window, "mnuPurgingOptionsPopup");
    QAction *flow = addCheckItem(window, menu, "mnuPurgingAutoAdjustFlowRate",
                                 GetResString(Text::AutoAdjustPurgingFlowRate), autoFlowValue(window));
    QAction *size = addCheckItem(window, menu, "mnuPurgingAutoSizeHeaders", GetResString(Text::AutoSizeHeaders),
                                 autoSizeValue(window));
    // Sizing can be chosen only while the flow item is ticked. The callback that updates that tick
    // is registered earlier, in addCheckItem().
    window.fields.onShow([flow, size] { size->setEnabled(flow->isChecked()); });
    return menu;
}
