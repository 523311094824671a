#pragma once

#include "core/base/Texts.h"

class ChildWindow;
class Shell;

// The question which of the open designs a command means.
struct DesignChoice {
    QString dialog, list; // names of the dialog and of its list
    Text title, question;
    Text noDesign;     // the message when none is open
    QStringList kinds; // names of the windows to offer, in the order of the list: "frmBHDesign"
    const ChildWindow *preselected = nullptr; // if it isn't among them, the last one of the list is preselected
};

// The designs of a kind stand in the order of their numbers. Null without a design, which the user is told, and after
// Cancel.
ChildWindow *chooseDesign(const Shell &shell, const DesignChoice &choice);

// The one that takes a grid or gives one.
ChildWindow *chooseBoreholeDesign(const Shell &shell);
