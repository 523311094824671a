// Clicks and types at random in all windows of the program. Each step is printed before it is done.
//
//     random_clicks SEED STEPS              waits for each calculation, so that the same seed always gives the same
// steps
//     random_clicks SEED 30min              goes on clicking while calculations run
//     random_clicks SEED 5min mnuPiping     stays mostly in the window that this menu item opens
//
// These are faults: a crash, a step that hangs, an error that no command has caught, and "nan" or "inf" on the screen.
// If the seed is odd, the test also types 1e308 and 1e-308; "inf" is then allowed.
//
// The test needs no display. It works in a copy of the data folders, and prints to a file instead of a printer. At the
// end it lists the windows that it has used.

#include "Watchdog.h"
#include "support/OwnWorld.h"
#include "support/ProgramFolder.h"

#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "platform/TextLibrary.h"
#include "ui/app/Korvane.h"
#include "ui/base/CalculationStatus.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/Style.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QApplication>
#include <QComboBox>
#include <QDeadlineTimer>
#include <QDirIterator>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QPointer>
#include <QPrinter>
#include <QPushButton>
#include <QRandomGenerator>
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QTabBar>
#include <QTest>
#include <QThread>
#include <QTimer>
#include <QToolBar>
#include <QWindow>
#include <map>
#include <memory>

static QRandomGenerator dice;
static int faults = 0;
static bool typesExtremes = false;
static QString preferredCommand; // the menu item from the command line, or empty

struct Visits {
    int steps = 0, calculations = 0;
};
static std::map<QString, Visits> visits; // the key is the name of the window

static bool chance(int percent)
{
    return dice.bounded(100) < percent;
}

template <class Item> static Item randomItem(const QList<Item> &items)
{
    return items.isEmpty() ? Item() : items[dice.bounded(int(items.size()))];
}

static void say(const QString &text)
{
    puts(qPrintable(text.simplified().left(200)));
    fflush(stdout);
}

static void fault(const QString &text)
{
    say("FAULT " + text);
    ++faults;
}

static QString nameOf(const QWidget *widget)
{
    QString name = widget->metaObject()->className();
    for (; widget; widget = widget->parentWidget()) {
        if (!widget->objectName().isEmpty() && !widget->objectName().startsWith("qt_"))
            name += " < " + widget->objectName();
    }
    return name;
}

// The functions below send clicks and keys to the native window, as a desktop does. So controls that are covered or
// blocked don't get them.

static QPoint inWindow(const QWidget *widget, QPoint place)
{
    return widget->mapTo(widget->window(), place);
}

static QPoint randomPoint(const QRect &area)
{
    const int x = dice.bounded(std::max(area.width(), 1)), y = dice.bounded(std::max(area.height(), 1));
    return area.topLeft() + QPoint(x, y);
}

static void click(QWidget *widget, QPoint place, Qt::MouseButton button = Qt::LeftButton)
{
    say(QString("click %1 at %2,%3 on ").arg(button).arg(place.x()).arg(place.y()) + nameOf(widget));
    const QPointer window = widget->window()->windowHandle();
    place = inWindow(widget, place);
    QTest::mousePress(window, button, {}, place);
    if (window)
        QTest::mouseRelease(window, button, {}, place);
}

static void press(QKeyCombination keys)
{
    say("press " + QKeySequence(keys).toString());
    if (QWindow *window = QGuiApplication::focusWindow())
        QTest::keyClick(window, keys.key(), keys.keyboardModifiers());
}

static void close(QWidget *window)
{
    say("close " + nameOf(window));
    (window->isWindow() ? window : window->parentWidget())->close();
}

static void pressAnyKey()
{
    press(randomItem<QKeyCombination>({Qt::Key_Tab, Qt::Key_Return, Qt::Key_Escape, Qt::Key_Space, Qt::Key_Delete,
                                       Qt::Key_Up, Qt::Key_Down, Qt::Key_Left, Qt::Key_Right, Qt::Key_Home, Qt::Key_End,
                                       Qt::Key_PageDown, Qt::Key_Backspace, Qt::Key_F1, Qt::Key_F2, Qt::Key_7,
                                       Qt::SHIFT | Qt::Key_Down, Qt::CTRL | Qt::Key_C, Qt::CTRL | Qt::Key_X,
                                       Qt::CTRL | Qt::Key_V, Qt::CTRL | Qt::Key_Z, Qt::CTRL | Qt::Key_S,
                                       Qt::CTRL | Qt::Key_P, Qt::CTRL | Qt::Key_O}));
}

static void typeInto(QLineEdit *box)
{
    QStringList odd{"", "0", "-1", "-460", "0.5", "0.0001", "1,5", ".", "-", "99999", "2147483648", "NaN",
                    "a \"b\" <c> & %1"};
    if (typesExtremes)
        odd << "1e308" << "1e-308";
    const QString text = chance(50) ? QString::number(dice.bounded(chance(50) ? 12 : 300)) : randomItem(odd);
    say("type '" + text + "' into " + nameOf(box));
    const QPointer alive = box;
    box->setFocus(); // the box that had the focus may open a message
    if (!alive || !box->hasFocus())
        return;
    box->selectAll();
    press(Qt::Key_Delete);
    for (const QChar letter : text) {
        if (QWindow *window = QGuiApplication::focusWindow())
            QTest::keyClick(window, letter.toLatin1());
    }
    if (chance(70))
        press(chance(70) ? Qt::Key_Tab : Qt::Key_Return);
}

// Clicks, scrolls or drags somewhere on a list, a tree, a chart, a map or a page.
static void useSurface(QWidget *surface)
{
    QRect area = surface->visibleRegion().boundingRect();
    if (qobject_cast<QAbstractItemView *>(surface->parent()) && chance(70))
        area.setHeight(std::min(area.height(), 150)); // short lists have rows only at the top
    const QPoint place = randomPoint(area), from = inWindow(surface, place), to = inWindow(surface, randomPoint(area));
    const QPointer window = surface->window()->windowHandle();
    if (chance(40)) {
        click(surface, place);
    } else if (chance(50)) {
        click(surface, place, Qt::RightButton);
    } else if (chance(40)) {
        say("double click on " + nameOf(surface));
        QTest::mouseDClick(window, Qt::LeftButton, {}, from);
    } else if (chance(50)) {
        say("wheel on " + nameOf(surface));
        QWheelEvent wheel(place, surface->mapToGlobal(place), {}, {0, chance(50) ? 360 : -360}, {},
                          chance(30) ? Qt::ControlModifier : Qt::NoModifier, Qt::NoScrollPhase, false);
        QApplication::sendEvent(surface, &wheel);
    } else {
        say("drag on " + nameOf(surface));
        QTest::mousePress(window, Qt::LeftButton, {}, from);
        if (window)
            QTest::mouseMove(window, to);
        if (window)
            QTest::mouseRelease(window, Qt::LeftButton, {}, to);
    }
}

static void use(QWidget *control)
{
    if (auto *box = qobject_cast<QLineEdit *>(control))
        typeInto(box);
    else if (auto *tabs = qobject_cast<QTabBar *>(control))
        click(tabs, tabs->tabRect(dice.bounded(std::max(tabs->count(), 1))).center());
    else if (qobject_cast<QAbstractButton *>(control) || qobject_cast<QComboBox *>(control))
        click(control, {std::min(8, control->width() / 2), control->height() / 2});
    else
        useSurface(control);
}

// Uses a random control of the window. First a kind of control is chosen, and then a control of this kind. Otherwise a
// tree would hardly ever be chosen among a hundred boxes.
static void useAnyControl(QWidget *window)
{
    static const QRegularExpression leadsOn("Calculate|Open|Print|Import");
    QMap<QByteArray, QList<QWidget *>> kinds;
    for (QWidget *control : window->findChildren<QWidget *>()) {
        const bool holdsOthers = control->layout() || control->inherits("QAbstractScrollArea")
                                 || control->inherits("QTabWidget") || control->inherits("QSplitter");
        if (control->isEnabled() && !control->visibleRegion().isEmpty() && !qobject_cast<QLabel *>(control)
            && (!holdsOthers || control->inherits("QCustomPlot"))) {
            kinds[control->metaObject()->className()].append(control);
            if (qobject_cast<QLineEdit *>(control) || qobject_cast<QAbstractButton *>(control))
                kinds["boxes and buttons"].append(control);
            if (qobject_cast<QAbstractButton *>(control) && control->objectName().contains(leadsOn))
                kinds["commands that lead on"].append(control);
            if (qobject_cast<QAbstractItemView *>(control->parent()) && !control->inherits("QHeaderView"))
                kinds["lists"].append(control), kinds["lists again"].append(control);
        }
    }
    Visits &count = visits[window->objectName()];
    ++count.steps;
    if (QWidget *control = randomItem(randomItem(kinds.values()))) {
        count.calculations += control->objectName().contains("Calculate");
        use(control);
    }
}

template <class Menu> static void chooseFrom(Menu *menu)
{
    QList<QAction *> items = menu->actions();
    items.removeIf([](QAction *item) { return !item->isEnabled() || !item->isVisible() || item->isSeparator(); });
    QAction *item = randomItem(items);
    if (!item || (item->objectName() == "mnuFileExit" && chance(80))) {
        if (menu->isWindow())
            menu->close();
        return;
    }
    say("choose " + item->text());
    click(menu, menu->actionGeometry(item).center());
}

static void answerPopup(QWidget *popup)
{
    auto *list = popup->findChild<QAbstractItemView *>();
    if (chance(5)) {
        popup->close();
    } else if (auto *menu = qobject_cast<QMenu *>(popup)) {
        chooseFrom(menu);
    } else if (list && list->model()->rowCount() > 0) {
        list->setCurrentIndex(list->model()->index(dice.bounded(list->model()->rowCount()), 0));
        press(Qt::Key_Return);
    }
}

// Chooses a random file of the program folder. The test never clicks in a file dialog, because clicks could open any
// folder of the computer.
static void answerFileDialog(QFileDialog *dialog)
{
    QStringList patterns = dialog->selectedNameFilter().section('(', -1).remove(')').split(' '), files;
    for (QDirIterator file(programFolder(), chance(90) ? patterns : QStringList(), QDir::Files,
                           QDirIterator::Subdirectories); file.hasNext();)
        files.append(file.next());
    files.sort();
    const QString path = dialog->acceptMode() == QFileDialog::AcceptSave
                             ? programPath(QString("work files/Saved %1").arg(dice.bounded(2))) : randomItem(files);
    if (path.isEmpty() || chance(10))
        return dialog->reject();
    say("file " + path);
    dialog->findChild<QAbstractItemView *>("listView")->clearSelection();
    dialog->findChild<QLineEdit *>("fileNameEdit")->setText(path);
    static_cast<QDialog *>(dialog)->accept();
}

static void answerDialog(QWidget *dialog)
{
    if (auto *box = qobject_cast<QMessageBox *>(dialog)) {
        QAbstractButton *answer = randomItem(box->buttons());
        say("message " + box->text() + " -> " + answer->text());
        answer->click();
    } else if (auto *files = qobject_cast<QFileDialog *>(dialog)) {
        answerFileDialog(files);
    } else if (chance(2)) {
        close(dialog);
    } else {
        chance(10) ? pressAnyKey() : useAnyControl(dialog);
    }
}

// Returns whether the window has been used enough. Without this limit, the test would spend nearly all its time in the
// windows that are easy to open.
static bool wasUsedEnough(const QWidget *window)
{
    int total = 0;
    for (const auto &[name, count] : visits)
        total += count.steps;
    const bool calculates = window->findChild<CalculationStatus *>();
    if (calculates && !preferredCommand.isEmpty())
        return false;
    return visits[window->objectName()].steps > 20 + total / (calculates ? 10 : 50);
}

static void useWorkspace(Korvane &program)
{
    constexpr int crowd = 7;
    const bool beside = QApplication::activeWindow() != &program; // a report or the help is active
    QWidget *window = beside ? QApplication::activeWindow() : program.active();
    if (program.windows().size() > crowd) {
        close(randomItem(program.windows()));
    } else if (window && wasUsedEnough(window) && chance(20)) {
        close(window);
    } else if (beside && chance(3)) {
        program.activateWindow();
    } else if (!beside && !preferredCommand.isEmpty() && chance(20)) {
        program.command(preferredCommand)->trigger();
    } else if (!window || (!beside && chance(4))) {
        chance(50) ? chooseFrom(program.menuBar()) : useAnyControl(program.findChild<QToolBar *>("tbrMain"));
    } else if (!beside && chance(2)) {
        program.activate(randomItem(program.windows()));
    } else if (!beside && chance(1)) {
        chance(50) ? close(randomItem(program.windows())) : press(Qt::CTRL | Qt::Key_O);
    } else {
        chance(10) ? pressAnyKey() : useAnyControl(window);
    }
}

static void requireFiniteNumbers(const QWidget *window)
{
    static const QRegularExpression notFinite(typesExtremes ? "\\bnan\\b" : "\\b(nan|inf)\\b");
    for (const QWidget *control : window->findChildren<QWidget *>()) {
        if (control->isVisible() && control->property("text").toString().contains(notFinite))
            fault(control->property("text").toString() + " in " + nameOf(control));
    }
}

static void takeStep(std::unique_ptr<Korvane> &program)
{
    if (QWidget *popup = QApplication::activePopupWidget()) {
        answerPopup(popup);
    } else if (QWidget *dialog = QApplication::activeModalWidget()) {
        answerDialog(dialog);
    } else if (!program || !program->isVisible()) {
        say("start");
        program.reset();
        program = std::make_unique<Korvane>();
        program->show();
    } else if (!QApplication::activeWindow() || !QApplication::activeWindow()->isVisible()) {
        program->activateWindow(); // there is no window manager that does this
    } else {
        if (program->active())
            requireFiniteNumbers(program->active());
        useWorkspace(*program);
    }
}

static bool isCalculating(const Korvane *program)
{
    return program && std::ranges::any_of(program->findChildren<CalculationStatus *>(),
                                          [](const auto *status) { return status->run.isRunning(); });
}

class Application : public QApplication
{
public:
    using QApplication::QApplication;
    bool notify(QObject *receiver, QEvent *event) override
    {
        try {
            return QApplication::notify(receiver, event);
        } catch (const std::exception &error) {
            fault(QString("uncaught: ") + error.what());
            return false;
        }
    }
};

int main(int argc, char **argv)
{
    if (argc < 3)
        return puts("usage: random_clicks SEED STEPS|30min [COMMAND]"), EXIT_FAILURE;
    preferredCommand = argc > 3 ? argv[3] : "";
    typesExtremes = atoi(argv[1]) % 2 != 0;
    dice.seed(quint32(atoi(argv[1])));
    const bool byClock = QByteArray(argv[2]).endsWith("min");
    const QDeadlineTimer end(std::chrono::minutes(atoi(argv[2])));
    const int lastStep = atoi(argv[2]);

    const OwnWorld world;
    qputenv("PATH", world.home().toUtf8()); // prevents other programs from being started
    qputenv("LC_ALL", chance(70) ? "en_US.UTF-8" : "de_DE.UTF-8");
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext &, const QString &text) {
        if (!text.startsWith("This plugin does not support "))
            say("Qt: " + text);
    });
    QApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
    Application application(argc, argv);
    application.setQuitOnLastWindowClosed(false);
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    applyStyle(application);
    const ProgramFolder folder;
    setDocumentsFolder(world.home());
    replacePrintDialog([&world](QPrinter &printer) {
        printer.setOutputFileName(world.home() + "/printed.pdf");
        printer.setFromTo(1, 2);
        return chance(80);
    });

    // A step that opens a dialog doesn't return until the dialog is closed. Meanwhile, the dialog's event loop takes
    // further steps.
    std::unique_ptr<Korvane> program;
    int steps = 0, busyLevel = 0;
    std::function<void()> beat = [&] {
        restartWatchdog(60);
        const int level = QThread::currentThread()->loopLevel();
        const bool waits = !byClock && level == 1 && isCalculating(program.get());
        QTimer::singleShot(waits ? 10 : 0, &application, beat);
        if (waits || level <= busyLevel)
            return;
        if (level == 1 && (byClock ? end.hasExpired() : steps >= lastStep))
            return application.exit();
        ++steps;
        const QScopedValueRollback busy(busyLevel, level);
        takeStep(program);
    };
    QTimer::singleShot(0, &application, beat);
    application.exec();
    program.reset();
    for (const auto &[window, count] : visits)
        say(QString("reached %1: %2 steps, %3 on Calculate").arg(window).arg(count.steps).arg(count.calculations));
    say(QString("%1 steps, %2 faults").arg(steps).arg(faults));
    return faults ? EXIT_FAILURE : EXIT_SUCCESS;
}
