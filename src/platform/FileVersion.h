#pragma once

#include <QVersionNumber>

// The numbers that end a shared library's name, also when the path is a link to it: 1.2.13 of libz.so.1.2.13. Null for
// a file without them.
QVersionNumber fileVersion(const QString &path);
