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
// The test fails if another dialog opens, and the dialog is closed. This also happens in tests without a script. A test
// fails, too, if one of the listed dialogs doesn't open.
class DialogScript : public QObject
{
public:
    DialogScript();
    ~DialogScript() override;

    // An answer to a message that has a default button: presses that button, as Return does.
    static constexpr auto defaultButton = QMessageBox::NoButton;

    void message(const QString &text, QMessageBox::Icon icon, const QString &title = "Korvane",
                 QMessageBox::StandardButton answer = QMessageBox::Ok);

    // Answers the next message, whatever its text.
    void anyMessage(QMessageBox::StandardButton answer);

    // Chooses a file in a file dialog. If the program then asks whether to replace the file, call message(), too.
    void file(const QString &path);
    void fileCancel();

    // `name` is the object name or the class of the dialog. `answer` must close the dialog, or the next entry must do
    // so.
    void dialog(const QString &name, std::function<void(QDialog &)> answer);

    bool done() const { return m_expected.empty(); }

private:
    struct Expectation {
        QString description;
        std::function<bool(QDialog &)> answer; // returns false if another kind of dialog was expected
    };

    bool eventFilter(QObject *object, QEvent *event) override;
    void answer(QDialog &dialog);

    std::deque<Expectation> m_expected;
    DialogScript *m_outer;
};
