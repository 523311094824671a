#pragma once

#include "PipingUnit.h"

#include <QHash>
#include <vector>

// Elements that are to be added to a network, in depth-first order. Here `parent` is an index into the branch.
// The first element has no parent.
using PipingBranch = std::vector<PipingUnit>;

// The elements of a loop's piping and the trees that they form. A place is an index into `units`. Removing elements
// changes the places, so code that remembers an element stores its key.
//
// Each section of a header is a child of the section before. So trees can have thousands of levels, and
// the functions avoid recursion.
class PipingNetwork
{
public:
    static constexpr int none = -1; // no element; as a parent it means the root level
    static constexpr int mostUnits = 32767, mostLevels = 10000;

    std::vector<PipingUnit> units; // in the order in which they were added
    Places roots;                  // in the order shown, like the children of each element
    int keyCounter = 0;            // the number for the next new key

    int FindPipingUnitIndex(const QString &key) const { return m_places.value(key, none); }
    PipingUnit *find(const QString &key); // null if no element has the key
    const PipingUnit *find(const QString &key) const;

    const Places &childrenOf(int parent) const { return parent == none ? roots : units[parent].children; }
    std::vector<int> subTree(int top) const; // depth first, so parents come before their children
    int level(int place) const;              // 1 for a root
    bool contains(int top, int place) const; // true for the top itself and for all elements below it

    // These functions add the elements as the last child of the parent, or as the last root. They don't check whether
    // the kinds of element fit together. With too many elements or levels they throw error 6 and change nothing.
    int add(PipingBranch, int parent); // gives new keys; returns the place of the first element
    int copy(int top, int parent);     // copies the results, too; returns the place of the new top
    void move(int top, int parent);    // the parent must not lie in the sub-tree

    // Removes the element with all elements below it. In an empty network the keys begin with 0 again.
    void remove(int top);

    // For reading a file: first store all elements, each with its own unique key. Then attach each of them once.
    int store(PipingUnit); // new keys will have higher numbers than this one
    void attach(int place, int parent);

    bool operator==(const PipingNetwork &) const = default;

private:
    Places &siblingsBelow(int parent) { return parent == none ? roots : units[parent].children; }
    void detach(int place);
    int height(const std::vector<int> &subTree) const;
    void checkLimitsAndReserve(size_t count, int deepestLevel);
    void registerLastUnit(int parent); // gives the last of the units a new key and attaches it

    QHash<QString, int> m_places;
};
