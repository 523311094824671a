#pragma once

#include "DesignDocument.h"

#include "core/base/NamedFile.h"
#include "core/loads/PumpSelection.h"

// Reads and writes two kinds of files: design files, and defaults files with the start values of new designs. Each kind
// of design has its own formats.

// Reads a design file into a new document. If a line is faulty, throws. The document then has the values that were read
// before this line.
template <class Document> void openKVNFile(Document &document, const QString &path);
template <class Document> void saveKVNFile(const Document &document, const QString &path);
// Writes only the names of the zone file and of the linked loads window to a design file. All other lines stay as they
// are.
template <class Document> void saveLink(const Document &document, const QString &path);

// Returns the checksums of the document's present inputs and of these loads. Names, project details, file paths and
// results aren't included. Returns an empty Basis while an input has a value that can't be saved.
template <class Document> Basis basisOf(const Document &, const LoadsDocument &);

// Call this after series or models were renamed in the catalogue. Renames the design's heat pumps accordingly. The
// names are part of the checksum of the loads, so this checksum is updated, too. Otherwise the results would become out
// of date.
template <std::derived_from<DesignDocument> Document>
void renamePumps(Document &document, const std::vector<RenamedSeries> &renamed)
{
    const bool current = basisOf(document, document).loads == document.calculatedWith.loads;
    Loads &loads = document;
    if (renamePumps(loads, renamed) && current)
        document.calculatedWith.loads = basisOf(document, document).loads;
}

// Reads the start values of a new design from a defaults file. If this throws, the document is unchanged.
template <class Document> void readINIFile(Document &document, const QString &path);
// Saves the inputs of a design to a defaults file, as start values of new designs. In Residential mode, the window
// hides some inputs. The defaults file keeps the values that it already has for these inputs.
template <class Document> void saveINIFile(const Document &document, const QString &path);
// Call this for a new design in Residential mode, after reading the defaults file. In this mode, the window hides some
// inputs. They get the start values of the program, not those of the defaults file.
template <class Document> void resetHiddenInputs(Document &document);

// Returns whether the results of a design that was just opened were calculated with these loads.
bool wasCalculatedWith(const DesignDocument &, const LoadsDocument &);

// Returns whether a zone file belongs to the design. The name alone doesn't show this, because zone files of different
// projects often have the same name. The file belongs to the design if it names the design as its owner, or if the
// design's results were calculated with the zones in the file. If the design has no results to compare with, any zone
// file is accepted.
bool isZoneFileOfDesign(const DesignDocument &, const QString &zoneFile);

// Returns the name of the design's zone file. Some design files from earlier versions don't name it. In this case, the
// zone file has the same name as the design.
QString zoneFileName(const DesignDocument &);

// Finds the design's zone file and stores its name and folder in the document. Returns an empty NamedFile if no file is
// found. These places are searched:
// 1. the design's own folder and then the saved folder, for a file with the saved name. If this file belongs to another
// design, it is used only if step 2 finds nothing.
// 2. the design's own folder, for a file that has the name of the design and belongs to it.
// 3. the folder "zones" in the program folder and in the design's own folder, for a file with the saved name that
// belongs to the design.
// If the design names no zone file, step 1 is left out, and a file belongs to the design only if the results were
// calculated with its zones.
//
// If step 1 or 3 finds two files with the saved name, and they have different zones, NamedFile::other is the one that
// isn't used.
NamedFile findZoneFileAndStorePlace(DesignDocument &document);
