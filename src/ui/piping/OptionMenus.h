#pragma once

#include "ui/base/FieldValue.h"

class frmPiping;
class QMenu;
class QWidget;

// These two show the same display options, as a menu and as a panel that stays open.
QMenu *makeDisplayMenu(frmPiping &window);
QWidget *makeMultiSelectPanel(frmPiping &window);

QMenu *makePurgingMenu(frmPiping &window);
// These two return the values for the ticks "Auto-Flow" and "Auto-Size". Both are stored
// in the document's purgeAutomation.
FieldValue autoFlowValue(frmPiping &window);
FieldValue autoSizeValue(frmPiping &window);
