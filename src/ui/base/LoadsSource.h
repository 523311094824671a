#pragma once

#include <QStringList>
#include <optional>

struct Zone;

// A tool window whose results the loads windows take into their selected zones.
class LoadsSource
{
public:
    virtual ~LoadsSource() = default;
    virtual bool hasLoads() const = 0;
    virtual std::optional<int> oneSide() const = 0; // that of the result, if it has one alone; the user is asked for it
    virtual QStringList transferTo(Zone &zone, int side) = 0; // returns what is to be said
};
