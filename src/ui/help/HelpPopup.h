#pragma once

#include "core/base/Texts.h"

#include <QColor>

// The font and the colours of the next pop-up text. After the text was shown, all members are reset to their initial
// values. Colours that aren't set are the same as in the desktop's tool tips.
struct HelpPopupLooks {
    QColor HHPopupTextColor, HHPopupBackColor;
    QColor HHPopupCustomTextColor, HHPopupCustomBackColor;
    QString HHPopupTextFont = "Arial";
    double HHPopupTextSize = 10; // points
    bool HHPopupTextBold = false, HHPopupTextItalic = false, HHPopupTextUnderline = false;
};

// The part of HTMLHelp that shows a short text at the mouse pointer. Nothing in Korvane calls this part at present. It
// stays nevertheless: HTMLHelp is meant to offer its whole interface.
class HelpPopup : public HelpPopupLooks
{
public:
    enum class Popup { None, TextFile, InterfaceText, LiteralText };

    Popup HHPopupType = Popup::None;
    // HHPopupFile is a text file in the folder of the help file, and HHPopupTopic is the number of a text in it. Text
    // 12 begins after the line ".topic 12".
    QString HHPopupFile;
    int HHPopupTopic = 0;
    Text HHPopupID = noText;
    QString HHPopupText;
    bool HHPopupCustomColors = false; // if true, uses HHPopupCustomTextColor and HHPopupCustomBackColor

protected:
    void showPreparedPopupAndResetLooks(const QString &helpFile);

private:
    QString popupText(const QString &folderOfTextFile) const;
    QString styledHtml(const QString &text) const;
};
