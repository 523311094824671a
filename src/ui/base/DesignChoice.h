#pragma once

#include "core/base/Texts.h"

class ChildWindow;
class Shell;

// A question to the user: which of the open designs should a command use?
struct DesignChoice {
    QString dialog, list; // the object names of the dialog and of its list
    Text title, question;
    Text noDesign;     // the message if no design is open
    QStringList kinds; // the kinds of design windows to offer, in this order, such as "frmBHDesign"
    const ChildWindow *preselected = nullptr; // the design selected at first; null selects the last one of the list
};

// Asks the user to choose one of the open designs, which are listed by kind and number. Returns null if the user
// cancels. If no design is open, shows a message and returns null.
ChildWindow *chooseDesign(const Shell &shell, const DesignChoice &choice);

// Asks the user to choose one of the open borehole designs. Returns null if the user cancels or if none is open. The
// commands that copy the positions of bores to or from a design use this function.
ChildWindow *chooseBoreholeDesign(const Shell &shell);
