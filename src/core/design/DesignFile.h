#pragma once

#include "DesignDocument.h"

#include "core/base/NamedFile.h"
#include "core/loads/PumpSelection.h"

// The design file of each kind of design, and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
template <class Document> void openKVNFile(Document &document, const QString &path);
template <class Document> void saveKVNFile(const Document &document, const QString &path);
// Writes only which zone file the design has, and by which window it is linked to it. All else in its file stays.
template <class Document> void saveLink(const Document &document, const QString &path);

// The document's inputs and these loads as they are now. Names, project texts, places of files and results don't count.
template <class Document> Basis basisOf(const Document &, const LoadsDocument &);

// The loads take the new names of heat pumps that were renamed in the catalogue. Results stay as current as they were.
template <std::derived_from<DesignDocument> Document>
void takeNewNames(Document &document, const std::vector<RenamedSeries> &renamed)
{
    const bool current = basisOf(document, document).loads == document.calculatedWith.loads;
    if (takeNewNames(static_cast<Loads &>(document), renamed) && current)
        document.calculatedWith.loads = basisOf(document, document).loads;
}

template <class Document> void readINIFile(Document &document, const QString &path); // a failure changes nothing
// Residential windows hide some inputs. Saved there, a design leaves these in the defaults as they are.
template <class Document> void saveINIFile(const Document &document, const QString &path);
// A new design there has the program's own, whatever the defaults say.
template <class Document> void beginResidential(Document &document);

bool wasCalculatedWith(const DesignDocument &, const LoadsDocument &); // as its saved results say

// Many zone files have the same name. Those belong to the design that are its own or give what it was calculated with.
// Of a design without results nothing can be told: then any do.
bool areItsZones(const DesignDocument &, const QString &zoneFile);

// The one that the design names. Zones that were saved after it by an earlier version, so that it names none, have its
// own name.
QString zoneFileName(const DesignDocument &);

// Looks for that file beside the design and where it was saved. If it isn't there or holds other zones, one beside the
// design that has its name and its zones is taken; in "zones", the program's or beside the design, only one with its
// zones. The document then names the file found. One that it didn't name must hold what the design was calculated with.
NamedFile findZoneFile(DesignDocument &document);
