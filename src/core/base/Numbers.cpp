#include "Numbers.h"

#include "RuntimeError.h"

#include <QLocale>
#include <QRegularExpression>
#include <QVarLengthArray>
#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <cmath>
#include <limits>
#include <string>
#include <string_view>

// The decimal digits d1, d2, d3 ... of a number, rounded to 15 digits: value = 0.d1d2d3... * 10^point
struct Decimal {
    // 15 digits are so short that std::string stores them without allocating memory.
    std::string digits;
    int point = 0;

    explicit Decimal(double value)
    {
        if (value == 0)
            return;
        char text[32]; // such as 1.23456789012345e+03
        const char *end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, 14).ptr;
        const char *const exponent = text + 17;
        digits = text[0];
        digits.append(text + 2, 14);
        std::from_chars(exponent + (*exponent == '+'), end, point);
        ++point;
    }

    // Rounds the number to this many decimals, with halves away from zero.
    void round(int decimals)
    {
        const int keep = point + decimals;
        if (keep >= int(digits.size()))
            return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        if (!up)
            return;
        for (size_t i = digits.size(); i-- > 0;) {
            if (digits[i] != '9') {
                ++digits[i];
                return;
            }
            digits[i] = '0';
        }
        digits.insert(0, 1, '1');
        ++point;
    }

    bool isZero() const { return digits.find_first_not_of('0') == digits.npos; }
    char at(int place) const { return place >= 0 && place < int(digits.size()) ? digits[place] : '0'; }
};

// A number pattern such as "#,##0.00", taken apart.
struct Pattern {
    int wholePlaces = 0, wholeZeros = 0, decimals = 0, decimalZeros = 0;
    bool grouped = false, point = false, exponent = false, exponentPlus = false;

    explicit Pattern(const char *text)
    {
        for (; *text; ++text) {
            if (*text == ',') {
                grouped = true;
            } else if (*text == '.') {
                point = true;
            } else if (*text == 'E') {
                exponent = true;
                exponentPlus = text[1] == '+';
                return; // how many digits the exponent has doesn't depend on the pattern
            } else if (point) {
                ++decimals;
                if (*text == '0')
                    decimalZeros = decimals;
            } else {
                ++wholePlaces;
                wholeZeros += *text == '0';
            }
        }
    }
};

// Rounds the number as the pattern says. For a pattern with an exponent, first moves the decimal point to its place in
// the pattern. Returns the exponent that this needs, so that 1234 becomes 1.23 with the exponent 3.
static int roundToPattern(Decimal &number, const Pattern &pattern)
{
    if (!pattern.exponent || number.isZero()) {
        number.round(pattern.decimals);
        return 0;
    }
    int exponent = number.point - pattern.wholePlaces;
    number.point = pattern.wholePlaces;
    number.round(pattern.decimals);
    if (number.point > pattern.wholePlaces) { // rounding turned 9.996 into 10.00
        number.point = pattern.wholePlaces;
        ++exponent;
    }
    return exponent;
}

// Returns the digits before the decimal mark, with separators if the pattern has them.
static QString wholeDigits(const Decimal &number, const Pattern &pattern, const QLocale &locale)
{
    const int fewest = pattern.exponent ? std::max(pattern.wholeZeros, 1) : pattern.wholeZeros;
    const int count = std::max(number.isZero() ? 0 : number.point, fewest);
    QString text;
    for (int place = count; place > 0; --place) { // the last digit before the decimal mark has place 1
        text += QLatin1Char(number.at(number.point - place));
        if (pattern.grouped && place > 1 && (place - 1) % 3 == 0)
            text += locale.groupSeparator();
    }
    return text;
}

// Returns the digits after the decimal mark, without the zeros at the end that the pattern doesn't ask for.
static QString decimalDigits(const Decimal &number, const Pattern &pattern)
{
    int count = pattern.decimals;
    while (count > pattern.decimalZeros && number.at(number.point + count - 1) == '0')
        --count;
    QString text;
    for (int place = 0; place < count; ++place)
        text += QLatin1Char(number.at(number.point + place));
    return text;
}

QString formatNumber(double value, const char *patternText)
{
    if (!std::isfinite(value))
        return QString::number(value);
    const Pattern pattern(patternText);
    const QLocale locale;
    Decimal number(value);
    const int exponent = roundToPattern(number, pattern);

    QString text;
    if (value < 0 && !number.isZero())
        text += '-';
    text += wholeDigits(number, pattern, locale);
    if (pattern.point)
        text += locale.decimalPoint();
    text += decimalDigits(number, pattern);
    if (pattern.exponent) {
        text += 'E';
        if (exponent >= 0 && pattern.exponentPlus)
            text += '+';
        text += QString::number(exponent);
    }
    return text;
}

QString plainNumber(double value)
{
    return QString::number(value, 'G', 15).replace('.', QLocale().decimalPoint());
}

QString formatForFileOrThrow(double value)
{
    if (!std::isfinite(value))
        throw RuntimeError(RuntimeError::Overflow);
    // The largest double that can be written with 15 digits. Larger values would be rounded up to
    // 1.79769313486232E+308, which no double can hold.
    constexpr double largest = 1.79769313486231E+308;
    return QString::number(std::clamp(value, -largest, largest), 'G', 15);
}

// Converts the number at the beginning of the text. A number too large for a double becomes the largest double, and one
// too close to zero becomes 0. These values can be used, but the result says result_out_of_range, so that the caller
// can treat them differently.
static std::from_chars_result convertAndClampNumber(std::string_view text, double &value)
{
    if (text.size() > 1 && text[0] == '+' && text[1] != '-')
        text.remove_prefix(1); // from_chars doesn't accept a plus
    const bool isNegative = text.starts_with('-');
    const std::string_view withoutSign = text.substr(isNegative ? 1 : 0);
    if (!withoutSign.empty() && std::isalpha(static_cast<unsigned char>(withoutSign[0])))
        return {text.data(), std::errc::invalid_argument}; // from_chars would accept "inf" and "nan"
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
    if (result.ec == std::errc::result_out_of_range) {
        // The number is too close to zero if it looks like 1E-400 or 0.000...01.
        const std::string_view number = withoutSign.substr(0, size_t(result.ptr - withoutSign.data()));
        const size_t exponent = number.find_first_of("eE");
        const bool beginsWithZero = number[0] == '0' || number[0] == '.';
        const bool isTiny = exponent == number.npos ? beginsWithZero : number[exponent + 1] == '-';
        value = isTiny ? 0 : std::copysign(std::numeric_limits<double>::max(), isNegative ? -1 : 1);
    }
    return result;
}

double leadingNumberOrZero(QStringView text)
{
    QVarLengthArray<char, 64> buffer;
    for (const QChar c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n')
            continue;
        if (!QStringView(u"0123456789+-.eE").contains(c))
            break;
        buffer.append(c.toLatin1());
    }
    double value = 0;
    convertAndClampNumber({buffer.constData(), size_t(buffer.size())}, value);
    return value;
}

namespace {

struct Marks {
    QChar decimal, group;
};
constexpr Marks withPoint{u'.', u','}, withComma{u',', u'.'};

}

static Marks usersMarks()
{
    const QLocale locale;
    return {locale.decimalPoint().at(0), locale.groupSeparator().at(0)};
}

// Returns the marks to try if a number can't be read with those of the user's locale. The first ones exchange decimal
// point and comma, but keep the user's thousands separator. So in Switzerland, where an apostrophe separates thousands,
// "1,370" is 1.37.
static std::array<Marks, 3> otherUsualMarks(Marks users)
{
    return {{{users.decimal == u',' ? u'.' : u',', users.group}, withPoint, withComma}};
}

// Returns whether commas separate the digits into groups of `upperGroupSize`. The last group always has three digits,
// as in "-12,345,678.9" with groups of three, or "1,23,45,678.9" with groups of two, which is usual in India.
static bool isGrouped(std::string_view text, int upperGroupSize)
{
    text.remove_prefix(text.starts_with('-') || text.starts_with('+'));
    const int point = int(std::min(text.find('.'), text.size()));
    const int lastComma = point - 4; // followed by three digits
    const auto needsComma = [=](int place) {
        return place <= lastComma && (lastComma - place) % (upperGroupSize + 1) == 0;
    };
    if (lastComma <= 0 || needsComma(0)) // there must be a digit before the first comma
        return false;
    if (text[0] == '0') // the comma of "0,370" is a decimal mark
        return false;
    for (int place = 0; place < int(text.size()); ++place) {
        const bool isDigit = text[place] >= '0' && text[place] <= '9';
        const bool isRight = needsComma(place) ? text[place] == ',' : isDigit || place == point;
        if (!isRight)
            return false;
    }
    return true;
}

bool isMinus(QChar c)
{
    return c.category() == QChar::Punctuation_Dash || c == u'\u2212';
}

// If the character can separate thousands, returns it, with all blanks as ' ' and all apostrophes as '\''. Otherwise
// returns a null character.
static QChar asThousandsSeparatorOrNull(QChar c, Marks marks)
{
    constexpr char16_t arabicGroup = u'\u066C';
    constexpr QStringView blanks = u" \u00A0\u2009\u202F", apostrophes = u"'\u2019";
    if (blanks.contains(c))
        return u' ';
    if (apostrophes.contains(c))
        return u'\'';
    return c == marks.group || c == arabicGroup ? c : QChar();
}

// Returns the character as C++ writes it in a number: a digit, '.' or '-'. Any other character stays as it is.
static char asInPlainNumber(QChar c, Marks marks)
{
    constexpr char16_t arabicDecimal = u'\u066B';
    if (c == marks.decimal || c == arabicDecimal)
        return '.';
    if (c.isDigit())
        return char('0' + c.digitValue());
    return isMinus(c) ? '-' : c.toLatin1();
}

// Converts a text that consists of a number with these marks. Returns nothing for any other text, and infinity if the
// number is too large for a double.
static std::optional<double> numberWithMarks(QStringView number, Marks marks)
{
    std::string text;
    // The character that separates thousands in this number. A number has only one kind of separator: "84,585 144" are
    // two numbers.
    QChar group;
    for (const QChar c : number) {
        const QChar separator = asThousandsSeparatorOrNull(c, marks);
        if (separator.isNull()) {
            text += asInPlainNumber(c, marks);
            continue;
        }
        if (!group.isNull() && group != separator)
            return {};
        group = separator;
        text += ',';
    }
    if (!group.isNull()) {
        const bool isIndian = group == u',' && isGrouped(text, 2); // "1,23,45,678"
        if (!isGrouped(text, 3) && !isIndian)
            return {};
        std::erase(text, ',');
    }
    double value = 0;
    const auto [stop, failure] = convertAndClampNumber(text, value); // faster than Qt's toDouble
    if (stop != text.data() + text.size() || failure == std::errc::invalid_argument)
        return {};
    // A number that is out of range because it is too close to zero, such as 1E-400, has become 0.
    const bool isTooLarge = failure == std::errc::result_out_of_range && value != 0;
    return isTooLarge ? std::copysign(std::numeric_limits<double>::infinity(), value) : value;
}

std::optional<double> cellNumber(QStringView cell, DecimalMark mark)
{
    const auto value = numberWithMarks(cell.trimmed(), mark == DecimalMark::Point ? withPoint : withComma);
    return value && std::isfinite(*value) ? value : std::nullopt;
}

bool isNumber(QStringView cell)
{
    return cellNumber(cell, DecimalMark::Point) || cellNumber(cell, DecimalMark::Comma);
}

// Converts a text that consists of a number. Tries the marks in `triedFirst`, and then others that are usual. A number
// in parentheses is negative.
static std::optional<double> numberOrNegativeInParentheses(Marks triedFirst, QStringView text)
{
    text = text.trimmed();
    const bool parentheses = text.size() > 2 && text.startsWith('(') && text.endsWith(')');
    if (parentheses)
        text = text.sliced(1, text.size() - 2).trimmed();
    std::optional<double> value = numberWithMarks(text, triedFirst);
    for (const Marks &marks : otherUsualMarks(triedFirst))
        value = value ? value : numberWithMarks(text, marks);
    if (!value || !parentheses)
        return value;
    return *value < 0 ? std::nullopt : std::optional(-*value);
}

double localNumberOrThrow(QStringView text)
{
    const std::optional<double> value = numberOrNegativeInParentheses(usersMarks(), text);
    if (!value)
        throw RuntimeError(RuntimeError::TypeMismatch);
    if (!std::isfinite(*value))
        throw RuntimeError(RuntimeError::Overflow);
    return *value;
}

QStringView leadingNumberText(QStringView text)
{
    // An apostrophe belongs to the number only before a digit, as in 1'234. Behind a number it means feet.
    static const QRegularExpression number(
        R"(^\s*[\p{Pd}+\x{2212}]?([\p{Nd}., \x{A0}\x{2009}\x{202F}\x{66B}\x{66C}]|['\x{2019}](?=\p{Nd}))*)"
        R"(([eE][-+]?\d+)?)");
    return text.first(number.match(text).capturedLength()).trimmed();
}

double leadingEnteredNumberOrZero(QStringView text)
{
    // The whole text comes first, because leadingNumberText finds nothing in "(5)", which means -5.
    for (const QStringView part : {text, leadingNumberText(text)}) {
        if (const auto value = numberOrNegativeInParentheses(usersMarks(), part); value && std::isfinite(*value))
            return *value;
    }
    return 0;
}

template <class Whole> static Whole roundOrThrow(double value)
{
    const double nearest = std::nearbyint(value); // halves become even
    if (!(nearest >= std::numeric_limits<Whole>::min() && nearest <= std::numeric_limits<Whole>::max()))
        throw RuntimeError(RuntimeError::Overflow);
    return Whole(nearest);
}

int toInt16(double value)
{
    return roundOrThrow<qint16>(value);
}

int toInt32(double value)
{
    return roundOrThrow<qint32>(value);
}

int clampInt16(double value)
{
    return std::isnan(value) ? 0 : int(std::clamp(std::nearbyint(value), -32768.0, 32767.0));
}
