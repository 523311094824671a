#pragma once

#include "HeatPump.h"

#include "core/base/LineFile.h"

#include <map>
#include <optional>

// The catalogue lies in the folder "pumps": the list of manufacturers with their series, and a file of pumps for each
// series.

// A file that cannot be opened throws and changes nothing; one that ends early or is damaged throws as well, and what
// was read in full is kept.
void readPumpList(Catalogue &);
void readPumps(const Catalogue &, SeriesPlace, std::vector<pump> &); // the pumps get the names of their catalogue entry

// To be written together with writeFiles, so that the list never names a series file that does not exist.
FileContent pumpListFile(const Catalogue &);
FileContent seriesFile(const Catalogue &, SeriesPlace, const std::vector<pump> &);

QString pumpListPath();
QString seriesPath(const QString &FileName);
QString missingPumpFile(const QString &path); // what is said when a file of the catalogue cannot be opened
PumpManufacturerInfo makerInSeriesFile(const QString &FileName); // as it was when the file was written

// The manufacturer's name directly followed by the series' name: how documents name their active series.
QString seriesKey(const Catalogue &, SeriesPlace);
std::optional<SeriesPlace> firstSeries(const Catalogue &); // a maker may have none
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &key);
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &mfgName, const QString &seriesName);

// The pumps of whole series, each file read when it is first asked for.
class SeriesShelf
{
public:
    explicit SeriesShelf(Catalogue catalogue) : m_catalogue(std::move(catalogue)) {}

    // Null when the catalogue has no such series; throws when its file cannot be read.
    const std::vector<pump> *pumps(const QString &mfgName, const QString &seriesName);

private:
    Catalogue m_catalogue;
    std::map<std::pair<int, int>, std::vector<pump>> m_read;
};
