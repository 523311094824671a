#pragma once

#include "ui/base/Form.h"

class FieldSet;
class LoadsModel;
class QListWidget;
class SeriesChoice;

// The zone manager's defaults for choosing heat pumps: the active series and the load temperatures to design for.
class HeatPumpPane : public Page
{
    Q_OBJECT

public:
    // conditions: the row of design temperatures and flow that stands above
    HeatPumpPane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *conditions);
    void showCatalogue();

signals:
    void seriesPicked();

private:
    LoadsModel &m_model;
    SeriesChoice *m_series;
    QListWidget *HPPumpList;
};
