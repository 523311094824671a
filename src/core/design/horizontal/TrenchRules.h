#pragma once

#include "HorizontalDocument.h"

#include "core/base/Notice.h"

#include <vector>

// The document has two descriptions of the trenches: what the user asks for, and what is built. The entries of the user
// change the first one. After each entry, these functions work out again what is built. In this way, the trenches can
// always be built and fit their field, in whatever order the user enters things.
using Notices = std::vector<Notice>;

constexpr int mostPipesPerTrench = 24;

// Works out the trenches that are built, or the depth of the pipes under a slab. They depend on what the user asks for,
// and on the other measures: the separation of the pipes, the diameter of a coil, the layers of a slab and the size of
// a given field. Returns notices about measures that had to grow.
Notices updateArrangement(HorizontalDocument &);

// Call this when the user has picked one of the ways to lay pipes. This asks for a single layer of pipes in a trench of
// the usual width.
Notices applyConfigurationPreset(HorizontalDocument &, TrenchConfiguration);
// Call these functions when the user has picked a value. They store the value as what the user asks for, and call
// updateArrangement.
Notices choosePipesPerTrench(HorizontalDocument &, int pipes); // must fill whole layers
Notices chooseOffset(HorizontalDocument &, bool offsetPipes);

// Switches Fixed Area on or off. While this mode is on, the user fixes the size of the field, and a straight pipe
// replaces a slinky coil. The size that the user typed is kept, and returns when Fixed Area is switched on again.
Notices switchFixedArea(HorizontalDocument &, bool on);

// Call these functions when the user has typed a value and leaves its box. The document already has this value.
Notices applyTrenchCount(HorizontalDocument &);
Notices applyTrenchMeasure(HorizontalDocument &, TrenchMeasure);
Notices applySlabDepth(HorizontalDocument &);
void limitLoopPitch(HorizontalDocument &);
void storeTypedFieldAreaAndFitPipes(HorizontalDocument &, FieldMeasure);

// Call this when the user has chosen another pipe. If the pipe is too wide for a slinky coil, replaces it by a smaller
// one. Then call updateRequestedPipe.
Notices replacePipeTooWideForCoil(HorizontalDocument &);
// Call this after each change of the pipe. The design remembers two pipes: the requested one, which the user chose, and
// the one that is built. Stores the pipe that is built as the requested one, unless it only replaces a requested pipe
// that is too wide for a slinky coil.
void updateRequestedPipe(HorizontalDocument &);

// Sets the number of trenches to as many as fit into the field, but at least one.
void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &);
// Sets the number of pipe lines under a slab, from the width of the field and the spacing of the pipes.
void updateSlabPipeLines(HorizontalDocument &);
