#pragma once

#include "PipingNetwork.h"

// The shape of a network stands in an XML file beside its project file:
//
//     <NODES><NODE Caption="Runout" Key="PKey - 0" Tag="" ParentKey=""><NODE ... ParentKey="PKey - 0"/></NODE></NODES>

QString nodeTreePath(const QString &projectPath);
bool isNodeTreeFile(const QString &path);

QByteArray nodeTreeBytes(const PipingNetwork &);

enum class TreeFault {
    None,
    Unreadable, // missing, or no XML
    Mismatch    // its nodes aren't the network's elements, each once and behind its parent
};

// Attaches every element of a network whose elements are only stored. One without a good place becomes a root.
TreeFault readNodeTree(PipingNetwork &, const QString &path);
