#pragma once

#include "ui/base/FieldValue.h"

class frmPiping;
class QMenu;
class QWidget;

// The display options, as a menu and as a panel that stays open.
QMenu *makeDisplayMenu(frmPiping &window);
QWidget *makeMultiSelectPanel(frmPiping &window);

QMenu *makePurgingMenu(frmPiping &window);
FieldValue autoFlowTick(frmPiping &window); // the two ticks of one PurgeAutomation
FieldValue autoSizeTick(frmPiping &window);
