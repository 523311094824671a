#pragma once

#include "ui/base/FieldValue.h"

class frmPiping;
class QMenu;
class QWidget;

// These functions return a menu and a panel with the same options: what the Layout tab displays of each element. The
// panel stays open while the user ticks several options.
QMenu *makeDisplayMenu(frmPiping &window);
QWidget *makeDisplayOptionsPanel(frmPiping &window);

QMenu *makePurgingMenu(frmPiping &window);
// These functions return the values of the check marks "Auto-Flow" and "Auto-Size". Both marks are stored in one member
// of the document, purgeAutomation.
FieldValue autoFlowValue(frmPiping &window);
FieldValue autoSizeValue(frmPiping &window);
