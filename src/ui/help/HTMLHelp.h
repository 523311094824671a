#pragma once

#include "HelpComponents.h"
#include "HelpFiles.h"
#include "HelpPopup.h"

class ChildWindow;
class HelpViewer;
class Shell;

// Opens the help viewer. First set the members that describe what is wanted, then call one of the functions:
//
//     HTMLHelp help(shell);
//     help.CHMFile = "OnlineHelp/kvn.chm";
//     help.HHDisplayContents();
//
// If the help file is missing or has a wrong name, a message says this, and nothing opens. The viewer stays
// open after this object was deleted.
class HTMLHelp : public HelpFiles, public HelpPopup, public HelpComponents
{
public:
    explicit HTMLHelp(Shell &shell) : m_shell(shell) {}

    // The help file. A name without a folder means a registered file, or else a file in the program folder.
    QString CHMFile;
    // If this isn't empty, another viewer with this name is opened beside the usual one.
    QString HHWindow;
    ChildWindow *CallingForm = nullptr;
    // If this is true, the viewer stays above CallingForm and closes with it.
    bool HHShowOnTop = false;
    QString HHTopicURL; // anchor of the wanted topic, such as "borehole"
    int HHTopicID = 0;  // number of the wanted topic in the contents, from 1
    // Keywords, separated by semicolons. The viewer shows the first one that the index has.
    QString HHKeyword, HHALink;
    // Used if the index has none of these keywords. The viewer then shows this topic, or
    // if no topic is set, the message.
    QString HHDefaultURL, HHMsgText, HHMsgTitle;

    void HHDisplayContents();
    void HHDisplayIndex();
    void HHDisplaySearch();
    void HHDisplayTopicURL();
    void HHDisplayTopicID();
    void HHDisplayKeyword() { showKeyword(HHKeyword); }
    void HHDisplayALink() { showKeyword(HHALink); }
    void HHDisplayPopup();            // shows a short text at the mouse pointer
    void HHClose();                   // closes all help viewers
    ChildWindow *HHWndHandle() const; // the viewer that this object opened last

    static void HHInvokeWhatsThisHelp();
    static QString HHSetHelpFile(int intSelHelpFile);

private:
    // Opens the viewer with the help file, or brings it forward. If the file can't be used, shows a message and returns
    // null.
    HelpViewer *viewer();
    void showKeyword(const QString &keywords);

    Shell &m_shell;
    QString m_viewer; // object name of the viewer that was opened last
};
