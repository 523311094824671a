#pragma once

#include "PipingDocument.h"

enum class TreeCommand {
    AddPipePair, AddReverseReturnPipePair, AddCircuit, AddGHXModule, AddManifold, AddUltraManifold,
    ManagePipesAndFittings, Copy, Paste, Delete, AddCirculationPump, RemoveCirculationPump
};

// Returns whether the command adds elements to the tree.
bool addsElements(TreeCommand);

// Returns whether the tree's menu offers the command for the element with this key. If the key is empty, the menu
// belongs to the whole tree. `copyPending` says whether the user has copied an element that can be pasted.
bool isOffered(TreeCommand, const PipingDocument &, const QString &key, bool copyPending);

// Returns whether the copied element can no longer be pasted after this element is deleted. This is the case if both
// are the same element, or if one of them lies below the other.
bool deletingCancelsCopy(const PipingNetwork &, const QString &deletedKey, const QString &copiedKey);
