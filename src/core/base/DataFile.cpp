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

static constexpr int columnWidth = 14; // in characters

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
    // The text is UTF-8 here. It is written as Windows-1252 if this encoding has all of its characters. A long file is
    // written in pieces with the same encoding, so this is decided now: the rows only add digits, signs, and the
    // decimal mark and thousands separator of the user's locale.
    const QByteArray characters = m_bytes + m_point + m_group;
    // If converting changes the bytes, Windows-1252 has all characters. If not, it lacks one, or all are ASCII. Then
    // the pieces are written as UTF-8, which is the same for ASCII.
    m_piecesAreWindows1252 = windows1252IfPossible(characters) != characters;
    const int columns = 1 + values; // the first column names the row
    m_bytes.reserve(m_bytes.size() + qsizetype(rows) * columnWidth * columns);
}

// Returns the absolute value multiplied by 100, rounded to a whole number. Returns nothing for values that need
// formatNumber: very large ones, and those for which a rounding error could decide whether to round up or down.
static std::optional<quint32> absoluteRoundedToHundredths(double value)
{
    const double size = std::abs(value) * 100, whole = std::floor(size), rest = size - whole;
    if (!(size < 1e9) || std::abs(rest - 0.5) < 1e-4)
        return {};
    return quint32(whole) + (rest > 0.5);
}

// Appends the same text as formatNumber(value, "###,###.##"), such as "1,234.5", "5." or ".5". Returns how many
// characters it has. This is much faster than formatNumber: tables of hourly results can have millions of values.
qsizetype DataLines::appendNumber(double value, Line &line) const
{
    const std::optional<quint32> size = absoluteRoundedToHundredths(value);
    if (!size) {
        const QString text = formatNumber(value, "###,###.##");
        const QByteArray bytes = text.toUtf8();
        line.append(bytes.begin(), bytes.size());
        return text.size();
    }
    // The text is written backwards, from its last digit to its first.
    char text[64];
    char *const end = std::end(text);
    char *begin = end;
    qsizetype width = 0;
    const auto add = [&](char c) {
        *--begin = c;
        ++width;
    };
    const auto addDigit = [&](quint32 digit) { add(char('0' + digit)); };
    const auto addMark = [&](const QByteArray &mark) { // one character, but in UTF-8 it can have several bytes
        begin = std::copy_backward(mark.begin(), mark.end(), begin);
        ++width;
    };
    const quint32 tenths = *size / 10 % 10, hundredths = *size % 10;
    if (hundredths != 0)
        addDigit(hundredths);
    if (tenths != 0 || hundredths != 0)
        addDigit(tenths);
    addMark(m_point); // also without decimals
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
        const qsizetype blanks = columnWidth - width % columnWidth;
        line.resize(line.size() + blanks, ' ');
        width += blanks;
        if (value)
            width += appendNumber(finiteValue(*value), line);
    }
    m_bytes.append(line.begin(), line.size()).append("\r\n");
}

QByteArray DataLines::encoded() const
{
    return windows1252IfPossible(m_bytes);
}

QByteArray DataLines::takePiece()
{
    const QByteArray piece = std::exchange(m_bytes, {});
    m_bytes.reserve(piece.capacity());
    return m_piecesAreWindows1252 ? windows1252IfPossible(piece) : piece;
}

QString dataFileName(const QString &stem)
{
    return stem + '_' + now().toString("MM-dd-yyyy_hh_mm_ss") + ".txt";
}

// Returns whether the character can be a decimal mark or a thousands separator in any language.
static bool isMark(QChar c)
{
    const bool isDigit = c >= '0' && c <= '9'; // most characters are digits, so this saves time
    return !isDigit && c != '-' && (c.isPunct() || c.isSpace());
}

// Returns the decimal mark that the rows use. It is the last mark of a value: DataLines writes at most two decimals, so
// three digits after a mark show that this mark separates thousands, as in the row's number. If no value shows its
// decimal mark, returns that of the user's locale.
static QChar decimalMarkOfRowsOrLocale(std::span<const QStringView> rows)
{
    constexpr qsizetype groupSize = 3;
    for (const QStringView row : rows) {
        for (const QStringView value : row.split(u' ', Qt::SkipEmptyParts)) {
            const auto mark = std::find_if(value.rbegin(), value.rend(), isMark);
            if (mark != value.rend() && mark - value.rbegin() != groupSize)
                return *mark;
        }
    }
    return QLocale().decimalPoint().front();
}

DataNumbers::DataNumbers(std::span<const QStringView> rows) : m_point(decimalMarkOfRowsOrLocale(rows))
{
}

// Returns the value of a number such as "1,234.56", with the decimal mark m_point. Any other mark separates thousands.
double DataNumbers::value(QStringView text) const
{
    const qsizetype point = text.lastIndexOf(m_point), endOfWhole = point < 0 ? text.size() : point;
    if (point == 0 && text.size() == 1) // DataLines writes 0 as "."
        return 0;
    const auto canSeparateThousands = [&](qsizetype place) { // as the commas in "1,234,567"
        constexpr qsizetype separatorAndDigits = 4;
        const bool isInWholePart = place <= endOfWhole;
        return text[place] != m_point && isInWholePart && (endOfWhole - place) % separatorAndDigits == 0;
    };
    QVarLengthArray<char, 64> plain;
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (i == point)
            plain.append('.');
        else if (!isMark(text[i]))
            plain.append(text[i].toLatin1());
        else if (!canSeparateThousands(i))
            throw RuntimeError(RuntimeError::TypeMismatch);
    }
    double value = 0;
    const auto result = std::from_chars(plain.cbegin(), plain.cend(), value);
    if (result.ec != std::errc() || result.ptr != plain.cend() || !std::isfinite(value))
        throw RuntimeError(RuntimeError::TypeMismatch);
    return value;
}
