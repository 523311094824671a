#pragma once

#include "PipingUnit.h"

#include <QHash>
#include <vector>

// Elements that are to be added to a network, in depth-first order. Their `parent` is an index in this list, not in the
// network. The first element has no parent.
using PipingBranch = std::vector<PipingUnit>;

// The elements of a loop's piping and the trees that they form. A "place" is the index of an element in `units`. Places
// change when elements are removed. So remember an element by its key, not by its place.
//
// Each section of a header is a child of the section before. So trees can have thousands of levels, and the functions
// don't use recursion, which would need too much of the stack.
class PipingNetwork
{
public:
    static constexpr int none = -1; // means "no element", for example as the parent of a root
    static constexpr int mostElements = 32767;
    static constexpr int mostLevels = 10000; // Qt's tree view crashes if a tree has about three times as many

    std::vector<PipingUnit> units; // all elements, in the order in which they were added
    Places roots;                  // the elements without a parent, in the order in which the tree shows them
    int keyCounter = 0;            // the next new element gets a key with this number

    int FindPipingUnitIndex(const QString &key) const { return m_places.value(key, none); }
    PipingUnit *find(const QString &key); // returns null if no element has this key
    const PipingUnit *find(const QString &key) const;

    const Places &childrenOf(int parent) const { return parent == none ? roots : units[parent].children; }
    std::vector<int> subTree(int top) const; // returns `top` and all elements below it; parents precede their children
    int level(int place) const;              // returns 1 for a root, 2 for its children and so on
    bool contains(int top, int place) const; // returns whether `place` is `top` itself or lies below it

    // These functions put elements below a parent, as its last child. If the parent is `none`, they become the last
    // root. The functions don't check whether the kinds of element fit together. If the network would get too many
    // elements or levels, they throw Overflow and change nothing.
    int add(PipingBranch, int parent); // gives the elements new keys and returns the place of the first one
    int copy(int top, int parent);     // copies an element with all below it; returns the copy's place
    void move(int top, int parent);    // moves an element with all below it; the parent must not be one of these

    // Removes the element with all elements below it. After this call, don't use their keys any more: if the network is
    // empty, the numbers in keys begin with 0 again, so new elements can get the same keys.
    void remove(int top);

    // These two functions serve to read a file. First call `addUnattached` for each element, whose key must be unique.
    // Then call `attach` once for each of them.
    int addUnattached(PipingUnit); // returns the element's place; new elements will get keys with higher numbers
    void attach(int place, int parent);

    bool operator==(const PipingNetwork &) const = default;

private:
    Places &siblingsBelow(int parent) { return parent == none ? roots : units[parent].children; }
    void detach(int place);
    int heightOfSubTree(const std::vector<int> &subTreeParentsFirst) const; // the number of its levels
    void checkLimitsAndReserve(size_t count, int deepestLevel);
    void registerLastElement(int parent); // gives the last element in `units` a new key and attaches it to the parent

    QHash<QString, int> m_places;
};
