#pragma once

#include "LayoutSettings.h"
#include "NodeTreeFile.h"
#include "PipingDocument.h"

// A piping project is two files: the elements and all values in a .gfd, the tree in an .xml beside it.

// Replaces both files or neither. A project without elements has no tree file, and leaves a former one alone.
void savePipingFile(const PipingDocument &, const QString &path);

// Saving would replace an .xml file that is no tree of a project of that name.
bool replacesForeignTree(const PipingDocument &, const QString &path);

// A fault of the .gfd is an error with its line and changes nothing. What no file holds stays as it is.
TreeFault openPipingFile(PipingDocument &, const QString &path);

// What the next new window begins with. After a failure of the reader, what it had read stays.
void savePipingDefaults(const PipingDocument &, const LayoutSettings &, const QString &path);
void readPipingDefaults(PipingDocument &, LayoutSettings &, const QString &path);
