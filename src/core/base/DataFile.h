#pragma once

#include "Units.h"

#include <QStringList>
#include <QVarLengthArray>
#include <optional>
#include <span>

// Text files with tables of results, for the user to read or to open in a spreadsheet. They begin with a head of ten
// lines. The rows follow, with their values in columns.

struct DataFileHead {
    QString projectName, projectFile;
    QString sourceFile; // the file with the loads or the measurements
    Units units;
    QString columnNames, columnUnits;
};

class DataLines
{
public:
    static constexpr int unitLine = 5, headLines = 10;

    DataLines(const DataFileHead &head, size_t rows, int values); // reserves memory for rows with this many values

    // Adds a row to the table. Columns are 14 characters wide, and a longer text takes up the next column, too. A
    // missing value leaves its column empty.
    void row(const QString &firstColumn, std::initializer_list<std::optional<double>> values);

    QByteArray encoded() const;
    QByteArray takePiece(); // returns and removes the rows added so far, to write a long table in pieces

private:
    using Line = QVarLengthArray<char, 256>;
    qsizetype number(double value, Line &line) const; // returns the number of characters

    QByteArray m_point, m_group; // decimal mark and thousands separator of the user's locale
    // The table as UTF-8, which takes half the memory of a QString: a century has nearly a million hours.
    QByteArray m_bytes;
    // Whether pieces are written as UTF-8. The head decides this, because all pieces must have the same encoding.
    bool m_staysUtf8;
};

// Reads the values of such a table. The rows themselves show which decimal mark they use, because the file may have
// been written under another locale.
class DataNumbers
{
public:
    explicit DataNumbers(std::span<const QStringView> rows);

    double value(QStringView text) const; // throws TypeMismatch if the text isn't a number

private:
    QChar m_point;
};

// Adds the present time to the stem, such as "MonthlyData": "MonthlyData_07-03-2012_14_05_09.txt".
QString dataFileName(const QString &stem);
