#pragma once

#include "LayoutSettings.h"
#include "NodeTreeFile.h"
#include "PipingDocument.h"

// A piping project consists of two files: a .gfd file with the elements and all values, and an .xml file beside it with
// the tree that the elements form.

// Replaces both files. After a failure both are as before. A project without elements writes no tree file
// and leaves an existing one alone.
void savePipingFile(const PipingDocument &, const QString &path);

// Returns whether saving would replace an .xml file that doesn't belong to this project.
bool wouldReplaceForeignTree(const PipingDocument &, const QString &path);

// Throws an error with the line if the .gfd file is damaged; the document is then unchanged. Faults of the tree file
// are only returned. The fluid's name and design temperature aren't in the files, so the document keeps them.
TreeFault openPipingFile(PipingDocument &, const QString &path);

// The defaults file holds the settings with which the next new window begins. If reading fails, the values
// before the faulty line are kept.
void savePipingDefaults(const PipingDocument &, const LayoutSettings &, const QString &path);
void readPipingDefaults(PipingDocument &, LayoutSettings &, const QString &path);
