#pragma once

#include "Units.h"

#include <QStringList>
#include <QVarLengthArray>
#include <optional>
#include <span>

// Data files are text files with a table of results, for the user to read or to open in a spreadsheet. DataFileHead has
// the values for the ten lines above the table.

struct DataFileHead {
    QString projectName, projectFile;

    // The path of the file with the loads or measurements from which the results were calculated.
    QString sourceFile;

    Units units;
    QString columnNames, columnUnits;
};

class DataLines
{
public:
    // The number of lines above the table, and the index of the line that names the units
    static constexpr int headLines = 10, unitLine = 5;

    // Writes the head of the file, and reserves memory for the rows. `values` is the number of values in each row.
    DataLines(const DataFileHead &head, size_t rows, int values);

    // Adds a row to the table. Columns are 14 characters wide, and a longer text takes up the next column, too. A
    // missing value leaves its column empty.
    void row(const QString &firstColumn, std::initializer_list<std::optional<double>> values);

    QByteArray encoded() const;

    // Returns the lines that were added since the last call, and removes them from memory. So a long table can be
    // written in pieces.
    QByteArray takePiece();

private:
    using Line = QVarLengthArray<char, 256>;

    // Appends a value to the line. Returns how many characters wide the value is.
    qsizetype appendNumber(double value, Line &line) const;

    QByteArray m_point, m_group; // decimal mark and thousands separator of the user's locale

    // The table as UTF-8. A QString would take twice the memory, and a table of the hours of a century has nearly a
    // million rows.
    QByteArray m_bytes;

    bool m_piecesAreWindows1252; // whether takePiece() returns Windows-1252 and not UTF-8
};

// Reads the values of a table that DataLines wrote. The file may have been written under another locale, so the rows
// themselves show which decimal mark they use.
class DataNumbers
{
public:
    explicit DataNumbers(std::span<const QStringView> rows);

    double value(QStringView text) const; // throws TypeMismatch if the text isn't a number

private:
    QChar m_point;
};

// Returns a file name made of the stem and the present time: "MonthlyData_07-03-2012_14_05_09.txt" for "MonthlyData".
QString dataFileName(const QString &stem);
