#pragma once

#include "DesignDocument.h"

#include "core/base/NamedFile.h"

// The design file of each kind of design, and the defaults that new ones start with.

// Reads into a new document. After a failure it holds the values before the faulty line.
template <class Document> void openKVNFile(Document &document, const QString &path);
template <class Document> void saveKVNFile(const Document &document, const QString &path);

// The document's inputs and these loads as they are now. Names, project texts, places of files and results don't count.
template <class Document> Basis basisOf(const Document &, const LoadsHost &);

template <class Document> void readINIFile(Document &document, const QString &path); // a failure changes nothing
template <class Document> void saveINIFile(const Document &document, const QString &path);

bool wasCalculatedWith(const DesignDocument &, const LoadsHost &); // as its saved results say

// Looks for the zone file that the design names, at last in the program's "zones" folder and in "zones" beside the
// design. The document then names the one found.
// Zones that were saved after the design, which names none then, have its own name and are those it was calculated
// with.
NamedFile findZoneFile(DesignDocument &document);
