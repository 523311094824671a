#pragma once

#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/Widgets.h"
#include "ui/app/Korvane.h"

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

    ProgramFolder folder;
    DialogScript dialogs;
    Korvane korvane;
};
