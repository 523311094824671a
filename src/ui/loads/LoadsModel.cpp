#include "LoadsModel.h"

#include "core/base/Folders.h"
#include "core/heatpumps/PerformanceFit.h"
#include "core/loads/ZoneFile.h"
#include "core/loads/ZoneFileOwner.h"

#include <QDir>
#include <algorithm>
#include <set>

Zone *LoadsModel::zone()
{
    // Just after the window has changed to another document, `selected` may still refer to zones of the old document.
    const int place = selected.value(0, -1);
    return place >= 0 && place < document().zoneNumber() ? &document().ZoneList[place] : nullptr;
}

static QList<QDateTime> catalogueTimes()
{
    QList<QDateTime> times;
    for (const QFileInfo &file : QDir(programPath("pumps")).entryInfoList(QDir::Files, QDir::Name))
        times.append(file.lastModified());
    return times;
}

bool LoadsModel::catalogueChanged() const
{
    return catalogueTimes() != m_catalogueTimes;
}

void LoadsModel::readCatalogue()
{
    // The times are stored first. Otherwise a damaged list would be read again, with the same message, each time the
    // window is activated.
    m_catalogueTimes = catalogueTimes();
    readPumpList(m_catalogue);
    reloadPumps();
}

int LoadsModel::seriesCount() const
{
    int count = 0;
    for (const CatalogueManufacturer &maker : m_catalogue)
        count += int(maker.seriesInfo.size());
    return count;
}

std::optional<SeriesPlace> LoadsModel::activeSeries() const
{
    return findSeries(m_catalogue, document().activeSeries);
}

const std::vector<pump> &LoadsModel::pumpsOfSeriesOrNone(std::optional<SeriesPlace> series)
{
    static const std::vector<pump> none;
    if (!series)
        return none;
    const CatalogueManufacturer &maker = m_catalogue.at(series->maker);
    const std::vector<pump> *found = m_pumpCache.pumps(maker.mfgInfo.mfgName,
                                                       maker.seriesInfo.at(series->series).seriesName);
    return found ? *found : none;
}

QStringList LoadsModel::pumpNamesOrThrow(std::optional<SeriesPlace> series)
{
    QStringList names;
    for (const pump &unit : pumpsOfSeriesOrNone(series))
        names.append(unit.name);
    if (series && names.isEmpty()) // the user gets the same message as for a file that ends too early
        throw RuntimeError(RuntimeError::EndOfFile,
                           seriesPath(m_catalogue[series->maker].seriesInfo[series->series].FileName));
    return names;
}

LoadsDocument LoadsModel::documentRatedAtTypedTemps()
{
    LoadsDocument typed = document();
    typed.givenFieldTemps.reset();
    ::rateZones(typed, m_pumpCache, ratingMethod());
    return typed;
}

void LoadsModel::saveWithRatingsAtTypedTemps(const QString &path, const QString &newDesign)
{
    LoadsDocument saved = documentRatedAtTypedTemps();
    SaveZoneFile(saved, path, newDesign);
    copyLoads(saved, document());
    rateZones();
}

bool LoadsModel::differsFromItsFile()
{
    LoadsDocument inFile;
    try {
        OpenZoneFile(inFile, zoneFileOf(document()), m_catalogue);
    } catch (const RuntimeError &) {
        return true;
    }
    // The file still has the former names of heat pumps that were renamed in the catalogue. One that was renamed twice
    // gets its present name only if the new names are given one after the other.
    for (const RenamedSeries &series : document().renamedPumps)
        renamePumps(inFile, {series});
    // A design that uses the zone file of another design keeps its typed temperatures and flow rate in its own file. So
    // they aren't compared with those in the zone file.
    if (usesFileOfAnotherDesign(document())) {
        inFile.inletTemp = document().inletTemp;
        inFile.flowRate = document().flowRate;
        ::rateZones(inFile, m_pumpCache, ratingMethod());
    }
    // The file has the ratings of the heat pumps at these typed temperatures. The document may have those at calculated
    // ones: if the user has fixed the length of the ground loop, the temperatures follow from it.
    return !wouldSaveTheSame(documentRatedAtTypedTemps(), inFile);
}

QStringList LoadsModel::sidesWithoutCapacity() const
{
    return namesOfLoadedZoneSides(document().ZoneList,
                                  [](const Zone &zone, int side) { return zone.pump.lacksCapacity(side); });
}

QStringList LoadsModel::sidesWithoutPower() const
{
    return namesOfLoadedZoneSides(document().ZoneList,
                                  [](const Zone &zone, int side) { return zone.pump.lacksPower(side); });
}

static bool hasAnyPump(const std::vector<Zone> &zones)
{
    return std::ranges::any_of(zones,
                               [](const Zone &zone) { return zone.pump.serves(cooling) || zone.pump.serves(heating); });
}

bool LoadsModel::isOverloaded(const Zone &zone, int side)
{
    const MiniPump &chosen = zone.pump;
    // The user has entered only some of the heat pump's values for this side. The functions sidesWithoutCapacity() and
    // sidesWithoutPower() return such sides. A side without any values isn't meant here.
    const bool hasOnlySomeValues = chosen.lacksCapacity(side) || chosen.lacksPower(side);
    if (hasOnlySomeValues)
        return false;
    // For a side without a heat pump, the field is sized as if the pump needed no power. Beside zones with heat pumps,
    // the user may not notice this.
    if (!chosen.serves(side) && hasAnyPump(document().ZoneList))
        return true;
    // The capacity comes from the catalogue, or the user has entered it by hand. It is unknown if no zone has a heat
    // pump, or if the catalogue doesn't have this one any more.
    const pump *inCatalogue = knownPumpOf(zone);
    const bool isCapacityKnown = inCatalogue || (chosen.customPump && chosen.serves(side));
    return isCapacityKnown && peakExceedsPumps(zone, side, inCatalogue, document(), ratingMethod());
}

QList<OverloadedSide> LoadsModel::overloadedSides()
{
    QList<OverloadedSide> sides;
    for (const Zone &zone : document().ZoneList) {
        const MiniPump &pump = zone.pump;
        for (int side : {cooling, heating}) {
            if (designPeaks(zone)[side] <= 0 || !isOverloaded(zone, side))
                continue;
            OverloadedSide found{nameOfSide(zone, side)};
            if (pump.serves(side)) {
                found.number = pump.number;
                found.curves = pump.curves;
                found.typedCapacity = pump.customPump ? pump.capacity[side] : 0;
            }
            sides.append(found);
        }
    }
    return sides;
}

QStringList LoadsModel::missingPumpMessages()
{
    QStringList messages;
    for (const Zone &zone : document().ZoneList) {
        if (!zone.pump.customPump && !isRatedForPresentLoads(zone) && !knownPumpOf(zone))
            messages.append(pumpNotFoundMessage(zone));
    }
    return messages;
}

QStringList LoadsModel::pumpsNeedingFit()
{
    std::set<const pump *> used;
    for (const Zone &zone : document().ZoneList)
        used.insert(knownPumpOf(zone));
    QStringList names;
    for (const pump *unit : used) {
        if (unit && std::ranges::any_of(allFits, [unit](PumpFit fit) { return needsFit(*unit, fit); }))
            names.append(unit->seriesInfo.seriesName + ' ' + unit->name);
    }
    names.sort();
    return names;
}
