#pragma once

#include "PipingNetwork.h"

// A project file lists the elements of a network. The tree that they form is saved in an XML file beside it:
//
//     <NODES><NODE Caption="Runout" Key="PKey - 0" Tag="" ParentKey=""><NODE ... ParentKey="PKey - 0"/></NODE></NODES>

QString nodeTreePath(const QString &projectPath);
bool isNodeTreeFile(const QString &path);

QByteArray nodeTreeBytes(const PipingNetwork &);

enum class TreeFault {
    None,
    Unreadable, // the file is missing or isn't XML
    Mismatch    // the file doesn't list each element once, after its parent
};

// Arranges the elements of a network that was read from a project file, as the tree file says. Elements without a valid
// parent in the tree file become roots.
TreeFault readNodeTree(PipingNetwork &, const QString &path);
