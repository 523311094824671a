#pragma once

#include "LoadsDocument.h"

// Several designs may take their loads from one zone file, but it belongs to one of them, which its last line names.
// That one's changed zones are proposed to be saved there, those of another design in a file of its own. Which file is
// opened never depends on it. A file that is gone keeps its owner until the program ends.
// Where the design is about to get another file, as by Save As, newDesign is that one's full path.

QString zoneFileOf(const LoadsDocument &); // full path; empty while the zones have none
bool isFileGone(const LoadsDocument &);    // they had one
bool areUnsaved(const LoadsDocument &);    // they were changed, or their file is gone
QString ownerOf(const QString &zoneFile);  // the design's full path, where it may be gone; empty when there is none
bool belongsTo(const QString &zoneFile, const QString &design);

// Its zones come from the file of another design than its own.
bool followsAnotherDesign(const LoadsDocument &, const QString &newDesign = {});

// The path of another file, with other zones, that the design would open next time in place of its own zone file; empty
// when there is none. Other files of the same name are found first if they lie beside the design.
QString otherZoneFile(const LoadsDocument &, const QString &newDesign = {});

// The full path: that of the zones' own file, or else of a new one that is named after the design.
QString proposedZoneFile(const LoadsDocument &, const QString &newDesign = {});

// After a design was saved: its zone file is this design's from now on, unless it belongs to one already.
void claimZoneFile(const LoadsDocument &, const QString &design);

// The last line of a zone file once these zones are saved there; nothing if it goes on without one.
std::optional<QString> ownerAfterSaving(const LoadsDocument &, const QString &zoneFile, const QString &newDesign);
