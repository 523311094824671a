#pragma once

#include <QString>

// The part of HTMLHelp that returns which releases of a help viewer and a browser component are registered on this
// computer. Korvane has its own viewer, so none of its windows calls this: it is there for extensions that use HTMLHelp.
// A question about a component that isn't registered shows a message.
class HelpComponents
{
public:
    static bool HHInstalled();
    QString HHVersion(); // such as "4.74.8702.00", or "unknown"; as before when the component is missing
    QString IEVersion();
    QString HHFriendlyName(); // of the version found last: "1.3", or "unknown"
    QString IEFriendlyName();
    // Whether both are at least the releases with these codes, which count from 16 and 256 in the order of the
    // releases.
    bool HHVerifyMinConfig(int MinHHVersion, int MinIEVersion);

private:
    QString m_viewerVersion, m_browserVersion;
};
