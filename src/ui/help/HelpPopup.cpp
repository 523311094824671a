#include "HelpPopup.h"

#include "HelpMessages.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"

#include <QCursor>
#include <QFileInfo>
#include <QTextDocument>
#include <QToolTip>

static QString readPopupTopic(const QString &file, int number)
{
    QStringList topic;
    bool reading = false;
    for (const QString &line : QFileInfo(file).isFile() ? readLines(file) : QStringList()) {
        const QStringList words = line.simplified().split(' ');
        if (words[0].compare(".topic", Qt::CaseInsensitive) == 0)
            reading = words.value(1) == QString::number(number);
        else if (reading)
            topic.append(line);
    }
    return topic.join('\n').trimmed();
}

QString HelpPopup::popupText(const QString &folderOfTextFile) const
{
    switch (HHPopupType) {
    case Popup::None: break;
    case Popup::TextFile:
        if (HHPopupFile.endsWith("txt", Qt::CaseInsensitive))
            return readPopupTopic(pathAsOnDisk(folderOfTextFile + '/' + HHPopupFile), HHPopupTopic);
        ShowExclamationMessage("The file specified as the text popup source, '" + HHPopupFile
                               + "', is not a valid popup file.");
        break;
    case Popup::InterfaceText: return modResource::GetResString(HHPopupID);
    case Popup::LiteralText: return HHPopupText;
    }
    return {};
}

QString HelpPopup::styledHtml(const QString &text) const
{
    const QColor &textColour = HHPopupCustomColors ? HHPopupCustomTextColor : HHPopupTextColor;
    const QColor &background = HHPopupCustomColors ? HHPopupCustomBackColor : HHPopupBackColor;
    const QString style = (textColour.isValid() ? "color:" + textColour.name() + ';' : QString())
                          + (background.isValid() ? "background-color:" + background.name() + ';' : QString())
                          + "font-family:'" + HHPopupTextFont + "';font-size:" + QString::number(HHPopupTextSize) + "pt"
                          + (HHPopupTextBold ? ";font-weight:bold" : "")
                          + (HHPopupTextItalic ? ";font-style:italic" : "")
                          + (HHPopupTextUnderline ? ";text-decoration:underline" : "");
    return "<div style=\"" + style.toHtmlEscaped() + "\">" + Qt::convertFromPlainText(text, Qt::WhiteSpaceNormal)
           + "</div>";
}

void HelpPopup::showPreparedPopupAndResetLooks(const QString &helpFile)
{
    const QString text = popupText(QFileInfo(helpFile).path());
    if (text.isEmpty())
        return;
    QToolTip::showText(QCursor::pos(), styledHtml(text));
    HelpPopupLooks &looks = *this;
    looks = {}; // the font and the colours were only meant for this text
}
