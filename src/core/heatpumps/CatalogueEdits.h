#pragma once

#include "HeatPump.h"

#include "core/base/Texts.h"

#include <QHash>
#include <optional>

// Changes of the catalogue list in memory. Makers and the series of each are sorted by name without regard to case.

struct SeriesEntry {
    PumpManufacturerInfo maker;
    PumpSeriesInfo series;
    bool operator==(const SeriesEntry &) const = default;
};
SeriesEntry entryAt(const Catalogue &, SeriesPlace);

enum class SeriesChange { NewManufacturer, NewSeries, EditSeries };

// The text that says why an entry cannot be taken, noText when it can. EditSeries changes the series edited.
Text refusal(const Catalogue &, const SeriesEntry &, SeriesChange, std::optional<SeriesPlace> edited = {});

// What an edit does to the names of a series and its models. Documents know their heat pumps by them.
struct RenamedSeries {
    struct Names {
        QString maker, series;
        QString key() const { return maker + series; }
        bool operator==(const Names &) const = default;
    } former, now;
    QHash<QString, QString> models = {}; // the new names of those that have one, by the former
};

SeriesPlace AddNewSeries(Catalogue &, const SeriesEntry &); // of a maker of that name, else with a new one
SeriesPlace UpdateSeriesInfo(Catalogue &, SeriesPlace, const SeriesEntry &);
void DeleteSeries(Catalogue &, SeriesPlace); // a maker goes with its last series

// By name in the user's language, without regard to case; what compares equal stays in its order.
bool sortsBefore(const QString &a, const QString &b);
