/*
 * Keeps the shown windows in a list and answers lookups from it, while commands come into being
 * when they are first asked for. Units, residential mode and the answer to saving are public
 * fields, which a test can set at any time.
 */
#pragma once

#include "ui/base/ChildWindow.h"
#include "ui/base/Shell.h"

#include <QAction>
#include <QCoreApplication>
#include <QHash>
#include <QImage>

// Replaces the main window in tests. Windows that are usually inside the main window are shown on their own.
class TestShell : public Shell
{
public:
    // Deletes the windows that are still in the list. A closed window has already left it.
    ~TestShell() override { qDeleteAll(m_windows); }

    QAction *command(const QString &name) const override
    {
        // The reference points into the hash, so a new action is stored there and the same name
        // gives the same action again. An unknown name never fails, it just makes another action.
        QAction *&action = m_commands[name];
        return action ? action : action = new QAction(&m_owner);
    }
    ChildWindow *window(const QString &name) const override
    {
        // Searches from the end: if several windows have the same name, the one shown last is
        // found.
        const auto found = std::find_if(m_windows.crbegin(), m_windows.crend(),
                                        [&](auto *window) { return window->objectName() == name; });
        return found == m_windows.crend() ? nullptr : *found;
    }
    QList<ChildWindow *> windows() const override { return m_windows; }
    // The order is that of show(), newest first. A call of activate() doesn't change it.
    QList<ChildWindow *> windowsByUse() const override { return {m_windows.rbegin(), m_windows.rend()}; }
    void show(ChildWindow *window) override
    {
        m_windows.append(window);
        QObject::connect(window, &ChildWindow::closed, &m_owner, [this, window] { m_windows.removeOne(window); });
        window->show();
        window->activateWindow();
        // Lets Qt handle the pending events, such as those of showing and activating, before the
        // caller goes on.
        QCoreApplication::processEvents();
    }
    void activate(ChildWindow *window) override { window->activateWindow(); }
    bool save(ChildWindow *) override { return saves; }
    Units units() const override { return system; }
    bool residential() const override { return residentialMode; }
    QImage reportLogo() const override { return {}; }
    void setReportLogo(const QImage &) override {}
    void openPage(const QString &) override {}

    Units system = Units::English;
    bool residentialMode = false, saves = true;

private:
    mutable QObject m_owner;
    mutable QHash<QString, QAction *> m_commands;
    QList<ChildWindow *> m_windows;
};
