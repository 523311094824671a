#pragma once

#include "PumpPane.h"

#include "ui/base/Form.h"

class QAbstractButton;

// Shows the values of one zone: its loads and, below them, its heat pump.
class ZonePane : public Page
{
    Q_OBJECT

public:
    // head: an optional widget to place above the values.
    ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head = nullptr);

    // These buttons do nothing by themselves. The window connects them.
    QAbstractButton *calculateHours, *transfer;
    QAbstractButton *monthlyLoads = nullptr; // exists only in Average Block Loads
    QAbstractButton *importFromClipboard = nullptr, *runTimeHelp = nullptr; // exist only in the Zone Manager
    PumpPane *pump;

private:
    void addLoadsSection();
    FieldValue blockLoad(int block, int side) const;
    Sides<QList<QWidget *>> addDesignDay(Rows &loads);
    Row addHours(Rows &loads);
    void setOrderOfBoxes(const Sides<QList<QWidget *>> &blocks, const Row &hours);
    void addDaysPerWeek(Rows &loads);
    void addButtons(Rows &loads, Row hours);
    Wording byMode(Text residential, Text commercial) const;
    bool showsOnlyPeaks() const;
    void widenNumberBoxesToHeadings();

    LoadsModel &m_model;
    FieldSet &m_fields;
    QList<QWidget *> m_hideableBlocks; // the boxes for parts of the design day that Residential mode can hide
};
