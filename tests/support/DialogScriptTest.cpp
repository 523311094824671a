/*
 * Tests DialogScript with real Qt dialogs: first a script whose entries all match, including
 * dialogs that open from within others, then the two failures that a script reports itself.
 * Entries are listed before the call that opens the dialog, because that call returns only when
 * the dialog is closed.
 */
#include "DialogScript.h"
#include "Widgets.h"

#include <QFile>
#include <QFileDialog>
#include <QPushButton>
#include <QTemporaryDir>
#include <gtest/gtest-spi.h>

static int ask(const QString &text)
{
    return QMessageBox::question(nullptr, "Save Dialog", text,
                                 QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
}

TEST(DialogScript, AnswersDialogsThatOpenEachOther)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("a.kvn"), other = folder.filePath("b.kvn");
    ASSERT_TRUE(QFile(path).open(QFile::WriteOnly));

    DialogScript dialogs;
    dialogs.message("Save?", QMessageBox::Question, "Save Dialog", QMessageBox::Yes);
    EXPECT_EQ(ask("Save?"), QMessageBox::Yes);

    // One call uses these three entries: a.kvn exists, so the dialog asks; No keeps it open, and
    // the loop then chooses b.kvn, which doesn't exist and needs no question.
    dialogs.file(path);
    dialogs.message("a.kvn already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                    QMessageBox::No);
    dialogs.file(other);
    EXPECT_EQ(QFileDialog::getSaveFileName(nullptr, "", folder.path()), other);
    dialogs.fileCancel();
    EXPECT_EQ(QFileDialog::getOpenFileName(nullptr, "", folder.path()), "");

    QDialog options;
    options.setObjectName("frmPROptions");
    QPushButton button(&options);
    button.setObjectName("cmdOK");
    QObject::connect(&button, &QPushButton::clicked, &options, [&] {
        if (ask("Sure?") == QMessageBox::No)
            options.accept();
    });
    // The click returns only after "Sure?" is answered, so the message is handled while this entry
    // is still running.
    dialogs.dialog("frmPROptions", [](QDialog &d) { click(d, "cmdOK"); });
    dialogs.message("Sure?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
    EXPECT_EQ(options.exec(), QDialog::Accepted);
    EXPECT_TRUE(dialogs.done());
}

TEST(DialogScript, AnyOtherDialogFailsTheTestAndCloses)
{
    EXPECT_NONFATAL_FAILURE(EXPECT_EQ(ask("Sure?"), QMessageBox::Cancel), "unexpected QMessageBox");
    // The temporary script is destroyed at the end of the statement, with its entry unused.
    EXPECT_NONFATAL_FAILURE({ DialogScript().fileCancel(); }, "never came: file dialog");
}
