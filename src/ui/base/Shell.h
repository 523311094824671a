#pragma once

#include "core/base/Units.h"

#include <QImage>
#include <QList>
#include <QString>

class ChildWindow;
class QAbstractButton;
class QAction;

// The functions of the main window that the other windows use.
class Shell
{
public:
    virtual ~Shell() = default;

    virtual QAction *command(const QString &name) const = 0;     // the menu item with this name, such as "mnuDiffCalc"
    virtual ChildWindow *window(const QString &name) const = 0;  // the newest open window with this name, or null
    virtual QList<ChildWindow *> windows() const = 0;            // all open windows, the oldest first
    virtual QList<ChildWindow *> windowsByUse() const = 0;       // all open windows, the last used one first
    virtual void show(ChildWindow *window) = 0;                  // adds a new window to the workspace
    virtual void activate(ChildWindow *window) = 0;              // brings an open window to the front
    virtual bool save(ChildWindow *design) = 0; // runs File > Save; returns false if nothing was saved
    // Returns the units that are ticked in the Units menu. They are those of the active window, and new windows open in
    // them. While a graph or a help page is active, they are those of the window that was active before.
    virtual Units units() const = 0;
    virtual bool residential() const = 0; // true in the Residential mode of the View menu, false in Commercial
    virtual QImage reportLogo() const = 0; // the user's logo or the built-in one; null if there is none
    virtual void setReportLogo(const QImage &logo) = 0;
    virtual void openPage(const QString &address) = 0;           // opens a help page or a web page

    // Makes the button run the menu command. The button is disabled while the command is disabled.
    void connectButtonToCommand(QAbstractButton *button, const QString &command);
    // Makes the button open a page of the HelpFiles folder, such as "ModelingTimeinfo.htm". The Tab key skips it.
    void offerPage(QAbstractButton *button, const QString &name);
    // Returns the name of the help page in the units of the active window. In metric units, "SoilTables.html" becomes
    // "SoilTablesMetric.html". Pages that end in ".htm" are the same for both systems of units.
    QString pageInUnits(QString name) const;
};
