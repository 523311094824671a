#pragma once

#include "PipingUnit.h"

// These functions carry out the user's edits in the property window and in the pipe and fitting manager. Each one also
// updates the values that depend on the edited value.

// Changes type, size and diameters of the pipe. Returns false and changes nothing if the type isn't made in this size.
bool choosePipeIfMade(Pipe &, CataloguePipe);

// Change the type of a fitting, or the size and type of its pipe. Both functions then look up the fitting's equivalent
// length in the catalogue. For a fitting of the type "Other" the user types this length.
void chooseFittingType(PipeFitting &, int fittingTypeID);
void chooseFittingPipe(PipeFitting &, CataloguePipe);

// Call this after a change of a pipe's type. Gives all fittings on this pipe the same type.
void applyPipeTypeToFittings(PipingUnit &, PipeSide);

QString sideName(int category);     // returns "Supply", "Return" or "End"
QString fittingLabel(int category); // returns "Supply Fitting", "Return Fitting" or "End Fitting"

// Adds a fitting with the size and type of its pipe. The kind of the fitting is still "None".
void addFitting(PipingUnit &, int category);
