#pragma once

#include "PipingDocument.h"

enum class TreeCommand {
    AddPipePair, AddReverseReturnPipePair, AddCircuit, AddGHXModule, AddManifold, AddUltraManifold,
    ManagePipesAndFittings, Copy, Paste, Delete, AddCirculationPump, RemoveCirculationPump
};

// Whether the tree's menu offers the command at an element, or at the root level for an empty key.
bool isOffered(TreeCommand, const PipingDocument &, const QString &key, bool copyPending);

// A pending copy ends when its element goes, or anything below it.
bool deletingEndsCopy(const PipingNetwork &, const QString &deletedKey, const QString &copiedKey);
