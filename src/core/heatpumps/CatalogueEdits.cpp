#include "CatalogueEdits.h"

#include <QCollator>
#include <algorithm>

SeriesEntry entryAt(const Catalogue &catalogue, SeriesPlace place)
{
    return {catalogue.at(place.maker).mfgInfo, catalogue.at(place.maker).seriesInfo.at(place.series)};
}

// Returns whether the name can be used for a file on every system. It must not be empty or have a folder, an ending or
// a character that some file systems refuse.
static bool isPlainFileName(const QString &name)
{
    return !name.trimmed().isEmpty() && std::none_of(name.begin(), name.end(), [](QChar c) {
        return c < ' ' || QStringView(u".<>:\"/\\|?*").contains(c);
    });
}

Text whyRefused(const Catalogue &catalogue, const SeriesEntry &entry, SeriesChange change,
                std::optional<SeriesPlace> edited)
{
    static constexpr size_t mostSeries = 101; // a maker can't have more series; this has no message of its own
    if (entry.maker.mfgName.isEmpty() || entry.series.seriesName.isEmpty() || !isPlainFileName(entry.series.FileName))
        return Text::RecheckEntryFields;
    for (int maker = 0; maker < int(catalogue.size()); ++maker) {
        const CatalogueManufacturer &manufacturer = catalogue[maker];
        const bool sameMaker = manufacturer.mfgInfo.mfgName == entry.maker.mfgName;
        // A new series can be added to a maker of the list, and an edited series can keep its maker's name. Otherwise
        // the name is that of a new or renamed maker, and must differ from all makers of the list.
        const bool addsSeriesToMaker = change == SeriesChange::NewSeries, keepsMaker = edited && edited->maker == maker;
        if (sameMaker && !addsSeriesToMaker && !keepsMaker)
            return Text::ManufacturerAlreadyExists;
        for (int series = 0; series < int(manufacturer.seriesInfo.size()); ++series) {
            if (edited == SeriesPlace{maker, series})
                continue;
            if (sameMaker && manufacturer.seriesInfo[series].seriesName == entry.series.seriesName)
                return Text::SeriesNameAlreadyExists;
            if (manufacturer.seriesInfo[series].FileName.compare(entry.series.FileName, Qt::CaseInsensitive) == 0)
                return Text::FilenameAlreadyExists;
        }
        if (sameMaker && change == SeriesChange::NewSeries && manufacturer.seriesInfo.size() >= mostSeries)
            return Text::RecheckEntryFields;
    }
    return noText;
}

bool sortsBefore(const QString &a, const QString &b)
{
    static const QCollator collator = [] {
        QCollator byName;
        byName.setCaseSensitivity(Qt::CaseInsensitive);
        return byName;
    }();
    return collator.compare(a, b) < 0;
}

static SeriesPlace sortAndFindSeries(Catalogue &catalogue, int maker, const QString &seriesName)
{
    auto &series = catalogue[maker].seriesInfo;
    std::stable_sort(series.begin(), series.end(),
                     [](const auto &a, const auto &b) { return sortsBefore(a.seriesName, b.seriesName); });
    const QString mfgName = catalogue[maker].mfgInfo.mfgName;
    std::stable_sort(catalogue.begin(), catalogue.end(),
                     [](const auto &a, const auto &b) { return sortsBefore(a.mfgInfo.mfgName, b.mfgInfo.mfgName); });

    SeriesPlace place;
    while (catalogue[place.maker].mfgInfo.mfgName != mfgName)
        ++place.maker;
    while (catalogue[place.maker].seriesInfo[place.series].seriesName != seriesName)
        ++place.series;
    return place;
}

SeriesPlace AddNewSeries(Catalogue &catalogue, const SeriesEntry &entry)
{
    auto maker = std::find_if(catalogue.begin(), catalogue.end(),
                              [&](const auto &known) { return known.mfgInfo.mfgName == entry.maker.mfgName; });
    if (maker == catalogue.end())
        maker = catalogue.insert(maker, {entry.maker, {}});
    maker->seriesInfo.push_back(entry.series);
    return sortAndFindSeries(catalogue, int(maker - catalogue.begin()), entry.series.seriesName);
}

SeriesPlace UpdateSeriesInfo(Catalogue &catalogue, SeriesPlace place, const SeriesEntry &entry)
{
    catalogue.at(place.maker).mfgInfo = entry.maker;
    catalogue[place.maker].seriesInfo.at(place.series) = entry.series;
    return sortAndFindSeries(catalogue, place.maker, entry.series.seriesName);
}

void removeSeriesAndEmptyMaker(Catalogue &catalogue, SeriesPlace place)
{
    auto &series = catalogue.at(place.maker).seriesInfo;
    series.erase(series.begin() + place.series);
    if (series.empty())
        catalogue.erase(catalogue.begin() + place.maker);
}
