#pragma once

#include "PipingUnit.h"

// What the property window and the pipe and fitting manager do to an element, with all that follows from it.

bool choosePipe(Pipe &, CataloguePipe); // false, and nothing changes, when the type lacks the size

// Each takes the fitting's equivalent length and volume from the catalogue anew; "Other" keeps what was typed.
void chooseFittingType(PipeFitting &, int fittingTypeID);
void chooseFittingPipe(PipeFitting &, CataloguePipe);
void passPipeTypeToFittings(PipingUnit &, PipeSide); // to those that lie on this pipe

QString sideName(int category);              // "Supply", "Return", "End"; of a pipe too
QString fittingLabel(int category);          // "Supply Fitting", "Return Fitting", "End Fitting"
void addFitting(PipingUnit &, int category); // an empty one that suits its pipe
