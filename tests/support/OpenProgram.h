#pragma once

#include "Calculation.h"
#include "DialogScript.h"
#include "ProgramFolder.h"
#include "Widgets.h"

#include "ui/app/Korvane.h"
#include "ui/design/DesignWindow.h"

#include <QAction>
#include <gtest/gtest.h>

// Opens the main window with a copy of the data that comes with the program.
class OpenProgram : public testing::Test
{
protected:
    OpenProgram()
    {
        korvane.show();
        korvane.activateWindow();
        QCoreApplication::processEvents();
    }
    void choose(const char *command)
    {
        korvane.command(command)->trigger();
        QCoreApplication::processEvents();
    }
    // Chooses a menu command that opens a window, and returns this window.
    template <class Window = ChildWindow> Window &open(const char *command)
    {
        choose(command);
        return dynamic_cast<Window &>(*korvane.active());
    }
    // Opens a design file of the folder "work files". `name` is the file's name without ".kvn". `notice` is the text of
    // the message that the program shows when it opens this file.
    DesignWindow &openDesign(const QString &name, const QString &notice = {})
    {
        const ChildWindow *before = korvane.active();
        dialogs.file(folder.path("work files/" + name + ".kvn"));
        if (!notice.isEmpty())
            dialogs.message(notice, QMessageBox::Information);
        auto &design = open<DesignWindow>("mnuFileOpen");
        EXPECT_NE(&design, before) << "no window opened: " << qPrintable(name);
        return design;
    }

    ProgramFolder folder;
    DialogScript dialogs;
    Korvane korvane;
};
