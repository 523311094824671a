#pragma once

#include "core/base/Units.h"

#include <QAbstractTableModel>

class FieldSet;
class LoadsModel;

// One line a zone with its loads and its heat pump, for one side.
class ZoneTable : public QAbstractTableModel
{
    Q_OBJECT

public:
    enum Column { Number, Pump, Units, FirstBlock, Capacity = FirstBlock + 4, Power, Efficiency, Factor, Columns };

    ZoneTable(LoadsModel &model, const FieldSet &fields, int side, QObject *parent);
    void refresh();
    bool peaksAlone() const; // residential zones without loads in the other blocks, which would count too

    int rowCount(const QModelIndex &parent = {}) const override;
    int columnCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : Columns; }
    QVariant data(const QModelIndex &index, int role) const override;
    QVariant headerData(int column, Qt::Orientation orientation, int role) const override;

private:
    LoadsModel &m_model;
    const FieldSet &m_fields;
    const int m_side;
};
