#include "TextTable.h"

static QString csvField(QString text)
{
    text.replace("\r\n", " ").replace('\n', ' ').replace('\r', ' ');
    const bool quoted = text.contains(',') || text.startsWith('"'); // the inch sign of 1 1/4" needs no quoting
    return quoted ? '"' + text.replace('"', "\"\"") + '"' : text;
}

static QString csvLine(const QStringList &fields)
{
    QString line;
    for (const QString &field : fields)
        line += csvField(field) + ',';
    return line;
}

QString csvText(const TextTable &table)
{
    QString text = csvLine(table.heads);
    for (const QStringList &row : table.rows)
        text += "\r\n" + csvLine(row);
    return text;
}
