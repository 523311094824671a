#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/HeatPump.h"

// These functions carry out the loads windows' commands for the list of zones. They return the position of the zone to
// select next, or -1 if no zone is left. CopyZone and RemoveZone do nothing if they are called with -1.

// Adds a zone with the maker, series and type of the heat pump `first`. This is the first pump of the active series, or
// null without a series.
int NewZone(LoadsDocument &, const pump *first);
int CopyZone(LoadsDocument &, int zone);
int RemoveZone(LoadsDocument &, int zone);
int RefreshZoneList(LoadsDocument &); // numbers the zones' names anew: "Zone 1", "Zone 2" and so on
void ClearZones(LoadsDocument &);

// Detaches the zones from their file. Call this if only some zones of a damaged file could be read. They count as
// unsaved then, and Save asks for a new name, so that the damaged file isn't overwritten.
void detachFromFile(LoadsDocument &);
