#pragma once

#include "core/base/Texts.h"
#include "core/piping/TreeCommands.h"
#include "core/piping/TreeEdits.h"

#include <QMenu>

class frmPiping;

// The context menu of the piping tree. Its commands apply to the selected element, or to the root
// level if no element is selected. There are two exceptions, until the user clicks or moves in the tree: a circuit that
// is added right after another one goes beside it, and new elements take the place of an element that was just deleted.
//
// The class also carries out what the user does in the tree itself: moving and renaming elements.
class TreeMenu : public QMenu
{
    Q_OBJECT

public:
    explicit TreeMenu(frmPiping &window);

    void moveBranch(const QString &key, const QString &targetKey);
    void renameElement(const QString &key, const QString &name);
    // Call this when the user clicks or presses an arrow key in the tree or in the review table, even if the selection
    // stays the same. New elements then go below the selected element again.
    void resetPlaceForNewElements();

signals:
    void circuitAddedAtRootLevel();

private:
    void addCommand(const char *name, Text caption, TreeCommand command);
    QString targetOf(TreeCommand command) const;
    void run(TreeCommand command, const QString &key);
    void add(UnitType type, const QString &targetKey);
    void buildModule(ModuleKind kind, const QString &targetKey);
    void managePipesAndFittings(const QString &key);
    void paste(const QString &targetKey);
    void deleteFromNetwork(const QString &key);
    void addPump(const QString &key);
    void acceptPlacedOrShowRefusal(const Placement &placement);

    frmPiping &m_window;
    PipingDocument &m_document;
    // Key of the element that the user has copied. Paste inserts the element as it is then, with the changes that were
    // made after Copy.
    QString m_copiedKey;
    QString m_addedCircuit;    // key of the circuit that was just added; otherwise empty
    QString m_parentOfDeleted; // key of the element below which the deleted one was; empty for the root level
};
