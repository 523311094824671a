#pragma once

#include "ui/base/Form.h"

class FieldSet;
class LoadsModel;
class QListWidget;
class SeriesChoice;

// The Zone Manager's tab with the defaults for choosing heat pumps: the active series, and the temperatures at which
// air or water enters the heat pumps on the building's side.
class HeatPumpPane : public Page
{
    Q_OBJECT

public:
    // conditions: the row with inlet temperatures and flow rate, which is placed at the top.
    HeatPumpPane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *conditions);
    void showCatalogue();

signals:
    void seriesPicked();

private:
    LoadsModel &m_model;
    SeriesChoice *m_series;
    QListWidget *HPPumpList;
};
