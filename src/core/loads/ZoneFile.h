#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/HeatPump.h"

#include <QStringList>

// Replaces the document's zones, design temperatures, flow and active series by the file's. Returns what is to be said
// of hourly loads files that it names, such as that one could not be read, and of heat pump series that the catalogue
// lacks.
// A failure throws and changes nothing, but of a file that ends early the zones read in full are taken over first, as
// unsaved ones without a file.
QStringList OpenZoneFile(LoadsDocument &, const QString &path, const Catalogue &);

// Writes the zones; the document then names the file and has no unsaved changes. For newDesign see ZoneFileOwner.h.
void SaveZoneFile(LoadsDocument &, const QString &path, const QString &newDesign = {});

bool isSameInFile(const LoadsDocument &, const LoadsDocument &);
bool holdSameZones(const QString &path, const QString &other); // these two files, whosever they are

// The line behind the zones, which says whose they are: see ZoneFileOwner.h. Files of earlier versions lack it.
std::optional<QString> ownerIn(const QByteArray &zoneFile);
QByteArray withOwner(const QByteArray &zoneFile, const QString &owner); // all other bytes stay

// Sums up what a design's results depend on: its zones with their heat pumps, the temperatures and the flow.
// Only simulations follow months and hours. For the last one see DailyLoad.h.
QString sumOfLoads(const LoadsDocument &, bool simulated, double seasonOverYear);
