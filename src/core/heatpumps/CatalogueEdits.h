#pragma once

#include "HeatPump.h"

#include "core/base/Texts.h"

#include <QHash>
#include <optional>

// Functions that change the list of makers and series in memory. They keep the makers sorted by name, and the series of
// each maker, too.

struct SeriesEntry {
    PumpManufacturerInfo maker;
    PumpSeriesInfo series;
    bool operator==(const SeriesEntry &) const = default;
};
SeriesEntry entryAt(const Catalogue &, SeriesPlace);

enum class SeriesChange { NewManufacturer, NewSeries, EditSeries };

// Checks an entry of the list before it is added or changed. Returns noText if the entry can be used, or the message
// that says why not. For EditSeries, `edited` is the series whose entry will be replaced.
Text whyRefused(const Catalogue &, const SeriesEntry &, SeriesChange, std::optional<SeriesPlace> edited = {});

// The names of a series and its models before and after an edit. Designs find their heat pumps by these names, so the
// names must be changed in the designs, too.
struct RenamedSeries {
    struct Names {
        QString maker, series;
        QString key() const { return maker + series; }
        bool operator==(const Names &) const = default;
    } former, now;
    QHash<QString, QString> models = {}; // the new name of each renamed model, by its former name
};

// Adds the series to its maker. If the list doesn't have the maker, adds the maker, too.
SeriesPlace AddNewSeries(Catalogue &, const SeriesEntry &);

SeriesPlace UpdateSeriesInfo(Catalogue &, SeriesPlace, const SeriesEntry &);

// Removes a series from the list, and the maker, too, if this was its last series.
void removeSeriesAndEmptyMaker(Catalogue &, SeriesPlace);

// Returns whether name `a` comes before name `b` in the order of the user's language. Upper and lower case are equal.
bool sortsBefore(const QString &a, const QString &b);
