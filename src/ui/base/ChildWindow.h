#pragma once

#include "core/base/Units.h"

#include <QCheckBox>
#include <QWidget>
#include <functional>

class QToolButton;
class Shell;

// A window in the workspace of the main window. Other windows and the tests find it by its object name, such as
// "frmBHDesign". The constructor of each kind of window sets icon and title.
class ChildWindow : public QWidget
{
    Q_OBJECT

public:
    ChildWindow(Shell &shell, const QString &name);

    Units units() const { return MetricCheck->isChecked() ? Units::Metric : Units::English; }
    // Shows all values in these units, like a click on the units switch. Does nothing if the window already has them.
    void setUnits(Units units);

    // Called when the user comes to this window from another one.
    virtual void Form_Activate() {}
    // Called after the units switch has changed, by a click or by setUnits. Shows all values in the new units.
    virtual void MetricCheck_Click() {}
    // Asks the questions that must be answered before the window closes, such as whether to save. Returns false if the
    // window must stay open.
    virtual bool mayClose() { return true; }
    // Returns whether mayClose can ask anything. When the program ends, windows that ask nothing close last, because
    // the user may cancel a question and keep the program open.
    virtual bool asksBeforeClosing() const { return false; }
    // Returns where in the workspace the window opens. `others` is the number of windows that are already open. The
    // second parameter is the free room: the size of the workspace minus the size of this window.
    virtual QPoint initialPosition(int others, QSize) const
    {
        return QPoint(1, 1) * (33 + 20 * cascadeStep(others - 1));
    }
    // Returns false if the window keeps its units when the user chooses others in the Units menu.
    virtual bool followsUnitsMenu() const { return true; }
    // Stores what the user is typing in the box that has the focus. Call this before a command reads the document.
    virtual void settle() {}
    // Shows the present values of the document. Call this after a command that may have changed the document.
    virtual void refresh() {}
    // Returns the number that tells designs of the same kind apart, such as 2 for "Borehole Design Project #2". Windows
    // that aren't designs return 0.
    virtual int slot() const { return 0; }

    // Runs a command that the user started. What is being typed is stored first. A failure of `work` is shown in a
    // message. At the end, the window shows the present values.
    void runCommand(const std::function<void()> &work);
    // Creates an icon button that runs `work` through runCommand().
    QToolButton *iconCommand(const QString &name, const QString &icon, Text tip, std::function<void()> work);
    template <class Result, class Window>
    QToolButton *iconCommand(const QString &name, const QString &icon, Text tip, Result (Window::*work)())
    {
        return iconCommand(name, icon, tip, [this, work] { (static_cast<Window *>(this)->*work)(); });
    }
    QToolButton *helpButton(const QString &name, const QString &page); // a "?" that opens this help page

signals:
    void closed();       // the window closes and will be deleted
    void unitsChanged(); // the window shows other units now, and the linked window follows

protected:
    void closeEvent(QCloseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    // Sets the order of the Tab key: first the controls in these parts, one part after the other, then all others. The
    // controls within a part keep their order.
    void orderTabStops(const QList<QWidget *> &parts);
    // Enlarges the window if its content needs more room than before, for example after texts became longer.
    // `toFullWidth` also makes the window so wide that its pages don't scroll sideways.
    void growToContent(bool toFullWidth = false);
    // New windows open at slightly different places. Returns by how many steps, from -2 to 2, the window with this
    // number is shifted. Windows 0 and 4 open at the same place.
    static int cascadeStep(int number);

    Shell &m_shell;
    // The units switch "Metric On/Off". It stays hidden unless a derived class places and shows it.
    QCheckBox *MetricCheck;

private:
    void applyUnitsSwitch();
};
