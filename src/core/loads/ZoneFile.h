#pragma once

#include "LoadsHost.h"

#include "core/base/Notice.h"
#include "core/heatpumps/HeatPump.h"

// Replaces the document's zones, design temperatures, flow and active series by the file's. Returns what is to be said
// of the hourly loads that the file names.
// A failure throws and changes nothing, but of a file that ends early the zones read in full are taken over first, as
// unsaved ones without a file.
std::vector<Notice> OpenZoneFile(LoadsDocument &, const QString &path, const Catalogue &);

// Writes the zones; the document then names the file and has no unsaved changes.
void SaveZoneFile(LoadsDocument &, const QString &path);
