#pragma once

#include "core/base/LineFile.h"

// Returns the text of a saved file without its first line, which has the version. If two such texts differ, EXPECT_EQ
// shows the lines that do.
inline QByteArray textBelowVersion(const QString &path)
{
    return readLines(path).mid(1).join('\n').toUtf8();
}
