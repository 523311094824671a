#pragma once

#include <QString>
#include <optional>

// A number as text by a pattern such as "###0.0" or "#,##0.00", in the user's locale; halves go away from zero.
QString formatNumber(double value, const char *pattern);

// At most 15 significant digits, no trailing zeros, the user's decimal mark.
QString plainNumber(double value);

// The same with "." in every locale: how numbers stand in files. Infinity and not-a-number are error 6.
QString fileNumber(double value);

// The longest number at the start of the text, "." as point in every locale, blanks ignored; 0 when there is none.
double leadingNumber(QStringView text);

// Numbers that people write. A point or comma that can't part thousands there is the decimal mark, whatever the user's
// format says: in English "1,370" is 1370, but "1,37" is 1.37 and "0,370" is 0.37.

// The whole text as a number, which parentheses make negative as well as a minus does. Anything else is error 13,
// beyond a double error 6.
double localNumber(QStringView text);

double enteredNumber(QStringView text); // the same, but words may follow it; 0 when there is none

QStringView numberInFront(QStringView text); // "12" of "12 kW"
bool isMinus(QChar c); // also as Word and PDF files write it

// The whole cell with this decimal mark. Its thousands may be parted by the other one, by blanks or by apostrophes.
enum class DecimalMark { Point, Comma };
std::optional<double> cellNumber(QStringView cell, DecimalMark);
bool isNumber(QStringView cell); // with either mark

// Nearest whole number, halves to the even one; outside the range is error 6.
int toInt16(double value);
int toInt32(double value);

int nearest16(double value); // the same, but kept at the nearest storable value

double wholeCut(double value); // towards zero
