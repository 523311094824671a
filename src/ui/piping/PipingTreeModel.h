#pragma once

#include "core/piping/PipingDocument.h"

#include <QAbstractItemModel>

// Shows a piping network in a tree view. The model has its own copy of the tree's structure, so the document may change
// at any time. Call updateStructure() to update the copy.
class PipingTreeModel : public QAbstractItemModel
{
    Q_OBJECT

public:
    using Captions = std::function<QString(const PipingUnit &)>;

    // A row of the tree. Its index in nodes() is the same as that of its element in the network.
    struct Node {
        QString key, caption;
        int parent = PipingNetwork::none, row = 0, level = 1;
        Places children;
    };

    PipingTreeModel(const PipingDocument &document, QObject *owner);

    bool structureMatchesDocument() const;
    void updateStructure(); // resets the model, and views then close all branches
    // Call this only if the structure matches the document, and repaint the views afterwards.
    void updateCaptions(const Captions &caption);

    const std::vector<Node> &nodes() const { return m_nodes; }
    const Node &node(const QModelIndex &index) const { return m_nodes[index.internalId()]; }
    QString keyOf(const QModelIndex &index) const; // empty for an invalid index
    QModelIndex indexOf(const QString &key) const;

    QModelIndex index(int row, int column, const QModelIndex &parent = {}) const override;
    QModelIndex parent(const QModelIndex &index) const override;
    int rowCount(const QModelIndex &parent = {}) const override { return int(childrenOf(parent).size()); }
    int columnCount(const QModelIndex & = {}) const override { return 1; }
    Qt::ItemFlags flags(const QModelIndex &index) const override;
    QVariant data(const QModelIndex &index, int role) const override;
    bool setData(const QModelIndex &index, const QVariant &name, int role) override;

signals:
    void renamed(const QString &key, const QString &name);

private:
    const Places &childrenOf(const QModelIndex &parent) const;
    QModelIndex indexAt(int place) const;

    const PipingDocument &m_document;
    std::vector<Node> m_nodes;
    Places m_roots;
};
