#pragma once

#include "core/base/Texts.h"

class ChildWindow;
class HelpViewer;
class Shell;

// The door to the one help viewer: say what is wanted, then ask for it. A help file that is missing or wrongly named
// is reported, and the request ends. The viewer stays open after this object is gone.
class HTMLHelp
{
public:
    enum class Popup { None = 0, InterfaceText = 2, LiteralText = 4 };

    explicit HTMLHelp(Shell &shell) : m_shell(shell) {}

    QString CHMFile;    // a bare name lies in the program folder
    QString HHTopicURL; // the anchor of a topic: "borehole"
    int HHTopicID = 0;  // its place in the contents, from 1
    QString HHKeyword, HHALink;                   // the first of several, divided by ";", that the index has
    QString HHDefaultURL, HHMsgText, HHMsgTitle;  // the topic or else the message when it has none
    Popup HHPopupType = Popup::None;
    Text HHPopupID = noText;
    QString HHPopupText;

    void HHDisplayContents();
    void HHDisplayIndex();
    void HHDisplaySearch();
    void HHDisplayTopicURL();
    void HHDisplayTopicID();
    void HHDisplayKeyword() { lookUp(HHKeyword); }
    void HHDisplayALink() { lookUp(HHALink); }
    void HHDisplayPopup() const; // at the mouse pointer
    void HHClose();
    ChildWindow *HHWndHandle() const; // the viewer of this object's last request

    static void HHInvokeWhatsThisHelp();
    static bool EnsureFileExists(QString &FileToFind);
    static QString HHSetHelpFile(int intSelHelpFile);

private:
    HelpViewer *viewer(); // with the help file loaded; null after a message
    void lookUp(const QString &keywords);

    Shell &m_shell;
    bool m_displayed = false;
};
