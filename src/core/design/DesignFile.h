#pragma once

#include "DesignDocument.h"

#include "core/base/NamedFile.h"

// The design file of each kind of design, and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
template <class Document> void openKVNFile(Document &document, const QString &path);
template <class Document> void saveKVNFile(const Document &document, const QString &path);
// Writes only which zone file the design has, and by which window it is linked to it. All else in its file stays.
template <class Document> void saveLink(const Document &document, const QString &path);

// The document's inputs and these loads as they are now. Names, project texts, places of files and results don't count.
template <class Document> Basis basisOf(const Document &, const LoadsDocument &);

template <class Document> void readINIFile(Document &document, const QString &path); // a failure changes nothing
// Residential windows hide some inputs. Saved there, a design leaves these in the defaults as they are.
template <class Document> void saveINIFile(const Document &document, const QString &path);
// A new design there has the program's own, whatever the defaults say.
template <class Document> void beginResidential(Document &document);

bool wasCalculatedWith(const DesignDocument &, const LoadsDocument &); // as its saved results say

// The one that the design names. Zones that were saved after it by an earlier version, so that it names none, have its
// own name.
QString zoneFileName(const DesignDocument &);

// Looks for that file, at last in the program's "zones" folder and in "zones" beside the design. The document then
// names the one found. One that it didn't name must hold what the design was calculated with.
NamedFile findZoneFile(DesignDocument &document);
