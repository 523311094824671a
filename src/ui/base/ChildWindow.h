#pragma once

#include "core/base/Units.h"

#include <QCheckBox>
#include <QWidget>
#include <functional>

class QToolButton;
class Shell;

// A window in the workspace of the main window. Its object name is its documented name, such as "frmBHDesign";
// its icon and title are set by its constructor.
class ChildWindow : public QWidget
{
    Q_OBJECT

public:
    ChildWindow(Shell &shell, const QString &name);

    Units units() const { return MetricCheck->isChecked() ? Units::Metric : Units::English; }
    void setUnits(Units units); // like a click on the switch when it differs

    // The user turned to the window from another one.
    virtual void Form_Activate() {}
    // Shows all values in the units of the switch.
    virtual void MetricCheck_Click() {}
    // Asks what must be asked before closing; false keeps the window open.
    virtual bool mayClose() { return true; }
    // Whether it may ask. The others close last when the program ends, for that may be cancelled on the way.
    virtual bool asksBeforeClosing() const { return false; }
    // Where the window stands at first: so many others are open, and it leaves so much of the workspace free.
    virtual QPoint startPlace(int others, QSize) const { return QPoint(1, 1) * (33 + 20 * cascadeStep(others - 1)); }
    // False for windows that the Units menu leaves alone.
    virtual bool followsUnitsMenu() const { return true; }
    // Takes in what is typed in the box that has the focus: before a command that reads the document.
    virtual void settle() {}
    // Shows the document anew: after a command that may have changed it.
    virtual void refresh() {}
    // Its number among the windows of its kind, where several can be open.
    virtual int slot() const { return 0; }

    // What the user asked for: settles, does the work, shows its failure, refreshes.
    void perform(const std::function<void()> &work);
    // An icon that performs the work.
    QToolButton *command(const QString &name, const QString &icon, Text tip, std::function<void()> work);
    template <class Result, class Window>
    QToolButton *command(const QString &name, const QString &icon, Text tip, Result (Window::*work)())
    {
        return command(name, icon, tip, [this, work] { (static_cast<Window *>(this)->*work)(); });
    }
    QToolButton *helpButton(const QString &name, const QString &page); // a "?" for a page of the HelpFiles folder

signals:
    void closed();       // the window is about to go
    void unitsChanged(); // a linked window follows

protected:
    void closeEvent(QCloseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    // The Tab key goes through these parts and then through the rest, in each as its controls were made.
    void orderControls(const QList<QWidget *> &parts);
    void makeRoom(bool withoutScrolling = false); // for longer texts than the window was opened with
    // -2 to 2, for windows that open beside each other four times, then over the first
    static int cascadeStep(int number);

    Shell &m_shell;
    QCheckBox *MetricCheck; // "Metric On/Off"; the window puts it where it belongs, or leaves it hidden

private:
    void switched();
};
