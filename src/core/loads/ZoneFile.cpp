#include "ZoneFile.h"

#include "DailyLoad.h"
#include "LoadsImport.h"
#include "MonthlyLoads.h"
#include "PumpSelection.h"
#include "ZoneCommands.h"
#include "ZoneFileOwner.h"

#include "core/base/Arithmetic.h"
#include "core/base/Folders.h"
#include "core/base/LineDigest.h"
#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueFile.h"

#include <QDir>
#include <QFileInfo>
#include <QUrl>
#include <cmath>

using modResource::GetResString;

static const QString title = "Zone Data File Version ", noHourlyFile = "No Hourly File";

static void readOrWritePump(ReaderOrWriter auto &file, auto &pump)
{
    file.line(pump.name);
    file.line(pump.mfgName);
    file.line(pump.seriesName);
    file.line(pump.pumpType);
    file.line(pump.number);
    file.line(pump.customPump);
    file.line(pump.nominalFlow);
    for (int side : {cooling, heating}) {
        for (auto *value :
             {&pump.capacity, &pump.watts, &pump.efficiency, &pump.flowRate, &pump.plf, &pump.elt, &pump.elf})
            file.line((*value)[side]);
    }
}

static void readOrWriteDesignDay(ReaderOrWriter auto &file, auto &zone)
{
    file.line(zone.days);
    for (auto &block : zone.gains) {
        for (auto &load : block)
            file.line(load);
    }
    for (auto &hours : zone.hours)
        file.line(hours);
}

static void readOrWriteMonths(ReaderOrWriter auto &file, auto &zone)
{
    for (auto &hours : zone.hoursAtPeak)
        file.line(hours);
    for (int month = 0; month < 12; ++month) {
        for (int side : {cooling, heating}) {
            file.line(zone.totalLoads[month][side]);
            file.line(zone.peakLoads[month][side]);
        }
    }
}

static void readOrWriteZone(ReaderOrWriter auto &file, auto &zone, auto &hourlyLoadsFile)
{
    file.lineReadersSkip("");
    file.line(zone.name);
    file.line(zone.title);
    readOrWriteDesignDay(file, zone);
    readOrWriteMonths(file, zone);
    file.line(hourlyLoadsFile);
    readOrWritePump(file, zone.pump);
}

template <ReaderOrWriter File, class Document> static void readOrWriteDocument(File &file, Document &document)
{
    file.lineReadersSkip(versionLine(title));
    const int count = file.count(document.ZoneList);
    file.line(document.flowRate);
    for (auto &temperature : document.inletTemp)
        file.line(temperature);
    file.since({2, 1}, [&] {
        file.line(document.activeSeries);
        for (int side : {cooling, heating}) {
            file.line(document.inletLoadAirTemp[side]);
            file.line(document.inletLoadWaterTemp[side]);
        }
    });
    file.entries(count, document.ZoneList, [&](auto &zone) {
        QString hourlyLoadsFile = zone.hourlyLoadsFile.isEmpty() ? noHourlyFile : zone.hourlyLoadsFile;
        readOrWriteZone(file, zone, hourlyLoadsFile);
        if constexpr (File::reading)
            zone.hourlyLoadsFile = hourlyLoadsFile == noHourlyFile ? QString() : hourlyLoadsFile;
    });
}

// Returns the position at which the last line begins, which names the file's owner. Returns the size of the file if
// this line is missing.
static qsizetype positionOfOwnerLine(const QByteArray &file)
{
    QStringList lines = copyLines(decodeText(file));
    while (!lines.isEmpty() && lines.last().trimmed().isEmpty())
        lines.removeLast();
    try {
        LineReader reader(lines, LineReader::Numbers::Required);
        LoadsDocument zones;
        readOrWriteDocument(reader, zones);
        if (!lines[0].startsWith(title) || !reader.hasMoreLines())
            return file.size();
    } catch (const RuntimeError &) {
        return file.size();
    }
    const QByteArray written = file.trimmed();
    return std::max(written.lastIndexOf('\n'), written.lastIndexOf('\r')) + 1;
}

static QByteArray zonePart(const QByteArray &file)
{
    return file.first(positionOfOwnerLine(file));
}

bool haveSameZones(const QString &path, const QString &other)
{
    return zonePart(contentOf(path).value_or(QByteArray())) == zonePart(contentOf(other).value_or(QByteArray()));
}

// Remembers the present content of a zone file, so that the program notices later changes of its zones. A change of the
// owner alone isn't noticed.
static KnownFile rememberZoneFile(const QString &path)
{
    ownerOf(path); // this call also remembers the owner, in case the file is deleted
    return KnownFile(path, [](const QByteArray &file) { return zonePart(file).trimmed(); });
}

// Remembers that the document's zones are those of this file.
static void attachToFile(LoadsDocument &document, const KnownFile &file)
{
    const QFileInfo place(file.path());
    document.workingZoneFile = place.fileName();
    document.workingZoneDirectory = place.path();
    document.knownZoneFile = file;
    document.fromOtherDesign = document.modified = false;
    document.renamedPumps.clear();
}

std::optional<QString> ownerLineOf(const QByteArray &zoneFile)
{
    const QByteArray line = zoneFile.sliced(positionOfOwnerLine(zoneFile)).trimmed();
    return line.isEmpty() ? std::nullopt : std::optional(QUrl::fromPercentEncoding(line));
}

QByteArray withOwnerLine(const QByteArray &zoneFile, const QString &owner)
{
    // The owner's path is written in plain ASCII, because the zones above it may have any encoding.
    static const QByteArray asTheyAre = " !\"#$&'()*+,/:;<=>?@[\\]^`{|}";
    const QByteArray zones = zonePart(zoneFile);
    const bool ended = zones.endsWith('\n') || zones.endsWith('\r');
    return zones + (ended ? "" : "\r\n") + QUrl::toPercentEncoding(owner, asTheyAre) + "\r\n";
}

// Returns whether only one of the three blocks from 8 a.m. to 8 p.m. has a load, and the night's load isn't larger.
static bool hasOnePeakByDay(const Zone &zone, int side)
{
    const auto &[morning, noon, afternoon, night] = zone.gains;
    const double peak = std::max({morning[side], noon[side], afternoon[side]});
    return morning[side] + noon[side] + afternoon[side] == peak && peak >= night[side];
}

QString checksumOfLoads(const LoadsDocument &document, bool simulated, double seasonalFactor)
{
    LineDigest file;
    file.line(document.ratingTemps()[cooling], document.ratingTemps()[heating], document.flowRate);
    for (const Zone &zone : simulated ? document.ZoneList : zonesWithAppliedMonths(document)) {
        readOrWriteDesignDay(file, zone);
        for (int side : {cooling, heating}) {
            // The checksum already includes the blocks of the design day. If the annual load gives a larger load per
            // day than these blocks, the checksum must include that load, too. But for a single peak without monthly
            // loads, it includes the side and the seasonal factor instead, as in earlier versions. Otherwise designs
            // that these versions saved would open as out of date.
            const bool peakAndHours = zone.hasResidentialLoad(side);
            if (peakAndHours)
                file.line(side);
            if (!annualLoadExceedsBlocks(zone, side, seasonalFactor))
                continue;
            if (!hasOnePeakByDay(zone, side) || summariseYear(zone, side).total() > 0)
                file.line(dailyLoad(zone, side, seasonalFactor));
            else if (!peakAndHours || seasonalFactor != designMonthFactor)
                file.line(seasonalFactor);
        }
        MiniPump pump = zone.pump;
        pump.watts = {pump.power(cooling), pump.power(heating)};
        // Earlier versions used the rounded flow. Their checksums must stay valid.
        pump.nominalFlow = clampInt16(pump.nominalFlow);
        readOrWritePump(file, pump);
        // For a catalogue pump, results also depend on values that only the catalogue has. So its name is included.
        if (!zone.pump.customPump)
            file.lineReadersSkip(zone.pump.mfgName + '/' + zone.pump.seriesName + '/' + zone.pump.name);
        if (!simulated)
            continue;
        readOrWriteMonths(file, zone);
        for (const Sides<double> &loads : zone.hourlyLoads)
            file.line(loads[cooling], loads[heating]);
    }
    return file.sum();
}

// Reads the hourly loads from the file that the zone names. Returns a message for the user, for example if the file is
// missing. Returns an empty text if there is nothing to say.
static QString readHourlyLoadsOfZone(Zone &zone, const QString &zoneFolder)
{
    const QString shared = programPath("Loads Files/Hourly Data Files");
    const QString named = fullPath(shared, zone.hourlyLoadsFile);
    const NamedFile file = findNamedFile(named, zoneFolder, {shared + '/' + named.section('/', -1)});
    if (!file)
        return GetResString(Text::HourlyLoadsFileNotFound) + "\n\n" + zone.hourlyLoadsFile;
    try {
        zone.hourlyLoads = readHourlyLoads(file.path);
        if (file.path != named)
            zone.hourlyLoadsFile = file.path;
    } catch (const RuntimeError &error) {
        return GetResString(Text::HourlyLoadsFileVerificationError) + "\n\n" + error.message();
    }
    if (differFromMonths(zone.hourlyLoads, zone))
        return GetResString(Text::HourlyFileChanged) + "\n\n" + zone.hourlyLoadsFile;
    return file.notice();
}

// Corrects the power of a heat pump that was read from an older file. Earlier versions of Average Block Loads divided
// the power by the part-load factor once too often.
static void correctPowerOfOldFile(MiniPump &pump)
{
    const double governingPlf = std::max(pump.plf[cooling], pump.plf[heating]);
    for (int side : {cooling, heating}) {
        const double input = quotientOrZero(pump.capacity[side], pump.efficiency[side] * BtuPerWh);
        if (!pump.customPump && governingPlf < 1 && std::abs(pump.watts[side] * governingPlf - input) < 1e-6 * input)
            pump.watts[side] = input;
    }
}

// Returns the names of series that the zones' heat pumps or the document use, but that are missing in the catalogue.
// The user must know this, because otherwise the next pumps would be chosen from another series unnoticed.
static QStringList missingSeries(const LoadsDocument &document, const Catalogue &catalogue)
{
    QStringList names, keys;
    const auto check = [&](const QString &key, const QString &name) {
        if (!key.isEmpty() && !keys.contains(key) && !findSeries(catalogue, key))
            names.append(name);
        keys.append(key);
    };
    for (const Zone &zone : document.ZoneList) {
        if (!zone.pump.customPump)
            check(zone.pump.mfgName + zone.pump.seriesName, zone.pump.mfgName + ' ' + zone.pump.seriesName);
    }
    check(document.activeSeries, document.activeSeries);
    return names;
}

// Returns the names of the zones' heat pumps whose model is missing, although the catalogue has their series. Also
// returns the pumps of a series whose file can't be read. The capacity of these pumps can't be calculated.
static QStringList missingModels(const LoadsDocument &document, const Catalogue &catalogue)
{
    PumpCache pumpCache(catalogue);
    QStringList names;
    for (const Zone &zone : document.ZoneList) {
        const MiniPump &pump = zone.pump;
        if (!pump.customPump && findSeries(catalogue, pump.mfgName, pump.seriesName)
            && !findCataloguePump(pump, pumpCache))
            names.append(pump.seriesName + ' ' + pump.name);
    }
    names.removeDuplicates();
    return names;
}

// Marks the temperatures and the flow that were read from a zone file as typed if they differ from those of a new
// document. If the file belongs to a design, nothing is marked, because these are the conditions of that design.
static void markTypedConditionsIfUnowned(EnteringFluid &read, const QString &path)
{
    const EnteringFluid usual;
    read.inletTyped.markDifferent(read.inletTemp, usual.inletTemp);
    read.flowTyped = read.flowRate != usual.flowRate;
    const bool any = read.inletTyped[cooling] || read.inletTyped[heating] || read.flowTyped;
    if (any && !ownerOf(path).isEmpty()) {
        read.inletTyped = {};
        read.flowTyped = false;
    }
}

QStringList OpenZoneFile(LoadsDocument &document, const QString &path, const Catalogue &catalogue)
{
    const KnownFile knownFile = rememberZoneFile(path);
    const QStringList lines = readLines(path);
    if (!lines.value(0).startsWith(title))
        throw RuntimeError::withMessage(RuntimeError::TypeMismatch,
                                        GetResString(Text::UnrecognizedLoadsFileType) + "\n\n" + path);

    LoadsDocument read = document;
    read.removeZones();
    const Loads usual;
    read.inletLoadAirTemp = usual.inletLoadAirTemp;
    read.inletLoadWaterTemp = usual.inletLoadWaterTemp;
    read.activeSeries = firstSeries(catalogue) ? seriesKey(catalogue, *firstSeries(catalogue)) : QString();
    std::optional<RuntimeError> fault;
    try {
        LineReader file(lines, LineReader::Numbers::Required);
        readOrWriteDocument(file, read);
    } catch (const RuntimeError &error) {
        fault.emplace(error.number(), path);
        if (read.ZoneList.empty())
            throw *fault;
    }

    QStringList messages;
    for (Zone &zone : read.ZoneList) {
        correctPowerOfOldFile(zone.pump);
        if (!zone.hourlyLoadsFile.isEmpty()) {
            const QString message = readHourlyLoadsOfZone(zone, QFileInfo(path).path());
            if (!message.isEmpty() && !messages.contains(message))
                messages.append(message);
            read.includesHourlyData = read.includesHourlyData || !zone.hourlyLoads.empty();
        }
    }
    if (const QStringList series = missingSeries(read, catalogue); !series.isEmpty() && !catalogue.empty())
        messages.append(missingPumpFileMessage(GetResString(Text::SeriesCaption) + ' ' + series.join(", ")));
    if (const QStringList models = missingModels(read, catalogue); !models.isEmpty())
        messages.append(GetResString(Text::ModelsMissing) + "\n\n" + models.join(", "));
    markTypedPumpValues(read);
    markTypedConditionsIfUnowned(read, path);
    RefreshZoneList(read);
    read.zoneCount = read.zoneNumber();
    attachToFile(read, knownFile);
    if (fault)
        detachFromFile(read);
    document = std::move(read);
    if (fault)
        throw *fault;
    return messages;
}

static QByteArray zoneFile(const LoadsDocument &document)
{
    LineWriter file;
    readOrWriteDocument(file, document);
    return file.bytes();
}

bool wouldSaveTheSame(const LoadsDocument &document, const LoadsDocument &other)
{
    // Numbers are compared with a tolerance. Files round their values. So if the capacity of a heat pump is calculated
    // again after reading, it differs a little.
    const auto isSame = [](const QString &line, const QString &otherLine) {
        bool isNumber = false, otherIsNumber = false;
        const double number = line.toDouble(&isNumber), otherNumber = otherLine.toDouble(&otherIsNumber);
        return line == otherLine
               || (isNumber && otherIsNumber && qFuzzyCompare(number, otherNumber));
    };
    const auto linesOf = [](const LoadsDocument &zones) { return copyLines(decodeText(zoneFile(zones))); };
    return std::ranges::equal(linesOf(document), linesOf(other), isSame);
}

void SaveZoneFile(LoadsDocument &document, const QString &path, const QString &newDesign)
{
    const std::optional<QString> owner = keptOrNewOwnerLine(document, path, newDesign);
    const QByteArray zones = zoneFile(document);
    writeFile(path, owner ? withOwnerLine(zones, *owner) : zones);
    attachToFile(document, rememberZoneFile(path));
}
