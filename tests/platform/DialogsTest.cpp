/*
 * Runs the dialogs for opening and saving files with prepared answers, and compares the chosen
 * paths with the expected ones. The fixture gives each test an empty temporary folder and a
 * `DialogScript`, which needs its answers in the order in which the dialogs will appear. Names
 * with dots and quotes are the difficult ones, as neither may be taken for an ending or for a list
 * of files.
 */
#include "platform/Dialogs.h"

#include "core/base/LineFile.h"
#include "support/DialogScript.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QMainWindow>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

const char *const allFiles = "All Files (*.*)|*.*", *const texts = "Text Files(*.txt)|*.txt",
           *const pictures = "Pictures (*.bmp;*.jpg)|*.bmp;*.jpg";

struct SaveDialog : testing::Test {
    QString saved(const char *chosenType = pictures)
    {
        // The chosen filter goes to the end of the list, because `FileChoice::lastFilter` makes
        // the dialog begin with the last one.
        QStringList types{allFiles, texts, pictures};
        types.removeOne(chosenType);
        types.append(chosenType);
        return saveFileDialog({folder.path(), "", types.join('|'), FileChoice::lastFilter});
    }
    QTemporaryDir folder;
    DialogScript dialogs;
};

}

TEST_F(SaveDialog, ANameWithoutAnEndingGetsThatOfTheChosenFilter)
{
    // The ".1" of "Job 1.1" is no ending, so one is added. "Job.JPG" fits the filter whatever its
    // case, and "Job.txt" keeps an ending that another filter offers. "All Files" adds nothing.
    const struct {
        const char *typed, *chosenType, *saved;
    } cases[]{{"Job", pictures, "Job.bmp"},           {"Job 1.1", pictures, "Job 1.1.bmp"},
              {"Job 1.1", texts, "Job 1.1.txt"},      {"Job.JPG", pictures, "Job.JPG"},
              {"Job.txt", pictures, "Job.txt"},       {"Job 1.1", allFiles, "Job 1.1"},
              {"1\" pipe", pictures, "1\" pipe.bmp"}, {"\"Old\" 1\"", pictures, "\"Old\" 1\".bmp"}};
    for (const auto &[typed, chosenType, expected] : cases) {
        dialogs.file(folder.filePath(typed));
        EXPECT_EQ(saved(chosenType), folder.filePath(expected));
    }
}

TEST_F(SaveDialog, AFileIsOpenedAsItWasSaved)
{
    for (const char *file : {"Job 1.1.bmp", "Job 1.1.bmp.jpg", "Job.txt", "Job.txt.bmp", "1\" pipe.jpg"})
        writeFile(folder.filePath(file), "x");
    // A file with exactly the typed name comes first, so "Job.txt" doesn't open "Job.txt.bmp".
    // Otherwise the endings of the filter are added: "1\" pipe" exists only with the second one,
    // .jpg.
    const struct {
        const char *typed, *opened;
    } cases[]{{"Job 1.1", "Job 1.1.bmp"},
              {"Job.txt", "Job.txt"},
              {"1\" pipe", "1\" pipe.jpg"},
              {"1\" pipe.jpg", "1\" pipe.jpg"}};
    for (const auto &[typed, opened] : cases) {
        dialogs.file(typed);
        EXPECT_EQ(openFileDialog({folder.path(), "", "Pictures (*.bmp;*.jpg)|*.bmp;*.jpg"}), folder.filePath(opened));
    }
}

TEST_F(SaveDialog, AsksAboutTheFileThatItWouldReplace)
{
    writeFile(folder.filePath("Job 1.1.bmp"), "old");
    const QString question = "Job 1.1.bmp already exists.\nDo you want to replace it?";
    dialogs.file(folder.filePath("Job 1.1"));
    // The question names the file with its added ending, since that is the one at risk. After No,
    // the file dialog returns and asks again when it is accepted.
    dialogs.message(question, QMessageBox::Warning, "Save As", QMessageBox::No);
    dialogs.dialog("QFileDialog", [](QDialog &again) { again.accept(); }); // the dialog still has the typed name
    dialogs.message(question, QMessageBox::Warning, "Save As", QMessageBox::Yes);
    EXPECT_EQ(saved(), folder.filePath("Job 1.1.bmp"));
}

TEST_F(SaveDialog, TakesNoFilesThatAreDroppedOnAFolder)
{
    dialogs.dialog("QFileDialog", [](QDialog &dialog) {
        // These are the object names of the two views in Qt's own file dialog.
        for (const char *list : {"treeView", "listView"})
            EXPECT_FALSE(dialog.findChild<QAbstractItemView *>(list)->viewport()->acceptDrops()) << list;
        dialog.reject();
    });
    openFileDialog({folder.path(), "", allFiles});
}

TEST_F(SaveDialog, WhatFollowsItBelongsToTheWindowThatOpenedIt)
{
    QMainWindow program;
    // The window that opens the dialog is not the main window, so falling back on the main window
    // would be noticed.
    QWidget preview(&program, Qt::Window);
    program.show();
    preview.show();
    preview.activateWindow();
    QApplication::processEvents();
    dialogs.fileCancel();
    saved();
    QApplication::setActiveWindow(nullptr); // desktops may report no active window just after a dialog
    EXPECT_EQ(dialogParent(), &preview);
}
