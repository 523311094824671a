#include "SaveQuestion.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"

using modResource::GetResString;

SaveAnswer askToSave(const QString &name, const std::function<bool()> &save, const QString &more)
{
    QString question = GetResString(Text::SaveQuestionStart) + ' ' + name + ' ' + GetResString(Text::BeforeClosing);
    if (!more.isEmpty())
        question += "\n\n" + more;
    const auto buttons = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel;
    switch (message(question, QMessageBox::Question, buttons, GetResString(Text::SaveDialog))) {
    case QMessageBox::Yes: return save() ? SaveAnswer::Saved : SaveAnswer::Cancelled;
    case QMessageBox::No: return SaveAnswer::NotSaved;
    default: return SaveAnswer::Cancelled;
    }
}
