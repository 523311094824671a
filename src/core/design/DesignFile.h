#pragma once

#include "DesignDocument.h"

#include "core/base/LineFile.h"

// What the design files of all kinds have in common. Each kind lists its own lines once, for writer and reader:
//
//     template <class File> void body(File &file, SiteDocument &site) { ... }

// Everything before the body.
template <class File> void designHead(File &file, ProjectInfo &info, const QString &fileKind)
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

// A whole number from first to last, such as a place in a list; error 9 outside it.
template <class File, class Whole> void place(File &file, Whole &value, int last, int first = 0)
{
    int read = value;
    file.line(read);
    if constexpr (File::reading) {
        if (read < first || read > last)
            throw RuntimeError(RuntimeError::Subscript);
        value = read;
    }
}

// Looks for the zone file that the design names: where it was, beside the design, in the program's "zones" folder, in
// "zones" beside the design. The document then names the folder; false when there is no such file.
bool findZoneFile(DesignDocument &document);
