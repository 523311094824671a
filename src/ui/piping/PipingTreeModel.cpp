/*
 * Keeps a flat copy of the network's tree, in which a node has the same place as its element in
 * the network's units. Each model index carries this place as its internal id, so row, parent and
 * children are found without a search. Captions come from the copy too, but names and icons are
 * read from the document by key. updateStructure() builds nodes without captions, so
 * updateCaptions() has to follow it.
 */
#include "PipingTreeModel.h"

#include "ElementIcon.h"

#include <algorithm>

PipingTreeModel::PipingTreeModel(const PipingDocument &document, QObject *owner)
    : QAbstractItemModel(owner), m_document(document)
{
}

bool PipingTreeModel::structureMatchesDocument() const
{
    // Only keys and children are compared. A renamed element therefore still matches, and new
    // captions are enough for it.
    const auto alike = [](const Node &node, const PipingUnit &unit) {
        return node.key == unit.key && node.children == unit.children;
    };
    return m_roots == m_document.network.roots && std::ranges::equal(m_nodes, m_document.network.units, alike);
}

void PipingTreeModel::updateStructure()
{
    const PipingNetwork &network = m_document.network;
    beginResetModel();
    m_roots = network.roots;
    m_nodes.clear();
    for (const PipingUnit &unit : network.units)
        m_nodes.push_back({.key = unit.key, .parent = unit.parent, .children = unit.children});
    // Numbers siblings in their order: for the places 4 and 7 at level 2, node 4 gets row 0, node
    // 7 gets row 1, and both get level 2.
    const auto arrange = [this](const Places &siblings, int level) {
        for (int row = 0; const int place : siblings) {
            m_nodes[place].row = row++;
            m_nodes[place].level = level;
        }
    };
    arrange(m_roots, 1);
    for (const int root : m_roots) {
        for (const int place : network.subTree(root)) // parents come before their children, so their level is known
            arrange(m_nodes[place].children, m_nodes[place].level + 1);
    }
    endResetModel();
}

void PipingTreeModel::updateCaptions(const Captions &caption)
{
    for (size_t place = 0; place < m_nodes.size(); ++place)
        m_nodes[place].caption = caption(m_document.network.units[place]);
}

QString PipingTreeModel::keyOf(const QModelIndex &index) const
{
    return index.isValid() ? node(index).key : QString();
}

QModelIndex PipingTreeModel::indexOf(const QString &key) const
{
    const auto found = std::ranges::find(m_nodes, key, &Node::key);
    // An unknown key gives an invalid index, which Qt also uses for the root level.
    return indexAt(found == m_nodes.end() ? PipingNetwork::none : int(found - m_nodes.begin()));
}

QModelIndex PipingTreeModel::indexAt(int place) const
{
    return place == PipingNetwork::none ? QModelIndex() : createIndex(m_nodes[place].row, 0, quintptr(place));
}

const Places &PipingTreeModel::childrenOf(const QModelIndex &parent) const
{
    return parent.isValid() ? node(parent).children : m_roots;
}

QModelIndex PipingTreeModel::index(int row, int column, const QModelIndex &parent) const
{
    // hasIndex() checks the row and column against rowCount() and columnCount(), so the list is
    // never read beyond its end.
    return hasIndex(row, column, parent) ? indexAt(childrenOf(parent)[row]) : QModelIndex();
}

QModelIndex PipingTreeModel::parent(const QModelIndex &index) const
{
    return index.isValid() ? indexAt(node(index).parent) : QModelIndex();
}

Qt::ItemFlags PipingTreeModel::flags(const QModelIndex &index) const
{
    return QAbstractItemModel::flags(index) | Qt::ItemIsEditable | Qt::ItemIsDragEnabled;
}

QVariant PipingTreeModel::data(const QModelIndex &index, int role) const
{
    // The search goes by key, not by place, because the document can have changed since the copy
    // was made. An element that is gone then yields no data.
    const PipingUnit *unit = m_document.network.find(keyOf(index));
    if (!unit)
        return {};
    switch (role) {
    case Qt::DisplayRole: return node(index).caption;
    case Qt::EditRole: return unit->name;
    case Qt::DecorationRole: return elementIcon(m_document, unit->key);
    default: return {};
    }
}

// Reports a new name by the signal. The same name again, or a blank one, changes nothing.
bool PipingTreeModel::setData(const QModelIndex &index, const QVariant &name, int role)
{
    if (role != Qt::EditRole)
        return false;
    const QString text = name.toString();
    // For the edit role, data() returns the present name. Trimming serves only to detect a blank
    // name; the signal carries the text as typed.
    if (name != data(index, role) && !text.trimmed().isEmpty())
        emit renamed(keyOf(index), text);
    return true;
}
