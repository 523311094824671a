#include "HTMLHelp.h"

#include "HelpViewer.h"

#include "core/base/Folders.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"

#include <QFileInfo>
#include <QTextDocument>
#include <QToolTip>
#include <QWhatsThis>

static void ShowExclamationMessage(const QString &text)
{
    message(text, QMessageBox::Warning, QMessageBox::Ok, "HTML Help Class");
}

static bool IsCHMFile(const QString &name)
{
    const bool valid = name.endsWith("chm", Qt::CaseInsensitive);
    if (!valid)
        ShowExclamationMessage(name + " is not a valid HTML Help file.");
    return valid;
}

bool HTMLHelp::EnsureFileExists(QString &FileToFind)
{
    FileToFind = QFileInfo(FileToFind).isAbsolute() ? existingPath(FileToFind) : programPath(FileToFind);
    const bool found = QFileInfo::exists(FileToFind);
    if (!found)
        ShowExclamationMessage("The file " + FileToFind + " does not exist.\n"
                               + "Please make sure the correct path and file name have been specified.");
    return found;
}

HelpViewer *HTMLHelp::viewer()
{
    if (!IsCHMFile(CHMFile) || !EnsureFileExists(CHMFile))
        return nullptr;
    auto *viewer = qobject_cast<HelpViewer *>(m_shell.window(HelpViewer::name));
    if (viewer)
        m_shell.activate(viewer);
    else
        m_shell.show(viewer = new HelpViewer(m_shell));
    viewer->load(CHMFile);
    m_displayed = true;
    return viewer;
}

void HTMLHelp::HHDisplayContents()
{
    if (HelpViewer *shown = viewer())
        shown->showPane(HelpViewer::Contents);
}

void HTMLHelp::HHDisplayIndex()
{
    if (HelpViewer *shown = viewer())
        shown->showPane(HelpViewer::Index);
}

void HTMLHelp::HHDisplaySearch()
{
    if (HelpViewer *shown = viewer())
        shown->showPane(HelpViewer::Search);
}

void HTMLHelp::HHDisplayTopicURL()
{
    if (HelpViewer *shown = viewer())
        shown->showTopic(HHTopicURL);
}

void HTMLHelp::HHDisplayTopicID()
{
    HelpViewer *shown = viewer();
    if (shown && HHTopicID >= 1 && HHTopicID <= std::ssize(shown->manual().topics))
        shown->showTopic(shown->manual().topics[HHTopicID - 1].anchor);
}

void HTMLHelp::lookUp(const QString &keywords)
{
    HelpViewer *shown = viewer();
    if (!shown)
        return;
    for (const QString &wanted : keywords.split(';')) {
        if (const QString keyword = shown->manual().keyword(wanted); !keyword.isEmpty())
            return shown->showTopic(keyword);
    }
    if (!HHDefaultURL.isEmpty())
        shown->showTopic(HHDefaultURL);
    else if (!HHMsgText.isEmpty())
        message(HHMsgText, QMessageBox::Information, QMessageBox::Ok, HHMsgTitle);
}

void HTMLHelp::HHDisplayPopup() const
{
    if (HHPopupType == Popup::None)
        return;
    const QString text = HHPopupType == Popup::InterfaceText ? modResource::GetResString(HHPopupID) : HHPopupText;
    if (!text.isEmpty())
        QToolTip::showText(QCursor::pos(), Qt::convertFromPlainText(text));
}

void HTMLHelp::HHClose()
{
    if (ChildWindow *viewer = m_shell.window(HelpViewer::name))
        viewer->close();
}

ChildWindow *HTMLHelp::HHWndHandle() const
{
    ChildWindow *viewer = m_displayed ? m_shell.window(HelpViewer::name) : nullptr;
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
    return QStringList{programPath("Library.chm"), "Library.txt"}.value(intSelHelpFile - 1);
}
