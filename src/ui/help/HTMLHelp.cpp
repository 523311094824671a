/*
 * Turns the members that the caller has set into actions of a help viewer. The functions that show
 * contents, index, search or a topic first call openViewer(), which checks the file, finds or
 * makes the window and loads the file; they do nothing more if it returns null. Between calls, the
 * viewer is remembered by its name and not by a pointer, so it may be closed at any time.
 */
#include "HTMLHelp.h"

#include "HelpMessages.h"
#include "HelpViewer.h"

#include "core/base/Folders.h"
#include "ui/base/Shell.h"

#include <QWhatsThis>

HelpViewer *HTMLHelp::openViewer()
{
    if (!IsCHMFile(CHMFile) || !EnsureFileExists(CHMFile)) // also replaces the file's name by its full path
        return nullptr;
    // If HHWindow is "main", the name ends in ">main". A name of blanks counts as empty and means
    // the usual viewer.
    m_viewerName = HelpViewer::name + (HHWindow.trimmed().isEmpty() ? "" : '>' + HHWindow);
    auto *viewer = qobject_cast<HelpViewer *>(m_shell.window(m_viewerName));
    if (viewer) {
        m_shell.activate(viewer);
    } else {
        viewer = new HelpViewer(m_shell);
        viewer->setObjectName(m_viewerName);
        m_shell.show(viewer);
    }
    // This is set at each call, so a viewer that is used again loses its former owner if
    // HHShowOnTop is now false.
    viewer->setOwner(HHShowOnTop ? CallingForm : nullptr);
    viewer->load(CHMFile);
    return viewer;
}

void HTMLHelp::HHDisplayContents()
{
    if (HelpViewer *shown = openViewer())
        shown->showPaneAndFocus(HelpViewer::Contents);
}

void HTMLHelp::HHDisplayIndex()
{
    if (HelpViewer *shown = openViewer())
        shown->showPaneAndFocus(HelpViewer::Index);
}

void HTMLHelp::HHDisplaySearch()
{
    if (HelpViewer *shown = openViewer())
        shown->showPaneAndFocus(HelpViewer::Search);
}

void HTMLHelp::HHDisplayTopicURL()
{
    if (HelpViewer *shown = openViewer())
        shown->showTopic(HHTopicURL);
}

void HTMLHelp::HHDisplayTopicID()
{
    HelpViewer *shown = openViewer();
    // Number 1 is topics[0]. With a number outside the contents, the viewer still opens, but no
    // topic is selected here.
    if (shown && HHTopicID >= 1 && HHTopicID <= std::ssize(shown->manual().topics))
        shown->showTopic(shown->manual().topics[HHTopicID - 1].anchor);
}

void HTMLHelp::showTopicOfFirstKnownKeyword(const QString &keywords)
{
    HelpViewer *shown = openViewer();
    if (!shown)
        return;
    for (const QString &wanted : keywords.split(';')) {
        if (const QString keyword = shown->manual().keyword(wanted); !keyword.isEmpty())
            return shown->showTopic(keyword); // each keyword is also the name of an anchor
    }
    // The viewer is already open at this point and stays open, even if only the message or nothing
    // at all follows.
    if (!HHDefaultURL.isEmpty())
        shown->showTopic(HHDefaultURL);
    else if (!HHMsgText.isEmpty())
        message(HHMsgText, QMessageBox::Information, QMessageBox::Ok, HHMsgTitle);
}

void HTMLHelp::HHDisplayPopup()
{
    // Only a popup of type TextFile needs a usable CHMFile. For the other types the file isn't
    // checked, so no message about it appears.
    if (HHPopupType != Popup::TextFile || (IsCHMFile(CHMFile) && EnsureFileExists(CHMFile)))
        showPreparedPopupAndResetLooks(CHMFile);
}

void HTMLHelp::HHClose()
{
    for (ChildWindow *window : m_shell.windows()) {
        if (qobject_cast<HelpViewer *>(window))
            window->close();
    }
}

ChildWindow *HTMLHelp::HHWndHandle() const
{
    ChildWindow *viewer = m_viewerName.isEmpty() ? nullptr : m_shell.window(m_viewerName);
    if (!viewer)
        ShowExclamationMessage("No HTML Help window handle to retrieve.");
    return viewer;
}

void HTMLHelp::HHInvokeWhatsThisHelp()
{
    QWhatsThis::enterWhatsThisMode();
}

QString HTMLHelp::HHSetHelpFile(int intSelHelpFile)
{
    // value() returns an empty text for an index outside the list, also for a negative one, so 0
    // needs no check.
    return QStringList{programPath("Library.chm"), "Library.txt"}.value(intSelHelpFile - 1);
}
