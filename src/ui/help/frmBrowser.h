#pragma once

#include "ui/base/ChildWindow.h"

class PageView;
class QComboBox;
class QSplitter;

// A window that shows a page of the HelpFiles folder. It has the commands Back and Forward, and a list of
// the addresses that were visited.
class frmBrowser : public ChildWindow
{
    Q_OBJECT

public:
    frmBrowser(Shell &shell, const QString &StartingAddress);

    // Opens a page in a new window. A web address is opened in the desktop's browser instead.
    static void open(Shell &shell, const QString &address);

    // Returns the URL for an address that the user typed or a link. Without a scheme such as "https:" the address is a
    // file. If the file has no folder, it is in the HelpFiles folder.
    static QUrl urlOfAddressOrHelpFile(const QString &text);

    bool followsUnitsMenu() const override { return false; }
    QPoint initialPosition(int others, QSize free) const override;
    QSize sizeHint() const override { return {860, 640}; }

protected:
    void addPane(QWidget *pane); // adds the pane at the left of the page

    PageView *const brwWebBrowser;

private:
    void UpdateAddressHistory(const QUrl &page);

    QComboBox *cboAddress;
    QSplitter *m_splitter;
};
