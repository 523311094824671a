#pragma once

#include "HorizontalDocument.h"

#include "core/base/Notice.h"

#include <vector>

// What follows when a value of the field arrangement changes, so that trenches stay buildable and fit their field. Each
// rule corrects the document and returns what the user is told. What was typed for a depth or separation returns once
// it fits.
using Notices = std::vector<Notice>;

constexpr int mostPipesPerTrench = 24;

Notices chooseConfiguration(HorizontalDocument &, TrenchConfiguration);
Notices choosePipesPerTrench(HorizontalDocument &, int pipes); // whole layers
Notices chooseOffset(HorizontalDocument &, bool offsetPipes);
Notices limitSlinkyPipe(HorizontalDocument &); // a coil can't be made of a wide pipe

// The field is given, with a straight pipe in place of a coil, or the fluid temperatures are. The coil and its trench
// come back, but for what was picked or typed meanwhile, and so does what was typed for the field.
Notices switchFixedArea(HorizontalDocument &, bool on);

// An entry box was left.
Notices trenchCountChanged(HorizontalDocument &);
Notices trenchSeparationLeft(HorizontalDocument &);
Notices trenchDepthLeft(HorizontalDocument &);
Notices trenchWidthLeft(HorizontalDocument &);
Notices verticalSeparationLeft(HorizontalDocument &);
Notices horizontalSeparationLeft(HorizontalDocument &);
void loopPitchLeft(HorizontalDocument &);
void fieldAreaLeft(HorizontalDocument &, FieldMeasure);

void CalculateTrenchNumberFromAreaAndSeparation(HorizontalDocument &); // as many as the field holds, at least one

void updateSlabPipeLines(HorizontalDocument &);
bool updateEnergySlabLayers(HorizontalDocument &); // true: the depth was raised to that of the layers
bool slabDepthLeft(HorizontalDocument &);          // the same
