/*
 * Tests what a window with one document does about saving, opening, closing and calculating, by
 * means of a small document that is a single line of text. Dialogs are scripted before the action
 * that opens them, because the action doesn't return until they are answered. The window, its
 * shell and its temporary program folder are made anew for each test, so defaults and files from
 * one test don't reach the next.
 */
#include "ui/base/SingleDocumentWindow.h"

#include "core/base/LineFile.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/Form.h"

#include <QApplication>
#include <QFileDialog>
#include <QPushButton>
#include <QScopeGuard>
#include <gtest/gtest.h>

namespace {

// A document with one line of text. An empty file can't be opened. A file with a second line counts as damaged.
struct NoteWindow : SingleDocumentWindow {
    explicit NoteWindow(Shell &shell)
        : SingleDocumentWindow(shell, {"frmNote", Text::Results, "piping", "Notes", ".note", "Notes", "notes.ini",
                                       {"Open", Text::Open}, {"Save", Text::Save}, "File", "Tabs"})
    {
        addTab(Text::Results)->left()->add(calculateCommand("Calculate"));
        begin();
    }
    // Changing the note alone wouldn't be noticed: edited() is what marks the document as modified
    // and the results as out of date.
    void write(const QString &text)
    {
        note = text;
        edited();
    }
    // When it returns false, the note has been filled in already. The window keeps the text but
    // doesn't treat the file as its own.
    bool readFile(const QString &path) override
    {
        LineReader file(readLines(path));
        file.line(note);
        return !file.hasMoreLines();
    }
    // The :: is needed because this override hides the free function of the same name.
    void writeFile(const QString &path) override { ::writeFile(path, encodeLines({note})); }
    // Defaults have the format of a document, so a new window starts with the note that was saved
    // last.
    void readDefaults(const QString &path) override { readFile(path); }
    void writeDefaults(const QString &path) override { writeFile(path); }
    void calculate() override { markCurrent(); }

    QString note;
};

class SingleDocument : public testing::Test
{
protected:
    SingleDocument() { shell.show(window); }

    void question(const QString &name, QMessageBox::StandardButton answer)
    {
        dialogs.message("Save " + name + " before closing?", QMessageBox::Question, "Save Dialog", answer);
    }
    // Reads the path that the file dialog offers and then rejects the dialog, so nothing is
    // written and save() must report false. Without a selected file the result is empty.
    QString proposedBySave()
    {
        QString proposed;
        dialogs.dialog("QFileDialog", [&](QDialog &dialog) {
            proposed = static_cast<QFileDialog &>(dialog).selectedFiles().value(0);
            dialog.reject();
        });
        EXPECT_FALSE(window->save());
        return proposed;
    }
    // Accepts a message box whatever its text, for errors whose wording comes from the system.
    void failure()
    {
        dialogs.dialog("QMessageBox", [](QDialog &box) { box.accept(); });
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    // Made after the shell, which its constructor uses.
    NoteWindow *window = new NoteWindow(shell);
};

}

TEST_F(SingleDocument, SaveTakesTheFileAndSetsTheDefaults)
{
    EXPECT_EQ(proposedBySave(), folder.path("Notes/Untitled.note"));
    window->write("grout");
    dialogs.file(folder.path("zones/Site.note"));
    click(*window, "Save");
    EXPECT_FALSE(window->isModified());
    EXPECT_EQ(child<QLineEdit>(*window, "File").text(), "Site.note");
    EXPECT_EQ(proposedBySave(), folder.path("zones/Site.note"));
    // A second window on the same shell begins with the defaults that the save has just written.
    EXPECT_EQ(NoteWindow(shell).note, "grout");

    writeFile(folder.path("Notes/Site.note"), "another project");
    // With its folder gone the old path is no use, so the proposal goes back to Notes. Site.note
    // is taken there, hence "Site 2.note".
    ASSERT_TRUE(QFile::rename(folder.path("zones"), folder.path("removed")));
    EXPECT_EQ(proposedBySave(), folder.path("Notes/Site 2.note"));
}

TEST_F(SingleDocument, ASaveThatDidNotHappenKeepsTheWindowOpen)
{
    window->write("grout");
    question("Untitled.note", QMessageBox::Yes);
    dialogs.fileCancel();
    EXPECT_FALSE(window->mayClose());

    question("Untitled.note", QMessageBox::Yes);
    // Linux lets no program create files in /proc, so writing fails after the dialog was accepted.
    dialogs.file("/proc/Site.note");
    failure();
    EXPECT_FALSE(window->mayClose());
    EXPECT_TRUE(window->isModified());
    // A failed save mustn't set the defaults either.
    EXPECT_FALSE(QFile::exists(folder.path("notes.ini")));
}

TEST_F(SingleDocument, ReturnSavesBeforeClosingOnEveryDesktop)
{
    const QString look = qApp->styleSheet();
    // The style sheet applies to the whole application, so the guard restores it however the test
    // ends.
    const QScopeGuard restore([&] { qApp->setStyleSheet(look); });
    for (const char *desktop : {"2", "3"}) { // the order of buttons on KDE and GNOME
        qApp->setStyleSheet(look + QString("QDialogButtonBox { button-layout: %1 }").arg(desktop));
        window->write("grout");
        // Return presses the default button. The file dialog that is scripted next appears just
        // when that button saves.
        dialogs.dialog("QMessageBox", [](QDialog &box) { QTest::keyClick(&box, Qt::Key_Return); });
        dialogs.file(folder.path(QString("Site %1.note").arg(desktop)));
        EXPECT_TRUE(window->mayClose());
        EXPECT_FALSE(window->isModified());
    }
}

TEST_F(SingleDocument, OpenAsksBeforeChangesAreLost)
{
    writeFile(folder.path("Site.note"), "sand");
    window->write("grout");
    // Cancel ends the command before a file dialog, so none is scripted.
    question("Untitled.note", QMessageBox::Cancel);
    click(*window, "Open");
    EXPECT_EQ(window->note, "grout");

    question("Untitled.note", QMessageBox::No);
    dialogs.file(folder.path("Site.note"));
    click(*window, "Open");
    EXPECT_EQ(window->note, "sand");
    dialogs.fileCancel(); // without a question first
    click(*window, "Open");
}

TEST_F(SingleDocument, ABadFileNeverBecomesTheOneToSaveTo)
{
    writeFile(folder.path("Site.note"), "sand");
    writeFile(folder.path("Empty.note"), "");
    writeFile(folder.path("Damaged.note"), "clay\nand more");
    ASSERT_TRUE(window->open(folder.path("Site.note")));
    failure();
    EXPECT_FALSE(window->open(folder.path("Empty.note")));
    // The refused empty file leaves Site.note as the file to save to.
    EXPECT_EQ(proposedBySave(), folder.path("Site.note"));
    EXPECT_TRUE(window->open(folder.path("Damaged.note")));
    // The damaged file does open, but saving over it would lose its second line, so a new name in
    // the same folder is proposed.
    EXPECT_EQ(proposedBySave(), folder.path("Untitled.note"));
}

// It ends when it is cancelled and not before, so a test can rely on the run being still under
// way. The short sleep keeps it from using a whole processor.
static int runUntilCancelled(RunControl &control)
{
    while (control.proceed(0.5))
        QThread::msleep(1);
    return 0;
}

TEST_F(SingleDocument, AnEditTintsCalculateAndEndsItsRun)
{
    const auto tint = [&] { return child(*window, "Calculate").property("stale").toString(); };
    // "Out of date" has 11 characters. The rest of the description doesn't matter here.
    const auto spokenNote = [&] { return child(*window, "Calculate").accessibleDescription().left(11); };
    click(*window, "Calculate");
    EXPECT_EQ(tint() + spokenNote(), "");
    // If the result of the cancelled run were still delivered, markCurrent() would take the tint
    // away again.
    window->start({runUntilCancelled, [this](int) { window->markCurrent(); }});
    EXPECT_FALSE(child(*window, "Calculate").isEnabled());
    window->write("grout");
    EXPECT_FALSE(window->isRunning());
    EXPECT_TRUE(child(*window, "Calculate").isEnabled());
    EXPECT_EQ(tint() + ": " + spokenNote(), "piping: Out of date");
}

TEST_F(SingleDocument, CalculateHasTheFocusAgainAfterALongRun)
{
    child(*window, "Calculate").setFocus();
    window->start({runUntilCancelled, [](int) {}});
    // Calculate is disabled during a run and can't keep the focus, so the label takes it. A Space
    // pressed there does nothing, and cancelling needs a Tab first.
    EXPECT_EQ(window->focusWidget(), &child(*window, "CAProgressLabel"));
    QTest::keyClick(window->focusWidget(), Qt::Key_Space);
    EXPECT_TRUE(window->isRunning());
    QTest::keyClick(window->focusWidget(), Qt::Key_Tab);
    QTest::keyClick(window->focusWidget(), Qt::Key_Space);
    EXPECT_FALSE(window->isRunning());
    EXPECT_EQ(window->focusWidget(), &child(*window, "Calculate"));
}
