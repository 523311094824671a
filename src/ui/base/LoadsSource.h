#pragma once

#include <QStringList>
#include <optional>

struct Zone;

// A tool window whose results can be copied to the selected zones of a loads window.
class LoadsSource
{
public:
    virtual ~LoadsSource() = default;
    virtual bool hasLoads() const = 0;
    // Returns cooling or heating if the results are for one side only. The user is then asked to which side of the zone
    // to copy them, and this side is preselected. Returns nothing if the results are for both sides.
    virtual std::optional<int> sideOfLoads() const = 0;
    // Copies the results to a zone. `side` is the side of the zone that the user chose. It is ignored if the results
    // are for both sides. Returns messages for the user. With [[nodiscard]], GCC wouldn't warn of a caller who ignores
    // them, because the function is virtual.
    [[gnu::warn_unused_result]] virtual QStringList copyLoadsTo(Zone &zone, int side) = 0;
};
