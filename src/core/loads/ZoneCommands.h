#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/HeatPump.h"

// These functions carry out the loads windows' commands for the list of zones. They return the index of the zone that
// should be selected next, or -1 if no zone is left. CopyZone and RemoveZone do nothing if `zone` is -1.

// Adds a zone. Pass a pump of the active series as `pumpOfSeries`, or null if there is no series. The new zone gets the
// maker, series and type of this pump, but no model yet.
int NewZone(LoadsDocument &, const pump *pumpOfSeries);
int CopyZone(LoadsDocument &, int zone);
int RemoveZone(LoadsDocument &, int zone);
int RefreshZoneList(LoadsDocument &); // calls renumberZones, and marks the document as modified
void ClearZones(LoadsDocument &);

void renumberZones(LoadsDocument &); // renames all zones in their order: "Zone 1", "Zone 2" and so on

// Makes the document forget the file of its zones. Call this if only some zones of a damaged file could be read. The
// zones are then regarded as unsaved, and Save asks for a new name, so that the damaged file isn't overwritten.
void detachFromFile(LoadsDocument &);
