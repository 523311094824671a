#pragma once

#include "HorizontalDocument.h"

#include "core/base/Notice.h"

#include <vector>

// The document describes what is built, and beside it, in ask(), what the engineer asked for. Boxes and picks write
// there. What is built follows from that at each change, so that trenches stay buildable and fit their field, in
// whatever order things are entered.
using Notices = std::vector<Notice>;

constexpr int mostPipesPerTrench = 24;

// Works out what is built from what was asked, the separations of pipes, a coil's diameter, the layers of a slab and a
// given field. Tells of measures that grew.
Notices arrange(HorizontalDocument &);

// Picked by the user.
Notices chooseConfiguration(HorizontalDocument &, TrenchConfiguration);
Notices choosePipesPerTrench(HorizontalDocument &, int pipes); // whole layers
Notices chooseOffset(HorizontalDocument &, bool offsetPipes);

// The field is given, with a straight pipe in place of a coil, or the fluid temperatures are. What was typed for the
// field comes back with it.
Notices switchFixedArea(HorizontalDocument &, bool on);

// An entry box was left.
Notices trenchCountChanged(HorizontalDocument &);
Notices trenchMeasureLeft(HorizontalDocument &, TrenchMeasure);
Notices slabDepthLeft(HorizontalDocument &);
void loopPitchLeft(HorizontalDocument &);
void fieldAreaLeft(HorizontalDocument &, FieldMeasure);

// Another pipe was picked or typed, where what is built stands.
Notices limitSlinkyPipe(HorizontalDocument &); // a coil can't be made of a wide one
void pipeChanged(HorizontalDocument &);

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &); // as many as the field holds, at least one
void updateSlabPipeLines(HorizontalDocument &);
