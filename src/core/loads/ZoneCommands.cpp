/*
 * Adds, copies, removes and renames the zones of a loads document. New and copied zones both go
 * through appendZoneWithNewName, which names them from the document's running zoneCount. Commands
 * that change the list mark the document as modified and return the index to select next.
 */
#include "ZoneCommands.h"

#include "PumpSelection.h"

#include "core/base/Texts.h"

using modResource::GetResString;

static QString zoneName(int number)
{
    return GetResString(Text::Zone) + ' ' + QString::number(number);
}

static int appendZoneWithNewName(LoadsDocument &document, Zone zone)
{
    // The count isn't the list's size: RemoveZone doesn't lower it. If Zone 2 of three is removed,
    // the next zone becomes Zone 4, not a second Zone 3.
    zone.name = zoneName(++document.zoneCount);
    document.ZoneList.push_back(std::move(zone));
    document.modified = true;
    return document.zoneNumber() - 1;
}

int NewZone(LoadsDocument &document, const pump *pumpOfSeries)
{
    Zone zone;
    zone.hoursAtPeak = {3, 3};
    zone.days = 7;
    zone.pump.name = GetResString(Text::SelectPlaceholder);
    if (pumpOfSeries) {
        zone.pump.pumpType = pumpOfSeries->pumpType;
        zone.pump.mfgName = pumpOfSeries->mfgInfo.mfgName;
        zone.pump.seriesName = pumpOfSeries->seriesInfo.seriesName;
    }
    // Needs the pump type set above, because air and water have different design temperatures.
    zone.pump.elt = designLoadTemp(document, zone.pump.pumpType);
    if (document.ZoneList.empty())
        ClearZones(document); // if a file without zones was opened, the new zone doesn't belong to it
    return appendZoneWithNewName(document, std::move(zone));
}

int CopyZone(LoadsDocument &document, int zone)
{
    if (zone < 0 || zone >= document.zoneNumber())
        return zone;
    // The zone is passed by value, so growing the list can't invalidate it. The copy keeps title,
    // loads and pump; only its name changes.
    return appendZoneWithNewName(document, document.ZoneList[zone]);
}

int RemoveZone(LoadsDocument &document, int zone)
{
    const int last = document.zoneNumber() - 1;
    if (zone < 0 || zone > last)
        return zone;
    document.ZoneList.erase(document.ZoneList.begin() + zone);
    document.shownWarnings = {}; // the next calculation warns of the remaining zones again
    document.modified = true;
    if (document.ZoneList.empty())
        ClearZones(document);
    // The next zone moves up into the gap. Of three zones, removing index 2 selects 1, and
    // removing the only zone gives -1.
    return std::min(zone, last - 1);
}

void renumberZones(LoadsDocument &document)
{
    for (int i = 0; i < document.zoneNumber(); ++i)
        document.ZoneList[i].name = zoneName(i + 1);
}

int RefreshZoneList(LoadsDocument &document)
{
    if (document.ZoneList.empty())
        return -1;
    renumberZones(document);
    document.shownWarnings = {}; // they have the former names
    document.modified = true;
    return 0;
}

void ClearZones(LoadsDocument &document)
{
    document.removeZones();
    document.forgetZoneFile();
}

void detachFromFile(LoadsDocument &document)
{
    document.forgetZoneFile();
    document.workingZoneDirectory.clear();
    document.modified = true;
}
