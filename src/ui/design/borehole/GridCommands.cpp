#include "GridCommands.h"

#include "frmBHDesign.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/design/borehole/BorePattern.h"
#include "core/layout/GridFile.h"
#include "platform/Dialogs.h"
#include "ui/base/Form.h"
#include "ui/base/Table.h"

#include <QDialog>
#include <QPushButton>
#include <QVBoxLayout>
#include <cmath>

using modResource::GetResString;

bool takeGridFile(frmBHDesign &window, const QString &name)
{
    const std::vector<Notice> notices = useGridFile(window.document(), name);
    window.showNotices(notices);
    return notices.empty();
}

void selectGridFile(frmBHDesign &window)
{
    const QString folder = programPath("Grid Files");
    const QString path = openFileDialog({folder, {}, gridFileTypes, 2});
    if (path.isEmpty())
        return;
    const QString name = relativeName(folder, path);
    if (name.isEmpty())
        message(GetResString(Text::MustSelectFromGridFiles));
    else
        takeGridFile(window, name);
}

bool renewGridFile(frmBHDesign &window)
{
    const BoreholeDocument &document = window.document();
    return !document.useExternalGridFile || takeGridFile(window, document.gridFileName);
}

void frmBHDesign::importGridBuilder(const QString &gridFile, const std::vector<std::array<double, 2>> &points)
{
    fields.settle();
    if (!takeGridFile(*this, gridFile)) {
        clearGridFile(m_document);
    } else {
        // The file holds two decimals; its own points are those that count.
        const auto &read = m_document.gridTable;
        const bool same = std::equal(points.begin(), points.end(), read.begin(), read.end(),
                                     [](const auto &handed, const auto &held) {
                                         return std::hypot(handed[0] - held[0], handed[1] - held[1])
                                                < 0.01 + 1e-5 * std::hypot(held[0], held[1]);
                                     });
        if (!same)
            message(GetResString(Text::GridFileUnusable));
    }
    fields.show();
}

void showGridFile(frmBHDesign &window)
{
    static constexpr Quantity metres{0,      1,      "##0.00",  "##0.00",
                                     noText, noText, 1 / metresPerFoot}; // as the document holds the points
    QDialog dialog(&window);
    dialog.setObjectName("frmGridFileData");
    dialog.setWindowTitle(gridFileTitle(window.document()));
    auto *list = new Table("GridList", 0);
    const Units units = window.units();
    const QString unit = '\n' + quantity::length.unit(units);
    list->setHeads(
        {GetResString(Text::Point), GetResString(Text::CoordinateX) + unit, GetResString(Text::CoordinateY) + unit});
    QList<QStringList> rows;
    for (const auto &[x, y] : window.document().gridTable)
        rows.append({QString::number(rows.size() + 1), metres.text(x, units), metres.text(y, units)});
    list->setRows(rows);
    QPushButton *close = button("cmdClose", GetResString(Text::Close));
    close->setDefault(true);
    QObject::connect(close, &QPushButton::clicked, &dialog, &QDialog::accept);
    auto *column = new QVBoxLayout(&dialog);
    column->addWidget(list, 1);
    column->addWidget(close, 0, Qt::AlignRight);
    dialog.resize(280, 480);
    dialog.exec();
}
