#include "TableExport.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/ReviewTable.h"

#include <algorithm>

// Encodes a text for spreadsheets. Some of them show letters such as "ü" wrongly, unless a byte order mark says that the
// file is UTF-8.
static QByteArray encodeForSpreadsheet(const QString &text)
{
    const bool isAscii = std::ranges::all_of(text, [](QChar letter) { return letter.unicode() < 128; });
    return (isAscii ? text : QChar(QChar::ByteOrderMark) + text).toUtf8();
}

void exportTableToChosenFile(const ReviewTable &table, const QStringList &remarks)
{
    const QString path =
        saveFileDialog({.folder = programPath("Piping"),
                        .name = modResource::GetResString(Text::Untitled) + ".csv",
                        .filter = "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|CSV Files (*.csv)|*.csv",
                        .chosenFilter = FileChoice::lastFilter});
    if (path.isEmpty())
        return;
    TextTable shown = table.shown();
    if (!remarks.isEmpty()) {
        QStringList line(shown.heads.size());
        line[0] = remarks.join(' ');
        shown.rows.prepend(line);
    }
    writeFile(path, encodeForSpreadsheet(csvText(shown, table.textColumns())));
}
