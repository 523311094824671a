#pragma once

#include "core/piping/PipingDocument.h"
#include "ui/base/FieldValue.h"

class frmPiping;
class QMenu;
class QWidget;

// The display options, as a menu and as a panel that stays open.
QMenu *makeDisplayMenu(frmPiping &window);
QWidget *makeMultiSelectPanel(frmPiping &window);

QMenu *makePurgingMenu(frmPiping &window);
FieldValue autoFlowTick(PipingDocument &document); // the two ticks of one PurgeAutomation
FieldValue autoSizeTick(PipingDocument &document);
