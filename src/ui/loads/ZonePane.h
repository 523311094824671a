#pragma once

#include "PumpPane.h"

#include "ui/base/Form.h"

class QAbstractButton;

// The values of the shown zone: its loads and, below them, its heat pump.
class ZonePane : public Page
{
    Q_OBJECT

public:
    // head, if any, stands above the values.
    ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head = nullptr);

    // The window says what these do.
    QAbstractButton *calculateHours, *transfer;
    QAbstractButton *monthlyLoads = nullptr;                  // in the average-block window
    QAbstractButton *paste = nullptr, *runTimeHelp = nullptr; // in the zone manager
    PumpPane *pump;

private:
    void addLoads(LoadsModel &model, FieldSet &fields);
    void widenBoxes();

    QList<QWidget *> m_otherBlocks; // without a place in residential mode
};
