#pragma once

#include "PumpPane.h"

#include "ui/base/Form.h"

// The values of the shown zone: its loads and, below them, its heat pump.
class ZonePane : public Page
{
    Q_OBJECT

public:
    // head, if any, stands above the values.
    ZonePane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *head = nullptr);
    PumpPane *pump;
};
