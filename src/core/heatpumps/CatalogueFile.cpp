#include "CatalogueFile.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"

QString pumpListPath()
{
    return programPath("pumps/PumpList.kvn");
}

QString seriesPath(const QString &FileName)
{
    return programPath("pumps/" + FileName + ".hpd");
}

static void readOrWriteMaker(ReaderOrWriter auto &file, auto &maker)
{
    file.line(maker.mfgName);
    file.line(maker.addressLine1);
    file.line(maker.addressLine2);
    file.line(maker.country);
    file.line(maker.phone);
}

static void readOrWriteSeriesEntry(ReaderOrWriter auto &file, auto &series)
{
    file.line(series.seriesName);
    file.line(series.FileName);
    file.line(series.currentDate);
}

static void readOrWriteMakersAndSeries(ReaderOrWriter auto &file, auto &catalogue)
{
    file.writeOrSkipLine(versionLine("Pump List File Version "));
    file.entries(file.count(catalogue), catalogue, [&](auto &manufacturer) {
        file.writeOrSkipLine("");
        readOrWriteMaker(file, manufacturer.mfgInfo);
        auto &series = manufacturer.seriesInfo;
        file.entries(file.count(series), series, [&](auto &entry) { readOrWriteSeriesEntry(file, entry); });
    });
}

static void readOrWriteCorrections(ReaderOrWriter auto &file, auto &rows)
{
    for (auto &row : rows) {
        for (int side : {cooling, heating}) {
            file.line(row.point[side]);
            file.line(row.capacityCorrection[side]);
            file.line(row.wattsCorrection[side]);
        }
    }
}

// Reads or writes those values of a pump that files of all versions have. Values that later versions added, such as the
// corrections for the flow on the building's side, come later in the file.
static void readOrWriteBasicPumpData(ReaderOrWriter auto &file, auto &pump)
{
    file.line(pump.name);
    file.line(pump.pumpType);
    for (auto &rating : pump.ewt) { // the ratings at each temperature of the water from the ground
        file.line(rating.temperature);
        for (auto &flow : rating.flowRate) {
            file.line(flow.flowRate);
            for (auto &mode : flow.mode) {
                file.line(mode.capacity);
                file.line(mode.watts);
            }
        }
    }
    auto &curves = pump.coefficients;
    for (int term : {0, 1, 2}) {
        for (int side : {cooling, heating}) {
            file.line(curves.capacity[term][side]);
            file.line(curves.watts[term][side]);
            file.line(curves.capacityCorrection[term][side]);
            file.line(curves.wattsCorrection[term][side]);
        }
    }
    readOrWriteCorrections(file, pump.eat); // for the temperature on the building's side
    // Pumps are rated at two water flows. These factors say how the capacity changes from the first flow to the second.
    // Those for the power came with version 1.1, so they are among the later values.
    for (auto &factor : pump.flowCf[ratedCapacity])
        file.line(factor);
}

// Reads or writes the values of a pump that only files from version 1.1 on have. Most of them correct capacity and
// electrical power for the flow on the building's side.
static void readOrWriteFlowCorrections(ReaderOrWriter auto &file, auto &pump)
{
    file.writeOrSkipLine("");
    file.writeOrSkipLine(pump.name); // a heading; the name itself is stored earlier in the file
    // Pumps are rated at two water flows. These factors say how the power changes from the first flow to the second.
    for (auto &factor : pump.flowCf[ratedPower])
        file.line(factor);
    file.line(pump.nominalFlow);
    readOrWriteCorrections(file, pump.elf); // the user's factors for several flows; the curves below are fitted to them
    auto &curves = pump.coefficients;
    for (int term : {0, 1, 2, 3}) {
        for (int side : {cooling, heating}) {
            file.line(curves.capacityFlowCorrection[term][side]);
            file.line(curves.wattsFlowCorrection[term][side]);
            // The corrections for the temperature had only three terms before version 1.1. The fourth one is here.
            if (term == 3) {
                file.line(curves.capacityCorrection[term][side]);
                file.line(curves.wattsCorrection[term][side]);
            }
        }
    }
}

static void readOrWriteRecommendedFlows(ReaderOrWriter auto &file, auto &pump)
{
    file.writeOrSkipLine("");
    file.writeOrSkipLine(pump.name); // a heading
    for (int k : {0, 1}) {
        file.line(pump.recommendedFlow[k]);
        file.line(pump.recommendedPressureDrop[k]);
    }
}

// Reads or writes the lines before the pumps, and returns the number of pumps. The file of a series without pumps ends
// after two lines.
static int readOrWriteHeadAndPumpCount(ReaderOrWriter auto &file, auto &maker, auto &series, auto &pumps)
{
    file.writeOrSkipLine(versionLine(maker.mfgName + ' ' + series.seriesName + " List Version "));
    const int count = file.count(pumps);
    if (count > 0) {
        file.writeOrSkipLine("");
        readOrWriteSeriesEntry(file, series);
        file.writeOrSkipLine("");
        readOrWriteMaker(file, maker);
        file.writeOrSkipLine("");
    }
    return count;
}

// How many pumps are complete up to a later section of the file.
struct CompletePumpCounts {
    size_t withFlowCorrections = 0, withRecommendedFlows = 0;
};

// Reads or writes the file of a series. Versions 1.1 and 7.0 added values, so the file has three sections, each with
// lines for all pumps. If a damaged file ends the reading with an error, `counts` says how many pumps were complete by
// then.
static void readOrWriteSeriesFile(ReaderOrWriter auto &file, auto &maker, auto &series, auto &pumps,
                                  CompletePumpCounts &counts)
{
    const int count = readOrWriteHeadAndPumpCount(file, maker, series, pumps);
    if (count == 0)
        return;
    file.entries(count, pumps, [&](auto &pump) { readOrWriteBasicPumpData(file, pump); });
    file.since({1, 1}, [&] {
        file.writeOrSkipLine("");
        file.writeOrSkipLine("Version 1.2 Additions"); // this text is wrong, but all files have it
        for (auto &pump : pumps) {
            readOrWriteFlowCorrections(file, pump);
            ++counts.withFlowCorrections;
        }
    });
    file.since({7, 0}, [&] {
        file.writeOrSkipLine("");
        file.writeOrSkipLine("Version 7.0 Additions");
        for (auto &pump : pumps) {
            readOrWriteRecommendedFlows(file, pump);
            ++counts.withRecommendedFlows;
        }
    });
}

QString missingPumpFileMessage(const QString &path)
{
    return modResource::GetResString(Text::PumpFileIsMissing) + "\n\n" + path;
}

static LineReader openCatalogueFile(const QString &path)
{
    try {
        return LineReader(readLines(path));
    } catch (const RuntimeError &) {
        throw RuntimeError::withMessage(RuntimeError::FileNotFound, missingPumpFileMessage(path));
    }
}

void readPumpList(Catalogue &catalogue)
{
    LineReader file = openCatalogueFile(pumpListPath());
    catalogue.clear();
    try {
        readOrWriteMakersAndSeries(file, catalogue);
    } catch (const RuntimeError &error) {
        throw RuntimeError(error.number(), pumpListPath());
    }
}

// Removes the pumps that aren't complete. Call this if a damaged file has ended the reading early.
//
// A file has up to three sections, and each of them has a part of every pump's values. So a pump is complete if its
// part of the last section was read.
static void removeIncompletePumps(std::vector<pump> &pumps, const CompletePumpCounts &counts, Version ofFile)
{
    if (ofFile >= Version{7, 0})
        pumps.resize(counts.withRecommendedFlows);
    else if (ofFile >= Version{1, 1})
        pumps.resize(counts.withFlowCorrections);
    // Older files have only the first section, and `pumps` never contains a pump that is incomplete there.
}

// Reads the pumps of a series. If the file is damaged, this function throws, but `pumps` then contains the pumps that
// are complete. Callers may use them.
void readPumps(const Catalogue &catalogue, SeriesPlace place, std::vector<pump> &pumps)
{
    const CatalogueManufacturer &manufacturer = catalogue.at(place.maker);
    const PumpSeriesInfo &series = manufacturer.seriesInfo.at(place.series);
    const QString path = seriesPath(series.FileName);
    LineReader file = openCatalogueFile(path);
    // The file also has the names of maker and series. They may be out of date, so those of the catalogue are used.
    PumpManufacturerInfo ignoredMaker;
    PumpSeriesInfo ignoredSeries;
    CompletePumpCounts counts; // says which pumps are complete if the file is damaged
    std::optional<RuntimeError> fault;
    pumps.clear();
    try {
        readOrWriteSeriesFile(file, ignoredMaker, ignoredSeries, pumps, counts);
    } catch (const RuntimeError &error) {
        fault.emplace(error.number(), path);
        removeIncompletePumps(pumps, counts, file.version());
    }
    for (pump &read : pumps) {
        read.mfgInfo = manufacturer.mfgInfo;
        read.seriesInfo = series;
        // Files before version 1.1 have no corrections for the flow on the building's side. Those of a new pump change
        // nothing.
        if (file.version() < Version{1, 1})
            read.elf = NewPump(read.pumpType).elf;
    }
    if (fault)
        throw *fault;
}

PumpManufacturerInfo makerInSeriesFile(const QString &FileName)
{
    LineReader file = openCatalogueFile(seriesPath(FileName));
    PumpManufacturerInfo maker;
    PumpSeriesInfo series;
    std::vector<pump> pumps;
    readOrWriteHeadAndPumpCount(file, maker, series, pumps);
    return maker;
}

FileContent encodePumpListFile(const Catalogue &catalogue)
{
    LineWriter file;
    readOrWriteMakersAndSeries(file, catalogue);
    return {pumpListPath(), file.bytes()};
}

FileContent encodeSeriesFile(const Catalogue &catalogue, SeriesPlace place, const std::vector<pump> &pumps)
{
    const CatalogueManufacturer &manufacturer = catalogue.at(place.maker);
    const PumpSeriesInfo &series = manufacturer.seriesInfo.at(place.series);
    LineWriter file;
    CompletePumpCounts unused;
    readOrWriteSeriesFile(file, manufacturer.mfgInfo, series, pumps, unused);
    return {seriesPath(series.FileName), file.bytes()};
}

QString seriesKey(const Catalogue &catalogue, SeriesPlace place)
{
    const CatalogueManufacturer &manufacturer = catalogue.at(place.maker);
    return manufacturer.mfgInfo.mfgName + manufacturer.seriesInfo.at(place.series).seriesName;
}

static std::optional<SeriesPlace> findSeriesIf(const Catalogue &catalogue, auto matches)
{
    for (int maker = 0; maker < int(catalogue.size()); ++maker) {
        for (int series = 0; series < int(catalogue[maker].seriesInfo.size()); ++series) {
            if (matches(catalogue[maker].mfgInfo.mfgName, catalogue[maker].seriesInfo[series].seriesName))
                return SeriesPlace{maker, series};
        }
    }
    return {};
}

std::optional<SeriesPlace> firstSeries(const Catalogue &catalogue)
{
    return findSeriesIf(catalogue, [](const QString &, const QString &) { return true; });
}

std::optional<SeriesPlace> findSeries(const Catalogue &catalogue, const QString &key)
{
    return findSeriesIf(catalogue, [&](const QString &maker, const QString &series) { return maker + series == key; });
}

std::optional<SeriesPlace> findSeries(const Catalogue &catalogue, const QString &mfgName, const QString &seriesName)
{
    return findSeriesIf(catalogue, [&](const QString &maker, const QString &series) {
        return maker == mfgName && series == seriesName;
    });
}

const std::vector<pump> *PumpCache::pumps(const QString &mfgName, const QString &seriesName)
{
    return pumpsAt(findSeries(m_catalogue, mfgName, seriesName));
}

const std::vector<pump> *PumpCache::pumpsOfKey(const QString &seriesKey)
{
    return pumpsAt(findSeries(m_catalogue, seriesKey));
}

const std::vector<pump> *PumpCache::pumpsAt(std::optional<SeriesPlace> place)
{
    if (!place)
        return nullptr;
    const std::pair key(place->maker, place->series);
    if (!m_read.contains(key)) {
        std::vector<pump> pumps;
        readPumps(m_catalogue, *place, pumps);
        m_read[key] = std::move(pumps);
    }
    return &m_read[key];
}
