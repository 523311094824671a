/*
 * Gives tests of a loads window a fresh program folder, a dialog script, a shell and one open
 * window, with short names for typing, clicking and reading. The window is opened in the
 * constructor, after the members that it relies on exist. Tests act through click() and enter()
 * and read either the boxes with text() or the document with zone(). Answers to dialogs have to be
 * queued in the order in which the dialogs will appear, before the action that opens them.
 */
#pragma once

#include "core/base/LineFile.h"
#include "core/loads/Zone.h"
#include "support/DialogScript.h"
#include "support/LoadsControls.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"

#include <QApplication>
#include <QClipboard>
#include <QFile>
#include <QLabel>
#include <gtest/gtest.h>

// Opens a loads window with the catalogue of heat pumps that comes with the program.
template <class Window> class LoadsFixture : public testing::Test
{
protected:
    LoadsFixture() { window = open(); }

    // The activation is called here directly, so that a test starts with a window that has already
    // been through it.
    Window *open()
    {
        auto *made = new Window(shell);
        shell.show(made);
        made->Form_Activate();
        return made;
    }
    // The reference leads into the window's document and shows later changes. Copy it into a Zone
    // to compare before and after.
    Zone &zone(int place = 0) { return window->document().ZoneList.at(place); }

    QString text(const QString &name) const
    {
        // Some names belong to labels and others to edit boxes, so a label is tried first.
        // `template` is needed because the type of the window depends on the template parameter.
        if (const auto *label = window->template findChild<QLabel *>(name))
            return label->text();
        return child<QLineEdit>(*window, name).text();
    }
    QStringList texts(const QStringList &names) const
    {
        QStringList shown;
        for (const QString &name : names)
            shown.append(text(name));
        return shown;
    }
    // The `::` is needed: within the class, the member of the same name hides the free function.
    void enter(const char *name, const char *typed) { ::enter(*window, name, typed); }
    void click(const char *name) { ::click(*window, name); }
    // Adds a zone with a cooling load in the afternoon and a heating load in the morning.
    void newZone(const char *cooling = "30", const char *heating = "20")
    {
        click("LONewCommand");
        enter(afternoonCooling, cooling);
        enter(morningHeating, heating);
    }
    bool enabled(const char *name) const { return child(*window, name).isEnabled(); }
    bool shown(const char *name) const { return child(*window, name).isVisible(); }
    void setClipboard(const char *text) { QApplication::clipboard()->setText(text); }

    void expectSaveQuestion(const QString &file, QMessageBox::StandardButton answer)
    {
        dialogs.message("Save " + file + " before closing?", QMessageBox::Question, "Save Dialog", answer);
    }
    // A missing file gives a text that differs from real content, so a comparison fails with
    // something readable.
    QByteArray read(const QString &path) const { return contentOf(path).value_or("no file"); }
    // Saves through the window and returns the bytes of the file. `told` is a further message that
    // is expected after the file was chosen.
    QByteArray save(const QString &name, const QString &told = {})
    {
        const QString path = folder.path("zones/" + name);
        dialogs.file(path);
        // This is checked before saving, because the question to replace the file comes only if it
        // is already there. The announcements follow the order file, question, message.
        if (QFile::exists(path))
            dialogs.message(name + " already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                            QMessageBox::Yes);
        if (!told.isEmpty())
            dialogs.message(told, QMessageBox::Warning);
        EXPECT_TRUE(window->LOSaveCommand_Click());
        return read(path);
    }

    // The members are constructed in this order and destroyed in reverse, so the folder and the
    // script outlive the shell.
    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    Window *window;
};
