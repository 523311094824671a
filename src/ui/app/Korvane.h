#pragma once

#include "Menus.h"

#include "ui/base/Shell.h"

#include <QMainWindow>
#include <QPointer>
#include <functional>

class QMdiArea;
class QMdiSubWindow;
class QSessionManager;
class Splash;
struct Launcher;

// The main window: menus, a toolbar, and a workspace that contains all other windows.
class Korvane : public QMainWindow, public Shell
{
    Q_OBJECT

public:
    Korvane();
    ~Korvane() override;

    QAction *command(const QString &name) const override;
    ChildWindow *window(const QString &name) const override;
    QList<ChildWindow *> windows() const override { return m_windows; }
    QList<ChildWindow *> windowsByUse() const override;
    void show(ChildWindow *window) override;
    void activate(ChildWindow *window) override;
    bool save(ChildWindow *design) override;
    Units units() const override { return m_units; }
    bool residential() const override { return m_residential; }
    QImage reportLogo() const override;
    void setReportLogo(const QImage &logo) override { m_reportLogo = logo; }
    void openPage(const QString &address) override;

    ChildWindow *active() const; // returns the active window of the workspace, or null if no window is open
    // Sets what a menu command does, and enables the command. If `work` fails, the user sees a message.
    void onCommand(const QString &command, std::function<void()> work);
    // Keeps menu commands enabled exactly while the condition is true.
    void enableWhile(const QStringList &commands, std::function<bool()> condition);

    using QMainWindow::show;
    using QMainWindow::window;

protected:
    bool eventFilter(QObject *object, QEvent *event) override;
    void closeEvent(QCloseEvent *event) override;

private:
    bool closeWindowsUntilRefused(); // returns false if a window stays open
    void endSession(QSessionManager &session);
    void setUpWorkspace();
    void setUpViewAndUnits();
    void connectSettingsCommands();
    void connectOtherCommands();
    void openOrActivate(const Launcher &launcher);
    void forgetClosedWindowAndActivateFormer(ChildWindow *window);
    void activated(QMdiSubWindow *frame);
    void chooseUnits(Units units);
    void setUnits(Units units);
    void adoptUnitsOfActiveWindow();
    void applyResidentialMode(bool on);
    void fillWindowMenu();
    void enableCommands();
    void applyStoredSettings();

    Menus m_menus;
    QMdiArea *m_area;
    Splash *m_splash;
    QList<ChildWindow *> m_windows; // the oldest first
    QPointer<QMdiSubWindow> m_lastActive; // the frame of the active window, also while the user is in another program
    std::vector<std::pair<QAction *, std::function<bool()>>> m_conditions;
    Units m_units; // ticked in the Units menu, see Shell::units()
    QImage m_reportLogo;
    bool m_residential = false;     // chosen in the View menu
};
