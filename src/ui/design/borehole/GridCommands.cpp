/*
 * Reads, checks, lists and writes the positions of bores in grid files. Choosing, importing and
 * reloading a file all go through loadGridFile, which shows the notices and reports success. The
 * check for doubtful points is a separate step, which reloadGridFile leaves to its caller. It
 * keeps its last text in the document's lastGridWarning.
 */
#include "GridCommands.h"

#include "frmBHDesign.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/design/borehole/BorePattern.h"
#include "platform/Dialogs.h"
#include "ui/base/Form.h"
#include "ui/base/Table.h"

#include <QDialog>
#include <QPushButton>
#include <QVBoxLayout>

using modResource::GetResString;

bool loadGridFile(frmBHDesign &window, const QString &name)
{
    // The absence of notices is the sign of success, so a single notice of whatever kind makes the
    // caller treat the file as unusable.
    const std::vector<Notice> notices = useGridFile(window.document(), name);
    window.showNotices(notices);
    return notices.empty();
}

void showNewGridWarning(BoreholeDocument &document)
{
    if (!document.useExternalGridFile)
        return;
    // The new text is stored even if it is empty, so a warning that went away can appear again.
    // For the results A, A, empty, A, the message appears at the first and the last.
    const QString last = std::exchange(document.lastGridWarning, warningAboutGridPoints(document));
    if (!document.lastGridWarning.isEmpty() && document.lastGridWarning != last)
        message(document.lastGridWarning, QMessageBox::Warning);
}

static bool loadGridFileWithWarnings(frmBHDesign &window, const QString &name)
{
    if (!loadGridFile(window, name))
        return false;
    window.document().lastGridWarning.clear(); // the user chose this file, so the warning is shown in any case
    showNewGridWarning(window.document());
    return true;
}

void selectGridFile(frmBHDesign &window)
{
    const QString folder = programPath("Grid Files");
    const QString path = openFileDialog({folder, {}, gridFileTypes, FileChoice::lastFilter});
    if (path.isEmpty())
        return;
    // The design refers to the file by its path within the folder, so a file from elsewhere is
    // refused.
    const QString name = windowsPathInFolderOrEmpty(folder, path);
    if (name.isEmpty())
        message(GetResString(Text::MustSelectFromGridFiles));
    else
        loadGridFileWithWarnings(window, name);
}

bool reloadGridFile(frmBHDesign &window)
{
    const BoreholeDocument &document = window.document();
    return !document.useExternalGridFile || loadGridFile(window, document.gridFileName);
}

void frmBHDesign::importGridBuilder(const QString &gridFile)
{
    // Settles a pending entry before the file changes the design. The fields are shown again at
    // the end in both cases, because a failure changes the design too.
    fields.acceptOrUndoEntryInFocusedBox();
    if (!loadGridFileWithWarnings(*this, gridFile))
        stopUsingGridFile(m_document);
    fields.show();
}

void createGridFile(frmBHDesign &window)
{
    const FileContent made = encodeGridFile(window.document(), window.units());
    const std::optional<QByteArray> present = contentOf(made.path);
    // Identical contents are written without a question, and so is a file that isn't there yet.
    const bool replacesOtherContent = present && *present != made.bytes;
    if (!replacesOtherContent || confirmReplacingExisting({made.path}))
        writeFile(made.path, made.bytes);
}

void showGridPointsDialog(frmBHDesign &window)
{
    QDialog dialog(dialogParent());
    dialog.setObjectName("frmGridFileData");
    dialog.setWindowTitle(gridFileTitle(window.document()));
    auto *list = new Table("GridList", 0);
    const Units units = window.units();
    const QString unit = '\n' + quantity::length.unit(units);
    list->setHeads(
        {GetResString(Text::Point), GetResString(Text::CoordinateX) + unit, GetResString(Text::CoordinateY) + unit});
    QList<QStringList> rows;
    // The number is made before the row is appended, so the first point gets 1.
    for (const GridPoint &point : window.document().grid.points)
        rows.append({QString::number(rows.size() + 1), quantity::exactLength.text(point.x, units),
                     quantity::exactLength.text(point.y, units)});
    list->setRows(rows);
    QPushButton *close = button("cmdClose", GetResString(Text::Close));
    close->setDefault(true);
    QObject::connect(close, &QPushButton::clicked, &dialog, &QDialog::accept);
    // The layout belongs to the dialog, which becomes the parent of the table and the button and
    // deletes them when this function returns.
    auto *column = new QVBoxLayout(&dialog);
    column->addWidget(list, 1);
    column->addWidget(close, 0, Qt::AlignRight);
    dialog.resize(340, 480);
    dialog.exec();
}
