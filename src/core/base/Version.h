#pragma once

#include "ProgramVersion.h" // made from the version in CMakeLists.txt

#include <QString>
#include <compare>

// The version of the program that wrote a file. 7.10 is later than 7.5.
struct Version {
    int major = 0, minor = 0;
    auto operator<=>(const Version &) const = default;
};

inline constexpr Version programVersion{programMajor, programMinor};

// The first version whose files have certain lines. A version later than the program's doesn't compile, because the
// program would write these lines, but not read them.
struct FirstVersion : Version {
    consteval FirstVersion(int major, int minor) : Version{major, minor}
    {
        if (*this > programVersion)
            throw "First raise the version in CMakeLists.txt.";
    }
};

// Returns the first line of a file: the words, such as "Zone Data File Version ", and the program's version.
QString versionLine(const QString &words);

// Returns the version at the end of a file's first line, or 0.0 if there is none.
Version versionOf(const QString &firstLine);
