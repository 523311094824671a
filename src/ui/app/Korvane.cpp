#include "Korvane.h"

#include "Exports.h"
#include "FileCommands.h"
#include "HelpCommands.h"
#include "Launchers.h"
#include "LinkCommands.h"
#include "frmDesignerDetails.h"

#include "core/base/ProgramSettings.h"
#include "core/base/Texts.h"
#include "platform/ClicksAndKeys.h"
#include "platform/Dialogs.h"
#include "platform/TextLibrary.h"
#include "ui/base/SpokenNames.h"
#include "ui/base/Style.h"
#include "ui/design/DesignWindow.h"
#include "ui/heatpumps/frmHPEdit.h"
#include "ui/help/Splash.h"
#include "ui/help/frmBrowser.h"

#include <QAction>
#include <QApplication>
#include <QCloseEvent>
#include <QLineEdit>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QMenu>
#include <QSessionManager>
#include <QToolBar>
#include <algorithm>

using modResource::GetResString;

namespace {

// The frame of a window in the workspace. Qt hides the frame for a moment when it is maximized or restored. Meanwhile
// the workspace gets the focus. Otherwise Qt would give the focus to another window.
class Frame : public QMdiSubWindow
{
    bool focusNextPrevChild(bool next) override
    {
        if (isVisible())
            return QMdiSubWindow::focusNextPrevChild(next);
        mdiArea()->setFocus();
        return true;
    }
};

}

Korvane::Korvane() : m_menus(*this), m_area(new QMdiArea), m_splash(new Splash(m_area))
{
    setObjectName("Korvane");
    setWindowTitle(GetResString(Text::ProgramName));
    qApp->setWindowIcon(QIcon(":/icons/korvane.svg")); // the icon of all windows that don't set their own
    resize(1400, 900);
    setUpWorkspace();
    setUpViewAndUnits();
    connectSettingsCommands();
    connectOtherCommands();
    enableCommands();
    // The settings are read after the main window has opened, because messages need a window behind them.
    QMetaObject::invokeMethod(this, &Korvane::applyStoredSettings, Qt::QueuedConnection);
    // When the user logs out, endSession() must answer at once. After the signal, it is too late to cancel the logout.
    connect(qApp, &QGuiApplication::commitDataRequest, this, &Korvane::endSession, Qt::DirectConnection);
    qApp->installEventFilter(this); // so that Ctrl+A runs Save As, even while a box has the focus
    new ClicksAndKeys(this);        // makes clicks and keys work in the same way on every desktop
}

// The workspace is deleted after the members of this class. Its windows must not call activated() then.
Korvane::~Korvane()
{
    m_area->disconnect(this);
}

// Sets up the area in which the windows of designs and tools open.
void Korvane::setUpWorkspace()
{
    m_area->setBackground(colours::workspace);
    m_area->setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    m_area->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    setCentralWidget(m_area);
    // The standard context menu could hide the toolbar, but View > Show Toolbar would keep its tick.
    setContextMenuPolicy(Qt::NoContextMenu);
    connect(m_area, &QMdiArea::subWindowActivated, this, &Korvane::activated);
}

// Sets what the commands do that don't belong to the view, the units or the settings, and when they are enabled.
void Korvane::connectOtherCommands()
{
    onCommand("mnuFileExit", [this] { close(); });
    connect(command("Window")->menu(), &QMenu::aboutToShow, this, &Korvane::fillWindowMenu);
    enableWhile({"Window"}, [this] { return !m_windows.isEmpty(); });
    for (const Launcher &launcher : launchers)
        onCommand(launcher.command, [this, &launcher] { openOrActivate(launcher); });
    connectFileCommands(*this);
    connectLinkCommands(*this);
    connectExportCommands(*this);
    connectHelpCommands(*this);
    connect(command("File")->menu(), &QMenu::aboutToShow, this, &Korvane::enableCommands);
}

void Korvane::setUpViewAndUnits()
{
    for (const char *name : {"mnuShowToolbar", "mnuCommercial", "mnuResidential", "Metric", "English"})
        command(name)->setCheckable(true);
    onCommand("mnuShowToolbar", [this] { m_menus.toolbar->setVisible(command("mnuShowToolbar")->isChecked()); });
    command("mnuShowToolbar")->setChecked(true);

    onCommand("Metric", [this] { chooseUnits(Units::Metric); });
    onCommand("English", [this] { chooseUnits(Units::English); });
    connect(m_menus.buttons[Menus::otherUnits], &QAction::triggered, this,
            [this] { command(m_units == Units::Metric ? "English" : "Metric")->trigger(); });
    const bool textsAreEnglish = GetResString(Text::LanguageMark) == "."; // for Japanese texts it is "_JP."
    setUnits(textsAreEnglish ? Units::English : Units::Metric);

    onCommand("mnuCommercial", [this] { applyResidentialMode(false); });
    onCommand("mnuResidential", [this] { applyResidentialMode(true); });
    applyResidentialMode(false);
}

void Korvane::connectSettingsCommands()
{
    for (const char *name :
         {"mnuEnergyPile", "mnuEnergySlab", "mnuIncludeDesignerDetailsInProjects", "mnuUseCustomReportLogo"})
        command(name)->setCheckable(true);
    onCommand("mnuIncludeDesignerDetailsInProjects", [] {}); // a click only changes the tick of this menu item
    onCommand("mnuUseCustomReportLogo", [] {});
    command("mnuUseCustomReportLogo")->setChecked(true);
    for (const char *name : {"mnuEnergyPile", "mnuEnergySlab"})
        onCommand(name, [this] {
            ProgramSettings{command("mnuEnergyPile")->isChecked(), command("mnuEnergySlab")->isChecked()}.write();
        });
}

QAction *Korvane::command(const QString &name) const
{
    QAction *found = m_menus.items.value(name);
    if (!found)
        qFatal("there is no command %s", qPrintable(name));
    return found;
}

void Korvane::onCommand(const QString &name, std::function<void()> work)
{
    connect(command(name), &QAction::triggered, this, [this, item = command(name), work] {
        m_splash->hide();
        const auto forbids = [item](const auto &rule) { return rule.first == item && !rule.second(); };
        // The condition is checked again, because it may have become false since the command was last enabled.
        if (std::ranges::none_of(m_conditions, forbids))
            runAndShowError(work);
        enableCommands();
    });
    command(name)->setEnabled(true);
}

void Korvane::enableWhile(const QStringList &names, std::function<bool()> condition)
{
    for (const QString &name : names)
        m_conditions.emplace_back(command(name), condition);
}

void Korvane::enableCommands()
{
    for (const auto &[action, condition] : m_conditions)
        action->setEnabled(condition());
}

ChildWindow *Korvane::window(const QString &name) const
{
    for (auto window = m_windows.crbegin(); window != m_windows.crend(); ++window) {
        if ((*window)->objectName() == name)
            return *window;
    }
    return nullptr;
}

QList<ChildWindow *> Korvane::windowsByUse() const
{
    QList<ChildWindow *> windows;
    for (const QMdiSubWindow *frame : m_area->subWindowList(QMdiArea::ActivationHistoryOrder)) {
        if (auto *window = qobject_cast<ChildWindow *>(frame->widget())) // is null in the frame of a closed window
            windows.prepend(window);
    }
    return windows;
}

ChildWindow *Korvane::active() const
{
    const QMdiSubWindow *frame = m_area->currentSubWindow();
    return frame ? qobject_cast<ChildWindow *>(frame->widget()) : nullptr;
}

void Korvane::activate(ChildWindow *window)
{
    auto *frame = qobject_cast<QMdiSubWindow *>(window->parentWidget());
    if (frame->isMinimized())
        frame->showNormal();
    m_area->setActiveSubWindow(frame);
}

// Gives the focus to the first box that the user can type into. If there is none, the first control gets the focus.
static void focusFirstBox(ChildWindow *window)
{
    for (QWidget *next = window->nextInFocusChain(); next != window; next = next->nextInFocusChain()) {
        if (!window->isAncestorOf(next) || !next->isVisible() || !next->isEnabled())
            continue;
        if (auto *box = qobject_cast<QLineEdit *>(next); box && !box->isReadOnly()) {
            box->setFocus();
            box->selectAll(); // so that typing replaces the text
            return;
        }
        // The first control has the focus until a box is found.
        const bool windowHasFocus = window->isAncestorOf(window->window()->focusWidget());
        if (!windowHasFocus && (next->focusPolicy() & Qt::TabFocus))
            next->setFocus();
    }
}

void Korvane::forgetClosedWindowAndActivateFormer(ChildWindow *window)
{
    m_windows.removeOne(window);
    enableCommands();
    // The commands are updated once more after all windows have handled the signal. Only then have designs lost their
    // link to a closed loads window.
    QMetaObject::invokeMethod(this, &Korvane::enableCommands, Qt::QueuedConnection);
    // The window that was used before this one becomes active. If the closing window has asked a question, Qt would
    // activate the first window instead.
    const QList<QMdiSubWindow *> used = m_area->subWindowList(QMdiArea::ActivationHistoryOrder);
    if (used.size() > 1 && used.last() == window->parentWidget())
        m_area->setActiveSubWindow(used[used.size() - 2]);
}

// Opens a window in a frame of its own, as large as it wants to be and the workspace allows.
void Korvane::show(ChildWindow *window)
{
    m_splash->hide();
    connect(window, &ChildWindow::closed, this, [this, window] { forgetClosedWindowAndActivateFormer(window); });
    connect(window, &ChildWindow::unitsChanged, this, &Korvane::adoptUnitsOfActiveWindow);
    const bool wasResized = window->testAttribute(Qt::WA_Resized); // some windows set their own size
    const QSize wanted = wasResized ? window->size() : window->sizeHint();
    auto *frame = new Frame;
    frame->setAttribute(Qt::WA_DeleteOnClose);
    frame->setWidget(window);
    frame->setWindowIcon(window->windowIcon());
    m_area->addSubWindow(frame);
    // A window can also be closed by one of its own buttons. Its frame must then disappear, too.
    connect(window, &QObject::destroyed, frame, &QObject::deleteLater);
    const QSize room = m_area->viewport()->size();
    frame->resize(wanted.grownBy(frame->contentsMargins()).boundedTo(room));
    const QSize free = room - frame->size();
    const QPoint place = window->initialPosition(int(m_windows.size()), free);
    frame->move(std::max(std::min(place.x(), free.width()), 0), std::max(std::min(place.y(), free.height()), 0));
    m_windows.append(window);
    frame->show();
    m_area->setActiveSubWindow(frame);
    focusFirstBox(window);
    addMissingSpokenNames(*window);
}

void Korvane::openOrActivate(const Launcher &launcher)
{
    if (ChildWindow *open = launcher.single ? window(launcher.window) : nullptr) {
        if (launcher.usesActiveUnits)
            open->setUnits(m_units);
        activate(open);
    } else if (ChildWindow *added = launcher.open(*this)) {
        show(added);
    }
}

bool Korvane::save(ChildWindow *design)
{
    return saveDesignAndAskAboutZones(*this, dynamic_cast<DesignWindow &>(*design));
}

void Korvane::openPage(const QString &address)
{
    frmBrowser::open(*this, address);
}

// The frame of a window still remembers the control that had the focus when the user left the window. Without this
// call, a later click on an empty place of the window would move the focus back to that control.
static void forgetFormerFocus(QMdiSubWindow &frame, const ChildWindow &window)
{
    QWidget *clicked = QApplication::focusWidget();
    frame.setFocus();
    if (clicked && window.isAncestorOf(clicked))
        clicked->setFocus();
}

// Called when the user changes to another window of the workspace. Also called with null when the user goes to a dialog
// or another program. If the user then returns to the same window, Form_Activate isn't called, and the window only
// shows its values anew.
void Korvane::activated(QMdiSubWindow *frame)
{
    adoptUnitsOfActiveWindow();
    if (ChildWindow *window = frame ? active() : nullptr) {
        const bool returnsToSameWindow = m_lastActive == frame;
        m_lastActive = frame;
        if (returnsToSameWindow) {
            window->refresh();
        } else {
            forgetFormerFocus(*frame, *window);
            window->Form_Activate();
        }
    }
    enableCommands();
}

void Korvane::setUnits(Units units)
{
    m_units = units;
    command("Metric")->setChecked(units == Units::Metric);
    command("English")->setChecked(units == Units::English);
}

// Call this after another window became active, or the active one has changed its units.
void Korvane::adoptUnitsOfActiveWindow()
{
    if (const ChildWindow *window = active(); window && window->followsUnitsMenu())
        setUnits(window->units());
}

void Korvane::chooseUnits(Units units)
{
    setUnits(units);
    if (ChildWindow *window = active(); window && window->followsUnitsMenu())
        window->setUnits(units);
}

void Korvane::applyResidentialMode(bool on)
{
    command("mnuResidential")->setChecked(on);
    command("mnuCommercial")->setChecked(!on);
    if (m_residential == on)
        return;
    // Some boxes have other units in the new mode. So a number that is being typed is stored first, in the former mode.
    if (ChildWindow *window = active())
        window->settle();
    m_residential = on;
    for (const char *name : {"mnuAvgBlock", "mnuHeatPumps", "mnuEqvHours", "mnuMonthlyLoadsImport"})
        command(name)->setVisible(!on);
    m_menus.showButtons({"mnuAvgBlock", "EditAdd", "mnuPiping", "mnuFinance"}, !on);
    for (DesignWindow *design : designWindows(*this))
        design->adoptProgramMode();
    if (ChildWindow *zones = window("frmZoneManage"))
        zones->Form_Activate(); // takes over the new mode
    if (ChildWindow *window = active())
        window->refresh();
}

QImage Korvane::reportLogo() const
{
    if (command("mnuUseCustomReportLogo")->isChecked())
        return m_reportLogo;
    return modResource::GetResPicture(Picture::DistributorWordMark, modResource::scaleForPaper);
}

void Korvane::applyStoredSettings()
{
    ProgramSettings settings;
    runAndShowError([&settings] { settings.read(); });
    command("mnuEnergyPile")->setChecked(settings.energyPiles);
    command("mnuEnergySlab")->setChecked(settings.energySlabs);
    DesignerDetails details;
    runAndShowError([&details] { details.readStored(); });
    m_reportLogo = frmDesignerDetails::logo(details.logoFileName.isEmpty() ? "reportLogo.bmp" : details.logoFileName);
}

void Korvane::fillWindowMenu()
{
    QMenu *list = command("Window")->menu();
    list->clear();
    for (ChildWindow *window : m_windows) {
        QAction *entry =
            list->addAction(window->windowTitle().replace('&', "&&"), this, [this, window] { activate(window); });
        entry->setCheckable(true);
        entry->setChecked(window == active());
    }
}

bool Korvane::eventFilter(QObject *object, QEvent *event)
{
    // Ctrl+A runs Save As, even while a box has the focus. Otherwise the box would select its text: Qt first sends it a
    // ShortcutOverride, with which the box claims the key. This event is kept from the box.
    if (event->type() != QEvent::ShortcutOverride || !object->isWidgetType())
        return false;
    const bool isInThisWindow = static_cast<QWidget *>(object)->window() == this;
    const bool isCtrlA = static_cast<QKeyEvent *>(event)->matches(QKeySequence::SelectAll);
    return isInThisWindow && isCtrlA && command("mnuFileSaveAs")->isEnabled();
}

// Closes the windows one by one. If one stays open, the remaining ones stay open, too. The editor of the heat pump
// catalogue closes first, because it may give heat pumps new names, which the designs must take over. Designs close
// before loads windows. Otherwise they would be saved without the link to their loads. Windows that ask nothing close
// last: if the user cancels a question of another window, they are still open.
bool Korvane::closeWindowsUntilRefused()
{
    QList<QMdiSubWindow *> frames = m_area->subWindowList(QMdiArea::StackingOrder);
    std::ranges::stable_sort(frames, {}, [](const QMdiSubWindow *frame) {
        const auto *window = qobject_cast<ChildWindow *>(frame->widget());
        return qobject_cast<const frmHPEdit *>(window)      ? 0
               : qobject_cast<const DesignWindow *>(window) ? 1
               : window && window->asksBeforeClosing()      ? 2
                                                            : 3;
    });
    return std::ranges::all_of(frames, [](QMdiSubWindow *frame) { return frame->close(); });
}

void Korvane::closeEvent(QCloseEvent *event)
{
    event->setAccepted(closeWindowsUntilRefused());
}

// Called when the user logs out of the desktop. The logout is cancelled if a window must stay open. It is also
// cancelled while a dialog is open, because this dialog may be asking whether to save.
void Korvane::endSession(QSessionManager &session)
{
    if (!session.allowsInteraction())
        return; // the logout can't be cancelled
    if (QApplication::activeModalWidget() || !closeWindowsUntilRefused())
        session.cancel();
}
