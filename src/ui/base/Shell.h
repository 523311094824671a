#pragma once

#include "core/base/Units.h"

#include <QImage>
#include <QList>
#include <QString>

class ChildWindow;
class QAbstractButton;
class QAction;

// What a window asks of the main window.
class Shell
{
public:
    virtual ~Shell() = default;

    virtual QAction *command(const QString &name) const = 0;     // a menu item by its documented name: "mnuDiffCalc"
    virtual ChildWindow *window(const QString &name) const = 0;  // the newest open window of that name, or null
    virtual QList<ChildWindow *> windows() const = 0;            // all open ones, the oldest first
    virtual void show(ChildWindow *window) = 0;                  // takes a new window into the workspace
    virtual void activate(ChildWindow *window) = 0;              // brings an open one forward
    virtual bool save(ChildWindow *design) = 0; // File > Save for that window; false: it did not happen
    virtual Units units() const = 0;                             // of windows opened from now on
    virtual bool residential() const = 0;                        // else commercial
    virtual QImage reportLogo() const = 0;                       // the user's or the built-in one; null: none
    virtual void setReportLogo(const QImage &logo) = 0;
    virtual void openPage(const QString &address) = 0;           // a page of the HelpFiles folder or of the web

    // The button runs the command and is disabled while the command is.
    void offer(QAbstractButton *button, const QString &command);
    // The button opens a page of the HelpFiles folder, such as "ModelingTimeinfo.htm".
    void offerPage(QAbstractButton *button, const QString &name);
    // "SoilTablesMetric.html" for "SoilTables.html" while new windows are metric. A ".htm" page serves both systems.
    QString pageInUnits(QString name) const;
};
