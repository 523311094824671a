#pragma once

#include "core/heatpumps/HeatPump.h"

#include <QObject>
#include <optional>

class QComboBox;

// Two lists that pick a series of the catalogue: first its manufacturer, then the series.
class SeriesChoice : public QObject
{
    Q_OBJECT

public:
    SeriesChoice(const QString &makerName, const QString &seriesName, QObject *parent);

    QComboBox *const maker, *const series;
    void show(const Catalogue &catalogue, std::optional<SeriesPlace> place);
    std::optional<SeriesPlace> place() const; // none for a manufacturer without series

signals:
    void picked(); // by the user; a manufacturer comes with its first series

private:
    void listSeries(int chosen);
    Catalogue m_catalogue;
};
