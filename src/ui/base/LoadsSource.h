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
    // Returns cooling or heating if the results are for one side only. The user is then asked for which side to use
    // them, and this side is preselected.
    virtual std::optional<int> sideOfLoads() const = 0;
    virtual QStringList transferTo(Zone &zone, int side) = 0; // returns messages for the user
};
