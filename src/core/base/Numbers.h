#pragma once

#include <QString>
#include <vector>

// A number as text by a pattern such as "###0.0" or "#,##0.00", in the user's locale; halves go away from zero.
QString formatNumber(double value, const char *pattern);

// At most 15 significant digits, no trailing zeros, the user's decimal mark.
QString plainNumber(double value);

// The same with "." in every locale: how numbers stand in files. Infinity and not-a-number are error 6.
QString fileNumber(double value);

// The longest number at the start of the text, "." as point in every locale, blanks ignored; 0 when there is none.
double leadingNumber(QStringView text);

// The whole text as a number in the user's locale, with group marks, a minus or parentheses.
// Anything else is error 13, beyond a double error 6.
double localNumber(QStringView text);

// Nearest whole number, halves to the even one; outside the range is error 6.
int toInt16(double value);
int toInt32(double value);

int nearest16(double value); // the same, but kept at the nearest storable value

double wholeCut(double value); // towards zero

// The cells of a pasted table, by lines and tabs; a field is read as a number of the user's locale, else by its leading
// number. Empty when the text has no line end.
std::vector<std::vector<double>> pastedRows(const QString &text);
