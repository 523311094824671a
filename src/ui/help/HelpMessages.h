#pragma once

#include "platform/Dialogs.h"

// HTMLHelp uses these functions for its messages about help files and components.

inline void ShowHelpMessage(const QString &text, QMessageBox::Icon icon)
{
    message(text, icon, QMessageBox::Ok, "HTML Help Class");
}
inline void ShowCriticalMessage(const QString &text)
{
    ShowHelpMessage(text, QMessageBox::Critical);
}
inline void ShowExclamationMessage(const QString &text)
{
    ShowHelpMessage(text, QMessageBox::Warning);
}
inline void ShowInformationMessage(const QString &text)
{
    ShowHelpMessage(text, QMessageBox::Information);
}
