#pragma once

#include "HeatPump.h"

#include "core/base/LineFile.h"

#include <map>
#include <optional>

// The catalogue consists of several files in the folder "pumps": a list of the makers with their series, and a file
// with the pumps of each series.

// Both functions throw if their file can't be read. If it can't be opened, they change nothing. If it is damaged, they
// return the makers or pumps before the damage.
void readPumpList(Catalogue &);
void readPumps(const Catalogue &, SeriesPlace, std::vector<pump> &); // takes the maker's data from the list

// Return the contents of these files. Write both with the same call of writeFiles, so that the list never names a
// series whose file is missing.
FileContent pumpListFile(const Catalogue &);
FileContent seriesFile(const Catalogue &, SeriesPlace, const std::vector<pump> &);

QString pumpListPath();
QString seriesPath(const QString &FileName);
QString missingPumpFileMessage(const QString &path); // for a file of the catalogue that can't be opened
PumpManufacturerInfo makerInSeriesFile(const QString &FileName); // returns the maker's data when the file was saved

// Returns the maker's name directly followed by the series' name. Documents save their active series in this form.
QString seriesKey(const Catalogue &, SeriesPlace);
std::optional<SeriesPlace> firstSeries(const Catalogue &); // skips makers without series
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &key);
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &mfgName, const QString &seriesName);

// Reads the pumps of a series when they are first needed, and keeps them in memory.
class PumpCache
{
public:
    explicit PumpCache(Catalogue catalogue) : m_catalogue(std::move(catalogue)) {}

    // Returns the pumps of a series, or null if the catalogue doesn't have it. Throws if its file can't be read.
    const std::vector<pump> *pumps(const QString &mfgName, const QString &seriesName);

private:
    Catalogue m_catalogue;
    std::map<std::pair<int, int>, std::vector<pump>> m_read;
};
