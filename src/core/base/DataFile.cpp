#include "DataFile.h"

#include "Arithmetic.h"
#include "Clock.h"
#include "LineFile.h"
#include "Numbers.h"
#include "Texts.h"

#include <algorithm>

using modResource::GetResString;

static constexpr int column = 14;

DataLines::DataLines(const DataFileHead &head, size_t rows, int values)
{
    const QStringList lines{GetResString(Text::ProgramName),
                            GetResString(Text::ProjectName) + ' ' + head.projectName,
                            GetResString(Text::Filename) + ": " + head.projectFile,
                            GetResString(Text::Zone) + ' ' + GetResString(Text::Filename) + ": " + head.sourceFile,
                            GetResString(Text::Date) + ' ' + now().toString("MM/dd/yyyy hh:mm:ss"),
                            GetResString(Text::Units) + ": " +
                                GetResString(head.units == Units::Metric ? Text::Metric : Text::English),
                            " ",
                            head.columnNames,
                            head.columnUnits,
                            " "};
    m_bytes = (lines.join("\r\n") + "\r\n").toUtf8();
    m_bytes.reserve(m_bytes.size() + qsizetype(rows) * column * (values + 1));
}

void DataLines::row(QString first, std::initializer_list<std::optional<double>> values)
{
    QString text = std::move(first);
    text.reserve(column * (int(values.size()) + 2));
    for (const std::optional<double> &value : values) {
        text.resize((text.size() / column + 1) * column, ' ');
        if (value)
            text += formatNumber(finiteValue(*value), "###,###.##");
    }
    m_bytes += text.toUtf8() + "\r\n";
}

QByteArray DataLines::encoded() const
{
    const bool plain = std::all_of(m_bytes.begin(), m_bytes.end(), [](char c) { return (c & 0x80) == 0; });
    return plain ? m_bytes : encodeText(QString::fromUtf8(m_bytes));
}

QString dataFileName(const QString &stem)
{
    return stem + '_' + now().toString("MM-dd-yyyy_hh_mm_ss") + ".txt";
}
