/*
 * Edits a forest of elements that lie in one vector and refer to each other by index. Each change
 * keeps three things in step: the parent index, the parent's list of children and the map from
 * keys to places. New and copied elements pass a check of limits before they are appended, get a
 * fresh key and are then attached. Elements from a file keep their keys and wait for a separate
 * attach call. Removal closes gaps, so indexes held elsewhere become invalid.
 */
#include "PipingNetwork.h"

#include "core/base/RuntimeError.h"

#include <QStringBuilder>
#include <algorithm>
#include <limits>

// One below the largest int, because the counter goes one past the last number used and must still
// fit.
static constexpr int lastKeyNumber = std::numeric_limits<int>::max() - 1;

static QString keyOf(UnitType type, int number)
{
    const char *prefix = type == UnitType::PipePair ? "PKey" : type == UnitType::Circuit ? "CKey" : "PRRKey";
    return QLatin1String(prefix) % QLatin1String(" - ") % QString::number(number);
}

static int depthOf(const PipingBranch &branch)
{
    // Needs a branch that isn't empty and has parents before children. Parents none, 0, 1, 0 give
    // levels 1, 2, 3, 2, so the depth is 3.
    std::vector<int> levels(branch.size(), 1);
    for (size_t place = 1; place < branch.size(); ++place)
        levels[place] = levels[branch[place].parent] + 1;
    return std::ranges::max(levels);
}

PipingUnit *PipingNetwork::find(const QString &key)
{
    const int place = FindPipingUnitIndex(key);
    return place == none ? nullptr : &units[place];
}

const PipingUnit *PipingNetwork::find(const QString &key) const
{
    const int place = FindPipingUnitIndex(key);
    return place == none ? nullptr : &units[place];
}

std::vector<int> PipingNetwork::subTree(int top) const
{
    std::vector<int> places, waiting{top};
    while (!waiting.empty()) {
        places.push_back(waiting.back());
        waiting.pop_back();
        const Places &children = units[places.back()].children;
        // Reversed, because the last entry is taken next: the first child and its whole subtree
        // then come before the second child. Copying and measuring height rely on parents coming
        // first.
        waiting.insert(waiting.end(), children.rbegin(), children.rend());
    }
    return places;
}

int PipingNetwork::level(int place) const
{
    // Gives 0 for none, so a branch added at the top level gains no levels.
    int levels = 0;
    for (; place != none; place = units[place].parent)
        ++levels;
    return levels;
}

int PipingNetwork::heightOfSubTree(const std::vector<int> &subTreeParentsFirst) const
{
    // Elements outside the subtree stay at 0 and don't affect the maximum.
    std::vector<int> levels(units.size());
    for (const int place : subTreeParentsFirst)
        levels[place] = place == subTreeParentsFirst.front() ? 1 : levels[units[place].parent] + 1;
    return std::ranges::max(levels);
}

bool PipingNetwork::contains(int top, int place) const
{
    while (place != none && place != top)
        place = units[place].parent;
    return place != none;
}

int PipingNetwork::add(PipingBranch branch, int parent)
{
    checkLimitsAndReserve(branch.size(), level(parent) + depthOf(branch));
    const int first = int(units.size());
    for (PipingUnit &unit : branch) {
        // Parents inside the branch count from its own start: if the network has 5 elements,
        // parent 1 becomes 6.
        const int above = unit.parent == none ? parent : first + unit.parent;
        units.push_back(std::move(unit));
        registerLastElement(above);
    }
    return first;
}

int PipingNetwork::copy(int top, int parent)
{
    // Listed before anything is appended, so a copy placed inside its own original isn't copied
    // again.
    const std::vector<int> originals = subTree(top);
    checkLimitsAndReserve(originals.size(), level(parent) + heightOfSubTree(originals));
    std::vector<int> copies(units.size());
    for (const int place : originals) {
        copies[place] = int(units.size());
        units.push_back(units[place]);
        registerLastElement(place == top ? parent : copies[units[place].parent]);
    }
    return copies[top];
}

void PipingNetwork::checkLimitsAndReserve(size_t count, int deepestLevel)
{
    const bool tooMany = units.size() + count > mostElements, tooDeep = deepestLevel > mostLevels;
    const int keysLeft = lastKeyNumber + 1 - keyCounter;
    if (tooMany || tooDeep || int(count) > keysLeft)
        throw RuntimeError(RuntimeError::Overflow);
    // Without this line, the growing vector would move all elements several times. Reserving memory for the largest
    // network costs nothing, because the system provides memory only when it is written to.
    units.reserve(mostElements);
}

void PipingNetwork::registerLastElement(int parent)
{
    const int place = int(units.size()) - 1;
    PipingUnit &unit = units.back();
    unit.key = keyOf(unit.unitType, keyCounter++);
    // A copied element still holds the places of the original's children. Its own are added as
    // they are attached.
    unit.children.clear();
    m_places.insert(unit.key, place);
    attach(place, parent);
}

void PipingNetwork::move(int top, int parent)
{
    // Checked before detaching, so a failure changes nothing. The new parent must lie outside the
    // moved subtree, or the parent links would form a loop.
    if (level(parent) + heightOfSubTree(subTree(top)) > mostLevels)
        throw RuntimeError(RuntimeError::Overflow);
    detach(top);
    attach(top, parent);
}

void PipingNetwork::remove(int top)
{
    // Only the top is listed by an element that remains.
    detach(top);
    std::vector<bool> isRemoved(units.size());
    for (const int place : subTree(top))
        isRemoved[place] = true;
    // The remaining elements close the gaps in `units`. So all indexes in `units`, the places, must be renewed.
    std::vector<int> newPlace(units.size(), none);
    // If places 1 and 3 of five are removed, the new places are 0, none, 1, none, 2.
    int kept = 0;
    for (size_t place = 0; place < units.size(); ++place) {
        if (!isRemoved[place])
            newPlace[place] = kept++;
    }

    const auto renew = [&newPlace](int &place) { place = place == none ? none : newPlace[place]; };
    std::ranges::for_each(roots, renew);
    std::ranges::for_each(m_places, renew); // the place of each key
    m_places.removeIf([](const auto &entry) { return entry.value() == none; });
    for (int place = 0; place < int(units.size()); ++place) { // the old places
        if (isRemoved[place])
            continue;
        renew(units[place].parent);
        std::ranges::for_each(units[place].children, renew);
        // A new place is never behind the old one, so going upwards overwrites only elements
        // already moved or removed.
        if (newPlace[place] != place)
            units[newPlace[place]] = std::move(units[place]);
    }
    units.resize(kept);
    if (units.empty())
        keyCounter = 0; // a design that the user begins anew then gets the same keys as in a new window
}

int PipingNetwork::addUnattached(PipingUnit unit)
{
    const int place = int(units.size());
    // "PKey - 12" gives 12, so the next new key gets at least 13. Text that isn't a number counts
    // as 0.
    const int number = QStringView(unit.key).sliced(unit.key.lastIndexOf(' ') + 1).toInt();
    keyCounter = std::max(keyCounter, std::min(number, lastKeyNumber) + 1);
    m_places.insert(unit.key, place);
    unit.parent = none;
    unit.children.clear();
    units.push_back(std::move(unit));
    return place;
}

void PipingNetwork::attach(int place, int parent)
{
    units[place].parent = parent;
    siblingsBelow(parent).push_back(place);
}

void PipingNetwork::detach(int place)
{
    // The element's own parent index stays until it is attached again.
    siblingsBelow(units[place].parent).removeOne(place);
}
