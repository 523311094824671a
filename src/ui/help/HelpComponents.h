#pragma once

#include <QString>

// The part of HTMLHelp that finds out which releases of a help viewer and of a browser are registered on this computer.
// Korvane has its own viewer, so its windows don't use this class. It exists for extensions that use HTMLHelp.
//
// These functions show a message if the component isn't registered.
class HelpComponents
{
public:
    static bool HHInstalled();
    // Returns a version such as "4.74.8702.00", or "unknown" if the component's file has none. If the component is
    // missing, returns the version that was found before.
    QString HHVersion();
    QString IEVersion();
    // Returns the name of the version that was found last, such as "1.3", or "unknown".
    QString HHFriendlyName();
    QString IEFriendlyName();
    // Returns whether both components have at least the given releases. Releases are given by numbers: the viewer's
    // releases are numbered from 16, the browser's from 256.
    bool HHVerifyMinConfig(int MinHHVersion, int MinIEVersion);

private:
    QString m_viewerVersion, m_browserVersion;
};
