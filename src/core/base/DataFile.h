#pragma once

#include "Units.h"

#include <QStringList>
#include <QVarLengthArray>
#include <optional>
#include <span>

// Tables of results for the user to read or to take into a spreadsheet: ten lines of head, then rows in columns.

struct DataFileHead {
    QString projectName, projectFile;
    QString sourceFile; // of the loads or the measurements
    Units units;
    QString columnNames, columnUnits;
};

class DataLines
{
public:
    static constexpr int unitLine = 5, headLines = 10;

    DataLines(const DataFileHead &head, size_t rows, int values); // makes room for that many

    // Values stand in columns 14 characters wide, or behind one that needs more. One that is missing leaves its
    // column empty.
    void row(const QString &first, std::initializer_list<std::optional<double>> values);

    QByteArray encoded() const;
    QByteArray takePiece(); // of a long table: what was added since the last one

private:
    using Line = QVarLengthArray<char, 256>;
    qsizetype number(double value, Line &line) const; // its width in characters

    QByteArray m_point, m_group; // the user's marks
    QByteArray m_bytes; // UTF-8: a century has a million hours, and they take half the room of a text
    bool m_staysUtf8; // each piece, whatever stands in it
};

// Reads the values of such a file with its own marks, whoever wrote it.
class DataNumbers
{
public:
    explicit DataNumbers(std::span<const QStringView> rows);

    double value(QStringView text) const; // error 13 when it is none

private:
    QChar m_point;
};

QString dataFileName(const QString &stem); // with the present time: "MonthlyData_07-03-2012_14_05_09.txt"
