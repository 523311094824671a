#pragma once

#include <QFileInfo>
#include <QSettings>
#include <QTemporaryDir>

// While it lives, the user's settings lie in a folder of its own.
class SettingsFolder
{
public:
    SettingsFolder() { use(m_folder.path()); }
    ~SettingsFolder() { use(m_former); }

    static void use(const QString &folder) { QSettings::setPath(QSettings::IniFormat, QSettings::UserScope, folder); }

private:
    const QTemporaryDir m_folder;
    const QString m_former =
        QFileInfo(QSettings(QSettings::IniFormat, QSettings::UserScope, "Korvane").fileName()).path();
};
