#include "platform/Dialogs.h"

#include "core/base/LineFile.h"
#include "support/DialogScript.h"

#include <QApplication>
#include <QMainWindow>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

struct SaveDialog : testing::Test {
    QString saved(int filter = 3)
    {
        return saveFileDialog({folder.path(), "",
                               "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|Pictures (*.bmp;*.jpg)|*.bmp;*.jpg",
                               filter});
    }
    QTemporaryDir folder;
    DialogScript dialogs;
};

}

TEST_F(SaveDialog, ANameWithoutAnEndingGetsThatOfTheChosenFilter)
{
    const struct {
        const char *typed;
        int filter;
        const char *saved;
    } cases[]{{"Job", 3, "Job.bmp"},           {"Job 1.1", 3, "Job 1.1.bmp"},
              {"Job 1.1", 2, "Job 1.1.txt"},   {"Job.JPG", 3, "Job.JPG"},
              {"Job.txt", 3, "Job.txt"},       {"Job 1.1", 1, "Job 1.1"},
              {"1\" pipe", 3, "1\" pipe.bmp"}, {"\"Old\" 1\"", 3, "\"Old\" 1\".bmp"}};
    for (const auto &[typed, filter, expected] : cases) {
        dialogs.file(folder.filePath(typed));
        EXPECT_EQ(saved(filter), folder.filePath(expected));
    }
}

TEST_F(SaveDialog, AFileIsOpenedAsItWasSaved)
{
    for (const char *file : {"Job 1.1.bmp", "Job.txt", "Job.txt.bmp", "1\" pipe.jpg"})
        writeFile(folder.filePath(file), "x");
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
    dialogs.message(question, QMessageBox::Warning, "Save As", QMessageBox::No);
    dialogs.dialog("QFileDialog", [](QDialog &again) { again.accept(); }); // the dialog still has the typed name
    dialogs.message(question, QMessageBox::Warning, "Save As", QMessageBox::Yes);
    EXPECT_EQ(saved(), folder.filePath("Job 1.1.bmp"));
}

TEST_F(SaveDialog, WhatFollowsItBelongsToTheWindowThatOpenedIt)
{
    QMainWindow program;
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
