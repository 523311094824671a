#include "PipingNetwork.h"

#include "core/base/RuntimeError.h"

#include <algorithm>
#include <limits>

static constexpr int lastKeyNumber = std::numeric_limits<int>::max() - 1;

static QString keyOf(UnitType type, int number)
{
    const char *prefix = type == UnitType::PipePair ? "PKey" : type == UnitType::Circuit ? "CKey" : "PRRKey";
    return QLatin1String(prefix) + QLatin1String(" - ") + QString::number(number);
}

static int levelsOf(const PipingBranch &branch)
{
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
        const std::vector<int> &children = units[places.back()].children;
        waiting.insert(waiting.end(), children.rbegin(), children.rend());
    }
    return places;
}

int PipingNetwork::level(int place) const
{
    int levels = 0;
    for (; place != none; place = units[place].parent)
        ++levels;
    return levels;
}

int PipingNetwork::height(int top) const
{
    std::vector<int> levels(units.size());
    for (const int place : subTree(top))
        levels[place] = place == top ? 1 : levels[units[place].parent] + 1;
    return std::ranges::max(levels);
}

bool PipingNetwork::contains(int top, int place) const
{
    while (place != none && place != top)
        place = units[place].parent;
    return place != none;
}

PipingBranch PipingNetwork::branch(int top) const
{
    const std::vector<int> places = subTree(top);
    std::vector<int> inBranch(units.size());
    PipingBranch copy;
    copy.reserve(places.size());
    for (const int place : places) {
        inBranch[place] = int(copy.size());
        copy.push_back(units[place]);
        copy.back().parent = place == top ? none : inBranch[units[place].parent];
    }
    return copy;
}

int PipingNetwork::add(PipingBranch branch, int parent)
{
    if (units.size() + branch.size() > mostUnits || level(parent) + levelsOf(branch) > mostLevels
        || int(branch.size()) > lastKeyNumber + 1 - keyCounter)
        throw RuntimeError(RuntimeError::Overflow);

    const int first = int(units.size());
    for (PipingUnit &unit : branch) {
        const int above = unit.parent == none ? parent : first + unit.parent;
        unit.key = keyOf(unit.unitType, keyCounter);
        attach(store(std::move(unit)), above);
    }
    return first;
}

void PipingNetwork::move(int top, int parent)
{
    if (level(parent) + height(top) > mostLevels)
        throw RuntimeError(RuntimeError::Overflow);
    detach(top);
    attach(top, parent);
}

void PipingNetwork::remove(int top)
{
    detach(top);
    std::vector<int> newPlace(units.size());
    for (const int place : subTree(top)) {
        newPlace[place] = none;
        m_places.remove(units[place].key);
    }

    int kept = 0;
    for (int place = 0; place < int(units.size()); ++place) {
        if (newPlace[place] == none)
            continue;
        if (kept != place)
            units[kept] = std::move(units[place]);
        newPlace[place] = kept++;
    }
    units.resize(kept);

    const auto renew = [&newPlace](int &place) { place = place == none ? none : newPlace[place]; };
    std::ranges::for_each(roots, renew);
    std::ranges::for_each(m_places, renew);
    for (PipingUnit &unit : units) {
        renew(unit.parent);
        std::ranges::for_each(unit.children, renew);
    }
    if (units.empty())
        keyCounter = 0;
}

int PipingNetwork::store(PipingUnit unit)
{
    const int place = int(units.size());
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
    std::erase(siblingsBelow(units[place].parent), place);
}
