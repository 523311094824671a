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

    // The help file. If the name has no folder, the file is looked up among the registered help files, and then in the
    // program folder.
    QString CHMFile;
    // If this name isn't empty, the help opens in a separate viewer with this name, and the usual viewer stays as it
    // is.
    QString HHWindow;
    ChildWindow *CallingForm = nullptr;
    // If this is true, the viewer stays above CallingForm and closes with it.
    bool HHShowOnTop = false;
    QString HHTopicURL; // anchor of the wanted topic, such as "borehole"
    int HHTopicID = 0;  // number of the wanted topic in the contents, from 1
    // Keywords, separated by semicolons. The viewer shows the topic of the first one that is in the index.
    QString HHKeyword, HHALink;
    // If the index has none of the wanted keywords, the viewer shows the topic HHDefaultURL instead. If HHDefaultURL is
    // empty, a message with the text HHMsgText appears.
    QString HHDefaultURL, HHMsgText, HHMsgTitle;

    void HHDisplayContents();
    void HHDisplayIndex();
    void HHDisplaySearch();
    void HHDisplayTopicURL();
    void HHDisplayTopicID();
    void HHDisplayKeyword() { showTopicOfFirstKnownKeyword(HHKeyword); }
    void HHDisplayALink() { showTopicOfFirstKnownKeyword(HHALink); }
    void HHDisplayPopup();            // shows a short text at the mouse pointer
    void HHClose();                   // closes all help viewers
    // Returns the viewer that this object opened last. If it is closed, shows a message and returns null.
    ChildWindow *HHWndHandle() const;

    static void HHInvokeWhatsThisHelp();
    // Returns the name of a help file and sets nothing: 1 gives the full path of Library.chm, 2 gives "Library.txt",
    // and any other number an empty text.
    static QString HHSetHelpFile(int intSelHelpFile);

private:
    // Opens the viewer with the help file, or brings it forward. If the file can't be used, shows a message and returns
    // null. CHMFile becomes the full path of the file.
    HelpViewer *openViewer();
    void showTopicOfFirstKnownKeyword(const QString &keywords);

    Shell &m_shell;
    QString m_viewerName; // object name of the viewer that was opened last
};
