#pragma once

#include <QDialog>
#include <QMessageBox>
#include <deque>
#include <functional>

// Answers the dialogs that the program opens, in the order in which the test lists them:
//
//     DialogScript dialogs;
//     dialogs.message("Save Site A.kvn before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Yes);
//     dialogs.file(folder.filePath("a.kvn"));
//     dialogs.dialog("frmPROptions", [](QDialog &options) { click(options, "PrintOption(1)"); click(options, "cmdOK");
//     });
//
// Any other dialog is closed and fails the test, with or without a script; so does one that never came.
class DialogScript : public QObject
{
public:
    DialogScript();
    ~DialogScript() override;

    void message(const QString &text, QMessageBox::Icon icon, const QString &title = "Korvane",
                 QMessageBox::StandardButton answer = QMessageBox::Ok);
    void file(const QString &path); // a question about replacing the file is a message of its own
    void fileCancel();
    // Found by its object name or its class; the answer must close it, or a further entry does.
    void dialog(const QString &name, std::function<void(QDialog &)> answer);

    bool done() const { return m_expected.empty(); }

private:
    struct Expectation {
        QString description;
        std::function<bool(QDialog &)> answer; // false when it is about another kind of dialog
    };

    bool eventFilter(QObject *object, QEvent *event) override;
    void answer(QDialog &dialog);

    std::deque<Expectation> m_expected;
    DialogScript *m_outer;
};
