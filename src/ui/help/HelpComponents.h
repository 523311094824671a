#pragma once

#include <QString>

// The part of HTMLHelp that finds out which releases of a help viewer and of a browser are registered on this computer.
// Nothing in Korvane calls this part at present, because Korvane has its own viewer. It stays nevertheless: HTMLHelp is
// meant to offer its whole interface.
//
// All functions except HHInstalled() show a message if they look for a component that isn't registered.
class HelpComponents
{
public:
    static bool HHInstalled();
    // HHVersion() returns the version of the viewer, such as "4.74.8702.00", and IEVersion() that of the browser. The
    // result is "unknown" if the installed file doesn't contain a version. If no file is installed, the result is the
    // version that was found before, or an empty text.
    QString HHVersion();
    QString IEVersion();
    // These functions return the usual name of the viewer's and of the browser's version, such as "1.3", or "unknown".
    // They use the version that was found before, if there is one.
    QString HHFriendlyName();
    QString IEFriendlyName();
    // Returns whether the viewer and the browser are at least as new as the given releases. Releases are numbered from
    // the oldest to the newest: those of the viewer from 16, and those of the browser from 256.
    bool HHVerifyMinConfig(int MinHHVersion, int MinIEVersion);

private:
    QString m_viewerVersion, m_browserVersion;
};
