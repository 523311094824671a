#pragma once

#include "HorizontalDocument.h"

#include "core/base/Notice.h"

#include <vector>

// The document describes the trenches that are built. It also has the trenches that the engineer asks for, and all
// entries of the user are stored there. After each change, these functions work out again what is built. So the
// trenches can always be built and always fit their field, in whatever order the user enters things.
using Notices = std::vector<Notice>;

constexpr int mostPipesPerTrench = 24;

// Works out what is built. This depends on what the engineer asks for, on the separation of the pipes, on the diameter
// of a coil, on the layers of a slab and on a given field. Returns notices about measures that had to grow.
Notices updateArrangement(HorizontalDocument &);

// Call these functions when the user has picked a value.
Notices chooseConfiguration(HorizontalDocument &, TrenchConfiguration);
Notices choosePipesPerTrench(HorizontalDocument &, int pipes); // in whole layers
Notices chooseOffset(HorizontalDocument &, bool offsetPipes);

// Switches Fixed Area on or off. While it is on, the field is given, and a coil is replaced by a straight pipe. The
// user's measures of the given field are kept and return with the next given field.
Notices switchFixedArea(HorizontalDocument &, bool on);

// Call these functions when the user has left the box with the value.
Notices applyTrenchCount(HorizontalDocument &);
Notices applyTrenchMeasure(HorizontalDocument &, TrenchMeasure);
Notices applySlabDepth(HorizontalDocument &);
void limitLoopPitch(HorizontalDocument &);
void applyFieldArea(HorizontalDocument &, FieldMeasure);

// Call these functions after storing another pipe in the document, which the user has picked or typed.
Notices limitSlinkyPipe(HorizontalDocument &); // replaces a pipe that is too wide for a coil
void storeAskedPipe(HorizontalDocument &);

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &); // as many as the field holds, at least one
void updateSlabPipeLines(HorizontalDocument &);
