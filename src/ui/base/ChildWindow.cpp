#include "ChildWindow.h"

#include "Shell.h"

#include "core/base/Folders.h"
#include "core/base/Numbers.h"

#include <QAbstractButton>
#include <QAction>
#include <QCloseEvent>
#include <QCoreApplication>
#include <QDesktopServices>
#include <QFile>
#include <QKeyEvent>
#include <QUrl>

void Shell::offer(QAbstractButton *button, const QString &name)
{
    QAction *action = command(name);
    const auto follow = [button, action] {
        button->setEnabled(action->isEnabled() || !action->isVisible()); // a hidden item works
    };
    follow();
    QObject::connect(action, &QAction::enabledChanged, button, follow);
    QObject::connect(button, &QAbstractButton::clicked, action, &QAction::trigger);
}

void Shell::offerPage(QAbstractButton *button, const QString &name)
{
    const QString page = programPath("HelpFiles/" + name), metricPage = QString(page).replace(".htm", "Metric.htm");
    button->setEnabled(QFile::exists(page));
    QObject::connect(button, &QAbstractButton::clicked, button, [=, this] {
        const bool metric = units() == Units::Metric && QFile::exists(metricPage);
        QDesktopServices::openUrl(QUrl::fromLocalFile(metric ? metricPage : page));
    });
}

ChildWindow::ChildWindow(Shell &shell, const QString &name)
    : m_shell(shell), MetricCheck(new QCheckBox("Metric On/Off", this))
{
    setObjectName(name);
    setAttribute(Qt::WA_DeleteOnClose);
    MetricCheck->setObjectName("MetricCheck");
    MetricCheck->setChecked(shell.units() == Units::Metric);
    MetricCheck->hide();
    connect(MetricCheck, &QCheckBox::pressed, this, [this] { settle(); }); // in the units it was typed in
    connect(MetricCheck, &QCheckBox::clicked, this, &ChildWindow::switched);
}

void ChildWindow::setUnits(Units units)
{
    if (units == this->units())
        return;
    settle(); // in the units it was typed in
    MetricCheck->setChecked(units == Units::Metric);
    switched();
}

void ChildWindow::switched()
{
    MetricCheck_Click();
    makeRoom();
    emit unitsChanged();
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

// Enter presses the button that has the focus. Qt leaves that to the desktop, and not every one does it.
void ChildWindow::keyPressEvent(QKeyEvent *event)
{
    auto *button = qobject_cast<QAbstractButton *>(focusWidget());
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (enter && button && !button->isCheckable() && !event->isAutoRepeat())
        button->click();
    else
        QWidget::keyPressEvent(event);
}

int ChildWindow::cascadeStep(int number)
{
    return number - 4 * nearest16(number / 4.0);
}

void ChildWindow::makeRoom()
{
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    if (QWidget *frame = parentWidget())
        frame->resize(frame->size().expandedTo(minimumSizeHint().grownBy(frame->contentsMargins())));
}
