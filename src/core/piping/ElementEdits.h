#pragma once

#include "PipingUnit.h"

// Edits of an element in the property window and in the pipe and fitting manager. Each function also updates
// what depends on the edited value.

// Returns false and changes nothing if the pipe type isn't made in this size.
bool choosePipeIfMade(Pipe &, CataloguePipe);

// These two also look up the fitting's equivalent length and volume in the catalogue. A fitting of the type
// "Other" keeps its typed values.
void chooseFittingType(PipeFitting &, int fittingTypeID);
void chooseFittingPipe(PipeFitting &, CataloguePipe);

// Gives all fittings on this pipe the pipe's type.
void applyPipeTypeToFittings(PipingUnit &, PipeSide);

QString sideName(int category);     // "Supply", "Return" or "End"
QString fittingLabel(int category); // "Supply Fitting", "Return Fitting" or "End Fitting"

// Adds a fitting of no type yet, with the size and type of the pipe that it lies on.
void addFitting(PipingUnit &, int category);
