#pragma once

#include "LayoutSettings.h"
#include "NodeTreeFile.h"
#include "PipingDocument.h"

// A piping project consists of two files: a .gfd file with the elements and all values, and an .xml file beside it with
// the tree that the elements form.

// Saves a project to both files. If this fails, both files stay as they were. For a project without elements, no tree
// file is written, and an existing one stays.
void savePipingFile(const PipingDocument &, const QString &path);

// Returns whether saving to `path` would replace an .xml file that doesn't belong to this project. Ask the user before.
bool wouldReplaceForeignTree(const PipingDocument &, const QString &path);

// Reads a project into the document. If the .gfd file is damaged, throws an error that names the line, and the document
// stays unchanged. If only the tree file is faulty, the project is read and the fault is returned. The document keeps
// the fluid's name and design temperature, because the files don't contain them.
[[nodiscard]] TreeFault openPipingFile(PipingDocument &, const QString &path);

// The defaults file contains the settings with which the next new window begins. If reading it fails, the values before
// the faulty line are still applied.
void savePipingDefaults(const PipingDocument &, const LayoutSettings &, const QString &path);
void readPipingDefaults(PipingDocument &, LayoutSettings &, const QString &path);
