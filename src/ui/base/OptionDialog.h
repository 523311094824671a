#pragma once

#include "core/base/Texts.h"

#include <optional>

// A question with a few exclusive answers.
struct OptionQuestion {
    QString dialog, option; // the options are named like option(0), option(1); a list is named option
    Text title, section;
    QStringList texts;
    int preselected = 0;         // the first one, if that is disabled or hidden; none, if there is no such place
    QList<int> disabled, hidden; // places
    QString question;            // over the answers
    bool asList = false;         // for many answers; a double click answers too
    bool bySelect = false;       // its button is "cmdSelect", Select; else "cmdOK", OK
};

// The place of the answer; nothing when the user cancelled.
std::optional<int> askOption(const OptionQuestion &, bool *closedByItsBox = nullptr);
