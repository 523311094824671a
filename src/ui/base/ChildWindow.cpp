#include "ChildWindow.h"

#include "Shell.h"

#include "core/base/Numbers.h"

#include <QAbstractButton>
#include <QCloseEvent>
#include <QCoreApplication>
#include <QKeyEvent>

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
    if (enter && button && button->isVisible() && !button->isCheckable() && !event->isAutoRepeat())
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
