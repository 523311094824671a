#pragma once

#include <QString>
#include <optional>

// Formats a number by a pattern such as "###0.0" or "#,##0.00", with the marks of the user's locale. A "0" in the
// pattern always shows a digit, a "#" only if the number needs it. Halves are rounded away from zero.
QString formatNumber(double value, const char *pattern);

// Formats a number with up to 15 significant digits, without trailing zeros, and with the user's decimal mark.
QString plainNumber(double value);

// Formats a number for a file: like plainNumber, but with "." in every locale. Throws Overflow for infinity and
// not-a-number.
QString fileNumber(double value);

// Reads the number at the beginning of a text from a file, with "." as decimal mark in every locale. Ignores blanks and
// anything after the number. Returns 0 if the text doesn't begin with a number.
double leadingNumber(QStringView text);

// The functions below read numbers as people write them. A point or comma that can't separate thousands is the decimal
// mark, whatever the user's locale. In English "1,370" is 1370, but "1,37" is 1.37 and "0,370" is 0.37.

// Reads a text that is a number as a whole. A number in parentheses is negative. Throws TypeMismatch if the text isn't
// a number, and Overflow if the number is too large.
double localNumber(QStringView text);

double enteredNumberOrZero(QStringView text); // accepts words after the number; returns 0 if there is no number

QStringView leadingNumberText(QStringView text); // returns "12" for "12 kW"
bool isMinus(QChar c); // also true for the dashes that Word and PDF files use as minus

// Reads a table's cell that is a number as a whole, with the given decimal mark. The other mark, blanks or apostrophes
// may separate thousands. Returns nothing if the cell isn't a number.
enum class DecimalMark { Point, Comma };
std::optional<double> cellNumber(QStringView cell, DecimalMark);
bool isNumber(QStringView cell); // with either decimal mark

// Returns the nearest whole number; halves are rounded to the even one. Throws Overflow if the result doesn't fit.
int toInt16(double value);
int toInt32(double value);

int clampInt16(double value); // rounds like toInt16, but returns the nearest 16-bit number instead of throwing

double wholeCut(double value); // drops the decimals
