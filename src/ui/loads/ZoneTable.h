#pragma once

#include "core/base/Units.h"

#include <QAbstractTableModel>

class FieldSet;
class LoadsModel;

// The table of zones in the zone summary, for cooling or heating. Each row has a zone's loads and its heat pump.
class ZoneTable : public QAbstractTableModel
{
    Q_OBJECT

public:
    enum Column { Number, Pump, Units, FirstBlock, Capacity = FirstBlock + 4, Power, Efficiency, Factor, Columns };

    ZoneTable(LoadsModel &model, const FieldSet &fields, int side, QObject *parent);
    void refresh();
    // Returns whether the table needs only one column of loads, for the peaks. This is the case in Residential mode if
    // each zone has only a peak load on this side.
    bool needsOnlyPeaks() const;

    int rowCount(const QModelIndex &parent = {}) const override;
    int columnCount(const QModelIndex &parent = {}) const override { return parent.isValid() ? 0 : Columns; }
    QVariant data(const QModelIndex &index, int role) const override;
    QVariant headerData(int column, Qt::Orientation orientation, int role) const override;

private:
    LoadsModel &m_model;
    const FieldSet &m_fields;
    const int m_side;
};
