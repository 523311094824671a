#pragma once

#include "core/design/ZoneLoads.h"

#include <QWidget>

class FieldSet;
class LoadsModel;
class ZoneTable;

// Shows a table of all zones for cooling, one for heating, and the totals of the project below them.
class ZoneSummary : public QWidget
{
    Q_OBJECT

public:
    ZoneSummary(LoadsModel &model, FieldSet &fields, QWidget *window);
    void refresh(); // calculates the totals and updates the tables; call FieldSet::show() afterwards

signals:
    void returned();

private:
    QWidget *totalRows();
    QString loadText(double kBtuPerHour) const;

    LoadsModel &m_model;
    FieldSet &m_fields;
    ZoneTable *m_tables[2];
    modCalculations::BlockLoads m_loads;
    modCalculations::PumpCapacities m_pumps;
};
