#pragma once

#include <QString>
#include <optional>

// Formats a number by a pattern such as "###0.0" or "#,##0.00". A "0" in the pattern always shows a digit, a "#" only
// if the number has one there. Decimal mark and thousands separator are those of the user's locale. Halves are rounded
// away from zero. A pattern such as "#.00E+0" writes 1234 as "1.23E+3".
QString formatNumber(double value, const char *pattern);

// Formats a number with up to 15 significant digits, without trailing zeros, and with the user's decimal mark.
QString plainNumber(double value);

// Formats a number for a file: like plainNumber, but with "." in every locale. Throws Overflow for infinity and
// not-a-number.
QString formatForFileOrThrow(double value);

// Reads the number at the beginning of a text from a file, where the decimal mark is "." in every locale. Ignores
// blanks, even between digits, and anything after the number. Returns 0 if the text doesn't begin with a number.
double leadingNumberOrZero(QStringView text);

// The next functions read numbers that people have typed. A point or comma that can't separate thousands is the decimal
// mark, whatever the user's locale. In English "1,370" is 1370, but "1,37" is 1.37 and "0,370" is 0.37.

// Reads a text that consists of a number only. A number in parentheses is negative. Throws TypeMismatch if the text
// isn't a number, and Overflow if the number is too large.
double localNumberOrThrow(QStringView text);

// Reads a number that words may follow. Returns 0 if the text doesn't begin with a number.
double leadingEnteredNumberOrZero(QStringView text);

// Returns the part of the text with its first number: "12" for "12 kW". It is empty if the text begins with a word.
QStringView leadingNumberText(QStringView text);

// Returns whether the character is a minus, or one of the dashes that Word and PDF files use instead.
bool isMinus(QChar c);

// Reads a cell of a table that consists of a number with this decimal mark. Thousands may be separated by the other
// mark, by blanks or by apostrophes. Returns nothing if the cell isn't a number.
enum class DecimalMark { Point, Comma };
std::optional<double> cellNumber(QStringView cell, DecimalMark);
bool isNumber(QStringView cell); // accepts "12", "1.5" and "1,5"

// Returns the nearest whole number. Halves are rounded to the even one. Throws Overflow if the result doesn't fit into
// 16 or 32 bits.
int toInt16(double value);
int toInt32(double value);

// Rounds as toInt16 does. For a value out of range, returns the smallest or largest 16-bit number.
int clampInt16(double value);
