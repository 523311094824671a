#include "Shell.h"

#include <QAbstractButton>
#include <QAction>

void Shell::connectButtonToCommand(QAbstractButton *button, const QString &name)
{
    QAction *action = command(name);
    const auto follow = [button, action] {
        // Qt reports a hidden command as disabled, but buttons can still run it.
        button->setEnabled(action->isEnabled() || !action->isVisible());
    };
    follow();
    QObject::connect(action, &QAction::enabledChanged, button, follow);
    QObject::connect(button, &QAbstractButton::clicked, action, &QAction::trigger);
}

void Shell::offerPage(QAbstractButton *button, const QString &name)
{
    button->setFocusPolicy(Qt::NoFocus); // otherwise the Tab key stops here between two boxes
    QObject::connect(button, &QAbstractButton::clicked, button, [this, name] { openPage(pageInUnits(name)); });
}

QString Shell::pageInUnits(QString name) const
{
    return units() == Units::Metric ? name.replace(".html", "Metric.html") : name;
}
