/*
 * Gives each test a main window over a temporary program folder, which holds two empty folders at
 * first. The window is made at the first call of korvane() or choose(), so a test can put files in
 * place with write() before the program starts.
 */
#pragma once

#include "ui/app/Korvane.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "support/DialogScript.h"
#include "support/Widgets.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/Style.h"

#include <QAction>
#include <QApplication>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// Opens the main window with a program folder that is nearly empty.
class ShellFixture : public testing::Test
{
protected:
    ShellFixture()
    {
        applyStyle(*qApp);
        setProgramFolder(folder.path());
        for (const char *name : {"Logos", "work files"})
            QDir(folder.path()).mkdir(name);
    }
    // The members are destroyed after this body, so the program folder is already reset when the
    // window goes.
    ~ShellFixture() override { setProgramFolder({}); }

    Korvane &korvane()
    {
        if (!m_korvane) {
            m_korvane = std::make_unique<Korvane>();
            m_korvane->show();
            m_korvane->activateWindow();
            QCoreApplication::processEvents();
        }
        return *m_korvane;
    }
    void choose(const char *command) { korvane().command(command)->trigger(); }
    QString path(const QString &name) const { return folder.filePath(name); }
    void write(const QString &name, const QByteArray &bytes) const
    {
        QFile file(path(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(bytes);
    }
    // A missing file gives a text that can be compared, and not a crash.
    QByteArray read(const QString &name) const { return contentOf(path(name)).value_or("no file"); }

    QTemporaryDir folder;

private:
    // Declared after folder, so that the window is destroyed before its directory is deleted.
    std::unique_ptr<Korvane> m_korvane;
};
