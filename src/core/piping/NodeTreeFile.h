#pragma once

#include "PipingNetwork.h"

// A project file lists the elements of a network. An XML file beside the project file says which tree they form:
//
//     <NODES><NODE Caption="Runout" Key="PKey - 0" Tag="" ParentKey=""><NODE ... ParentKey="PKey - 0"/></NODE></NODES>

QString nodeTreePath(const QString &projectPath);
bool isNodeTreeFile(const QString &path);

QByteArray encodeNodeTree(const PipingNetwork &);

enum class TreeFault {
    None,
    Unreadable, // the file is missing or isn't XML
    Mismatch    // an element is missing in the file, occurs twice, comes before its parent or is too deep in the tree
};

// Call this after reading the elements from the project file. Arranges them as the tree file says. Elements without a
// valid parent in the tree file become roots.
TreeFault readNodeTree(PipingNetwork &, const QString &path);
