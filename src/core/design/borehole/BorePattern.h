#pragma once

#include "BoreholeDocument.h"

#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

// The positions of the bores. They stand in a rectangular pattern of rows, or at the points of a grid file. Grid files
// lie in the program's folder "Grid Files", or beside the design if its project was copied from another computer.

// Sets the number of bores from the rows of the pattern. If a grid file is used, keeps the number of its points.
void updateNumberOfBoreholes(BoreholeDocument &);

// Returns x and y of each bore in the pattern. `step` is the distance between two rows.
std::vector<std::array<double, 2>> patternPoints(const BoreholeDocument &, double step);

// Returns how long each bore must be for the governing side, in ft. Returns 0 without results.
double requiredBoreLength(const BoreholeDocument &);
// Returns the length of each bore in ft: the given length in Fixed Length, or else the one that was sized. Before the
// first calculation, returns the last given length.
double boreLength(const BoreholeDocument &);

// Takes the bores from this grid file. If the file can't be used, returns notices with the reason and changes nothing.
std::vector<Notice> useGridFile(BoreholeDocument &, const QString &name);
void stopUsingGridFile(BoreholeDocument &);
// Returns a warning about points of the grid file that are probably no bores, because they lie too far away or too
// close together. Returns an empty text if there are no such points.
QString warningAboutPoints(const BoreholeDocument &);
// Finds the grid file of a design that was opened from `folder`, and updates the file's name in the document.
NamedFile findGridFile(BoreholeDocument &, const QString &folder);
QString gridFileTitle(const BoreholeDocument &);                   // the file's name without its folder

// Returns the content of a new grid file, "gridfile.txt", with the bores of the pattern.
FileContent encodeGridFile(const BoreholeDocument &, Units);
