#pragma once

#include "BoreholeDocument.h"

#include "core/base/LineFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

// Where the bores stand: in rows across and down, or at the points of a file. That lies in the program's "Grid Files"
// folder, or beside the design in a project that was passed on.

void countBoreholes(BoreholeDocument &); // of the rows; a grid file has its own number

std::vector<std::array<double, 2>> patternPoints(const BoreholeDocument &, double step); // x and y of the rows' bores

double requiredBoreLength(const BoreholeDocument &); // ft, one bore's for the side that needs more; 0 without results
double boreLength(const BoreholeDocument &);         // the given one, else that; before a sizing the last one given

// The file gives the bores from now on. Notices say why not, and then nothing changes.
std::vector<Notice> useGridFile(BoreholeDocument &, const QString &name);
void clearGridFile(BoreholeDocument &);
QString doubtfulPoints(const BoreholeDocument &); // what is to be said of points of the file that may be no bores
NamedFile findGridFile(BoreholeDocument &, const QString &folder); // for a design that was opened there
QString gridFileTitle(const BoreholeDocument &);                   // its name without the path of another folder

FileContent encodeGridFile(const BoreholeDocument &, Units); // "gridfile.txt" with the bores of the rows
