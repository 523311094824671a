#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/HeatPump.h"

// What the loads windows do with their list of zones. Each returns the position to select, -1 when no zone is left.
// Without the zone (-1) they do nothing.
int NewZone(LoadsDocument &, const pump *first); // first: the active series' first pump, or none
int CopyZone(LoadsDocument &, int zone);
int RemoveZone(LoadsDocument &, int zone);
int RefreshZoneList(LoadsDocument &); // names the zones by their position
void ClearZones(LoadsDocument &);
void leaveFile(LoadsDocument &); // its zones are only part of their file's: they are unsaved and Save asks for a name
