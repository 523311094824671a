#include "TextTable.h"

#include <QLocale>
#include <algorithm>

static QString csvField(QString text)
{
    text.replace("\r\n", " ").replace('\n', ' ').replace('\r', ' ');
    const bool splits = std::ranges::any_of(text, [](QChar c) { return c == ',' || c == ';' || c == '\t'; });
    const bool quoted = splits || text.startsWith('"'); // the inch sign at the end of 1 1/4" does no harm
    return quoted ? '"' + text.replace('"', "\"\"") + '"' : text;
}

static QString csvLine(const QStringList &fields)
{
    const QChar separator = QLocale().decimalPoint() == "," ? ';' : ','; // what spreadsheets in this language expect
    QString line;
    for (const QString &field : fields)
        line += csvField(field) + separator;
    return line;
}

static bool looksLikeFormula(const QString &name)
{
    return !name.isEmpty() && QStringView(u"=+-@").contains(name.front());
}

QString csvText(const TextTable &table, int nameColumns)
{
    QString text = csvLine(table.heads);
    for (QStringList row : table.rows) {
        for (int column = 0; column < nameColumns; ++column) { // the other columns may begin with a sign
            if (looksLikeFormula(row[column]))
                row[column].prepend('\'');
        }
        text += "\r\n" + csvLine(row);
    }
    return text;
}
