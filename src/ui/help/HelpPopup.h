#pragma once

#include "core/base/Texts.h"

#include <QColor>

// The looks of one pop-up; the next one has these again. A colour that isn't set is that of the desktop's tips.
struct HelpPopupLooks {
    QColor HHPopupTextColor, HHPopupBackColor;
    QColor HHPopupCustomTextColor, HHPopupCustomBackColor;
    QString HHPopupTextFont = "Arial";
    double HHPopupTextSize = 10; // points
    bool HHPopupTextBold = false, HHPopupTextItalic = false, HHPopupTextUnderline = false;
};

// The part of HTMLHelp that shows a short text at the mouse pointer. None of Korvane's windows calls this: it is there
// for extensions that use HTMLHelp.
class HelpPopup : public HelpPopupLooks
{
public:
    enum class Popup { None = 0, TextFile = 1, InterfaceText = 2, LiteralText = 4 };

    Popup HHPopupType = Popup::None;
    QString HHPopupFile; // lies beside the help file; a line ".topic 12" stands before the text with that number
    int HHPopupTopic = 0;
    Text HHPopupID = noText;
    QString HHPopupText;
    bool HHPopupCustomColors = false; // takes the custom ones

protected:
    void showPopup(const QString &helpFile);

private:
    QString popupText(const QString &helpFile) const;
    QString styled(const QString &text) const;
};
