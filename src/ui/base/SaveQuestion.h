#pragma once

#include "core/base/Texts.h"

#include <functional>

enum class SaveAnswer {
    Saved,
    NotSaved, // also when there was nothing to save
    Cancelled // or the save failed
};

// "Save Site A.kvn before closing?", and what else is to be known. Yes runs the save; one that did not happen counts as
// Cancel.
SaveAnswer askToSave(const QString &name, const std::function<bool()> &save, const QString &more = {});

// Writes what isn't the user's own work, such as the values that new projects start with. A failure is told once, for
// in an installation for all users it comes each time.
void saveBeside(Text notSaved, const std::function<void()> &write);
