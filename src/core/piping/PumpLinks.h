#pragma once

#include "PipingDocument.h"

// A circulation pump may serve one element, and an element has at most one pump. The pump's key is the link.

CirculationPumpInfo *pumpOf(PipingDocument &, const QString &key); // null: the element has none
const CirculationPumpInfo *pumpOf(const PipingDocument &, const QString &key);

CirculationPumpInfo &addUnlinkedPump(PipingDocument &); // "Pump 1", with the first number that is free
void addCirculationPump(PipingDocument &, const QString &key); // the last pump then, unless the element has one
void removeCirculationPump(PipingDocument &, const QString &key);

bool renamePump(PipingDocument &, CirculationPumpInfo &, const QString &name); // false: another pump has the name

// Each linked pump takes its element's flow and branch pressure drop, in the flow case shown.
void takePumpDuties(PipingDocument &);
void followFlowCase(PipingDocument &, FlowCase former); // the same for what was the element's; what was typed stays
