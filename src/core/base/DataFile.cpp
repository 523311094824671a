#include "DataFile.h"

#include "Arithmetic.h"
#include "Clock.h"
#include "LineFile.h"
#include "Numbers.h"
#include "Texts.h"

#include <QLocale>
#include <QVarLengthArray>
#include <algorithm>
#include <charconv>
#include <cmath>

using modResource::GetResString;

static constexpr int column = 14;

DataLines::DataLines(const DataFileHead &head, size_t rows, int values)
    : m_point(QLocale().decimalPoint().toUtf8()), m_group(QLocale().groupSeparator().toUtf8())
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
    const QByteArray characters = m_bytes + m_point + m_group;
    m_staysUtf8 = encodeFromUtf8(characters) == characters;
    m_bytes.reserve(m_bytes.size() + qsizetype(rows) * column * (values + 1));
}

// Returns the absolute value multiplied by 100, rounded to a whole number. Returns nothing for values that need
// formatNumber: very large ones, and those for which a rounding error could decide whether to round up or down.
static std::optional<quint32> hundredths(double value)
{
    const double size = std::abs(value) * 100, whole = std::floor(size), rest = size - whole;
    if (!(size < 1e9) || std::abs(rest - 0.5) < 1e-4)
        return {};
    return quint32(whole) + (rest > 0.5);
}

// Appends the same text as formatNumber(value, "###,###.##"), but much faster: tables of hourly results can have
// millions of values.
qsizetype DataLines::number(double value, Line &line) const
{
    const std::optional<quint32> size = hundredths(value);
    if (!size) {
        const QString text = formatNumber(value, "###,###.##");
        const QByteArray bytes = text.toUtf8();
        line.append(bytes.begin(), bytes.size());
        return text.size();
    }
    // The text is written backwards, from its last digit to its first.
    char text[64], *const end = std::end(text), *begin = end;
    qsizetype width = 0;
    const auto add = [&](char c) {
        *--begin = c;
        ++width;
    };
    const auto addDigit = [&](quint32 digit) { add(char('0' + digit)); };
    const auto addMark = [&](const QByteArray &mark) {
        begin = std::copy_backward(mark.begin(), mark.end(), begin);
        ++width;
    };
    if (*size % 10 != 0)
        addDigit(*size % 10);
    if (*size % 100 != 0)
        addDigit(*size / 10 % 10);
    addMark(m_point);
    int digits = 0;
    for (quint32 whole = *size / 100; whole != 0; whole /= 10) {
        if (digits != 0 && digits % 3 == 0)
            addMark(m_group);
        addDigit(whole % 10);
        ++digits;
    }
    if (value < 0 && *size != 0)
        add('-');
    line.append(begin, end - begin);
    return width;
}

void DataLines::row(const QString &firstColumn, std::initializer_list<std::optional<double>> values)
{
    Line line;
    const QByteArray name = firstColumn.toUtf8();
    line.append(name.begin(), name.size());
    qsizetype width = firstColumn.size();
    for (const std::optional<double> &value : values) {
        const qsizetype blanks = column - width % column;
        line.resize(line.size() + blanks, ' ');
        width += blanks;
        if (value)
            width += number(finiteValue(*value), line);
    }
    m_bytes.append(line.begin(), line.size()).append("\r\n");
}

QByteArray DataLines::encoded() const
{
    return encodeFromUtf8(m_bytes);
}

QByteArray DataLines::takePiece()
{
    const QByteArray piece = std::exchange(m_bytes, {});
    m_bytes.reserve(piece.capacity());
    return m_staysUtf8 ? piece : encodeFromUtf8(piece);
}

QString dataFileName(const QString &stem)
{
    return stem + '_' + now().toString("MM-dd-yyyy_hh_mm_ss") + ".txt";
}

// Returns whether the character can be a decimal mark or a thousands separator in any language.
static bool isMark(QChar c)
{
    return (c < '0' || c > '9') && c != '-' && (c.isPunct() || c.isSpace());
}

// Returns the decimal mark that the rows use. Values have at most two decimals, so three digits after a mark show that
// this mark separates thousands. If no value shows its decimal mark, returns that of the user's locale.
static QChar findDecimalMark(std::span<const QStringView> rows)
{
    for (const QStringView row : rows) {
        QChar mark;
        int digits = 0;
        for (qsizetype i = 0; i <= row.size(); ++i) {
            if (i == row.size() || row[i] == ' ') {
                if (!mark.isNull() && digits != 3)
                    return mark;
                mark = {};
            } else if (isMark(row[i])) {
                mark = row[i];
                digits = 0;
            } else {
                ++digits;
            }
        }
    }
    return QLocale().decimalPoint().front();
}

DataNumbers::DataNumbers(std::span<const QStringView> rows) : m_point(findDecimalMark(rows))
{
}

double DataNumbers::value(QStringView text) const
{
    const qsizetype point = text.lastIndexOf(m_point), whole = point < 0 ? text.size() : point;
    if (point == 0 && text.size() == 1) // DataLines writes 0 as "."
        return 0;
    QVarLengthArray<char, 64> plain;
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (i == point)
            plain.append('.');
        else if (!isMark(text[i]))
            plain.append(text[i].toLatin1());
        else if (text[i] == m_point || i > whole || (whole - i) % 4 != 0) // misplaced separator
            throw RuntimeError(RuntimeError::TypeMismatch);
    }
    double value = 0;
    const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
    if (result.ec != std::errc() || result.ptr != plain.cend() || !std::isfinite(value))
        throw RuntimeError(RuntimeError::TypeMismatch);
    return value;
}
