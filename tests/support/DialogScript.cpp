/*
 * Answers modal dialogs from a queue of expectations. message(), file(), fileCancel() and dialog()
 * only append entries; eventFilter() notices that a dialog appears and, from a timer, passes it to
 * answer(), which tries the front entry. Scripts can be nested: only the newest one reacts, and
 * its destructor reactivates the one before, so they must be destroyed in the reverse order of
 * their creation.
 */
#include "DialogScript.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QPointer>
#include <QPushButton>
#include <QTimer>
#include <gtest/gtest.h>

static DialogScript *current = nullptr;

static QString describe(const QDialog &dialog)
{
    QString text =
        QString(dialog.metaObject()->className()) + " " + dialog.objectName() + " \"" + dialog.windowTitle() + '"';
    if (const auto *box = qobject_cast<const QMessageBox *>(&dialog))
        text += ": \"" + box->text() + '"';
    return text;
}

DialogScript::DialogScript() : m_outer(current)
{
    current = this;
    qApp->installEventFilter(this);
}

DialogScript::~DialogScript()
{
    for (const Expectation &expectation : m_expected)
        ADD_FAILURE() << "never came: " << qPrintable(expectation.description);
    current = m_outer;
}

void DialogScript::message(const QString &text, QMessageBox::Icon icon, const QString &title,
                           QMessageBox::StandardButton answer)
{
    // Captured by value, because the entry runs long after this call has returned. Wrong text,
    // icon or title fails the test, but the box is still answered, so that the program goes on.
    m_expected.push_back({"message \"" + text + '"', [=](QDialog &dialog) {
        auto *box = qobject_cast<QMessageBox *>(&dialog);
        if (!box)
            return false;
        EXPECT_EQ(box->text(), text);
        EXPECT_EQ(box->icon(), icon) << qPrintable(text);
        EXPECT_EQ(box->windowTitle(), title) << qPrintable(text);
        // Without a matching button the box stays open, and the loop in eventFilter() passes it to
        // answer() again.
        if (QAbstractButton *button = answer == defaultButton ? box->defaultButton() : box->button(answer))
            button->click();
        else
            ADD_FAILURE() << "no such button: " << qPrintable(text);
        return true;
    }});
}

void DialogScript::file(const QString &path)
{
    m_expected.push_back({"file dialog for " + path, [=](QDialog &dialog) {
        if (!qobject_cast<QFileDialog *>(&dialog))
            return false;
        dialog.findChild<QAbstractItemView *>("listView")->clearSelection(); // or the dialog would use the selection
        dialog.findChild<QLineEdit *>("fileNameEdit")->setText(path);
        // If the program must confirm that a file is replaced, accept() returns only after that
        // message is answered. After No, the file dialog is still open and takes the next entry.
        dialog.accept();
        return true;
    }});
}

void DialogScript::fileCancel()
{
    m_expected.push_back({"file dialog", [](QDialog &dialog) {
        if (!qobject_cast<QFileDialog *>(&dialog))
            return false;
        dialog.reject();
        return true;
    }});
}

void DialogScript::dialog(const QString &name, std::function<void(QDialog &)> answer)
{
    m_expected.push_back({"dialog " + name, [=](QDialog &dialog) {
        if (dialog.objectName() != name && dialog.metaObject()->className() != name)
            return false;
        answer(dialog);
        return true;
    }});
}

void DialogScript::anyMessage(QMessageBox::StandardButton answer)
{
    dialog("QMessageBox", [answer](QDialog &box) { dynamic_cast<QMessageBox &>(box).button(answer)->click(); });
}

bool DialogScript::eventFilter(QObject *object, QEvent *event)
{
    // Each dialog has its own timer, because an answer can open another dialog. The answer then returns only when the
    // other dialog is closed.
    if (current == this && event->type() == QEvent::Show) {
        const QPointer dialog = qobject_cast<QDialog *>(object);
        if (dialog && dialog->isModal()) {
            QTimer::singleShot(0, this, [this, dialog] {
                // An entry may leave its dialog open for the next one. The QPointer becomes null
                // if an answer deletes the dialog.
                while (dialog && dialog->isVisible())
                    answer(*dialog);
            });
        }
    }
    return false;
}

void DialogScript::answer(QDialog &dialog)
{
    if (!m_expected.empty()) {
        const Expectation next = m_expected.front();
        // Removed before it runs, because the answer can open another dialog, which must find the
        // following entry at the front.
        m_expected.pop_front();
        if (next.answer(dialog))
            return;
        m_expected.push_front(next);
    }
    ADD_FAILURE() << "unexpected " << qPrintable(describe(dialog));
    // A dialog can refuse to close, such as a message box without an escape button. It would then
    // stay visible, and the loop in eventFilter() would never end.
    if (!dialog.close())
        dialog.reject();
}
