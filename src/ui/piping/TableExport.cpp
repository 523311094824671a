#include "TableExport.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/ReviewTable.h"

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
    writeFile(path, encodeText(csvText(shown, table.textColumns())));
}
