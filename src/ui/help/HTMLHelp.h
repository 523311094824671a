#pragma once

#include "HelpComponents.h"
#include "HelpFiles.h"
#include "HelpPopup.h"

class ChildWindow;
class HelpViewer;
class Shell;

// The door to the help viewer: say what is wanted, then ask for it. A help file that is missing or wrongly named
// is reported, and the request ends. The viewer stays open after this object is gone.
class HTMLHelp : public HelpFiles, public HelpPopup, public HelpComponents
{
public:
    explicit HTMLHelp(Shell &shell) : m_shell(shell) {}

    QString CHMFile;  // a bare name is registered or lies in the program folder
    QString HHWindow; // a viewer of that name, apart from the usual one
    ChildWindow *CallingForm = nullptr;
    bool HHShowOnTop = false;                    // the viewer stays on top and closes with the calling window
    QString HHTopicURL;                          // the anchor of a topic: "borehole"
    int HHTopicID = 0;                           // its place in the contents, from 1
    QString HHKeyword, HHALink;                  // the first of several, divided by ";", that the index has
    QString HHDefaultURL, HHMsgText, HHMsgTitle; // the topic or else the message when it has none

    void HHDisplayContents();
    void HHDisplayIndex();
    void HHDisplaySearch();
    void HHDisplayTopicURL();
    void HHDisplayTopicID();
    void HHDisplayKeyword() { lookUp(HHKeyword); }
    void HHDisplayALink() { lookUp(HHALink); }
    void HHDisplayPopup();            // at the mouse pointer
    void HHClose();                   // every viewer
    ChildWindow *HHWndHandle() const; // the viewer of this object's last request

    static void HHInvokeWhatsThisHelp();
    static QString HHSetHelpFile(int intSelHelpFile);

private:
    HelpViewer *viewer(); // with the help file loaded; null after a message
    void lookUp(const QString &keywords);

    Shell &m_shell;
    QString m_viewer; // the name of the last request's
};
