#include "Shell.h"

#include "core/base/Folders.h"

#include <QAbstractButton>
#include <QAction>
#include <QDesktopServices>
#include <QFile>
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
