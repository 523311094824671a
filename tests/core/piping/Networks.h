#pragma once

#include "core/piping/PipingRun.h"
#include "core/piping/TreeEdits.h"

#include <QStringList>

// Returns a network whose trees are written as text. P is a pipe pair, R a reverse-return pair, and C a
// circuit. The children of an element follow it in parentheses. In "P(C R(C))" the elements have the places 0
// to 3, and keys with the same numbers.
inline PipingDocument networkOf(const QString &shape)
{
    PipingDocument document;
    QStringList above{""};
    QString last;
    for (const QChar letter : shape) {
        if (letter == '(')
            above.append(last);
        else if (letter == ')')
            above.removeLast();
        else if (letter != ' ')
            last = addElement(document, UnitType(QString("PCR").indexOf(letter)), above.last());
    }
    return document;
}

inline QString shapeOf(const PipingNetwork &network, int parent = PipingNetwork::none)
{
    QStringList shapes;
    for (const int child : network.childrenOf(parent)) {
        const PipingUnit &unit = network.units[child];
        const bool whole = unit.parent == parent && network.FindPipingUnitIndex(unit.key) == child;
        const QString below = unit.children.empty() ? QString() : '(' + shapeOf(network, child) + ')';
        shapes.append((whole ? "PCR"[int(unit.unitType)] : '?') + below);
    }
    return shapes.join(' ');
}

inline QString keyAt(const PipingDocument &document, int place)
{
    return place == PipingNetwork::none ? QString() : document.network.units.at(place).key;
}

inline PipingRun calculated(const PipingDocument &document)
{
    struct : RunControl {
        bool proceed(double) override { return true; }
    } control;
    return calculatePiping(document, control);
}
