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

// Reads or writes the name of the file with the zone's hourly loads. If there is none, zone files have other words in
// its place.
template <ReaderOrWriter File> static void readOrWriteHourlyLoadsFileName(File &file, auto &zone)
{
    QString name = zone.hourlyLoadsFile.isEmpty() ? noHourlyFile : zone.hourlyLoadsFile;
    file.line(name);
    if constexpr (File::reading)
        zone.hourlyLoadsFile = name == noHourlyFile ? QString() : name;
}

static void readOrWriteZone(ReaderOrWriter auto &file, auto &zone)
{
    file.writeOrSkipLine("");
    file.line(zone.name);
    file.line(zone.title);
    readOrWriteDesignDay(file, zone);
    readOrWriteMonths(file, zone);
    readOrWriteHourlyLoadsFileName(file, zone);
    readOrWritePump(file, zone.pump);
}

static void readOrWriteDocument(ReaderOrWriter auto &file, auto &document)
{
    file.writeOrSkipLine(versionLine(title));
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
    file.entries(count, document.ZoneList, [&](auto &zone) { readOrWriteZone(file, zone); });
}

static QStringList splitIntoLines(const QByteArray &file)
{
    return splitTextIntoLines(decodeText(file));
}

// Returns whether a zone file has one more line after its zones. This line names the design to which the file belongs.
static bool hasLineAfterZones(const QByteArray &file)
{
    const QStringList lines = splitIntoLines(file);
    if (!lines.value(0).startsWith(title))
        return false;
    try {
        LineReader reader(lines, LineReader::Numbers::Required);
        LoadsDocument zones;
        readOrWriteDocument(reader, zones);
        return reader.hasMoreLines();
    } catch (const RuntimeError &) { // thrown if the file is damaged
        return false;
    }
}

// Returns the position in a zone file at which its zones end. A last line that names the owner of the file begins
// there.
static qsizetype endOfZones(const QByteArray &file)
{
    if (!hasLineAfterZones(file))
        return file.size();
    const QByteArray written = file.trimmed(); // removes empty lines at the end; a zone file has none at its beginning
    return std::max(written.lastIndexOf('\n'), written.lastIndexOf('\r')) + 1;
}

// Returns a zone file without the line that names its owner.
static QByteArray withoutOwnerLine(const QByteArray &file)
{
    return file.first(endOfZones(file));
}

bool haveSameZones(const QString &path, const QString &other)
{
    return withoutOwnerLine(contentOf(path).value_or(QByteArray()))
           == withoutOwnerLine(contentOf(other).value_or(QByteArray()));
}

// Remembers the present content of a zone file, so that the program notices later changes of its zones. A change of the
// owner alone isn't noticed.
static KnownFile rememberZoneFile(const QString &path)
{
    rememberOwner(path);
    return KnownFile(path, [](const QByteArray &file) { return withoutOwnerLine(file).trimmed(); });
}

// Remembers that the document's zones are those of this file. The document is then unmodified.
static void markAsSavedIn(LoadsDocument &document, const KnownFile &file)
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
    const QByteArray line = zoneFile.sliced(endOfZones(zoneFile)).trimmed();
    return line.isEmpty() ? std::nullopt : std::optional(QUrl::fromPercentEncoding(line));
}

QByteArray withOwnerLine(const QByteArray &zoneFile, const QString &owner)
{
    // The owner's path is written in plain ASCII, because the zones above it may have any encoding.
    static const QByteArray asTheyAre = " !\"#$&'()*+,/:;<=>?@[\\]^`{|}";
    const QByteArray zones = withoutOwnerLine(zoneFile);
    const bool ended = zones.endsWith('\n') || zones.endsWith('\r');
    return zones + (ended ? "" : "\r\n") + QUrl::toPercentEncoding(owner, asTheyAre) + "\r\n";
}

// Returns whether at most one of the three blocks from 8 a.m. to 8 p.m. has a load, and the night's load isn't larger.
static bool hasDayLoadInOneBlock(const Zone &zone, int side)
{
    const auto &[morning, noon, afternoon, night] = zone.gains;
    const double peak = std::max({morning[side], noon[side], afternoon[side]});
    const bool othersAreZero = morning[side] + noon[side] + afternoon[side] == peak;
    return othersAreZero && peak >= night[side];
}

// Adds the side's load per day to the checksum. The blocks of the design day are already in it, so this is needed only
// if the annual load gives a larger load per day than these blocks.
static void addLoadPerDay(LineDigest &checksum, const Zone &zone, int side, double seasonalFactor)
{
    const bool isNeeded = annualLoadExceedsBlocks(zone, side, seasonalFactor);
    if (zone.hasResidentialLoad(side)) {
        // Added as in earlier versions, so that designs which they saved don't open as out of date.
        checksum.line(side);
        if (isNeeded && seasonalFactor != designMonthFactor)
            checksum.line(seasonalFactor);
    } else if (isNeeded) {
        // The load per day of a single peak without months follows from the peak, the full-load hours and the seasonal
        // factor. Only the factor isn't in the checksum yet.
        const bool hasMonthlyTotals = summariseYear(zone, side).total() > 0;
        const bool isFactorEnough = hasDayLoadInOneBlock(zone, side) && !hasMonthlyTotals;
        checksum.line(isFactorEnough ? seasonalFactor : dailyLoad(zone, side, seasonalFactor));
    }
}

static void addPump(LineDigest &checksum, MiniPump pump)
{
    pump.watts = {pump.power(cooling), pump.power(heating)};
    // Earlier versions used the rounded flow. Their checksums must stay valid.
    pump.nominalFlow = clampInt16(pump.nominalFlow);
    readOrWritePump(checksum, pump);
    // For a catalogue pump, results also depend on values that only the catalogue has. So its name is included.
    if (!pump.customPump)
        checksum.addWords(pump.mfgName + '/' + pump.seriesName + '/' + pump.name);
}

static void addDesignDay(LineDigest &checksum, const Zone &zone)
{
    readOrWriteDesignDay(checksum, zone);
}

static void addMonths(LineDigest &checksum, const Zone &zone)
{
    readOrWriteMonths(checksum, zone);
}

QString checksumOfLoads(const LoadsDocument &document, bool withMonthsAndHours, double seasonalFactor)
{
    LineDigest checksum;
    checksum.line(document.ratingTemps()[cooling], document.ratingTemps()[heating], document.flowRate);
    // The user may have edited monthly loads without pressing Update yet. A simulation already uses the edited loads.
    // Other designs need the months only for the load per day. They use the former months until Update is pressed.
    const std::vector<Zone> zones = withMonthsAndHours ? document.ZoneList : zonesWithoutUnappliedMonths(document);
    for (const Zone &zone : zones) {
        addDesignDay(checksum, zone);
        for (int side : {cooling, heating})
            addLoadPerDay(checksum, zone, side, seasonalFactor); // simulations don't need it, but it does no harm
        addPump(checksum, zone.pump);
        if (!withMonthsAndHours)
            continue;
        addMonths(checksum, zone);
        for (const Sides<double> &loads : zone.hourlyLoads)
            checksum.line(loads[cooling], loads[heating]);
    }
    return checksum.sum();
}

// Reads the hourly loads from the file that the zone names. If the file is found in another place, the zone names this
// place from then on. Returns a message for the user, for example if the file is missing. Returns an empty text if
// there is nothing to say.
static QString readHourlyLoadsOf(Zone &zone, const QString &zoneFolder)
{
    const QString usualFolder = programPath("Loads Files/Hourly Data Files");
    const QString named = fullPath(usualFolder, zone.hourlyLoadsFile);
    const NamedFile file = findNamedFile(named, zoneFolder, {usualFolder + '/' + named.section('/', -1)});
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
        if (governingPlf < 1 && std::abs(pump.watts[side] * governingPlf - input) < 1e-6 * input)
            pump.watts[side] = input;
    }
}

// Replaces values of a zone that was read from an older file, but that the user couldn't type today. Earlier versions
// saved negative values for boxes that the user had emptied, and more full-load hours than a year has.
static void replaceImpossibleValues(Zone &zone, const LoadsDocument &document)
{
    MiniPump &pump = zone.pump;
    for (int side : {cooling, heating}) {
        if (pump.elt[side] < 0)
            pump.elt[side] = designLoadTemp(document, pump.pumpType)[side];
        if (pump.elf[side] < 0)
            pump.elf[side] = pump.nominalFlow;
    }
    pump.number = std::max(pump.number, 1);
    if (zone.days < 0)
        zone.days = 7;
    for (int &hours : zone.hours)
        hours = std::min(hours, hoursPerYear);
}

// Returns the names of series that the zones' heat pumps or the document use, but that are missing in the catalogue.
// The user must know this, because otherwise the next pumps would be chosen from another series unnoticed.
static QStringList missingSeries(const LoadsDocument &document, const Catalogue &catalogue)
{
    QStringList names, checkedKeys;
    const auto addIfMissing = [&](const QString &key, const QString &shownName) {
        if (!key.isEmpty() && !checkedKeys.contains(key) && !findSeries(catalogue, key))
            names.append(shownName);
        checkedKeys.append(key);
    };
    for (const Zone &zone : document.ZoneList) {
        const MiniPump &pump = zone.pump;
        if (!pump.customPump)
            addIfMissing(pump.mfgName + pump.seriesName, pump.mfgName + ' ' + pump.seriesName);
    }
    // The document stores only the key of its active series, so the user sees this key.
    addIfMissing(document.activeSeries, document.activeSeries);
    return names;
}

// Returns the names of the zones' heat pumps whose model is missing, although the catalogue has their series. Also
// returns the pumps of a series whose file can't be read. The capacity of these pumps can't be calculated.
static QStringList modelsMissingFromTheirSeries(const LoadsDocument &document, const Catalogue &catalogue)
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

// Marks the temperatures and the flow that were read from a zone file as typed if they read differently from those of a
// new document. If the file belongs to a design, nothing is marked, because these are the conditions of that design.
static void markUnusualConditionsIfFileHasNoDesign(EnteringFluid &read, const QString &path)
{
    const EnteringFluid usual;
    read.inletFromLoadsWindow.markDifferent(read.inletTemp, usual.inletTemp, quantity::temperature);
    for (const int side : {cooling, heating}) {
        if (isReachedByGivenField(read.inletTemp[side]))
            read.inletFromLoadsWindow[side] = false;
    }
    read.flowFromLoadsWindow = !quantity::flowPerTon.readsSame(read.flowRate, usual.flowRate);
    const bool isAnyMarked =
        read.inletFromLoadsWindow[cooling] || read.inletFromLoadsWindow[heating] || read.flowFromLoadsWindow;
    if (isAnyMarked && !ownerOf(path).isEmpty()) { // ownerOf reads the whole file, so it is asked last
        read.inletFromLoadsWindow = {};
        read.flowFromLoadsWindow = false;
    }
}

// Returns the document without its zones, ready to read a zone file. Values that older files lack get those of a new
// document.
static LoadsDocument withoutZonesAndWithDefaults(LoadsDocument document, const Catalogue &catalogue)
{
    document.removeZones();
    document.fromOtherDesign = false;
    const Loads usual;
    document.inletLoadAirTemp = usual.inletLoadAirTemp;
    document.inletLoadWaterTemp = usual.inletLoadWaterTemp;
    document.activeSeries = firstSeries(catalogue) ? seriesKey(catalogue, *firstSeries(catalogue)) : QString();
    return document;
}

// Reads the files with hourly loads that the zones name. Returns messages for the user.
static QStringList readAllHourlyLoads(LoadsDocument &document, const QString &zoneFolder)
{
    QStringList messages;
    for (Zone &zone : document.ZoneList) {
        if (zone.hourlyLoadsFile.isEmpty())
            continue;
        const QString message = readHourlyLoadsOf(zone, zoneFolder);
        if (!message.isEmpty() && !messages.contains(message))
            messages.append(message);
        document.includesHourlyData |= !zone.hourlyLoads.empty();
    }
    return messages;
}

// Returns messages about series and models that the catalogue lacks. Without a catalogue, nothing is reported.
static QStringList messagesOfMissingPumps(const LoadsDocument &document, const Catalogue &catalogue)
{
    if (catalogue.empty())
        return {};
    QStringList messages;
    if (const QStringList series = missingSeries(document, catalogue); !series.isEmpty())
        messages.append(missingPumpFileMessage(GetResString(Text::SeriesCaption) + ' ' + series.join(", ")));
    if (const QStringList models = modelsMissingFromTheirSeries(document, catalogue); !models.isEmpty())
        messages.append(GetResString(Text::ModelsMissing) + "\n\n" + models.join(", "));
    return messages;
}

// Adds what a zone file doesn't have: the hourly loads, which are in files of their own, the marks of values that the
// user typed, and the zones' numbers. Returns messages for the user about missing files and heat pumps.
static QStringList completeReadZones(LoadsDocument &read, const QString &path, const Catalogue &catalogue)
{
    for (Zone &zone : read.ZoneList) {
        correctPowerOfOldFile(zone.pump);
        replaceImpossibleValues(zone, read);
    }
    const QStringList messages =
        readAllHourlyLoads(read, QFileInfo(path).path()) + messagesOfMissingPumps(read, catalogue);
    guessWhichPumpValuesWereTyped(read);
    markUnusualConditionsIfFileHasNoDesign(read, path);
    renumberZones(read);
    read.zoneCount = read.zoneNumber(); // the next zone that the user adds gets the next number
    return messages;
}

QStringList OpenZoneFile(LoadsDocument &document, const QString &path, const Catalogue &catalogue)
{
    const KnownFile knownFile = rememberZoneFile(path);
    const QStringList lines = readLines(path);
    if (!lines.value(0).startsWith(title))
        throw RuntimeError::withMessage(RuntimeError::TypeMismatch,
                                        GetResString(Text::UnrecognizedLoadsFileType) + "\n\n" + path);

    LoadsDocument read = withoutZonesAndWithDefaults(document, catalogue);
    std::optional<RuntimeError> fault; // of a damaged file; thrown only after the zones before the damage are opened
    try {
        LineReader file(lines, LineReader::Numbers::Required);
        readOrWriteDocument(file, read);
    } catch (const RuntimeError &error) {
        fault.emplace(error.number(), path);
        if (read.ZoneList.empty())
            throw *fault;
    }
    const QStringList messages = completeReadZones(read, path, catalogue);
    if (fault)
        detachFromFile(read); // otherwise Save would replace the whole file by the zones before the damage
    else
        markAsSavedIn(read, knownFile);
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
    const auto linesInFile = [](const LoadsDocument &zones) { return splitIntoLines(zoneFile(zones)); };
    return std::ranges::equal(linesInFile(document), linesInFile(other), isSame);
}

void SaveZoneFile(LoadsDocument &document, const QString &path, const QString &newDesignPath)
{
    const std::optional<QString> owner = ownerLineToWriteIfAny(document, path, newDesignPath);
    const QByteArray zones = zoneFile(document);
    writeFile(path, owner ? withOwnerLine(zones, *owner) : zones);
    markAsSavedIn(document, rememberZoneFile(path));
}
