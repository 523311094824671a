#pragma once

#include <QTemporaryDir>

// Separates the program from the user's folders, desktop settings, printers and screen. Create an object of this class
// before the QApplication, and keep it to the end.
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
        qputenv("CUPS_SERVER", "/nowhere"); // no printer
    }
    QString home() const { return m_home.path(); }

private:
    const QTemporaryDir m_home;
};
