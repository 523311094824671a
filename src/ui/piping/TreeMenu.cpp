/*
 * Fills the menu of the piping tree and applies its commands to the document. targetOf() finds the
 * element for a command, both when the item is enabled or disabled and when it runs, so the two
 * agree. Commands that add, paste or move elements end in acceptPlacedOrShowRefusal(), which
 * updates the window or shows why nothing was done. Between commands, the menu remembers the keys
 * of the copied element, of the circuit added last and of the parent of the element deleted last.
 */
#include "TreeMenu.h"

#include "frmGHXModuleOptions.h"
#include "frmPipeAndFittingManager.h"
#include "frmPiping.h"

#include "core/piping/PumpLinks.h"
#include "platform/Dialogs.h"

TreeMenu::TreeMenu(frmPiping &window) : QMenu(&window), m_window(window), m_document(window.document())
{
    setObjectName("mnuPipingPopup");
    using enum TreeCommand;
    addCommand("mnuAddPipePair", Text::AddNewPipePair, AddPipePair);
    addCommand("mnuAddReverseReturnPipePair", Text::AddNewReverseReturnPipePair, AddReverseReturnPipePair);
    addCommand("mnuAddCircuit", Text::AddNewCircuit, AddCircuit);
    addSeparator();
    addCommand("mnuAddGHXModule", Text::AddNewGHXModule, AddGHXModule);
    addCommand("mnuAddSubheader", Text::AddNewManifold, AddManifold);
    addCommand("mnuAddPreSubheader", Text::AddNewUltraManifold, AddUltraManifold);
    addSeparator();
    addCommand("mnuPipeAndFittingManager", Text::PipeAndFittingManager, ManagePipesAndFittings);
    addSeparator();
    addCommand("mnuCopyNode", Text::CopySelection, Copy);
    addCommand("mnuPasteNode", Text::PasteSelection, Paste);
    addCommand("mnuDeleteNode", Text::Delete, Delete);
    addSeparator();
    addCommand("mnuAddCirculationPump", Text::AddCirculationPump, AddCirculationPump);
    addCommand("mnuRemoveCirculationPump", Text::RemoveCirculationPump, RemoveCirculationPump);
    // The remembered keys belong to the former network. In the new one they could be missing or
    // mean other elements.
    connect(&window, &frmPiping::networkReplaced, this, [this] {
        m_copiedKey.clear();
        resetPlaceForNewElements();
    });
}

void TreeMenu::resetPlaceForNewElements()
{
    // The copied key is kept, so Paste remains possible after this.
    m_addedCircuit.clear();
    m_parentOfDeleted.clear();
}

void TreeMenu::addCommand(const char *name, Text caption, TreeCommand command)
{
    QAction *item = addAction(modResource::GetResString(caption), this, [this, command] {
        m_window.runCommand([&] { run(command, targetOf(command)); });
    });
    item->setObjectName(name);
    m_window.fields.onShow([this, item, command] {
        item->setEnabled(isOffered(command, m_document, targetOf(command), !m_copiedKey.isEmpty()));
    });
}

// The network must contain an element with this key. For an element at the root level the result
// is empty, like the key that stands for that level.
static QString parentKey(const PipingNetwork &network, const QString &key)
{
    const int parent = network.find(key)->parent;
    return parent == PipingNetwork::none ? QString() : network.units[parent].key;
}

// Returns the key of the element to which the command applies. It is empty for the root level.
QString TreeMenu::targetOf(TreeCommand command) const
{
    const QString selected = m_window.selectedKey();
    // If nothing is selected after a deletion, new elements go where the deleted one was. After a
    // circuit below header H is deleted, for example, the next one is added to H.
    if (selected.isEmpty() && addsElements(command))
        return m_parentOfDeleted;
    // A circuit that was just added is selected, but the next one should become its sibling, not
    // its child. If C was added to H, another AddCircuit applies to H again, while other commands
    // apply to C.
    if (!selected.isEmpty() && selected == m_addedCircuit && command == TreeCommand::AddCircuit)
        return parentKey(m_document.network, selected);
    return selected;
}

void TreeMenu::run(TreeCommand command, const QString &key)
{
    using enum TreeCommand;
    switch (command) {
    case AddPipePair: return add(UnitType::PipePair, key);
    case AddReverseReturnPipePair: return add(UnitType::ReverseReturn, key);
    case AddCircuit: return add(UnitType::Circuit, key);
    case AddGHXModule: return buildModule(ghxModule, key);
    case AddManifold: return buildModule(manifold, key);
    case AddUltraManifold: return buildModule(ultraManifold, key);
    case ManagePipesAndFittings: return managePipesAndFittings(key);
    // Only the key is stored. Paste therefore copies the element as it is at that time, with
    // changes made since Copy.
    case Copy: m_copiedKey = key; return;
    case Paste: return paste(key);
    case Delete: return deleteFromNetwork(key);
    case AddCirculationPump: return addPump(key);
    case RemoveCirculationPump: removeCirculationPump(m_document, key); return m_window.edited();
    }
}

void TreeMenu::acceptPlacedOrShowRefusal(const Placement &placement)
{
    if (!placement.refusal.isEmpty()) {
        message(placement.refusal);
        return;
    }
    // The same as edited(), but select() refreshes the window.
    m_window.markModified();
    m_window.markStale();
    // Both marks must be set before this call, so that the refreshed window takes them into
    // account.
    m_window.select(placement.key);
}

void TreeMenu::add(UnitType type, const QString &targetKey)
{
    const QString added = addElement(m_document, type, targetKey);
    // This is set before the window is refreshed, because the menu items then ask targetOf(),
    // which reads it. Adding another type of element clears it.
    m_addedCircuit = type == UnitType::Circuit ? added : QString();
    acceptPlacedOrShowRefusal({.key = added});
    if (type == UnitType::Circuit && targetKey.isEmpty())
        emit circuitAddedAtRootLevel();
}

void TreeMenu::buildModule(ModuleKind kind, const QString &targetKey)
{
    const ModuleOrder proposed{m_document.presets[kind], freeGroupName(m_document.network, kind)};
    // If the user cancels the dialog, there is no order and the document stays as it was.
    if (const std::optional<ModuleOrder> order = askModuleSettings(kind, proposed, m_window.units()))
        acceptPlacedOrShowRefusal({.key = addModule(m_document, kind, order->settings, order->groupName, targetKey)});
}

void TreeMenu::managePipesAndFittings(const QString &key)
{
    const std::optional<PipingUnit> unit =
        editPipesAndFittingsInDialog(*m_document.network.find(key), m_window.units());
    // The result replaces the whole element, so it must still have the same key, parent and
    // children. Without a result, nothing changes.
    if (unit) {
        *m_document.network.find(key) = *unit;
        m_window.markResultsIncomplete(); // the dialog deletes the results of the fittings
        m_window.edited();
    }
}

void TreeMenu::paste(const QString &targetKey)
{
    if (m_copiedKey.isEmpty())
        return;
    Placement copy = pasteElement(m_document, m_copiedKey, targetKey);
    // The selection stays as it is. So the next Paste adds another copy beside this one.
    copy.key = m_window.selectedKey();
    // Only the key was replaced, so a refused paste still shows its message.
    acceptPlacedOrShowRefusal(copy);
}

void TreeMenu::moveBranch(const QString &key, const QString &targetKey)
{
    // Menu items get into runCommand() through addCommand(). A move doesn't come from a menu item,
    // so it does this itself.
    m_window.runCommand([&] { acceptPlacedOrShowRefusal(moveElement(m_document, key, targetKey)); });
}

void TreeMenu::renameElement(const QString &key, const QString &name)
{
    m_document.network.find(key)->name = name;
    m_window.edited();
}

void TreeMenu::deleteFromNetwork(const QString &key)
{
    // This check needs the network as it is before the deletion, while the branch of the element
    // can still be examined.
    if (deletingCancelsCopy(m_document.network, key, m_copiedKey))
        m_copiedKey.clear();
    m_addedCircuit.clear();
    // The parent isn't selected, because a second Delete would then remove its whole branch.
    m_parentOfDeleted = parentKey(m_document.network, key);
    // The parent's key had to be read before this, because the element can't be found afterwards.
    deleteElement(m_document, key);
    m_window.edited();
}

void TreeMenu::addPump(const QString &key)
{
    addCirculationPump(m_document, key);
    // The new pump is the last in the list: if there were two pumps, it has place 2. It is
    // selected before edited() is called.
    m_window.selectPump(int(m_document.circPump.size()) - 1);
    m_window.edited();
}
