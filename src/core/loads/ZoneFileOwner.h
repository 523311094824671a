#pragma once

#include "LoadsDocument.h"

// Several designs may read their loads from the same zone file, but the file belongs to only one of them: its owner.
// The last line of the file names the owner. If the user changes and saves the zones, the program proposes this file to
// the owner, and a new file to any other design. Every design can open the file.
//
// Pass `newDesign` if the design is about to be saved under another path, as by Save As. It is the new full path.

QString zoneFileOf(const LoadsDocument &);     // returns the full path; empty if the zones have no file
bool isZoneFileMissing(const LoadsDocument &); // returns whether the zones had a file that doesn't exist any more
bool hasUnsavedZones(const LoadsDocument &);   // returns whether the zones were changed or their file is gone

// Returns the full path of the design that owns a zone file. The design itself may no longer exist. Returns an empty
// text if there is no owner. The owner of a deleted zone file is remembered until the program ends.
QString ownerOf(const QString &zoneFile);
bool isOwnedBy(const QString &zoneFile, const QString &design);

// Returns whether the design's zones come from a file that another design owns.
bool usesFileOfAnotherDesign(const LoadsDocument &, const QString &newDesign = {});

// Returns the path of a wrong zone file that the design would open next time in place of its own. This happens if a
// file with the same name but other zones lies in the design's folder, because designs search this folder first.
// Returns an empty text if there is no such file.
QString zoneFileFoundInstead(const LoadsDocument &, const QString &newDesign = {});

// Returns the full path to propose when the user saves the zones: their present file if the design may replace it, or
// else a new file with the design's name.
QString proposedZoneFile(const LoadsDocument &, const QString &newDesign = {});

// Call this after saving a design. Makes the design the owner of its zone file, unless another design owns it.
void claimZoneFile(const LoadsDocument &, const QString &design);

// Returns the last line, which names the owner, for a zone file to which these zones are saved. Returns nothing if the
// file should stay without this line.
std::optional<QString> ownerLineToSave(const LoadsDocument &, const QString &zoneFile, const QString &newDesign);
