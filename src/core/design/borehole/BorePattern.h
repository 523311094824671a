#pragma once

#include "BoreholeDocument.h"

#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

// The positions of the bores: a rectangular pattern of rows, or the points in a grid file. Grid files are stored in the
// program's folder "Grid Files". If a project was copied from another computer, its grid file can also be in the folder
// of the design.

// Calculates the number of bores from the rows of the pattern. If the design uses a grid file, changes nothing.
void updateNumberOfBoreholes(BoreholeDocument &);

// Returns the coordinates of each bore in the pattern. `separation` is the distance between neighbouring bores. The
// coordinates have the same unit.
std::vector<std::array<double, 2>> patternPoints(const BoreholeDocument &, double separation);

// Returns the length in ft that each bore needs for the governing side. Returns 0 if the field has not been sized.
double requiredBoreLength(const BoreholeDocument &);
// Returns the present length of each bore in ft: the sized length, or the fixed length of a given field. Before the
// first calculation, returns the fixed length, too.
double boreLength(const BoreholeDocument &);

// Reads the positions of the bores from this grid file. If the file can't be used, returns notices with the reason and
// changes nothing.
std::vector<Notice> useGridFile(BoreholeDocument &, const QString &name);
void stopUsingGridFile(BoreholeDocument &);
// Returns a warning if some points of the grid file are probably no bores, because they lie very far away or too close
// to another point. Returns an empty text if there are no such points. The design must use a grid file.
QString warningAboutGridPoints(const BoreholeDocument &);
// Finds the grid file that the design names, and corrects its name in the document. Also searches `folder`, from which
// the design was opened. Returns an empty NamedFile if no file is found.
NamedFile findGridFileAndStoreName(BoreholeDocument &, const QString &folder);
QString gridFileTitle(const BoreholeDocument &); // the file's name without its folder

// Returns the content of a new grid file "gridfile.txt", with the bores of the pattern in these units.
FileContent encodeGridFile(const BoreholeDocument &, Units);
