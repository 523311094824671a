#pragma once

#include <QString>

// The part of HTMLHelp that finds out which releases of a help viewer and of a browser are registered on this computer.
// Korvane has its own viewer, so its windows don't use this class. It exists for extensions that use HTMLHelp.
//
// All functions except HHInstalled() show a message if they look for a component that isn't registered.
class HelpComponents
{
public:
    static bool HHInstalled();
    // Returns a version such as "4.74.8702.00". Returns "unknown" if the component's file doesn't say its version. If
    // the component is missing, returns the version that was found before, or an empty text.
    QString HHVersion();
    QString IEVersion();
    // Returns the usual name of the version, such as "1.3", or "unknown". Looks for the component only if its version
    // hasn't been found yet.
    QString HHFriendlyName();
    QString IEFriendlyName();
    // Returns whether both components have at least the given releases. Releases are numbered from the oldest to the
    // newest, those of the viewer from 16 and those of the browser from 256.
    bool HHVerifyMinConfig(int MinHHVersion, int MinIEVersion);

private:
    QString m_viewerVersion, m_browserVersion;
};
