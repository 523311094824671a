#pragma once

#include "HeatPump.h"

#include "core/base/LineFile.h"

#include <map>
#include <optional>

// The catalogue of heat pumps consists of several files in the folder "pumps": a list of the makers with their series,
// and for each series a file with its pumps.

// These two functions read the list of makers, and the pumps of a series. They throw if the file is missing or damaged.
// A missing file changes nothing. Of a damaged file, the makers or pumps before the damage are kept.
// The lines of a pump are spread over the whole file. So if its beginning is damaged, no pump is complete.
void readPumpList(Catalogue &);
void readPumps(const Catalogue &, SeriesPlace, std::vector<pump> &);

// These two functions return the contents of the files, to be saved by writeAllFilesOrNone. Save both in the same call,
// so that the list never names a series whose file is missing.
FileContent encodePumpListFile(const Catalogue &);
FileContent encodeSeriesFile(const Catalogue &, SeriesPlace, const std::vector<pump> &);

QString pumpListPath();
QString seriesPath(const QString &FileName);

// Returns the message for a file of the catalogue that can't be opened.
QString missingPumpFileMessage(const QString &path);

// Returns the maker's name and address from the file of a series, as they were when this file was saved.
PumpManufacturerInfo makerInSeriesFile(const QString &FileName);

// Returns the maker's name directly followed by the name of the series. Documents save in this form which series they
// use.
QString seriesKey(const Catalogue &, SeriesPlace);
std::optional<SeriesPlace> firstSeries(const Catalogue &); // ignores makers without series
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &key);
std::optional<SeriesPlace> findSeries(const Catalogue &, const QString &mfgName, const QString &seriesName);

// Reads the pumps of a series when they are first needed, and then keeps them in memory.
class PumpCache
{
public:
    explicit PumpCache(Catalogue catalogue) : m_catalogue(std::move(catalogue)) {}

    // These two functions return the pumps of a series, or null if the catalogue doesn't have it. They throw if its
    // file can't be read.
    const std::vector<pump> *pumps(const QString &mfgName, const QString &seriesName);
    const std::vector<pump> *pumpsOfKey(const QString &seriesKey);

private:
    const std::vector<pump> *pumpsAt(std::optional<SeriesPlace>);

    Catalogue m_catalogue;
    std::map<std::pair<int, int>, std::vector<pump>> m_read;
};
