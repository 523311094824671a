#pragma once

#include <QVersionNumber>

// Returns the version in the file name of a shared library, for example 1.2.13 for libz.so.1.2.13. The path may be a
// link to the library. The result is null if the file name has no version.
QVersionNumber fileVersion(const QString &path);
