#include "TextTable.h"

#include <QLocale>
#include <algorithm>

static QString csvField(QString text)
{
    text.replace("\r\n", " ").replace('\n', ' ').replace('\r', ' ');
    const bool splits = std::ranges::any_of(text, [](QChar c) { return c == ',' || c == ';' || c == '\t'; });
    // A quotation mark matters only at the start of a field. So the inch sign in 1 1/4" needs no quoting.
    const bool quoted = splits || text.startsWith('"');
    return quoted ? '"' + text.replace('"', "\"\"") + '"' : text;
}

static QString csvLineEndingWithSeparator(const QStringList &fields)
{
    // Where the comma is the decimal mark, spreadsheets expect semicolons between fields.
    const QChar separator = QLocale().decimalPoint() == "," ? ';' : ',';
    QString line;
    for (const QString &field : fields)
        line += csvField(field) + separator;
    return line;
}

static bool looksLikeFormula(const QString &name)
{
    return !name.isEmpty() && QStringView(u"=+-@").contains(name.front());
}

QString csvText(const TextTable &table, int columnsGuardedFromFormulas)
{
    QString text = csvLineEndingWithSeparator(table.heads);
    for (QStringList row : table.rows) {
        // Only names are checked, because the numbers in the other columns may begin with a minus.
        for (int column = 0; column < columnsGuardedFromFormulas; ++column) {
            if (looksLikeFormula(row[column]))
                row[column].prepend('\'');
        }
        text += "\r\n" + csvLineEndingWithSeparator(row);
    }
    return text;
}
