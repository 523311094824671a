#pragma once

#include "core/piping/PipingRun.h"
#include "core/piping/TreeEdits.h"

#include <QStringList>

// Trees as text: P is a pipe pair, R a reverse-return pair, C a circuit, and the children stand in parentheses.
// The elements of "P(C R(C))" have the places and the key numbers 0 to 3.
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
