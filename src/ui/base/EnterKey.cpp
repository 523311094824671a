#include "EnterKey.h"

#include "ChildWindow.h"
#include "Form.h"

#include "platform/ClicksAndKeys.h"

#include <QComboBox>
#include <QDialog>
#include <QPlainTextEdit>
#include <QStackedWidget>
#include <QVariant>

static constexpr char nextProperty[] = "enterTarget", stopProperty[] = "enterStops";

void setEnterTarget(QWidget *control, QWidget *next)
{
    control->setProperty(nextProperty, QVariant::fromValue(next));
}

void makeEnterStopAt(QWidget *button)
{
    button->setProperty(stopProperty, true);
}

static bool takesFocus(const QWidget &control)
{
    return control.isVisible() && control.isEnabled() && (control.focusPolicy() & Qt::TabFocus) &&
        !control.focusProxy();
}

static bool isEnterStop(const QWidget &control)
{
    return qobject_cast<const QLineEdit *>(&control) || qobject_cast<const QComboBox *>(&control) ||
        qobject_cast<const QPlainTextEdit *>(&control) || isChoice(control) || control.property(stopProperty).toBool();
}

// Returns the page of the tab that contains the control, or the whole window if it has no tabs. Most pages are a Page,
// but a tab can also contain another widget.
static const QWidget &pageOf(const QWidget &control)
{
    const QWidget *page = &control;
    while (!qobject_cast<const Page *>(page) && !qobject_cast<const ChildWindow *>(page) && !page->isWindow() &&
           !qobject_cast<const QStackedWidget *>(page->parentWidget()))
        page = page->parentWidget();
    return *page;
}

// Returns the next control of the page at which Enter stops, in the order of the Tab key. Returns `control` itself if
// there is no other.
static QWidget *nextEnterStop(QWidget *control)
{
    const bool inDialog = qobject_cast<QDialog *>(control->window());
    const QWidget &page = inDialog ? *control->window() : pageOf(*control);
    const auto stopsHere = [&](const QWidget &candidate) {
        return page.isAncestorOf(&candidate) && takesFocus(candidate) && (inDialog || isEnterStop(candidate));
    };
    QWidget *next = control->nextInFocusChain();
    while (next != control && !stopsHere(*next))
        next = next->nextInFocusChain();
    return next;
}

void focusInput(QWidget *control)
{
    control->setFocus(Qt::TabFocusReason);
    if (auto *text = qobject_cast<QLineEdit *>(control))
        text->selectAll();
    for (QWidget *around = control->parentWidget(); around; around = around->parentWidget()) {
        if (auto *area = qobject_cast<QScrollArea *>(around))
            area->ensureWidgetVisible(control);
    }
}

void focusNextInput(QWidget *control)
{
    auto *const target = control->property(nextProperty).value<QWidget *>(); // set by setEnterTarget
    focusInput(target && takesFocus(*target) ? target : nextEnterStop(control));
}
