#pragma once

#include "LineFile.h"
#include "ProjectInfo.h"

#include <functional>

// Runs of lines that the files of several kinds of document have in common, for writer and reader alike.

// Version, kind and project: everything before the body.
template <class File> void projectHead(File &file, ProjectInfo &info, const QString &fileKind)
{
    file.fixed(versionLine("Korvane Data File Version "));
    file.fixed(fileKind);
    for (QString *text : {&info.projectName, &info.designerName})
        file.line(*text);
    for (QDate *day : {&info.currentDate, &info.projectStartDate})
        file.line(*day);
    for (QString *text : {&info.clientName, &info.addressLine1, &info.addressLine2, &info.city, &info.state, &info.zip,
                          &info.country, &info.phone, &info.fax, &info.email})
        file.line(*text);
    file.comments(info.comments);
}

// The first two lines of a defaults file.
template <class File> void defaultsHead(File &file, const QString &fileKind)
{
    file.fixed(versionLine("Korvane Initialization File Version "));
    file.fixed(fileKind);
}

// A whole number or a choice from first to last, such as a place in a list; error 9 outside it.
template <class File, class Whole, class Last, class First = int>
void place(File &file, Whole &value, Last last, First first = {})
{
    int read = int(value);
    file.line(read);
    if constexpr (File::reading) {
        if (read < int(first) || read > int(last))
            throw RuntimeError(RuntimeError::Subscript);
        value = Whole(read);
    }
}

// Reads a file through the function that lists its lines. A failure names the path and the line; one with words or a
// detail of its own stays as it is.
void readDocumentLines(const QString &path, LineReader::Numbers numbers,
                       const std::function<void(LineReader &)> &lines);
