#pragma once

#include <QString>
#include <compare>

// The version of the program that wrote a file; 7.10 comes after 7.5.
struct Version {
    int major = 0, minor = 0;
    auto operator<=>(const Version &) const = default;
};

// The first line of a file: "Zone Data File Version " and the program's version.
QString versionLine(const QString &words);

// The version at the end of such a line; 0.0 without one.
Version versionOf(const QString &firstLine);
