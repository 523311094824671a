#pragma once

#include <QFileInfo>
#include <QSettings>
#include <QTemporaryDir>

// Stores the user's settings in a temporary folder while an object of this class exists.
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
