#pragma once

#include "core/loads/Zone.h"

#include <QStringList>
#include <functional>

// What reports tell of a zone for cooling and for heating: as a column over all zones, or as a row of one.
struct ZoneFigure {
    QString name;
    QString head;      // of the column
    QStringList units; // below it
    QString caption;   // of the row, with the unit
    std::function<QString(const Zone &, int side)> text;
    bool strong = false;
};

ZoneFigure hoursFigure();
ZoneFigure daysFigure(Units units, Text head = Text::DaysPerWeek);
std::vector<ZoneFigure> blockFigures(Units units, bool shortHeads); // of the design day's four blocks
// One entered by hand isn't rated for any load temperature or flow.
std::vector<ZoneFigure> pumpFigures(const std::vector<Zone> &, Units units);
