#pragma once

#include "PipingUnit.h"

#include <QHash>
#include <vector>

// Elements on their way into a network, depth first. Here `parent` is a place in the branch, and the first has none.
using PipingBranch = std::vector<PipingUnit>;

// The elements of a loop's piping and the trees that they form. A place is an index into `units`; removing changes
// the places, so whoever remembers an element keeps its key.
//
// Each section of a header hangs below the one before, so trees are thousands of levels deep: nothing recurses.
class PipingNetwork
{
public:
    static constexpr int none = -1; // no element; as a parent, the root level
    static constexpr int mostUnits = 32767, mostLevels = 10000;

    std::vector<PipingUnit> units; // in the order of adding
    Places roots;                  // in the order shown, as each element's children are
    int keyCounter = 0;            // the number of the next key

    int FindPipingUnitIndex(const QString &key) const { return m_places.value(key, none); }
    PipingUnit *find(const QString &key); // null when no element has it
    const PipingUnit *find(const QString &key) const;

    const Places &childrenOf(int parent) const { return parent == none ? roots : units[parent].children; }
    std::vector<int> subTree(int top) const; // depth first, so backwards the children come before their parent
    int level(int place) const;              // 1 for a root
    bool contains(int top, int place) const; // it is the top or lies below it

    // Each makes a last child or last root, whatever the kinds. Beyond the most elements or levels it is error 6, and
    // nothing changes.
    int add(PipingBranch, int parent); // gives new keys; returns the place of the first
    int copy(int top, int parent);     // likewise, of a sub-tree with its results
    void move(int top, int parent);    // the parent must not lie in the sub-tree

    void remove(int top); // with its sub-tree; an empty network counts its keys from 0 again

    // For the reader of a file: store every element under its own, unique key, then attach each once.
    int store(PipingUnit); // the key counter goes on above its number
    void attach(int place, int parent);

    bool operator==(const PipingNetwork &) const = default;

private:
    Places &siblingsBelow(int parent) { return parent == none ? roots : units[parent].children; }
    void detach(int place);
    int height(const std::vector<int> &subTree) const;
    void makeRoom(size_t count, int deepestLevel);
    void adoptLast(int parent); // the last of the units gets a new key and its place in the tree

    QHash<QString, int> m_places;
};
