#pragma once

#include "LineFile.h"
#include "ProjectInfo.h"

#include <functional>

// Lines that the files of several kinds of documents have in common. `file` is a LineWriter or a LineReader, so each
// function both writes and reads its lines.

// Writes or reads the first lines of a document's file: the version, the kind of document and the project.
template <ReaderOrWriter File> void projectHead(File &file, ProjectInfo &info, const QString &fileKind)
{
    file.writeOrSkipLine(versionLine("Korvane Data File Version "));
    file.writeOrSkipLine(fileKind);
    for (QString *text : {&info.projectName, &info.designerName})
        file.line(*text);
    for (QDate *day : {&info.currentDate, &info.projectStartDate})
        file.line(*day);
    for (QString *text : {&info.clientName, &info.addressLine1, &info.addressLine2, &info.city, &info.state, &info.zip,
                          &info.country, &info.phone, &info.fax, &info.email})
        file.line(*text);
    file.comments(info.comments);
}

// Writes or reads the first two lines of a file with default values: the version and the kind of document.
template <ReaderOrWriter File> void defaultsHead(File &file, const QString &fileKind)
{
    file.writeOrSkipLine(versionLine("Korvane Initialization File Version "));
    file.writeOrSkipLine(fileKind);
}

// Writes or reads a line with a whole number or an enum value, such as an index in a list. When reading, throws
// DamagedFile if the number isn't between `first` and `last`.
template <ReaderOrWriter File, class Whole, class First, class Last>
void lineBetween(File &file, Whole &value, First first, Last last)
{
    int read = int(value);
    file.line(read);
    if constexpr (File::reading) {
        if (read < int(first) || read > int(last))
            throw RuntimeError(RuntimeError::DamagedFile);
        value = Whole(read);
    }
}

// Reads a document's file. `lines` is the function that lists the file's lines. If the error of a failed read has no
// details, adds the path and the line's number to it.
void readDocumentLines(const QString &path, LineReader::Numbers numbers,
                       const std::function<void(LineReader &)> &lines);
