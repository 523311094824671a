/*
 * Finds out which versions of two Windows components are registered, names their releases and
 * compares them with a required minimum. A Component describes where to look and which releases
 * are known, so the same three functions serve both. They keep the version as text in
 * m_viewerVersion or m_browserVersion. The version and minimum checks read it anew, but the
 * friendly names use the stored text if there is one.
 */
#include "HelpComponents.h"

#include "HelpMessages.h"

#include "core/base/Folders.h"
#include "platform/FileVersion.h"
#include "platform/Registry.h"

#include <QFileInfo>
#include <algorithm>
#include <span>

namespace {

struct Release {
    const char *version, *name;
};

// What differs between the two components: where the file is registered, the messages if it can't
// be found, and the known releases.
struct Component {
    const char *key; // registry key with the path of the component's file
    const char *notRegistered, *notThere;
    // Code of the first release. The others follow without gaps, so a code stands for
    // releases[code - firstCode].
    int firstCode;
    std::span<const Release> releases;
};

// The order matters, because callers pass codes that count from the first entry. An entry inserted
// in the middle would shift the codes of those after it.
constexpr Release viewerReleases[]{{"4.72.7290", "1.0"},
                                   {"4.72.7323", "1.1"},
                                   {"4.72.7325", "1.1a"},
                                   {"4.72.8164", "1.1b"},
                                   {"4.73.8252", "1.2"},
                                   {"4.73.8412", "1.21"},
                                   {"4.73.8474", "1.21a"},
                                   {"4.73.8561", "1.22"},
                                   {"4.74.8566", "1.3 Windows 2000 Beta"},
                                   {"4.74.8637", "1.3 IE 5.5 Platform Preview Beta"},
                                   {"4.74.8702", "1.3"}};

// Two entries have the name "3.02", but each has its own version and code: 258 and 259.
constexpr Release browserReleases[]{{"4.70.1155", "3.0"},
                                    {"4.70.1158", "3.0 OSR2"},
                                    {"4.70.1215", "3.02"},
                                    {"4.70.1300", "3.02"},
                                    {"4.71.1008.3000", "4.0 PP2"},
                                    {"4.71.1712.5000", "4.0"},
                                    {"4.72.2106.7000", "4.01"},
                                    {"4.72.3110.300", "4.0 SP1"},
                                    {"4.72.3612.1707", "4.0 SP2"},
                                    {"5.0.518.5000", "5.0 beta 1"},
                                    {"5.0.910.1308", "5.0 beta 2"},
                                    {"5.0.2014.2130", "5.0"},
                                    {"5.0.2314.1000", "5.0a (Office 2000)"},
                                    {"5.0.2614.3500", "5.0b (Windows 98 SE)"},
                                    {"5.0.2717.2000", "5.0c (Icon Security Issue Update)"},
                                    {"5.0.2721.1400", "5.0d (ImportExport Favorites Issue Update)"},
                                    {"5.0.2919.800", "5.x (Windows 2000 RC1, build 5.00.2072)"},
                                    {"5.0.2919.3800", "5.x (Windows 2000 RC2, build 5.00.2128)"},
                                    {"5.0.2919.6307", "5.01"},
                                    {"5.50.3825.1300", "5.5 Platform Preview"}};

// The codes for this table run from 16 to 26.
constexpr Component viewer{R"(HKCR\CLSID\{4662DAB0-D393-11D0-9A56-00C04FB68B66}\InprocServer32)",
                           "Hhctrl.ocx is not registered.  Please install HTML Help.",
                           "Hhctrl.ocx is not in its registered location.  Please reinstall HTML Help.", 16,
                           viewerReleases};
// The codes for this table run from 256 to 275.
constexpr Component browser{R"(HKCR\CLSID\{0A89A860-D7B1-11CE-8350-444553540000}\InProcServer32)",
                            "Shdocvw.dll is not registered.  Please install Internet Explorer.",
                            "Internet Explorer is not in its registered location.  Please reinstall Internet Explorer.",
                            256, browserReleases};

}

// parsedVersion() turns this text into a null version, which is lower than each release in the
// tables and equals none of them.
static const QString unknown = "unknown";

// Returns "4.74.8702.00" for 4.74.8702.0. If the third number is 0, it is left out: 4.70.0.1155 becomes "4.70.1155".
static QString versionText(const QVersionNumber &version)
{
    if (version.isNull())
        return unknown;
    const int major = version.majorVersion(), minor = version.minorVersion();
    const int build = version.segmentAt(2), revision = version.segmentAt(3);
    return build > 0 ? QString::asprintf("%d.%02d.%02d.%02d", major, minor, build, revision)
                     : QString::asprintf("%d.%02d.%04d", major, minor, revision);
}

// Versions must be compared in this form and not as texts: versionText() pads numbers, so it gives
// "5.00.2014.2130" where the table has "5.0.2014.2130".
static QVersionNumber parsedVersion(const QString &version)
{
    return QVersionNumber::fromString(version).normalized(); // so that "4.74.8702.00" equals "4.74.8702"
}

// Reads the version from the registered file, stores it in `version` and returns it. If the key or
// the file is missing, a message appears and `version` keeps its former value, which is empty if
// nothing was stored before.
static QString updateVersionOrShowMessage(const Component &component, QString &version)
{
    const QString path = registry::read(component.key);
    if (path.isEmpty())
        ShowCriticalMessage(component.notRegistered);
    else if (!QFileInfo::exists(pathAsOnDisk(path)))
        ShowCriticalMessage(component.notThere);
    else
        version = versionText(fileVersion(pathAsOnDisk(path)));
    return version;
}

// Only an exact match gives a name: "4.73.8252.00" is release "1.2", but a build between two
// entries is "unknown".
static QString findVersionAndReleaseName(const Component &component, QString &version)
{
    if (version.isEmpty())
        updateVersionOrShowMessage(component, version);
    const auto release = std::ranges::find(component.releases, parsedVersion(version),
                                           [](const Release &entry) { return parsedVersion(entry.version); });
    return release == component.releases.end() ? unknown : release->name;
}

// Returns whether the component is at least as new as the release with this code. For the viewer,
// code 20 is entry 20 - 16 = 4, "4.73.8252", so an installed "4.74.8702.00" is new enough.
static bool updateVersionAndCompareRelease(int code, const Component &component, QString &version)
{
    updateVersionOrShowMessage(component, version);
    // A code outside the table must be caught here, because the span doesn't check its index. It
    // also replaces the version just read by "unknown".
    if (code < component.firstCode || code - component.firstCode >= std::ssize(component.releases)) {
        version = unknown;
        return false;
    }
    return parsedVersion(version) >= parsedVersion(component.releases[code - component.firstCode].version);
}

bool HelpComponents::HHInstalled()
{
    // This asks the registry alone. It doesn't look for the component's file, and the stored
    // versions stay as they are.
    return registry::hasTexts(R"(HKLM\SOFTWARE\Classes\TypeLib\{ADB880A2-D8FF-11CF-9377-00AA003B7A11})");
}

QString HelpComponents::HHVersion()
{
    return updateVersionOrShowMessage(viewer, m_viewerVersion);
}

QString HelpComponents::IEVersion()
{
    return updateVersionOrShowMessage(browser, m_browserVersion);
}

QString HelpComponents::HHFriendlyName()
{
    return findVersionAndReleaseName(viewer, m_viewerVersion);
}

QString HelpComponents::IEFriendlyName()
{
    return findVersionAndReleaseName(browser, m_browserVersion);
}

// The arguments are codes and not version numbers, such as 20 for viewer release "1.2" and 267 for
// browser release "5.0". The call also updates both stored versions.
bool HelpComponents::HHVerifyMinConfig(int MinHHVersion, int MinIEVersion)
{
    // Both are always checked, because each check can show a message.
    const bool viewerIsNewEnough = updateVersionAndCompareRelease(MinHHVersion, viewer, m_viewerVersion);
    const bool browserIsNewEnough = updateVersionAndCompareRelease(MinIEVersion, browser, m_browserVersion);
    // Joining the two calls directly with && would skip the browser whenever the viewer is too
    // old.
    return viewerIsNewEnough && browserIsNewEnough;
}
