#pragma once

#include "core/base/Texts.h"

#include <functional>

enum class SaveAnswer {
    Saved,
    NotSaved, // the user said No, or there was nothing to save
    Cancelled // the user cancelled, or saving failed
};

// Asks "Save Site A.kvn before closing?", followed by `furtherText`. If the user says Yes, `save` is called. If
// `save` returns false, the answer is Cancelled.
SaveAnswer askToSaveBeforeClosing(const QString &name, const std::function<bool()> &save,
                                  const QString &furtherText = {});

// Writes a file that isn't the user's own document, such as the start values for new projects. If this fails, the
// message `failureText` is shown, but only once until the program ends. Users who may not write to the program folder
// would otherwise see the message with every save.
void writeOrWarnOnce(Text failureText, const std::function<void()> &write);
