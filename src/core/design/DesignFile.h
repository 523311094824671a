#pragma once

#include "DesignDocument.h"

#include "core/base/NamedFile.h"
#include "core/loads/PumpSelection.h"

// Reads and writes the design file of each kind of design, and the defaults file with the start values of new designs.

// Reads a design file into a new document. If this throws, the document has the values before the faulty line.
template <class Document> void openKVNFile(Document &document, const QString &path);
template <class Document> void saveKVNFile(const Document &document, const QString &path);
// Updates only the lines of a design file that name the zone file and the linked loads window. All
// others stay the same.
template <class Document> void saveLink(const Document &document, const QString &path);

// Returns the checksums of the document's present inputs and of these loads. Names, project details, file paths and
// results are ignored. Returns an empty Basis while an input has a value that no file may hold.
template <class Document> Basis basisOf(const Document &, const LoadsDocument &);

// Updates the names of heat pumps that were renamed in the catalogue. Results that were current stay current.
template <std::derived_from<DesignDocument> Document>
void renamePumps(Document &document, const std::vector<RenamedSeries> &renamed)
{
    const bool current = basisOf(document, document).loads == document.calculatedWith.loads;
    if (renamePumps(static_cast<Loads &>(document), renamed) && current)
        document.calculatedWith.loads = basisOf(document, document).loads;
}

// Reads the start values of a new design from a defaults file. If this throws, the document is unchanged.
template <class Document> void readINIFile(Document &document, const QString &path);
// Saves the inputs of a design as start values for new designs. Residential windows hide some inputs. For these inputs,
// the defaults file keeps its former values.
template <class Document> void saveINIFile(const Document &document, const QString &path);
// Call this for a new design in Residential, after reading the defaults file. Replaces the inputs that the window hides
// by the program's own start values.
template <class Document> void beginResidential(Document &document);

// Returns whether the design's results were calculated with these loads.
bool wasCalculatedWith(const DesignDocument &, const LoadsDocument &);

// Returns whether a zone file belongs to the design. Many zone files have the same name. So this checks whether the
// file names the design as its owner, or whether the design's results were calculated with the zones in the file. If
// the design has no results to compare with, any zone file is accepted.
bool isZoneFileOfDesign(const DesignDocument &, const QString &zoneFile);

// Returns the name of the design's zone file. Some design files from earlier versions don't name it. Their zone file
// has the same name as the design.
QString zoneFileName(const DesignDocument &);

// Finds the design's zone file and stores its name and folder in the document. Returns an empty NamedFile if there is
// none. The search goes through these places: 1. the file with the saved name, beside the design or in the saved
// folder, 2. if this file is missing or belongs to another design, a file with the design's own name beside the design,
// 3. the folders "zones" in the program folder and beside the design. In 2 and 3, the zones must belong to the design.
// If the design names no zone file, its results must have been calculated with the zones.
NamedFile findZoneFile(DesignDocument &document);
