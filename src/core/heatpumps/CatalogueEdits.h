#pragma once

#include "HeatPump.h"

#include "core/base/Texts.h"

#include <QHash>
#include <optional>

// These functions change the list of the catalogue in memory. They keep the makers sorted by name, and also the series
// of each maker.

struct SeriesEntry {
    PumpManufacturerInfo maker;
    PumpSeriesInfo series;
    bool operator==(const SeriesEntry &) const = default;
};
SeriesEntry entryAt(const Catalogue &, SeriesPlace);

enum class SeriesChange { NewManufacturer, NewSeries, EditSeries };

// Returns the message that says why an entry is refused, or noText if it can be used. For EditSeries, `edited` is the
// series whose entry is replaced.
Text whyRefused(const Catalogue &, const SeriesEntry &, SeriesChange, std::optional<SeriesPlace> edited = {});

// The names of a series and its models before and after an edit. Designs find their heat pumps by these names, so they
// must be renamed there, too.
struct RenamedSeries {
    struct Names {
        QString maker, series;
        QString key() const { return maker + series; }
        bool operator==(const Names &) const = default;
    } former, now;
    QHash<QString, QString> models = {}; // from the former name of each renamed model to its new name
};

SeriesPlace AddNewSeries(Catalogue &, const SeriesEntry &); // also adds the maker if the list doesn't have it
SeriesPlace UpdateSeriesInfo(Catalogue &, SeriesPlace, const SeriesEntry &);
void DeleteSeries(Catalogue &, SeriesPlace); // also deletes the maker if this was its last series

// Returns whether the first name comes before the second in the user's language. Upper and lower case are equal.
bool sortsBefore(const QString &a, const QString &b);
