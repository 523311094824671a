#include "ChildWindow.h"

#include "EnterKey.h"
#include "Form.h"
#include "Shell.h"

#include "platform/ClicksAndKeys.h"
#include "platform/Dialogs.h"

#include <QAbstractButton>
#include <QCloseEvent>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QTabWidget>
#include <QToolButton>

ChildWindow::ChildWindow(Shell &shell, const QString &name)
    : m_shell(shell), MetricCheck(new QCheckBox("Metric On/Off", this))
{
    setObjectName(name);
    setAttribute(Qt::WA_DeleteOnClose);
    MetricCheck->setObjectName("MetricCheck");
    MetricCheck->setChecked(shell.units() == Units::Metric);
    MetricCheck->hide();
    // A number that is being typed is stored before the units change. Otherwise it would be read in the new units.
    connect(MetricCheck, &QCheckBox::pressed, this, [this] { settle(); });
    connect(MetricCheck, &QCheckBox::clicked, this, &ChildWindow::applyUnitsSwitch);
}

void ChildWindow::setUnits(Units units)
{
    if (units == this->units())
        return;
    settle(); // stores a typed number in the old units
    MetricCheck->setChecked(units == Units::Metric);
    applyUnitsSwitch();
}

void ChildWindow::applyUnitsSwitch()
{
    const bool showedAll = width() >= sizeHint().width();
    MetricCheck_Click();
    growToContent(showedAll);
    emit unitsChanged();
}

void ChildWindow::runCommand(const std::function<void()> &work)
{
    settle();
    runAndShowError(work);
    refresh();
}

QToolButton *ChildWindow::iconCommand(const QString &name, const QString &icon, Text tip, std::function<void()> work)
{
    QToolButton *button = iconButton(name, icon, modResource::GetResString(tip));
    button->setParent(this);
    connect(button, &QToolButton::clicked, this, [this, work] { runCommand(work); });
    return button;
}

QToolButton *ChildWindow::helpButton(const QString &name, const QString &page)
{
    QToolButton *button = iconButton(name, "help", "?");
    m_shell.offerPage(button, page);
    return button;
}

void ChildWindow::orderTabStops(const QList<QWidget *> &parts)
{
    // The Tab key stops at the tab bar, so the tab widget itself needs no focus. As long as the tab bar is its focus
    // proxy, Qt would set the new focus policy for the tab bar, too.
    for (QTabWidget *tabs : findChildren<QTabWidget *>()) {
        tabs->setFocusProxy(nullptr);
        tabs->setFocusPolicy(Qt::NoFocus);
    }
    QList<QWidget *> order;
    for (QWidget *next = nextInFocusChain(); next != this; next = next->nextInFocusChain()) {
        if (isAncestorOf(next) && next->focusPolicy() != Qt::NoFocus && !next->focusProxy())
            order.append(next);
    }
    // Controls that are in none of the parts come last.
    const auto indexOfPart = [&](const QWidget *control) {
        const auto contains = [control](const QWidget *part) { return part->isAncestorOf(control); };
        return std::ranges::find_if(parts, contains) - parts.begin();
    };
    std::ranges::stable_sort(order, {}, indexOfPart);
    for (qsizetype i = 1; i < order.size(); ++i)
        setTabOrder(order[i - 1], order[i]);
}

void ChildWindow::closeEvent(QCloseEvent *event)
{
    settle();
    if (!mayClose()) {
        event->ignore();
        return;
    }
    emit closed();
    event->accept();
}

// On Enter, presses the button that has the focus, or goes on from an option, check box or list to the next control. Qt
// leaves Enter on buttons to the desktop, and some desktops ignore it.
void ChildWindow::keyPressEvent(QKeyEvent *event)
{
    QWidget *control = focusWidget();
    auto *button = qobject_cast<QAbstractButton *>(control);
    const bool enter = isEnter(*event) && control && control->isVisible();
    if (enter && isChoice(*control))
        focusNextInput(control);
    else if (enter && button && !button->isCheckable() && !event->isAutoRepeat())
        button->click();
    else
        QWidget::keyPressEvent(event);
}

int ChildWindow::cascadeStep(int number)
{
    constexpr int steps[]{0, 1, 2, -1, 0, 1, -2, -1};
    return steps[number & 7]; // the steps repeat after eight windows
}

void ChildWindow::growToContent(bool toFullWidth)
{
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest); // measures the new content
    QSize needed = minimumSizeHint();
    if (toFullWidth) {
        for (QWidget *part : findChildren<QWidget *>())
            // Pages that scroll or are hidden don't report by themselves that they need more room.
            part->updateGeometry();
        needed.setWidth(std::max(needed.width(), sizeHint().width()));
    }
    // A minimized window stays small.
    if (QWidget *frame = parentWidget(); frame && !frame->isMinimized())
        frame->resize(frame->size().expandedTo(needed.grownBy(frame->contentsMargins())));
}
