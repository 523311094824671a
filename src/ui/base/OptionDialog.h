#pragma once

#include "core/base/Texts.h"

#include <optional>

// A question to the user with several answers, of which one can be chosen.
struct OptionQuestion {
    // The object names of the dialog and its answers. With the name "LinkOption", the answers are LinkOption(0),
    // LinkOption(1) and so on. If the answers are shown as a list, the list has this name.
    QString dialog, option;
    Text title, section;
    QStringList texts;
    // The answer that is chosen at first, counted from 0. If this answer is disabled or hidden, the first one is
    // chosen.
    int preselected = 0;
    QList<int> disabled, hidden;   // the numbers of disabled and of hidden answers, counted from 0
    QString question;              // a text above the answers
    bool asList = false;           // shows the answers as a list, in which a double click chooses
    bool usesSelectButton = false; // the button is called "Select", not "OK"
};

// Asks the user the question. Returns the chosen answer, counted from 0, or nothing if the user cancelled. If the user
// cancelled with the close button of the title bar, sets `closedByTitleBar` to true, otherwise to false.
std::optional<int> askOption(const OptionQuestion &, bool *closedByTitleBar = nullptr);
