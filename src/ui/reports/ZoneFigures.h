#pragma once

#include "core/loads/Zone.h"

#include <QStringList>
#include <functional>

// A value that reports show for a zone, once for cooling and once for heating. In a table of all zones it is a column,
// and in the table of a single zone it is a row.
struct ZoneFigure {
    QString name;
    QString head;      // head of the column
    QStringList units; // units below the head
    QString caption;   // caption of the row, including the unit
    std::function<QString(const Zone &, int side)> text;
    bool strong = false;
};

ZoneFigure hoursFigure();
ZoneFigure daysFigure(Units units, Text head = Text::DaysPerWeek);
enum class BlockHeads { Long, Short }; // column heads such as "8 a.m. - Noon" or "8-12"
// Returns the loads of the design day, one for each of its four blocks.
std::vector<ZoneFigure> blockLoadFigures(Units units, BlockHeads length);
// Returns the ratings of the zones' heat pumps, such as capacity and power. For a heat pump that was entered by hand,
// the load temperature and the load flow are empty.
std::vector<ZoneFigure> pumpFigures(const std::vector<Zone> &, Units units);
