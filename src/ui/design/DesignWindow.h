#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/ChildWindow.h"

#include <QPointer>

class LoadsWindow;

// What tells the three kinds of design apart in the main window.
struct DesignKind {
    QString window;       // "frmBHDesign"
    QString fileKind;     // second line of its files: "Borehole Design"
    QString defaultsFile; // "kvnbh.ini"
    QString stale;        // tint of Calculate while inputs are changed: "borehole"
    QString icon;
    int caption;          // text 2001 "Borehole Design Project"
    int idOffset;         // myID = slot + idOffset
};

// What the main window, reports and graphs ask of a design window.
class DesignWindow : public ChildWindow
{
    Q_OBJECT

public:
    using ChildWindow::ChildWindow;

    virtual const DesignKind &kind() const = 0;
    virtual DesignDocument &document() = 0;
    bool isDesign() const override { return true; }

    QPointer<LoadsWindow> LoadsHome; // the linked loads window; document().linkType names its kind

    virtual void link(LoadsWindow *window) = 0;   // and takes its loads in
    virtual void unlink() = 0;                    // zones go, the lamps follow
    virtual void TransferLoadsVariablesIn() = 0;
    virtual void TransferLoadsVariablesOut() = 0;

    virtual int checkZoneFile() = 0;              // 6 saved, 7 not saved or nothing to save, 2 cancelled or failed
    virtual bool saveKVNFile(const QString &path) = 0; // reports its own failure
    virtual bool saveINIFile() = 0;
    virtual void Print_Click(int printOption) = 0;
    virtual void showFile() = 0;                  // caption and title after the document got its file
};
