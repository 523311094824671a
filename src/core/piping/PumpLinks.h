#pragma once

#include "PipingDocument.h"

// A circulation pump can serve one element, and an element has at most one pump. The pump stores the element's key.

// Returns null if the element has no pump.
CirculationPumpInfo *pumpOf(PipingDocument &, const QString &key);
const CirculationPumpInfo *pumpOf(const PipingDocument &, const QString &key);

// Adds a pump to the end of the list. It is named "Pump 1", or with the first number that no other pump has.
CirculationPumpInfo &addUnlinkedPump(PipingDocument &);

// Adds a pump for the element to the end of the list, with the element's flow and head. Does nothing if
// the element has a pump already.
void addCirculationPump(PipingDocument &, const QString &key);
void removeCirculationPump(PipingDocument &, const QString &key);

// Returns false and changes nothing if another pump has the name.
bool renamePump(PipingDocument &, CirculationPumpInfo &, const QString &name);

// Sets the flow and head of each linked pump to its element's flow and pressure drop, in the document's flow case.
void updatePumpDuties(PipingDocument &);

// Call this when the document's flow case has changed. Pumps get the flow and head of the new case. Typed values stay.
void applyFlowCaseToPumps(PipingDocument &, FlowCase previous);
