/*
 * Drives borehole design windows through the program's menu commands and checks how new designs
 * are numbered and how their files are saved, opened and refused. The answers to dialogs are
 * queued in a DialogScript before the command that brings the dialogs up, in the order in which
 * they are expected. The tests then compare window titles, the document behind the window and the
 * bytes on disk.
 */
#include "ShellFixture.h"

#include "ui/design/borehole/frmBHDesign.h"

#include <QFileDialog>

class DesignFilesTest : public ShellFixture
{
protected:
    // Relies on the new design becoming the active window. If the command opens nothing, as at the
    // limit of fifty designs, the result is the design that was active before.
    frmBHDesign &open()
    {
        choose("NewBorehole");
        return active();
    }
    frmBHDesign &active() { return dynamic_cast<frmBHDesign &>(*korvane().active()); }
    // The No keeps a changed design from holding up the test. The script lives just for this call,
    // so it leaves no answer behind. Treat the reference as dead afterwards.
    void close(ChildWindow &window)
    {
        DialogScript dialogs;
        dialogs.anyMessage(QMessageBox::No);
        window.parentWidget()->close();
    }
    bool enabled(const char *command) { return korvane().command(command)->isEnabled(); }
};

TEST_F(DesignFilesTest, ANewDesignGetsTheLowestFreeNumberUpToFifty)
{
    EXPECT_FALSE(enabled("mnuFileSave"));
    frmBHDesign &first = open();
    EXPECT_EQ(first.windowTitle(), "Borehole Design Project #1");
    EXPECT_EQ(first.slot(), 1);
    frmBHDesign &second = open();
    // The third design is closed at once, which frees number 3 for the next one.
    close(open());
    EXPECT_EQ(open().slot(), 3);
    close(first);
    EXPECT_EQ(open().slot(), 1);
    EXPECT_EQ(second.windowTitle(), "Borehole Design Project #2");
    EXPECT_TRUE(enabled("mnuFileSave"));

    qApp->setStyleSheet({}); // without it, windows open faster
    while (korvane().windows().size() < 50)
        open();
    DialogScript dialogs;
    dialogs.message("50 designs of this kind are open. Please close one of them first.", QMessageBox::Warning);
    open();
    EXPECT_EQ(korvane().windows().size(), 50);
}

TEST_F(DesignFilesTest, SaveAsksForANameOnceAndOpenRefusesAFileThatIsShown)
{
    frmBHDesign &design = open();
    const QString file = path("work files/St. Mary School.kvn");
    DialogScript dialogs;
    dialogs.fileCancel();
    choose("mnuFileSave");
    EXPECT_EQ(design.document().designFile, "");

    dialogs.file(file);
    choose("mnuFileSave");
    EXPECT_EQ(design.windowTitle(), "Borehole Design Project - St. Mary School");
    EXPECT_EQ(design.document().designFile, file);
    const QByteArray saved = read("work files/St. Mary School.kvn");
    type(design, "PASeparationText(0)", "15");
    choose("mnuFileSave"); // while the box still has the focus
    // No file name is queued for this second save, so it must write to the known file, with the 15
    // that was typed last.
    EXPECT_NE(read("work files/St. Mary School.kvn"), saved);

    const QString refused = "File already open.  Please close the existing window first.";
    dialogs.file(file);
    dialogs.message(refused, QMessageBox::Warning);
    choose("mnuFileOpen");
    frmBHDesign &other = open();
    dialogs.file(file);
    // The user agrees to replace the file, and still the save is refused, because another window
    // shows that file. The title below keeps its number 2.
    dialogs.message("St. Mary School.kvn already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                    QMessageBox::Yes);
    dialogs.message(refused, QMessageBox::Warning);
    choose("mnuFileSaveAs");
    EXPECT_EQ(other.windowTitle(), "Borehole Design Project #2");

    close(design);
    dialogs.file(file);
    choose("mnuFileOpen");
    EXPECT_EQ(active().windowTitle(), "Borehole Design Project - St. Mary School");
    EXPECT_EQ(active().document().boreSeparation, 15);
}

TEST_F(DesignFilesTest, ASaveThatFailsLeavesTheDocumentWithItsFormerFile)
{
    frmBHDesign &design = open();
    DialogScript dialogs;
    dialogs.file(path("work files/a"));
    choose("mnuFileSave");
    ASSERT_TRUE(QDir(folder.path()).mkpath("work files/b.kvn"));
    // An ordinary file can't contain another one, so saving to a path below it has to fail.
    write("in the way", "");
    dialogs.file(path("in the way/b.kvn"));
    dialogs.dialog("QMessageBox", [](QDialog &box) { box.accept(); });
    choose("mnuFileSaveAs");
    EXPECT_EQ(design.document().designFile, path("work files/a.kvn"));
    EXPECT_TRUE(korvane().save(&design));
}

TEST_F(DesignFilesTest, SaveAsksBeforeItUndoesWhatOthersDid)
{
    frmBHDesign &design = open();
    DialogScript dialogs;
    const auto question = [&](const QString &text, QMessageBox::StandardButton answer) {
        dialogs.message(text, QMessageBox::Question, "Korvane", answer);
    };
    const QString changed = modResource::GetResString(Text::FileChangedElsewhere);
    ASSERT_TRUE(QDir(folder.path()).mkdir("share"));
    dialogs.file(path("share/a.kvn"));
    choose("mnuFileSave");
    write("share/a.kvn", "a colleague's work");
    question(changed, QMessageBox::No);
    EXPECT_FALSE(korvane().save(&design));
    dialogs.file(path("share/a.kvn"));
    question(changed, QMessageBox::No); // replaces the question about an existing file
    // After the No, the file dialog comes back for another name and has to be dismissed to end the
    // command.
    dialogs.dialog("QFileDialog", [](QDialog &again) { again.reject(); });
    choose("mnuFileSaveAs");
    EXPECT_EQ(read("share/a.kvn"), "a colleague's work");
    question(changed, QMessageBox::Yes);
    EXPECT_TRUE(korvane().save(&design));
    EXPECT_TRUE(korvane().save(&design)); // asks no question

    QFile::remove(path("share/a.kvn"));
    question(modResource::GetResString(Text::FileGone), QMessageBox::Yes);
    EXPECT_TRUE(korvane().save(&design));
    ASSERT_TRUE(QDir(folder.path()).rename("share", "renamed"));
    dialogs.message("Path not found: " + path("share/a.kvn") + " - 76", QMessageBox::Warning);
    EXPECT_FALSE(korvane().save(&design));
    EXPECT_FALSE(QFile::exists(path("share")));

    write("work files/a.kvn", "another project");
    dialogs.dialog("QFileDialog", [&](QDialog &dialog) {
        // The design's own folder is gone, and the dialog proposes the work files folder. The name
        // a.kvn is taken there, so the proposal becomes "a 2.kvn".
        EXPECT_EQ(dynamic_cast<QFileDialog &>(dialog).selectedFiles(), QStringList(path("work files/a 2.kvn")));
        dialog.reject();
    });
    choose("mnuFileSaveAs");
}

TEST_F(DesignFilesTest, StartValuesThatCannotBeSavedAreReportedOnce)
{
    frmBHDesign &design = open();
    // A folder with the name of the file for the start values, and with something in it, keeps
    // that file from being written.
    ASSERT_TRUE(QDir(folder.path()).mkpath("kvnbh.ini/in the way"));
    DialogScript dialogs;
    dialogs.file(path("work files/a.kvn"));
    dialogs.dialog("QMessageBox", [](QDialog &box) {
        EXPECT_TRUE(dynamic_cast<QMessageBox &>(box).text().startsWith("The project is saved."));
        box.accept();
    });
    choose("mnuFileSave");
    // No answer is queued, so the second save has to pass without the message.
    EXPECT_TRUE(korvane().save(&design));
}

TEST_F(DesignFilesTest, ADamagedFileIsReportedAndNotOverwritten)
{
    type(open(), "PASeparationText(0)", "15");
    DialogScript dialogs;
    dialogs.file(path("work files/a.kvn"));
    choose("mnuFileSave");
    close(active());
    // Turns a line that holds just 15 into 1S, which isn't a number. The line breaks in the
    // pattern keep numbers such as 115 intact.
    const QByteArray damaged = read("work files/a.kvn").replace("\r\n15\r\n", "\r\n1S\r\n");
    write("work files/a.kvn", damaged);

    dialogs.file(path("work files/a.kvn"));
    dialogs.message("Type mismatch: " + path("work files/a.kvn") + ", line 64 - 13", QMessageBox::Warning);
    choose("mnuFileOpen");
    EXPECT_EQ(active().windowTitle(), "Borehole Design Project #1");
    // The open window isn't tied to the damaged file, so Save asks for a name, and the cancel
    // leaves the file as it was.
    dialogs.fileCancel();
    choose("mnuFileSave");
    EXPECT_EQ(read("work files/a.kvn"), damaged);
}

TEST_F(DesignFilesTest, OpenFirstStoresTheNumberThatTheUserIsTyping)
{
    DialogScript dialogs;
    dialogs.file(path("work files/a.kvn"));
    open();
    choose("mnuFileSave");
    close(active());
    frmBHDesign &design = open();
    // The 0 is still being typed when the file is opened. The document of this design must end up
    // with 1 row, not 0.
    type(design, "PAPatternRowsText(0)", "0");
    dialogs.file(path("work files/a.kvn"));
    choose("mnuFileOpen");
    EXPECT_EQ(design.document().patternRows.front(), 1);
}

TEST_F(DesignFilesTest, CtrlASavesUnderANewNameEvenInABox)
{
    frmBHDesign &design = open();
    type(design, "PASeparationText(0)", "15");
    DialogScript dialogs;
    dialogs.fileCancel();
    // Qt text boxes use Ctrl+A to select their text, so the key has to be caught before that.
    // done() shows that the file dialog did appear.
    QTest::keyClick(&child(design, "PASeparationText(0)"), Qt::Key_A, Qt::ControlModifier);
    EXPECT_TRUE(dialogs.done());
}
