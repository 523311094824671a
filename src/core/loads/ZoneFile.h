#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/HeatPump.h"

#include <QStringList>

// Replaces the document's zones, design temperatures, flow and active series by those of a zone file. Returns messages
// for the user, for example if a file with hourly loads can't be read, or if heat pumps are missing in the catalogue.
//
// Throws if the zone file can't be read, and usually leaves the document unchanged. But if only the end of the file is
// damaged, the document gets the zones before the damage. They are detached from the file, see detachFromFile.
QStringList OpenZoneFile(LoadsDocument &, const QString &path, const Catalogue &);

// Saves the zones and remembers this file as the document's zone file. For `newDesignPath` see ZoneFileOwner.h.
void SaveZoneFile(LoadsDocument &, const QString &path, const QString &newDesignPath = {});

// Returns whether both documents would be saved as equal zone files. Differences by rounding are ignored.
bool wouldSaveTheSame(const LoadsDocument &, const LoadsDocument &);

// Returns whether two zone files have equal zones. The files may belong to different designs.
bool haveSameZones(const QString &path, const QString &other);

// The last line of a zone file names the design to which the file belongs, see ZoneFileOwner.h. Files of earlier
// versions lack this line. ownerLineOf returns the line, or nothing if it is missing. withOwnerLine returns the file's
// content with `owner` as the last line.
std::optional<QString> ownerLineOf(const QByteArray &zoneFile);
QByteArray withOwnerLine(const QByteArray &zoneFile, const QString &owner);

// Returns a checksum of everything in this document on which a design's results depend: the zones with their heat
// pumps, the temperatures and the flow. Pass true as `withMonthsAndHours` if the design simulates each month or hour,
// so that the checksum includes the monthly and hourly loads. `seasonalFactor` is the design's factor for the load per
// day, see DailyLoad.h.
QString checksumOfLoads(const LoadsDocument &, bool withMonthsAndHours, double seasonalFactor);
