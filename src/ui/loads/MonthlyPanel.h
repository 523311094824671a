#pragma once

#include "core/loads/Zone.h"
#include "ui/base/Form.h"

class FieldSet;
class LoadsModel;

// The monthly totals and peaks of the first zone, in place of its other values, while the document has openMonths.
// Update turns them into the zone's design day and full-load hours; Cancel takes the changes back.
class MonthlyPanel : public Page
{
    Q_OBJECT

public:
    MonthlyPanel(LoadsModel &model, FieldSet &fields, QWidget *window);
    void open();

signals:
    void changed(); // the zone
    void finished(const QStringList &messages); // the zone's other values come back

private:
    void addSide(int side); // its totals and peaks
    Zone *zone() const;
    void update();
    void cancel();
    void pasteMonthlyTable();
    void clearColumn(int side, std::array<Sides<double>, 12> MonthlyLoads::*loads);
    void monthsChanged(int side);
    void pasted(const QList<QWidget *> &boxes);
    void showPeaks(); // the largest one of a side in bold

    LoadsModel &m_model;
    FieldSet &m_fields;
    QGridLayout *m_grid;
    QList<QList<QWidget *>> m_columns; // total and peak of each side
    const std::function<bool()> m_monthly; // the loads are no hourly ones
};
