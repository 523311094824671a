#pragma once

#include "core/heatpumps/HeatPump.h"

#include <QObject>
#include <optional>

class QComboBox;

// Two lists for choosing a series of the catalogue: one for its manufacturer and one for the series.
class SeriesChoice : public QObject
{
    Q_OBJECT

public:
    SeriesChoice(const QString &makerName, const QString &seriesName, QObject *parent);

    QComboBox *const maker, *const series;
    // Selects this series. Without `place`, selects the first series of the first manufacturer.
    void show(const Catalogue &catalogue, std::optional<SeriesPlace> place);
    std::optional<SeriesPlace> place() const; // returns the chosen series, or nothing for a manufacturer without series

signals:
    void picked(); // the user chose a series or a manufacturer; the manufacturer's first series is selected then

private:
    void listSeries(int chosen);
    Catalogue m_catalogue;
};
