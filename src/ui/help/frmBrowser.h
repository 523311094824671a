#pragma once

#include "ui/base/ChildWindow.h"

class PageView;
class QComboBox;
class QSplitter;

// Shows a page of the HelpFiles folder, with Back, Forward and the list of the addresses visited.
class frmBrowser : public ChildWindow
{
    Q_OBJECT

public:
    frmBrowser(Shell &shell, const QString &StartingAddress);

    static void open(Shell &shell, const QString &address); // in a new window; the web in the desktop's browser

    // An address without a scheme is a file; without a folder it lies in HelpFiles.
    static QUrl addressOf(const QString &text);

    bool followsUnitsMenu() const override { return false; }
    QPoint startPlace(int others, QSize free) const override;
    QSize sizeHint() const override { return {860, 640}; }

protected:
    void addPane(QWidget *pane); // at the left of the page

    PageView *const brwWebBrowser;

private:
    void UpdateAddressHistory(const QUrl &page);

    QComboBox *cboAddress;
    QSplitter *m_sides;
};
