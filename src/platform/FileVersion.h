#pragma once

#include <QVersionNumber>

// Returns the version of a shared library, as its file name gives it: 1.2.13 for libz.so.1.2.13. The path may be a link
// to the library. The result is null if the file name has no version.
QVersionNumber fileVersion(const QString &path);
