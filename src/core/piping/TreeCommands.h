#pragma once

#include "PipingDocument.h"

enum class TreeCommand {
    AddPipePair, AddReverseReturnPipePair, AddCircuit, AddGHXModule, AddManifold, AddUltraManifold,
    ManagePipesAndFittings, Copy, Paste, Delete, AddCirculationPump, RemoveCirculationPump
};

// Returns whether the tree's menu offers the command for an element. An empty key means the root level.
bool isOffered(TreeCommand, const PipingDocument &, const QString &key, bool copyPending);

// Returns whether deleting an element cancels a pending copy. It does if any part of the copied sub-tree is deleted.
bool deletingCancelsCopy(const PipingNetwork &, const QString &deletedKey, const QString &copiedKey);
