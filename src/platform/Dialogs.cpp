#include "Dialogs.h"

#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

#include <QApplication>
#include <QFileDialog>
#include <QHeaderView>
#include <QMainWindow>
#include <QTreeView>

QWidget *dialogParent()
{
    if (QWidget *active = QApplication::activeWindow())
        return active;
    // Right after another dialog the desktop has not yet made any window the active one.
    if (QWidget *modal = QApplication::activeModalWidget())
        return modal;
    for (QWidget *window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && qobject_cast<QMainWindow *>(window))
            return window;
    }
    return nullptr;
}

QMessageBox::StandardButton message(const QString &text, QMessageBox::Icon icon, QMessageBox::StandardButtons buttons,
                                    const QString &title)
{
    const QString lines = QString(text).replace("\r\n", "\n").replace('\r', '\n');
    QMessageBox box(icon, title.isEmpty() ? "Korvane" : title, lines, buttons, dialogParent());
    box.setTextFormat(Qt::PlainText);
    return QMessageBox::StandardButton(box.exec());
}

void message(const Notice &notice, Units units)
{
    static constexpr QMessageBox::Icon icons[]{QMessageBox::NoIcon, QMessageBox::Information, QMessageBox::Warning};
    message(notice.text(units), icons[notice.kind]);
}

bool attempt(const std::function<void()> &command)
{
    try {
        command();
        return true;
    } catch (...) {
        message(currentError().message(), QMessageBox::Warning);
        return false;
    }
}

// "kvn" of "Korvane Files (*.kvn)".
static QString suffix(const QString &filter)
{
    return filter.section("*.", 1, 1).section(' ', 0, 0).remove(')');
}

static QString ask(QFileDialog &dialog, const FileChoice &choice)
{
    QStringList filters;
    const QStringList parts = choice.filter.split('|');
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2) {
        const QString pattern = parts[i + 1] == "*.*" ? "*" : parts[i + 1]; // "*.*" would hide files without extension
        filters.append(parts[i].section('(', 0, 0).trimmed() + " (" + QString(pattern).replace(';', ' ') + ')');
    }
    dialog.setNameFilters(filters);
    dialog.selectNameFilter(filters.value(choice.chosenFilter - 1));
    if (dialog.acceptMode() == QFileDialog::AcceptSave) { // a name without extension gets that of the chosen filter
        dialog.setDefaultSuffix(suffix(dialog.selectedNameFilter()));
        QObject::connect(&dialog, &QFileDialog::filterSelected, &dialog,
                         [&dialog](const QString &filter) { dialog.setDefaultSuffix(suffix(filter)); });
    }
    if (auto *files = dialog.findChild<QTreeView *>("treeView")) { // Qt's own dialog would cut names, sizes and dates
        files->header()->setStretchLastSection(false);
        files->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        files->header()->setSectionResizeMode(0, QHeaderView::Stretch);
        files->hideColumn(2); // "plain text document"
    }
    dialog.setDirectory(existingPath(choice.folder));
    if (!choice.name.isEmpty())
        dialog.selectFile(choice.name);
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
}

QString openFileDialog(const FileChoice &choice)
{
    QFileDialog dialog(dialogParent());
    dialog.setFileMode(QFileDialog::ExistingFile);
    return ask(dialog, choice);
}

QString saveFileDialog(const FileChoice &choice, bool asksBeforeReplacing)
{
    QFileDialog dialog(dialogParent());
    dialog.setAcceptMode(QFileDialog::AcceptSave);
    dialog.setFileMode(QFileDialog::AnyFile);
    dialog.setOption(QFileDialog::DontConfirmOverwrite, !asksBeforeReplacing);
    return ask(dialog, choice);
}
