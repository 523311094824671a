#pragma once

#include "PipingDocument.h"

// A circulation pump can serve one element of the piping, and an element has at most one pump. The pump stores the key
// of its element.

// Returns the pump of the element with this key, or null if it has none.
CirculationPumpInfo *pumpOf(PipingDocument &, const QString &key);
const CirculationPumpInfo *pumpOf(const PipingDocument &, const QString &key);

// Adds a pump that serves no element to the end of the list. Its name is "Pump 1", or has the next free number.
CirculationPumpInfo &addUnlinkedPump(PipingDocument &);

// Adds a pump that serves this element to the end of the list. The pump gets the element's flow and pressure drop. Does
// nothing if the element has a pump already.
void addCirculationPump(PipingDocument &, const QString &key);
void removeCirculationPump(PipingDocument &, const QString &key);

// Gives the pump a new name. Returns false and changes nothing if another pump has this name.
bool renamePump(PipingDocument &, CirculationPumpInfo &, const QString &name);

// Call this after a calculation. Sets the flow and head of each linked pump to its element's flow and pressure drop, in
// the document's flow case. Values that the user typed are replaced, too.
void updateFlowAndHeadOfPumps(PipingDocument &);

// Call this after a change of the document's flow case. Pumps get the flow and head of the new case, except for values
// that the user typed.
void applyFlowCaseToPumps(PipingDocument &, FlowCase previous);
