#pragma once

#include <QTemporaryDir>

// While it lives, the program knows nothing of the user's folders, desktop and screen. Make it before the application.
class OwnWorld
{
public:
    OwnWorld()
    {
        for (const char *folder : {"HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
            qputenv(folder, m_home.path().toUtf8());
        for (const char *choice : {"QT_QPA_PLATFORMTHEME", "QT_STYLE_OVERRIDE", "QT_SCALE_FACTOR",
                                   "QT_SCREEN_SCALE_FACTORS", "QT_FONT_DPI"})
            qunsetenv(choice);
        qputenv("QT_QPA_PLATFORM", "offscreen");
    }
    QString home() const { return m_home.path(); }

private:
    const QTemporaryDir m_home;
};
