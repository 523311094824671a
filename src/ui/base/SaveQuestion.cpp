/*
 * Asks whether to save a document before it closes and turns the button into a SaveAnswer. It also
 * runs less important writes, whose failure is reported without stopping the caller.
 */
#include "SaveQuestion.h"

#include "core/base/RuntimeError.h"
#include "platform/Dialogs.h"

#include <set>

using modResource::GetResString;

SaveAnswer askToSaveBeforeClosing(const QString &name, const std::function<bool()> &save, const QString &furtherText)
{
    QString question = GetResString(Text::SaveQuestionStart) + ' ' + name + ' ' + GetResString(Text::BeforeClosing);
    if (!furtherText.isEmpty())
        question += "\n\n" + furtherText;
    const auto buttons = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel;
    switch (message(question, QMessageBox::Question, buttons, GetResString(Text::SaveDialog), QMessageBox::Yes)) {
    case QMessageBox::Yes: return save() ? SaveAnswer::Saved : SaveAnswer::Cancelled;
    case QMessageBox::No: return SaveAnswer::NotSaved;
    default: return SaveAnswer::Cancelled;
    }
}

void writeOrWarnOnce(Text failureText, const std::function<void()> &write)
{
    static std::set<Text> shownWarnings;
    try {
        write();
    } catch (...) {
        // insert() reports true only the first time a text is added. The set is static, so all
        // callers share it, and different failure texts are each shown once.
        if (shownWarnings.insert(failureText).second)
            message(GetResString(failureText) + "\n\n" + currentError().message(), QMessageBox::Warning);
    }
}
