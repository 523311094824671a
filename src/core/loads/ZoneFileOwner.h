#pragma once

#include "LoadsDocument.h"

// Several designs may read their loads from the same zone file, but the file belongs to only one of them: its owner.
// The last line of the file names the owner. If the user changes the zones of the owner and saves them, the program
// proposes the same file. For any other design it proposes a new file.
//
// Some functions have a parameter `newDesignPath`. If the design is about to be saved under another name, pass the new
// full path there. Otherwise leave it empty.

QString zoneFileOf(const LoadsDocument &);     // returns the full path; empty if the zones have no file
// Returns the name of the zones' file for display. Zones that were never saved are shown as "Untitled.zon".
QString shownZoneFileName(const LoadsDocument &);
bool isZoneFileMissing(const LoadsDocument &); // returns whether the zones have a file that doesn't exist any more
bool hasUnsavedZones(const LoadsDocument &);   // returns whether the zones were changed or their file is missing

// Returns the full path of the design that owns a zone file, even if this design no longer exists. Returns an empty
// text if the file has no owner. If the zone file was deleted, its last known owner is returned.
QString ownerOf(const QString &zoneFile);
void rememberOwner(const QString &zoneFile); // call this after reading or writing a zone file, in case it is deleted
bool isOwnedBy(const QString &zoneFile, const QString &design);
// Returns whether the last line of the zone file leads to this design, or both were moved into one folder. The names of
// the files alone don't show this, because another job can have files with the same names.
bool namesAsOwner(const QString &zoneFile, const QString &design);

// Returns whether the zone file says that no design owns it. So the user has saved the zones without a design. Files of
// earlier versions say nothing about their owner, so this function returns false for them.
bool wasSavedWithoutDesign(const QString &zoneFile);

// Returns whether the design's zones come from a file that another design owns.
bool usesFileOfAnotherDesign(const LoadsDocument &, const QString &newDesignPath = {});

// Returns the path of a wrong zone file that the design would open next time in place of its own. Designs search their
// own folder first, so this happens if that folder has a file with the same name, but with other zones. Returns an
// empty text if there is no such file.
QString otherZoneFileNearDesign(const LoadsDocument &, const QString &newDesignPath = {});

// Returns the full path to propose when the user saves the zones: their present file if the design may replace it, or
// else a new file with the design's name.
QString proposedZoneFile(const LoadsDocument &, const QString &newDesignPath = {});

// Call this after saving a design. Makes the design the owner of its zone file, unless another design owns it, or the
// zones in the file were changed since this document read them.
void tryToClaimUnownedZoneFile(const LoadsDocument &, const QString &design);

// Call this before saving the zones to `zoneFile`. Returns the line with which the file must end to name its owner, or
// nothing if the file should stay without such a line. A design becomes the owner of the zones that it saves. A loads
// window without a design doesn't change the owner.
std::optional<QString> ownerLineToWriteIfAny(const LoadsDocument &, const QString &zoneFile,
                                             const QString &newDesignPath);
